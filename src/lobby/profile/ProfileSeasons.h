#pragma once
#include "app/ui/UIBase.h"
#include "data/messages/CommonRecords.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

class UIUnit_MiddleTierIcon;
class UIUnit_TierIcon;

// A season's card on the profile's summary.
class CanvasUnit_SeasonInfo : public UIBase {
public:
    void SetSeasonData(const std::optional<seasonInfo>& record);

private:
    Child<UIUnit_MiddleTierIcon> m_unitTierIcon;
    Child<Text> m_txtSeasonName;
    Child<Text> m_txtWinCount;
    Child<Text> m_txtWinRate;
    Child<Text> m_txtEmpty;
    FIELDS_OF(CanvasUnit_SeasonInfo, UIBase, m_unitTierIcon, m_txtSeasonName, m_txtWinCount, m_txtWinRate, m_txtEmpty)
};

// A season in the list of all seasons.
class UIUnit_SeasonInfo : public GridCell {
public:
    void UpdateContent(const seasonInfo& record);

private:
    Child<SceneObject> m_objSeasonEventMark;
    Child<UIUnit_TierIcon> m_unitTierIcon;
    Child<Text> m_txtSeasonName;
    Child<Text> m_txtMMR;
    Child<Text> m_txtTier;
    Child<Text> m_txtRecord;
    FIELDS_OF(UIUnit_SeasonInfo, GridCell, m_objSeasonEventMark, m_unitTierIcon, m_txtSeasonName, m_txtMMR, m_txtTier,
              m_txtRecord)
};

// The profile's page that lists all seasons.
class UIPage_ProfileSeason : public UIBase {
public:
    // The newest season comes first, and is marked as the current one.
    void SetSeasonList(std::vector<seasonInfo> seasons);

private:
    Child<ScrollGrid> m_seasonList;
    FIELDS_OF(UIPage_ProfileSeason, UIBase, m_seasonList)
};
