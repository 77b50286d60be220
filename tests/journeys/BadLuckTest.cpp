#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "bots/MatchTour.h"
#include "core/ids/netcode.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/system/ConfigTable.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "modes/matching/MatchingController.h"
#include "servers/game/GameServer.h"
#include "servers/web/Points.h"
#include "tests/support/Journey.h"
#include "tests/support/ScriptedRival.h"

#include <deque>

namespace {
// What becomes of one message on the way.
enum class Mishap { Cut, Late, Refused, Repeated, Unanswered };

constexpr std::pair<Mishap, std::string_view> MishapNames[] = {
    {Mishap::Cut, "is cut"},
    {Mishap::Late, "comes late"},
    {Mishap::Refused, "is refused"},
    {Mishap::Repeated, "is repeated"},
    {Mishap::Unanswered, "is never answered"},
};

// One message at one stretch of the way, and what happens to it.
struct BadLuck {
    std::string stretch;
    std::string subject;
    Mishap mishap{};

    auto operator<=>(const BadLuck&) const = default;
};

std::string Describe(const BadLuck& luck)
{
    const auto* name = std::ranges::find(MishapNames, luck.mishap, &std::pair<Mishap, std::string_view>::first);
    return fmt::format("\"{}\" {} {}", luck.subject, name->second, luck.stretch);
}

constexpr int32_t MishapNumbers = 330;

// Depends on the mishap alone. Which others there are differs a little from run to run, because a message may come by
// shortly before or after the player has looked up, and several runs that share the work must leave none out.
int32_t NumberOf(const BadLuck& luck)
{
    return static_cast<int32_t>(std::hash<std::string>()(Describe(luck)) % MishapNumbers);
}

int32_t NumberFrom(const char* variable, int32_t standard)
{
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : standard;
}

// A player goes from the start through a match back to the lobby, and again, while one message goes wrong. A calm way
// through a single match and one through a team match tell which messages there are.
//
// Each mishap has a fixed number below MishapNumbers, which several may share. BAD_LUCK_COUNT=NUMBER tries those of so
// many numbers, and BAD_LUCK_FROM=NUMBER begins at another number; the count 0 means all.
// BAD_LUCK_ONLY=TEXT tries those whose description contains the text, as a failure prints it.
// BAD_LUCK_TRACE=1 tells where the player is, and with SHOW_LOG=1 also when nothing fails.
struct BadLuckJourney : Journey {
    static constexpr double Frame = 1.0 / 60;

    // The player looks at the screen so often.
    static constexpr int32_t FramesPerLook = 20;

    // After this time the player must be able to do something again, or at least have got further.
    static constexpr double LongestWait = 60;

    // In this time the way must have come to its end, whatever has happened.
    static constexpr double LongestWay = 600;

    // A late answer comes this much after its request.
    static constexpr double Delay = 4;

    // The servers' clock begins on 5 March 2025, and follows the game's. The fighters don't tire in so many matches.
    BadLuckJourney()
        : Journey({.setUpAccount =
                       [](servers::Call& call) {
                           MakeRich(call);
                           servers::GivePlentyOfPoints(call);
                       },
                   .clock = [] { return int64_t(1'741'176'000'000); }})
    {
        afterFrame = [this] { OnFrame(); };
    }

    void OnFrame()
    {
        time += Frame;
        backend.Advance(Frame);
        if (releaseAt && time >= *releaseAt) {
            releaseAt.reset();
            backend.Release();
        }
        MeetRival();
        hands.Move();
    }

    // Only what the player has tapped may cover the screen while time runs.
    void CheckRunningTime()
    {
        const bool isFree = !UIManager::IsInstantiated() || !UIManager::Instance->bShowLoadingIndicator();
        const bool isTimed = IsTimeRunning() && !SceneManager::IsEnteringScene();
        if (isTimed && !isFree)
            ADD_FAILURE() << "The busy sign covers the screen " << Stretch();
        if (Sees("Accept within") && !PlaceOf("m_btnAccept"))
            ADD_FAILURE() << "The offer of a match is out of reach";
    }

    static bool IsSearching()
    {
        return SceneManager::IsCurrentScene(SceneType::Lobby) && UIManager::Instance && MatchingController::Matching();
    }

