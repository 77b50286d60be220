#include "app/widgets/Switches.h"

#include "core/scene/EngineExts.h"
#include "core/time/Time.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

REGISTER(UIUnit_ToggleObject);
REGISTER(UIUnit_SynastryTip);
REGISTER(UIBlackBackground);
REGISTER(UIAutoDeactive);
REGISTER(ChangeImageFontToLabelComponent);
REGISTER(ChinaObjectActiveComponent);
REGISTER(ShaderColorTintChanger);
REGISTER(UIUnit_LoadingIndicator);

void UIUnit_ToggleObject::OnCreated()
{
    UIBase::OnCreated();
    isActivate = !m_activeOnAwake;
    Toggle();
}

void UIUnit_ToggleObject::Toggle()
{
    if (!IsEnabled())
        return;
    isActivate = !isActivate;
    EngineExts::SafeSetActive(activate, isActivate);
    EngineExts::SafeSetActive(deactivate, !isActivate);
}

void UIUnit_SynastryTip::SetOpen(bool open)
{
    m_open = open;
    EngineExts::SafeSetActive(m_objTip, open);
}

void UIAutoDeactive::OnFrame()
{
    m_fTime -= Time::deltaTime() * Time::timeScale();
    if (m_fTime <= 0)
        object->SetActive(false);
}

void ChangeImageFontToLabelComponent::Show(bool isGlobal)
{
    EngineExts::SafeSetActive(m_GlobalObjects, isGlobal);
    EngineExts::SafeSetActive(m_OtherObjects, !isGlobal);
    if (m_animator)
        m_animator->Set("Global", isGlobal);
}

void ChinaObjectActiveComponent::SetOther()
{
    EngineExts::SafeSetActive(m_ChinaObjects, false);
    EngineExts::SafeSetActive(m_OtherObjects, true);
}

void ChinaObjectActiveComponent::SetChina()
{
    EngineExts::SafeSetActive(m_OtherObjects, false);
    EngineExts::SafeSetActive(m_ChinaObjects, true);
}
