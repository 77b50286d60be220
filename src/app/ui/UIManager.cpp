#include "app/ui/UIManager.h"

#include "app/loading/LoadingScreen.h"
#include "app/popups/UIPopup_TimeNotice.h"
#include "app/rendering/CustomBlurEffect.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/PictureHold.h"
#include "app/ui/UIBase.h"
#include "app/widgets/TouchMarker.h"
#include "app/widgets/UITextureLoader.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/io/PathUtil.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "engine/base/Assert.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "lobby/frame/TopMenu.h"
#include "lobby/home/LobbyPopupManager.h"
#include "lobby/notices/ServerNotice.h"
#include "modes/matching/MatchingController.h"
#include "net/Controller_NetworkError.h"

REGISTER(UIManager);

const size_t UIManager::TypeCount = static_cast<size_t>(eUIType::UI_COUNT_MAX);
static_assert(UIManager::NoElement == eUIType::None);

Ref<UIManager> UIManager::Instance;
static const bool s_resetsUIManager = OnReset([] { UIManager::Instance = nullptr; });

namespace {
// Shown before anything is downloaded, so they ship with the program. The builder lists them and those of the title as
// BuiltInElements in builder/content/Steps.cpp.
constexpr eUIType ResourcesAssetsUI[] = {
    eUIType::P_NetworkError_canvas,       eUIType::P_SystemPopup,
    eUIType::V_DownloadCDN_canvas,        eUIType::P_ServerClose_canvas,
    eUIType::P_ConnectChannelInfo_canvas, eUIType::P_SignInChannelMenu_canvas,
    eUIType::P_CheckDownloadBundle,
};
constexpr eUIType TitleUI[] = {eUIType::V_TitleAnimation_canvas, eUIType::V_Title_canvas};

// They stay as they are when all else closes.
constexpr eUIType KeptByCloseAll[] = {eUIType::V_Matching_canvas, eUIType::V_AchievementComplete_canvas,
                                      eUIType::V_InGameLoadingScreen_canvas};

// Marks an element as being loaded for as long as it lives, so also no longer than a routine that is stopped.
struct LoadingMark {
    explicit LoadingMark(bool& flag) : flag(flag) { flag = true; }

    ~LoadingMark() { flag = false; }

    bool& flag;
};

void SetLayer(const UIBase& element, GameDefine_Layer layer)
{
    element.object->SetLayerBelow(static_cast<int32_t>(layer));
}

void FailWithoutManager(eUIType type, const UIManager::Opened& opened)
{
    Log::Error("{} can't be opened: there is no UIManager", NameOf(type));
    if (opened)
        opened(nullptr);
}
} // namespace

UIManager::UIManager() = default;
UIManager::~UIManager() = default;

void UIManager::OnCreated()
{
    Instance = this;
    m_serverNotice = std::make_unique<ServerNotice>();
    After(ServerNotice::DisplaySeconds, [this] { ShowServerNotice(); }, ServerNotice::DisplaySeconds);
}

void UIManager::OnFrame()
{
    if (m_touchMarker)
        m_touchMarker->Update();
}

bool UIManager::IsLoadingElement() const
{
    const auto isAnySet = [](const std::deque<bool>& marks) { return std::ranges::find(marks, true) != marks.end(); };
    return isAnySet(m_inLoading) || isAnySet(m_waitforOpenPopup);
}

void UIManager::OnLateFrame()
{
    LobbyPopupManager::Instance()->Update();
    Controller_NetworkError::StayInFront();
    PictureHold::Update(IsLoadingElement());
    if (!m_rootGroup || !m_UICamera)
        return;

    // A skill may hide the interface, but no question: the fight may stand still until it is answered.
    if (m_cBlurEffect && m_cBlurEffect->IsEnabled())
        m_UICamera->SetEnabled(true);
    m_rootGroup->alpha = m_UICamera->IsEnabled() ? 1 : 0;
}

