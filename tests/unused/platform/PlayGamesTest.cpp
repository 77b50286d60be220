/*
 * Tests two ways of reporting progress. For Play Games, a Java service made of canned answers
 * stands behind PlayGamesPlatform, and the recorded Java calls show how many steps were sent. For
 * SocialManager, a local service notes what reaches it and then throws, which shows both the ids
 * that are used and that the exception goes no further.
 */
#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"
#include "unused/platform/PlayGamesPlatform.h"
#include "unused/platform/SocialManager.h"

#include <gtest/gtest.h>

namespace {
using VelquorS::Support::PlayGamesPlatform;

// A games service whose every task succeeds at once. Its one achievement, "run", has 3 of 10 steps.
// One Java class plays all its objects.
void DefineGamesService()
{
    // Defines a Java method that ignores its arguments and gives the same value each time. The
    // kinds have one letter for each argument, so the two methods named get are told apart by
    // them.
    const auto answer = [](const char* type, const char* method, const char* kinds, java::Value value) {
        JavaHost::Method(type, method, kinds, [value](auto...) { return value; });
    };
    answer("Games", "getId", "", "7");
    // This one object is returned wherever a client, a task or a result is wanted, so a chain of
    // calls stays within the class Games.
    const java::Value anything = java::New("Games");
    answer("com.google.android.gms.auth.api.signin.GoogleSignIn", "getLastSignedInAccount", "o", anything);
    answer("com.google.android.gms.games.Games", "getAchievementsClient", "oo", anything);
    for (const auto& [method, kinds] : {std::pair{"load", "b"},
                                        {"get", ""},
                                        {"get", "i"},
                                        {"incrementImmediate", "si"},
                                        {"addOnFailureListener", "o"}})
        answer("Games", method, kinds, anything);
    for (const char* text : {"getAchievementId", "getDisplayName", "getName", "getDescription"})
        answer("Games", text, "", "run");
    for (const auto& [method, number] : {std::pair{"getCount", 1},
                                         {"getType", 1},
                                         {"getState", 1},
                                         {"getXpValue", 5},
                                         {"getCurrentSteps", 3},
                                         {"getTotalSteps", 10},
                                         {"booleanValue", 0},
                                         {"release", 0}})
        answer("Games", method, "", number);

    // The listener is called while it is being added, so a task is finished before the next line
    // of the calling code runs.
    JavaHost::Method("Games", "addOnSuccessListener", "o", [anything](java::Object*, const java::Arguments& arguments) {
        return java::As<JavaObject>(arguments[0])->Call("onSuccess", {anything});
    });
    // Runs the work at once on the calling thread.
    JavaHost::Method("android.app.Activity", "runOnUiThread", "o", [](java::Object*, const java::Arguments& arguments) {
        return java::As<JavaObject>(arguments[0])->Call("run");
    });
}
} // namespace

TEST(PlayGames, ProgressBecomesSteps)
{
    struct Case {
        const char* what;
        double progress;
        std::optional<int32_t> increment;
    };

    // The percentage becomes steps out of 10, and the 3 already reached are taken off: 50 gives 5
    // steps and an increment of 2. Halves round to the even number, so 3.5 and 4.5 both become 4.
    // For 25 the result is 2, below 3, and nothing is sent. A huge value is held at 10 steps,
    // which leaves 7.
    const Case cases[] = {
        {"half way", 50, 2},
        {"3.5 steps round up to 4", 35, 1},
        {"4.5 steps round down to 4", 45, 1},
        {"less than what was reached", 25, std::nullopt},
        {"beyond all bounds", 1e30, 7},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // Every case starts afresh. With the calls of the case before still on record, the one
        // that expects no increment would find a 1.
        Application::Reset();
        DefineGamesService();
        PlayGamesPlatform::Instance().Authenticate({});
        Application::Step();

        bool isConfirmed = false;
        PlayGamesPlatform::Instance().ReportProgress("run", c.progress,
                                                     [&](bool succeeded) { isConfirmed = succeeded; });
        Application::Step();

        std::optional<int32_t> increment;
        for (const JavaHost::Call& call : JavaHost::Calls())
            if (call.method == "incrementImmediate")
                increment = java::As<int32_t>(call.arguments[1]);
        EXPECT_EQ(increment, c.increment);
        // Success is reported only when steps were sent.
        EXPECT_EQ(isConfirmed, c.increment.has_value());
    }
}

TEST(SocialManager, ReportsByIdAndOutlivesAFailingService)
{
    struct FailingService : ISocialPlatform {
        // Social::Active points to this local object and must not outlive it.
        ~FailingService() override { Social::Active = nullptr; }

        std::string LocalUserName() const override { return {}; }

        void ReportProgress(const std::string& id, double progress, Done) override { Take(id, progress); }

        void ReportScore(int64_t score, const std::string& board, Done) override { Take(board, score); }

        void Take(const std::string& id, double amount)
        {
            // The report is noted before the throw, so the list proves that the call arrived
            // although it failed.
            reports.emplace_back(id, amount);
            throw std::runtime_error("the service is down");
        }

        std::vector<std::pair<std::string, double>> reports;
    } service;

    // No service is active yet, so this report is dropped and is missing from the expected list.
    SocialManager::ReportProgress(SocialManager::Achievement::FirstWin, 100);
    Social::Active = &service;
    SocialManager::ReportProgress(SocialManager::Achievement::Win10, 30);
    // The value 99 is no known achievement, so it has no id and never reaches the service.
    SocialManager::ReportProgress(static_cast<SocialManager::Achievement>(99), 30);
    SocialManager::ReportScore(SocialManager::Leaderboard::Rating, 1200);

    const decltype(service.reports) expected = {{"achievement_win_10", 30}, {"leaderboard_rating", 1200}};
    EXPECT_EQ(service.reports, expected);
}
