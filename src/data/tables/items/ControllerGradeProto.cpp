#include "data/tables/items/ControllerGradeProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string ControllerGradeProto::Name() const
{
    return FormatTag(gradeName);
}

std::array<int32_t, 4> ControllerGradeProto::socketOpenLevel() const
{
    return {socket01OpenLv, socket02OpenLv, socket03OpenLv, socket04OpenLv};
}

std::array<int32_t, 4> ControllerGradeProto::socketOpenCurrencyIndex() const
{
    return {socket01OpenCurrencyIndex, socket02OpenCurrencyIndex, socket03OpenCurrencyIndex, socket04OpenCurrencyIndex};
}

std::array<int32_t, 4> ControllerGradeProto::socketOpenCurrencyValue() const
{
    return {socket01OpenCurrencyValue, socket02OpenCurrencyValue, socket03OpenCurrencyValue, socket04OpenCurrencyValue};
}
} // namespace TAV::Table::Protocol
