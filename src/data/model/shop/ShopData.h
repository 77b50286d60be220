#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "core/time/DateTimeExts.h"

#include <string>

namespace CorvaneShop {
using GoodsListType = CorvaneShop_GoodsListType;

// One tab of the shop.
struct ShopData {
    void SetName(std::string name) { Name = std::move(name); }

    // Nothing calls these yet.
    void SetIndex(int32_t index) { Index = index; }

    void SetGoodsListType(CorvaneShop::GoodsListType type) { GoodsListType = type; }

    void SetRefreshTime(DateTime time) { RefreshTime = time; }

    int32_t Index = 0;
    CorvaneShop::GoodsListType GoodsListType{};
    std::string Name;

    // The tab is locked until this time. An open tab has the zero time.
    DateTime RefreshTime = DateTimeExts::kZeroTime;
};
} // namespace CorvaneShop
