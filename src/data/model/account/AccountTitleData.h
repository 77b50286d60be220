#pragma once
#include "data/tables/Fwd.h"

#include <cstdint>
#include <string>

// A title that a player owns or shows, with the server's item number. Without a row it is the empty title.
struct AccountTitleData {
    // Returns -1 for the empty title.
    int32_t Index() const;
    std::string Title() const;

    bool IsEmpty() const { return !TableData; }

    const AccountTitleProto* TableData = nullptr;
    int32_t No = 0;
};

// The picture behind a title, with the server's item number. Without a row there is no picture.
struct AccountTitleFrameData {
    // Returns -1 without a row.
    int32_t Index() const;

    // Returns the name of the picture.
    std::string Frame() const;

    bool IsEmpty() const { return !TableData; }

    const AccountTitleBGProto* TableData = nullptr;
    int32_t No = 0;
};
