#include "app/widgets/HoldRepeater.h"

#include "core/time/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widget.h"

// Seconds from one step to the next; the last holds from then on.
static constexpr float Pauses[] = {1.5f, 0.4f, 0.3f, 0.2f, 0.1f, 0};

void HoldRepeater::Attach(Component* button, Then<> step)
{
    button->object->GetOrAdd<HoldRepeater>()->m_step = std::move(step);
}

void HoldRepeater::OnPointerDown(const PointerEvent&)
{
    const Ref<Widget> widget = object->Get<Widget>();
    if (widget && !widget->CanBeUsed())
        return;
    m_isHeld = true;
    m_held = 0;
    m_repeats = 0;
    m_step();
}

void HoldRepeater::OnPointerUp(const PointerEvent&)
{
    m_isHeld = false;
}

void HoldRepeater::OnFrame()
{
    if (!m_isHeld)
        return;
    m_held += Time::deltaTime();
    if (m_held < Pauses[m_repeats])
        return;
    m_held = 0;
    m_repeats = std::min(m_repeats + 1, std::size(Pauses) - 1);
    m_step();
}