void UIManager::OnDestroyed()
{
    if (m_topMenuController)
        m_topMenuController->Release();
    m_topMenuController.reset();
    m_serverNotice.reset();
    m_touchMarker.reset();
    MatchingController::Release();
}

void UIManager::Initialize()
{
    if (m_init)
        return;
    m_init = true;
    World::KeepAcrossLoads(m_rootCanvas->object);
    m_rootTransform = m_rootCanvas->transform;
    if (m_loadingScreen)
        m_loadingScreen->SetUICamera(m_UICamera);
    for (const Transform* child : transform->Children())
        RegisterAsPreloaded(child->object);
    for (size_t type = 0; type < TypeCount; ++type) {
        Transform* builtIn = transform->Find(NameOf(static_cast<eUIType>(type)));
        if (!builtIn)
            continue;
        m_UIData[type] = builtIn->object;
        builtIn->object->SetActive(false);
    }
}

void UIManager::SetActiveCollisionPannel(bool active)
{
    m_collisionRefCount = std::max(m_collisionRefCount + (active ? 1 : -1), 0);
    EngineExts::SafeSetActive(m_objCollisionPanel, m_collisionRefCount > 0);
}

void UIManager::StartShowingTouchMark()
{
    if (!m_touchMarker)
        m_touchMarker = std::make_unique<TouchMarker>(m_UICamera, m_rootCanvas, m_trTouchEffectParent);
    m_touchMarker->MakeTouchMarkPool(m_rootTransform);
}

UITextureLoader* UIManager::TextureLoader()
{
    return IsInstantiated() ? Instance->m_textureLoader.Get() : nullptr;
}

// --- Loading ---

bool UIManager::Contains(std::span<const eUIType> types, eUIType type)
{
    return std::ranges::find(types, type) != types.end();
}

bool UIManager::IsResourcesAssetsUI(eUIType type)
{
    return Contains(ResourcesAssetsUI, type);
}

bool UIManager::IsTitleUI(eUIType type)
{
    return Contains(TitleUI, type);
}

std::string UIManager::FolderOf(eUIType type)
{
    if (IsResourcesAssetsUI(type) || IsTitleUI(type))
        return std::string(StringDefine::ResourcesUIPath);
    const bool isCanvas = NameOf(type).find("_canvas") != std::string_view::npos;
    return std::string(isCanvas ? StringDefine::CanvasGamePath : StringDefine::UIGamePath);
}

SceneObject* UIManager::ElementOf(eUIType type) const
{
    const auto index = static_cast<size_t>(type);
    return index < TypeCount ? m_UIData[index].Get() : nullptr;
}

bool UIManager::IsLoadedUI(eUIType type) const
{
    return ElementOf(type) != nullptr;
}

bool UIManager::IsOpenUI(eUIType type) const
{
    return IsLoadedUI(type) && ElementOf(type)->IsActive();
}

Routine UIManager::LoadUI(eUIType type, std::string folder, bool onlyDownload, std::function<void()> loaded)
{
    const auto index = static_cast<size_t>(type);
    while (index < TypeCount && m_inLoading[index])
        co_await NextFrame();
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    if (assets && index < TypeCount && !IsLoadedUI(type)) {
        const LoadingMark mark(m_inLoading[index]);
        const std::string path = Ombrine::Path::Combine(folder.empty() ? FolderOf(type) : folder, NameOf(type));
        const AssetLoadOptions options{.downloadOnly = onlyDownload};
        if (AssetBundleManager::IsResourcesPath(path))
            co_await assets->LoadFromResources(path);
        else
            co_await assets->ResourceLoad(path, options);
        if (onlyDownload)
            co_return;
        if (SceneObject* original = assets ? assets->GetAsset(path) : nullptr) {
            original->SetActive(false);
            m_UIData[index] = Instantiate(original, transform);
            m_UIData[index]->name = NameOf(type);

            // A system message must be able to show at any moment.
            if (type == eUIType::P_SystemPopup)
                RegisterAsPreloaded(type);
        }
    }
    if (loaded)
        loaded();
}

