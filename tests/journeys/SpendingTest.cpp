#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/PlayerMessages.h"
#include "data/messages/WalletMessages.h"
#include "data/model/account/AccountTitleData.h"
#include "data/model/cosmetics/LobbyCosmetics.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "data/model/goods/Item.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/rewards/LimitItemContainer.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/AccountJewelManager.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/shop/ShopManager.h"
#include "engine/ui/TextField.h"
#include "lobby/account/UIPopup_ChangeNickName.h"
#include "lobby/account/UserNicknameController.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "net/Controller_NetworkError.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/PostRules.h"
#include "tests/support/Journey.h"

namespace {
constexpr int64_t Minute = 60'000;

// A web call that spends or claims something of the player's.
struct Spending {
    std::string path;
    std::function<void(const servers::Account& owned)> send;

    // Changes the account beforehand, so that the call has something to spend.
    std::function<void(servers::Call& call)> prepare;

    // Makes the calls that must come before.
    std::function<void()> lead;
};

// What becomes of the call.
enum class Fate {
    Late,
    LateAfterLeaving,
    RequestLost,
    ReplyLost,
    ReplyLostBeforeLeaving,
    ReplyUnreadable,
    ReplyLostBeforeARestart,
};

constexpr std::pair<Fate, const char*> FateNames[] = {
    {Fate::Late, "Late"},
    {Fate::LateAfterLeaving, "LateAfterLeaving"},
    {Fate::RequestLost, "RequestLost"},
    {Fate::ReplyLost, "ReplyLost"},
    {Fate::ReplyLostBeforeLeaving, "ReplyLostBeforeLeaving"},
    {Fate::ReplyUnreadable, "ReplyUnreadable"},
    {Fate::ReplyLostBeforeARestart, "ReplyLostBeforeARestart"},
};

NetworkManagerWEB* Web()
{
    return NetworkManager::WEB();
}

void OpenAnotherBox(servers::Call& call)
{
    call.account.mysteryBoxes[0].status = 1;
    call.account.mysteryBoxes[0].boxOpenTime = call.now + 10 * Minute;
}

void StartLevelUp(servers::Call& call)
{
    call.account.controllers[0].levelUpTime = call.now + 10 * Minute;
}

void OpenMastery(servers::Call& call)
{
    call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1}}};

    // Otherwise the client would open the account jewel with the first level.
    call.account.accountJewel = {.limitStat = 1};
    servers::Give(call, GoodsType::Item, 7001, 5);
}

struct SpendingCalls : Journey {
    // Tuesday noon, when black dia is traded, and Friday noon, when red dia is sold.
    static constexpr int64_t Tuesday = 1'799'150'400'000;
    static constexpr int64_t Friday = Tuesday + 3 * 1440 * Minute;
    static inline std::atomic<int64_t> s_now = Tuesday;

    explicit SpendingCalls(bool ignoresIdempotencyKeys = false)
        : Journey({.ignoresIdempotencyKeys = ignoresIdempotencyKeys, .clock = [] { return s_now.load(); }})
    {
        s_now = Tuesday;
    }

