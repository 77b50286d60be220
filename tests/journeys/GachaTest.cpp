#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/shop/GachaData.h"
#include "data/tables/fighters/CharacterTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/gacha/UIPopup_GachaIntro.h"
#include "economy/gacha/UIPopup_GachaResult.h"
#include "economy/inventory/ItemInventory.h"
#include "servers/web/Trade.h"
#include "tests/support/Journey.h"

namespace {
struct GachaJourney : Journey {
    void OpenGacha()
    {
        Tap("Summon");
        WaitFor(eUIType::V_Gacha_canvas);
    }

    void Confirm() { Tap("P_GachaSummon_canvas/m_btnOk"); }

    void Choose(const std::string& fighter) { Tap("P_GachaLineUpSelect_canvas/" + fighter); }

    void SkipToResults()
    {
        WaitFor(eUIType::V_GachaFighter_canvas);
        Back();
        WaitFor(eUIType::P_GachaResult_canvas);
    }

    void CloseError()
    {
        WaitFor(eUIType::P_SystemPopup);
        Tap("P_SystemPopup/m_objOkBtn");
        WaitUntilClosed(eUIType::P_SystemPopup);
        TakeErrors();
    }

    // Counts the cartridges of these fighters, and checks that client and server agree on them.
    int32_t Cartridges(int32_t firstFighter = 1, int32_t lastFighter = TableData::CharacterTable::DataCount())
    {
        const servers::Account account = ServerAccount();
        int32_t count = 0;
        for (int32_t item = 7000 + firstFighter; item <= 7000 + lastFighter; ++item) {
            EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(item), account.ItemCount(item)) << item;
            count += account.ItemCount(item);
        }
        return count;
    }

    static core::Decimal Dia() { return CurrencyManager::Instance()->AllDia; }
};
} // namespace

TEST_F(GachaJourney, ThePageStandsBeforeTheServerHasAnswered)
{
    StartInLobby();
    backend.On("web gacha/gachaInfo").Hold();
    Tap("Summon");
    WaitFor(SceneType::Lobby_Gacha);
    EXPECT_TRUE(IsOpen(eUIType::V_Gacha_canvas)) << "the title stands above a bare scene";
    EXPECT_FALSE(Sees("Rates"));
    backend.Release();
    WaitForText("Rates");
}

TEST_F(GachaJourney, OneDrawAndTenArePaidPresentedAndKept)
{
    StartInLobby();
    const int32_t before = Cartridges();
    const core::Decimal dia = Dia();
    OpenGacha();
    Tap("Rates");
    WaitFor(eUIType::P_GachaRate_canvas);
    EXPECT_TRUE(Sees("20%"));
    EXPECT_TRUE(Sees("13.333%"));
    Back();

    Tap("Buttons/First");
    Confirm();
    WaitFor(eUIType::P_gachaIntro_canvas);
    Back();
    EXPECT_TRUE(IsOpen(eUIType::P_gachaIntro_canvas));
    WaitForText("Tap to open");
    const UIBase* capsule = UIManager::Instance->FindComponent<UIBase>(eUIType::V_GachaFighter_canvas);
    TapAt({640, 200});
    Wait(0.2);
    EXPECT_TRUE(capsule->transform->FindBelow("Burst")->object->IsActive());
    Picture("GachaBurst");
    WaitFor(eUIType::P_GetFighterAction_canvas);
    Wait(0.5);
    Picture("GachaFighter");
    TapAt({640, 200});
    WaitFor(eUIType::P_GachaResult_canvas);
    EXPECT_EQ(Cartridges(), before + 1);
    Tap("Done");
    WaitFor(eUIType::V_Gacha_canvas);

    Tap("Summon x10");
    Confirm();
    WaitForText("Tap to open");
    Picture("GachaTen");
    TapAt({640, 200});
    WaitFor(eUIType::P_GetFighterAction_canvas);
    TapAt({640, 200});
    EXPECT_TRUE(IsOpen(eUIType::P_GetFighterAction_canvas));
    Back();
    WaitFor(eUIType::P_GachaResult_canvas);
    Wait(0.4);
    Picture("GachaTenResults");
    Back();
    WaitFor(eUIType::V_Gacha_canvas);
    Settle();
    Back();
    WaitFor(SceneType::Lobby);
    EXPECT_EQ(Dia(), dia - 100);

    Relaunch();
    ReturnToLobby();
    EXPECT_EQ(Cartridges(), before + 11);
    EXPECT_EQ(Dia(), dia - 100);
}