    // Each search finds a new rival at once. When the match falls through, the next one comes a while later.
    void MeetRival()
    {
        constexpr double Pause = 15;
        if (!IsSearching()) {
            rivalComesAt = 0;
        } else if (time >= rivalComesAt) {
            rivalComesAt = time + Pause;
            others.clear();
            for (int32_t i = 0; i < (wantsTeamMatch ? 5 : 1); ++i) {
                const std::string playerId = fmt::format("rival {}", ++rivals);
                backend.rules.Spare(backend.Web().SignIn(playerId).accountId);
                ScriptedRival& other = others.emplace_back(backend, playerId);
                other.fighters = wantsTeamMatch ? std::vector{i + 2} : std::vector{4, 1, 5};
                other.Search(wantsTeamMatch ? WirePlayer::TeamMode : WirePlayer::SingleMode);
            }
        }
        try {
            for (ScriptedRival& other : others)
                other.Update();
        } catch (const std::exception&) {
            // The match has fallen through while a rival was on the way to it.
            others.clear();
        }
    }

    // Up to the match lobby both ways are the same.
    std::string Stretch() const
    {
        const SceneType scene = SceneManager::currentSceneType();
        if (scene < SceneType::Lobby || !UIManager::Instance)
            return bots::IsAtTitle() ? "at the title" : "during the start";
        if (scene == SceneType::Lobby)
            return MatchingController::Matching() ? "during the search" : "in the lobby";
        return fmt::format("{}{}", StretchOfMatch(), wantsTeamMatch ? TeamMatch : "");
    }

    static std::string_view StretchOfMatch()
    {
        if (!SceneManager::IsCurrentScene(SceneType::Multi_Duel))
            return IsOpen(eUIType::V_SingleMatchReady_canvas) ? "while the order is chosen" : "in the match lobby";
        if (bots::IsInRound())
            return "in a round";
        return IsOpen(eUIType::V_Result_canvas) ? "at the result" : "around a round";
    }

    // Whether the player stands in the lobby, at the title or in a fight, and can act there.
    static bool CanAct()
    {
        if (bots::IsAtTitle() || bots::IsInRound())
            return true;
        return SceneManager::IsCurrentScene(SceneType::Lobby) && PlaceOf("V_Lobby_canvas/Fight").has_value();
    }

    // Answers what the screen asks, or takes the next step to a match. The most urgent comes first.
    void Act()
    {
        const std::string_view widgets[] = {
            "P_NetworkError_canvas/m_buttonOK",
            "P_SystemPopup/m_objOkBtn",
            "P_CheckDownloadBundle/m_btnOK",
            "P_AccountLevelUp_canvas/OK",
            "P_TierChanger_canvas/OK",
            "V_ResultReward_canvas/Next",
            "V_Result_canvas/Next",
            "P_TeamInterview_canvas",
            "m_btnAccept",
            "m_btnFind",
            wantsTeamMatch ? "P_BattleModeSelect_canvas/m_unitSlots2" : "P_BattleModeSelect_canvas/m_unitSlots1",
            "V_Title_canvas/m_btnPage",
        };
        for (const std::string_view widget : widgets)
            if (const auto place = PlaceOf(widget))
                return TapAt(*place);
        if (SceneManager::IsCurrentScene(SceneType::Multi_SingleMatchLobby))
            return bots::AnswerMatchLobby(*this, {0, 1, 2});
        if (SceneManager::IsCurrentScene(SceneType::Multi_TeamMatchLobby))
            return bots::AnswerMatchLobby(*this, {0});
        if (!SceneManager::IsCurrentScene(SceneType::Lobby))
            return;
        const auto fight = PlaceOf("V_Lobby_canvas/Fight");
        if (!fight && UIManager::Instance->CheckActivePopupStack())
            Back();
        else if (fight && !MatchingController::Matching())
            TapAt(*fight);
    }

    void NoteProgress()
    {
        const std::string before = std::exchange(place, Stretch());
        if (place != before && std::getenv("BAD_LUCK_TRACE"))
            fmt::print(stderr, "{:.1f} s {}\n", time, place);
        if (place != before || CanAct())
            lastProgress = time;
    }

    // Whether the player has been looking at one place for too long, and can do nothing there.
    bool IsStuck() const { return time - lastProgress > LongestWait; }

