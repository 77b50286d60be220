#include "data/tables/TableInstance.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/items/JewelLevelTable.h"

#include <benchmark/benchmark.h>

using namespace TableData;

namespace {
struct Fighters : BaseTableList<Fighters, CharacterProto> {};

template <class Row>
struct TableFile {
    std::vector<Row> rows;
    FIELDS(TableFile, (1, rows))
};

// Every column filled, the texts too long to fit into a string object.
template <class Row>
std::string MakeFile(int32_t count)
{
    TableFile<Row> file{std::vector<Row>(count)};
    for (int32_t i = 0; i < count; ++i) {
        for (const Field& field : TypeOf<Row>()->fields()) {
            char* value = reinterpret_cast<char*>(&file.rows[i]) + field.offset;
            const TypeInfo::Kind kind = field.type->kind;
            if (kind == TypeInfo::Kind::Int32)
                *reinterpret_cast<int32_t*>(value) = i + 1;
            if (kind == TypeInfo::Kind::String)
                *reinterpret_cast<std::string*>(value) = "System.Some.Tag.Or.Path.Name";
        }
    }
    return WriteProtobuf(&file, *TypeOf<TableFile<Row>>());
}

template <class Table>
void ReadTable(benchmark::State& state)
{
    const std::string file = MakeFile<typename Table::Row>(static_cast<int32_t>(state.range(0)));
    for (auto _ : state) {
        Table::Raw().DeserializeProtobuf(file);
        BaseTable::FreeRetiredRows();
    }
    state.SetBytesProcessed(state.iterations() * file.size());
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

BENCHMARK(ReadTable<JewelLevelTable>)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadTable<Fighters>)->Arg(300)->Unit(benchmark::kMicrosecond);

void FindByIndex(benchmark::State& state)
{
    JewelLevelTable::Raw().DeserializeProtobuf(MakeFile<JewelLevelProto>(1000));
    int32_t index = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(JewelLevelTable::Find(index++ % 1000));
}

BENCHMARK(FindByIndex);

void FindByColumns(benchmark::State& state)
{
    JewelLevelTable::Raw().DeserializeProtobuf(MakeFile<JewelLevelProto>(1000));
    for (auto _ : state)
        benchmark::DoNotOptimize(JewelLevelTable::GetJewelLevelTable(JewelType(500), 500));
}

BENCHMARK(FindByColumns);
} // namespace
