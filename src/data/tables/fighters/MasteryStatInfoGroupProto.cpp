#include "data/tables/fighters/MasteryStatInfoGroupProto.h"

#include "core/text/Global.h"

namespace TAV::Table::Protocol {
Fixed64 MasteryStatInfoGroupProto::StatValue() const
{
    float value = 0;
    Ombrine::Global::TryParseFloat(statInfoCount, value);
    return value;
}
} // namespace TAV::Table::Protocol
