#include "app/scenes/LoadManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/texts/StringTable.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/services/Http.h"
#include "tests/support/Journey.h"
#include "tests/support/Monkey.h"

namespace {
// Lets the monkey loose on the whole program, while the servers now and then answer late or with an error.
// The parameter is the number of the walk. MONKEY_SEED=NUMBER is the seed of the first walk, and each further walk has
// the next one. MONKEY_TRACE=1 prints every input.
struct RandomTaps : Journey, testing::WithParamInterface<uint32_t> {
    // Four seeds in a row play a newcomer and a veteran on each of the two days.
    static constexpr uint32_t Walks = 4;
    static constexpr int32_t InputsOfAWalk = 1250;

    static constexpr double HalfAnHour = 1800; // seconds

    // After so many inputs the monkey must find its way back to the lobby.
    static constexpr int32_t InputsOfAnOuting = 125;
    static constexpr int32_t InputsOfAFight = 12;
    static constexpr int32_t MostInputsToTheLobby = 300;

    // An answer that is held back leaves after at most so many frames.
    static constexpr int32_t LongestDelay = 20;

    static uint32_t Seed()
    {
        const char* seed = std::getenv("MONKEY_SEED");
        return GetParam() + (seed ? static_cast<uint32_t>(std::stoul(seed)) : 1);
    }

    // Odd seeds play on a Tuesday and even ones on a Friday, when other exchanges are open.
    static int64_t ServerTime()
    {
        constexpr int64_t TuesdayNoon = 1'799'150'400'000;
        constexpr int64_t Day = 86'400'000;
        return Seed() % 2 == 1 ? TuesdayNoon : TuesdayNoon + 3 * Day;
    }

    // To a veteran more is open. Each day has seeds that play one, and seeds that play a newcomer.
    static void SetUpAccount(servers::Call& call)
    {
        MakeRich(call);
        if (Seed() / 2 % 2 == 0)
            return;
        servers::Account& account = call.account;
        account.exp = 5000;
        account.season.playCount = 60;
        account.season.winCount = 30;
        account.season.loseCount = 30;
        account.mastery.push_back(
            {.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 10, .maxLevel = 10},
             .masteryInfoDetail = {{.grade = 1, .skillLevel1 = 5, .skillLevel3 = 5}}});
        servers::Give(call, CurrencyType::DIA, 10'000);

        // Among them are the points of the pass, which reach its sixth level.
        for (const ItemProto& item : call.tables.Rows<ItemProto>("ItemTable"))
            servers::Give(call, GoodsType::Item, item.index(), 600);
        for (const int32_t grade : {1, 2, 3, 4}) {
            servers::Give(call, GoodsType::ControllerItem, grade, 2);
            servers::Give(call, GoodsType::ControllerBox, grade, 1);
        }
        for (ControllerItem& controller : account.controllers)
            controller.level = 5;
        for (const int32_t type : {1, 2, 3, 4})
            for (const int32_t level : {1, 2, 3})
                servers::Give(call, GoodsType::Jewel, type, 3, level);
    }

    RandomTaps() : Journey({.setUpAccount = SetUpAccount, .clock = [now = ServerTime()] { return now; }})
    {
        afterFrame = [this] {
            hasCalled |= NetworkManagerWEB::IsInstantiated() && !NetworkManager::WEB()->IsIdle();
            if (++frames % LongestDelay == 0)
                backend.Release();
        };
    }

    static bool IsBusy()
    {
        const bool isLoading = LoadManager::IsInstantiated() && LoadManager::Instance()->IsLoadingInProgress();
        return isLoading || SceneManager::IsEnteringScene() || Http::OpenCalls() > 0;
    }

    static bool IsSignedIn() { return SceneManager::currentSceneType() >= SceneType::Lobby && UIManager::Instance; }

    // A lobby whose web queue stands still doesn't count.
    static bool IsInLobby()
    {
        return SceneManager::IsCurrentScene(SceneType::Lobby) && IsOpen(eUIType::V_Lobby_canvas) && !IsBusy() &&
               NetworkManager::WEB()->IsIdle() && !UIManager::Instance->CheckActivePopupStack() &&
               PlaceOf("V_Lobby_canvas/Fight");
    }

    static bool IsLobbyOnTop() { return IsSignedIn() && UIManager::Instance->IsCurrentUI(eUIType::V_Lobby_canvas); }

    static bool IsQuickMenuOpen() { return IsSignedIn() && UIManager::Instance->IsShowQuickMenu(); }

    static bool IsAskedToQuit()
    {
        return IsOpen(eUIType::P_SystemPopup) &&
               Sees(TableData::StringTable::ByTag("BuildSystem.Sdk.ContinuePopup17.Name"));
    }

    // The monkey's own cuts end a reply halfway. Any other warning is a fault, such as a picture that is missing.
    static bool IsProvoked(const std::string& line) { return line.ends_with("Transferred a partial file"); }

