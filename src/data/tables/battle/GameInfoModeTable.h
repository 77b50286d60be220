#pragma once
#include "core/ids.h"
#include "data/tables/BaseTable.h"
#include "data/tables/SettingValue.h"
#include "data/tables/battle/GameinfoModeProto.h"

namespace TableData {
// Holds the settings of the fight, with one value for single matches and one for team matches. The getters follow the
// mode of the current battle; in any other mode every setting that has a row is the empty text, so the typed getters
// answer their fallback.
struct GameInfoModeTable : BaseTableList<GameInfoModeTable, GameinfoModeProto> {
    static std::string_view GetString(GameInfoModeType key, std::string_view fallback = {});

    static int32_t GetInt(GameInfoModeType key, int32_t fallback = 0) { return Parsed(key).asInt.value_or(fallback); }

    static int64_t GetLong(GameInfoModeType key, int64_t fallback = 0) { return Parsed(key).asLong.value_or(fallback); }

    static float GetFloat(GameInfoModeType key, float fallback = 0) { return Parsed(key).asFloat.value_or(fallback); }

    static double GetDouble(GameInfoModeType key, double fallback = 0)
    {
        return Parsed(key).asDouble.value_or(fallback);
    }

    static bool GetBool(GameInfoModeType key, bool fallback = false) { return Parsed(key).asBool.value_or(fallback); }

    void OnDataLoadFinished() override;

private:
    struct Values {
        SettingValue singleMatch;
        SettingValue teamMatch;
    };

    static const SettingValue& Parsed(GameInfoModeType key);

    // The values of each row, in the order of the rows.
    std::vector<Values> m_values;
};
} // namespace TableData
