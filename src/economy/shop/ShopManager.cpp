#include "economy/shop/ShopManager.h"

#include "core/diagnostics/NotBuilt.h"

int32_t ShopManager::BuyCount(int32_t, int32_t) const
{
    return NotBuilt("ShopManager::BuyCount", 0);
}

ShopManager::ScheduleStatus ShopManager::GetRedDiaSchedule(DateTime&, DateTime&, DateTime&)
{
    return NotBuilt("ShopManager::GetRedDiaSchedule", ScheduleStatus::Closed);
}

std::string ShopManager::PriceByType(const ShopGoodsProto&)
{
    return NotBuilt("ShopManager::PriceByType", std::string());
}
