#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"

#include <memory>
#include <vector>

namespace GameData {
class ControllerJewelData;
}

using JewelList = std::vector<std::shared_ptr<GameData::ControllerJewelData>>;

// Holds the account's jewels for controllers. The three Get functions clear the marks that a list on screen left on the
// jewels they return.
class ControllerJewelManager : public Singleton<ControllerJewelManager> {
public:
    const JewelList& ControllerJewelDatas() const { return m_controllerJewelDatas; }

    void SetControllerJewelDatas(JewelList jewels) { m_controllerJewelDatas = std::move(jewels); }

    // Replaces the jewel with the same asset id, or adds a new one.
    void UpdateControllerJewelData(std::shared_ptr<GameData::ControllerJewelData> jewel);

    // Removes the owned jewels that have the asset id of any of these.
    void RemoveControllerJewelDatas(JewelList jewels);

    // Returns null for an unknown id.
    std::shared_ptr<GameData::ControllerJewelData> GetControllerJewelData(int64_t assetId);

    // Returns the jewels that sit in no socket. Only the list is new; the jewels are shared.
    JewelList GetCloneControllerJewelDatas();

    // Returns the jewels of a type that can go into a socket: they are loose and unsealed.
    JewelList GetNoneEquipControllerJewelDatas(JewelType jewelType);

private:
    JewelList m_controllerJewelDatas;
};