    std::vector<Spending> All()
    {
        const auto use = [](int32_t item) {
            return [item](const servers::Account&) { MyInfo::ItemInventory()->UseItem(item); };
        };
        const auto give = [](int32_t item) {
            return [item](servers::Call& call) { servers::Give(call, GoodsType::Item, item, 5); };
        };
        return {
            {"controller/levelUp",
             [](const auto& owned) { Web()->SendControllerLevelUp(owned.controllers[0].assetId, 2, {}); }},
            {"controller/levelUpEndNow",
             [](const auto& owned) { Web()->SendControllerLevelUpEndNow(owned.controllers[0].assetId, {}); },
             StartLevelUp},
            {"controller/addStat",
             [](const auto& owned) { Web()->SendControllerAddStat(owned.controllers[0].assetId, {1, 0, 0, 0}, {}); },
             [](servers::Call& call) { call.account.controllers[0].remainPoint = 4; }},
            {"controller/repair",
             [](const auto& owned) { Web()->SendControllerItemRepair(owned.controllers[1].assetId, 1, {}); }},
            {"controller/minting",
             [](const auto& owned) {
                 Web()->SendControllerItemMinting(owned.controllers[0].assetId, owned.controllers[2].assetId, {});
             }},
            {"controller/jewelSocketOpen",
             [](const auto& owned) { Web()->SendControllerItemJewelSocketOpen(owned.controllers[0].assetId, 1, {}); }},
            {"controller/jewelUpgrade",
             [](const auto& owned) {
                 Web()->SendControllerItemJewelUpgrade(
                     {owned.jewels[0].assetId, owned.jewels[1].assetId, owned.jewels[2].assetId}, {});
             }},
            {"controller/controllerBoxOpen",
             [](const auto& owned) { Web()->SendControllerBoxOpen(owned.controllerBoxes[0].assetId, {}); }},
            {"controller/mysteryBoxOpen",
             [](const auto& owned) {
                 const MysteryBox& box = owned.mysteryBoxes[1];
                 Web()->SendControllerMysteryBoxOpen(box.mysteryBoxNo, box.mysteryBoxIndex, 1, {});
             },
             OpenAnotherBox},
            {"controller/mysteryBoxOpenEndNow",
             [](const auto& owned) {
                 const MysteryBox& box = owned.mysteryBoxes[0];
                 Web()->SendControllerMysteryBoxOpenEndNow(box.mysteryBoxNo, box.mysteryBoxIndex, {});
             },
             OpenAnotherBox},
            {"item/summonTicket", use(21), give(21)},
            {"item/selectTicket",
             [](const auto&) { MyInfo::ItemInventory()->SelectTicket(*MyInfo::ItemInventory()->Get(22), 1); },
             give(22)},
            {"item/rewardBox", use(23), give(23)},
            {"gacha/gachaPlay", [](const auto&) { Web()->SendGachaplay(1, 1, {}); }},
            {"gacha/customPlay",
             [](const auto&) { Web()->SendGachaCustomPlay(2, 1, {}); },
             {},
             [] { Web()->SendGachaCustom(2, {1, 2, 3}, {}); }},
            {"shop/shopGoodsBuy",
             [](const auto&) { ShopManager::Instance()->BuyGoods(2, {}); },
             {},
             [this] { Wait(1); }}, // sooner it would be a double click
            {"redDiaStorage/buyExecute", [](const auto&) { Web()->Send_RedDiaBuyExecute(2, {}); }},
            {"redDiaStorage/exchangeExecute", [](const auto&) { Web()->Send_BlackDiaExchangeExecute(1000, {}); }},
            {"quilvex/exchangeFMtoZRT", [](const auto&) { Web()->SendExchangeFM2ZRT(1, 100'000, 1000, "0.05", {}); }},
            {"quilvex/exchangeZRTtoFMV2",
             [this](const auto&) { Web()->SendExchangeZRT2FM(2, transaction, {}); },
             {},
             [this] {
                 const auto keep = [this](const VYRQuilvex::ExchangeRegistrationResponse& reply) {
                     transaction = reply.transactionReceipt->transactionID;
                 };
                 Web()->SendExchangeRegistration("100", "0", 2, 1000, {Web(), keep});
             }},
            {"player/actionPoint", [](const auto&) { Web()->SendActionPoint(2, 0, 10, {}); }},
            {"player/actionPoint", [](const auto&) { Web()->SendActionPoint(1, 3, 1, {}); }, give(3)},
            {"player/nickNameSet", [](const auto&) { Web()->Send_PlayerNickNameSet("Someone", false, {}); }},
            {"mastery/info",
             [](const auto&) {
                 // The fighter's screen opens the mastery at once.
                 FighterMasteryManager::OwnMasteryOf(1)->UpdateOpenFlag(true);
                 Web()->SendFighterMasteryInfo(1, {});
             },
             give(7001)},
            {"mastery/enchant", [](const auto&) { Web()->SendFighterMasteryEnchant(1, 1, 1, 2, {}); }, OpenMastery},
            {"mastery/exchangePoint", [](const auto&) { Web()->SendFighterMasteryExchangePoint(1, 7001, 1, {}); },
             OpenMastery},
            {"accountJewel/subEnchant", [](const auto&) { Web()->SendAccountJewelSubEnchant(1, 1, {}); },
             [](servers::Call& call) { call.account.accountJewel = {.limitStat = 4}; }},
            {"archieve/reward", [](const auto&) { Web()->SendAchievementReward(10102, {}); },
             [](servers::Call& call) { call.account.season.playCount = 2; }},
            {"attendance/reward", [](const auto&) { Web()->SendAttendanceReward(1, 1, {}); }},
            {"pass/passReward", [](const auto&) { Web()->SendPassReward(1, 1, {}); }},
            {"post/postReceive", [](const auto& owned) { Web()->SendPostReceive(owned.lastSerial, {}); },
             [](servers::Call& call) {
                 servers::SendPost(call, {.contentsType = 1, .contentsIndex = 10001, .contentsCount = 100});
             }},
        };
    }

    // The red dot of the mail then shows whether a call has sent one.
    void EmptyMailbox()
    {
        const auto remove = [](const PostReadResponse& reply) {
            std::vector<int64_t> numbers;
            for (const PostRead& post : reply.postList)
                numbers.push_back(post.postNo);
            Web()->SendPostDelete(numbers, {});
        };
        Web()->SendPostRead(1, {Web(), remove});
        Settle();
    }

    // Gives the account back what it had at the start, and lets the client know. `restarts` also has the client forget
    // what no reply takes back, such as an opened mastery.
    void Restore(const Spending& spending, bool restarts)
    {
        s_now = spending.path == "redDiaStorage/buyExecute" ? Friday : Tuesday;
        backend.Web().Change(fresh.accountId, [&](servers::Call& call) {
            const int32_t lastSerial = call.account.lastSerial;
            call.account = fresh;
            call.account.lastSerial = lastSerial;

            // The client keeps its count of an item that a reply doesn't name.
            for (const auto& item : MyInfo::ItemInventory()->ItemList())
                if (call.account.ItemCount(item->ItemIndex()) == 0)
                    call.account.items.push_back({.ItemIndex = item->ItemIndex(), .Qty = 0});
            if (spending.prepare)
                spending.prepare(call);
        });
        if (restarts) {
            Relaunch();
            ReturnToLobby();
        }
        Reload();
        if (spending.lead)
            spending.lead();
        Settle();
    }

    void Reload()
    {
        // Pays for the prepared matches, which the lobby would do in the midst of a call.
        Web()->SendPassList({});
        Web()->Send_PlayerProfile({});
        Web()->SendItemInventory(0, {});
        Settle();
    }

    size_t Asked(const Spending& spending) const { return backend.Seen("web " + spending.path).size(); }

    // Lists every amount that both sides know.
    static std::string AmountsOf(const servers::Account& account)
    {
        const api::AccountMoney& money = account.money;
        std::string text = fmt::format("{} FM, {} dia, {} black dia, {} red dia, {} points, {} controllers, {} boxes, "
                                       "{} jewels",
                                       money.fm, money.allDia.ToString(), money.allBlackDia.ToString(), money.redDia,
                                       money.actionPoint, account.controllers.size(), account.controllerBoxes.size(),
                                       account.jewels.size());
        for (const auto& item : MyInfo::ItemInventory()->ItemList())
            text += fmt::format(", {} of {}", account.ItemCount(item->ItemIndex()), item->ItemIndex());
        for (const ControllerItem& item : account.controllers)
            text += fmt::format(", durability {} level {} points {}", item.durability, item.level, item.remainPoint);
        return text;
    }

    static std::string AmountsOfClient()
    {
        const CurrencyManager& money = *CurrencyManager::Instance();
        const auto& controllers = ControllerItemManager::Instance()->ControllerItemDatas();
        std::string text =
            fmt::format("{} FM, {} dia, {} black dia, {} red dia, {} points, {} controllers, {} boxes, "
                        "{} jewels",
                        money.FM, money.AllDia.ToString(), money.AllBlackDia.ToString(), money.RedDia, money.AP(),
                        controllers.size(), ControllerBoxManager::Instance()->ControllerBoxDatas().size(),
                        ControllerJewelManager::Instance()->ControllerJewelDatas().size());
        for (const auto& item : MyInfo::ItemInventory()->ItemList())
            text += fmt::format(", {} of {}", item->ItemCount(), item->ItemIndex());
        for (const auto& item : controllers)
            text += fmt::format(", durability {} level {} points {}", item->m_dbData.durability, item->Level(),
                                item->StatPoint());
        return text;
    }

    // Leaves out what the client changes by further calls: it equips the first passive as soon as it hears of it,
    // renews the fatigue after a retry, and sees in the inventory what is new.
    static servers::Account WithoutFurtherCalls(servers::Account account)
    {
        account.replies.clear();
        account.money.fatigueUpdateTime = 0;
        account.lastSeenSerial = account.lastKnownSerial = 0;
        const auto unmark = [](auto& assets) {
            for (auto& asset : assets)
                asset.NotiFlag = 0;
        };
        unmark(account.controllers);
        unmark(account.controllerBoxes);
        unmark(account.jewels);
        for (FighterMasteryInfoProfile& fighter : account.mastery)
            if (fighter.masteryInfo)
                fighter.masteryInfo->selectPassive = 0;
        return account;
    }

    // Describes what else the screens show of the player, by subject.
    static std::map<std::string, std::string> ScreensOfClient()
    {
        std::map<std::string, std::string> shown;
        const auto add = [&](const std::string& subject, auto&&... parts) {
            ((shown[subject] += fmt::format("{} ", parts)), ...);
        };
        add("name", MyInfo::Account()->Nickname, UserNicknameController::Instance()->NickNameFreeCount);
        add("look", WriteJson(MyInfo::Instance()->GetAccountIconInfo()).dump());
        for (const auto& icon : AccountIconManager::Instance()->OwnIconDataList)
            add("icons", icon->Index, icon->No);
        for (const auto& frame : AccountIconManager::Instance()->OwnFrameDataList)
            add("frames", frame->Index, frame->No);
        for (const auto& title : AccountTitleManager::Instance()->OwnTitleDataList)
            add("titles", title->Index(), title->No);
        for (const auto& frame : AccountTitleManager::Instance()->OwnFrameDataList)
            add("title frames", frame->Index(), frame->No);
        for (const auto& fighter : LobbyFighterManager::LobbyFighterDataList)
            add("lobby fighters", fighter->Index());
        for (const auto& background : LobbyFighterManager::LobbyFighterBGDataList)
            add("lobby backgrounds", background->Index());
        for (const auto& item : ControllerItemManager::Instance()->ControllerItemDatas())
            add("controllers", WriteJson(item->m_dbData).dump(), item->Durability);
        for (const auto& jewel : ControllerJewelManager::Instance()->ControllerJewelDatas())
            add("jewels", WriteJson(jewel->m_dbData).dump());
        for (const auto& box : ControllerBoxManager::Instance()->ControllerBoxDatas())
            add("controller boxes", box->AssetID(), box->Index());
        for (const auto& box : ControllerItemManager::Instance()->MysteryBoxDatas())
            add("mystery boxes", box->No, box->Index, static_cast<int32_t>(box->State), box->OpenTime.ticks);
        for (int32_t fighter = 1; const auto* mastery = FighterMasteryManager::OwnMasteryOf(fighter); ++fighter)
            add("masteries", mastery->IsOpen, mastery->TotalLevel, mastery->EnchantMaxLevel, mastery->EquipedPassive);
        const AccountJewelManager& accountJewel = *AccountJewelManager::Instance();
        add("account jewel", accountJewel.IsOpenAccountJewel, accountJewel.AccountMainJewelLevel,
            accountJewel.MasteryLevel);
        for (const auto type : {AccountJewelStatType::Attack, AccountJewelStatType::Defence, AccountJewelStatType::HP})
            add("account jewel", accountJewel.GetSubJewelLevel(type));

        // Those of the inventory mark what has come since the start.
        using enum NewMarkUIType;
        for (const NewMarkUIType dot :
             {Post, Fighter, Achievement, EventAchievement, EventMasteryAchievement, Attendance, BattlePass})
            add("red dots", NameOf(dot), NewMarkManager::Instance()->GetNewMarkState(dot));
        return shown;
    }

    // Expects that the player sees the same after a restart. Some of the red dots come with each way back to the lobby.
    void ExpectTheSameAfterARestart()
    {
        SceneManager::ChangeCurrentScene(SceneType::Achievement);
        WaitFor(SceneType::Achievement);
        Settle();
        SceneManager::GotoLobby();
        WaitFor(SceneType::Lobby);
        Settle();
        const auto before = ScreensOfClient();
        Relaunch();
        ReturnToLobby();
        const auto after = ScreensOfClient();
        EXPECT_EQ(before.size(), after.size());
        for (const auto& [subject, text] : before)
            EXPECT_EQ(text, after.contains(subject) ? after.at(subject) : "") << "the " << subject;
    }

    void Send(const Spending& spending)
    {
        const size_t asked = Asked(spending);
        spending.send(ServerAccount());
        EXPECT_TRUE(UIManager::Instance->bShowLoadingIndicator());
        WaitUntil("the request", [&] { return Asked(spending) > asked; });
    }

    // As a match does that is found.
    static void Leave()
    {
        const bool isInLobby = SceneManager::IsCurrentScene(SceneType::Lobby);
        SceneManager::ChangeCurrentScene(isInLobby ? SceneType::Achievement : SceneType::Lobby);
    }

    void Retry()
    {
        WaitFor(eUIType::P_NetworkError_canvas);
        Tap("P_NetworkError_canvas/m_buttonOK");
    }

    // A refusal or a reward may have opened a popup.
    void CloseWhatHasOpened()
    {
        Settle();
        UIManager::Instance->BringToTop();
    }

    // Returns how often the server must have been asked.
    size_t Play(const Spending& spending, Fate fate)
    {
        servers::TestRule rule = backend.On("web " + spending.path);
        paidOnce.reset();
        switch (fate) {
        case Fate::Late:
            rule.Hold();
            Send(spending);
            EXPECT_FALSE(PlaceOf("V_TopMenu_canvas/Menu")) << "a second tap could spend again";
            backend.Release();
            return 1;
        case Fate::LateAfterLeaving:
            rule.Hold();
            Send(spending);
            Leave();
            Frames(5);
            backend.Release();
            Settle();
            WaitFor(SceneManager::currentSceneType());
            EXPECT_TRUE(!UIManager::Instance->CheckActivePopupStack() || IsOpen(eUIType::P_TimeNotice))
                << "the reply has opened a popup elsewhere";
            return 1;
        case Fate::RequestLost:
            rule.Cut();
            Send(spending);
            Retry();
            return 2;
        case Fate::ReplyLost:
        case Fate::ReplyLostBeforeLeaving:
        case Fate::ReplyUnreadable:
            fate == Fate::ReplyUnreadable ? rule.Body("{ cut") : rule.LoseReply();
            Send(spending);
            WaitFor(eUIType::P_NetworkError_canvas);
            paidOnce = ServerAccount();
            if (fate == Fate::ReplyLostBeforeLeaving) {
                Leave();
                WaitFor(SceneManager::currentSceneType());
            }
            Retry();
            return 2;
        case Fate::ReplyLostBeforeARestart:
            rule.LoseReply();
            Send(spending);
            WaitFor(eUIType::P_NetworkError_canvas);
            Relaunch();
            ReturnToLobby();
            Web()->SendItemInventory(0, {});
            return 1;
        }
        return 0;
    }

    servers::Account fresh;

    // The account after the call whose reply was lost, and before the retry, if the last call was retried so.
    std::optional<servers::Account> paidOnce;

    // A registered exchange of tokens.
    std::string transaction;
};

struct SpendingFates : SpendingCalls, testing::WithParamInterface<std::pair<Fate, const char*>> {};

TEST_P(SpendingFates, LeaveClientAndServerAgreed)
{
    const Fate fate = GetParam().first;
    StartInLobby();
    EmptyMailbox();
    fresh = ServerAccount();
    int32_t calls = 0;
    for (const Spending& spending : All()) {
        // A restart loads everything anew, whatever was under way, so a few will do.
        if (fate == Fate::ReplyLostBeforeARestart && ++calls % 6 != 0)
            continue;
        SCOPED_TRACE(spending.path);
        Restore(spending, /*restarts=*/fate == Fate::ReplyLost);
        const std::string before = AmountsOf(ServerAccount());
        ASSERT_EQ(AmountsOfClient(), before);
        const size_t asked = Asked(spending);
        const size_t expected = Play(spending, fate);
        CloseWhatHasOpened();
        EXPECT_EQ(Asked(spending) - asked, expected);
        const std::string after = AmountsOf(ServerAccount());
        EXPECT_EQ(AmountsOfClient(), after);
        if (paidOnce) {
            EXPECT_EQ(Difference(WithoutFurtherCalls(*paidOnce), WithoutFurtherCalls(ServerAccount())), "")
                << "the retry was carried out too";
        }
        if (fate == Fate::ReplyLost)
            ExpectTheSameAfterARestart();
    }
}

INSTANTIATE_TEST_SUITE_P(, SpendingFates, testing::ValuesIn(FateNames),
                         [](const auto& info) { return std::string(info.param.second); });

// The question about a lost reply may be answered much later, such as after a match. The repeated reply holds what was
// true before.
TEST_F(SpendingCalls, ARetryAfterAnHourShowsWhatIsTrueNow)
{
    StartInLobby();
    Reload();
    const int64_t controller = ServerAccount().controllers[0].assetId;
    const std::pair<std::string, std::function<void()>> calls[] = {
        {"player/renew", [] { Web()->CallLobbyRenew(); }},
        {"player/lobby", [] { Web()->Send_PlayerLobby({}); }},
        {"shop/shopGoodsBuy", [] { ShopManager::Instance()->BuyGoods(2, {}); }},
        {"controller/levelUp", [=] { Web()->SendControllerLevelUp(controller, 2, {}); }},
    };
    for (const auto& [path, send] : calls) {
        SCOPED_TRACE(path);
        backend.On("web " + path).LoseReply();
        send();
        WaitFor(eUIType::P_NetworkError_canvas);
        s_now += 60 * Minute;
        GameDefine::UpdateServerTime(s_now);
        backend.Web().Change(ServerAccount().accountId, [](servers::Call& call) { call.account.money.fm += 500; });
        Retry();
        Settle();
        EXPECT_EQ(AmountsOfClient(), AmountsOf(ServerAccount()));
        EXPECT_GE(GameDefine::dtServerTimeNow(), DateTimeExts::ToDateTime(s_now));
    }
    EXPECT_EQ(ServerAccount().controllers[0].level, 2);
}

struct SpendingCallsWithoutKeys : SpendingCalls {
    SpendingCallsWithoutKeys() : SpendingCalls(/*ignoresIdempotencyKeys=*/true) {}
};

// Such a server may charge the retry again, or refuse it. The client must show either.
TEST_F(SpendingCallsWithoutKeys, ShowWhatTheServerHasMadeOfARetry)
{
    StartInLobby();
    EmptyMailbox();
    fresh = ServerAccount();
    for (const Spending& spending : All()) {
        // The popup of the nickname deals with a refusal, and has its own test.
        if (spending.path == "player/nickNameSet")
            continue;
        SCOPED_TRACE(spending.path);
        Restore(spending, /*restarts=*/true);
        Play(spending, Fate::ReplyLost);
        CloseWhatHasOpened();
        EXPECT_EQ(AmountsOfClient(), AmountsOf(ServerAccount()));
        ExpectTheSameAfterARestart();
    }
}

TEST_F(SpendingCallsWithoutKeys, ARefusedRetryOfALevelUpLeavesItRunning)
{
    StartInLobby();
    Reload();
    const int64_t controller = ServerAccount().controllers[0].assetId;
    SceneLobby_ControllerItemInfo::Open(controller);
    Tap("m_btnLevelUp");
    backend.On("web controller/levelUp").LoseReply();
    Tap("P_ControllerItemLevelUp_canvas/m_btnLevelUp");
    Retry();
    WaitForText("A level-up is running already.");
    Tap("P_SystemPopup/m_objOkBtn");
    TakeErrors();

    // The screen was out of date, so the player is back in the lobby.
    WaitFor(eUIType::V_Lobby_canvas);
    Settle();
    SceneLobby_ControllerItemInfo::Open(controller);
    WaitForText("Finish now");
    backend.Web().Change(ServerAccount().accountId,
                         [](servers::Call& call) { call.account.controllers[0].levelUpTime = call.now; });
    WaitForText("Points: 4", 70);
}

TEST_F(SpendingCallsWithoutKeys, ANicknameThatTheRetryFindsTakenMayBeThePlayersOwn)
{
    StartInLobby();
    for (const bool isOwn : {false, true}) {
        UserNicknameController::Instance()->OpenNicknameChange({});
        WaitFor(eUIType::P_ChangeNickName_canvas);
        UIManager::Instance->FindComponent<UIPopup_ChangeNickName>(eUIType::P_ChangeNickName_canvas)
            ->object->FindBelow<TextField>()
            ->Set("Kestrel");
        if (isOwn)
            backend.On("web player/nickNameSet").LoseReply();
        else
            backend.On("web player/nickNameSet").Code(10135);
        Tap("m_btnChange");
        if (isOwn)
            Retry();
        WaitForText(isOwn ? "Your nickname has been changed." : "That nickname is taken.");
        EXPECT_EQ(MyInfo::Account()->Nickname, isOwn ? "Kestrel" : "Player1");
        EXPECT_EQ(UserNicknameController::Instance()->NickNameFreeCount, isOwn ? 1 : 0);
        UIManager::Instance->BringToTop();
    }
}
} // namespace
