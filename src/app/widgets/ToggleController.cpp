#include "app/widgets/ToggleController.h"

#include "app/sound/SoundManager.h"
#include "core/scene/EngineExts.h"
#include "engine/ui/Toggle.h"

REGISTER(ToggleController);

void ToggleController::OnCreated()
{
    m_toggle = object->Get<Toggle>();
}

void ToggleController::OnEnabled()
{
    if (!m_toggle)
        return;
    m_changes = m_toggle->changed.Subscribe([this](bool on) { OnChangedToggle(on); });
    if (m_enableRefresh)
        OnChangedToggle(m_toggle->Current());
}

void ToggleController::OnDisabled()
{
    m_changes.End();
}

void ToggleController::OnChangedToggle(bool on)
{
    EngineExts::SafeSetActive(m_activeObject, on);
    EngineExts::SafeSetActive(m_deactiveObject, !on);
}

void ToggleController::OnPointerClick(const PointerEvent&)
{
    if (m_toggle && m_toggle->CanBeUsed())
        OnClickSound();
}

void ToggleController::OnClickSound()
{
    SoundManager::Instance()->PlayUISound(m_clickSoundType);
}
