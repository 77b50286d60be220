#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/purchase.h"
#include "core/ids/tables.h"
#include "data/model/account/AgeLevel.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/match/BattleModeData.h"
#include "data/model/match/InGameData.h"
#include "data/model/match/Model_SingleMatch.h"
#include "data/model/match/Model_TeamMatch.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/model/match/PenaltyManager.h"
#include "data/tables/battle/ModeProto.h"
#include "data/tables/battle/ModeScheduleProto.h"
#include "net/realtime/records.pb.h"
#include "tests/ServerClock.h"
#include "tests/data/model/PlainFighters.h"

#include <gtest/gtest.h>

namespace {
namespace wire = TAV::C2S::Protocol;

MatchUserData::Picks PicksOf(std::initializer_list<std::pair<int32_t, int32_t>> slotsAndFighters)
{
    MatchUserData::Picks picks;
    for (const auto& [slot, fighter] : slotsAndFighters) {
        wire::MatchCharacterInfo* pick = picks.Add();
        pick->set_team_slot_type(static_cast<wire::eTEAM_SLOT_TYPE>(slot));
        pick->set_index(fighter);
    }
    return picks;
}

MatchUserPtr RoomMember(const std::string& account, wire::eTEAM_TYPE side, int32_t slot)
{
    wire::MatchUserInfo info;
    info.set_account_id(account);
    info.set_team_type(side);
    info.set_team_slot_type(static_cast<wire::eTEAM_SLOT_TYPE>(slot));
    auto member = std::make_shared<MatchUserData>();
    member->SetOtherInfo(info);
    member->SetMatchInfo();
    return member;
}

std::vector<int32_t> FightersIn(const CharacterData::CardList& cards)
{
    std::vector<int32_t> indexes;
    for (const CharacterData::CardPtr& card : cards)
        indexes.push_back(card ? card->CharacterCardIndex() : 0);
    return indexes;
}
} // namespace

TEST(MatchUser, PicksReachClonesAndSlotsOutsideTheTeamAreSkipped)
{
    SetPlainFighters();
    const MatchUserPtr user = RoomMember("a", wire::TEAM_LEFT, 1);
    const MatchUserPtr clone = user->Clone();
    user->UpdateCharacterIndexs(PicksOf({{1, 1}, {2, 2}, {3, 3}, {2, 0}, {0, 4}, {4, 4}, {-1, 4}}));
    EXPECT_EQ(FightersIn(*clone->Characters), (std::vector{1, 0, 3}));
    EXPECT_EQ(FightersIn(user->OtherUser->m_characterList), (std::vector{1, 0, 3}));
    EXPECT_EQ(user->GetCharacter(2)->OwnerAccountID, "a");
}

TEST(SingleMatch, ATappedFighterGetsItsOwnSlotOrTheFirstFreeOne)
{
    SetPlainFighters();
    Model_SingleMatch model(nullptr);
    const auto slotFor = [&](int32_t fighter) {
        int32_t slot = -1;
        const bool found = model.UpdateMyEntrySlot(*MakeCard(fighter), slot);
        EXPECT_EQ(found, slot > 0);
        return slot;
    };
    EXPECT_EQ(slotFor(1), 0) << "before the player has a record";

    model.MakeDuelMatchData();
    model.MyMatchData->UpdateCharacterIndexs(PicksOf({{1, 1}, {3, 3}}));
    EXPECT_EQ(slotFor(4), 2);
    model.FatigueChecker.CheckValue = 10;
    EXPECT_EQ(slotFor(4), 0) << "too tired";
    EXPECT_EQ(slotFor(3), 3) << "a picked fighter can always be taken out";
}

