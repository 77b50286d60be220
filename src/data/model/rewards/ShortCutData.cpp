#include "data/model/rewards/ShortCutData.h"

#include "app/ui/ShortCutManager.h"
#include "core/text/Global.h"
#include "data/tables/ColumnText.h"

namespace GameData {
static int32_t ShortCutNumber(std::string_view text, int32_t fallback)
{
    int32_t number = 0;
    return Ombrine::Global::TryParseInt(text, number) ? number : fallback;
}

ShortCutData::ShortCutData(std::string text) : m_moveTargetList(std::move(text))
{
    const std::vector<std::string_view> pieces = TableData::SplitColumn(m_moveTargetList, ';');
    m_type = static_cast<ShortCutType>(ShortCutNumber(pieces[0], 0));
    if (pieces.size() > 1)
        ParseSubIndexes(pieces[1]);
}

ShortCutData::ShortCutData(ShortCutType type, int32_t subIndex)
    : m_type(type), m_subIndex(subIndex), m_moveTargetList(fmt::format("{};{}", static_cast<int32_t>(type), subIndex))
{}

void ShortCutData::ParseSubIndexes(std::string_view text)
{
    const std::vector<std::string_view> pieces = TableData::SplitColumn(text, ',');
    if (pieces.size() == 1) {
        m_subIndex = ShortCutNumber(text, -1);
        return;
    }
    for (std::string_view piece : pieces)
        m_subIndices.push_back(ShortCutNumber(piece, -1));
    m_subIndex = ShortCutNumber(pieces.back(), 0);
}

void ShortCutData::Go() const
{
    if (IsMultipleSubIndex() || m_moveTargetList.find(',') == std::string::npos)
        ShortCutManager::ShortCut(*this);
}

// --- Nothing calls these yet ---

int32_t ShortCutData::GetSubIndex(int32_t position) const
{
    return position >= 0 && position < SubIndexSize() ? m_subIndices[position] : m_subIndex;
}
} // namespace GameData
