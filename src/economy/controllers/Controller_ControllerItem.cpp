#include "economy/controllers/Controller_ControllerItem.h"

#include "app/ui/PopupBase.h"
#include "app/ui/ShortCutManager.h"
#include "core/ids/goods.h"
#include "core/ids/shortcuts.h"
#include "data/messages/ControllerMessages.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "economy/boxes/UIPopup_MysteryBox.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/controllers/UIView_ControllerItem.h"
#include "economy/jewels/SocketPopups.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

void Controller_ControllerItem::OpenUI()
{
    m_view = OpenView<UIView_ControllerItem>();
    if (!m_view)
        return;
    m_view->SetCallback({this, [] { ShortCutManager::ShortCut(ShortCutType::Inventory, 0); }},
                        {this, [this](int32_t boxNo) { OnMysteryBoxPopup(boxNo); }});
    m_view->SetDetailsCallback({this, [this] { OnOpenDetails(); }});
    m_view->SetSocketCallback({this, [this](int32_t slot) { OnSelectSocket(slot); }});
    ControllerItemManager::Instance()->SetActionLevelUpEnd({this, [this] { OnUpdateControllerItem(); }});

    const auto answered = [this](const ControllerItemEquipInfoResponse& reply) {
        Show();
        if (m_view && reply.miningInfo)
            m_view->SetFmInfo(*reply.miningInfo);
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemEquipInfo({this, answered});
}

void Controller_ControllerItem::Show()
{
    const ControllerItemManager& owned = *ControllerItemManager::Instance();
    if (m_view)
        m_view->SetData(owned.GetEquipControllerItemData(), owned.GetMysteryBoxDatas());
}

void Controller_ControllerItem::OnUpdateControllerItem()
{
    ControllerItemManager::Instance()->UpdateEquipControllerItemData();
    Show();
}

void Controller_ControllerItem::OnOpenDetails()
{
    if (const Equipment::Item item = ControllerItemManager::Instance()->GetEquipControllerItemData())
        SceneLobby_ControllerItemInfo::Open(item->AssetID());
}

void Controller_ControllerItem::OnMysteryBoxPopup(int32_t boxNo)
{
    const auto& boxes = ControllerItemManager::Instance()->GetMysteryBoxDatas();
    const auto box = std::ranges::find(boxes, boxNo, &GameData::MysteryBoxData::No);
    if (box == boxes.end())
        return;
    UIPopup_MysteryBox::Open({this, [this] { Show(); }}, *box,
                             (*box)->State == MysteryBoxState::Lock && UIPopup_MysteryBox::IsAnyBoxOpening());
}

void Controller_ControllerItem::OnSelectSocket(int32_t slot)
{
    const Equipment::Item item = ControllerItemManager::Instance()->GetEquipControllerItemData();
    if (const GameData::SocketData* socket = item ? item->GetSocketData(slot) : nullptr)
        SocketTask{item->AssetID(), *socket, {this, [this] { OnUpdateControllerItem(); }}}.Begin();
}
