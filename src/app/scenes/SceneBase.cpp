#include "app/scenes/SceneBase.h"

#include "app/messages/Telegram.h"
#include "app/scenes/ContentGuideBase.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/SceneRoutineDummy.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UITextureLoader.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/ui/results/UIPopup_FinaleEffect.h"
#include "core/ids/settings.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "engine/ui/Dismissible.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "net/realtime/CNetworkManager.h"
#include "net/web/WebPipeline.h"

SceneBase::SceneBase() = default;
SceneBase::~SceneBase() = default;

bool SceneBase::AwaitsAnswers() const
{
    return WebPipeline::IsScreenCovered();
}

void SceneBase::Exit()
{
    ++m_endedVisits;
    Terminate();
    SceneRoutineDummy::Destroy(std::exchange(m_dummy, nullptr));
    if (ProjectileManager::IsInstantiated())
        ProjectileManager::Instance()->Release();
    m_contentGuide.reset();
}

void SceneBase::Release()
{
    Exit();
    OnRelease();
}

const ContentGuideBase* SceneBase::ContentGuide()
{
    if (!m_contentGuide)
        m_contentGuide = std::make_unique<ContentGuide_Default>();
    return m_contentGuide.get();
}

void SceneBase::ReclaimMemory()
{
    if (!UIManager::IsInstantiated())
        return;
    if (UITextureLoader* loader = UIManager::TextureLoader())
        loader->ClearTexturePool();
    UIManager::Instance->KillUnusedUI();
}

void SceneBase::StartLoading()
{
    StartLoading([this] {
        Initialize();
        InitializeUI();
    });
}

void SceneBase::StartLoading(std::function<void()> loaded)
{
    LoadManager* loader = LoadManager::Instance();
    loader->loadingEndCallBack = [owner = weak_from_this(), visit = m_endedVisits, loaded = std::move(loaded)] {
        const std::shared_ptr<SceneBase> scene = owner.lock();
        if (!scene || scene->m_endedVisits != visit)
            return;
        loaded();

        // These options act on the cameras that are there, and the scene has brought its own.
        const OptionManager* options = OptionManager::Instance();
        OptionManager::SetAntiAliasing(options->GetBool(SettingType::AntiAliasing));
        OptionManager::SetPostprocessing(static_cast<int32_t>(options->GetValue(SettingType::PostProcessing)));
    };
    loader->AssetLoadStart();
}

// --- Routines ---

RoutineHandle SceneBase::StartRoutine(Routine routine)
{
    if (!m_dummy)
        m_dummy = SceneRoutineDummy::GetDummy();
    return m_dummy->StartRoutine(std::move(routine));
}

void SceneBase::StopAllRoutines()
{
    if (m_dummy)
        m_dummy->StopRoutines();
}

// --- Messages ---

void SceneBase::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::GameServerDisconnected && !NetworkManager::IsConnect())
        NetworkManager::ShowDisconnectPopup();
}

void SceneBase::ProcessMessage(const Telegram& telegram)
{
    // A handler may add or remove handlers, so the list is walked by index. When one removes itself, the next misses
    // the telegram.
    for (size_t index = 0; index < m_messageHandlers.size();) {
        if (m_messageHandlers[index].IsGone())
            m_messageHandlers.erase(m_messageHandlers.begin() + index);
        else if (m_messageHandlers[index++].handler->HandleMessage(telegram))
            return;
    }
    HandleMessage(telegram);
}

void SceneBase::AddHandler(IHandleMessage2* handler)
{
    if (handler)
        m_messageHandlers.push_back({handler, handler});
}

void SceneBase::RemoveHandler(const IHandleMessage2* handler)
{
    const auto found = std::ranges::find_if(
        m_messageHandlers, [&](const Handler& each) { return each.handler == handler && !each.IsGone(); });
    if (found != m_messageHandlers.end())
        m_messageHandlers.erase(found);
}

bool SceneBase::ConatainsMessageHanlders(const IHandleMessage2* handler) const
{
    return std::ranges::any_of(m_messageHandlers,
                               [&](const Handler& each) { return each.handler == handler && !each.IsGone(); });
}

// --- The back key ---

static bool IsBackKeyBlocked()
{
    // During a transition the current scene may not have been entered yet, although nothing is loading.
    if (SceneManager::IsEnteringScene())
        return true;
    const bool isWebBusy = NetworkManager::HasWEB() && NetworkManager::WEB<WebPipeline>()->IsRequestLock();
    const bool isGameServerAsked = CNetworkManager::IsInstantiated() && NetworkManager::TCP_UDP()->IsResponseWait();
    return isWebBusy || isGameServerAsked || NetworkManager::IsResponseWaiting() || !UIManager::IsInstantiated() ||
           UIPopup_FinaleEffect::Instance || UIManager::Instance->InTransitionTween;
}

static bool IsWithin(const Transform* place, const Transform* parent)
{
    while (place && place != parent)
        place = place->Parent();
    return place;
}

// Closes the list, panel or tooltip that has opened last, unless a popup covers it. Returns false when there is none.
static bool DismissFront()
{
    const UIManager& ui = *UIManager::Instance;
    const Ref<UIBase> popup =
        ui.CheckActivePopupStack() ? ui.FindComponent<UIBase>(ui.GetCurrentStackedUI()) : Ref<UIBase>();
    for (const Ref<Dismissible>& panel : std::views::reverse(World::FindAll<Dismissible>())) {
        // The list of a drop-down belongs to no element, and lies over all.
        const bool isCovered =
            popup && panel->object->FindAbove<UIBase>() && !IsWithin(panel->transform, popup->transform);
        if (isCovered)
            continue;
        panel->Dismiss();
        return true;
    }
    return false;
}

void SceneBase::EscapeBackButton()
{
    if (LoadManager::Instance()->IsLoadingInProgress())
        return;
    UIPopup_NetworkError_canvas* error = Controller_NetworkError::GetUI();
    if (!error && IsBackKeyBlocked())
        return;

    // The key clicks like the button on the screen. Two clicks in one frame are heard as one.
    SoundManager::Instance()->PlayUISound(UISoundFileType::ButtonClick_Back);
    if (error)
        return error->OnClickCancel();

    UIManager& ui = *UIManager::Instance;
    if (ui.IsShowQuickMenu())
        return ui.ToggleQuickMenu(false);
    if (DismissFront())
        return;

    // The system popup is always the top of the stack, and always takes the key.
    if (!ui.SendEscapeKeyEvent())
        EscapeEvent();
}

// --- Nothing calls these yet ---

void SceneBase::Refresh(SceneParamPtr args)
{
    Enter(args);
    OnRefresh(args);
}

void SceneBase::StopRoutine(RoutineHandle routine)
{
    routine.Stop();
}

void SceneBase::DefaultEscapeEvent(SceneType fallback)
{
    UIManager& ui = *UIManager::Instance;
    if (ui.CheckActivePopupStack())
        ui.ChangePopupUI();
    else
        ui.ChangeViewUI(fallback);
}
