#include "app/ui/UIManager.h"

#include "app/loading/LoadingScreen.h"
#include "app/ui/UIBase.h"
#include "assets/AssetBundleManager.h"
#include "core/diagnostics/NotBuilt.h"
#include "core/io/PathUtil.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"

REGISTER(UIManager);

Ref<UIManager> UIManager::Instance;
static const bool s_resetsUIManager = OnReset([] { UIManager::Instance = nullptr; });

namespace {
// Shown before anything is downloaded, so they ship with the program.
constexpr eUIType ResourcesAssetsUI[] = {
    eUIType::P_NetworkError_canvas,
    eUIType::P_SystemPopup,
    eUIType::V_DownloadCDN_canvas,
    eUIType::P_ServerClose_canvas,
    eUIType::P_ConnectChannelInfo_canvas,
    eUIType::P_SignInChannelMenu_canvas,
    eUIType::P_CheckDownloadBundle,
    eUIType::V_TitleAnimation_canvas,
    eUIType::V_Title_canvas,
};
// They stay as they are when all else closes.
constexpr eUIType KeptByCloseAll[] = {eUIType::V_Matching_canvas, eUIType::V_AchievementComplete_canvas,
                                      eUIType::V_InGameLoadingScreen_canvas};

bool Contains(std::span<const eUIType> types, eUIType type)
{
    return std::ranges::find(types, type) != types.end();
}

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

void UIManager::OnCreated()
{
    Instance = this;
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

// --- Loading ---

std::string UIManager::FolderOf(eUIType type)
{
    if (Contains(ResourcesAssetsUI, type))
        return std::string(StringDefine::ResourcesUIPath);
    const bool isCanvas = NameOf(type).find("_canvas") != std::string_view::npos;
    return std::string(isCanvas ? StringDefine::CanvasGamePath : StringDefine::UIGamePath);
}

bool UIManager::IsLoadedUI(eUIType type) const
{
    const auto index = static_cast<size_t>(type);
    return index < TypeCount && m_UIData[index];
}

bool UIManager::IsOpenUI(eUIType type) const
{
    return IsLoadedUI(type) && m_UIData[static_cast<size_t>(type)]->IsActive();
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
        }
    }
    if (loaded)
        loaded();
}

// --- Opening ---

UIBase* UIManager::OpenUI(eUIType type, bool push, std::any context)
{
    const Ref<UIBase> element = FindComponent<UIBase>(type);
    if (!element)
        return nullptr;
    if (push && GetCurrentStackedUI() == type) {
        element->Initialize();
        ShowTopOnPopupLayer();
        return element;
    }
    if (push) {
        CoverStack();
        Push({type, element, false, 0, std::move(context), DefaultBlurParam});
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
    try {
        element->Initialize();
    } catch (...) {
        LogException("a popup's Initialize"); // it opens all the same
    }
    if (element->object->layer != static_cast<int32_t>(GameDefine_Layer::Popup))
        SetLayer(*element, GameDefine_Layer::Popup);
    if (!m_uiStack.empty()) {
        const UIStack& top = m_uiStack.back();
        const bool isCovered = top.popup && top.uibase && top.uiType != type && top.uiType != eUIType::P_SystemPopup;
        if (isCovered)
            SetLayer(*top.uibase, GameDefine_Layer::UI);
    }
    Push({type, element, true, 0, std::move(context), blur});
    return element;
}

void UIManager::Push(UIStack entry)
{
    if (dynamic_cast<IFocusPopup*>(entry.uibase.Get()))
        std::erase_if(m_uiStack, [&](const UIStack& each) { return each.uiType == entry.uiType && each.uibase; });
    entry.m_sortOrder = static_cast<int32_t>(m_uiStack.size());

    const eUIType type = entry.uiType, top = GetCurrentStackedUI();
    if (top == type) {
        m_uiStack.back() = std::move(entry); // a popup that is opened again while it is on top still closes at once
    } else if (top == eUIType::P_SystemPopup) {
        if (entry.popup)
            entry.uibase->SetActive(false);
        m_uiStack.insert(m_uiStack.end() - 1, std::move(entry));
    } else {
        m_uiStack.push_back(std::move(entry));
    }
    SortAbove(type);
    ShowTopOnPopupLayer();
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

void UIManager::ShowTopOnPopupLayer()
{
    if (m_uiStack.empty())
        return;
    const UIStack& top = m_uiStack.back();
    if (top.popup && top.uibase && top.uiType != eUIType::P_SystemPopup)
        SetLayer(*top.uibase, GameDefine_Layer::Popup);
}

void UIManager::OpenUIAsync(eUIType type, Opened opened, bool push, std::any context)
{
    if (!Instance)
        return FailWithoutManager(type, opened);
    Instance->StartRoutine(Instance->OpenWhenLoaded(type, std::move(opened), push, std::move(context)));
}

Routine UIManager::OpenWhenLoaded(eUIType type, Opened opened, bool push, std::any context)
{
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
    if (!IsLoadedUI(type)) {
        bool& isAwaited = m_waitforOpenPopup[static_cast<size_t>(type)];
        if (isAwaited)
            co_return;
        isAwaited = true;
        co_await LoadUI(type);
        isAwaited = false;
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
    if (m_uiStack.empty()) {
        if (const Ref<UIBase> element = FindComponent<UIBase>(type))
            element->SetActive(false);
        return;
    }
    const UIStack closed = std::move(m_uiStack.back());
    m_uiStack.pop_back();
    if (closed.uibase)
        closed.uibase->SetActive(false);
    if (!m_uiStack.empty())
        ShowTopAgain(closed.uiType != eUIType::P_TimeNotice);
    ShowTopOnPopupLayer();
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
    m_uiStack.erase(entry);
    popup->SetActive(false);
    ShowTopOnPopupLayer();
}

void UIManager::CloseAllUI()
{
    while (!m_uiStack.empty()) {
        const Ref<UIBase> element = m_uiStack.back().uibase;
        m_uiStack.pop_back();
        if (element)
            element->SetActive(false);
    }
    for (size_t type = 0; type < TypeCount; ++type)
        if (m_UIData[type] && !Contains(KeptByCloseAll, static_cast<eUIType>(type)))
            m_UIData[type]->SetActive(false);
}

void UIManager::BringToTop(eUIType type)
{
    if (type == eUIType::None) {
        while (CheckActivePopupStack())
            CloseCurrentUI();
    } else if (ContainsAtStack(type)) {
        while (GetCurrentStackedUI() != type)
            CloseCurrentUI();
    }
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

bool UIManager::CheckActivePopupStack() const
{
    return std::ranges::any_of(
        m_uiStack, [](const UIStack& entry) { return entry.popup && entry.uibase && entry.uibase->isActive(); });
}

bool UIManager::SendEscapeKeyEvent()
{
    return !m_uiStack.empty() && m_uiStack.back().uibase && m_uiStack.back().uibase->EscapeEvent();
}

void UIManager::HideAllControllers()
{
    if (IsOpenUI(eUIType::V_Controller_canvas))
        CloseUI(eUIType::V_Controller_canvas);
}
