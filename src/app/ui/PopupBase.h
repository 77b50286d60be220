#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// The base class of all popups. A popup's object is reused for every opening, so its SetData must set every member and
// stop whatever the previous opening started.
class PopupBase : public UIBase {
public:
    // Takes this popup off the stack and switches it off, which ends its routines. Also works when another popup lies
    // above it, but the element below gets OnTop only when this popup was the top one.
    void Close();

    // Handles both the close button and the back key. Override it when leaving the popup takes more than Close.
    virtual void OnClickClose() { Close(); }

    bool EscapeEvent() override;

    FIELDS_OF(PopupBase, UIBase)
    METHODS(PopupBase, OnClickClose)
};

// Opens the popup whose template name stands in the REGISTER of `type`, loading it first if needed. `opened` gets the
// popup when it is shown, or null when the template could not be loaded. While the system popup is open, the new popup
// waits below it, and so does the call of `opened`.
void OpenPopup(const ClassInfo& type, std::function<void(UIBase*)> opened);

// Opens the popup and calls `setData` on it with a copy of `data`. Nothing is called when the popup can't be loaded.
template <class Popup, class... Data>
void OpenPopup(void (Popup::*setData)(Data...), std::type_identity_t<Data>... data)
{
    OpenPopup(ClassOf<Popup>(), [=](UIBase* element) {
        if (auto* popup = dynamic_cast<Popup*>(element))
            (popup->*setData)(data...);
    });
}

// Opens a view and pushes it on the stack. Returns null when the view hasn't been loaded with UIManager::LoadUI.
UIBase* OpenView(const ClassInfo& type);

template <class View>
Ref<View> OpenView()
{
    return dynamic_cast<View*>(OpenView(ClassOf<View>()));
}
