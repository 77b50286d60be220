#pragma once
#include "app/ui/UIBase.h"
#include "data/model/profile/RankingData.h"
#include "engine/base/Event.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

class ColorChanger;
class UIUnit_AccountIcon;
class UIUnit_AccountTitle;
class UIUnit_FighterSlot;
class UIUnit_MiddleTierIcon;
class UIUnit_TierIcon;
class WebCall;

// One player in the ranking.
class UIUnit_UserRankingInfo : public GridCell {
public:
    void UpdateContent(const GameData::RankingData* player);

private:
    void SetChangeRank(const GameData::RankingData& player);

    Child<Text> m_txtRank;

    // Colours the medal behind the rank. Entries 1 to 3 are those of the podium. Nobody else has a medal.
    Ref<ColorChanger> m_colorChanger;

    Child<SceneObject> m_imgRankBg;
    Child<Text> m_txtName;
    Child<Text> m_txtWinCount;
    Child<Text> m_txtMMR;
    Child<SceneObject> m_objNewRank;
    Child<SceneObject> m_objSelect;

    // Entry 0 colours a rise, and entry 1 anything else.
    Ref<ColorChanger> m_rankColorChanger;

    Child<Text> m_txtChangeRank;
    Child<Image> m_flipImage;
    Child<UIUnit_AccountTitle> m_unitAccountTitle;
    FIELDS_OF(UIUnit_UserRankingInfo, GridCell, m_txtRank, m_colorChanger, m_imgRankBg, m_txtName, m_txtWinCount,
              m_txtMMR, m_objNewRank, m_objSelect, m_rankColorChanger, m_txtChangeRank, m_flipImage, m_unitAccountTitle)
};

// The panel about the chosen player, from which the profile is reached.
class UIUnit_UserRankingDetailInfo : public UIBase {
public:
    // Shows the player with what the server has said about them.
    void SetData(const GameData::RankingData& player, const FavoriteFighterResponse& reply);

private:
    void OnClickDetail();

    int64_t m_usn = 0;

    Child<UIUnit_MiddleTierIcon> m_unitTierIcon;
    Child<UIUnit_AccountIcon> m_unitAccountIcon;
    Child<UIUnit_AccountTitle> m_unitAccountTitle;
    Child<Text> m_txtName;
    std::vector<Child<UIUnit_FighterSlot>> m_rawFighters = Parts<UIUnit_FighterSlot>(3);
    FIELDS_OF(UIUnit_UserRankingDetailInfo, UIBase, m_unitTierIcon, m_unitAccountIcon, m_unitAccountTitle, m_txtName,
              m_rawFighters)
    METHODS(UIUnit_UserRankingDetailInfo, OnClickDetail)
};

// The players of one tier and division, with the tabs that choose those.
class UIPage_UserRanking : public UIBase {
public:
    // The own row is pinned below the list, unless it is null or empty.
    void SetUserRankingList(std::vector<GameData::RankingData> players, const GameData::RankingData* own);

    // Until the server answers, nobody knows whether there are any.
    void ClearUserRankingList();

    // The list fades out if the call for another one takes long.
    void AwaitUserRankingList(const WebCall& call);

    // Marks the two tabs without raising their events.
    void UpdateTab(int32_t tier, int32_t division);

    void OpenDetailInfo(const GameData::RankingData& player, const FavoriteFighterResponse& reply);
    void HideDetailInfo();
    void OnCreated() override;

    Event<int32_t> tierChosen;
    Event<int32_t> divisionChosen;
    Event<const GameData::RankingData&> playerChosen;

private:
    // The heights of the list with and without the own row below it.
    static constexpr float MyRankingHeight = 550;
    static constexpr float NoneMyRankingHeight = 670;

    void SetMyRanking(const GameData::RankingData* own);
    void UpdateList();
    void OnClickSlot(int32_t entry);

    std::vector<GameData::RankingData> m_rankingDatas;

    Child<ScrollGrid> m_scrollView;
    Child<UIUnit_UserRankingDetailInfo> m_unitDetailInfo;
    Child<SceneObject> m_objEmpty;
    Child<SceneObject> m_objMyRaking;
    Child<UIUnit_UserRankingInfo> m_unitMyRanking;

    // The tiers rise from 1, and the divisions fall to 1.
    std::vector<Child<Toggle>> m_tabTier = Parts<Toggle>(5);
    std::vector<Child<Toggle>> m_tabDivision = Parts<Toggle>(5);
    std::vector<Child<UIUnit_TierIcon>> m_tabDivisionTierIcon = Parts<UIUnit_TierIcon>(5);
    FIELDS_OF(UIPage_UserRanking, UIBase, m_scrollView, m_unitDetailInfo, m_objEmpty, m_objMyRaking, m_unitMyRanking,
              m_tabTier, m_tabDivision, m_tabDivisionTierIcon)
    METHODS(UIPage_UserRanking, (OnClickSlot, m_scrollView))
};
