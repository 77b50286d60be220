#pragma once
#include "app/Then.h"
#include "app/UIBase.h"
#include "engine/Template.h"

// Base of the popups. A popup object is used again: its SetData sets everything and stops what the last opening
// started.
class PopupBase : public UIBase {
public:
    // Takes this popup off the stack, also when another lies above it. Its routines end.
    void Close();

    // What a close button does. A popup that has to do more on the way out overrides it: the back key does the same.
    virtual void OnClickClose() { Close(); }

    bool EscapeEvent() override;

    FIELDS_OF(PopupBase, UIBase)
    METHODS(PopupBase, OnClickClose)
};

// Opens a popup by the template name in its REGISTER, loading it first when needed. Null: it could not be loaded.
void OpenPopup(const ClassInfo& type, std::function<void(UIBase*)> opened);

// Opens the popup and hands it its data; nothing happens when it can't be loaded.
template <class Popup, class... Data>
void OpenPopup(void (Popup::*setData)(Data...), std::type_identity_t<Data>... data)
{
    OpenPopup(ClassOf<Popup>(), [=](UIBase* element) {
        if (auto* popup = dynamic_cast<Popup*>(element))
            (popup->*setData)(data...);
    });
}

// Opens a loaded view; none when it isn't loaded.
UIBase* OpenView(const ClassInfo& type);

template <class View>
Ref<View> OpenView()
{
    return dynamic_cast<View*>(OpenView(ClassOf<View>()));
}
