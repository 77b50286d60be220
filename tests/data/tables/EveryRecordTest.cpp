#include "builder/tables/Records.h"

#include <gtest/gtest.h>

// Gives each column a value that no other column of the record has.
static void FillColumns(void* record, const TypeInfo& type)
{
    for (const Field& field : type.fields()) {
        void* value = static_cast<char*>(record) + field.offset;
        if (field.number == 0)
            continue;
        switch (field.type->kind) {
        case TypeInfo::Kind::Bool: *static_cast<bool*>(value) = true; break;
        case TypeInfo::Kind::Int32:
            *static_cast<int32_t*>(value) = field.number % 2 ? -field.number : field.number * 1000;
            break;
        case TypeInfo::Kind::Int64: *static_cast<int64_t*>(value) = int64_t{field.number} << 40; break;
        case TypeInfo::Kind::Float: *static_cast<float*>(value) = field.number + 0.25f; break;
        case TypeInfo::Kind::String: *static_cast<std::string*>(value) = std::string(field.name) + " é"; break;
        default: ADD_FAILURE() << field.name << " has a type that no table file can hold";
        }
    }
}

TEST(Record, EveryTypeIsReadAsItWasWritten)
{
    ASSERT_GE(builder::AllRecordTypes().size(), 146u);
    for (const builder::RecordType& record : builder::AllRecordTypes()) {
        SCOPED_TRACE(record.name);
        const std::shared_ptr<void> written = record.create();
        FillColumns(written.get(), *record.type);
        const std::string unknownField = "\xC2\x3E\x02??"; // number 1000
        const std::string bytes = unknownField + WriteProtobuf(written.get(), *record.type);

        const std::shared_ptr<void> read = record.create();
        EXPECT_NE(Difference(written.get(), read.get(), *record.type), "");
        ASSERT_TRUE(ReadProtobuf(read.get(), *record.type, bytes));
        EXPECT_EQ(Difference(written.get(), read.get(), *record.type), "");
    }
}
