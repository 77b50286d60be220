#include "data/tables/events/ContentsUnlockTable.h"

namespace TableData {
bool ContentsUnlockTable::IsOpen(int32_t unlockIndex)
{
    const Row* row = unlockIndex == 0 ? nullptr : Find(unlockIndex);
    return !row || row->IsOpen();
}
} // namespace TableData
