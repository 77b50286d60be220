#include "app/widgets/FighterData.h"

#include "data/tables/fighters/CharacterTable.h"

const FighterData FighterData::Empty;

FighterData::FighterData(int32_t index) : Index(index), IsEmpty(false)
{
    const CharacterProto* row = TableData::CharacterTable::Find(index);
    if (!row)
        return;
    Name = row->shortName();
    Thumbnail = row->ThumbnailSmall();
    ThumbnailBig = row->ThumbnailMicro();
}

void FighterData::SetMasteryData(bool isOpen, int32_t totalLevel)
{
    IsOpenMastery = isOpen;
    MasteryTotalLevel = totalLevel;
}

void FighterData::SetFatigueData(int32_t value, int32_t extraValue, float normalize, float extraNormalize)
{
    FatigueValue = value;
    ExtraFatigueValue = extraValue;
    FatigueNormalize = normalize;
    ExtraFatigueNormalize = extraNormalize;
}
