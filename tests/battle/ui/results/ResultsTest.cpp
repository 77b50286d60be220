#include "battle/ui/results/CanvasUIView_Result.h"
#include "battle/ui/results/UIPage_InGameLoadingScreen.h"
#include "battle/ui/results/UIPopup_FinaleEffect.h"
#include "battle/ui/results/UIView_ResultReward.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/goods/Goods.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/ui/Image.h"
#include "tests/battle/ui/FightWithHud.h"

namespace {
struct Results : FightWithHud {
    Results()
    {
        hud->SetActive(false);
        pad->SetActive(false);
    }

    static MatchUserData User(const std::string& account, std::string name, std::vector<int32_t> fighters)
    {
        MatchUserData user;
        user.SetUserInfo(account, std::move(name), AccountTierGrade::Gold);
        user.PrevTierIndex = 13;
        user.SetAccountTitleData(2, 2, 1);
        for (size_t i = 0; i < fighters.size(); ++i)
            (*user.Characters)[i] = std::make_shared<CharacterData::Character>(fighters[i], INT32_MAX);
        return user;
    }

    static std::string NamesOn(const UIUnit_InGameLoadingScreenFighterList& list)
    {
        std::string names;
        for (const UIUnit_InGameLoadingScreenFighterSlot* slot : list.m_unitSlots)
            names += slot->isActive() ? slot->m_txOrderNum->text + slot->m_txFighterName->text + " " : "- ";
        return names;
    }

