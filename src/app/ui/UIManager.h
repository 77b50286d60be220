#pragma once
#include "app/scenes/SceneParam.h"
#include "app/ui/AppearanceContainer.h"
#include "core/ids.h"
#include "core/ids/scenes.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

#include <any>
#include <deque>
#include <functional>
#include <span>
#include <vector>

class CustomBlurEffect;
class LoadingScreen;
class MatchUserData;
class ServerNotice;
struct ServerNoticeInfo;
class TopMenu;
class TouchMarker;
class UIBase;
class UIPopup_TimeNotice;
class UITextureLoader;

namespace TAV::C2S::Protocol {
class Response_SN_Notice_List;
}

// Marks a popup that is never on the stack twice and is sorted above the element below it.
struct IFocusPopup {
    virtual ~IFocusPopup() = default;
};

// Owns every view and popup. Each is loaded once, reused, and opened and closed through one stack. Opening a view hides
// the views below it and closes the popups; a popup opens on top of what is there. The system popup always stays on
// top: whatever opens meanwhile goes below it.
class UIManager : public Component {
public:
    // Describes the blur behind a popup.
    struct UIBlurParam {
        bool enabled;

        // Serves as both the downsampling factor and the number of blur passes.
        int32_t sampling;

        float updateInterval; // Nothing reads this.
    };

    static constexpr UIBlurParam DefaultBlurParam{true, 3, 0.1f};
    static constexpr UIBlurParam BlurOffParam{false, 0, 0};

    // Receives the opened element, or null when the element could not be loaded.
    using Opened = std::function<void(UIBase*)>;

    using Action = std::function<void()>;

    // One that needs no answer, because it is of Type_OKONLY and has no action, is shown as a time notice.
    struct SystemMessage {
        std::string title;
        std::string text;
        SystemMsgType type = SystemMsgType::Type_OKONLY;
        Action ok;
        Action cancel;
        float duration = 2; // seconds of the time notice

        // Opens the system popup in any case.
        bool force = false;
    };

    // Names no element: eUIType::None.
    static constexpr eUIType NoElement{-1};

    // One entry of the stack.
    struct UIStack {
        eUIType uiType{};
        Ref<UIBase> uibase;
        bool popup = false;

        // The size that the stack had when this entry was pushed. Nothing reads this.
        int32_t m_sortOrder = 0;

        // The value that the element gets back in OnTop.
        std::any context;

        UIBlurParam blur = DefaultBlurParam;

        // Set while a popup waits below the system popup, and called when that popup is shown.
        Opened opened;
    };

    // Null until the UI root has been instantiated.
    static Ref<UIManager> Instance;

    static bool IsInstantiated() { return Instance && Instance->m_init; }

    // Keeps the root canvas across scene loads. Children that are named after an eUIType count as loaded from here on,
    // and are switched off. A second call does nothing.
    void Initialize();

    Transform* root() const { return m_rootTransform; }

    // The UI camera comes after all others. It blurs the scene behind a popup, and switching it off hides the
    // interface.
    engine::Camera* UICamera() const { return m_UICamera; }

    engine::Camera* UILayerUICamera() const { return m_UICamera; }

    // Returns null until the manager is initialised.
    static UITextureLoader* TextureLoader();

    static bool IsResourcesAssetsUI(eUIType type);
    static bool IsTitleUI(eUIType type);
    static bool Contains(std::span<const eUIType> types, eUIType type);

    // The folder of the element's template, unless the caller names another.
    static std::string FolderOf(eUIType type);

    // Instantiates the element's template, switched off, unless the element is loaded already. With an empty `folder`
    // the type decides where the template is looked for. Calls `loaded` on failure too: check IsLoadedUI.
    // With `onlyDownload` the template's bundle is only downloaded, and `loaded` is called only for a loaded element.
    Routine LoadUI(eUIType type, std::string folder = {}, bool onlyDownload = false, std::function<void()> loaded = {});

    bool IsLoadedUI(eUIType type) const;

    // Tells whether a view or popup is being loaded.
    bool IsLoadingElement() const;

    // Tells whether the element is loaded and switched on. A view that another view covers is not open.
    bool IsOpenUI(eUIType type) const;

    // Returns the component on the element's root object, open or not. Null when the element isn't loaded or has no T.
    template <class T>
    Ref<T> FindComponent(eUIType type) const
    {
        return IsLoadedUI(type) ? m_UIData[static_cast<size_t>(type)]->template Get<T>() : Ref<T>();
    }