    void LookAndAct()
    {
        try {
            Act();
        } catch (const Stuck&) {
            // The widget has gone while the finger was on its way.
        }
        Frames(FramesPerLook);
        CheckRunningTime();
        NoteProgress();
    }

    static bool IsNoise(std::string_view subject)
    {
        constexpr std::string_view Noise[] = {"INPUT", "KEEP_ALIVE", "PING", "torvask", "LATENCY"};
        return std::ranges::any_of(Noise, [&](std::string_view part) { return subject.find(part) != subject.npos; });
    }

    // The lobby server greets before it knows who has come.
    bool IsGreetingOfRival(std::string_view subject) const
    {
        return rivals > 0 && subject == "lobby SERVER_USER_CONNECTION";
    }

    static bool CanHappenTo(const std::string& subject, Mishap mishap)
    {
        // A file whose reply is lost is fetched again, as after a cut.
        if (subject.starts_with("delivery "))
            return mishap != Mishap::Repeated;

        // The phone's services are part of the same device.
        return mishap != Mishap::Cut || !subject.starts_with("host ");
    }

    // Files differ by their numbers and names, so their endings tell the kinds.
    static std::string KindOf(const std::string& subject)
    {
        return subject.starts_with("delivery ") ? "delivery *" + subject.substr(subject.find_last_of("./")) : subject;
    }

    static bool IsChosen(const BadLuck& luck)
    {
        if (const char* only = std::getenv("BAD_LUCK_ONLY"))
            return Describe(luck).find(only) != std::string::npos;
        const int32_t number = NumberOf(luck);
        const int32_t from = NumberFrom("BAD_LUCK_FROM", 0);
        const int32_t count = NumberFrom("BAD_LUCK_COUNT", 3);
        return number >= from && (count == 0 || number < from + count);
    }

    std::vector<BadLuck> Survey()
    {
        std::set<BadLuck> all;
        Launch();
        NoteMessages(all);
        Relaunch();
        wantsTeamMatch = true;
        NoteMessages(all);
        std::erase_if(all, [](const BadLuck& luck) { return !IsChosen(luck); });
        std::vector<BadLuck> list(all.begin(), all.end());
        std::ranges::stable_sort(list, {}, NumberOf);
        return list;
    }

    // Goes the calm way once.
    void NoteMessages(std::set<BadLuck>& all)
    {
        size_t seen = backend.Seen().size();
        hasFought = false;
        for (const double end = time + LongestWay; !HasReturned() && time < end;) {
            const std::string stretch = Stretch();
            LookAndAct();
            const std::vector<servers::SeenRequest> requests = backend.Seen();
            for (; seen < requests.size(); ++seen)
                if (!IsNoise(requests[seen].subject) && !IsGreetingOfRival(requests[seen].subject))
                    for (const auto& [mishap, name] : MishapNames)
                        if (CanHappenTo(requests[seen].subject, mishap))
                            all.insert({stretch, KindOf(requests[seen].subject), mishap});
        }
        EXPECT_TRUE(HasReturned()) << "the calm way has no end";
    }

    // Whether a whole match lies behind the player, who is in the lobby again.
    bool HasReturned()
    {
        hasFought |= bots::IsInRound();
        return hasFought && SceneManager::IsCurrentScene(SceneType::Lobby) && CanAct();
    }

    void Arm(const BadLuck& luck)
    {
        constexpr int32_t CodeWithAMessage = 10086;
        const bool isWeb = luck.subject.starts_with("web ");
        servers::TestRule rule = backend.On(luck.subject);
        switch (luck.mishap) {
        case Mishap::Cut: rule.Cut(); return;
        case Mishap::Late: rule.Hold(); return;
        case Mishap::Refused:
            rule.Code(isWeb ? CodeWithAMessage : luck.subject.starts_with("delivery ") ? 503 : 1);
            return;

        case Mishap::Unanswered: rule.Never(); return;

        // Over HTTP the player sends the request again, because the reply has been lost.
        case Mishap::Repeated: isWeb ? rule.LoseReply() : rule.Twice(); return;
        }
    }

    // Says what the player sees.
    std::string Screen()
    {
        try {
            WaitUntil("a way on", [] { return false; }, Frame);
        } catch (const Stuck& stuck) {
            return stuck.what();
        }
        return "";
    }

