#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/DataSorter.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/tables/fighters/CharacterGrowthTable.h"
#include "data/tables/fighters/CharacterRevisionTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "tests/data/model/PlainFighters.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

// The raw values are worked out by hand. A whole number n is n * 2^32. The critical rate 500 is 500 * 429496 and the
// critical damage 1500 is 1500 * 4294967. A speed is the nearest float, which is a multiple of 2^-21 from 4 to 8 and of
// 2^-22 below 4: 5.2 is 10905190 * 2^-21, so its raw value is 10905190 * 2048.
TEST(FighterCard, EachFighterOfTheContentHasTheStatsOfItsGrowthRow)
{
    struct Case {
        const char* name;
        int32_t index;
        CharacterType type;
        int64_t rawMove;
    };

    const Case cases[] = {
        {"Ash", 1, CharacterType::Attack, 9437184LL * 2048},
        {"Bolt", 2, CharacterType::Technical, 10905190LL * 2048},
        {"Slate", 3, CharacterType::Defence, 16357786LL * 1024},
        {"Wren", 4, CharacterType::Technical, 10066330LL * 2048},
        {"Pike", 5, CharacterType::Defence, 8808038LL * 2048},
        {"Moss", 6, CharacterType::Attack, 9227469LL * 2048},
    };
    StartWithContent();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        constexpr int64_t one = Fixed64::ONE;
        const auto* growth = TableData::CharacterGrowthTable::GetCharacterGrowth(c.index, 1);
        const int64_t hp = int64_t(growth->hp) * one;
        const int64_t attack = int64_t(growth->atk) * one;
        std::map<BattleStat, int64_t> expected = {
            {BattleStat::MaxHPV, hp},
            {BattleStat::AttackV, attack},
            {BattleStat::AttackBalanceMax, 100 * one},
            {BattleStat::DefenceV, 2000 * one},
            {BattleStat::CriRateV, 214'748'000},
            {BattleStat::CriDmgRateV, 6'442'450'500},
            {BattleStat::GuardPenV, 100 * one},
            {BattleStat::GuardDefV, 100 * one},
            {BattleStat::MoveV, c.rawMove},
            {BattleStat::SkillCooltimeDecreaseV, one},
        };
        const CharacterData::Character card(c.index, CharacterData::Character::LatestRevision);
        for (int32_t i = 0; i < static_cast<int32_t>(BattleStat::Max); ++i) {
            const auto stat = static_cast<BattleStat>(i);
            EXPECT_EQ(card.Stats.GetBase(stat).RawValue(), expected[stat]) << NameOf(stat);
        }
        EXPECT_EQ(card.Stats[BattleStat::MaxHP].RawValue(), hp);
        EXPECT_EQ(card.Name(), c.name);
        EXPECT_EQ(card.CharacterType, c.type);
        EXPECT_EQ(card.GetSkillIndex(SkillSlotType::ActiveSkill_1), c.index * 100 + 1);
        EXPECT_EQ(card.GetSkillIndex(SkillSlotType::UltimateSkill), c.index * 100 + 5);
        EXPECT_EQ(card.GetSkillIndex(SkillSlotType::MAX), 0);
    }
}

TEST(FighterCard, TheRevisionChoosesTheGrowthRow)
{
    SetPlainFighters();
    std::vector<CharacterRevisionProto> revisions;
    std::vector<CharacterGrowthProto> growths;
    for (const int32_t revision : {1, 2, 5}) {
        revisions.push_back({.characterIndex = 1});
        revisions.back().revision = revision;
        revisions.back().characterGrowthGroup = revision;
        growths.push_back({.characterGrowthGroup = revision, .level = 1, .hp = revision * 100});
    }
    TableData::CharacterRevisionTable::SetRows(revisions);
    TableData::CharacterGrowthTable::SetRows(growths);

    const std::pair<int32_t, int32_t> hpByRevision[] = {{5, 500}, {3, 200}, {INT32_MAX, 500}, {0, 100}};
    for (const auto& [revision, hp] : hpByRevision)
        EXPECT_EQ(int32_t(CharacterData::Character(1, revision).Stats[BattleStat::MaxHP]), hp) << revision;
    EXPECT_FALSE(CharacterData::Character(2, 5).AssignGrowthTable(5)) << "a fighter without revisions";

    CharacterData::Character card(1, 5);
    card.Stats.AddValue(BattleStat::MaxHPV, 70);
    card.RefreshingProperty();
    EXPECT_EQ(int32_t(card.Stats[BattleStat::MaxHP]), 500);
}

