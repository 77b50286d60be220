#pragma once
#include "data/tables/ProhibitedBaseTable.h"
#include "data/tables/texts/ProhibitedProto.h"

namespace TableData {
// Lists the words that a nickname must not hold, in every language but Korean and Japanese. Its name, and so its file,
// is set to that of the language, such as "en_words".
struct ProhibitedNameTable : ProhibitedBaseTable<ProhibitedNameTable, ProhibitedProto> {
    // Whether a word of the text contains a word that is prohibited anywhere.
    static bool IncludeWordSame(std::string_view text);

    // Whether a word of the text is one that is prohibited as a whole.
    static bool EqualsWordExact(std::string_view text);
};
} // namespace TableData