// --- Unloading ---

bool UIManager::IsPreloaded(const SceneObject* element) const
{
    return std::ranges::find(m_preloadedUIsInTemplate, element, &Ref<SceneObject>::Get) !=
           m_preloadedUIsInTemplate.end();
}

void UIManager::RegisterAsPreloaded(SceneObject* element)
{
    if (element && !IsPreloaded(element))
        m_preloadedUIsInTemplate.push_back(element);
}

void UIManager::RegisterAsPreloaded(eUIType type)
{
    RegisterAsPreloaded(ElementOf(type));
}

void UIManager::UnregisterAsPreloaded(const SceneObject* element)
{
    std::erase_if(m_preloadedUIsInTemplate, [&](const Ref<SceneObject>& each) { return each.Get() == element; });
}

void UIManager::UnregisterAsPreloaded(eUIType type)
{
    UnregisterAsPreloaded(ElementOf(type));
}

void UIManager::KillUnusedUI()
{
    for (size_t type = 0; type < TypeCount; ++type) {
        Ref<SceneObject>& element = m_UIData[type];
        if (element && !element->IsActive() && !IsPreloaded(element) && !ContainsAtStack(static_cast<eUIType>(type)))
            Destroy(std::exchange(element, nullptr));
    }
}

void UIManager::AddLoadAssetClean(std::span<const eUIType> types)
{
    // What an earlier call has left on the list stays there, or nobody would ever destroy it.
    for (size_t type = 0; type < TypeCount; ++type) {
        Ref<SceneObject>& element = m_UIData[type];
        if (element && !IsPreloaded(element) && !Contains(types, static_cast<eUIType>(type)))
            m_deleteObjects.push_back(std::exchange(element, nullptr));
    }
    for (const eUIType type : types)
        LoadManager::Instance()->AddLoadAsset(type);
}

void UIManager::DeleteTrash()
{
    for (const Ref<SceneObject>& element : m_deleteObjects)
        Destroy(element);
    m_deleteObjects.clear();
}

// --- Opening ---

UIBase* UIManager::OpenUI(eUIType type, bool push, std::any context)
{
    const Ref<UIBase> element = FindComponent<UIBase>(type);
    if (!element)
        return nullptr;
    if (push && GetCurrentStackedUI() == type) {
        element->Initialize();
        SetPopupBlur();
        return element;
    }
    if (push) {
        CoverStack();
        SetUIStack({type, element, false, 0, std::move(context), DefaultBlurParam});
    }
    element->Initialize();
    return element;
}

// A view hides the views below it and closes the popups. The system popup stays open on top.
void UIManager::CoverStack()
{
    for (size_t i = m_uiStack.size(); i-- > 0;) {
        if (i >= m_uiStack.size() || m_uiStack[i].uiType == eUIType::P_SystemPopup)
            continue;
        const UIStack entry = m_uiStack[i];
        if (entry.popup && i + 1 == m_uiStack.size())
            CloseUI(entry.uiType);
        else if (entry.popup)
            ClosePopupUI(entry.uibase);
        else if (entry.uibase)
            entry.uibase->SetActive(false);
    }
}

