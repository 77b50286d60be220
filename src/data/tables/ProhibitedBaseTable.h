#pragma once
#include "data/tables/BaseTable.h"

#include <functional>

namespace TableData {
// Tests texts for words. Letter case is ignored, and the words of a text are what its spaces separate.
struct WordTests {
    static constexpr char m_separator = ' ';

    // Whether a character is a space, an ideographic space or a line end.
    static bool IsBlank(char32_t character);

    // Whether some word of the text contains `word`.
    static bool CheckIncludeWordSame(std::string_view text, std::string_view word);

    // Whether some word of the text is `word`.
    static bool CheckEqualsWordExact(std::string_view text, std::string_view word);

    // Whether the first character is a mark, such as a Thai tone. Without a letter below it, it can hardly be seen.
    static bool StartsWithMark(std::string_view text);

    // Returns the characters of a UTF-8 text that `keeps` agrees to.
    static std::string Filter(std::string_view text, const std::function<bool(char32_t)>& keeps);

    // Where the downloaded lists lie.
    static std::string ListFolder();

    // Removes the blanks, unless they are allowed. Nothing calls this yet.
    static std::string TextSanitize(std::string_view text, bool allowSpace);
};

// A list of words whose file lies in the folder of the prohibited words.
template <class Table, BaseTableData Data>
class ProhibitedBaseTable : public BaseTableList<Table, Data>, public WordTests {
    void OnTableLoad() override
    {
        if (this->CanLoadTable())
            this->LoadFromFolder(this->ListFolder());
    }
};
} // namespace TableData
