#include "lobby/profile/LobbyFighterManager.h"

#include "app/widgets/SpineManager.h"
#include "core/ids/goods.h"
#include "data/messages/CommonRecords.h"
#include "data/tables/account/LobbyBGMTable.h"
#include "data/tables/account/LobbyFighterBGTable.h"
#include "data/tables/account/LobbyFighterTable.h"
#include "data/tables/account/LobbyFighterVoiceTable.h"
#include "engine/system/Application.h"

#include <set>

namespace lobby_cosmetics {
// The kind and table index of everything that a server has reported as owned.
static std::set<std::pair<GoodsType, int32_t>> s_acquireHistory;

static const bool s_resets = OnReset([] {
    s_acquireHistory.clear();
    LobbyFighterManager::Initialize();
});

template <class Entry>
Entry First(const std::vector<Entry>& owned)
{
    return owned.empty() ? nullptr : owned.front();
}

template <class Entry>
Entry Find(const std::vector<Entry>& owned, int32_t index, int32_t no, std::type_identity_t<Entry> otherwise)
{
    for (const Entry& entry : owned)
        if (entry->Index() == index && entry->No == no)
            return entry;
    return otherwise;
}

template <class Table, class Data>
void Take(const LobbyFighterInfo& info, std::vector<std::shared_ptr<Data>>& owned, std::shared_ptr<Data>& applied)
{
    s_acquireHistory.emplace(static_cast<GoodsType>(info.ItemType), info.ItemIndex);
    std::shared_ptr<Data> entry = Find(owned, info.ItemIndex, info.ItemNo, nullptr);
    if (const auto* row = Table::Find(info.ItemIndex); row && !entry)
        entry = owned.emplace_back(std::make_shared<Data>(row, info.ItemNo));
    if (info.EquipItem == 1)
        applied = entry;
}
} // namespace lobby_cosmetics

void LobbyFighterManager::Initialize()
{
    LobbyFighterDataList.clear();
    LobbyFighterBGDataList = {std::make_shared<LobbyFighterBGData>(nullptr, 0)};
    LobbyFighterVoiceDataList = {std::make_shared<LobbyFighterVoiceData>(nullptr, 0)};
    LobbyBGMDataList.clear();
    SetDefaultData();
}

void LobbyFighterManager::SetDefaultData()
{
    ApplyLobbyFighterData = DefaultLobbyFighterData();
    ApplyLobbyFighterBGData = DefaultLobbyFighterBGData();
    ApplyLobbyFighterVoiceData = DefaultLobbyFighterVoiceData();
    ApplyLobbyBGMData = DefaultLobbyBGMData();
}

void LobbyFighterManager::UpdateData(std::span<const LobbyFighterInfo> infos)
{
    using lobby_cosmetics::Take;
    if (infos.empty())
        return;
    SetDefaultData();
    for (const LobbyFighterInfo& info : infos) {
        const auto type = static_cast<GoodsType>(info.ItemType);
        if (type == GoodsType::LobbyFighter)
            Take<TableData::LobbyFighterTable>(info, LobbyFighterDataList, ApplyLobbyFighterData);
        else if (type == GoodsType::LobbyFighterBG)
            Take<TableData::LobbyFighterBGTable>(info, LobbyFighterBGDataList, ApplyLobbyFighterBGData);
        else if (type == GoodsType::LobbyFighterVoice)
            Take<TableData::LobbyFighterVoiceTable>(info, LobbyFighterVoiceDataList, ApplyLobbyFighterVoiceData);
        else if (type == GoodsType::LobbyBGM)
            Take<TableData::LobbyBGMTable>(info, LobbyBGMDataList, ApplyLobbyBGMData);
    }
}

void LobbyFighterManager::Show(SpineManager& display, const LobbyFighterData* fighter,
                               const LobbyFighterBGData* background)
{
    display.SetCharacterAsync(fighter ? fighter->BundleName() : "", fighter ? fighter->AssetName() : "",
                              background ? background->FullPath() : "");
}

std::string LobbyFighterManager::LobbyBGM()
{
    return ApplyLobbyBGMData ? ApplyLobbyBGMData->BGMPath() : std::string();
}

// --- Fighter ---

LobbyFighterManager::Fighter LobbyFighterManager::DefaultLobbyFighterData()
{
    return lobby_cosmetics::First(LobbyFighterDataList);
}

bool LobbyFighterManager::IsFirstAcquireLobbyFighter(int32_t index)
{
    return !lobby_cosmetics::s_acquireHistory.contains({GoodsType::LobbyFighter, index});
}

// --- Background ---

LobbyFighterManager::Background LobbyFighterManager::DefaultLobbyFighterBGData()
{
    return lobby_cosmetics::First(LobbyFighterBGDataList);
}

bool LobbyFighterManager::IsFirstAcquireLobbyFighterBg(int32_t index)
{
    return !lobby_cosmetics::s_acquireHistory.contains({GoodsType::LobbyFighterBG, index});
}

// --- Voice ---

LobbyFighterManager::Voice LobbyFighterManager::DefaultLobbyFighterVoiceData()
{
    return lobby_cosmetics::First(LobbyFighterVoiceDataList);
}

bool LobbyFighterManager::IsFirstAcquireLobbyFighterVoice(int32_t index)
{
    return !lobby_cosmetics::s_acquireHistory.contains({GoodsType::LobbyFighterVoice, index});
}

// --- Music ---

LobbyFighterManager::Music LobbyFighterManager::DefaultLobbyBGMData()
{
    return lobby_cosmetics::First(LobbyBGMDataList);
}

bool LobbyFighterManager::IsFirstAcquireLobbyBGM(int32_t index)
{
    return !lobby_cosmetics::s_acquireHistory.contains({GoodsType::LobbyBGM, index});
}

// --- Nothing calls these yet ---

LobbyFighterManager::Fighter LobbyFighterManager::GetLobbyFighterData(int32_t index, int32_t no)
{
    return lobby_cosmetics::Find(LobbyFighterDataList, index, no, DefaultLobbyFighterData());
}

LobbyFighterManager::Background LobbyFighterManager::GetLobbyFighterBGData(int32_t index, int32_t no)
{
    return lobby_cosmetics::Find(LobbyFighterBGDataList, index, no, DefaultLobbyFighterBGData());
}

LobbyFighterManager::Voice LobbyFighterManager::GetLobbyFighterVoiceData(int32_t index, int32_t no)
{
    return lobby_cosmetics::Find(LobbyFighterVoiceDataList, index, no, DefaultLobbyFighterVoiceData());
}

LobbyFighterManager::Music LobbyFighterManager::GetLobbyBGMData(int32_t index, int32_t no)
{
    return lobby_cosmetics::Find(LobbyBGMDataList, index, no, DefaultLobbyBGMData());
}
