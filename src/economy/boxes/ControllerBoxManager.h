#pragma once
#include "app/ui/Then.h"
#include "core/patterns/Singleton.h"

#include <memory>
#include <vector>

namespace GameData {
class ControllerBoxData;
}

// Holds the account's unopened controller boxes.
class ControllerBoxManager : public Singleton<ControllerBoxManager> {
public:
    using Box = std::shared_ptr<GameData::ControllerBoxData>;
    using BoxList = std::vector<Box>;

    const BoxList& ControllerBoxDatas() const { return m_controllerBoxDatas; }

    const BoxList& GetControllerBoxDatas() const { return m_controllerBoxDatas; }

    void SetControllerBoxDatas(BoxList boxes) { m_controllerBoxDatas = std::move(boxes); }

    void AddControllerBoxData(Box box) { m_controllerBoxDatas.push_back(std::move(box)); }

    // This is the only change that the inventory screen is told of, even when the list is empty.
    void AddControllerBoxDatas(const BoxList& boxes)
    {
        m_controllerBoxDatas.insert(m_controllerBoxDatas.end(), boxes.begin(), boxes.end());
        OnUpdateInventory();
    }

    void SetAction(Then<> action) { OnUpdateInventory = std::move(action); }

private:
    BoxList m_controllerBoxDatas;
    Then<> OnUpdateInventory;
};