TEST(SingleMatch, OfTwoEqualFightersTheRightOneChangesItsLook)
{
    SetPlainFighters();
    for (const bool isMyPosLeft : {true, false}) {
        Model_SingleMatch model(RoomMember("other", wire::TEAM_RIGHT, 1));
        model.MakeDuelMatchData();
        model.MyMatchData->UpdateCharacterIndexs(PicksOf({{1, 1}, {2, 2}}));
        model.OtherUserData->UpdateCharacterIndexs(PicksOf({{2, 5}, {3, 1}}));
        model.UpdateCharacterPresetIndex(isMyPosLeft);
        EXPECT_EQ(model.MyMatchData->GetCharacter(0)->ModelPresetIndex, isMyPosLeft ? 0 : 1);
        EXPECT_EQ(model.OtherUserData->GetCharacter(2)->ModelPresetIndex, isMyPosLeft ? 1 : 0);
        EXPECT_EQ(model.MyMatchData->GetCharacter(1)->ModelPresetIndex, 0);
        EXPECT_EQ(model.OtherUserData->GetCharacter(1)->ModelPresetIndex, 0);
    }
}

TEST(TeamMatch, OfTwoEqualFightersTheRightOneChangesItsLook)
{
    SetPlainFighters();
    Model_TeamMatch model({RoomMember("r1", wire::TEAM_RIGHT, 1), RoomMember("r2", wire::TEAM_RIGHT, 2),
                           RoomMember("l1", wire::TEAM_LEFT, 1), RoomMember("l2", wire::TEAM_LEFT, 2)});
    model.UpdateCharacter("l1", PicksOf({{1, 1}}));
    model.UpdateCharacter("l2", PicksOf({{2, 2}}));
    model.UpdateCharacter("r1", PicksOf({{1, 3}}));
    model.UpdateCharacter("r2", PicksOf({{2, 1}}));
    model.UpdateCharacterPresetIndex();
    std::string changed;
    for (const MatchUserPtr& member : model.AllTeamMatchInfoList)
        if (member->GetCharacter()->ModelPresetIndex == 1)
            changed += member->AccountID;
    EXPECT_EQ(changed, "r2");
}

TEST(TeamMatch, EachSideFightsInSlotOrderAndTheOtherLeaderIsTheMainOpponent)
{
    SetPlainFighters();
    MyInfo::Account()->AccountID = "me";
    Model_TeamMatch model({RoomMember("r3", wire::TEAM_RIGHT, 3), RoomMember("l2", wire::TEAM_LEFT, 2),
                           RoomMember("r1", wire::TEAM_RIGHT, 1), RoomMember("me", wire::TEAM_RIGHT, 2),
                           RoomMember("l1", wire::TEAM_LEFT, 1)});
    model.UpdateCharacter("r3", PicksOf({{3, 3}}));
    model.UpdateCharacter("r1", PicksOf({{1, 1}}));
    model.UpdateCharacter("l1", PicksOf({{1, 4}}));
    model.UpdateCharacter("l2", PicksOf({{2, 5}, {3, 6}}));
    model.SetMyEntryCharacter(MakeCard(2));
    model.SetUserTeamDeck();
    model.SetOtherUserInfo();

    EXPECT_EQ(MyInfo::Instance()->GetSelectedTeamDeck()->GetCardIndexs(), (std::vector{1, 2, 3}));
    std::string order;
    for (const auto& user : OtherInfo::Instance()->Iter())
        order += user->AccountID;
    EXPECT_EQ(order, "l1r3l2r1");
    EXPECT_EQ(OtherInfo::Instance()->GetOtherUser()->GetTeamDeck(TeamDeckType::Duel)->GetCardIndexs(),
              (std::vector{4, 5, 0}));

    Multi_DuelModeModel duel(ModeType::Multi_TeamMatch);
    duel.SetOtherMatchInfo(*OtherInfo::Instance()->GetOtherUser());
    EXPECT_EQ(duel.OtherMatchInfo.AccountID, "l1");
    EXPECT_EQ(duel.OtherMatchInfo.CharacterIndexes, (std::array{4, 5, 0}));

    model.MyMatchData->TeamSlotType = wire::TEAM_SLOT_5;
    model.SetMyEntryCharacter(MakeCard(6));
    EXPECT_FALSE(model.IsSelectedCharacter());
}

