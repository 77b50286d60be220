#pragma once
#include "platform/games/Social.h"
#include "unused/platform/PlayGamesAchievement.h"

#include <optional>

namespace VelquorS::Support {
// Sign-in, achievements and leaderboards of the phone's games service. Nothing in the client activates it.
//
// Use it on the main thread. What the service answers is handled there too, in a later frame; a refusal because nobody
// is signed in comes at once. Every callback may be empty.
class PlayGamesPlatform : public ISocialPlatform {
public:
    using DoneWithMessage = std::function<void(bool succeeded, std::string message)>;
    using Achievements = std::vector<PlayGamesAchievement>;

    // Is empty while nobody is signed in.
    struct PlayGamesLocalUser {
        bool authenticated() const { return Instance().IsAuthenticated(); }

        void Authenticate(DoneWithMessage callback) const;
        void LoadFriends(const Done& callback) const;

        // The service tells none of these. The first two log an error and are empty.
        std::vector<PlayGamesLocalUser> friends() const;
        Texture* image() const;

        bool underage() const { return true; }

        bool isFriend() const { return true; }

        int32_t state() const { return 0; }

        std::string m_id;
        std::string m_userName;
    };

    // The request codes of the service's two screens.
    static constexpr int32_t RC_ACHIEVEMENT_UI = 9003;
    static constexpr int32_t RC_LEADERBOARD_UI = 9004;

    static PlayGamesPlatform& Instance();

    static void Activate() { Social::Active = &Instance(); }

    const PlayGamesLocalUser& localUser() const { return m_user; }

    std::string LocalUserName() const override { return m_user.m_userName; }

    // Takes the account that signed in last, and loads its achievements.
    void Authenticate(DoneWithMessage callback);

    // Without a callback, these two only tell the service.
    void SilentSignIn(Done callback);
    void SignOut(Done callback);

    void ExternalSignOut();

    // Also signs out when the activity says that the player has disconnected.
    bool IsAuthenticated();

    // `progress` is in percent, and 0 reveals a hidden achievement. When it changes nothing, because it is too little
    // to unlock or less than what was reached, the callback never runs.
    void ReportProgress(const std::string& id, double progress, Done callback) override;

    void ReportScore(int64_t score, const std::string& board, Done callback) override;
    void ShowAchievementsUI();
    void ShowLeaderboardUI();

    // These hand over the achievements of the last load, which are none before the first.
    void LoadAchievements(std::function<void(Achievements)> callback) const;
    void LoadAchievementDescriptions(std::function<void(Achievements)> callback) const;

    // The service offers none of these here: each logs an error and answers false, or nothing, at once.
    static void LoadFriends(const Done& callback);
    static void LoadScores(const Done& callback);
    static void LoadScores(const std::string& leaderboardId, const std::function<void(std::vector<int64_t>)>& callback);
    static void LoadUsers(const std::vector<std::string>& userIds,
                          const std::function<void(std::vector<PlayGamesLocalUser>)>& callback);
    static std::optional<PlayGamesAchievement> CreateAchievement();
    static JavaObject CreateLeaderboard();
    static bool GetLoading(const JavaObject& board);

    // Lets go of the Java objects.
    void Dispose();

private:
    using Succeeded = std::function<void(const JavaObject& result)>;

    JavaObject SignInClient();
    JavaObject GamesClient(std::string_view getter) const;
    void SetSignedInAccount(JavaObject account);
    void TryRefreshSignedInAccount(JavaObject account, DoneWithMessage callback);
    void InternalLoadAchievements(bool forceReload, Done callback);
    void InternalRevealAchievement(const std::string& id, Done callback);
    void InternalIncrementAchievement(const std::string& id, int32_t steps, Done callback);
    void InternalUnlockAchievement(const std::string& id, Done callback);
    void ReportSteps(const PlayGamesAchievement& achievement, double progress, Done callback);
    PlayGamesAchievement* FindAchievement(std::string_view id);
    void ShowScreen(std::string_view getter, std::string_view method, int32_t requestCode);

    // Calls a client's method on the phone's UI thread, and listens to the task that it returns.
    void RunTask(std::string getter, std::string method, java::Arguments arguments, Succeeded apply, Done callback);

    PlayGamesLocalUser m_user;
    JavaObject m_signInClient;
    JavaObject m_lastSignedInAccount;
    std::map<std::string, PlayGamesAchievement, std::less<>> m_achievements;
};
} // namespace VelquorS::Support
