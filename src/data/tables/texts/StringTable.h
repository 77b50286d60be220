#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/texts/DataLocalizingProto.h"
#include "data/tables/texts/StringTableData.h"
#include "engine/scene/Routine.h"

#include <deque>

namespace TableData {
// Holds every text that the player sees, in the current language. It has no file of its own: the built-in texts and the
// language files of the other tables are merged into it, and the first text of a tag stays. Tags ignore the case of
// ASCII letters. A change of language needs a purge.
class StringTable final : public BaseTable {
public:
    // The record of the language files.
    using Row = DataLocalizingProto;

    static StringTable& Raw();

    static const StringTable& Instance() { return Raw(); }

    static int32_t DataCount() { return Raw().Count(); }

    static bool DataIsEmpty() { return Raw().IsEmpty(); }

    static void DataPurge() { Raw().Purge(); }

    // Returns a text as the player sees it: with its line breaks, and after ToUpper. An unknown tag has the empty text.
    // The reference stays valid until the game restarts.
    static const std::string& ByTag(std::string_view tag);

    // Returns a text as it is stored, or `fallback` for an unknown tag. The empty tag has the empty text.
    static std::optional<std::string> ByTagOrDefault(std::string_view tag, std::optional<std::string_view> fallback);

    static std::string ByTagOrDefault(std::string_view tag) { return *ByTagOrDefault(tag, tag); }

    // Removes the marks <u> and </u>. In English, what stood between them is written in capitals.
    static std::string ToUpper(std::string_view text);

    // Merges the language file of a design table. Returns false, and merges nothing, when the table is unknown or the
    // file is missing or damaged.
    static bool LoadLocalizingTable(const std::string& path, std::string_view tableName);

    // Loads a built-in resource of BuildSystemProto rows and merges it.
    static Routine LoadBuiltinLocalizingTable(std::string resourceName);

    // Merges a stream of BuildSystemProto rows.
    static void MergeBuiltinTexts(std::string_view stream);

    // Does nothing when the tag has a text already.
    static void AddData(StringTableData row);

    int32_t Count() const override { return static_cast<int32_t>(m_texts.size()); }

    void Purge() override;

    // Unlike the other tables, this one keeps what it holds and merges the stream.
    void DeserializeProtobuf(std::string_view stream) override;

    // Replaces all texts. Nothing calls this yet but tests, which fill the table this way.
    static void SetRows(std::vector<Row> rows);

    // Merges any rows; `convert` makes a StringTableData of each. Nothing calls this yet.
    template <class Rows, class Convert>
    static void ParseStringData(const Rows& rows, const Convert& convert)
    {
        for (const auto& row : rows)
            AddData(convert(row));
    }

private:
    struct Text {
        StringTableData row;

        // What ByTag answers. Is null when that is the stored text, as it mostly is.
        std::unique_ptr<const std::string> shown;
    };

    void OnTableLoad() override { m_isLoaded = true; }

    const Text* FindText(std::string_view tag, int32_t hash) const;
    const Text* FindTrimmed(std::string_view tag) const;

    template <class Record>
    void Merge(std::string_view stream, std::string Record::* tag, std::string Record::* text);

    std::deque<Text> m_texts;

    // The positions in `m_texts` by the hash of the tag.
    RowIndex m_positions;
};
} // namespace TableData
