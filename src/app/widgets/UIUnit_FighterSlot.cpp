#include "app/widgets/UIUnit_FighterSlot.h"

#include "app/widgets/RemotePicture.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/ui/Image.h"

REGISTER(UIUnit_FighterSlot);

void UIUnit_FighterSlot::SetFighterSlot(std::string_view thumbnailPath)
{
    RemotePicture(m_rawThumbnail, thumbnailPath);
}

void UIUnit_FighterSlot::SetFighterSlot(int32_t fighterIndex)
{
    const auto* fighter = TableData::CharacterTable::Find(fighterIndex);
    SetFighterSlot(fighter ? fighter->ThumbnailSmall() : "");
}
