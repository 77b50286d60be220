#include "battle/ui/hud/UIView_ProgressiveInterface.h"

#include "app/messages/TelegramCenter.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"
#include "battle/ui/results/UIPopup_FinaleEffect.h"
#include "core/ids/fighters.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringExts.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterEventTable.h"
#include "engine/ui/RectTransform.h"

REGISTER(UIView_ProgressiveInterface, "V_ProgressiveInterface_canvas");

// Hears the scene's telegrams for the overlay. One class can't be both an observer and a scene's handler, because their
// functions differ only in what they return.
class UIView_ProgressiveInterface::SceneListener : public Component, public IHandleMessage2 {
public:
    bool HandleMessage(const Telegram& telegram) override { return overlay && overlay->OnSceneMessage(telegram); }

    void Join()
    {
        SceneBase* scene = SceneManager::currentScene();
        if (scene && !scene->ConatainsMessageHanlders(this))
            scene->AddHandler(this);
    }

    void Leave()
    {
        if (SceneBase* scene = SceneManager::currentScene())
            scene->RemoveHandler(this);
    }

    Ref<UIView_ProgressiveInterface> overlay;
};

void UIView_ProgressiveInterface::OnEnabled()
{
    m_sceneListener = object->GetOrAdd<SceneListener>();
    m_sceneListener->overlay = this;
    m_sceneListener->Join();
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::Surrender);
}

void UIView_ProgressiveInterface::OnDisabled()
{
    if (m_sceneListener)
        m_sceneListener->Leave();
    TelegramCenter::Instance()->RemoveObserver(this);

    // A hidden cutscene would never finish, and would go on when the overlay is shown again.
    m_isPlayingCutscene = false;
    if (m_startIntroSimpleCutscene && m_startIntroSimpleCutscene->state == Cutscene::State::Playing) {
        m_startIntroSimpleCutscene->Stop();
        m_startIntroSimpleCutscene->object->SetActive(false);
    }
}

bool UIView_ProgressiveInterface::OnSceneMessage(const Telegram& telegram)
{
    using Message = TelegramMessage::SimpleCutscene;
    if (telegram.message == TelegramMessage::Scene::SpecialSkill) {
        EngineExts::SafeSetActive(m_center, telegram.dataBool);
        EngineExts::SafeSetActive(m_centerLegacy, telegram.dataBool);
        return false; // the scene needs it too
    }
    if (telegram.message == Message::Event1 && StringExts::EqualsIgnoreCase(telegram.dataString, "slow"))
        m_slowMessage = true;
    else if (telegram.message == Message::Finished || telegram.message == Message::Terminate)
        m_isPlayingCutscene = false;
    else
        return false;
    return true;
}

// --- Playing ---

Routine UIView_ProgressiveInterface::ShowSimpleCutscene(CharacterEventType eventType, int32_t eventGroupIndex,
                                                        TelegramArgs dataArgs)
{
    m_dataArgs = std::move(dataArgs);
    co_await ShowSimpleCutscene(eventType, eventGroupIndex);
}

Routine UIView_ProgressiveInterface::ShowSimpleCutscene(CharacterEventType eventType, int32_t eventGroupIndex)
{
    co_await LoadCutIn(eventType, eventGroupIndex);
    if (!m_startIntroSimpleCutscene)
        co_return;
    m_isPlayingCutscene = true;
    m_startIntroSimpleCutscene->Stop();
    if (eventType == CharacterEventType::Round)
        SelectRoundLayer();
    m_startIntroSimpleCutscene->Play();
    while (m_isPlayingCutscene)
        co_await NextFrame();
}

void UIView_ProgressiveInterface::SelectRoundLayer()
{
    const std::optional<int32_t> round = m_dataArgs.Get<int32_t>(0);
    if (round && std::ranges::count(m_startIntroSimpleCutscene->m_layers, std::to_string(*round)) > 0)
        m_startIntroSimpleCutscene->SetLayers({std::to_string(*round)});
}

Routine UIView_ProgressiveInterface::PlaySimpleCutscene(CharacterEventType eventType, bool isWaitCutsceneEnd)
{
    constexpr float slowTimeScale = 0.1f;
    constexpr float slowSeconds = 1.5f;

    m_slowMessage = false;
    co_await LoadCutIn(eventType, OwnGroup);
    if (!m_startIntroSimpleCutscene)
        co_return;
    m_isPlayingCutscene = true;
    m_startIntroSimpleCutscene->Play();
    while (m_isPlayingCutscene && isWaitCutsceneEnd && !m_slowMessage)
        co_await NextFrame();
    if (m_slowMessage)
        co_await InGameManager::SetSlow(slowTimeScale, slowSeconds);
    while (m_isPlayingCutscene && isWaitCutsceneEnd)
        co_await NextFrame();
}

Routine UIView_ProgressiveInterface::ShowTimeOver()
{
    if (UIPopup_FinaleEffect::Instance)
        UIPopup_FinaleEffect::Instance->SetTimeOver(true);
    co_await PlaySimpleCutscene(CharacterEventType::TimeOver, true);
}

// --- Loading ---

int32_t UIView_ProgressiveInterface::GetEventObjectKey(CharacterEventType eventType, int32_t eventSetIndex,
                                                       bool isLegacy)
{
    return static_cast<int32_t>(eventType) + 10000 * eventSetIndex + (isLegacy ? 100 : 0);
}

// Afterwards m_startIntroSimpleCutscene is the cutscene to play, or null when there is none.
Routine UIView_ProgressiveInterface::LoadCutIn(CharacterEventType eventType, int32_t eventGroupIndex)
{
    m_startIntroSimpleCutscene = nullptr;
    const Character* own = InGameManager::View()->currentControlCharacter();
    if (eventGroupIndex == OwnGroup && own && own->CharacterData())
        eventGroupIndex = own->CharacterData()->CharacterEventGroupIndex();
    const auto* row = TableData::CharacterEventTable::FindByGroupIndex(eventGroupIndex, eventType);
    if (!row)
        co_return;
    const int32_t key = GetEventObjectKey(eventType, row->characterEventSetIndex, false);
    const std::string path = row->EventResourcePath();
    const std::function<void()> place = [&] { PlaceCutIn(key, path); };
    co_await UIResourceLoad(path, place);
}

Routine UIView_ProgressiveInterface::UIResourceLoad(std::string path, std::function<void()> callBack)
{
    if (!AssetBundleManager::Instance()->IsLoadedObject(path)) {
        Routine load = AssetBundleManager::Instance()->ResourceLoad<SceneObject>(path);
        co_await load;
    }
    while (CameraManager::Instance()->IsCurrentCameraBlending())
        co_await NextFrame();
    if (callBack)
        callBack();
}

void UIView_ProgressiveInterface::PlaceCutIn(int32_t key, const std::string& path)
{
    m_startIntroSimpleCutscene = nullptr;
    if (!IsRunning())
        return;
    Ref<SceneObject>& cutIn = m_eventTypeCashing[key];
    if (!cutIn)
        cutIn = Instantiate(AssetBundleManager::Instance()->GetAsset<SceneObject>(path), transform);
    if (!cutIn)
        return;
    if (RectTransform* rect = cutIn->Get<RectTransform>())
        rect->position = {};
    cutIn->transform->SetLocalScale({1, 1, 1});
    m_startIntroSimpleCutscene = cutIn->Get<SimpleCutscene>();
    if (m_startIntroSimpleCutscene)
        cutIn->SetActive(true);
}
