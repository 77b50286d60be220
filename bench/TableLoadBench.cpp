#include "battle/combat/managers/InGameManager.h"
#include "builder/ContentBuilder.h"
#include "builder/content/RowStream.h"
#include "builder/content/Zip.h"
#include "builder/tables/TableFiles.h"
#include "core/ids/tables.h"
#include "core/io/BinaryUtil.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/SkillTable.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/texts/StringTable.h"
#include "engine/math/Random.h"

#include <benchmark/benchmark.h>

// These read the content folder, so run them from the project's root.
namespace {
using namespace TableData;

constexpr size_t StreamSize = 10 << 20;

// The look-ups ask for this many keys in a random order, which the processor can't learn.
constexpr size_t KeyCount = 1 << 14;

template <class Record>
std::vector<Record> ContentRows(const std::string& pack, const std::string& file)
{
    static const builder::BuiltContent content = builder::BuildContent();
    const std::string stream = builder::Unzip(content.delivery.at(builder::TableFolder + pack)).at(file);
    std::vector<Record> rows;
    for (std::string_view bytes : BaseTable::SplitRows(stream))
        ReadProtobuf(&rows.emplace_back(), *TypeOf<Record>(), bytes);
    return rows;
}

// Draws rows at random until the stream is long enough. `makeUnique` gives each its own key.
template <class Record>
std::string LongStream(const std::vector<Record>& rows, void (*makeUnique)(Record&, int32_t number))
{
    Random dice;
    dice.Seed(1);
    std::string stream;
    for (int32_t number = 1; stream.size() < StreamSize; ++number) {
        Record row = rows[dice.Range(0, static_cast<int32_t>(rows.size()))];
        makeUnique(row, number);
        builder::AppendRow(stream, row);
    }
    return stream;
}

// Times decrypting, unzipping, checking and parsing, and counts the bytes of the row stream.
void LoadEncrypted(benchmark::State& state, BaseTable& table, const std::string& stream)
{
    const SecureKey key = builder::DataTableKey();
    const std::string file = builder::EncryptTableFile(stream, key);
    const std::string digest = Ombrine::BinaryUtil::GetMd5(stream);
    table.SetEncrypted(true);
    for (auto _ : state) {
        state.PauseTiming();
        table.Purge();
        BaseTable::FreeRetiredRows();
        state.ResumeTiming();
        table.DeserializeProtobuf(table.Unpack(file, key, digest).value());
    }
    state.SetBytesProcessed(state.iterations() * stream.size());
    state.counters["rows"] = table.Count();
}

void LoadEncryptedRecords(benchmark::State& state)
{
    const auto makeUnique = [](SkillProto& skill, int32_t number) {
        skill.skillIndex = number;
        skill.skillIndexString += std::to_string(number);
    };
    LoadEncrypted(state, SkillTable::Raw(),
                  LongStream<SkillProto>(ContentRows<SkillProto>("table.dat", "skilltable.bin"), makeUnique));
}

BENCHMARK(LoadEncryptedRecords)->Unit(benchmark::kMillisecond);

std::vector<DataLocalizingProto> ContentTexts()
{
    return ContentRows<DataLocalizingProto>("lang_en.dat", "configtable.bin");
}

void LoadEncryptedTexts(benchmark::State& state)
{
    const auto makeUnique = [](DataLocalizingProto& text, int32_t number) { text.tag += std::to_string(number); };
    LoadEncrypted(state, StringTable::Raw(), LongStream<DataLocalizingProto>(ContentTexts(), makeUnique));
}

BENCHMARK(LoadEncryptedTexts)->Unit(benchmark::kMillisecond);

template <class Key, class LookUp>
void LookUpAtRandom(benchmark::State& state, const std::vector<Key>& known, const LookUp& lookUp)
{
    Random dice;
    dice.Seed(1);
    std::vector<Key> keys;
    while (keys.size() < KeyCount)
        keys.push_back(known[dice.Range(0, static_cast<int32_t>(known.size()))]);
    size_t at = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(lookUp(keys[at++ % KeyCount]));
}

void SkillByIndex(benchmark::State& state)
{
    std::vector<SkillProto> rows;
    std::vector<int32_t> indexes;
    for (int32_t i = 0; i < 3000; ++i) {
        indexes.push_back(i / 20 * 100 + i % 20);
        rows.push_back({.skillIndex = indexes.back()});
    }
    SkillTable::SetRows(std::move(rows));
    LookUpAtRandom(state, indexes, [](int32_t index) { return SkillTable::Find(index); });
}

BENCHMARK(SkillByIndex);

template <class Key>
std::vector<Key> AllKeys()
{
    std::vector<Key> keys;
    for (const EnumName& key : NamesOf(Key{}))
        keys.push_back(static_cast<Key>(key.value));
    return keys;
}

void ConfigValue(benchmark::State& state)
{
    std::vector<ConfigProto> rows;
    for (ConfigType key : AllKeys<ConfigType>())
        rows.push_back({.configIndex = static_cast<int32_t>(key), .value1 = "0.25"});
    ConfigTable::SetRows(std::move(rows));
    LookUpAtRandom(state, AllKeys<ConfigType>(), [](ConfigType key) { return ConfigTable::GetFloat(key); });
}

BENCHMARK(ConfigValue);

void ModeValue(benchmark::State& state)
{
    std::vector<GameinfoModeProto> rows;
    for (GameInfoModeType key : AllKeys<GameInfoModeType>())
        rows.push_back({.gameinfoModeIndex = static_cast<int32_t>(key), .modeSetting1 = "0.25"});
    GameInfoModeTable::SetRows(std::move(rows));
    InGameManager::ModeType = ModeType::Multi_SingleMatch;
    LookUpAtRandom(state, AllKeys<GameInfoModeType>(),
                   [](GameInfoModeType key) { return GameInfoModeTable::GetFloat(key); });
}

BENCHMARK(ModeValue);

void TextByTag(benchmark::State& state)
{
    const std::vector<DataLocalizingProto> texts = ContentTexts();
    StringTable::SetRows(texts);
    std::vector<std::string_view> tags;
    for (const DataLocalizingProto& text : texts)
        tags.push_back(text.tag);
    LookUpAtRandom(state, tags, [](std::string_view tag) { return &StringTable::ByTag(tag); });
}

BENCHMARK(TextByTag);
} // namespace
