#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"
#include "data/model/account/AccountIconData.h"

#include <memory>
#include <span>
#include <unordered_set>
#include <vector>

struct profileIcon;
struct profileIconFrame;
struct profileInfo;

// Holds the profile icons and frames that the account owns.
class AccountIconManager : public Singleton<AccountIconManager> {
public:
    // With Update the list is all that the account owns; with Take it has just been received. An entry replaces an
    // owned one with the same item number.
    void UpdateData(std::span<const profileIcon> icons, DataRefreshType refresh);
    void UpdateData(std::span<const profileIconFrame> frames, DataRefreshType refresh);

    void SetApplyIcon(int32_t index, int32_t no);
    void SetApplyFrame(int32_t index, int32_t no);
    void SetApplyData(const profileInfo& profile);

    bool IsFirstAcquireAccountIcon(int32_t index) const { return !m_iconAcquireHistory.contains(index); }

    bool IsFirstAcquireAccountIconFrame(int32_t index) const { return !m_frameAcquireHistory.contains(index); }

    std::vector<std::shared_ptr<AccountIconData>> OwnIconDataList;
    std::vector<std::shared_ptr<AccountIconFrameData>> OwnFrameDataList;

    // Nothing reads these two: the screens show MyInfo::GetAccountIconInfo.
    std::shared_ptr<AccountIconData> ApplyIconData;
    std::shared_ptr<AccountIconFrameData> ApplyFrameData;

private:
    // The table indexes that have ever been owned or applied.
    std::unordered_set<int32_t> m_iconAcquireHistory;
    std::unordered_set<int32_t> m_frameAcquireHistory;
};
