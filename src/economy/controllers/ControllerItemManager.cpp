#include "economy/controllers/ControllerItemManager.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/goods.h"
#include "core/time/DateTimeExts.h"
#include "core/time/Time.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/boxes/UIPopup_MysteryBoxNoti.h"
#include "economy/controllers/AssetList.h"
#include "economy/controllers/MatchWear.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(ControllerItemManager);

namespace {
// UIView_ControllerItem shows as many boxes, and the local servers give no more (servers/game/MatchPay.cpp).
constexpr size_t MysteryBoxPlaces = 4;

constexpr float LevelUpPollSeconds = 1;

bool IsLevelingUp(const ControllerItemManager::Item& item)
{
    return item && !DateTimeExts::IsTimePassed(item->LevelUpTime());
}

// Estimates the durability that a battle takes; the server decides the real loss.
double DurabilityCostOfBattle(float resilience)
{
    using TableData::ConfigTable;
    const MatchWear wear{.least = ConfigTable::GetControllerItemDurabilityDecreaseMin(),
                         .exponent = ConfigTable::GetControllerItemDurabilityDecrease1(),
                         .base = ConfigTable::GetControllerItemDurabilityDecrease2(),
                         .factor = ConfigTable::GetControllerItemDurabilityDecrease3(),
                         .scale = ConfigTable::GetControllerItemDurabilityDecrease4()};
    return wear.For(resilience);
}
} // namespace

const ControllerItemManager::ItemList& ControllerItemManager::GetControllerItemDatas()
{
    for (const Item& item : m_controllerItemDatas)
        item->Init();
    return m_controllerItemDatas;
}

ControllerItemManager::Item ControllerItemManager::GetControllerItemData(int64_t assetId)
{
    Item item = AssetList::Find(m_controllerItemDatas, assetId);
    if (item)
        item->Init();
    return item;
}

bool ControllerItemManager::IsLevelingOtherControllerItem(int64_t assetId) const
{
    return std::ranges::any_of(m_controllerItemDatas,
                               [&](const Item& item) { return item->AssetID() != assetId && IsLevelingUp(item); });
}

bool ControllerItemManager::HasStatPoints() const
{
    return std::ranges::any_of(m_controllerItemDatas, [](const Item& item) { return item->StatPoint() > 0; });
}

void ControllerItemManager::SetControllerItemDatas(ItemList items, bool checkLevelUp)
{
    m_controllerItemDatas = std::move(items);

    // The end of the watched level-up is being reported.
    const bool isEnding = m_levelUpControllerItemData && !IsLevelingUp(m_levelUpControllerItemData);
    if (!checkLevelUp && isEnding) {
        m_itemDataChagned.Invoke(m_controllerItemDatas);
        return;
    }
    const auto leveling = std::ranges::find_if(m_controllerItemDatas, IsLevelingUp);
    UpdateLevelUpControllerItemData(leveling == m_controllerItemDatas.end() ? nullptr : *leveling);
}

void ControllerItemManager::AddControllerItemData(Item item)
{
    m_controllerItemDatas.push_back(std::move(item));
    m_itemDataChagned.Invoke(m_controllerItemDatas);
}

void ControllerItemManager::UpdateControllerItemData(Item item, bool checkLevelUp)
{
    AssetList::ReplaceOrAppend(m_controllerItemDatas, item);
    if (checkLevelUp)
        UpdateLevelUpControllerItemData(std::move(item));
    else
        m_itemDataChagned.Invoke(m_controllerItemDatas);
}

void ControllerItemManager::UpdateLevelUpControllerItemData(Item item)
{
    m_isLevlingItem = IsLevelingUp(item);
    m_levelUpControllerItemData = m_isLevlingItem ? std::move(item) : nullptr;
    m_levelUpItemChanged.Invoke(m_isLevlingItem, m_levelUpControllerItemData);
    m_itemDataChagned.Invoke(m_controllerItemDatas);
}

ControllerItemManager::Item ControllerItemManager::GetEquipControllerItemData() const
{
    return m_equippedAssetId ? AssetList::Find(m_controllerItemDatas, *m_equippedAssetId) : nullptr;
}

void ControllerItemManager::SetEquipControllerItemData(Item item)
{
    m_equippedAssetId.reset();
    if (!item)
        return;
    m_equippedAssetId = item->AssetID();
    AssetList::ReplaceOrAppend(m_controllerItemDatas, std::move(item));
}

void ControllerItemManager::UpdateEquipControllerItemData()
{
    const auto equipped = std::ranges::find_if(m_controllerItemDatas, &GameData::ControllerItemData::IsEquip);
    m_equippedAssetId.reset();
    if (equipped != m_controllerItemDatas.end())
        m_equippedAssetId = (*equipped)->AssetID();
}

void ControllerItemManager::UpdateEquipControllerItemDurability(int32_t value)
{
    if (const Item equipped = GetEquipControllerItemData())
        equipped->SetDurability(value);
}

bool ControllerItemManager::CheckEquipItemDurability() const
{
    const Item equipped = GetEquipControllerItemData();
    if (!equipped)
        return true;
    const float resilience = equipped->GetTotalStat(ControllerItemStatType::Resilience);
    return DurabilityCostOfBattle(resilience) <= equipped->Durability;
}

void ControllerItemManager::OnFrame()
{
    // A failed report would open its retry over the fight.
    if (!m_isLevlingItem || SceneManager::IsInGameSceneCurrent())
        return;
    m_fTime += Time::deltaTime();
    if (m_fTime < LevelUpPollSeconds)
        return;
    m_fTime = 0;
    if (IsLevelingUp(m_levelUpControllerItemData))
        return;

    // The item stays set, and the reply ends the watch or starts it again.
    m_isLevlingItem = false;
    SendControllerLevelUpEnd();
}

void ControllerItemManager::SendControllerLevelUpEnd()
{
    if (!m_levelUpControllerItemData)
        return;

    // The reply may lack the item, or be a refusal. Whether the next level-up may begin is then up to the server.
    const auto forget = [this] {
        if (m_levelUpControllerItemData && !IsLevelingUp(m_levelUpControllerItemData))
            UpdateLevelUpControllerItemData(nullptr);
    };
    const auto ended = [this, forget] {
        forget();
        onLevelUpEnd();
    };
    NetworkManager::WEB<ControllerCalls>()
        ->SendControllerLevelUpEnd(m_levelUpControllerItemData->AssetID(), {this, ended})
        .OnRefused({this, [forget](int32_t) { forget(); }});
}

void ControllerItemManager::SetMysetryBoxDatas(MysteryBoxList boxes)
{
    m_mysteryBoxDatas = std::move(boxes);
    m_mysteryBoxDataChagned.Invoke(m_mysteryBoxDatas);
}

void ControllerItemManager::AddMysteryBox(const MysteryBoxList& boxes)
{
    m_mysteryBoxDatas.insert(m_mysteryBoxDatas.end(), boxes.begin(), boxes.end());
    m_mysteryBoxDataChagned.Invoke(m_mysteryBoxDatas);
}

bool ControllerItemManager::IsOepnMysterBoxNoti() const
{
    return LocalPrefsManager::IsMysteryBoxNoti() && m_mysteryBoxDatas.size() == MysteryBoxPlaces;
}

void ControllerItemManager::OpenMysterBoxNoti()
{
    UIPopup_MysteryBoxNoti::Open();
}