    // Returns the first T among the loaded elements, in the order of their types.
    template <class T>
    Ref<T> FindComponent() const
    {
        for (const Ref<SceneObject>& element : m_UIData)
            if (const Ref<T> found = element ? element->template Get<T>() : Ref<T>())
                return found;
        return nullptr;
    }

    // A preloaded element is never unloaded. The root's own children are preloaded from the start.
    void RegisterAsPreloaded(SceneObject* element);
    void RegisterAsPreloaded(eUIType type);
    void UnregisterAsPreloaded(const SceneObject* element);
    void UnregisterAsPreloaded(eUIType type);

    // Destroys the elements that are switched off, and are neither preloaded nor on the stack.
    void KillUnusedUI();

    // Queues the loads of these types. All other elements that aren't preloaded count as unloaded from here on, but
    // stay as they are until DeleteTrash.
    void AddLoadAssetClean(std::span<const eUIType> types);
    void DeleteTrash();

    // Opens a loaded view, or returns null when it isn't loaded. Without `push` the view is only shown: the stack and
    // the other elements stay as they are.
    UIBase* OpenUI(eUIType type, bool push = true, std::any context = {});

    // Opens a loaded popup, or returns null when it isn't loaded. Below the system popup it stays switched off until
    // that one closes.
    UIBase* OpenPopupUI(eUIType type, UIBlurParam blur = DefaultBlurParam, std::any context = {});

    // Like OpenUI, but loads the view first if needed. `opened` may run before this function returns.
    static void OpenUIAsync(eUIType type, Opened opened = {}, bool push = true, std::any context = {});

    // Like OpenPopupUI, but loads the popup first if needed. `opened` runs when the popup is shown: possibly before
    // this function returns, and never if the popup is closed while it waits below the system popup. A second request
    // for a popup that is still loading is dropped, with its callback.
    static void OpenPopupUIAsync(eUIType type, Opened opened = {}, UIBlurParam blur = DefaultBlurParam,
                                 std::any context = {});

    // The same four for an element of class T. They give null for an element of another class.
    template <class T>
    T* OpenUI(eUIType type, bool push = true, std::any context = {})
    {
        return dynamic_cast<T*>(OpenUI(type, push, std::move(context)));
    }

    template <class T>
    T* OpenPopupUI(eUIType type, UIBlurParam blur = DefaultBlurParam, std::any context = {})
    {
        return dynamic_cast<T*>(OpenPopupUI(type, blur, std::move(context)));
    }

    template <class T>
    static void OpenUIAsync(eUIType type, std::function<void(T*)> opened, bool push = true, std::any context = {})
    {
        OpenUIAsync(type, Untyped(std::move(opened)), push, std::move(context));
    }

    template <class T>
    static void OpenPopupUIAsync(eUIType type, std::function<void(T*)> opened, UIBlurParam blur = DefaultBlurParam,
                                 std::any context = {})
    {
        OpenPopupUIAsync(type, Untyped(std::move(opened)), blur, std::move(context));
    }

    template <class T = UIBase>
    T* OpenBlurOffPopup(eUIType type)
    {
        return OpenPopupUI<T>(type, BlurOffParam);
    }

    // Loads the element if needed and opens it, for a routine to wait on.
    static Routine WaitForOpenUI(eUIType type, bool push = true, std::any context = {});

    // Closes the top of the stack, which must be `type`, and shows the element below it again. With an empty stack the
    // element is only switched off. To close another popup than the top one, call ClosePopupUI.
    void CloseUI(eUIType type);

    // Closes the top of the stack and returns its type, or None when the stack is empty.
    eUIType CloseCurrentUI();

    // Closes a popup wherever it lies on the stack. The element below it gets no OnTop and is not switched on. Does
    // nothing for null or for a popup that isn't on the stack.
    void ClosePopupUI(UIBase* popup);

    // Empties the stack and switches every element off. The matching, achievement and loading views are spared if they
    // were not on the stack.
    void CloseAllUI();

    // Switches the battle pad off. It is shown without the stack, which stays as it is.
    void HideAllControllers();

    // Closes everything above `type`; does nothing when `type` isn't on the stack. With None, closes from the top until
    // no active popup is left.
    void BringToTop(eUIType type = NoElement);

