#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/math/Math.h"

#include <string>
#include <vector>

// Describes an edit of one skill effect for the authoring tools: a key, and the effect's values as columns.
// Nothing builds one yet.
class SkillEffectPatchData {
public:
    using SkillEffectGroupType = ids::SkillEffectPatchData_SkillEffectGroupType;
    using EditMode = ids::SkillEffectPatchData_EditMode;

    // One value as text. A text that is no number reads as 0.
    struct ColumnData {
        std::string header;
        std::string m_value;
        const std::type_info* m_valueType = nullptr;

        int32_t AsInt() const;
        double AsDouble() const;

        // Is false only for the empty text and for "false" in any letter case.
        bool AsBool() const;

        // Nothing calls this yet.
        float AsFloat() const { return static_cast<float>(AsDouble()); }
    };

    // An effect that stands on no track of a SkillDirector gives a patch without a key.
    // Only the static SkillEffectBase::SkillEffectPatchExport calls this, which nothing calls yet.
    SkillEffectPatchData(std::string_view skillIndex, const SkillEffectBase* effect, int32_t orderIndex,
                         EditMode editMode);

    // A header that is already there keeps its first value.
    template <class T>
    void AddColumn(std::string_view header, const T& value)
    {
        AddText(header, fmt::format("{}", value), typeid(T));
    }

    // Adds three columns, whose headers end in "_x", "_y" and "_z".
    void AddColumn(std::string_view header, Vec3 value);

    // Null for an unknown header.
    const ColumnData* operator[](std::string_view header) const;

    // Nothing calls these yet.

    bool CheckKey(std::string_view skillIndex, int32_t groupType, int32_t trackNumber) const;

    // Such as "S100_Impact_2_0.csv".
    std::string FileName() const;

    // The line of the headers and the line of the values, behind a byte-order mark.
    std::string ToText() const;

    // Writes the text under the file name into the working folder. Answers false when that fails.
    [[nodiscard]] bool Export() const;

    std::string m_skillIndex;
    SkillEffectGroupType m_skillEffectGroupType = SkillEffectGroupType::None;
    int32_t m_trackNumber = 0;
    int32_t m_index = 0;
    EditMode m_editMode = EditMode::None;
    std::vector<ColumnData> m_columnInfos;

private:
    void AddText(std::string_view header, std::string text, const std::type_info& type);
};
