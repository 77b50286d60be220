#include "core/ids/fighters.h"
#include "data/model/fighters/ActorSoundData.h"
#include "data/tables/fighters/CharacterEventTable.h"
#include "data/tables/fighters/CharacterGrowthTable.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/fighters/CharacterRevisionTable.h"
#include "data/tables/fighters/VoiceProto.h"

#include <gtest/gtest.h>

using namespace TableData;

TEST(CharacterRevisionTable, FallsBackToTheNearestRevisionBelow)
{
    CharacterRevisionTable::SetRows({
        {.characterRevisionIndex = 1, .characterIndex = 5, .revision = 7, .characterTemplate = "Fighters/New/Ash"},
        {.characterRevisionIndex = 2, .characterIndex = 5, .revision = 3, .characterTemplate = "Fighters/Old/Ash"},
        {.characterRevisionIndex = 3, .characterIndex = 5, .revision = 3},
        {.characterRevisionIndex = 4, .characterIndex = 5, .revision = 1},
        {.characterRevisionIndex = 5, .characterIndex = 6, .revision = 4},
    });
    const std::pair<int32_t, int32_t> rowOfRevision[] = {{0, 4}, {2, 4}, {3, 2}, {5, 3}, {7, 1}, {INT32_MAX, 1}};
    for (const auto& [revision, row] : rowOfRevision)
        EXPECT_EQ(CharacterRevisionTable::GetData(5, revision)->index(), row) << revision;
    EXPECT_EQ(CharacterRevisionTable::FindTemplateFullPath(5, 3), "Fighters/Old/Ash");
    EXPECT_EQ(CharacterRevisionTable::FindTemplateBundleName(5, 3), "Fighters/New");
    EXPECT_EQ(CharacterRevisionTable::FindTemplateBundleName(9, 3), "");
}

TEST(CharacterGrowthTable, FindsTheRowAtOrBeforeALevel)
{
    const auto row = [](int32_t index, int32_t group, int32_t level) {
        return CharacterGrowthProto{.characterGrowthIndex = index, .characterGrowthGroup = group, .level = level};
    };
    CharacterGrowthTable::SetRows({row(1, 2, 10), row(2, 1, 20), row(3, 2, 1), row(4, 1, 1), row(5, 1, 10)});
    const std::array<int32_t, 3> cases[] = {{1, 15, 5}, {2, 0, 2}, {1, 0, 0}, {3, 5, 1}, {2, 1, 3}};
    for (const auto& [group, level, index] : cases)
        EXPECT_EQ(CharacterGrowthTable::GetCharacterGrowth(group, level), CharacterGrowthTable::Find(index))
            << group << " " << level;
}

TEST(CharacterGrowthTable, RatesHaveTheSameBitsOnEveryClient)
{
    const CharacterGrowthProto row{.criRate = 500, .criDmgRate = 1500};
    EXPECT_EQ(row.GetBaseStats(BattleStat::CriRateV).RawValue(), 214748000);
    EXPECT_EQ(row.GetBaseStats(BattleStat::CriDmgRateV).RawValue(), int64_t{1500} * 4294967);
}

TEST(CharacterEventTable, GroupsOfOneSetShareEvents)
{
    using enum CharacterEventType;
    CharacterEventTable::SetRows({
        {.characterEventIndex = 1,
         .characterEventGroupIndex = 2,
         .characterEventType = Ko,
         .characterEventSetIndex = 8},
        {.characterEventIndex = 2,
         .characterEventGroupIndex = 1,
         .characterEventType = Ko,
         .characterEventSetIndex = 7},
        {.characterEventIndex = 3,
         .characterEventGroupIndex = 1000,
         .characterEventType = Fight,
         .characterEventSetIndex = 7},
    });
    EXPECT_EQ(CharacterEventTable::FindByGroupIndex(1000, Ko), CharacterEventTable::Find(2));
    EXPECT_EQ(CharacterEventTable::FindByGroupIndex(2, Fight), nullptr);
    EXPECT_EQ(CharacterEventTable::FindByGroupIndex(5, Ko), nullptr);
}

TEST(Voices, NeedAPathAndAChance)
{
    const CharacterProto fighter{
        .damageVoice01 = "a", .damageVoice02 = "{0}/b", .damageVoiceRate02 = 2500, .damageVoiceRate03 = 1};
    const auto voices = fighter.DamageVoices();
    ASSERT_EQ(voices.size(), 1u);
    EXPECT_EQ(voices[0].Voice, "global/b");
    EXPECT_EQ(voices[0].Rate, 2500);
}

TEST(Voices, AffectionChangesEveryFiveLevels)
{
    const VoiceProto row{.outGameVoiceAffectionLevelup01 = "1",
                         .outGameVoiceAffectionLevelup02 = "2",
                         .outGameVoiceAffectionLevelup04 = "4"};
    const std::pair<int32_t, const char*> cases[] = {{-5, "2"}, {0, "1"}, {5, "1"}, {6, "2"}, {20, "4"}, {21, "1"}};
    for (const auto& [level, voice] : cases)
        EXPECT_EQ(row.AffectionVoice(level), voice) << level;
}
