/*
 * Maps the actions of the authoring scene to two keys each, with one table as the source of names,
 * default keys and button states. The constructor fills m_keys from the settings, falling back to
 * the table, and the lookups then search the table and use the row's position as the index into
 * m_keys. SetKeyCode and ResetData write to the settings only, so an existing object keeps the
 * keys it has.
 */
#include "unused/battle/KeyMappingData_ContentTool.h"

#include "core/ids/controls.h"
#include "engine/system/Settings.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

namespace {
struct ToolAction {
    std::string_view name;
    KeyMappingData_ContentTool::Keys defaults;

    // The state of the button that the keys press. The directions of the stick have none.
    std::optional<AnimationState> button = {};
};

// Row i belongs to m_keys[i], so the size here and the size of m_keys must change together. A row
// that lists one key leaves its second slot zero-initialized.
constexpr std::array<ToolAction, 26> ToolActions{{
    {"Up", {KeyCode::W, KeyCode::UpArrow}},
    {"Down", {KeyCode::S, KeyCode::DownArrow}},
    {"Left", {KeyCode::A, KeyCode::LeftArrow}},
    {"Right", {KeyCode::D, KeyCode::RightArrow}},
    {"Guard", {KeyCode::E}, AnimationState::Guard},
    {"Roll", {KeyCode::R}, AnimationState::Roll},
    {"Combo", {KeyCode::Q}, AnimationState::Combo},
    {"SkillA", {KeyCode::Alpha1}, AnimationState::Skill01},
    {"SkillB", {KeyCode::Alpha2}, AnimationState::Skill02},
    {"SkillC", {KeyCode::Alpha3}, AnimationState::Skill03},
    {"SkillD", {KeyCode::Alpha4}, AnimationState::Skill04},
    {"SkillE", {KeyCode::Alpha5}, AnimationState::Skill05},
    {"SkillF", {KeyCode::Alpha6}, AnimationState::Skill06},
    {"SkillG", {KeyCode::Alpha7}, AnimationState::Skill07},
    {"SkillH", {KeyCode::Alpha8}, AnimationState::Skill08},
    {"SkillI", {KeyCode::Alpha9}, AnimationState::Skill09},
    {"SkillJ", {KeyCode::Alpha0}, AnimationState::Skill10},
    {"FinishA", {KeyCode::I}, AnimationState::FinishSkill01},
    {"FinishB", {KeyCode::O}, AnimationState::FinishSkill02},
    {"UltimateA", {KeyCode::P}, AnimationState::UltimateSkill},
    {"UltimateB", {KeyCode::J}, AnimationState::UltimateSkill01},
    {"UltimateC", {KeyCode::K}, AnimationState::UltimateSkill02},
    {"UltimateD", {KeyCode::L}, AnimationState::UltimateSkill03},
    {"EscapeSkill", {KeyCode::N}, AnimationState::EscapeSkill},
    {"DerivedSkill", {KeyCode::LeftShift}, AnimationState::DerivedSkill},
    {"MaxModeSkill", {KeyCode::M}, AnimationState::MaxModeSkill},
}};

// Slot 0 of "SkillA" is stored as "KeyMapping.ContentTool.KeyCodeSkillA0". Renaming an action or
// changing this format cuts the link to keys already stored.
std::string ToolSettingName(std::string_view action, int32_t slot)
{
    return fmt::format("KeyMapping.ContentTool.KeyCode{}{}", action, slot);
}
} // namespace

KeyMappingData_ContentTool::KeyMappingData_ContentTool()
{
    for (size_t i = 0; i < ToolActions.size(); ++i)
        m_keys[i] = {GetKeyCode(ToolActions[i].name, 0), GetKeyCode(ToolActions[i].name, 1)};
}

KeyCode KeyMappingData_ContentTool::GetKeyCode(std::string_view action, int32_t slot)
{
    const auto row = std::ranges::find(ToolActions, action, &ToolAction::name);
    // For a known action the slot must be 0 or 1, since at() throws otherwise. An unknown action
    // falls back to None.
    const KeyCode standard = row != ToolActions.end() ? row->defaults.at(slot) : KeyCode::None;
    return KeyCode(Settings::GetInt(ToolSettingName(action, slot), int32_t(standard)));
}

void KeyMappingData_ContentTool::SetKeyCode(std::string_view action, int32_t slot, KeyCode key)
{
    Settings::Set(ToolSettingName(action, slot), int32_t(key));
}

void KeyMappingData_ContentTool::ResetData()
{
    for (const ToolAction& action : ToolActions) {
        // The four directions have an empty optional, which equals no state, so they pass these
        // tests and get their table keys.
        if (action.button == AnimationState::DerivedSkill || action.button == AnimationState::MaxModeSkill)
            continue;
        SetKeyCode(action.name, 0, action.button == AnimationState::EscapeSkill ? KeyCode::B : action.defaults[0]);
        SetKeyCode(action.name, 1, action.defaults[1]);
    }
}

KeyMappingData_ContentTool::Keys KeyMappingData_ContentTool::KeysOf(std::string_view action) const
{
    const auto row = std::ranges::find(ToolActions, action, &ToolAction::name);
    return row != ToolActions.end() ? m_keys[row - ToolActions.begin()] : Keys{};
}

KeyMappingData_ContentTool::Keys KeyMappingData_ContentTool::KeysOfButton(AnimationState state) const
{
    // The state is wrapped in an optional to match the column's type. It always holds a value, so
    // a direction's empty entry cannot match.
    const auto row = std::ranges::find(ToolActions, std::optional(state), &ToolAction::button);
    return row != ToolActions.end() ? m_keys[row - ToolActions.begin()] : Keys{};
}
