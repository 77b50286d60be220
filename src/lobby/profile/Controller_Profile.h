#pragma once
#include "app/scenes/ScreenController.h"
#include "core/ids/lobby.h"
#include "data/model/profile/BattleHistoryData.h"
#include "data/model/profile/ProfileData.h"
#include "net/web/WebCall.h"

#include <optional>

class CanvasView_Profile;
class RepFighterEditor;

namespace SceneLobby_Profile {
// Whose profile to show, and what to open once it has arrived.
struct ProfileParam : SceneParam {
    explicit ProfileParam(ProfileTabInfo tab = ProfileTabInfo::Summary, int64_t usn = 0) : Tab(tab), Usn(usn) {}

    bool IsMyProfile() const { return Usn == 0; }

    ProfileTabInfo Tab;

    // 0 stands for the local player.
    int64_t Usn;

    bool OpenRepFighter = false;
    bool OpenNickName = false;
    bool OpenIcon = false;
};
} // namespace SceneLobby_Profile

// The profile of the local player or of another: summary, battle history, seasons and the lobby's fighter.
class Controller_Profile : public ScreenController {
public:
    static constexpr int32_t PROFILE_HELPINDEX = 10001;

    // Without an argument the screen shows the local player's summary.
    bool Enter(const SceneParam* argument) override;

    void OpenUI() override;

private:
    // One page of the battles of a mode and season.
    struct HistoryQuery {
        int32_t modeIndex = 0;
        int32_t season = 0;
        int32_t page = 1;
    };

    void SendPlayerDetail();
    void ShowProfile(const TAV::Vyr::Api::Protocol::AccountDetailResponse& reply);
    void ShowUserData();
    void ShowAppliedFighter();
    void OnTabChosen(ProfileTabInfo tab);

    void OpenNickNamePopup();
    void OpenAccountIconSelectPopup();
    void OpenAccountTitleSelectPopup();

    void ChangeSeasonTab();
    void ChangeHistoryTab();
    void ChangeHistoryMode(int32_t modeIndex);
    void ChangeHistorySeason(int32_t season);
    void ChangeHistoryPage();
    void SendHistory(HistoryQuery query);
    void AddHistory(HistoryQuery query, std::vector<GameData::BattleHistoryData> battles);
    void ShowHistoryFilter(const HistoryQuery& query);

    SceneLobby_Profile::ProfileParam m_param;

    // Empty until the server has answered.
    std::optional<GameData::ProfileData> m_profile;

    int32_t CurrentSeason = 0;

    // The last page that has arrived, and the battles of all pages up to it.
    HistoryQuery m_shownHistory;
    std::vector<GameData::BattleHistoryData> m_history;
    bool HistoryLastPage = true;
    WebCall m_historyCall;

    Ref<CanvasView_Profile> m_view;
    Ref<RepFighterEditor> m_editor;
};