UIBase* UIManager::OpenPopupUI(eUIType type, UIBlurParam blur, std::any context)
{
    const Ref<UIBase> element = FindComponent<UIBase>(type);
    if (!element || !m_rootTransform)
        return nullptr;
    const auto notice = FindComponent<UIPopup_TimeNotice>(eUIType::P_TimeNotice);
    if (notice && notice != element && notice->isActive()) {
        // The popup would cover it. First it leaves the stack, so that the end brings nothing else to the top.
        ClosePopupUI(notice);
        CutShort(*notice);
    }
    try {
        element->Initialize();
    } catch (...) {
        LogException("a popup's Initialize"); // it opens all the same
    }

    // Popups that this one covers share their layer with the views, so the order of the tree must be that of opening.
    element->transform->SetSiblingIndex(-1);
    if (element->object->layer != static_cast<int32_t>(GameDefine_Layer::Popup))
        SetLayer(*element, GameDefine_Layer::Popup);
    if (!m_uiStack.empty()) {
        const UIStack& top = m_uiStack.back();
        const bool isCovered = top.popup && top.uibase && top.uiType != type && top.uiType != eUIType::P_SystemPopup;
        if (isCovered)
            SetLayer(*top.uibase, GameDefine_Layer::UI);
    }
    SetUIStack({type, element, true, 0, std::move(context), blur});
    return element;
}

void UIManager::SetUIStack(UIStack entry)
{
    if (dynamic_cast<IFocusPopup*>(entry.uibase.Get()))
        std::erase_if(m_uiStack, [&](const UIStack& each) { return each.uiType == entry.uiType && each.uibase; });
    entry.m_sortOrder = static_cast<int32_t>(m_uiStack.size());

    const eUIType type = entry.uiType;
    const eUIType top = GetCurrentStackedUI();
    const bool isView = !entry.popup;
    if (top == type) {
        m_uiStack.back() = std::move(entry); // one close must do for a popup that was opened twice
    } else if (top == eUIType::P_SystemPopup) {
        if (entry.popup)
            entry.uibase->SetActive(false);
        m_uiStack.insert(m_uiStack.end() - 1, std::move(entry));
    } else {
        m_uiStack.push_back(std::move(entry));
    }
    SortAbove(type);
    if (isView)
        SetTopMenuCurrencyInfo();
    SetPopupBlur();
}

// A focus popup is drawn above the element below it.
void UIManager::SortAbove(eUIType type)
{
    const auto last = std::ranges::find(m_uiStack.rbegin(), m_uiStack.rend(), type, &UIStack::uiType);
    if (last == m_uiStack.rend() || last + 1 == m_uiStack.rend())
        return;
    UIBase* element = last->uibase;
    const UIBase* below = (last + 1)->uibase;
    if (!dynamic_cast<IFocusPopup*>(element) || !below)
        return;
    if (element->SortingOrder() < below->SortingOrder())
        element->SetSortingOrder(below->SortingOrder() + 1);
}

// The popup on top of the stack is drawn in front, and decides whether the scene is blurred. Where a fight or a
// countdown goes on behind a timed notice, the notice leaves the blur to the next element below.
void UIManager::SetPopupBlur()
{
    const bool isSceneWatched = SceneManager::IsInGameSceneCurrent() || IsTimeRunning();
    const auto isNotice = [&](const UIStack& entry) { return isSceneWatched && entry.uiType == eUIType::P_TimeNotice; };
    const auto deciding = std::ranges::find_if_not(m_uiStack.rbegin(), m_uiStack.rend(), isNotice);
    if (deciding != m_uiStack.rend() && deciding->popup && deciding->blur.enabled)
        SetBlurDownSample(deciding->blur.sampling);
    else
        DisablePopupBlur();
    if (m_uiStack.empty() || !m_uiStack.back().popup)
        return;
    const UIStack& top = m_uiStack.back();
    if (top.uibase && top.uiType != eUIType::P_SystemPopup)
        SetLayer(*top.uibase, GameDefine_Layer::Popup);
}

void UIManager::DisablePopupBlur()
{
    if (m_cBlurEffect)
        m_cBlurEffect->SetEnabled(false);
}

void UIManager::SetBlurDownSample(int32_t sampling)
{
    if (!m_cBlurEffect)
        return;
    m_cBlurEffect->Show();
    m_cBlurEffect->m_nDownsample = sampling;
    m_cBlurEffect->m_nBlurIterations = sampling;
}

