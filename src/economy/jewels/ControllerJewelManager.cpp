#include "economy/jewels/ControllerJewelManager.h"

#include "data/model/equipment/ControllerJewelData.h"
#include "economy/controllers/AssetList.h"

namespace {
template <class Matches>
JewelList ListLooseJewels(const JewelList& owned, const Matches& matches)
{
    JewelList loose;
    for (const auto& jewel : owned) {
        if (jewel->ControllerAssetId() != 0 || !matches(*jewel))
            continue;
        jewel->Init();
        loose.push_back(jewel);
    }
    return loose;
}
} // namespace

void ControllerJewelManager::UpdateControllerJewelData(std::shared_ptr<GameData::ControllerJewelData> jewel)
{
    AssetList::ReplaceOrAppend(m_controllerJewelDatas, std::move(jewel));
}

void ControllerJewelManager::RemoveControllerJewelDatas(JewelList jewels)
{
    std::erase_if(m_controllerJewelDatas,
                  [&](const auto& owned) { return AssetList::Find(jewels, owned->AssetID()) != nullptr; });
}

std::shared_ptr<GameData::ControllerJewelData> ControllerJewelManager::GetControllerJewelData(int64_t assetId)
{
    auto jewel = AssetList::Find(m_controllerJewelDatas, assetId);
    if (jewel)
        jewel->Init();
    return jewel;
}

JewelList ControllerJewelManager::GetCloneControllerJewelDatas()
{
    return ListLooseJewels(m_controllerJewelDatas, [](const auto&) { return true; });
}

JewelList ControllerJewelManager::GetNoneEquipControllerJewelDatas(JewelType jewelType)
{
    return ListLooseJewels(m_controllerJewelDatas,
                           [&](const auto& jewel) { return jewel.IsUnSealed && jewel.GetJewelType() == jewelType; });
}
