#include "battle/skillfx/linked/SkillEffectLockInput.h"

#include "app/ui/UIManager.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/views.h"

REGISTER(SkillEffectLockInput);

void SkillEffectLockInput::OnCreated()
{
    SkillEffectBase::OnCreated();
    if (UIManager::IsInstantiated())
        m_cController = UIManager::Instance->FindComponent<UIView_Controller>(eUIType::V_Controller_canvas);
}

void SkillEffectLockInput::Release()
{
    SkillEffectBase::Release();
    m_cController = nullptr;
}