    // Lets time pass in one long frame, which costs far less than many short ones. A call would time out in it.
    void Pause()
    {
        if (Http::OpenCalls() == 0)
            Application::Step(0.25);
        Frames(1);
    }

    // Mostly waits for the screen to come to rest, but sometimes the next input falls into a transition or a call.
    void AfterInput()
    {
        constexpr int32_t MostPauses = 100;
        if (!monkey.OnceIn(5))
            for (int32_t pauses = 0; pauses < MostPauses && IsBusy(); ++pauses)
                Pause();
        ++inputsByScene[SceneManager::currentSceneType()];
        CompareMoney();
        for (const std::string& line : TakeErrors(LogLevel::Warning))
            if (!IsProvoked(line) && reportedErrors.insert(line).second)
                ADD_FAILURE() << "The log has an error or a warning: " << line << Whereabouts();

        // A fight's banners are always on the move.
        if (!IsBusy() && !SceneManager::IsInGameSceneCurrent())
            for (const std::string& fault : LayoutFaults())
                if (reportedErrors.insert(fault).second)
                    ADD_FAILURE() << "The screen's layout: " << fault << Whereabouts();
    }

    void TapOrWait()
    {
        if (monkey.TapAnyWidget())
            return;
        monkey.TapAnywhere();
        Pause();
    }

    // A screen with many widgets would otherwise take most of the taps.
    bool HasSeenEnough()
    {
        constexpr int32_t FairShare = 70;
        if (!IsSignedIn())
            return false;
        const eUIType screen = UIManager::Instance->GetCurrentStackedUI();
        return ++inputsByScreen[screen] > FairShare && !IsLobbyOnTop() && !IsQuickMenuOpen();
    }

    // The quick menu gets extra taps, since several screens are reached only through it.
    void MakeAnyInput()
    {
        if (IsAskedToQuit())
            monkey.TryTap("P_SystemPopup/m_objCancelBtn");
        else if (IsLobbyOnTop() && !IsQuickMenuOpen() && monkey.OnceIn(5))
            monkey.TryTap("V_TopMenu_canvas/Menu");
        else if (monkey.OnceIn(HasSeenEnough() ? 3 : 20))
            monkey.PressBack();
        else if (monkey.OnceIn(30))
            monkey.TapAnywhere();
        else if (monkey.OnceIn(150))
            monkey.DragAnywhere();
        else
            TapOrWait();

        // The entries of the quick menu can't be tapped while it slides in.
        if (monkey.OnceIn(5) || IsQuickMenuOpen())
            Pause();
        AfterInput();
    }

    // Of the calls that spend or win something, about one in ten loses its request or its reply. The player then sends
    // it again, or restarts the game.
    void LoseSomeSpending()
    {
        constexpr std::string_view Spending[] = {
            "web accountJewel/*",
            "web archieve/reward",
            "web attendance/reward",
            "web controller/*",
            "web gacha/*",
            "web item/*",
            "web mastery/*",
            "web *Event/reward",
            "web pass/*",
            "web player/actionPoint",
            "web post/*",
            "web quilvex/exchange*",
            "web redDiaStorage/*",
            "web shop/shopGoodsBuy",
        };
        for (const std::string_view kind : Spending) {
            // Each call of a kind decides about the next one.
            const bool isDecided = webCalls > 0 && backend.Seen(kind).empty();
            if (isDecided || !monkey.OnceIn(10))
                continue;
            ++losses;
            servers::TestRule rule = backend.On(std::string(kind));
            monkey.OnceIn(2) ? rule.Cut() : rule.LoseReply();
        }
        webCalls += backend.Seen("web *").size();
        signIns += backend.Seen("web session/start").size();
        backend.rules.ForgetSeen();
    }

    // The next request of any kind is hit.
    void MaybeDisturbPeers()
    {
        LoseSomeSpending();
        constexpr int32_t CodeWithAMessage = 10086;
        if (monkey.OnceIn(100))
            backend.On("web *").Hold();
        else if (monkey.OnceIn(150))
            backend.On("web *").Code(CodeWithAMessage);
        else if (monkey.OnceIn(500))
            backend.On("web *").Cut();
        else if (monkey.OnceIn(1500))
            backend.On("web *").Code(servers::Refusal::BadRequest);
        else if (monkey.OnceIn(500))
            backend.On("lobby *").Hold();
    }

    // A fight or a restart cuts the outing short, since the lobby's screens are what the taps are for.
    void Roam()
    {
        int32_t inputsInFight = 0;
        for (int32_t input = 0; input < InputsOfAnOuting && inputsInFight < InputsOfAFight && IsSignedIn(); ++input) {
            MaybeDisturbPeers();
            MakeAnyInput();
            inputsInFight += SceneManager::IsInGameSceneCurrent();
        }
    }

