// Checks the data set itself: what its files name must exist.
#include "battle/ui/hud/UIUnit_PowerGauge.h"
#include "builder/content/Draft.h"
#include "builder/content/Pictures.h"
#include "builder/content/RowStream.h"
#include "builder/content/Steps.h"
#include "builder/tables/Records.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/text/StringDefine.h"
#include "data/tables/fighters/CharacterSkillSetTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/fighters/SkillTable.h"

#include <gtest/gtest.h>

namespace {
template <class Table>
void FillFromDraft(const builder::Draft& draft, const std::string& name)
{
    std::string stream;
    for (const builder::Draft::Row& row : draft.tables.at(name)) {
        typename Table::Row record;
        ASSERT_TRUE(ReadJson(record, row.columns));
        builder::AppendRow(stream, record);
    }
    Table::Raw().DeserializeProtobuf(stream);
}

// The client shows a missing text as an empty one and plays a missing sound as silence, so nothing else would tell.
TEST(ContentData, RowsNameOnlyTextsAndAssetsThatExist)
{
    const builder::Draft draft = builder::ReadContent("content");
    for (const auto& [table, rows] : draft.tables) {
        for (const builder::Draft::Row& row : rows) {
            for (const Json& column : row.columns) {
                const std::string text = column.is_string() ? column.get<std::string>() : "";
                const bool isTag = text.starts_with("Game.") || text.ends_with(".Name");
                EXPECT_TRUE(!isTag || draft.gameTexts.contains(text)) << row.origin << ": there is no text " << text;
                const bool isAsset = text.starts_with("Prefabs/SND/") || text.starts_with("Prefabs/UI_Data/");
                const bool isPattern = text.find("{0}") != std::string::npos;
                EXPECT_TRUE(!isAsset || isPattern || draft.FindAsset(text))
                    << row.origin << ": there is no " << text
                    << (text.starts_with(builder::pictures::Folder) ? ". Have you run content/draw-pictures?" : "");
            }
        }
    }
}

TEST(ContentData, EveryTierHasItsSounds)
{
    const builder::Draft draft = builder::ReadContent("content");
    for (int32_t tier = 0; tier <= static_cast<int32_t>(AccountTierGrade::Diamond); ++tier) {
        const auto grade = static_cast<AccountTierGrade>(tier);
        for (const std::string& sound :
             {StringDefine::GetTierSeasonOverFxSoundPath(grade), StringDefine::GetTierSeasonOverJingleSoundPath(grade),
              StringDefine::GetTierChangeFxSoundPath(grade)})
            EXPECT_TRUE(sound.empty() || draft.FindAsset(sound)) << sound;
    }
}

// A fight pools what its effects show by the template's name, so one of two namesakes would show the other's looks.
TEST(ContentData, NoTwoTemplatesOfAFightShareAName)
{
    const builder::Draft draft = builder::ReadContent("content");
    std::map<std::string, std::string> paths;
    for (const builder::Draft::Asset& asset : draft.assets | std::views::values) {
        const std::string& path = asset.path;
        const bool isOfFight = path.starts_with("Prefabs/Effect/") || path.starts_with("Prefabs/Character/");
        if (!isOfFight || !(asset.json.contains("components") || asset.json.contains("children")))
            continue;
        const auto [namesake, isNew] = paths.emplace(path.substr(path.rfind('/') + 1), path);
        EXPECT_TRUE(isNew) << path << " and " << namesake->second;
    }
    EXPECT_GT(paths.size(), 50u);
}

TEST(ContentData, EverySlotOfEveryFighterHasASkillOfItsKind)
{
    using namespace TableData;

    const builder::Draft draft = builder::ReadContent("content");
    FillFromDraft<SkillTable>(draft, "SkillTable");
    FillFromDraft<CharacterSkillSetTable>(draft, "CharacterSkillSetTable");
    const std::pair<SkillSlotType, ActiveSkillType> slots[] = {
        {SkillSlotType::ActiveSkill_1, ActiveSkillType::Normal},
        {SkillSlotType::ActiveSkill_2, ActiveSkillType::Normal},
        {SkillSlotType::ActiveSkill_3, ActiveSkillType::Normal},
        {SkillSlotType::FinishSKill, ActiveSkillType::Finish},
        {SkillSlotType::UltimateSkill, ActiveSkillType::Ultimate},
        {SkillSlotType::EscapeSkill, ActiveSkillType::EscapeSkill},
        {SkillSlotType::MaxModeSkill, ActiveSkillType::MaxModeSkill},
    };
    ASSERT_EQ(CharacterSkillSetTable::DataCount(), std::ssize(draft.fighters));
    for (const auto& set : CharacterSkillSetTable::Iter()) {
        SCOPED_TRACE(set.characterSkillSetIndexString);
        EXPECT_TRUE(SkillTable::FindByString(set.combo1IndexString));
        const auto usable = SkillTable::FindAll(set.index());
        for (const auto& [slot, type] : slots) {
            const auto* skill = SkillTable::Find(set.GetSkillIndex(slot));
            ASSERT_TRUE(skill) << NameOf(slot);
            EXPECT_EQ(skill->activeSkillType, type) << NameOf(slot);
            EXPECT_EQ(std::ranges::count(usable, skill), 1) << NameOf(slot);
            EXPECT_EQ(skill->guardCrash, -1) << "0 would overrule the hit volumes";
        }
    }
    EXPECT_EQ(SkillTable::Find(102)->linkedSkillIndex, 112);
    EXPECT_EQ(SkillTable::Find(101)->linkedSkillIndex, 111);
    EXPECT_EQ(SkillTable::Find(101)->derivedSkillIndex1, 121);
    EXPECT_EQ(SkillTable::Find(301)->chargingSkillIndex2, 312);
    EXPECT_EQ(SkillTable::FindChargingSkill(301, ChargingSkillType::End2), SkillTable::Find(312));
}

// The lists of skills count what a skill costs in segments of the gauge.
TEST(ContentData, SkillsCostTheSegmentsThatTheirListsName)
{
    using namespace TableData;

    const builder::Draft draft = builder::ReadContent("content");
    FillFromDraft<CharacterTable>(draft, "CharacterTable");
    FillFromDraft<SkillTable>(draft, "SkillTable");
    const float segment = SkillProto::MaxRagePoint();
    for (const auto& fighter : CharacterTable::Iter())
        EXPECT_EQ(fighter.maxRP, segment * UIUnit_PowerGauge::MaxRagePointCount) << fighter.index();
    for (const auto& skill : SkillTable::Iter())
        EXPECT_EQ(skill.useRP, segment * skill.UseRagePointCount()) << skill.skillIndexString;
}

// The lobby and the pick show these, and no row names them.
TEST(ContentData, EveryFighterIsDrawnFromHeadToFoot)
{
    const builder::Draft draft = builder::ReadContent("content");
    for (const builder::Draft::Fighter& fighter : draft.fighters)
        for (const std::string& picture :
             {builder::pictures::WholeFigure(fighter.name), builder::pictures::WholeFigure(fighter.name) + "_2p"})
            EXPECT_TRUE(draft.FindAsset(picture))
                << "there is no " << picture << ". Have you run content/draw-pictures?";
}

// Without these, the fighter has a blank profile, and says nothing after a victory.
TEST(ContentData, EveryFighterHasAProfileAndAWordAfterAVictory)
{
    const builder::Draft draft = builder::ReadContent("content");
    const auto hasRow = [&](const std::string& table, const char* column, int32_t value) {
        return std::ranges::any_of(draft.tables.at(table), [&](const builder::Draft::Row& row) {
            return row.columns.value(column, 0) == value;
        });
    };
    for (const builder::Draft::Fighter& fighter : draft.fighters) {
        EXPECT_TRUE(hasRow("ProfileTable", "profileIndex", fighter.index)) << fighter.name << " has no profile";
        EXPECT_TRUE(hasRow("WinningLogTable", "characterIndex", fighter.index)) << fighter.name << " says nothing";
    }
}

// Two columns with the same number would lose a value on the way. Members without a number are derived, not stored.
TEST(ContentData, EveryRecordIsReadBackAsItWasWritten)
{
    for (const builder::RecordType& record : builder::AllRecordTypes()) {
        SCOPED_TRACE(record.name);
        Json columns = Json::object();
        int32_t number = 0;
        for (const Field& field : record.type->fields()) {
            if (field.number == 0)
                continue;
            Json& value = columns[std::string(field.name)];
            value = --number;
            if (field.type->kind == TypeInfo::Kind::String)
                value = field.name;
            if (field.type->kind == TypeInfo::Kind::Bool)
                value = true;
        }
        const std::shared_ptr<void> written = record.create();
        const std::shared_ptr<void> read = record.create();
        ASSERT_TRUE(ReadJson(written.get(), *record.type, columns));
        ASSERT_TRUE(ReadProtobuf(read.get(), *record.type, WriteProtobuf(written.get(), *record.type)));
        EXPECT_EQ(Difference(written.get(), read.get(), *record.type), "");
    }
}
} // namespace
