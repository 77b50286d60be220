#pragma once
#include "data/messages/RankingMessages.h"

#include <functional>
#include <optional>

namespace GameData {
// One line of the season ranking. A line without a server record is empty, and all its values are 0.
class RankingData {
public:
    explicit RankingData(const std::optional<RankingInfo>& dbData)
        : IsEmpty(!dbData), m_dbData(dbData.value_or(RankingInfo{}))
    {}

    int32_t Season() const { return m_dbData.season; }

    int32_t TierIndex() const { return m_dbData.tierIndex; }

    int32_t Tier() const { return m_dbData.gradeTier; }

    int32_t Grade() const { return m_dbData.gradeDivision; }

    int32_t Rank() const { return m_dbData.rankNo; }

    // Is -1 for a newcomer, and 0 when the previous rank is unknown.
    int32_t prevRank() const { return m_dbData.previousRankNo; }

    int64_t Usn() const { return m_dbData.usn; }

    const std::string& Name() const { return m_dbData.nickName; }

    int32_t Mmr() const { return m_dbData.mmr; }

    int32_t PlayCount() const { return m_dbData.playCount; }

    int32_t WinCount() const { return m_dbData.winCount; }

    int32_t LoseCount() const { return m_dbData.loseCount; }

    int32_t AccountTitleIndex() const { return m_dbData.accountTitleIndex; }

    int32_t AccountTitleBGIndex() const { return m_dbData.accountTitleBGIndex; }

    int32_t AccountTitleColorBGIndex() const { return m_dbData.accountTitleColorIndex; }

    void SetSelect(bool isSelect) { IsSelect = isSelect; }

    // Nothing calls this yet.
    void SetAction(std::function<void(int64_t usn)> action) { onAction = std::move(action); }

    bool IsEmpty = true;
    bool IsSelect = false;

    // Nothing runs this yet. UIPage_UserRanking::playerChosen tells which line was tapped.
    std::function<void(int64_t usn)> onAction;

private:
    RankingInfo m_dbData;
};
} // namespace GameData
