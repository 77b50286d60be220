#include "data/tables/battle/WinningLogTable.h"

#include "engine/math/Random.h"

namespace TableData {
const WinningLogProto* WinningLogTable::GetRandomPickDialog(int32_t characterIndex)
{
    const auto lines = FindAll([&](const Row& row) { return row.characterIndex == characterIndex; });
    return lines.empty() ? nullptr : lines[Random::Show.Range(0, static_cast<int32_t>(lines.size()))];
}
} // namespace TableData
