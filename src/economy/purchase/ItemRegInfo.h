#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace VYRIAP {
// Names the goods that are to be bought in the store.
struct ItemRegInfo {
    static constexpr std::string_view kItemRegShopIndex = "shopIndex";
    static constexpr std::string_view kItemRegShopGoodsIndex = "shopGoodsIndex";
    static constexpr std::string_view kItemRegItemId = "itemId";

    // Reads the query that a PC client has handed over. A pair without "=" is skipped, an index that is no number
    // stays 0, and of a repeated key the last value counts.
    static ItemRegInfo FromPCBillingData(std::string_view data);

    int32_t shopIndex = 0;
    int32_t shopGoodsIndex = 0;

    // The store's product.
    std::string itemId;
    std::string itemName;
};
} // namespace VYRIAP
