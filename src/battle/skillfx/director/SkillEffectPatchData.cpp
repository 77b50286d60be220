#include "battle/skillfx/director/SkillEffectPatchData.h"

#include "battle/skillfx/SkillEffectBase.h"
#include "battle/skillfx/director/SkillDirector.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

#include <charconv>

template <class Number>
static Number WholeTextAs(const std::string& text)
{
    Number number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

void SkillEffectPatchData::AddText(std::string_view header, std::string text, const std::type_info& type)
{
    if (!(*this)[header])
        m_columnInfos.push_back({std::string(header), std::move(text), &type});
}

void SkillEffectPatchData::AddColumn(std::string_view header, Vec3 value)
{
    AddColumn(fmt::format("{}_x", header), value.x);
    AddColumn(fmt::format("{}_y", header), value.y);
    AddColumn(fmt::format("{}_z", header), value.z);
}

const SkillEffectPatchData::ColumnData* SkillEffectPatchData::operator[](std::string_view header) const
{
    const auto column = std::ranges::find(m_columnInfos, header, &ColumnData::header);
    return column == m_columnInfos.end() ? nullptr : &*column;
}

// --- Nothing calls these yet ---

int32_t SkillEffectPatchData::ColumnData::AsInt() const
{
    return WholeTextAs<int32_t>(m_value);
}

double SkillEffectPatchData::ColumnData::AsDouble() const
{
    return WholeTextAs<double>(m_value);
}

bool SkillEffectPatchData::ColumnData::AsBool() const
{
    return !m_value.empty() && engine::internal::LowerCase(m_value) != "false";
}

static SkillEffectPatchData::SkillEffectGroupType PatchTypeOf(const SkillDirectorTrackGroup& group)
{
    using enum SkillEffectPatchData::SkillEffectGroupType;
    if (typeid(group) == typeid(SoundGroup))
        return Sound;
    if (typeid(group) == typeid(ImpactGroup))
        return Impact;
    return typeid(group) == typeid(EffectGroup) ? Effect : None;
}

SkillEffectPatchData::SkillEffectPatchData(std::string_view skillIndex, const SkillEffectBase* effect,
                                           int32_t orderIndex, EditMode editMode)
{
    const SkillDirectorTrackGroup* group = effect ? effect->object->FindAbove<SkillDirectorTrackGroup>() : nullptr;
    const SkillDirectorTrack* track = effect ? effect->object->FindAbove<SkillDirectorTrack>() : nullptr;
    if (!group || !track)
        return;
    m_skillIndex = skillIndex;
    m_skillEffectGroupType = PatchTypeOf(*group);
    m_trackNumber = track->ordinal;
    m_index = orderIndex;
    m_editMode = editMode;

    AddColumn("skillIndexString", m_skillIndex);
    AddColumn("skillEffectGroupType", static_cast<int32_t>(m_skillEffectGroupType));
    AddColumn("skilleffectTrackNumber", m_trackNumber);
    AddColumn("impactIndex", m_index);
    AddColumn("editMode", static_cast<int32_t>(m_editMode));
}

bool SkillEffectPatchData::CheckKey(std::string_view skillIndex, int32_t groupType, int32_t trackNumber) const
{
    return skillIndex == m_skillIndex && groupType == static_cast<int32_t>(m_skillEffectGroupType) &&
           trackNumber == m_trackNumber;
}

std::string SkillEffectPatchData::FileName() const
{
    return fmt::format("{0}_{1}_{2}_{3}.csv", m_skillIndex, NameOf(m_skillEffectGroupType), m_trackNumber, m_index);
}

std::string SkillEffectPatchData::ToText() const
{
    std::string headers;
    std::string values;
    for (const ColumnData& column : m_columnInfos) {
        headers += column.header + ",";
        values += column.m_value + ",";
    }
    return "\xEF\xBB\xBF" + headers + "\n" + values + "\n";
}

bool SkillEffectPatchData::Export() const
{
    // The skill's index comes from a table, and must not lead into another folder.
    return m_skillIndex.find('/') == std::string::npos && Files::Write(FileName(), ToText()) == FileError::None;
}
