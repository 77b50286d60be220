#pragma once
#include "engine/Component.h"

#include <any>

// Base of every element of the interface: views, popups, pages, cells and widgets. The UI manager drives it by these
// four.
class UIBase : public Component {
public:
    virtual void Initialize() { SetActive(true); } // it is opened

    virtual bool EscapeEvent() { return false; } // the back key reached it; true: nobody else needs the key

    virtual void OnTop(const std::any& /*context*/) {} // what lay above it was closed; context: as it was opened with

    virtual void ReleaseReferences(); // it is destroyed

    SceneObject* thisObject() const { return object; }

    Transform* thisTransform() const { return transform; }

    RectTransform* thisTransform_canvas() const;
    Canvas* thisCanvas() const;

    // Of its own canvas, where that overrides sorting: -1 without one.
    int32_t SortingOrder() const;
    void SetSortingOrder(int32_t order);

    bool isActive() const;
    void SetActive(bool active);

    void OnSetActiveTrue() { SetActive(true); }

    void OnSetActiveFalse() { SetActive(false); }

    void OnCreated() override;

    void OnDestroyed() override { ReleaseReferences(); }

    FIELDS_OF(UIBase, Component)
    METHODS(UIBase, OnSetActiveTrue, OnSetActiveFalse)
};
