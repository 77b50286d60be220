#include "lobby/ranking/Controller_Ranking.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/PopupBase.h"
#include "core/ids/scenes.h"
#include "data/tables/battle/TierTable.h"
#include "economy/seasons/SeasonManager.h"
#include "lobby/ranking/UIPage_UserRanking.h"
#include "lobby/ranking/UIView_Ranking.h"
#include "net/NetworkManager.h"
#include "net/web/calls/MmrRanking.h"
#include "net/web/calls/RecordCalls.h"

static int32_t RunningSeasonNo()
{
    return SeasonManager::Season() ? SeasonManager::Season()->SeasonNo : 0;
}

bool Controller_Ranking::Enter(const SceneParam* argument)
{
    const SceneLobby_Ranking::RankingParam own(RunningSeasonNo(),
                                               SeasonManager::SeasonInfo() ? SeasonManager::SeasonInfo()->Tier : 0);
    const auto* again = dynamic_cast<const SceneLobby_Ranking::RankingParam*>(argument);
    const SceneLobby_Ranking::RankingParam& start = again ? *again : own;
    m_season = start.Season;
    m_tierInfo = TableData::TierTable::Find(start.TierIndex);
    if (!m_tierInfo)
        m_tierInfo = TableData::TierTable::TryGetAt(0);
    return m_tierInfo != nullptr;
}

void Controller_Ranking::OpenUI()
{
    m_view = OpenView<UIView_Ranking>();
    if (!m_view)
        return;
    m_view->onChangeSeason.Add(this, [this](int32_t season) { OnChangeSeason(season); });
    UIPage_UserRanking& page = *m_view->m_pageUserRanking;
    page.tierChosen.Add(this, [this](int32_t tier) { OnChangeTier(tier); });
    page.divisionChosen.Add(this, [this](int32_t division) { OnChangeGrade(division); });
    page.playerChosen.Add(this, [this](const GameData::RankingData& player) { SendFavoriteFighter(player); });
    m_view->InitSeasonList(RunningSeasonNo());
    ShowChoice();
    SendUserRanking(m_season, m_tierInfo);
}

void Controller_Ranking::OnChangeSeason(int32_t season)
{
    SendUserRanking(season, m_tierInfo);
}

void Controller_Ranking::OnChangeTier(int32_t tier)
{
    const TierProto* row = TableData::TierTable::GetTierTable(tier, m_tierInfo->gradeDivision);

    // The lowest division of a tier stands in for one that it lacks.
    if (!row)
        row = TableData::TierTable::Find([tier](const TierProto& each) { return each.gradeTier == tier; });
    SendUserRanking(m_season, row);
}

void Controller_Ranking::OnChangeGrade(int32_t division)
{
    SendUserRanking(m_season, TableData::TierTable::GetTierTable(m_tierInfo->gradeTier, division));
}

void Controller_Ranking::SendUserRanking(int32_t season, const TierProto* tier)
{
    if (!tier)
        return ShowChoice();

    // A player who comes back to this screen finds the same season and tier.
    SceneManager::ChangeParam(SceneType::Lobby_Ranking,
                              std::make_shared<SceneLobby_Ranking::RankingParam>(season, tier->tierIndex));
    UIPage_UserRanking& page = *m_view->m_pageUserRanking;
    page.HideDetailInfo();
    page.UpdateTab(tier->gradeTier, tier->gradeDivision);
    const auto show = [this, season, tier](MmrRanking ranking) {
        m_season = season;
        m_tierInfo = tier;
        ParseUserRanking(std::move(ranking));
    };
    page.AwaitUserRankingList(NetworkManager::WEB<RecordCalls>()
                                  ->SendMmrRanking(season, tier->tierIndex, /*page=*/1, {this, show})
                                  .OnRefused({this, [this](int32_t) { ShowChoice(); }}));
}

// The own row is shown in every division of the own tier.
void Controller_Ranking::ParseUserRanking(MmrRanking ranking)
{
    ShowChoice();
    const bool isOwnTier = ranking.own.Tier() == m_tierInfo->gradeTier;
    m_view->m_pageUserRanking->SetUserRankingList(std::move(ranking.players), isOwnTier ? &ranking.own : nullptr);
}

void Controller_Ranking::ShowChoice()
{
    m_view->SelectSeason(m_season);
    m_view->m_pageUserRanking->UpdateTab(m_tierInfo->gradeTier, m_tierInfo->gradeDivision);
}

void Controller_Ranking::SendFavoriteFighter(const GameData::RankingData& player)
{
    const auto show = [this, player](const FavoriteFighterResponse& reply) {
        m_view->m_pageUserRanking->OpenDetailInfo(player, reply);
    };
    NetworkManager::WEB<RecordCalls>()->SendFavoriteFighter(player.Season(), player.Usn(), player.TierIndex(),
                                                            {this, show});
}
