#include "data/messages/CommonRecords.h"

#include "core/text/StringFormatter.h"

// --- Nothing calls these yet ---

std::optional<std::vector<int32_t>> api::RewardContents::rewardContentsValue() const
{
    return StringFormatter::StringToCommaIntArray(ContentsValue);
}
