#include "economy/boxes/UIUnit_MysteryBox.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_MysteryBox);

void UIUnit_MysteryBox::SetData(std::shared_ptr<GameData::MysteryBoxData> box)
{
    m_objEmpty->SetActive(!box);
    if (box)
        return NotBuilt("UIUnit_MysteryBox::SetData");
}
