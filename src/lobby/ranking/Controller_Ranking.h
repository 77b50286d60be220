#pragma once
#include "app/scenes/ScreenController.h"
#include "data/tables/Fwd.h"

class UIView_Ranking;
struct MmrRanking;

namespace GameData {
class RankingData;
}

namespace SceneLobby_Ranking {
// The list that the ranking screen starts with.
struct RankingParam : SceneParam {
    RankingParam(int32_t season, int32_t tierIndex) : Season(season), TierIndex(tierIndex) {}

    int32_t Season;
    int32_t TierIndex;
};
} // namespace SceneLobby_Ranking

// The players of one season and tier, best first.
class Controller_Ranking : public ScreenController {
public:
    static constexpr int32_t RANKING_HELPINDEX = 10006;
    static constexpr int32_t RANKING_HELPINDEX_ONESHOT = 301;

    // Without an argument the screen starts with the local player's season and tier.
    bool Enter(const SceneParam* argument) override;

    void OpenUI() override;

private:
    void OnChangeSeason(int32_t season);
    void OnChangeTier(int32_t tier);
    void OnChangeGrade(int32_t division);

    // Without a tier the list stays, and the tabs go back to it.
    void SendUserRanking(int32_t season, const TierProto* tier);

    void ParseUserRanking(MmrRanking ranking);
    void ShowChoice();
    void SendFavoriteFighter(const GameData::RankingData& player);

    // These describe the list that is shown. The tier is never null once Enter has succeeded.
    int32_t m_season = 0;
    const TierProto* m_tierInfo = nullptr;

    Ref<UIView_Ranking> m_view;
};
