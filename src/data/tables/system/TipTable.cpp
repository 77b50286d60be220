#include "data/tables/system/TipTable.h"

#include "core/text/StringFormatter.h"
#include "engine/math/Random.h"

namespace TableData {
std::string TipTable::GetRandomTipText()
{
    const Row* tip = TryGetAt(Random::Show.Range(0, static_cast<int32_t>(Iter().size())));
    return tip ? FormatTag(tip->tipText) : "";
}
} // namespace TableData
