#pragma once
#include "app/scenes/ScreenController.h"
#include "data/model/skills/Model_SkillPreview.h"

#include <optional>

class UIView_SkillPreview;

// Names the fighter whose skills are previewed.
struct SceneParamSkillPreview : SceneParam {
    explicit SceneParamSkillPreview(int32_t characterIndex) : CharacterIndex(characterIndex) {}

    int32_t CharacterIndex;
};

// Runs a small local battle in which one fighter performs the skill that the player taps against a dummy.
class Controller_SkillPreview : public ScreenController {
public:
    static constexpr float StartPosOffset = 0.5f;

    // The left side of the stage has the larger x.
    static constexpr float LeftWallPos = 16;
    static constexpr float RightWallPos = -16;

    // Without its argument, the screen goes back to the previous one.
    bool Enter(const SceneParam* argument) override;
    void QueueLoads() override;
    void OpenUI() override;
    void OnTransitionEnd() override;
    void OnFrame() override;
    void Terminate() override;

    // Does nothing while a skill is being performed.
    void PlayPreview(int32_t skillIndex);

    std::optional<Model_SkillPreview> Model;

private:
    enum class Side { Left, Right };

    bool HasFighters() const;
    void InitializeCharacters();
    void InitializeCamera();
    void InitializeCharacterPositions();
    void InitializeBGM();
    static void InitializeWall();
    void InitializeNetCode();
    static void InitializeInGame();
    void InitializeUI();
    static void SetCharacterPosition(Character& fighter, Side side);
    void SetPosition_SkillMaxRange(float range);
    void OnAnimationEnd();

    Ref<UIView_SkillPreview> View;
    bool m_isCastingSkill = false;

    // For how long both fighters have stood ready again.
    float m_readySeconds = 0;
};