Routine UIManager::WaitForOpenUI(eUIType type, bool push, std::any context)
{
    return Instance->OpenWhenLoaded(type, {}, push, std::move(context));
}

void UIManager::OpenUIAsync(eUIType type, Opened opened, bool push, std::any context)
{
    if (!Instance)
        return FailWithoutManager(type, opened);
    Instance->StartRoutine(Instance->OpenWhenLoaded(type, std::move(opened), push, std::move(context)));
}

Routine UIManager::OpenWhenLoaded(eUIType type, Opened opened, bool push, std::any context)
{
    PictureHold::Begin(PictureHold::ForChange);
    if (!IsLoadedUI(type))
        co_await LoadUI(type);
    UIBase* element = OpenUI(type, push, std::move(context));
    if (opened)
        opened(element);
}

void UIManager::OpenPopupUIAsync(eUIType type, Opened opened, UIBlurParam blur, std::any context)
{
    if (!Instance)
        return FailWithoutManager(type, opened);
    Instance->StartRoutine(Instance->OpenPopupWhenLoaded(type, std::move(opened), blur, std::move(context)));
}

Routine UIManager::OpenPopupWhenLoaded(eUIType type, Opened opened, UIBlurParam blur, std::any context)
{
    PictureHold::Begin(PictureHold::ForChange);
    if (static_cast<size_t>(type) < TypeCount && !IsLoadedUI(type)) {
        bool& isAwaited = m_waitforOpenPopup[static_cast<size_t>(type)];
        if (isAwaited)
            co_return;
        const LoadingMark mark(isAwaited);
        co_await LoadUI(type);
    }
    UIBase* element = OpenPopupUI(type, blur, std::move(context));
    const bool waits = element && GetCurrentStackedUI() != type;
    if (waits)
        m_uiStack.end()[-2].opened = std::move(opened); // just below the system popup
    else if (opened)
        opened(element);
}

// --- Closing ---

void UIManager::CloseUI(eUIType type)
{
    ASSERT(m_uiStack.empty() || IsCurrentUI(type),
           "CloseUI closes only the top of the stack, and another element lies there");
    if (!m_uiStack.empty())
        CloseTop();
    else if (const Ref<UIBase> element = FindComponent<UIBase>(type))
        element->SetActive(false);
    SetPopupBlur();
    SetTopMenuCurrencyInfo();
    if (SceneManager::IsCurrentScene(SceneType::Lobby))
        LobbyPopupManager::Instance()->onLobbyPopup();
}

void UIManager::CloseTop()
{
    const UIStack closed = std::move(m_uiStack.back());
    m_uiStack.pop_back();
    if (closed.popup)
        PictureHold::Begin(PictureHold::ForPress); // the next one may come only with an answer
    if (closed.uibase)
        closed.uibase->SetActive(false);
    if (!m_uiStack.empty())
        ShowTopAgain(closed.uiType != eUIType::P_TimeNotice);
}

void UIManager::ShowTopAgain(bool hearsOfIt)
{
    const Opened opened = std::exchange(m_uiStack.back().opened, {});
    const UIStack top = m_uiStack.back();
    if (!top.uibase)
        return;
    if (hearsOfIt)
        top.uibase->OnTop(top.context);
    if (!ContainsAtStack(top.uiType))
        return; // it closed itself
    top.uibase->SetActive(true);
    if (opened)
        opened(top.uibase);
}

eUIType UIManager::CloseCurrentUI()
{
    const eUIType top = GetCurrentStackedUI();
    if (top != eUIType::None)
        CloseUI(top);
    return top;
}

void UIManager::ClosePopupUI(UIBase* popup)
{
    const auto entry =
        std::ranges::find_if(m_uiStack, [&](const UIStack& each) { return each.popup && each.uibase == popup; });
    if (!popup || entry == m_uiStack.end())
        return;
    PictureHold::Begin(PictureHold::ForPress);
    m_uiStack.erase(entry);
    popup->SetActive(false);
    SetPopupBlur();
}

