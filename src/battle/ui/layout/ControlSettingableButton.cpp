#include "battle/ui/layout/ControlSettingableButton.h"

#include "app/settings/OptionManager.h"
#include "core/ids/settings.h"
#include "core/scene/EngineExts.h"
#include "data/model/controls/ControlSettingStorage.h"

REGISTER(ControlSettingableButton);

RectTransform* ControlSettingableButton::TargetRectTransform() const
{
    RectTransform* target = ControlSettingStorage::UsePcStyle() ? m_rectPc : m_rectMobile;
    return target ? target : ThisRectTransform();
}

void ControlSettingableButton::SetChildParentByPlatform()
{
    if (!m_rectMobile || !m_rectPc)
        return;
    const RectTransform* unused = ControlSettingStorage::UsePcStyle() ? m_rectMobile : m_rectPc;
    for (Transform* child : EngineExts::GetChildList(unused->transform))
        child->SetParent(TargetRectTransform()->transform, Keep::Local);
}

void ControlSettingableButton::SetCorrectPositionByAutoGuard()
{
    if (!m_isCorrectByAutoGuard || ControlSettingStorage::UsePcStyle())
        return;
    if (OptionManager::Instance()->GetBool(SettingType::AutoGuard))
        TargetRectTransform()->position = m_correctPositionMobile;
}
