#include "data/tables/texts/StringTable.h"

#include "app/settings/LanguageManager.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringFormatter.h"
#include "data/tables/ColumnText.h"
#include "data/tables/TableReflection.h"
#include "data/tables/texts/BuildSystemProto.h"
#include "engine/base/Reset.h"
#include "net/NetworkManager.h"

#include <cstring>

#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace TableData {
namespace {
constexpr std::string_view SpanOpener = "<u>";
constexpr std::string_view SpanCloser = "</u>";

// Hashes eight bytes at a time. Setting bit 5 of every byte makes both cases of a letter alike.
int32_t HashTag(std::string_view tag)
{
    uint64_t hash = tag.size();
    const auto mix = [&](uint64_t word) {
        hash = (hash ^ (word | 0x2020202020202020)) * 0x9E3779B97F4A7C15;
        hash ^= hash >> 32;
    };
    uint64_t word = 0;
    for (; tag.size() >= sizeof(word); tag.remove_prefix(sizeof(word))) {
        std::memcpy(&word, tag.data(), sizeof(word));
        mix(word);
    }
    word = 0;
    for (const char c : tag)
        word = word << 8 | static_cast<uint8_t>(c);
    mix(word);
    return static_cast<int32_t>(hash);
}

std::string ReplaceEvery(std::string_view text, std::string_view from, std::string_view to)
{
    std::string result;
    for (size_t at = text.find(from); at != text.npos; at = text.find(from)) {
        result += text.substr(0, at);
        result += to;
        text.remove_prefix(at + from.size());
    }
    return result += text;
}

void AppendCapitals(std::string& result, std::string_view text)
{
    const icu::UnicodeString letters = icu::UnicodeString::fromUTF8(text);
    icu::UnicodeString capitals;
    for (int32_t at = 0; at < letters.length(); at = letters.moveIndex32(at, 1))
        capitals.append(u_toupper(letters.char32At(at)));
    capitals.toUTF8String(result);
}

// A span that is never closed reaches to the end. Returns nothing when spans nest, or one closes before it opens.
std::optional<std::string> CapitaliseSpans(std::string_view text)
{
    std::string result;
    for (size_t start = text.find(SpanOpener); start != text.npos; start = text.find(SpanOpener)) {
        if (text.find(SpanCloser) < start)
            return std::nullopt;
        result += text.substr(0, start);
        text.remove_prefix(start + SpanOpener.size());

        const size_t end = text.find(SpanCloser);
        AppendCapitals(result, text.substr(0, end));
        if (end == text.npos)
            return result;
        if (text.find(SpanOpener) < end)
            return std::nullopt;
        text.remove_prefix(end + SpanCloser.size());
    }
    return result += text;
}

void AnswerFormatterTags()
{
    StringFormatter::ByTag = StringTable::ByTag;
}

const bool s_answersFormatterTags = [] {
    AnswerFormatterTags();
    return OnReset(AnswerFormatterTags);
}();
} // namespace

StringTable& StringTable::Raw()
{
    static StringTable table;
    return table;
}

const StringTable::Text* StringTable::FindText(std::string_view tag, int32_t hash) const
{
    const int32_t position = m_positions.Find(hash, [&](int32_t at) {
        const std::string& stored = m_texts[at].row.tag;
        return stored == tag || StringExts::CompareToIgnoreCase(stored, tag) == 0;
    });
    return position == RowIndex::Missing ? nullptr : &m_texts[position];
}

const StringTable::Text* StringTable::FindTrimmed(std::string_view tag) const
{
    tag = TrimColumn(tag);
    return FindText(tag, HashTag(tag));
}

const std::string& StringTable::ByTag(std::string_view tag)
{
    static const std::string none;
    const Text* text = tag.empty() ? nullptr : Raw().FindTrimmed(tag);
    if (!text)
        return none;
    return text->shown ? *text->shown : text->row.data;
}

std::optional<std::string> StringTable::ByTagOrDefault(std::string_view tag, std::optional<std::string_view> fallback)
{
    if (tag.empty())
        return std::string();
    if (const Text* text = Raw().FindTrimmed(tag))
        return text->row.data;
    return std::optional<std::string>(fallback);
}

std::string StringTable::ToUpper(std::string_view text)
{
    if (LanguageManager::LanguageType() == LanguageManager_eLanguage::en)
        if (std::optional<std::string> capitalised = CapitaliseSpans(text))
            return std::move(*capitalised);
    return ReplaceEvery(ReplaceEvery(text, SpanOpener, ""), SpanCloser, "");
}

void StringTable::AddData(StringTableData row)
{
    StringTable& table = Raw();
    const int32_t hash = HashTag(row.tag);
    if (table.FindText(row.tag, hash))
        return;
    table.m_positions.Add(hash, table.Count());
    Text& text = table.m_texts.emplace_back(std::move(row), nullptr);

    const std::string_view data = text.row.data;
    if (data.find("\\n") != data.npos || data.find(SpanOpener) != data.npos || data.find(SpanCloser) != data.npos)
        text.shown = std::make_unique<std::string>(ToUpper(ReplaceEvery(data, "\\n", "\n")));
}

template <class Record>
void StringTable::Merge(std::string_view stream, std::string Record::* tag, std::string Record::* text)
{
    const std::vector<std::string_view> records = SplitRows(stream);
    m_positions.Reserve(m_texts.size() + records.size());
    size_t brokenCount = 0;
    for (std::string_view bytes : records) {
        Record record;
        if (ReadProtobuf(&record, *TypeOf<Record>(), bytes))
            AddData({std::move(record.*tag), std::move(record.*text)});
        else
            ++brokenCount;
    }
    ReportLostRows(brokenCount);
}

void StringTable::DeserializeProtobuf(std::string_view stream)
{
    Merge(stream, &Row::tag, &Row::dst);
}

Routine StringTable::LoadBuiltinLocalizingTable(std::string resourceName)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    co_await assets->ResourceLoad<TextAsset>(resourceName, {LoadAssetType::BuiltinTable});
    if (const TextAsset* stream = assets->GetAsset<TextAsset>(resourceName))
        MergeBuiltinTexts(stream->bytes);
}

void StringTable::MergeBuiltinTexts(std::string_view stream)
{
    Raw().Merge(stream, &BuildSystemProto::systemNameTag, &BuildSystemProto::systemLocalName);
}

bool StringTable::LoadLocalizingTable(const std::string& path, std::string_view tableName)
{
    const BaseTable* owner = TableReflection::GetRawInstance(tableName);
    if (!owner)
        return false;
    const auto stream = owner->ReadStream(path, NetworkManager::LocalizingTable(), owner->GetLocalizingHash());
    if (stream)
        Raw().DeserializeProtobuf(*stream);
    return stream.has_value();
}

void StringTable::Purge()
{
    if (!m_texts.empty())
        Retire(std::make_shared<std::deque<Text>>(std::exchange(m_texts, std::deque<Text>())));
    m_positions.Clear();
    BaseTable::Purge();
}

// --- Nothing calls these yet ---

void StringTable::SetRows(std::vector<Row> rows)
{
    DataPurge();
    for (Row& row : rows)
        AddData({std::move(row.tag), std::move(row.dst)});
}
} // namespace TableData
