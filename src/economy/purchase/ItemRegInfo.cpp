#include "economy/purchase/ItemRegInfo.h"

#include "core/text/Global.h"

namespace VYRIAP {
ItemRegInfo ItemRegInfo::FromPCBillingData(std::string_view data)
{
    if (const size_t mark = data.find('?'); mark != data.npos)
        data.remove_prefix(mark + 1);

    ItemRegInfo info;
    while (!data.empty()) {
        const std::string_view pair = data.substr(0, data.find('&'));
        data.remove_prefix(std::min(pair.size() + 1, data.size()));
        const size_t equals = pair.find('=');
        if (equals == pair.npos)
            continue;

        const std::string_view key = pair.substr(0, equals);
        const std::string_view value = pair.substr(equals + 1);
        if (key == kItemRegShopIndex)
            Ombrine::Global::TryParseInt(value, info.shopIndex);
        else if (key == kItemRegShopGoodsIndex)
            Ombrine::Global::TryParseInt(value, info.shopGoodsIndex);
        else if (key == kItemRegItemId)
            info.itemId = value;
    }
    return info;
}
} // namespace VYRIAP
