#include "lobby/fighters/FighterInfoUnits.h"

#include "core/ids/fighters.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/account/ProfileTable.h"
#include "data/tables/fighters/CharacterProto.h"
#include "lobby/fighters/AppliedTierGrade.h"

REGISTER(UIUnit_BattleStat);
REGISTER(UIUnit_BattleStatGroup);
REGISTER(UIUnit_FighterNameTag);
REGISTER(UIUnit_FighterProfile_canvas);
REGISTER(UIPage_FighterStat);

void UIUnit_BattleStat::SetStat(const CharacterData::Character& card)
{
    const std::string stat = card.Stats.GetString(mBattleStat, GetStatType::Both);
    const float bonus = float(card.MasteryData->GetTotalDisplayValue(mBattleStat, AppliedTierGrade()));
    m_txtStats->text = bonus > 0 ? core::FormatForPlayer("{0}<color=#ffe589>(+{1:0.##})</color>", stat, bonus) : stat;
}

void UIUnit_BattleStatGroup::SetCharacterStat(const CharacterData::Character& card)
{
    for (UIUnit_BattleStat* line : m_stats)
        line->SetStat(card);
}

void UIUnit_FighterProfile_canvas::SetFighterProfile(const CharacterData::Character& card)
{
    const ProfileProto* row = TableData::ProfileTable::Find(card.CharacterCardIndex());
    if (!row || !card.CharacterTableData)
        return InitText();
    m_lblBirth->text = row->Birthday();
    m_lblLive->text = row->Homeland();
    m_lblInch->text = row->Height();
    m_lblSex->text = row->Sex();
    m_lblWeight->text = row->Weight();
    m_lblBlood->text = row->BloodType();
    m_lblLike->text = row->Hobby();
    m_lblFighterType->text = row->FightStyle();
    m_lblFighterInfo->text = card.CharacterTableData->description();
    m_scrollRect->SetPosition({0, 0});
}

void UIUnit_FighterProfile_canvas::InitText()
{
    for (Text* label : std::initializer_list<Text*>{m_lblBirth, m_lblLive, m_lblInch, m_lblSex, m_lblWeight, m_lblBlood,
                                                    m_lblLike, m_lblFighterType, m_lblFighterInfo})
        label->text = "";
}
