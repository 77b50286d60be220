#pragma once
// The instance of a table, with all that is compiled for its type of row. TableReflection.cpp includes this header for
// all tables of the game. Other sources need it only for a table of their own, as some tests have.
#include "data/tables/BaseTable.h"

namespace TableData {
// `used` keeps the function where it is compiled, for the sources that only see its declaration.
template <class Table, class Data>
[[gnu::used]] Table& BaseTableRows<Table, Data>::Raw()
{
    static Table table;
    return table;
}

template <class Data>
constexpr auto IndexOf() -> int32_t (*)(const void*)
{
    if constexpr (BaseTableData<Data>)
        return [](const void* row) { return static_cast<const Data*>(row)->index(); };
    else
        return nullptr;
}

template <class Table, class Data>
constinit const RowTable::RowType BaseTableRows<Table, Data>::s_rowType{
    .fields = TypeInfoOf<Row>::info,
    .create = [](void* row) { new (row) Row(); },
    .createFrom = [](void* row, void* old) { new (row) Row(std::move(*static_cast<Row*>(old))); },
    .destroy = [](void* row) { static_cast<Row*>(row)->~Row(); },
    .onDataLoad = [](void* row) { Hooks().OnDataLoad(*static_cast<Row*>(row)); },
    .isBefore =
        [](const void* a, const void* b) {
            return Hooks().IsBefore(*static_cast<const Row*>(a), *static_cast<const Row*>(b));
        },
    .index = IndexOf<Row>(),
    .dropsRepeated = Table::DropsRepeated,
};
} // namespace TableData