void UIManager::CloseAllUI()
{
    while (!m_uiStack.empty()) {
        const Ref<UIBase> element = m_uiStack.back().uibase;
        m_uiStack.pop_back();
        if (element)
            element->SetActive(false);
    }
    SetPopupBlur();
    for (size_t type = 0; type < TypeCount; ++type)
        if (m_UIData[type] && !Contains(KeptByCloseAll, static_cast<eUIType>(type)))
            m_UIData[type]->SetActive(false);
}

void UIManager::BringToTop(eUIType type)
{
    if (type == eUIType::None) {
        while (CheckActivePopupStack())
            CloseCurrentUI();
    } else {
        while (ContainsAtStack(type) && !IsCurrentUI(type))
            CloseCurrentUI();
    }
}

void UIManager::ChangeUI()
{
    if (CheckActivePopupStack())
        ChangePopupUI();
    else
        ChangeViewUI(SceneType::Lobby);
}

void UIManager::ChangeViewUI(SceneType sceneType, bool loadingImage, LoadingTipType tipType, SceneParamPtr args)
{
    // A request that is refused must not make a later change close its view.
    if (SceneManager::IsEnteringScene())
        return;
    SceneManager::Instance()->CloseUIWhenSceneChanged = true;
    SceneManager::ChangePreviousScene(sceneType, loadingImage, tipType, std::move(args));
}

// --- Questions to the stack ---

eUIType UIManager::GetCurrentStackedUI() const
{
    return m_uiStack.empty() ? eUIType::None : m_uiStack.back().uiType;
}

bool UIManager::ContainsAtStack(eUIType type) const
{
    return std::ranges::find(m_uiStack, type, &UIStack::uiType) != m_uiStack.end();
}

static bool IsActivePopup(const UIManager::UIStack& entry)
{
    return entry.popup && entry.uibase && entry.uibase->isActive();
}

bool UIManager::CheckActivePopupStack() const
{
    return std::ranges::any_of(m_uiStack, IsActivePopup);
}

bool UIManager::SendEscapeKeyEvent()
{
    return !m_uiStack.empty() && m_uiStack.back().uibase && m_uiStack.back().uibase->EscapeEvent();
}

void UIManager::HideAllControllers()
{
    if (const Ref<UIBase> pad = FindComponent<UIBase>(eUIType::V_Controller_canvas))
        pad->SetActive(false);
}

// --- Nothing calls these yet ---

RectTransform* UIManager::CachedTransform_canvas() const
{
    return object->Get<RectTransform>();
}

engine::Camera* UIManager::UICameraRenderTypeToOverlay()
{
    if (m_UICamera)
        m_UICamera->overlay = true;
    return m_UICamera;
}

void UIManager::UICameraRenderTypeToBase()
{
    if (m_UICamera)
        m_UICamera->overlay = false;
}

void UIManager::UpdatePopupBlur()
{
    if (m_cBlurEffect && m_cBlurEffect->IsEnabled())
        m_cBlurEffect->Show();
}

Routine UIManager::WaitForOpenPopupUI(eUIType type, UIBlurParam blur, std::any context)
{
    return Instance->OpenPopupWhenLoaded(type, {}, blur, std::move(context));
}

bool UIManager::IsClosePopup(SceneType sceneType, eUIType type)
{
    if (!SceneManager::IsCurrentScene(sceneType))
        return false;
    if (type == eUIType::None)
        BringToTop();
    while (type != eUIType::None && !m_uiStack.empty() && !IsCurrentUI(type))
        CloseCurrentUI();
    return true;
}

std::vector<UIManager::UIStack> UIManager::GetActivePopupList() const
{
    std::vector<UIStack> popups;
    std::ranges::copy_if(m_uiStack, std::back_inserter(popups), IsActivePopup);
    return popups;
}
