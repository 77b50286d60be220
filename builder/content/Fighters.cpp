// The step that reads fighters/ and makes the table rows and texts of each fighter and skill.
#include "core/ids/fighters.h"

#include "builder/content/Draft.h"
#include "builder/content/Steps.h"
#include "core/ids.h"

#include <algorithm>
#include <ranges>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace builder {
namespace {
const std::string CommonFighterFile = "fighters/Common.json";

// Where a skill set names the skill of a slot: by its index, or by its text key. StatesOfSlots in
// BattleTemplates.cpp must have the same slots.
struct SlotColumn {
    std::string_view slot;
    const char* column;
    bool isByKey = false;
};

constexpr SlotColumn SlotColumns[] = {
    {"Combo", "combo1IndexString", true},   {"ActiveSkill_1", "activeSkill1Index"},
    {"ActiveSkill_2", "activeSkill2Index"}, {"ActiveSkill_3", "activeSkill3Index"},
    {"FinishSKill", "specialSkill1Index"},  {"UltimateSkill", "ultimateSkill1IndexString", true},
    {"EscapeSkill", "awakenSkill1Index"},   {"MaxModeSkill", "maxModeSkillIndex"},
};

using SkillList = std::vector<Draft::Skill>;

const Draft::Skill& FindSkill(const SkillList& skills, const std::string& name, const std::string& origin)
{
    const auto skill = std::ranges::find(skills, name, &Draft::Skill::name);
    if (skill == skills.end())
        throw ContentError(origin, fmt::format("the skill {} is not found", name));
    return *skill;
}

// Lays a skill over the pattern that it is "like". A pattern may be like an earlier one.
Json WithPattern(const Json& own, const Json& patterns, const std::string& origin)
{
    CheckMembers(own, {"index",   "name",        "title",  "description", "like", "slot",  "follows", "linked",
                       "derived", "charge",      "frames", "free",        "next", "row",   "skill",   "steps",
                       "effects", "moreEffects", "icon",   "poses",       "even", "effort"},
                 origin);
    if (!own.contains("like"))
        return own;
    const std::string name = own["like"];
    if (!patterns.contains(name))
        throw ContentError(origin, fmt::format("the pattern {} is not found", name));
    Json merged = patterns[name];
    merged.merge_patch(own);
    return merged;
}

Json ReadSkillPatterns(const Json& common)
{
    Json patterns = Json::object();
    for (const auto& [name, pattern] : common.at("patterns").items())
        patterns[name] = WithPattern(pattern, patterns, fmt::format("{}, pattern {}", CommonFighterFile, name));
    return patterns;
}

void AppendSkills(SkillList& skills, const Json& list, const Json& patterns, const std::string& file)
{
    for (const Json& own : list) {
        Draft::Skill skill{.name = own.at("name")};
        skill.origin = fmt::format("{}, skill {}", file, skill.name);
        AtPlace(skill.origin, [&] {
            skill.definition = WithPattern(own, patterns, skill.origin);
            skill.index = own.at("index");
            if (skill.definition.contains("slot") == skill.definition.contains("follows"))
                throw ContentError(skill.origin, "a skill either has a slot or follows another");
            if (skill.definition.contains("follows"))
                FindSkill(skills, skill.definition["follows"], skill.origin);
        });
        skills.push_back(std::move(skill));
    }
}

Json LinkColumns(const Draft::Skill& skill, const SkillList& skills)
{
    const Json& definition = skill.definition;
    const auto indexOf = [&](const Json& name) { return FindSkill(skills, name, skill.origin).index; };

    Json columns = Json::object();
    if (definition.contains("linked"))
        columns["linkedSkillIndex"] = indexOf(definition["linked"]);
    if (definition.contains("derived")) {
        const Draft::Skill& next = FindSkill(skills, definition["derived"], skill.origin);
        columns["derivedSkillIndex1"] = next.index;
        columns["skillActionType"] = SkillActionType::Derived;

        // The screens name two further blows, and look for the first of them in the other column.
        if (next.definition.contains("derived")) {
            columns["linkedSkillIndex"] = next.index;
            columns["derivedSkillIndex1"] = indexOf(next.definition["derived"]);
        }
    }
    if (definition.contains("charge")) {
        int32_t step = 0;
        for (const Json& secondsAndName : definition["charge"])
            columns[fmt::format("chargingSkillIndex{}", ++step)] = indexOf(secondsAndName.at(1));
        columns["skillActionType"] = SkillActionType::Charging;

        // The screens look for the charged casts from the first step of the chain on, which is the skill itself.
        columns["linkedSkillIndex"] = skill.index;
    }
    return columns;
}

// The battle finds a skill by its key or its index, so no two may share either.
void CheckSkillIsNew(Draft& draft, const Draft::Skill& skill)
{
    for (const Draft::Row& row : draft.tables["SkillTable"])
        if (row.columns.value("skillIndexString", "") == skill.Key() ||
            row.columns.value("skillIndex", 0) == skill.index)
            throw ContentError(skill.origin, fmt::format("{} has the same name or index", row.origin));
}

// `owner` is a fighter's name or "Common"; `users` lists fighter indexes with commas between.
void AddSkillRow(Draft& draft, const Draft::Skill& skill, const SkillList& skills, const std::string& owner,
                 const std::string& users)
{
    CheckSkillIsNew(draft, skill);
    const std::string tag = fmt::format("Game.{}.{}", owner, skill.name);
    draft.AddText(tag, skill.definition.value("title", skill.name), skill.origin);

    Json row = {{"skillIndex", skill.index},
                {"skillIndexString", skill.Key()},
                {"skillNameTag", tag},
                {"useFighterIndex", users}};
    if (skill.definition.contains("description")) {
        row["skillDescriptionTag"] = tag + ".Description";
        draft.AddText(tag + ".Description", skill.definition["description"], skill.origin);
    }
    row.update(LinkColumns(skill, skills));
    row.update(skill.definition.value("row", Json::object()));
    draft.AddRow("SkillTable", std::move(row), skill.origin);
}

const Draft::Skill* FindSkillOfSlot(const Draft::Fighter& fighter, std::string_view slot)
{
    const auto skill = std::ranges::find_if(
        fighter.skills, [&](const Draft::Skill& each) { return each.definition.value("slot", "") == slot; });
    return skill != fighter.skills.end() ? &*skill : nullptr;
}

void AddSkillSetRow(Draft& draft, const Draft::Fighter& fighter)
{
    // With 0 in `ultimateSkill1Open` the ultimate skill would have to come from a battle card.
    Json row = {{"characterSkillSetIndex", fighter.index},
                {"characterSkillSetIndexString", fighter.name},
                {"ultimateSkill1Open", 1}};
    for (const Draft::Skill& skill : fighter.skills) {
        if (!skill.definition.contains("slot"))
            continue;
        const std::string slot = skill.definition["slot"];
        const auto place = std::ranges::find(SlotColumns, slot, &SlotColumn::slot);
        if (place == std::end(SlotColumns))
            throw ContentError(skill.origin,
                               fmt::format("the slot {} is none of {}", slot,
                                           fmt::join(SlotColumns | std::views::transform(&SlotColumn::slot), ", ")));
        if (row.contains(place->column))
            throw ContentError(skill.origin,
                               fmt::format("the slot {} is taken by {}", slot, FindSkillOfSlot(fighter, slot)->origin));
        row[place->column] = place->isByKey ? Json(skill.Key()) : Json(skill.index);
    }
    draft.AddRow("CharacterSkillSetTable", std::move(row), fighter.origin);
}

void AddFighterItem(Draft& draft, const Draft::Fighter& fighter, int32_t itemType, const std::string& what,
                    const std::string& descriptionTag)
{
    const std::string tag = fmt::format("Game.{}.Item{}", fighter.name, itemType);
    draft.AddText(tag, fmt::format("{}'s {}", fighter.name, what), fighter.origin);
    draft.AddRow("ItemTable",
                 {{"itemIndex", 7000 + (itemType - 700) * 100 + fighter.index},
                  {"itemType", itemType},
                  {"itemNameTag", tag},
                  {"itemDescriptionTag", descriptionTag},
                  {"characterIndex", fighter.index},
                  {"onUseGetValue", 1},
                  {"displayInventory", 1},
                  {"stackAble", 1}},
                 fighter.origin);
}

void AddFighterRows(Draft& draft, const Draft::Fighter& fighter)
{
    const int32_t index = fighter.index;
    const std::string tag = "Game." + fighter.name;
    draft.AddText(tag, fighter.name, fighter.origin);
    draft.AddText(tag + ".Description", fighter.definition.value("description", ""), fighter.origin);

    Json row = {{"characterIndexString", fighter.name}, {"characterNameTag", tag},
                {"characterShortNameTag", tag},         {"characterDescriptionTag", tag + ".Description"},
                {"characterGroupIndex", index},         {"characterSkillSetIndex", index},
                {"pictureBookShowSortOrder", index}};
    row.update(fighter.definition.at("row"));
    draft.AddRow("CharacterTable", std::move(row), fighter.origin + ", row");

    Json growth = {{"characterGrowthIndex", index}, {"characterGrowthGroup", index}, {"level", 1}};
    growth.update(fighter.definition.at("growth"));
    draft.AddRow("CharacterGrowthTable", std::move(growth), fighter.origin + ", growth");

    draft.AddRow("CharacterRevisionTable",
                 {{"characterRevisionIndex", index},
                  {"characterIndex", index},
                  {"characterGrowthGroup", index},
                  {"characterSkillSetIndex", index},
                  {"characterTemplate", fighter.TemplatePath()}},
                 fighter.origin);
    draft.AddRow("CharacterNameTable",
                 {{"characterNameIndex", index},
                  {"characterNameTag", tag},
                  {"characterNameEngTag", tag},
                  {"characterShortNameTag", tag}},
                 fighter.origin);
    AddSkillSetRow(draft, fighter);
    AddFighterItem(draft, fighter, 700, "Mastery Cartridge", "Game.Item.Cartridge.Description");
    AddFighterItem(draft, fighter, 701, "Mastery Points", "Game.Item.MasteryPoints.Description");
}

// What all fighters share.
struct CommonFighter {
    Json definition;
    Json patterns;
    SkillList skills;
};

CommonFighter ReadCommonFighter(const Draft& draft)
{
    CommonFighter common{.definition = draft.ReadJsonFile(CommonFighterFile)};
    CheckMembers(common.definition,
                 {"row", "growth", "colour", "rivalColour", "look", "patterns", "effectPatterns", "skills"},
                 CommonFighterFile);
    common.patterns = ReadSkillPatterns(common.definition);
    AppendSkills(common.skills, common.definition.at("skills"), common.patterns, CommonFighterFile);
    common.definition.erase("patterns");
    common.definition.erase("effectPatterns");
    return common;
}

Draft::Fighter ReadFighter(const Draft& draft, const std::string& file, const CommonFighter& common)
{
    const Json own = draft.ReadJsonFile(file);
    CheckMembers(own, {"description", "row", "growth", "colour", "rivalColour", "look", "character", "skills"}, file);
    Draft::Fighter fighter{.index = own.at("row").at("characterIndex"), .name = StemOf(file), .origin = file};
    fighter.definition = common.definition;
    fighter.definition.merge_patch(own);

    // The battle looks for the combo by the fighter's year.
    if (fighter.definition.at("row").value("yearIndex", 0) != 1)
        throw ContentError(file, "yearIndex must be 1, the year in the keys of all skills");
    fighter.definition.erase("skills");
    fighter.skills = common.skills;
    AppendSkills(fighter.skills, own.at("skills"), common.patterns, file);
    return fighter;
}
} // namespace