TEST(DuelModel, AnOpenFighterOrderIsCompleted)
{
    using Sequence = Multi_DuelModeModel::Sequence;
    const std::pair<Sequence, Sequence> cases[] = {
        {{0, 0, 0}, {1, 2, 3}}, {{2, 0, 0}, {2, 3, 4}}, {{0, 1, 0}, {2, 1, 3}}, {{3, 1, 2}, {3, 1, 2}}};
    Multi_DuelModeModel model(ModeType::Multi_SingleMatch);
    for (const auto& [chosen, completed] : cases) {
        model.m_myCharacterSequence = chosen;
        model.FillSequenceList();
        EXPECT_EQ(model.m_myCharacterSequence, completed);
    }
}

TEST(DuelModel, TheServersListsReachTheirOwnersOnEitherSide)
{
    SetPlainFighters();
    const MatchUserPtr me = RoomMember("me", wire::TEAM_RIGHT, 1);
    me->UpdateCharacterIndexs(PicksOf({{1, 1}, {2, 2}}));
    Multi_DuelModeModel model(ModeType::Multi_SingleMatch);
    model.MyTeamType = wire::TEAM_RIGHT;
    model.SetMatchUseData(*me, *RoomMember("other", wire::TEAM_LEFT, 1));
    EXPECT_EQ(model.LeftMatchData->AccountID, "other");
    EXPECT_EQ(model.GetMatchData(true), model.RightMatchData);

    for (const char* account : {"me", "ME"}) {
        wire::ClientOption& option = model.ClientOptionList.emplace_back();
        option.set_account_id(account);
        option.set_is_auto_guard(account == me->AccountID);
        model.MatchSkillList.emplace_back().set_account_id("me");
    }
    model.ApplyAccountData();
    EXPECT_TRUE(me->GetCharacter(0)->UseAutoGuard);

    wire::MatchSkillChar* skills = model.MatchSkillList.back().add_skill_char_list();
    skills->set_char_index(2);
    skills->add_skill_tier_list()->set_skill_tier(3);
    skills->add_skill_tier_list()->set_skill_tier(1);
    EXPECT_EQ(model.ApplyMasteryLevels(*me->GetCharacter(0)), std::nullopt);
    EXPECT_EQ(model.ApplyMasteryLevels(*me->GetCharacter(1)), AccountTierGrade::Gold);
    EXPECT_TRUE(me->GetCharacter(1)->MasteryData->IsOpen);
}

TEST(DuelEnding, OneHitPointLeftIsEnoughToWin)
{
    struct Case {
        const char* what;
        Fixed64 mine, other;
        eGameResult result;
        DuelEnding::Cause cause;
    };

    const Fixed64 onePoint = Fixed64(1) / 13000;
    const Case cases[] = {
        {"the opponent is down", onePoint, 0, eGameResult::Win, DuelEnding::Cause::KnockOut},
        {"the player is down", 0, onePoint, eGameResult::Lose, DuelEnding::Cause::KnockOut},
        {"both are down", 0, 0, eGameResult::Draw, DuelEnding::Cause::KnockOut},
        {"both stand", onePoint, 1, eGameResult::Lose, DuelEnding::Cause::TimeUp},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        DuelEnding ending;
        ending.EndRound(c.mine, c.other, /*isTimeUp=*/true, /*isLastRound=*/true);
        EXPECT_EQ(ending.RoundResult(), c.result);
        EXPECT_EQ(ending.RoundCause(), c.cause);
    }
}

