#include "economy/controllers/Controller_ControllerItemInfo.h"

#include "app/popups/Notice.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/controllers/Sealing.h"
#include "economy/controllers/UIPopup_ControllerItemLevelUp.h"
#include "economy/controllers/UIPopup_ControllerItemRepair.h"
#include "economy/controllers/UIView_ControllerItemInfo.h"
#include "economy/jewels/SocketPopups.h"
#include "economy/minting/UIView_ControllerItemMint.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

static bool LiesAhead(DateTime time)
{
    return !DateTimeExts::IsTimePassed(time);
}

bool Controller_ControllerItemInfo::Enter(const SceneParam* argument)
{
    const auto* chosen = dynamic_cast<const SceneLobby_ControllerItemInfo::ControllerParam*>(argument);
    if (!chosen)
        return false;
    m_assetId = chosen->AssetId;
    return true;
}

void Controller_ControllerItemInfo::OpenUI()
{
    if (!ControllerItemManager::Instance()->GetControllerItemData(m_assetId))
        return;
    m_view = OpenView<UIView_ControllerItemInfo>();
    if (!m_view)
        return;
    m_view->SetCallback({
        .onItemLevelUp = {this, [this] { OnItemLevelUp(); }},
        .onItemRepair = {this, [this] { OnItemRepair(); }},
        .onItemMint = {this, [this] { OnItemMint(); }},
        .onItemEquip = {this, [this] { OnItemEquip(); }},
        .onItemSealing = {this, [this] { OnItemSealing(); }},
        .onSelectSocket = {this, [this](int32_t slot) { OnSelectSocket(slot); }},
        .onStatPlus = {this, [this](int32_t type) { OnStatStep(&ControllerItemAddStatModel::SetStatPlus, type); }},
        .onStatMinus = {this, [this](int32_t type) { OnStatStep(&ControllerItemAddStatModel::SetStatMinus, type); }},
        .onConfirmAddStat = {this, [this](bool isConfirmed) { OnConfirmAddStat(isConfirmed); }},
    });
    ControllerItemManager::Instance()->SetActionLevelUpEnd(Refresh());

    // After a lost reply the list comes anew, with what the server has done.
    ControllerItemManager::Instance()->SetActionItemDataChanged({this, &Controller_ControllerItemInfo::OnItemsChanged});
    SetData();
}

void Controller_ControllerItemInfo::OnTransitionEnd()
{
    // No scene change can begin before this one has returned.
    if (!m_item)
        After(0, [] { UIManager::Instance->ChangeUI(); });
}

bool Controller_ControllerItemInfo::LeaveMode()
{
    if (!UIManager::Instance->IsCurrentUI(eUIType::V_ControllerItemMint_canvas))
        return false;
    UIManager::Instance->CloseCurrentUI();
    return true;
}

void Controller_ControllerItemInfo::SetData()
{
    Equipment::Item item = ControllerItemManager::Instance()->GetControllerItemData(m_assetId);
    if (!item || !m_view)
        return;
    m_item = std::move(item);
    m_points = ControllerItemAddStatModel(m_item->StatPoint());
    m_view->SetData(m_item);
    m_view->UpdateStatPoint(m_points);
}

void Controller_ControllerItemInfo::OnItemsChanged(const ControllerItemManager::ItemList&)
{
    SetData();
}

Then<> Controller_ControllerItemInfo::Refresh()
{
    return {this, [this] { SetData(); }};
}

void Controller_ControllerItemInfo::OnItemLevelUp()
{
    const bool isOtherLeveling = ControllerItemManager::Instance()->IsLevelingOtherControllerItem(m_assetId);

    // Until the server has confirmed the end of a level-up, it refuses the next one.
    const Equipment::Item last = ControllerItemManager::Instance()->LevelUpControllerItemData();
    const bool isEnding = last && last->LevelUpTime() == m_item->LevelUpTime() && !LiesAhead(m_item->LevelUpTime());
    if (Equipment::Allows({
            {!m_item->IsUnSealed, "System.Corvane.Controller.TimeNotice.LevelUp.05.Name"},
            {isEnding, "System.Corvane.Controller.TimeNotice.LevelUp.01.Name"},
            {m_item->IsMaxLevel(), "System.Corvane.Controller.TimeNotice.LevelUp.06.Name"},
            {isOtherLeveling, "System.Corvane.Controller.TimeNotice.LevelUp.02.Name"},
        }))
        UIPopup_ControllerItemLevelUp::Open(Refresh(), m_item);
}

void Controller_ControllerItemInfo::OnItemRepair()
{
    if (Equipment::Allows({
            {!m_item->IsUnSealed, "System.Corvane.Controller.TimeNotice.Repair.03.Name"},
            {m_item->IsFullDurability(), "System.Corvane.Controller.TimeNotice.Repair.01.Name"},
        }))
        UIPopup_ControllerItemRepair::Open(Refresh(), m_item);
}

