#include "app/widgets/ColorChanger.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(ColorChanger);

void ColorChanger::Change(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_changeInfo))
        return;
    const ColorChangeInfo& chosen = m_changeInfo[index];
    if (m_image)
        m_image->color = chosen.color;
    if (m_text)
        m_text->color = chosen.color;
    if (m_gradient)
        m_gradient->gradient = chosen.gradient;
}

void ColorChanger::Empty()
{
    if (m_image)
        m_image->color = {};
}