TEST(LatencyStatistics, OnlySamplesOfARunningRoundCount)
{
    TCPLatencyModel::AddLatency(999);
    EXPECT_EQ(TCPLatencyModel::GetLatencyStatistics(), "");
    TCPLatencyModel::StartLatencyRecord();
    TCPLatencyModel::AddLatency(40);
    TCPLatencyModel::AddLatency(60);
    EXPECT_EQ(TCPLatencyModel::GetLatencyStatistics(),
              "count: 2,min: 40,max: 60,average: 50,variance: 100,deviation: 10");
    for (int32_t i = 0; i < 4000; ++i)
        TCPLatencyModel::AddLatency(50);
    EXPECT_EQ(TCPLatencyModel::ComputeStatistics().count, 3600);
}

TEST(InGameData, SkillsAndCombosAreCounted)
{
    InGameFighterData record;
    EXPECT_FALSE(record.CheckOnlyUseSkill(101));
    record.AddSkillUse(101, SkillKindType::Hit, AchievementInGameAction::Skill);
    EXPECT_TRUE(record.CheckOnlyUseSkill(101));
    record.AddSkillUse(102, SkillKindType::Hit, AchievementInGameAction::Skill);
    EXPECT_FALSE(record.CheckOnlyUseSkill(101));
    EXPECT_TRUE(record.CheckOnlyUseSkill(SkillKindType::Hit));

    record.SetComboData(9);
    for (const int32_t hits : {3, 7, 5}) {
        record.AddComboData();
        record.SetComboData(hits);
    }
    EXPECT_EQ(record.GetComboCompleteCount(5), 2);
}

TEST(MatchPenalty, OnlyARunningRefusalSurvivesAReplyWithoutPenalty)
{
    struct Case {
        const char* what;
        PenaltyType type;
        int64_t minutesLeft;
        PenaltyType after;
    };

    const Case cases[] = {
        {"a running dodge penalty", PenaltyType::Dodge, 1, PenaltyType::None},
        {"a running refusal", PenaltyType::Refuse, 1, PenaltyType::Refuse},
        {"a refusal that ends now", PenaltyType::Refuse, 0, PenaltyType::None},
    };
    const ServerClock clock;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        PenaltyManager::SetPenaltyData(DateTimeExts::ServerTimeNow() + TimeSpan::OfMinutes(c.minutesLeft), c.type);
        PenaltyManager::SetPenaltyData(DateTimeExts::kZeroTime, PenaltyType::None);
        EXPECT_EQ(PenaltyManager::Type, c.after);
        EXPECT_EQ(PenaltyManager::IsPenaltyTime(), c.after != PenaltyType::None);
    }
}

TEST(BattleMode, TheWindowLiesOnTheServersDay)
{
    struct Case {
        const char* what;
        int32_t startHour, startMinute, endHour, endMinute;
        bool isOpen;
    };

    // The server's clock shows 22:13:00.
    const Case cases[] = {
        {"opens this minute", 22, 13, 23, 0, true}, {"closes this minute", 20, 0, 22, 13, false},
        {"ends at midnight", 22, 0, 24, 0, true},   {"ends before it starts", 22, 0, 2, 0, false},
        {"has no window", 5, 0, 5, 0, true},
    };
    ServerClock clock;
    clock.now -= 20'000;
    const ModeProto mode;
    for (const Case& c : cases) {
        const ModeScheduleProto window{
            .startHour = c.startHour, .startMinute = c.startMinute, .endHour = c.endHour, .endMinute = c.endMinute};
        EXPECT_EQ(BattleModeData(&mode, &window).IsOpen(), c.isOpen) << c.what;
    }
}

TEST(AgeLevel, AMinorsDeclarationDoesNotHoldInTheSameMonthOfAnotherYear)
{
    const ServerClock clock;
    const DateTime now = DateTimeExts::ServerTimeNow();
    const DateTime lastYear = now - TimeSpan::OfDays(365);
    EXPECT_TRUE((AgeLevel{ShopCustomersAge::Age16to19, now}.IsValidNow()));
    EXPECT_FALSE((AgeLevel{ShopCustomersAge::Age16to19, lastYear}.IsValidNow()));
    EXPECT_TRUE((AgeLevel{ShopCustomersAge::Age20orOlder, lastYear}.IsValidNow()));
}