void Controller_ControllerItemInfo::OnItemMint()
{
    if (!Equipment::CheckNotMatching())
        return;
    if (Equipment::Allows({
            {!m_item->IsUnSealed, "System.Corvane.Controller.TimeNotice.Mint.08.Name"},
            {m_item->IsMaxMint(), "System.Corvane.Controller.TimeNotice.Mint.01.Name"},
            {!m_item->IsFullDurability(), "System.Corvane.Controller.TimeNotice.Mint.02.Name"},
            {!m_item->IsMintableLevel(), "System.Corvane.Controller.TimeNotice.Mint.03.Name"},
            {LiesAhead(m_item->MintCoolTime()), "System.Corvane.Controller.TimeNotice.Mint.04.Name"},
        }))
        UIView_ControllerItemMint::Open(Refresh(), m_item);
}

void Controller_ControllerItemInfo::OnItemEquip()
{
    if (!Equipment::Allows({
            {MatchingController::Matching(), "System.Corvane.Controller.TimeNotice.Use.01.Name"},
            {!m_item->IsUnSealed, "System.Corvane.Controller.TimeNotice.Use.03.Name"},
        }))
        return;
    const bool equips = !m_item->IsEquip();
    UIManager::Instance->ShowSystemMsg(
        FormatTag(equips ? "System.Corvane.Controller.PopUp.Title.ControllerUse.Name"
                         : "System.Corvane.Controller.PopUp.Title.ControllerNotUse.Name"),
        FormatTag(equips ? "System.Corvane.Controller.PopUp.Desc.ControllerUse.01.Name"
                         : "System.Corvane.Controller.PopUp.Desc.ControllerNotUse.01.Name"),
        SystemMsgType::Type_OkCancel, Then<>{this, [this, equips] { SendEquip(equips); }}, {});
}

void Controller_ControllerItemInfo::SendEquip(bool equips)
{
    const auto answered = [this, equips] {
        SoundManager::Instance()->PlaySound(equips ? StringDefine::ControllerItemEquip
                                                   : StringDefine::ControllerItemUnEquip);
        SetData();
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemEquip(m_assetId, equips ? 1 : 0, {this, answered});
}

void Controller_ControllerItemInfo::OnItemSealing()
{
    if (Equipment::CheckNotMatching() && (!m_item->IsUnSealed || AllowsSealing()))
        Equipment::ChangeSeal(Equipment::SealType::Controller, m_item, Refresh());
}

bool Controller_ControllerItemInfo::AllowsSealing() const
{
    return Equipment::Allows({
        {LiesAhead(m_item->FirstSealCoolTime()), "System.Corvane.Controller.TimeNotice.CanNotSealing.01.Name"},
        {LiesAhead(m_item->SealingCoolTime()), "System.Corvane.NFT.TimeNotice.CanNotSealing.06.Name"},
        {LiesAhead(m_item->LevelUpTime()), "System.Corvane.NFT.TimeNotice.CanNotSealing.01.Name"},
        {m_item->IsEquipSocket(), "System.Corvane.NFT.TimeNotice.CanNotSealing.02.Name"},
        {m_item->StatPoint() > 0, "System.Corvane.NFT.TimeNotice.CanNotSealing.03.Name"},
        {!m_item->IsFullDurability(), "System.Corvane.NFT.TimeNotice.CanNotSealing.04.Name"},
        {LiesAhead(m_item->MintCoolTime()), "System.Corvane.NFT.TimeNotice.CanNotSealing.09.Name"},
        {m_item->IsEquip(), "System.Corvane.NFT.TimeNotice.CanNotSealing.10.Name"},
    });
}

void Controller_ControllerItemInfo::OnSelectSocket(int32_t slot)
{
    if (!m_item->IsUnSealed)
        return Notice("System.Corvane.Controller.TimeNotice.JewelEquip.02.Name");
    if (const GameData::SocketData* socket = m_item->GetSocketData(slot))
        SocketTask{m_assetId, *socket, Refresh()}.Begin();
}

void Controller_ControllerItemInfo::OnStatStep(bool (ControllerItemAddStatModel::*step)(int32_t), int32_t statType)
{
    if (!Equipment::Allows({
            {!m_item->IsUnSealed, "System.Corvane.Controller.TimeNotice.StatAdd.02.Name"},
            {m_item->StatPoint() <= 0, "System.Corvane.Controller.TimeNotice.StatAdd.01.Name"},
        }))
        return;
    m_points.IsAddStatMode = true;
    std::invoke(step, m_points, statType);
    m_view->UpdateStatPoint(m_points);
}

void Controller_ControllerItemInfo::OnConfirmAddStat(bool isConfirmed)
{
    if (isConfirmed) {
        NetworkManager::WEB<ControllerCalls>()->SendControllerAddStat(m_assetId, m_points.AddStat, Refresh());
        return;
    }
    m_points.Reset();
    m_view->UpdateStatPoint(m_points);
}