void ReadFighters(Draft& draft)
{
    CommonFighter common;
    AtPlace(CommonFighterFile, [&] { common = ReadCommonFighter(draft); });
    for (const std::string& file : draft.FilesBelow("fighters"))
        if (file != CommonFighterFile)
            AtPlace(file, [&] { draft.fighters.push_back(ReadFighter(draft, file, common)); });
    std::ranges::stable_sort(draft.fighters, {}, &Draft::Fighter::index);

    std::vector<int32_t> indexes;
    for (const Draft::Fighter& fighter : draft.fighters) {
        if (!indexes.empty() && indexes.back() == fighter.index)
            throw ContentError(fighter.origin, fmt::format("another fighter has the index {}", fighter.index));
        indexes.push_back(fighter.index);
    }
    const std::string everybody = fmt::format("{}", fmt::join(indexes, ","));
    for (const Draft::Skill& skill : common.skills)
        AtPlace(skill.origin, [&] { AddSkillRow(draft, skill, common.skills, "Common", everybody); });

    for (const Draft::Fighter& fighter : draft.fighters) {
        AtPlace(fighter.origin, [&] { AddFighterRows(draft, fighter); });
        const std::string user = std::to_string(fighter.index);
        for (const Draft::Skill& skill : std::span(fighter.skills).subspan(common.skills.size()))
            AtPlace(skill.origin, [&] { AddSkillRow(draft, skill, fighter.skills, fighter.name, user); });
        for (const SlotColumn& column : SlotColumns)
            if (!FindSkillOfSlot(fighter, column.slot))
                throw ContentError(fighter.origin, fmt::format("no skill has the slot {}", column.slot));
    }
}
} // namespace builder
