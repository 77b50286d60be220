#pragma once
#include "core/ids.h"
#include "core/time/DateTime.h"

#include <string>

namespace GameData {
// One entry of the storage that the server keeps for the client, such as the layout of the controls.
struct StorageData {
    PlayerStorageType StorageType{};

    // The version of the format of Datas.
    int32_t Version = 0;

    std::string Datas;
    DateTime UpdateTime;
};
} // namespace GameData
