#include "battle/combat/managers/InGameManager.h"
#include "core/ids/tables.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/system/ConfigTable.h"

#include <gtest/gtest.h>

using namespace TableData;

static void Configure(ConfigType key, std::string value1, std::string value2 = {})
{
    ConfigTable::SetRows({{.configIndex = static_cast<int32_t>(key), .value1 = value1, .value2 = value2}});
}

TEST(ConfigTable, AValueOfAnotherTypeGivesTheFallback)
{
    struct Case {
        const char* text;
        int32_t asInt;
        int64_t asLong;
        float asFloat;
    };

    const Case cases[] = {
        {" 12 ", 12, 12, 12},
        {"12.5", -1, -1, 12.5f},
        {"1,000.5", -1, -1, 1000.5f},
        {"5000000000", -1, 5000000000, 5e9f},
        {"", -1, -1, -1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        Configure(ConfigType::GuardValue, c.text, "7");
        EXPECT_EQ(ConfigTable::GetInt(ConfigType::GuardValue, -1), c.asInt);
        EXPECT_EQ(ConfigTable::GetLong(ConfigType::GuardValue, -1), c.asLong);
        EXPECT_EQ(ConfigTable::GetFloat(ConfigType::GuardValue, -1), c.asFloat);
        EXPECT_EQ(ConfigTable::GetInt2(ConfigType::GuardValue, -1), 7);
    }
    ConfigTable::DataPurge();
    EXPECT_EQ(ConfigTable::GetInt2(ConfigType::GuardValue, -1), -1) << "parsed values go with their rows";
}

TEST(ConfigTable, ARepeatedKeyLosesOnlyItsLaterRow)
{
    ConfigTable::SetRows({{.configIndex = 1303, .value1 = "1"},
                          {.configIndex = 1303, .value1 = "2"},
                          {.configIndex = 103, .value1 = "3"}});
    EXPECT_EQ(ConfigTable::GetInt(ConfigType::GuardValue), 1);
    EXPECT_EQ(ConfigTable::AccountMaxLevel(), 3);
}

TEST(ConfigTable, ReadsValuesThatAreLists)
{
    Configure(ConfigType::Temp_BlackFridayPresent, "3;10,5,5;x,5;20");
    EXPECT_EQ(ConfigTable::IsBlackFridayPresent(5), 20);
    EXPECT_EQ(ConfigTable::IsBlackFridayPresent(4), 0);

    const auto nicknamePrice = [](const char* goods) {
        Configure(ConfigType::NicknameChangeGoodsTypeIndex, goods);
        GoodsType type{};
        int32_t index = 0;
        int32_t amount = 0;
        ConfigTable::NicknameChangePrice(type, index, amount);
        return std::array{static_cast<int32_t>(type), index, amount};
    };
    EXPECT_EQ(nicknamePrice("2;10021"), (std::array{2, 10021, 100}));
    EXPECT_EQ(nicknamePrice("2"), (std::array{1, 10001, 100}));
}

TEST(ConfigTable, APriceBeyondAllDecimalsGivesTheDefault)
{
    Configure(ConfigType::BlackDiamondToUSD, "1e35");
    EXPECT_EQ(ConfigTable::BlackDia2USD().ToString(), "0.05");
}

TEST(GameInfoModeTable, TheModeOfTheBattlePicksTheColumn)
{
    constexpr auto key = GameInfoModeType::Stat_Max_PG;
    GameInfoModeTable::SetRows({{.gameinfoModeIndex = 5004, .modeSetting1 = "1", .modeSetting2 = "True"}});
    EXPECT_EQ(GameInfoModeTable::GetFloat(key, 9), 9) << "outside a match";
    EXPECT_EQ(GameInfoModeTable::GetString(key, "none"), "");
    EXPECT_EQ(GameInfoModeTable::GetString(GameInfoModeType::Guard_Push, "none"), "none");

    InGameManager::ModeType = ModeType::Multi_SingleMatch;
    EXPECT_EQ(GameInfoModeTable::GetFloat(key, 9), 1);
    EXPECT_FALSE(GameInfoModeTable::GetBool(key, false)) << "a number is no truth value";

    InGameManager::ModeType = ModeType::Multi_TeamMatch;
    EXPECT_TRUE(GameInfoModeTable::GetBool(key, false));
    EXPECT_EQ(GameInfoModeTable::GetInt(key, 9), 9);
}
