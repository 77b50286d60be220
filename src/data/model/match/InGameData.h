#pragma once
#include "core/ids/account.h"
#include "data/model/match/InGameFighterData.h"

// The record of one round.
struct InGameRoundData {
    explicit InGameRoundData(int32_t round) : Round(round) {}

    void SetPlayTime(float seconds) { PlayTime = seconds; }

    // Releases and drops both fighter records.
    void Release();

    int32_t Round;      // from 1
    float PlayTime = 0; // seconds
    std::shared_ptr<InGameFighterData> MyFighterData;
    std::shared_ptr<InGameFighterData> OtherFighterData;
};

// The record of one match, round by round.
class InGameData {
public:
    explicit InGameData(bool isPracticeMode) : IsPracticeMode(isPracticeMode) {}

    int32_t Count() const { return static_cast<int32_t>(RoundDataList.size()); }

    // Returns the last round, or null. The pointer is valid until the next round is added.
    InGameRoundData* CurrentRoundData() { return RoundDataList.empty() ? nullptr : &RoundDataList.back(); }

    // Does nothing after Release.
    void AddRoundData(InGameRoundData data);

    // Sets the play time of the current round, if there is one.
    void SetPlayTime(float seconds);

    void SetResult(eGameResult result) { Result = result; }

    // Drops all rounds and closes the record.
    void Release();

    std::vector<InGameRoundData> RoundDataList;
    bool IsPracticeMode;

    // None until the match has ended.
    eGameResult Result = eGameResult::None;

private:
    bool m_isReleased = false;
};
