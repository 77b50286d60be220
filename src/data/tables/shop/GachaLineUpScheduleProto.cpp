#include "data/tables/shop/GachaLineUpScheduleProto.h"

#include "core/text/StringExts.h"
#include "core/time/DateTimeExts.h"

namespace TAV::Table::Protocol {
DateTime GachaLineUpScheduleProto::OpenTime() const
{
    return DateTimeExts::ToDateTime(useOpenTime);
}

DateTime GachaLineUpScheduleProto::CloseTime() const
{
    return DateTimeExts::ToDateTime(useCloseTime);
}

bool GachaLineUpScheduleProto::IsOpen() const
{
    return DateTimeExts::IsInServerTime(OpenTime(), CloseTime());
}

std::vector<int32_t> GachaLineUpScheduleProto::GoodsGroupList() const
{
    return StringExts::SplitToIntList(gachaNormalGoodsGroupIndex, ",");
}
} // namespace TAV::Table::Protocol
