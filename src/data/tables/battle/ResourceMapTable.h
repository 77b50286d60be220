#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/ResourceMapProto.h"

namespace TableData {
// Lists the stages.
struct ResourceMapTable : BaseTableList<ResourceMapTable, ResourceMapProto> {
    using BaseTableList::Find;

    // Returns the practice stage with the lowest sort order, or null when no stage is for practice.
    static const Row* FindDefaultPractice();

    // Nothing calls these yet.

    // Finds a stage by its text key, ignoring case.
    static const Row* Find(std::string_view mapIndexString);

    // Both return the name of the stage's scene, or an empty string for an unknown stage.
    static std::string FindResourceMap(std::string_view mapIndexString);

    static std::string FindResourceMap(int32_t mapIndex);

    // Returns null when no stage is for practice.
    static const Row* RandomPickPractice();
};
} // namespace TableData
