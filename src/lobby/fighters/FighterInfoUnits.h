#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/Cards.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"

#include <string>
#include <vector>

// The small parts of a fighter's information.

// One battle stat, followed by what mastery and the account's jewels add to it.
class UIUnit_BattleStat : public UIBase {
public:
    void SetStat(const CharacterData::Character& card);

private:
    BattleStat mBattleStat = BattleStat::None;
    Child<Text> m_txtStats;
    FIELDS_OF(UIUnit_BattleStat, UIBase, mBattleStat, m_txtStats)
};

// The stats of a fighter, one on a line.
class UIUnit_BattleStatGroup : public UIBase {
public:
    void SetCharacterStat(const CharacterData::Character& card);

private:
    std::vector<Child<UIUnit_BattleStat>> m_stats;
    FIELDS_OF(UIUnit_BattleStatGroup, UIBase, m_stats)
};

// The name below a fighter's picture.
class UIUnit_FighterNameTag : public UIBase {
public:
    void SetName(std::string name) { m_txtName->text = std::move(name); }

private:
    Child<Text> m_txtName;
    FIELDS_OF(UIUnit_FighterNameTag, UIBase, m_txtName)
};

// Who a fighter is outside the ring.
class UIUnit_FighterProfile_canvas : public UIBase {
public:
    // A fighter without a profile gets empty texts.
    void SetFighterProfile(const CharacterData::Character& card);
    void InitText();

private:
    Child<Text> m_lblBirth;
    Child<Text> m_lblLive;
    Child<Text> m_lblInch;
    Child<Text> m_lblSex;
    Child<Text> m_lblWeight;
    Child<Text> m_lblBlood;
    Child<Text> m_lblLike;
    Child<Text> m_lblFighterType;
    Child<Text> m_lblFighterInfo;
    Child<ScrollArea> m_scrollRect;
    FIELDS_OF(UIUnit_FighterProfile_canvas, UIBase, m_lblBirth, m_lblLive, m_lblInch, m_lblSex, m_lblWeight, m_lblBlood,
              m_lblLike, m_lblFighterType, m_lblFighterInfo, m_scrollRect)
};

// Marks the page of the status tab.
class UIPage_FighterStat : public UIBase {
    FIELDS_OF(UIPage_FighterStat, UIBase)
};
