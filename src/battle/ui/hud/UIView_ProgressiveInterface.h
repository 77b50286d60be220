#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/messages/Telegram.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Routine.h"

#include <functional>
#include <map>

class SimpleCutscene;

// Shows the announcements and cut-ins that lead through a match. Each is a template with a cutscene, which the
// character-event table names. An event without a row, or a template without a cutscene, shows nothing and is not
// waited for. Hiding the overlay ends every wait.
class UIView_ProgressiveInterface : public UIBase, public IHandleMessage {
public:
    // Stands for the event group of the local player's active fighter.
    static constexpr int32_t OwnGroup = -1;

    // Plays a cut-in, and ends with it. For a round, the first argument is its number.
    Routine ShowSimpleCutscene(CharacterEventType eventType, int32_t eventGroupIndex, TelegramArgs dataArgs);
    Routine ShowSimpleCutscene(CharacterEventType eventType, int32_t eventGroupIndex);

    // Plays a cut-in of the own group. Such a cut-in may ask for slow motion.
    Routine PlaySimpleCutscene(CharacterEventType eventType, bool isWaitCutsceneEnd);
    Routine ShowTimeOver();

    // Calls back when the template is loaded and the camera has come to rest.
    Routine UIResourceLoad(std::string path, std::function<void()> callBack);

    bool PlayingCutscene() const { return m_isPlayingCutscene; }

    static int32_t GetEventObjectKey(CharacterEventType eventType, int32_t eventSetIndex, bool isLegacy);

    // The overlay observes only Surrender, which has no effect yet.
    void HandleMessage(const Telegram&) override {}

    void OnEnabled() override;
    void OnDisabled() override;

    // Nothing calls this yet.
    bool IsLegacyData() const { return m_isLegacyData; }

    // These are hidden during a special skill.
    Ref<Transform> m_center;
    Ref<Transform> m_centerLegacy;

    // Without effect yet.
    Ref<SceneObject> m_objStartIntro;
    bool m_isLegacyData = false;
    FIELDS_OF(UIView_ProgressiveInterface, UIBase, m_center, m_centerLegacy, m_objStartIntro, m_isLegacyData)

private:
    class SceneListener;

    Routine LoadCutIn(CharacterEventType eventType, int32_t eventGroupIndex);
    void PlaceCutIn(int32_t key, const std::string& path);
    void SelectRoundLayer();
    bool OnSceneMessage(const Telegram& telegram);

    Ref<SceneListener> m_sceneListener;
    Ref<SimpleCutscene> m_startIntroSimpleCutscene;

    // The cut-ins that have been made, by GetEventObjectKey.
    std::map<int32_t, Ref<SceneObject>> m_eventTypeCashing;
    TelegramArgs m_dataArgs;
    bool m_isPlayingCutscene = false;
    bool m_slowMessage = false;
};
