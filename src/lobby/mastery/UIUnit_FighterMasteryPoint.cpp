#include "lobby/mastery/UIUnit_FighterMasteryPoint.h"

#include "app/widgets/RemotePicture.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/ui/Image.h"

REGISTER(UIUnit_FighterMasteryPoint);

void UIUnit_FighterMasteryPoint::SetData(int32_t fighterIndex)
{
    const auto* fighter = TableData::CharacterTable::Find(fighterIndex);
    SetData(fighter ? fighter->ThumbnailSmall() : "");
}

void UIUnit_FighterMasteryPoint::SetData(std::string_view thumbnailPath)
{
    RemotePicture(m_rawThumbnail, thumbnailPath);
}
