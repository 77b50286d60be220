#include "economy/inventory/AccountIconManager.h"

#include "core/ids/net.h"
#include "data/messages/CommonRecords.h"

namespace {
// Only a new item number counts as an acquisition.
template <class Data>
void TakeOwnedIcon(std::vector<std::shared_ptr<Data>>& owned, std::unordered_set<int32_t>& history, int32_t index,
                   int32_t itemNo)
{
    auto taken = std::make_shared<Data>(index, itemNo);
    const auto same = std::ranges::find(owned, itemNo, &Data::No);
    if (same != owned.end()) {
        *same = std::move(taken);
        return;
    }
    owned.push_back(std::move(taken));
    history.insert(index);
}
} // namespace

void AccountIconManager::UpdateData(std::span<const profileIcon> icons, DataRefreshType refresh)
{
    if (refresh == DataRefreshType::Update)
        OwnIconDataList.clear();
    for (const profileIcon& icon : icons)
        TakeOwnedIcon(OwnIconDataList, m_iconAcquireHistory, icon.iconIndex, icon.itemNo);
}

void AccountIconManager::UpdateData(std::span<const profileIconFrame> frames, DataRefreshType refresh)
{
    if (refresh == DataRefreshType::Update)
        OwnFrameDataList.clear();
    for (const profileIconFrame& frame : frames)
        TakeOwnedIcon(OwnFrameDataList, m_frameAcquireHistory, frame.iconFrameIndex, frame.itemNo);
}

void AccountIconManager::SetApplyIcon(int32_t index, int32_t no)
{
    ApplyIconData = std::make_shared<AccountIconData>(index, no);
    m_iconAcquireHistory.insert(index);
}

void AccountIconManager::SetApplyFrame(int32_t index, int32_t no)
{
    ApplyFrameData = std::make_shared<AccountIconFrameData>(index, no);
    m_frameAcquireHistory.insert(index);
}

void AccountIconManager::SetApplyData(const profileInfo& profile)
{
    SetApplyIcon(profile.iconIndex, profile.iconItemNo);
    SetApplyFrame(profile.iconFrameIndex, profile.iconFrameItemNo);
}
