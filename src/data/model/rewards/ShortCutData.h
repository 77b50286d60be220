#pragma once
#include "core/ids.h"

#include <string>
#include <vector>

namespace GameData {
// A place in the lobby that a button can jump to. The tables write it as a type, optionally followed by one or several
// sub-indexes: "300", "121;5" or "152;101,3".
class ShortCutData {
public:
    ShortCutData() = default;

    // A type that is no number gives None, and a sub-index that is no number gives -1.
    explicit ShortCutData(std::string text);

    ShortCutData(ShortCutType type, int32_t subIndex);

    ShortCutType Type() const { return m_type; }

    // Gives -1 when there is no sub-index, and the last one when there are several.
    int32_t SubIndex() const { return m_subIndex; }

    bool IsMultipleSubIndex() const { return !m_subIndices.empty(); }

    int32_t SubIndexSize() const { return static_cast<int32_t>(m_subIndices.size()); }

    // Gives SubIndex for a position outside the list. Nothing calls this yet.
    int32_t GetSubIndex(int32_t position) const;

    // Jumps to the place, unless the text has a comma where no list can stand.
    void Go() const;

    // Nothing calls this yet.
    const std::string& MoveTargetList() const { return m_moveTargetList; }

private:
    void ParseSubIndexes(std::string_view text);

    ShortCutType m_type{};
    int32_t m_subIndex = -1;
    std::vector<int32_t> m_subIndices;
    std::string m_moveTargetList;
};
} // namespace GameData
