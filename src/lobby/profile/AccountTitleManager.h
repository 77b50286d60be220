#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "engine/math/Math.h"
#include "net/web/messages/MessageFwd.h"

#include <span>

struct AccountTitleData;
struct AccountTitleFrameData;

// Keeps the titles and title frames that the account owns, and those that it shows.
class AccountTitleManager : public ComponentSingleton<AccountTitleManager> {
public:
    // Reads the list of title colours.
    void MakeTextColor();

    void UpdateAccountTitleList(std::span<const AccountTitleIndexInfo> titles, DataRefreshType refresh);
    void UpdateAccountTitleBGList(std::span<const AccountTitleBGIndexInfo> backgrounds, DataRefreshType refresh);
    void SetApplyData(const AccountTitleInfo& title);

    // Both are true until a server has reported the index as owned.
    bool IsFirstAcquireAccountTitle(int32_t index) const;
    bool IsFirstAcquireAccountTitleFrame(int32_t index) const;

    // Returns an entry of the list of title colours, or white when there is no such entry.
    Color GetColor(int32_t index) const;

    // Both return 0 while nothing is applied.
    int32_t ApplyTitleDataIndex() const;
    int32_t ApplyFrameDataIndex() const;

    // What the account shows. Title and frame are null until they are known.
    std::shared_ptr<AccountTitleData> ApplyTitleData;
    std::shared_ptr<AccountTitleFrameData> ApplyFrameData;
    int32_t ApplyColorIndex = 0;

    std::vector<std::shared_ptr<AccountTitleData>> OwnTitleDataList;
    std::vector<std::shared_ptr<AccountTitleFrameData>> OwnFrameDataList;

    FIELDS_OF(AccountTitleManager, Component)
};