TEST(FighterCard, AnUnknownFighterIsAnEmptyCardThatAnswersEverything)
{
    CharacterData::Character card(99, 0);
    card.RefreshingProperty();
    EXPECT_EQ(card.CharacterCardIndex(), 0);
    EXPECT_EQ(card.Name(), "");
    EXPECT_FALSE(card.EnablePush());
    EXPECT_FALSE(card.CheckAttribute(""));
    EXPECT_EQ(card.GetSkillIndex(SkillSlotType::ActiveSkill_1), 0);
    EXPECT_EQ(card.Stats.GetBase(BattleStat::SkillCooltimeDecreaseV).RawValue(), 0);
}

TEST(TeamDeck, CardsAreLinkedToTheDeckThatHoldsThem)
{
    SetPlainFighters();
    const CharacterData::CardPtr first = MakeCard(1);
    const CharacterData::CardPtr second = MakeCard(2);
    const auto deck = std::make_shared<CharacterData::TeamDeck>(TeamDeckType::Duel, CharacterData::CardList{first});
    EXPECT_EQ(deck->CardCount(), 3);
    EXPECT_EQ(deck->FindEmptySlot(), 1);
    EXPECT_TRUE(first->TeamDeck.expired());

    deck->RefreshTeamDeckData();
    EXPECT_EQ(first->TeamDeck.lock(), deck);
    deck->SetCard(0, second, false);
    deck->SetCard(3, first, false);
    EXPECT_TRUE(first->TeamDeck.expired());
    EXPECT_EQ(second->TeamDeck.lock(), deck);

    const auto shared = std::make_shared<CharacterData::CardList>(2);
    deck->UpdateData(TeamDeckType::Duel, shared);
    (*shared)[1] = first;
    EXPECT_EQ(deck->GetCardIndexs(), (std::vector{0, 1, 0}));
    EXPECT_TRUE(deck->IsLeaderEmpty());
}

TEST(OtherUser, ADeckRecordFindsCardsByFighterAndOwner)
{
    SetPlainFighters();
    GameData::OtherUser user;
    user.AddCharacterCard(0, "ABC", false, 0);
    user.AddCharacterCard(1, "ABC", false, 0);
    user.AddCharacterCard(2, "ABC", false, 0);
    EXPECT_EQ(user.CharacterIter().size(), 2u);

    user.AddTeamDeck({TeamDeckType::Duel, {2, 2, 2}, {"abc", "abc", "abc"}});
    user.AddTeamDeck({TeamDeckType::Duel, {1, 2, 2}, {"abc", "somebody else"}});
    ASSERT_EQ(user.m_teamDeckList.size(), 1u);
    EXPECT_EQ(user.GetTeamDeck(TeamDeckType::Duel)->GetCardIndexs(), (std::vector{1, 0, 0}));
}

TEST(DataSorter, LockedCardsComeLastAndEqualOnesKeepTheirOrder)
{
    SetPlainFighters();
    const CharacterData::CardList cards = {MakeCard(1), MakeCard(2), MakeCard(3)};
    cards[0]->IsLock = true;
    CharacterData::CardList sorted = cards;
    DataSorter::CharacterComparer::ByPower(true).Sort(sorted);
    EXPECT_EQ(sorted, (CharacterData::CardList{cards[1], cards[2], cards[0]}));
}
