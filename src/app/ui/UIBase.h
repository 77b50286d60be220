#pragma once
#include "engine/scene/Component.h"

#include <any>

// The base class of every UI element: views, popups, pages, cells and widgets.
class UIBase : public Component {
public:
    // The UIManager calls this each time it opens the element. An override must switch the object on, as this one does.
    virtual void Initialize() { SetActive(true); }

    // Handles the back key while the element is on top of the stack. Returns true when it has consumed the key.
    virtual bool EscapeEvent() { return false; }

    // Runs when the element above this one was closed, before this one is switched on again. `context` is the value
    // that this element was opened with. Closing a time notice, or closing with ClosePopupUI, doesn't call it.
    virtual void OnTop(const std::any& /*context*/) {}

    // Runs when the element is destroyed. Clears the lists and references that its FIELDS name.
    virtual void ReleaseReferences();

    // Returns null when the object has no RectTransform.
    RectTransform* thisTransform_canvas() const;

    // Returns the canvas on this very object, or null. Parents are not searched.
    Canvas* thisCanvas() const;

    // Returns the sorting order of the element's own canvas, or -1 when it has no canvas that overrides sorting.
    int32_t SortingOrder() const;

    // Does nothing unless the element has its own canvas that overrides sorting.
    void SetSortingOrder(int32_t order);

    // Tells whether the element's own object is switched on, whatever the state of its parents.
    bool isActive() const;

    void SetActive(bool active);

    void OnSetActiveTrue() { SetActive(true); }

    void OnSetActiveFalse() { SetActive(false); }

    // Makes every text below the element follow the language's font. An override must call it.
    void OnCreated() override;

    void OnDestroyed() override { ReleaseReferences(); }

    // Nothing calls these yet.
    SceneObject* thisObject() const { return object; }

    Transform* thisTransform() const { return transform; }

    FIELDS_OF(UIBase, Component)
    METHODS(UIBase, OnSetActiveTrue, OnSetActiveFalse)
};
