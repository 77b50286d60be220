#pragma once
#include "engine/base/Fields.h"

#include <string>

namespace builder {
// Appends a record to the stream that a table file holds: the byte 0x0A, the record's length as a varint, the record.
void AppendRow(std::string& stream, const void* record, const engine::TypeInfo& type);

template <class Record>
void AppendRow(std::string& stream, const Record& record)
{
    AppendRow(stream, &record, *engine::TypeOf<Record>());
}
} // namespace builder
