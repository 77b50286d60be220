#include "data/model/controls/ControlSettingStorage.h"

#include "core/text/Global.h"
#include "data/model/account/StorageData.h"
#include "data/model/controls/IControlSettingable.h"
#include "engine/base/Fields.h"
#include "engine/base/Log.h"

#include <algorithm>

#include <nlohmann/json.hpp>

static constexpr char ChangeCountKey[] = "ChangeCount";

ControlSettingStorage ControlSettingStorage::Create(std::span<const ControlSettingData> records)
{
    return {.DataList = {records.begin(), records.end()}};
}

ControlSettingStorage ControlSettingStorage::Create(std::span<IControlSettingable* const> controls)
{
    ControlSettingStorage layout;
    for (const IControlSettingable* control : controls)
        layout.DataList.push_back(ControlSettingableExtension::ToData(*control));
    return layout;
}

ControlSettingStorage ControlSettingStorage::Create(const GameData::StorageData& stored)
{
    ControlSettingStorage layout;
    if (stored.Datas.empty() || layout.ReadText(stored.Datas))
        return layout;
    Log::Warning("The stored control layout is malformed. The built-in positions are used.");
    return {};
}

bool ControlSettingStorage::ReadText(std::string_view text)
{
    Json members;
    try {
        members = ParseJson(text);
    } catch (const std::runtime_error&) {
        return false;
    }
    if (!members.is_object())
        return false;

    for (const auto& [key, value] : members.items()) {
        if (!value.is_string())
            return false;
        const auto& valueText = value.get_ref<const std::string&>();
        if (key == ChangeCountKey && !Ombrine::Global::TryParseInt(valueText, ChangeCount))
            return false;

        // A number as the key only marks a record. The record's own text says which control it belongs to.
        int32_t number = 0;
        if (Ombrine::Global::TryParseInt(key, number) && !DataList.emplace_back().Deserialize(valueText))
            return false;
    }
    return true;
}

ControlSettingData ControlSettingStorage::Find(ControlSettingType type) const
{
    const auto record = std::ranges::find(DataList, type, &ControlSettingData::controlType);
    return record != DataList.end() ? *record : ControlSettingData{};
}

std::string ControlSettingStorage::Serialize()
{
    if (DataList.empty())
        return {};
    if (ChangeCount < INT32_MAX)
        ++ChangeCount;

    Json members;
    members[ChangeCountKey] = std::to_string(ChangeCount);
    for (const ControlSettingData& record : DataList)
        members[std::to_string(static_cast<int32_t>(record.controlType))] = record.Serialize();
    return members.dump();
}
