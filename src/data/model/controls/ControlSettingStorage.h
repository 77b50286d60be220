#pragma once
#include "data/model/controls/ControlSettingData.h"

#include <span>
#include <vector>

struct IControlSettingable;

namespace GameData {
struct StorageData;
}

// The player's layout of the on-screen controls. The server keeps its text, so that it follows the account from device
// to device.
class ControlSettingStorage {
public:
    // A stored text of any other version counts as no layout.
    static constexpr int32_t StorageVersion = 2;

    // Chooses the storage category ControlSetting_PC instead of ControlSetting.
    static constexpr bool UsePcStyle() { return false; }

    static ControlSettingStorage Create(std::span<const ControlSettingData> records);

    // Records where the controls are now.
    static ControlSettingStorage Create(std::span<IControlSettingable* const> controls);

    // Reads a stored text, whose version the caller has checked. A malformed text is logged and gives an empty layout,
    // as if none had been saved.
    static ControlSettingStorage Create(const GameData::StorageData& stored);

    // Returns the first record of the control, or the empty record when there is none.
    ControlSettingData Find(ControlSettingType type) const;

    // Counts one more change and returns the text to store. An empty layout gives an empty text and counts nothing.
    std::string Serialize();

    int32_t ChangeCount = 0;
    std::vector<ControlSettingData> DataList;

private:
    bool ReadText(std::string_view text);
};
