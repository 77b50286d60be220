#include "builder/tables/Records.h"

#include "core/text/StringExts.h"
#include "data/tables/AllRecords.h"

namespace builder {
template <class Record>
static std::shared_ptr<void> CreateRecord()
{
    // With a deleter of one type for all records, the pointer's machinery is compiled only once.
    void (*destroy)(void*) = [](void* record) { delete static_cast<Record*>(record); };
    return {static_cast<void*>(new Record), destroy};
}

std::span<const RecordType> AllRecordTypes()
{
#define RECORD_TYPE(Name) \
    {#Name, engine::TypeOf<TAV::Table::Protocol::Name>(), CreateRecord<TAV::Table::Protocol::Name>},
    static const RecordType types[] = {ALL_RECORDS(RECORD_TYPE)};
    return types;
#undef RECORD_TYPE
}

const RecordType* RecordOfTable(std::string_view table)
{
    constexpr std::string_view Ending = "Table";

    if (!table.ends_with(Ending))
        return nullptr;
    const std::string name = std::string(table.substr(0, table.size() - Ending.size())) + "Proto";
    for (const RecordType& record : AllRecordTypes())
        if (StringExts::EqualsIgnoreCase(record.name, name))
            return &record;
    return nullptr;
}
} // namespace builder
