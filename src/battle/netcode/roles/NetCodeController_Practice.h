#pragma once
#include "core/ids.h"
#include "core/ids/netcode.h"

#include <memory>
#include <string_view>

class Character;
class Multi_DuelModeModel;

// Sets a practice duel up and leaves it again. In between it holds the opponent's behaviour and the pause.
class NetCodeController_Practice {
public:
    using ExitSceneType = ids::NetCodeController_Practice_ExitSceneType;

    static constexpr std::string_view OpponentAccountID = "Right";

    // Changes to the duel scene. The player's fighter stands left. Stage 0 is the default practice stage.
    static void OnEnterPracticeMode(int32_t leftFighterIndex, int32_t rightFighterIndex, int32_t bgIndex,
                                    ExitSceneType exitSceneType);

    static void OnEnterPracticeMode(int32_t leftFighterIndex, int32_t rightFighterIndex, ExitSceneType exitSceneType)
    {
        OnEnterPracticeMode(leftFighterIndex, rightFighterIndex, 0, exitSceneType);
    }

    static std::shared_ptr<Multi_DuelModeModel> MakeDuelModeModel(int32_t leftCharacter, int32_t rigtherCharacter);

    // Returns to where the practice was entered from.
    static void ExitScene();

    static NetCodePracticeType PracticeAI() { return practiceAI; }

    static void ChangePracticeAI(NetCodePracticeType practiceType) { practiceAI = practiceType; }

    // Nothing calls these yet.

    // Fighters practise without their mastery.
    static bool IsApplyMastery() { return false; }

    static void ApplyMastery(Character*) {}

    static inline NetCodePracticeType practiceAI = NetCodePracticeType::None;

    // The practice stands still.
    static inline bool IsPauseUpdate = false;

private:
    static inline ExitSceneType m_exitSceneType = ExitSceneType::Lobby;
    static inline int32_t m_lastLeftFighter = 0;
};
