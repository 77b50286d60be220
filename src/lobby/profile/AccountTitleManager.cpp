#include "lobby/profile/AccountTitleManager.h"

#include "core/diagnostics/NotBuilt.h"
#include "data/model/account/AccountTitleData.h"

REGISTER(AccountTitleManager);

bool AccountTitleManager::IsFirstAcquireAccountTitle(int32_t) const
{
    return NotBuilt("AccountTitleManager::IsFirstAcquireAccountTitle", true);
}

bool AccountTitleManager::IsFirstAcquireAccountTitleFrame(int32_t) const
{
    return NotBuilt("AccountTitleManager::IsFirstAcquireAccountTitleFrame", true);
}

Color AccountTitleManager::GetColor(int32_t) const
{
    return NotBuilt("AccountTitleManager::GetColor", Color());
}

int32_t AccountTitleManager::ApplyTitleDataIndex() const
{
    return ApplyTitleData ? ApplyTitleData->Index() : 0;
}

int32_t AccountTitleManager::ApplyFrameDataIndex() const
{
    return ApplyFrameData ? ApplyFrameData->Index() : 0;
}

void AccountTitleManager::UpdateAccountTitleList(std::span<const AccountTitleIndexInfo>, DataRefreshType)
{
    return NotBuilt("AccountTitleManager::UpdateAccountTitleList");
}

void AccountTitleManager::UpdateAccountTitleBGList(std::span<const AccountTitleBGIndexInfo>, DataRefreshType)
{
    return NotBuilt("AccountTitleManager::UpdateAccountTitleBGList");
}

void AccountTitleManager::SetApplyData(const AccountTitleInfo&)
{
    return NotBuilt("AccountTitleManager::SetApplyData");
}

void AccountTitleManager::MakeTextColor()
{
    return NotBuilt("AccountTitleManager::MakeTextColor");
}
