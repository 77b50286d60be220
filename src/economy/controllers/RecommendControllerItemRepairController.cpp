#include "economy/controllers/RecommendControllerItemRepairController.h"

#include "app/ui/UIManager.h"
#include "core/patterns/Singleton.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/UIPopup_ControllerItemRepair.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_RecommendControllerRepair, "P_RecommendControllerRepair_canvas");

namespace {
struct RepairReminder : Singleton<RepairReminder> {
    bool m_showRepairPopup = false;
};
} // namespace

void RecommendControllerItemRepairController::ShowRepairPopup(bool show)
{
    RepairReminder::Instance()->m_showRepairPopup = show;
}

bool RecommendControllerItemRepairController::TryOpen()
{
    if (!std::exchange(RepairReminder::Instance()->m_showRepairPopup, false))
        return false;
    const Equipment::Item item = ControllerItemManager::Instance()->GetEquipControllerItemData();
    if (!item || item->Durability > std::max(0, TableData::ConfigTable::RecommandControllerItemRepaireValue()))
        return false;
    OpenPopup(&UIPopup_RecommendControllerRepair::SetData, item->Durability <= 0);
    return true;
}

void RecommendControllerItemRepairController::OpenControllerRepairPopup()
{
    if (Equipment::Item item = ControllerItemManager::Instance()->GetEquipControllerItemData())
        UIPopup_ControllerItemRepair::Open({}, std::move(item));
}

void UIPopup_RecommendControllerRepair::SetData(bool isBroken)
{
    m_txtTitle->text = FormatTag(isBroken ? "System.Corvane.Controller.PopUp.Recommend.Repair.Title.02.Name"
                                          : "System.Corvane.Controller.PopUp.Recommend.Repair.Title.01.Name");
    m_txtMsg->text = FormatTag(isBroken ? "System.Corvane.Controller.PopUp.Recommend.Repair.Desc.02.Name"
                                        : "System.Corvane.Controller.PopUp.Recommend.Repair.Desc.01.Name");
}

void UIPopup_RecommendControllerRepair::OnClickRepair()
{
    Close();
    RecommendControllerItemRepairController::OpenControllerRepairPopup();
}