    // The back action of the lobby's screens: closes the top of the stack if a popup is open, or else goes back a
    // scene.
    void ChangeUI();

    void ChangePopupUI() { CloseCurrentUI(); }

    // Goes back a scene and closes the current view on the way. See SceneManager::ChangePreviousScene.
    void ChangeViewUI(SceneType sceneType, bool loadingImage = false, LoadingTipType tipType = LoadingTipType::None,
                      SceneParamPtr args = nullptr);

    // Returns the type on top of the stack, or None when the stack is empty.
    eUIType GetCurrentStackedUI() const;

    bool IsCurrentUI(eUIType type) const { return GetCurrentStackedUI() == type; }

    bool ContainsAtStack(eUIType type) const;

    // Tells whether any popup on the stack is switched on.
    bool CheckActivePopupStack() const;

    // Passes the back key to the top of the stack only. Returns true when that element consumed the key.
    bool SendEscapeKeyEvent();

    void DisablePopupBlur();

    // Shows the blur with this strength.
    void SetBlurDownSample(int32_t sampling);

    // Takes over the top menu, if its element is loaded. Until then the operations after this one do nothing.
    void InitializeTopMenu();
    void SetTopmenuContentsName(const std::string& name);
    void EnableTopmenuBackButton(bool enable);
    void SetTopmenuHelpIndex(int32_t index);
    void EnableTopMenu(bool enable);
    void SetTopMenuCurrencyInfo();
    void HideToggle();
    void EnableTopHideBtn(bool enable);
    bool IsShowQuickMenu() const;
    void ToggleQuickMenu(bool show);

    // From here on an effect shows where a finger lands. Its template must be loaded.
    void StartShowingTouchMark();

    void UpdateServerNotice(const TAV::C2S::Protocol::Response_SN_Notice_List& notices);

    // Blocks the pointer, or releases one such block. The pointer is free again when every block has been released.
    void SetActiveCollisionPannel(bool active);

    // These open the system popup, and load it first if needed. Either action may be empty.
    void ShowSystemMsg(std::string title, std::string text, SystemMsgType type, Action ok, Action cancel);
    void ShowSystemMsg_CustomButton(std::string title, std::string text, std::string okText, std::string cancelText,
                                    SystemMsgType type, Action ok, Action cancel);

    void ShowSystemMsg(SystemMessage message);

    // Closes an open system popup first, without running its actions.
    void CloseAndShowSystemMsg(SystemMessage message);

    void OpenSystemTimeNotice(std::string text, float duration, Action closed = {});
    void CloseSystemTimeNotice();

    // Shows the text. Its OK closes all popups and leads to the lobby.
    void ErrorGoToLobby(std::string text);

    // Says that the back key can't be used now.
    void ShowLockABBNotice();

    // Shows or hides the busy indicator. Callers are not counted: one of them hides it for all. Only a web request
    // under way keeps it on.
    void ShowIndicator(bool show, IndicatorCall caller);
    bool bShowLoadingIndicator() const;

    // These go to the LoadingScreen.
    void ShowLoadingScreen(bool show, bool withPicture = true);
    bool bShowLoadingScreen() const;
    void SetInGameLoadingScreenData(const std::string& title, const MatchUserData& left, const MatchUserData& right,
                                    bool isMySideLeft);
    void SetInGameLoadingScreenData(const std::string& title, const std::vector<const MatchUserData*>& left,
                                    const std::vector<const MatchUserData*>& right, bool isMySideLeft);

    // Loads the page that presents a duel, and hands it to the loading screen.
    void PreLoadInGameLoadingScreenUI();

    // A black panel covers the screen between these two calls. The second also hides the loading screen.
    void BeginTransition();
    void EndTransition();

    // Nothing sets these to true, because the black panel isn't faded in or out.
    bool InTransition = false;
    bool InTransitionTween = false;

    UIManager();
    ~UIManager() override;
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

    // Nothing calls these yet.

    Transform* CachedTransform() const { return transform; }

    RectTransform* CachedTransform_canvas() const;

    Canvas::Mode RenderMode() const { return m_rootCanvas->mode; }

    float CanvasScaleFactor() const { return m_rootCanvas->ScaleFactor(); }

    // Makes the UI camera one that is drawn only in another's stack, and returns it.
    engine::Camera* UICameraRenderTypeToOverlay();
    void UICameraRenderTypeToBase();