    static bool IsOnBlue(const UIBase& plate)
    {
        const Color panel = plate.object->Get<Image>()->color;
        return panel.b > panel.r;
    }
};

TEST_F(Results, ListTheRoundsFromTheLeftSideAndShowADrawAsADefeat)
{
    Multi_DuelModeModel model(ModeType::Multi_SingleMatch);
    MatchUserData mine = User("left", "Mika", {1});
    MatchUserData theirs = User("right", "Tomasz", {2});
    model.MyTeamType = mine.TeamType = TAV::C2S::Protocol::eTEAM_TYPE(2);
    theirs.TeamType = TAV::C2S::Protocol::eTEAM_TYPE(1);
    model.SetMatchUseData(mine, theirs);
    ASSERT_FALSE(model.m_isMyPosLeft());
    const eGameResult results[] = {eGameResult::Win, eGameResult::Lose, eGameResult::Win, eGameResult::Lose,
                                   eGameResult::Draw};
    for (int32_t round = 1; round <= 5; ++round)
        model.SetRoundResultData({round, 1, "left", 2, "right", results[round - 1], round == 5});
    model.FinalResult = eGameResult::Draw;
    model.IsExtraRound = true;

    const auto view = Open<CanvasUIView_Result>(eUIType::V_Result_canvas);
    int32_t nexts = 0;
    view->SetCallback({view, [&] { ++nexts; }});
    view->SetData(&model);
    Play(30);
    Picture("V_Result_canvas");

    EXPECT_TRUE(IsShown("DEFEAT") && IsShown("Extra round") && view->m_extraRoundResult->object->IsActive());
    EXPECT_EQ(view->m_unitUserInfoLeft->m_txtNickName->text, "Tomasz");
    EXPECT_FALSE(IsOnBlue(*view->m_unitUserInfoLeft));
    EXPECT_TRUE(IsOnBlue(*view->m_unitUserInfoRight));
    EXPECT_FALSE(view->m_unitUserInfoLeft->m_objWinEffect->IsActive()) << "nobody has won";
    EXPECT_FALSE(view->m_unitUserInfoRight->m_objWinEffect->IsActive());
    EXPECT_EQ(view->m_resultDataList[0].LeftData.Fighter.Index, 2);
    EXPECT_EQ(view->m_resultDataList[0].LeftData.RoundResult, eGameResult::Lose);
    EXPECT_TRUE(view->EscapeEvent());
    EXPECT_EQ(nexts, 1);
}

TEST_F(Results, ExperienceCountsUpThroughTheRanks)
{
    const auto view = Open<UIView_ResultReward>(eUIType::V_ResultReward_canvas);
    const UIUnit_ResultRankInfo& rank = *view->m_unitRankInfo;
    int32_t ends = 0;
    const Then<> onEnd{view, [&] { ++ends; }};
    view->StartExpIncrement(50, 50, onEnd);
    EXPECT_EQ(ends, 1);
    view->SetData({}, false);
    EXPECT_FALSE(view->m_objRewardGroup->IsActive());

    view->SetData({GameData::Goods(GoodsType::Currency, 10001, 500), GameData::Goods(GoodsType::Item, 7101, 3)}, true);
    view->StartExpIncrement(50, 257, onEnd);
    Play(30);
    EXPECT_EQ(rank.m_txtRank->text, "3");
    Play(45);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(rank.m_txtRank->text + " " + rank.m_txtRateExp->text + " " + rank.m_txtAddExp->text,
              "4 17 / 160 +207 EXP");
    EXPECT_TRUE(IsShown("x3")) << "a few rewards stand in a row of their own";
    Picture("V_ResultReward_canvas");

    for (const auto& [tier, text] : {std::pair(7, "You have reached Silver"), std::pair(11, "You have reached Gold")}) {
        view->OpenTierUpgrade(true, tier);
        Play(40);
        Picture(fmt::format("P_TierChanger_canvas_{}", tier));
        EXPECT_TRUE(std::ranges::any_of(World::FindAll<Text>(),
                                        [text = text](const Text* label) { return label->text.starts_with(text); }));
        UIManager::Instance->CloseCurrentUI();
    }
}

TEST_F(Results, ASecondFinaleReplacesTheFirstAndTimeOverProlongsIt)
{
    using Finale = UIPopup_FinaleEffect;
    RunToEnd(Finale::Open(Finale::FinaleType::Normal));
    Play(90);
    RunToEnd(Finale::Open(Finale::FinaleType::AllKill));
    Play(60);
    Picture("P_FinaleEffect");
    ASSERT_EQ(World::FindAll<Finale>(Which::All).size(), 1u);
    ASSERT_TRUE(Finale::IsInstantiated());

    Finale::Instance->SetTimeOver(true);
    Play(235);
    EXPECT_TRUE(IsShown("TIME OVER") && !IsShown("ALL KILL!"));
    Play(10);
    EXPECT_FALSE(Finale::IsInstantiated());
}

TEST_F(Results, TheLoadingPagePutsFightersInTheirOrder)
{
    const auto page = Open<UIPage_InGameLoadingScreen>(eUIType::V_InGameLoadingScreen_canvas);
    MatchUserData left = User("left", "Mika", {1, 2, 3});
    MatchUserData right = User("right", "Tomasz", {4, 5, 6});
    *left.SequenceList = {2, 3, 1};
    left.PrevTierIndex = 0;
    page->SetData("Single match", left, right, false);
    Play(20);
    Picture("V_InGameLoadingScreen_canvas");
    EXPECT_EQ(NamesOn(*page->m_unitFighterListLeft), "1Slate 2Ash 3Bolt ");
    EXPECT_EQ(NamesOn(*page->m_unitFighterListRight), "1Wren 2Pike 3Moss ") << "without an order";
    EXPECT_EQ(page->m_txtTeamRight->text, "Your team");
    EXPECT_TRUE(IsOnBlue(*page->m_unitFighterListRight->m_unitUserInfo));
    const auto hasBadge = [](const UIUnit_UserInfo& user) {
        const Image& badge = *user.m_unitMiddleTierIcon->m_imgTierIcon;
        return badge.IsRunning() && badge.sprite;
    };
    EXPECT_TRUE(hasBadge(*page->m_unitFighterListLeft->m_unitUserInfo))
        << "in the first season nobody has a tier of an earlier one";

    left.TeamSlotType = TAV::C2S::Protocol::eTEAM_SLOT_TYPE(3);
    page->SetData("Team match", {&right, &left}, {&right, &right, &right, &right}, false);
    Play(5);
    Picture("V_InGameLoadingScreen_canvas_teams");
    EXPECT_EQ(NamesOn(*page->m_unitFighterListLeft), "1Wren - 3Ash ");
    EXPECT_EQ(NamesOn(*page->m_unitFighterListRight), "1Wren 2Wren 3Wren ");
    EXPECT_TRUE(IsShown("Challenger")) << "the title of each player";
    EXPECT_TRUE(hasBadge(*page->m_unitFighterListLeft->m_unitSlots[2]->m_unitUserInfo));
    EXPECT_FALSE(IsOnBlue(*page->m_unitFighterListLeft->m_unitSlots[0]->m_unitUserInfo));
    EXPECT_TRUE(IsOnBlue(*page->m_unitFighterListRight->m_unitSlots[2]->m_unitUserInfo));
}
} // namespace
