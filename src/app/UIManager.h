#pragma once
#include "core/ids.h"
#include "engine/SceneObject.h"

#include <any>
#include <array>
#include <functional>
#include <vector>

class UIBase;

// Marks a popup that keeps one entry on the stack and sorts above the element below it.
struct IFocusPopup {
    virtual ~IFocusPopup() = default;
};

// Owns every view and popup. Each is loaded on first use, exists once, and is opened and closed through one stack: a
// view hides what lies below and closes the popups except the system popup; a popup opens on top.
class UIManager : public Component {
public:
    struct UIBlurParam {
        bool enabled;
        int32_t sampling;     // down-sampling factor and number of iterations
        float updateInterval; // seconds
    };

    static constexpr UIBlurParam DefaultBlurParam{true, 3, 0.1f}, BlurOffParam{false, 0, 0};

    using Opened = std::function<void(UIBase*)>; // null when the element could not be loaded

    struct UIStack {
        eUIType uiType{};
        Ref<UIBase> uibase;
        bool popup = false;
        int32_t m_sortOrder = 0; // the stack's size when it was pushed
        std::any context;
        UIBlurParam blur = DefaultBlurParam;
        Opened opened; // of a popup that waits below the system popup: called when it is shown
    };

    static Ref<UIManager> Instance;

    static bool IsInstantiated() { return Instance && Instance->m_init; }

    void Initialize();

    Transform* root() const { return m_rootTransform; }

    // Loads and instantiates an element; it starts switched off. Without a folder the type's name decides it.
    Routine LoadUI(eUIType type, std::string folder = {}, std::function<void()> loaded = {});
    bool IsLoadedUI(eUIType type) const;
    bool IsOpenUI(eUIType type) const;

    template <class T>
    Ref<T> FindComponent(eUIType type) const
    {
        return IsLoadedUI(type) ? m_UIData[static_cast<size_t>(type)]->template Get<T>() : Ref<T>();
    }

    // Of a loaded element; null when it isn't.
    UIBase* OpenUI(eUIType type, bool push = true, std::any context = {});
    UIBase* OpenPopupUI(eUIType type, UIBlurParam blur = DefaultBlurParam, std::any context = {});
    // At once when it is loaded, else after loading it. A popup asked for again while it loads is opened once.
    static void OpenUIAsync(eUIType type, Opened opened = {}, bool push = true, std::any context = {});
    static void OpenPopupUIAsync(eUIType type, Opened opened = {}, UIBlurParam blur = DefaultBlurParam,
                                 std::any context = {});

    void CloseUI(eUIType type); // the top of the stack, whatever the type; with an empty stack that element
    eUIType CloseCurrentUI();   // what was on top
    void ClosePopupUI(UIBase* popup);
    void CloseAllUI();
    void BringToTop(eUIType type = eUIType::None); // None: until no popup is active

    eUIType GetCurrentStackedUI() const;

    bool IsCurrentUI(eUIType type) const { return GetCurrentStackedUI() == type; }

    bool ContainsAtStack(eUIType type) const;
    bool CheckActivePopupStack() const;
    bool SendEscapeKeyEvent();

    void OnCreated() override;

    Ref<engine::Camera> m_UICamera;
    Ref<Canvas> m_rootCanvas;
    FIELDS_OF(UIManager, Component, m_UICamera, m_rootCanvas)

private:
    static constexpr size_t TypeCount = static_cast<size_t>(eUIType::UI_COUNT_MAX);

    Routine OpenWhenLoaded(eUIType type, Opened opened, bool push, std::any context);
    Routine OpenPopupWhenLoaded(eUIType type, Opened opened, UIBlurParam blur, std::any context);
    void CoverStack();
    void Push(UIStack entry);
    void SortAbove(eUIType type);
    void ShowTopAgain(bool hearsOfIt);
    void ShowTopOnPopupLayer();

    bool m_init = false;
    Ref<Transform> m_rootTransform;
    std::array<Ref<SceneObject>, TypeCount> m_UIData;
    std::array<bool, TypeCount> m_inLoading{}, m_waitforOpenPopup{};
    std::vector<UIStack> m_uiStack; // bottom first
};