    // Returns whether the message came by.
    bool Play(const BadLuck& luck)
    {
        const double start = time;
        std::optional<size_t> seenBefore;
        bool hasHappened = false;
        hasFought = false;
        lastProgress = time;
        wantsTeamMatch = luck.stretch.ends_with(TeamMatch);
        while (time < start + LongestWay) {
            if (!seenBefore && Stretch() == luck.stretch) {
                seenBefore = backend.Seen(luck.subject).size();
                Arm(luck);
            }
            LookAndAct();
            if (IsStuck()) {
                ADD_FAILURE() << "The player is stuck " << Stretch() << ": " << Screen();
                return true;
            }

            // Once it has happened, the match that begins next must work.
            if (seenBefore && !hasHappened && backend.Seen(luck.subject).size() > *seenBefore) {
                hasHappened = true;
                hasFought = false;
                releaseAt = time + Delay;
            }
            if (HasReturned()) {
                if (hasHappened || !seenBefore)
                    return hasHappened;
                hasFought = false;
                if (time - start > LongestWay / 2)
                    return false;
            }
        }
        ADD_FAILURE() << "No match has come to its end";
        return true;
    }

    static constexpr std::string_view TeamMatch = " of a team match";

    bool wantsTeamMatch = false;
    double time = 0;
    double rivalComesAt = 0;
    double lastProgress = 0;
    std::string place;
    std::optional<double> releaseAt;

    // The opponents of the next match, and the partners.
    std::deque<ScriptedRival> others;
    int32_t rivals = 0;
    bool hasFought = false;
    bots::FightingHands hands{1};
};

TEST_F(BadLuckJourney, EndsInTheLobbyAllTheSame)
{
    const std::vector<BadLuck> list = Survey();
    EXPECT_FALSE(list.empty()) << "There is no such mishap";
    int32_t missed = 0;
    for (const BadLuck& luck : list) {
        SCOPED_TRACE(fmt::format("BAD_LUCK_ONLY='{}'", Describe(luck)));
        if (std::getenv("BAD_LUCK_TRACE"))
            fmt::print(stderr, "number {}: {}\n", NumberOf(luck), Describe(luck));
        Relaunch();
        missed += !Play(luck);
        backend.Release();
        backend.Advance(60);
        backend.rules.ForgetSeen(); // the record grows with each ping, and is searched at each look
        TakeErrors();
    }
    fmt::print("{} mishaps, {} of which found no message\n", list.size(), missed);
}

// What somebody can do to a match at any moment.
enum class Blow { RivalLeaves, PlayerIsForcedOut, BothLeave, RivalFallsSilent, LineBreaks, PlayerLooksAway };

constexpr std::string_view BlowNames[] = {"the rival leaves", "the player is forced out",
                                          "both leave",       "the rival falls silent",
                                          "the line breaks",  "the player looks away"};

// Match follows match, and in each one blow falls at another moment. The rounds are short, so most end by time and many
// in a draw.
//
// BLOW_COUNT=NUMBER tries so many, and BLOW_FROM=NUMBER begins at another one.
struct BlowJourney : BadLuckJourney {
    BlowJourney()
    {
        afterFrame = [this] {
            OnFrame();
            StrikeWhenDue();
        };
    }

    void StrikeWhenDue()
    {
        const SceneType scene = SceneManager::currentSceneType();
        const bool isInMatch = scene == SceneType::Multi_SingleMatchLobby || scene == SceneType::Multi_TeamMatchLobby ||
                               scene == SceneType::Multi_Duel;
        if (isInMatch && !strikeAt) {
            strikeAt = time + moment;
            ShortenRounds();
        }
        if (strikeAt && !hasStruck && (time >= *strikeAt || !isInMatch)) {
            hasStruck = true;
            stretch = Stretch();
            Strike();
        }
        if (IsOpen(eUIType::V_Result_canvas) && client.empty())
            client = AccountOfClient();
    }

    static const Multi_DuelModeModel& Model()
    {
        return *NetCodeManager::GetService()->SceneMultiDuel->Controller()->model;
    }

