#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// The small components that show and hide objects. No template has any of them yet.

// Shows one of two groups of objects, and swaps them at each click.
class UIUnit_ToggleObject : public UIBase {
public:
    // Does nothing while the component is disabled.
    void Toggle();
    void OnCreated() override;

    std::vector<Ref<SceneObject>> activate;
    std::vector<Ref<SceneObject>> deactivate;
    bool m_activeOnAwake = false;
    bool isActivate = false;
    FIELDS_OF(UIUnit_ToggleObject, UIBase, activate, deactivate, m_activeOnAwake)
    METHODS(UIUnit_ToggleObject, Toggle)
};

// A tip that a click opens and closes. It starts closed whenever it is shown.
class UIUnit_SynastryTip : public UIBase {
public:
    void OnEnabled() override { SetOpen(false); }

    void OnClickTip() { SetOpen(!m_open); }

private:
    void SetOpen(bool open);

    bool m_open = false;
    Child<SceneObject> m_objTip;
    FIELDS_OF(UIUnit_SynastryTip, UIBase, m_objTip)
    METHODS(UIUnit_SynastryTip, OnClickTip)
};

// A black ground behind a screen.
class UIBlackBackground : public UIBase {
public:
    void Show(bool show) { SetActive(show); }

    FIELDS_OF(UIBlackBackground, UIBase)
};

// Switches its object off a while after each time that it was switched on.
class UIAutoDeactive : public Component {
public:
    void OnEnabled() override { m_fTime = m_fLifeTime; }

    void OnFrame() override;

    float m_fLifeTime = 0; // seconds
    FIELDS_OF(UIAutoDeactive, Component, m_fLifeTime)

private:
    float m_fTime = 0; // seconds left
};

// Shows either the pictures of words of the global version, or the labels that stand in for them. Starts with those.
class ChangeImageFontToLabelComponent : public Component {
public:
    void SetOther() { Show(false); }

    void SetGlobal() { Show(true); }

    void OnCreated() override { SetOther(); }

    std::vector<Ref<SceneObject>> m_GlobalObjects;
    std::vector<Ref<SceneObject>> m_OtherObjects;
    Ref<Animator> m_animator;
    FIELDS_OF(ChangeImageFontToLabelComponent, Component, m_GlobalObjects, m_OtherObjects, m_animator)
    METHODS(ChangeImageFontToLabelComponent, SetOther, SetGlobal)

private:
    void Show(bool isGlobal);
};

// Shows either the objects for China or those for all other countries. Starts with the latter.
class ChinaObjectActiveComponent : public Component {
public:
    void SetOther();
    void SetChina();

    void OnCreated() override { SetOther(); }

    std::vector<Ref<SceneObject>> m_ChinaObjects;
    std::vector<Ref<SceneObject>> m_OtherObjects;
    FIELDS_OF(ChinaObjectActiveComponent, Component, m_ChinaObjects, m_OtherObjects)
    METHODS(ChinaObjectActiveComponent, SetOther, SetChina)
};

// These two only mark objects of templates.
struct ShaderColorTintChanger : Component {
    FIELDS_OF(ShaderColorTintChanger, Component)
};

struct UIUnit_LoadingIndicator : Component {
    FIELDS_OF(UIUnit_LoadingIndicator, Component)
};
