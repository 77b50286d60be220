#include "data/tables/shop/ShopProto.h"

#include "core/ids/goods.h"
#include "core/text/StringFormatter.h"
#include "data/tables/shop/SaleWindow.h"
#include "data/tables/system/InvisibleTable.h"

namespace TAV::Table::Protocol {
std::string ShopProto::Name() const
{
    return StringFormatter::ByTag(shopName);
}

CorvaneShop_GoodsListType ShopProto::GoodsListType() const
{
    const bool isKnown = shopInterfaceType >= CorvaneShop_GoodsListType::SINGLE &&
                         shopInterfaceType <= CorvaneShop_GoodsListType::POPUP_STORE;
    return isKnown ? shopInterfaceType : CorvaneShop_GoodsListType::MULTIPLE;
}

bool ShopProto::CheckSchedule() const
{
    return IsInSaleWindow(useShopOpenTime, useShopCloseTime);
}

bool ShopProto::IsOpen() const
{
    if (TableData::InvisibleTable::IsInvisibleShop(shopIndex))
        return false;
    return ordinaryShopCehck == 1 || CheckSchedule();
}
} // namespace TAV::Table::Protocol
