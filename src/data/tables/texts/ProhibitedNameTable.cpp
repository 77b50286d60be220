#include "data/tables/texts/ProhibitedNameTable.h"

namespace TableData {
bool ProhibitedNameTable::IncludeWordSame(std::string_view text)
{
    return Find([&](const Row& row) {
        return !row.prohibitedWordsA.empty() && CheckIncludeWordSame(text, row.prohibitedWordsA);
    });
}

bool ProhibitedNameTable::EqualsWordExact(std::string_view text)
{
    return Find([&](const Row& row) {
        return !row.prohibitedWordsB.empty() && CheckEqualsWordExact(text, row.prohibitedWordsB);
    });
}
} // namespace TableData
