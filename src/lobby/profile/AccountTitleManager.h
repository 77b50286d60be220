#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "engine/math/Math.h"

struct AccountTitleData;
struct AccountTitleFrameData;

// Keeps the titles and title frames that the account owns, and those that it shows.
class AccountTitleManager : public ComponentSingleton<AccountTitleManager> {
public:
    // Both are true until a server has reported the index as owned.
    bool IsFirstAcquireAccountTitle(int32_t index) const;
    bool IsFirstAcquireAccountTitleFrame(int32_t index) const;

    // Returns an entry of the list of title colours, or white when there is no such entry.
    Color GetColor(int32_t index) const;

    std::vector<std::shared_ptr<AccountTitleData>> OwnTitleDataList;
    std::vector<std::shared_ptr<AccountTitleFrameData>> OwnFrameDataList;

    FIELDS_OF(AccountTitleManager, Component)
};
