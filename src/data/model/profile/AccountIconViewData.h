#pragma once
#include "core/ids.h"
#include "core/ids/lobby.h"

#include <string>

// A profile icon or icon frame as the screens draw it. A default-constructed one fills up a grid.
class AccountIconViewData {
public:
    AccountIconViewData() = default;

    // An index that the table lacks looks like the default icon or frame.
    AccountIconViewData(AccountIconType type, int32_t index, int32_t no);

    bool IsEmpty = true;
    bool IsSelect = false;
    AccountIconType Type = AccountIconType::Icon;
    int32_t Index = 0;

    // The player's item number. Default icons and those of other players have 0.
    int32_t No = 0;

    std::string ThumbnailPath;

    // Only a frame has a background.
    std::string ThumbnailBgPath;

    std::string IconName;
    std::string FrameName;
};