    bool TakeAKnownWayOut()
    {
        if (IsOpen(eUIType::V_Title_canvas) && monkey.TryTap("V_Title_canvas/m_btnPage"))
            return true;
        if (IsOpen(eUIType::P_NetworkError_canvas) && monkey.TryTap("P_NetworkError_canvas/m_buttonOK"))
            return true;
        if (SceneManager::IsInGameSceneCurrent() && monkey.TryTap("To the lobby"))
            return true;

        // Where the lobby's menus are hidden, the back key only asks to quit.
        if (IsLobbyOnTop() && monkey.TryTap("V_Lobby_canvas/Show"))
            return true;
        return IsOpen(eUIType::P_SystemPopup) && !IsAskedToQuit() && monkey.OnceIn(2) &&
               monkey.TryTap("P_SystemPopup/m_objOkBtn");
    }

    // A restart may download everything again, which takes no input and more frames on a busy machine.
    void WaitThroughRestart()
    {
        constexpr int32_t MostFrames = 300;
        const auto takesInput = [] {
            return IsSignedIn() || World::FindByName("m_objTabToStart") ||
                   (UIManager::Instance && UIManager::Instance->CheckActivePopupStack());
        };
        for (int32_t frame = 0; frame < MostFrames && !takesInput(); ++frame)
            Frames(1);
    }

    // Goes back, answers what is asked on the way, and signs in again after a restart.
    void FindTheLobby()
    {
        for (int32_t input = 0; input < MostInputsToTheLobby && !IsInLobby(); ++input) {
            if (monkey.OnceIn(2))
                WaitThroughRestart();
            if (IsAskedToQuit() || monkey.OnceIn(6)) {
                MakeAnyInput();
                continue;
            }
            if (!TakeAKnownWayOut() && IsSignedIn())
                monkey.PressBack();
            Pause();
            AfterInput();
        }
        try {
            WaitUntil("the lobby", IsInLobby);
        } catch (const Stuck& stuck) {
            FAIL() << stuck.what() << Whereabouts();
        }
    }

    // Once all calls are answered, client and server must agree. A scene that is just entered has calls to make yet.
    void CompareMoney()
    {
        if (!hasCalled || !IsSignedIn() || IsBusy() || !NetworkManager::WEB()->IsIdle())
            return;
        hasCalled = false;
        const api::AccountMoney server = ServerAccount().money;
        const CurrencyManager& client = *CurrencyManager::Instance();
        const auto describe = [](int64_t fm, core::Decimal dia, core::Decimal blackDia, int64_t redDia) {
            return fmt::format("{} FM, {} dia, {} black, {} red", fm, dia.ToString(), blackDia.ToString(), redDia);
        };
        const std::string money = describe(server.fm, server.allDia, server.allBlackDia, server.redDia);
        if (money == lastMoney)
            return;
        EXPECT_EQ(describe(client.FM, client.AllDia, client.AllBlackDia, client.RedDia), money) << Whereabouts();
        lastMoney = money;
        ++balancesCompared;
    }

    std::string Whereabouts() const
    {
        std::string calls;
        for (const servers::SeenRequest& request : backend.Seen("web *"))
            calls += "\n  " + request.subject;
        return fmt::format("\nwith seed {}, at input {}, in {}, after:{}\nand the calls since the last input:{}",
                           Seed(), monkey.Inputs(), NameOf(SceneManager::currentSceneType()), monkey.Trail(), calls);
    }

    void PrintSummary() const
    {
        fmt::print("{} inputs in {} frames on {} widgets of {} screens, {} web calls, {} losses, {} sign-ins, {} "
                   "balances compared;",
                   monkey.Inputs(), frames, monkey.WidgetsTapped(), inputsByScreen.size(), webCalls, losses, signIns,
                   balancesCompared);
        for (const auto& [scene, count] : inputsByScene)
            fmt::print(" {} {}", NameOf(scene), count);
        fmt::print("\n");
    }

    Monkey monkey{*this, Seed()};
    int32_t frames = 0;
    size_t webCalls = 0;
    size_t signIns = 0;
    int32_t losses = 0;
    std::map<SceneType, int32_t> inputsByScene;
    std::map<eUIType, int32_t> inputsByScreen;
    std::set<std::string> reportedErrors;

    // Whether a web call was made since the money was last compared.
    bool hasCalled = false;
    std::string lastMoney;
    int32_t balancesCompared = 0;
};

TEST_P(RandomTaps, BreakNothingAndLeaveAWayToTheLobby)
{
    StartInLobby();
    const Subscription staying =
        Application::quitting.Subscribe([&] { ADD_FAILURE() << "The program quit" << Whereabouts(); });
    while (monkey.Inputs() < InputsOfAWalk && !HasFatalFailure()) {
        Roam();
        FindTheLobby();

        // Level-ups, seals and boxes that the monkey has begun come to an end, and later the day does.
        Pass(HalfAnHour);
    }
    PrintSummary();
}

INSTANTIATE_TEST_SUITE_P(, RandomTaps, testing::Range(0u, RandomTaps::Walks));
} // namespace