    static void ShortenRounds()
    {
        const auto old = TableData::ConfigTable::Iter();
        std::vector<ConfigProto> rows(old.begin(), old.end());
        for (const auto setting :
             {TableData_ConfigType::SingleMatchRoundPlayTime, TableData_ConfigType::TeamMatchRoundPlayTime}) {
            const auto key = static_cast<int32_t>(setting);
            std::erase_if(rows, [=](const ConfigProto& row) { return row.configIndex == key; });
            rows.push_back({.configIndex = key, .value1 = "3"});
        }
        TableData::ConfigTable::SetRows(std::move(rows));
    }

    void Strike()
    {
        switch (blow) {
        case Blow::RivalLeaves:
            if (!others.empty())
                others[0].game.reset();
            return;
        case Blow::PlayerIsForcedOut: return LookAway(10);
        case Blow::BothLeave:
            if (!others.empty())
                others[0].game.reset();
            return LookAway(10);
        case Blow::RivalFallsSilent:
            if (!others.empty())
                others[0].isStalling = true;
            return;
        case Blow::LineBreaks: return backend.Game().CutConnections();
        case Blow::PlayerLooksAway: return LookAway(1);
        }
    }

    static std::string NameOf(eGameResult result)
    {
        return std::array{"None", "Lose", "Win", "Draw"}.at(static_cast<size_t>(result));
    }

    static std::string AccountOfClient()
    {
        std::string account = NameOf(Model().Ending.MatchResult()) + ":";
        for (const RoundResult& round : Model().RoundResultList())
            account += " " + NameOf(round.GameResult) + (round.IsExtraRound ? "+" : "");
        return account;
    }

    std::string AccountOfServer()
    {
        const servers::Match match = backend.Game().Matches().back();
        const size_t side =
            std::ranges::find(match.players, MyInfo::Account()->AccountID, &servers::Match::Player::accountId)->side;
        const auto nameOf = [&](std::optional<size_t> winner) {
            return std::string(!winner ? "Draw" : winner == side ? "Win" : "Lose");
        };
        std::string account = nameOf(match.winner) + ":";
        for (size_t i = 0; i < match.rounds.size(); ++i)
            account +=
                " " + nameOf(match.rounds[i].winner) + (match.hasExtraRound && i + 1 == match.rounds.size() ? "+" : "");
        return account;
    }

    // Plays until the player is back in the lobby and the match is over.
    void PlayMatch()
    {
        strikeAt.reset();
        hasStruck = false;
        client.clear();
        const double start = time;
        lastProgress = time;
        const auto isBack = [&] { return hasStruck && SceneManager::IsCurrentScene(SceneType::Lobby) && CanAct(); };
        while (!isBack()) {
            LookAndAct();
            if (IsStuck() || time - start > LongestWay) {
                ADD_FAILURE() << "The player is stuck " << Stretch() << ": " << Screen();
                return;
            }
        }

        // When both have left, only the server knows that nobody has won. A team plays on without the player.
        if (client.empty() || blow == Blow::BothLeave || (wantsTeamMatch && blow == Blow::PlayerIsForcedOut))
            return;
        for (const double end = time + 60; time < end && !backend.Game().Matches().back().isDecided;)
            Frames(10);
        EXPECT_EQ(client, AccountOfServer())
            << "The client and the server tell the match differently. It was struck " << stretch;
    }

    Blow blow{};
    double moment = 0;
    std::optional<double> strikeAt;
    bool hasStruck = false;
    std::string stretch;
    std::string client;
};

TEST_F(BlowJourney, LeavesAWayOnAndOneAccount)
{
    constexpr double LongestMatch = 80;
    constexpr double GoldenRatio = 0.6180339887;
    Launch();
    const int32_t from = NumberFrom("BLOW_FROM", 0);
    for (int32_t i = from; i < from + NumberFrom("BLOW_COUNT", 3); ++i) {
        blow = static_cast<Blow>(i % std::ssize(BlowNames));
        moment = std::fmod(i * GoldenRatio, 1) * LongestMatch;
        wantsTeamMatch = i / std::ssize(BlowNames) % 3 == 2;
        const std::string what =
            fmt::format("BLOW_FROM={}: {} after {:.1f} s", i, BlowNames[i % std::ssize(BlowNames)], moment);
        SCOPED_TRACE(what);
        PlayMatch();
        TakeErrors();
        backend.rules.ForgetSeen();
    }
}
} // namespace
