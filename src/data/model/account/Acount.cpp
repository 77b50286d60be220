#include "data/model/account/Acount.h"

#include "app/messages/MessageDispatcher.h"
#include "app/popups/Notice.h"
#include "core/ids/goods.h"
#include "core/ids/messages.h"
#include "core/ids/tables.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/account/AccountLevelingTable.h"
#include "data/tables/items/ItemTimeLimitTable.h"
#include "data/tables/system/ConfigTable.h"
#include "lobby/events/EventPageManager.h"

namespace DBData {
int32_t Acount::AccountLevel() const
{
    return TableData::AccountLevelingTable::GetAccountLevel(static_cast<float>(Exp));
}

int32_t Acount::UseTotalFatigue() const
{
    return FatigueData && EventPageManager::Instance()->IsBattlePassBenefit() ? FatigueData->TotalValue() : 0;
}

void Acount::InitializeFatigueData()
{
    FatigueData = std::make_shared<::FatigueData>(TableData::ConfigTable::AccountFatigueMax(), 0);
}

void Acount::SetSDK(std::string gameToken, int32_t os, std::string country, std::string region, std::string language)
{
    GameToken = std::move(gameToken);
    OS = os;
    Country = std::move(country);
    Region = std::move(region);
    Language = std::move(language);
}

void Acount::SetUserType(ProfileUserType userType)
{
    if (userType == UserType)
        return;
    UserType = userType;
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::ProfileUserTypeChanged);
}

// --- Nothing calls these yet ---

int32_t Acount::LimitFriendCount() const
{
    return TableData::AccountLevelingTable::GetLimitFriendCount(AccountLevel());
}

int32_t Acount::GetCurrency(GoodsType goodsType, int32_t itemIndex) const
{
    return MyInfo::Instance()->GetCurrency(goodsType, itemIndex);
}

bool Acount::GetNeedCurrency(GoodsType goodsType, int32_t needCurrency, int32_t itemIndex, bool isErrorPopup) const
{
    if (GetCurrency(goodsType, itemIndex) >= needCurrency)
        return true;
    if (isErrorPopup)
        NeedCurrencyErrorMessage(goodsType);
    return false;
}

void Acount::NeedCurrencyErrorMessage(GoodsType goodsType) const
{
    if (goodsType == GoodsType::Item)
        Notice("System.ClientCode.SystemWarning38.Name", 3);
}

std::vector<Goods> Acount::GetTimeLimitDrawsNearList() const
{
    const int32_t minutes =
        TableData::ConfigTable::GetInt(TableData_ConfigType::TimeLimitItemShowNoticePopupNoticeStartTime);
    std::vector<Goods> expiring;
    for (const ItemTimeLimitProto* row : TableData::ItemTimeLimitTable::GetItemTimeLimitNearList(minutes)) {
        const int32_t count = GetCurrency(row->goodsType, row->itemIndex);
        if (count <= 0)
            continue;
        Goods& goods = expiring.emplace_back();
        goods.m_goodsType = row->goodsType;
        goods.m_goodsIndex = row->itemIndex;
        goods.m_goodsCount = count;
    }
    return expiring;
}
} // namespace DBData