TEST_F(GachaJourney, ALineUpIsStoredBeforeItIsDrawnFrom)
{
    // The player had chosen somebody who has left the gacha since.
    StartInLobby([](servers::Call& call) {
        call.account.features.push_back(
            {.Key = "gacha", .Value = R"({"lineUps": [{"gachaMainIndex": 2, "gachaNormalGoodsGroupIndex": 99}]})"});
    });
    const int32_t before = Cartridges(1, 3);
    OpenGacha();
    Tap("m_objPrevBtn");
    Picture("GachaLineUp");
    EXPECT_TRUE(Sees("Tap Summon to choose your fighters."));
    EXPECT_FALSE(PlaceOf("m_objGachaBtn2"));
    Tap("Buttons/First");
    for (int32_t fighter = 1; fighter <= 4; ++fighter)
        Choose(TableData::CharacterTable::GetShortName(fighter));
    Picture("GachaChosen");

    // Neither a refused confirmation nor a refused close counts as stored.
    const std::string refusal = R"({"ResultCode": 777, "ResultMessage": "Try again later."})";
    backend.On("web gacha/gachaCustom").Body(refusal).Body(refusal);
    Tap("P_GachaLineUpSelect_canvas/m_btnOk");
    CloseError();
    EXPECT_FALSE(IsOpen(eUIType::P_GachaSummon_canvas));
    Back();
    CloseError();
    Tap("Buttons/First");
    Tap("P_GachaLineUpSelect_canvas/m_btnOk");
    Confirm();
    SkipToResults();
    EXPECT_EQ(backend.Seen("web gacha/gachaCustom").size(), 3u);

    Tap("m_objUseCash");
    Confirm();
    SkipToResults();
    EXPECT_EQ(Cartridges(1, 3), before + 2);
    Back();
    WaitFor(eUIType::V_Gacha_canvas);
    Tap("m_objNextBtn");
    Tap("Rates");
    WaitForText("33.333%");
}

TEST_F(GachaJourney, ADrawIsSentOnceAndOnlyASuccessIsPresented)
{
    StartInLobby();
    const core::Decimal dia = Dia();
    OpenGacha();
    Tap("Buttons/First");

    // The money is gone without the client's knowledge.
    const std::string account = MyInfo::Account()->AccountID;
    backend.Web().Change(account, [dia](servers::Call& call) { servers::Pay(call, CurrencyType::DIA, dia); });
    Confirm();
    CloseError();
    EXPECT_FALSE(IsOpen(eUIType::P_gachaIntro_canvas));

    backend.Web().Change(account, [dia](servers::Call& call) { servers::Give(call, CurrencyType::DIA, dia); });
    backend.On("web gacha/gachaPlay").Hold();
    Wait(0.5);
    const std::optional<Vec2> button = PlaceOf("P_GachaSummon_canvas/m_btnOk");
    ASSERT_TRUE(button);
    TapAt(*button);
    TapAt(*button);
    Back();
    WaitUntil("the draw", [&] { return backend.Seen("web gacha/gachaPlay").size() >= 2; });
    backend.Release();
    SkipToResults();
    EXPECT_EQ(backend.Seen("web gacha/gachaPlay").size(), 2u);
    EXPECT_EQ(Dia(), dia - 10);
}

TEST_F(GachaJourney, ALostDrawWaitsForTheRetryAndALateOneStillGivesItsGoods)
{
    StartInLobby();
    const int32_t before = Cartridges();
    const core::Decimal dia = Dia();
    OpenGacha();
    backend.On("web gacha/gachaPlay").Cut().Hold();
    Tap("Buttons/First");
    Confirm();
    WaitFor(eUIType::P_NetworkError_canvas);
    Wait(1);
    EXPECT_EQ(backend.Seen("web gacha/gachaPlay").size(), 1u);
    EXPECT_FALSE(IsOpen(eUIType::P_gachaIntro_canvas));

    Tap("Retry");
    WaitUntil("the draw", [&] { return backend.Seen("web gacha/gachaPlay").size() == 2; });
    SceneManager::GotoLobby();
    Wait(1);
    backend.Release();
    Settle();
    WaitFor(SceneType::Lobby);
    EXPECT_FALSE(IsOpen(eUIType::P_gachaIntro_canvas));
    EXPECT_EQ(Cartridges(), before + 1);
    EXPECT_EQ(Dia(), dia - 10);

    OpenGacha();
    Tap("Buttons/First");
    Confirm();
    SkipToResults();
}

TEST_F(GachaJourney, NothingIsSentWithoutTheMoney)
{
    StartInLobby();
    backend.Web().Change(MyInfo::Account()->AccountID,
                         [rest = Dia() - 9](servers::Call& call) { servers::Pay(call, CurrencyType::DIA, rest); });
    OpenGacha();
    Tap("Buttons/First");
    Confirm();
    WaitUntil("the complaint", [] { return Sees("Not enough") || Sees("can't afford"); });
    EXPECT_TRUE(backend.Seen("web gacha/gachaPlay").empty());
}

TEST_F(GachaJourney, ATicketOfAnySizeIsPresentedWithoutAPrice)
{
    StartInLobby([](servers::Call& call) {
        call.account.mastery.clear();
        call.account.items.clear();
        servers::Give(call, GoodsType::Item, 7001, 2);
        servers::Give(call, GoodsType::Item, 7002, 2);
    });
    const GameData::Goods fresh(GoodsType::Item, 7001, 1);
    const GachaData::RewardList results{fresh, fresh, GameData::Goods(GoodsType::Item, 7002, 1)};
    EXPECT_TRUE(UIPopup_GachaResult::IsNew(results, 0));
    EXPECT_FALSE(UIPopup_GachaResult::IsNew(results, 1));
    EXPECT_FALSE(UIPopup_GachaResult::IsNew(results, 2));

    const auto ticket = std::make_shared<GachaData>();
    ticket->SetRewardList(results);
    UIPopup_GachaIntro::Open(ticket);
    WaitForText("Tap to open");
    Tap("Skip");
    WaitFor(eUIType::P_GachaResult_canvas);
    EXPECT_FALSE(PlaceOf("m_objUseCash"));
    Tap("Done");
    WaitFor(SceneType::Lobby);
}
