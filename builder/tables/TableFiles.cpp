#include "builder/tables/TableFiles.h"

#include "builder/ContentBuilder.h"
#include "builder/content/Draft.h"
#include "builder/content/RowStream.h"
#include "builder/content/Steps.h"
#include "builder/content/Zip.h"
#include "builder/tables/Records.h"
#include "core/io/BinaryUtil.h"
#include "data/tables/texts/DataLocalizingProto.h"
#include "data/tables/texts/ProhibitedProto.h"
#include "engine/base/Strings.h"

#include <fmt/format.h>

namespace builder {
namespace {
// Row streams by the registered names of their tables.
using RowStreams = std::map<std::string, std::string>;

struct TablePackFiles {
    std::string pack;
    std::string hashList;
};

std::string TableStream(const std::string& table, const std::vector<Draft::Row>& rows)
{
    const RecordType* record = RecordOfTable(table);
    if (!record)
        throw ContentError(rows.front().origin, fmt::format("there is no table {}", table));

    std::string stream;
    for (const Draft::Row& row : rows) {
        const std::shared_ptr<void> value = record->create();
        std::vector<std::string> problems;
        if (!engine::ReadJson(value.get(), *record->type, row.columns, &problems))
            throw ContentError(row.origin, problems.front());
        AppendRow(stream, value.get(), *record->type);
    }
    return stream;
}

std::string TextStream(const Draft& draft, const std::string& language)
{
    std::string stream;
    TAV::Table::Protocol::DataLocalizingProto row;
    for (const auto* texts : {&draft.builtinTexts, &draft.gameTexts}) {
        for (const auto& [tag, text] : draft.Translated(*texts, language)) {
            row.tag = tag;
            row.dst = text;
            AppendRow(stream, row);
        }
    }
    return stream;
}

std::string ProhibitedStream(const Draft& draft)
{
    using TAV::Table::Protocol::ProhibitedProto;

    std::string stream;
    int32_t index = 0;
    for (const std::string& word : draft.prohibitedInside)
        AppendRow(stream, ProhibitedProto{.prohibitedIndex = ++index, .prohibitedWordsA = word});
    for (const std::string& word : draft.prohibitedWhole)
        AppendRow(stream, ProhibitedProto{.prohibitedIndex = ++index, .prohibitedWordsB = word});
    return stream;
}

TablePackFiles PackTables(const RowStreams& streams, const SecureKey& key, const ContentOptions& options)
{
    FileMap files;
    Json hashes = Json::array();
    for (const auto& [table, stream] : streams) {
        const std::string file = engine::internal::LowerCase(table) + ".bin";
        files[file] = options.encrypted ? EncryptTableFile(stream, key) : stream;
        hashes.push_back({{"name", table}, {"hash", Ombrine::BinaryUtil::GetMd5(stream)}});
    }
    const std::string list = hashes.dump();
    return {Zip(files, Packing::Deflated), options.encrypted ? key.CreateCrypto().Encrypt(list).value() : list};
}
} // namespace

std::string EncryptTableFile(const std::string& stream, const SecureKey& key)
{
    return key.CreateCrypto().Encrypt(Zip({{"rows", stream}}, Packing::Deflated)).value();
}

FileMap TableFiles(const Draft& draft, const ContentOptions& options)
{
    FileMap files;
    const auto add = [&](const std::string& name, const TablePackFiles& pack) {
        files[name + ".dat"] = pack.pack;
        files[name + ".vyr"] = pack.hashList;
    };

    RowStreams tables;
    for (const auto& [table, rows] : draft.tables)
        if (!rows.empty())
            tables[table] = TableStream(table, rows);

    // In Korean, the client reads this table by another name.
    if (const auto words = tables.find("ProhibitedWordsTable"); words != tables.end())
        tables["ProhibitedKorWordsTable"] = words->second;
    add("table", PackTables(tables, DataTableKey(), options));

    // The client merges the language files of all tables into one string table, so one file can hold every text.
    const auto textPack = [&](const std::string& language) {
        return PackTables({{"ConfigTable", TextStream(draft, language)}}, LocalizingKey(), options);
    };
    const TablePackFiles english = textPack("en");
    const std::string words = ProhibitedStream(draft);
    for (std::string_view name : LanguageNames) {
        const std::string language(name);
        add(fmt::format("lang_{}", language), draft.translations.contains(language) ? textPack(language) : english);
        add(fmt::format("prohibited_{}_text_words", language),
            PackTables({{fmt::format("{}_words", language), words}}, DataTableKey(), options));
    }
    return files;
}
} // namespace builder