    // Loads the popup if needed and opens it, for a routine to wait on.
    static Routine WaitForOpenPopupUI(eUIType type, UIBlurParam blur = DefaultBlurParam, std::any context = {});

    // In that scene, closes from the top until `type` is on top or the stack is empty; with None, until no popup is
    // open. Returns false in any other scene, and closes nothing.
    bool IsClosePopup(SceneType sceneType, eUIType type = NoElement);

    std::vector<UIStack> GetActivePopupList() const;

    // Lets a blur that is shown take a new picture.
    void UpdatePopupBlur();

    // Queues an appearance, which shows at once when no other is playing.
    void SetAppearanceObject(SceneObject* target, std::string methodName, Value value = {});

    // A screen reports the end of an appearance with this, and the next one shows.
    void OpenRemainAppearanceObject();

    void ClearAppearanceObject() { appearanceContainer.Clear(); }

    AppearanceContainer& AppaeranceContainer() { return appearanceContainer; }

    ServerNotice* serverNotice() const { return m_serverNotice.get(); }

    // Goes to the LoadingScreen.
    bool LoadDoneLoadingTexture() const;

    // Shows the loading screen if a transition is still under way.
    void DelayedShowLoading();

    Ref<engine::Camera> m_UICamera;
    Ref<Canvas> m_rootCanvas;
    Ref<SceneObject> m_objCollisionPanel;
    Ref<SceneObject> m_objBlackPanel;
    Ref<LoadingScreen> m_loadingScreen;
    Ref<UITextureLoader> m_textureLoader;
    Ref<CustomBlurEffect> m_cBlurEffect;
    Ref<Transform> m_trTouchEffectParent;

    // Hides the whole interface while the UI camera is off.
    Ref<CanvasGroup> m_rootGroup;

    FIELDS_OF(UIManager, Component, m_UICamera, m_rootCanvas, m_objCollisionPanel, m_objBlackPanel, m_loadingScreen,
              m_textureLoader, m_cBlurEffect, m_trTouchEffectParent, m_rootGroup)

private:
    // How many members eUIType has. Its members aren't known here, so that a new popup doesn't rebuild every screen.
    static const size_t TypeCount;

    template <class T>
    static Opened Untyped(std::function<void(T*)> opened)
    {
        if (!opened)
            return nullptr;
        return [opened = std::move(opened)](UIBase* element) { opened(dynamic_cast<T*>(element)); };
    }

    SceneObject* ElementOf(eUIType type) const;
    bool IsPreloaded(const SceneObject* element) const;
    TopMenu* LoadedTopMenu() const;
    void CloseTop();
    Routine OpenWhenLoaded(eUIType type, Opened opened, bool push, std::any context);
    Routine OpenPopupWhenLoaded(eUIType type, Opened opened, UIBlurParam blur, std::any context);
    Routine AttachInGameLoadingScreen();
    void CoverStack();
    void SetUIStack(UIStack entry);
    void SortAbove(eUIType type);
    void ShowTopAgain(bool hearsOfIt);
    void SetPopupBlur();
    void ShowServerNotice();

    // Ends a timed notice that makes room for something else. If it is the operator's, it comes back.
    void CutShort(UIPopup_TimeNotice& notice);

    bool m_init = false;
    Ref<Transform> m_rootTransform;
    int32_t m_collisionRefCount = 0;

    // The root object of each loaded element, indexed by eUIType.
    std::vector<Ref<SceneObject>> m_UIData = std::vector<Ref<SceneObject>>(TypeCount);

    // Deques, because a vector of bools hands out no references.
    std::deque<bool> m_inLoading = std::deque<bool>(TypeCount);
    std::deque<bool> m_waitforOpenPopup = std::deque<bool>(TypeCount);

    std::vector<Ref<SceneObject>> m_preloadedUIsInTemplate;
    std::vector<Ref<SceneObject>> m_deleteObjects;
    std::unique_ptr<TopMenu> m_topMenuController;
    std::unique_ptr<ServerNotice> m_serverNotice;

    // The operator's notice that is shown until its time is up or the player closes it; else null. Another notice, a
    // popup or a change of screen may have hidden it before.
    std::unique_ptr<ServerNoticeInfo> m_unreadServerNotice;
    std::unique_ptr<TouchMarker> m_touchMarker;
    AppearanceContainer appearanceContainer;

    // The last entry is the top of the stack.
    std::vector<UIStack> m_uiStack;
};
