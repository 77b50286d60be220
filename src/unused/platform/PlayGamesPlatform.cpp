/*
 * Connects the game to Google Play Games on Android: sign-in, achievements, scores and the
 * service's own screens. Signing in stores the account and then loads the achievements into a
 * local map, which the later calls look up by id. Changes run as Java tasks; when one succeeds,
 * its result is passed to the main thread, where the map is updated before the caller's callback
 * runs. The platform object is shared and holds the account, the sign-in client and the map.
 * Operations that aren't offered log an error and return or pass on an empty or false result.
 */
#include "unused/platform/PlayGamesPlatform.h"

namespace VelquorS::Support {
namespace {
constexpr std::string_view SignInClass = "com.google.android.gms.auth.api.signin.GoogleSignIn";

// The reset assigns a fresh state to the existing object, so references from Instance remain
// valid.
const bool s_resetsPlayGames = OnReset(
    [] {
        PlayGamesPlatform::Instance() = {};
        Social::Active = nullptr;
    },
    true);

// Writes the line with which an operation begins.
template <class... Args>
void TraceGames(fmt::format_string<Args...> format, Args&&... args)
{
    Log::Info("[@@@] {}", fmt::format(format, std::forward<Args>(args)...));
}

void RefuseGamesOperation(std::string_view operation)
{
    TraceGames("{}", operation);
    Log::Error("{} not implemented", operation);
}

void TellGamesOutcome(const PlayGamesPlatform::Done& callback, bool succeeded)
{
    // An empty std::function throws when called, so the optional callback is checked here for all
    // who use this helper.
    if (callback)
        callback(succeeded);
}

void TellGamesOutcomeLater(PlayGamesPlatform::Done callback, bool succeeded)
{
    // Posting lets the calling function return before the callback runs, as it would with a real
    // task.
    World::Post([callback = std::move(callback), succeeded] { TellGamesOutcome(callback, succeeded); });
}

void RefuseAchievement(std::string_view reason, std::string_view id, PlayGamesPlatform::Done callback)
{
    Log::Info("{} -- {}", reason, id);
    TellGamesOutcomeLater(std::move(callback), false);
}

void RefuseWithoutAccount(const PlayGamesPlatform::Done& callback)
{
    Log::Info("Nobody is signed in to the games service.");
    TellGamesOutcome(callback, false);
}

// The Java side calls the listener on a thread of its own, from where `handle` is passed to the main thread.
JavaObject TaskListener(std::string_view interface, std::function<void(const JavaObject&)> handle)
{
    return java::Proxy(interface, [handle = std::move(handle)](std::string_view, java::Arguments arguments) {
        // A listener called without arguments, or with null, hands null to `handle`, so handlers
        // that use the result must allow for what their task delivers.
        const JavaObject result = arguments.empty() ? nullptr : java::As<JavaObject>(arguments[0]);
        World::Post([handle, result] { handle(result); });
        return java::Value();
    });
}

void OnTaskSuccess(const JavaObject& task, std::function<void(const JavaObject&)> handle)
{
    CallJava<JavaObject>(task, "addOnSuccessListener",
                         {TaskListener("com.google.android.gms.tasks.OnSuccessListener", std::move(handle))});
}

void OnTaskFailure(const JavaObject& task, PlayGamesPlatform::Done callback)
{
    // The Java exception is dropped: the caller learns only that the task failed.
    const auto fail = [callback = std::move(callback)](const JavaObject&) { TellGamesOutcome(callback, false); };
    CallJava<JavaObject>(task, "addOnFailureListener",
                         {TaskListener("com.google.android.gms.tasks.OnFailureListener", fail)});
}

// A failure of one of the activity's own methods counts as false.
bool AskActivity(std::string_view method)
{
    // For IsAuthenticated this means that a failed check leaves the account in place.
    try {
        return CallJava<bool>(java::CurrentActivity(), method);
    } catch (const java::Error&) {
        return false;
    }
}
} // namespace

PlayGamesPlatform& PlayGamesPlatform::Instance()
{
    // The object is never deleted, so task handlers that captured `this` can run at a late moment
    // without outliving it.
    static auto& platform = *new PlayGamesPlatform;
    return platform;
}

void PlayGamesPlatform::Dispose()
{
    m_signInClient = nullptr;
    m_lastSignedInAccount = nullptr;
}

// --- The account ---

void PlayGamesPlatform::PlayGamesLocalUser::Authenticate(DoneWithMessage callback) const
{
    TraceGames("PlayGamesLocalUser.Authenticate");
    Instance().Authenticate(std::move(callback));
}

void PlayGamesPlatform::PlayGamesLocalUser::LoadFriends(const Done& callback) const
{
    TraceGames("PlayGamesLocalUser.LoadFriends");
    PlayGamesPlatform::LoadFriends(callback);
}

std::vector<PlayGamesPlatform::PlayGamesLocalUser> PlayGamesPlatform::PlayGamesLocalUser::friends() const
{
    Log::Error("friends not implemented");
    return {};
}

Texture* PlayGamesPlatform::PlayGamesLocalUser::image() const
{
    Log::Error("image not implemented");
    return nullptr;
}

void PlayGamesPlatform::Authenticate(DoneWithMessage callback)
{
    TraceGames("Authenticate");
    // A null account makes the refresh ask the library for the one that signed in last.
    TryRefreshSignedInAccount(nullptr, std::move(callback));
}

JavaObject PlayGamesPlatform::SignInClient()
{
    // The client is made on first use and kept until Dispose or a reset.
    if (!m_signInClient) {
        const java::Value options =
            java::ReadStatic("com.google.android.gms.auth.api.signin.GoogleSignInOptions", "DEFAULT_GAMES_SIGN_IN");
        m_signInClient =
            java::As<JavaObject>(java::CallStatic(SignInClass, "getClient", {java::CurrentActivity(), options}));
    }
    return m_signInClient;
}

JavaObject PlayGamesPlatform::GamesClient(std::string_view getter) const
{
    // Nothing is cached here: each client is bound to the activity and the account of the moment,
    // and either may change.
    return java::As<JavaObject>(java::CallStatic("com.google.android.gms.games.Games", getter,
                                                 {java::CurrentActivity(), m_lastSignedInAccount}));
}

void PlayGamesPlatform::SetSignedInAccount(JavaObject account)
{
    TraceGames("SetAccountInfo {}", account ? "signed in" : "signed out");
    // The user is emptied first, so signing out leaves no id or name behind. It is filled again
    // only from an account that is present.
    m_user = {};
    m_lastSignedInAccount = account;
    if (account)
        m_user = {CallJava<std::string>(account, "getId"), CallJava<std::string>(account, "getDisplayName")};
}

bool PlayGamesPlatform::IsAuthenticated()
{
    // This is more than a query: if the activity reports a disconnection, the stored account and
    // user are cleared. Code that needs the account should therefore ask here first and read it
    // afterwards.
    if (m_lastSignedInAccount && AskActivity("checkDisconnectGPGS"))
        SetSignedInAccount(nullptr);
    return m_lastSignedInAccount != nullptr;
}

void PlayGamesPlatform::TryRefreshSignedInAccount(JavaObject account, DoneWithMessage callback)
{
    if (!account)
        account =
            java::As<JavaObject>(java::CallStatic(SignInClass, "getLastSignedInAccount", {java::CurrentActivity()}));
    // The account must be stored before the check below, since IsAuthenticated and the games
    // clients read it from the member. It may still be null here if nobody has signed in before.
    SetSignedInAccount(account);
    AskActivity("setPopupGPGS");
    // A stand-by that does nothing spares both branches a check for an empty callback.
    if (!callback)
        callback = [](bool, const std::string&) {};
    // The callback waits for the achievements to load, but the load's own result is ignored:
    // signing in counts as a success even if loading fails. Without an account the answer comes at
    // once.
    if (IsAuthenticated())
        InternalLoadAchievements(false, [callback](bool) { callback(true, ""); });
    else
        callback(false, "not signed in");
}

void PlayGamesPlatform::SilentSignIn(Done callback)
{
    const auto task = CallJava<JavaObject>(SignInClient(), "silentSignIn");
    if (!callback)
        return;
    // The task's account is passed on directly, so the last one needn't be looked up. Success is
    // reported only after the refresh has finished.
    OnTaskSuccess(task, [this, callback](const JavaObject& account) {
        TryRefreshSignedInAccount(account, [callback](bool succeeded, const std::string&) { callback(succeeded); });
    });
    OnTaskFailure(task, callback);
}

void PlayGamesPlatform::SignOut(Done callback)
{
    const auto task = CallJava<JavaObject>(SignInClient(), "signOut");
    if (!callback)
        return;
    // The local account is cleared before the callback, which therefore already finds nobody
    // signed in.
    OnTaskSuccess(task, [this, callback](const JavaObject&) {
        ExternalSignOut();
        callback(true);
    });
    OnTaskFailure(task, callback);
}

void PlayGamesPlatform::ExternalSignOut()
{
    SetSignedInAccount(nullptr);
    AskActivity("disconnectGPGS");
}

// --- Achievements ---

void PlayGamesPlatform::RunTask(std::string getter, std::string method, java::Arguments arguments, Succeeded apply,
                                Done callback)
{
    // Everything is captured by value, because the Runnable may run after this function has
    // returned. The client is made now, so the task belongs to the account that was signed in when
    // the call was made.
    const auto run = [=, client = GamesClient(getter)](std::string_view, const java::Arguments&) {
        const auto task = CallJava<JavaObject>(client, method, arguments);
        OnTaskSuccess(task, [apply, callback](const JavaObject& result) {
            // The local map is brought up to date first, so that the callback sees the new state.
            apply(result);
            TellGamesOutcome(callback, true);
        });
        OnTaskFailure(task, callback);
        return java::Value();
    };
    // The Java call starts on the activity's UI thread, while the listeners pass the outcome to
    // the main thread.
    java::CurrentActivity()->Call("runOnUiThread", {java::Proxy("java.lang.Runnable", run)});
}

void PlayGamesPlatform::InternalLoadAchievements(bool forceReload, Done callback)
{
    TraceGames("InternalLoadAchievements {}", forceReload);
    // With `forceReload` the library asks the server instead of using its cached data.
    const auto task = CallJava<JavaObject>(GamesClient("getAchievementsClient"), "load", {forceReload});
    OnTaskSuccess(task, [this, callback](const JavaObject& data) {
        const auto buffer = CallJava<JavaObject>(data, "get");
        // The new map is built aside, so an error halfway leaves the earlier achievements
        // untouched.
        decltype(m_achievements) loaded;
        for (int32_t i = 0, count = CallJava<int32_t>(buffer, "getCount"); i < count; ++i) {
            const PlayGamesAchievement achievement(CallJava<JavaObject>(buffer, "get", {i}));
            loaded.insert_or_assign(achievement.mId, achievement);
        }
        // The buffer holds resources of the library and must be released. The achievements have
        // been copied out by then.
        buffer->Call("release");
        // This destroys the old entries, and with them what pointers from FindAchievement referred
        // to.
        m_achievements = std::move(loaded);
        TellGamesOutcome(callback, true);
    });
    OnTaskFailure(task, callback);
}

void PlayGamesPlatform::LoadAchievements(std::function<void(Achievements)> callback) const
{
    TraceGames("LoadAchievements");
    Achievements achievements;
    // The list comes from the local map without asking the service, so it is empty until a load
    // has succeeded. The callback gets a copy, which later updates don't change.
    for (const auto& [id, achievement] : m_achievements)
        achievements.push_back(achievement);
    if (callback)
        World::Post([callback, achievements] { callback(achievements); });
}

void PlayGamesPlatform::LoadAchievementDescriptions(std::function<void(Achievements)> callback) const
{
    TraceGames("LoadAchievementDescriptions");
    LoadAchievements(std::move(callback));
}

PlayGamesAchievement* PlayGamesPlatform::FindAchievement(std::string_view id)
{
    TraceGames("FindAchievement {}", id);
    // The pointer lasts only until the next load replaces the map. Handlers of tasks therefore
    // keep the id and search again.
    const auto found = m_achievements.find(id);
    return found == m_achievements.end() ? nullptr : &found->second;
}

void PlayGamesPlatform::ReportProgress(const std::string& id, double progress, Done callback)
{
    TraceGames("ReportProgress {}, {}", id, progress);
    if (!IsAuthenticated())
        return RefuseWithoutAccount(callback);
    // Negative values fall in here as well and are treated as a request to reveal.
    if (progress < 0.000001) {
        Log::Info("Progress 0.00 interpreted as request to reveal.");
        return InternalRevealAchievement(id, std::move(callback));
    }

    const PlayGamesAchievement* achievement = FindAchievement(id);
    if (achievement) {
        Log::Info("Achievement is {}", achievement->mIsIncremental ? "INCREMENTAL" : "STANDARD");
        // Incremental achievements leave here, because their percentage has to be turned into
        // steps. What follows deals only in whole unlocks.
        if (achievement->mIsIncremental)
            return ReportSteps(*achievement, progress, std::move(callback));
    } else {
        Log::Warning("Unable to locate achievement {}", id);
        Log::Warning("As a quick fix, assuming it's standard.");
    }
    // A standard achievement has no partial progress: 99.9 sends nothing, while 100 or more
    // unlocks it.
    if (progress >= 100) {
        Log::Info("Progress {0} interpreted as UNLOCK.", progress);
        InternalUnlockAchievement(id, std::move(callback));
    } else {
        Log::Info("Progress {0} not enough to unlock non-incremental achievement.", progress);
    }
}

void PlayGamesPlatform::ReportSteps(const PlayGamesAchievement& achievement, double progress, Done callback)
{
    Log::Info("Current steps: {0}/{1}", achievement.mCurrentSteps, achievement.mTotalSteps);
    Log::Info("Progress {0} interpreted as incremental target (approximate).", progress);
    if (progress <= 1)
        Log::Warning("Progress {0} is less than or equal to 1.You might be trying to use values in the range of [0,1],"
                     "while values are expected to be within the range [0,100]."
                     "If you are using the latter, you can safely ignore this message.",
                     progress);

    // Halves go to the even neighbour.
    const double steps = std::nearbyint(progress / 100 * achievement.mTotalSteps);
    // Converting a double that int32 can't hold is undefined, so such a result, or one that isn't
    // a number, is replaced by the total.
    const bool fits = std::abs(steps) <= std::numeric_limits<int32_t>::max();
    const int32_t target = fits ? static_cast<int32_t>(steps) : achievement.mTotalSteps;
    // The service takes an increment, not a target. At 37.5 percent of 8 steps the target is 3;
    // with 1 step done, 2 are missing.
    const int64_t missing = int64_t{target} - achievement.mCurrentSteps;
    Log::Info("Target steps: {0}, cur steps: {1}", target, achievement.mCurrentSteps);
    Log::Info("Steps to increment: {0}", missing);
    // Progress never goes backwards: a target below the current steps isn't sent.
    if (missing >= 0)
        InternalIncrementAchievement(achievement.mId, static_cast<int32_t>(missing), std::move(callback));
}

void PlayGamesPlatform::InternalRevealAchievement(const std::string& id, Done callback)
{
    TraceGames("InternalRevealAchievement {}", id);
    const PlayGamesAchievement* achievement = FindAchievement(id);
    if (!achievement)
        return RefuseAchievement("InternalRevealAchievement: no achId", id, std::move(callback));
    // An achievement that is already visible counts as a success without a call to the service.
    if (!achievement->mHidden)
        return TellGamesOutcomeLater(std::move(callback), true);
    // The entry is searched again, since the map may have been replaced while the task ran.
    const auto reveal = [this, id](const JavaObject&) {
        if (PlayGamesAchievement* revealed = FindAchievement(id))
            revealed->mHidden = false;
    };
    RunTask("getAchievementsClient", "revealImmediate", {id}, reveal, std::move(callback));
}

void PlayGamesPlatform::InternalIncrementAchievement(const std::string& id, int32_t steps, Done callback)
{
    TraceGames("InternalIncrementAchievement {}, {}", id, steps);
    const PlayGamesAchievement* achievement = FindAchievement(id);
    if (!achievement)
        return RefuseAchievement("InternalIncrementAchievement: no achId", id, std::move(callback));
    if (!achievement->mIsIncremental)
        return RefuseAchievement("InternalIncrementAchievement: not incremental", id, std::move(callback));
    // The library takes only positive increments, and a negative one would also move the local
    // count back.
    if (steps < 0)
        return RefuseAchievement("InternalIncrementAchievement: negative steps", id, std::move(callback));
    const auto advance = [this, id, steps](const JavaObject& isComplete) {
        PlayGamesAchievement* advanced = FindAchievement(id);
        if (!advanced)
            return;
        // The sum is taken in 64 bits so that it can't overflow, and is then held between 0 and
        // the total: 8 steps plus 5 of 10 give 10. The inner max keeps the upper bound from
        // falling below the lower one, which std::clamp requires.
        const int64_t reached = int64_t{advanced->mCurrentSteps} + steps;
        advanced->mCurrentSteps =
            static_cast<int32_t>(std::clamp<int64_t>(reached, 0, std::max(advanced->mTotalSteps, 0)));
        // The task delivers a Java Boolean that tells whether this increment unlocked the
        // achievement. Combining with |= means that a completed one stays completed.
        advanced->mCompleted |= isComplete && CallJava<bool>(isComplete, "booleanValue");
    };
    RunTask("getAchievementsClient", "incrementImmediate", {id, steps}, advance, std::move(callback));
}

void PlayGamesPlatform::InternalUnlockAchievement(const std::string& id, Done callback)
{
    TraceGames("InternalUnlockAchievement {}", id);
    const PlayGamesAchievement* achievement = FindAchievement(id);
    // The id must be in the loaded map, even when ReportProgress has let an unknown one through as
    // standard.
    if (!achievement)
        return RefuseAchievement("InternalUnlockAchievement: no achId", id, std::move(callback));
    if (achievement->mCompleted)
        return TellGamesOutcomeLater(std::move(callback), true);
    const auto unlock = [this, id](const JavaObject&) {
        if (PlayGamesAchievement* unlocked = FindAchievement(id)) {
            unlocked->mCompleted = true;
            // For an incremental achievement, unlocking also fills the steps, so that later
            // targets add nothing. A standard one has 0 for both.
            unlocked->mCurrentSteps = unlocked->mTotalSteps;
        }
    };
    RunTask("getAchievementsClient", "unlockImmediate", {id}, unlock, std::move(callback));
}

// --- Scores and screens ---

void PlayGamesPlatform::ReportScore(int64_t score, const std::string& board, Done callback)
{
    TraceGames("ReportScore {}, {}", score, board);
    if (!IsAuthenticated())
        return RefuseWithoutAccount(callback);
    // Scores aren't kept locally, so there is nothing to apply when the task succeeds.
    RunTask(
        "getLeaderboardsClient", "submitScoreImmediate", {board, score}, [](const JavaObject&) {}, std::move(callback));
}

void PlayGamesPlatform::ShowScreen(std::string_view getter, std::string_view method, int32_t requestCode)
{
    // There is no callback to tell, so the refusal is only logged.
    if (!IsAuthenticated())
        return RefuseWithoutAccount({});
    // The library delivers the screen as an intent, which the activity then starts. The request
    // code comes back to the activity with the screen's result.
    OnTaskSuccess(CallJava<JavaObject>(GamesClient(getter), method), [requestCode](const JavaObject& intent) {
        java::CurrentActivity()->Call("startActivityForResult", {intent, requestCode});
    });
}

void PlayGamesPlatform::ShowAchievementsUI()
{
    TraceGames("ShowAchievementsUI");
    ShowScreen("getAchievementsClient", "getAchievementsIntent", RC_ACHIEVEMENT_UI);
}

void PlayGamesPlatform::ShowLeaderboardUI()
{
    TraceGames("ShowLeaderboardUI");
    ShowScreen("getLeaderboardsClient", "getAllLeaderboardsIntent", RC_LEADERBOARD_UI);
}

void PlayGamesPlatform::LoadFriends(const Done& callback)
{
    RefuseGamesOperation("LoadFriends");
    // Unlike the outcome of a task, this one is told before the function returns.
    TellGamesOutcome(callback, false);
}

void PlayGamesPlatform::LoadScores(const Done& callback)
{
    RefuseGamesOperation("LoadScores");
    TellGamesOutcome(callback, false);
}

void PlayGamesPlatform::LoadScores(const std::string&, const std::function<void(std::vector<int64_t>)>& callback)
{
    RefuseGamesOperation("LoadScores");
    // The caller gets an empty list at once, so code that waits for scores can carry on.
    if (callback)
        callback({});
}

void PlayGamesPlatform::LoadUsers(const std::vector<std::string>&,
                                  const std::function<void(std::vector<PlayGamesLocalUser>)>& callback)
{
    RefuseGamesOperation("LoadUsers");
    if (callback)
        callback({});
}

std::optional<PlayGamesAchievement> PlayGamesPlatform::CreateAchievement()
{
    RefuseGamesOperation("CreateAchievement");
    return std::nullopt;
}

JavaObject PlayGamesPlatform::CreateLeaderboard()
{
    RefuseGamesOperation("CreateLeaderboard");
    return nullptr;
}

bool PlayGamesPlatform::GetLoading(const JavaObject&)
{
    RefuseGamesOperation("GetLoading");
    return false;
}
} // namespace VelquorS::Support
