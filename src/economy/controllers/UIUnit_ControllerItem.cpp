/*
 * Fills the cards that picture a controller, from the whole card down to the pips of a socket's
 * grade. UIUnit_ControllerItem hands each socket its data, and the socket passes grade and type on
 * to UIUnit_SocketGrade. Taps go the other way: a socket reports its slot number through the
 * callback that the card gave it. Filling a socket removes its sealed look, so the card applies
 * the seal after its sockets are filled.
 */
#include "economy/controllers/UIUnit_ControllerItem.h"

#include "app/widgets/ColorChanger.h"
#include "app/widgets/UITextureLoader.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_SocketGrade);
REGISTER(UIUnit_ControllerItemSocket);
REGISTER(UIUnit_ControllerItem);
REGISTER(UIUnit_ControllerItemBrief);

void UIUnit_SocketGrade::SetData(int32_t grade, int32_t type)
{
    // Grade 3 shows pips 0 to 2 and hides 3 and 4; grade 0 hides the whole row, and a grade above
    // 5 shows no more than the five pips there are.
    for (int32_t pip = 0; pip < std::ssize(m_chagerSocketType); ++pip) {
        m_chagerSocketType[pip]->object->SetActive(pip < grade);
        Equipment::ShowPreset(*m_chagerSocketType[pip], type);
    }
}

void UIUnit_ControllerItemSocket::SetData(const GameData::SocketData& socket)
{
    m_slotIndex = socket.SlotIndex;
    // An asset id of 0 means that the socket is empty.
    const bool holdsJewel = socket.JewelAssetID != 0;
    // A closed socket shows the lock, along with the effect if it can be opened or m_objOpenAble
    // if it can't. An open one shows either the add mark or the jewel.
    m_objOpenAbleEffect->SetActive(!socket.IsOpen && socket.IsOpenAble);
    m_objLock->SetActive(!socket.IsOpen);
    m_objOpenAble->SetActive(!socket.IsOpenAble);
    m_objAddJewel->SetActive(socket.IsOpen && !holdsJewel);
    m_objJewel->SetActive(socket.IsOpen && holdsJewel);
    // A closed socket shows a single pip, whatever grade its data holds.
    m_imgSocketGrade->SetData(socket.IsOpen ? socket.Grade : 1, socket.Type);
    SetSealed(false);
    if (!holdsJewel)
        return;
    // The lookup may give null. The socket then still looks filled, but has no level text and an
    // empty picture path.
    const Equipment::Jewel jewel = ControllerJewelManager::Instance()->GetControllerJewelData(socket.JewelAssetID);
    m_txtLevel->text = jewel ? FormatTag("System.Corvane.Controller.Common.Value.01.Name", jewel->Level()) : "";
    UITextureLoader::StartLoad(m_rawIcon, jewel ? jewel->GetThumbnailPath() : "");
}

void UIUnit_ControllerItemSocket::SetSealed(bool isSealed)
{
    m_objSealed->SetActive(isSealed && Equipment::ShowsTokens());
}

void UIUnit_ControllerItem::SetCallback(const Then<int32_t>& socketSelected)
{
    for (const auto& socket : m_unitSockets)
        socket->SetCallback(socketSelected);
}

void UIUnit_ControllerItem::SetData(const Equipment::Item& item)
{
    // Null is tested before IsEmpty is read, and the return below keeps a hidden card from
    // dereferencing a null item.
    SetActive(item && !item->IsEmpty);
    if (!isActive())
        return;
    // Closes a tooltip that was left open for the controller shown before.
    OnClickHideToolTip();
    m_txtTokenID->text = item->TokenID();
    // At most one of these two is shown: the tooltip button for a controller that is not an NFT,
    // the mark for one that is. Without token display both are hidden.
    m_objTooltipBtn->object->SetActive(Equipment::ShowsTokens() && !item->IsNFT);
    m_objNFT->SetActive(Equipment::ShowsTokens() && item->IsNFT);
    m_txtGrade->text = item->GetGradeName();
    Equipment::ShowPreset(*m_changerGradeColor, static_cast<int32_t>(item->Grade()));
    Equipment::ShowPreset(*m_changerIconBgColor, static_cast<int32_t>(item->Grade()));
    Equipment::ShowPicture(m_rawIcon, *item);
    // The shorter list sets the bound, so neither is read past its end: three entries fill the
    // first three of the four sockets.
    for (size_t i = 0; i < std::min(m_unitSockets.size(), item->GetSocketDatas().size()); ++i)
        m_unitSockets[i]->SetData(item->GetSocketDatas()[i]);
    m_objLeveling->SetActive(!DateTimeExts::IsTimePassed(item->LevelUpTime()));
    m_objEquip->SetActive(item->IsEquip());
    // Has to follow the loop above, since a socket's SetData takes the sealed look off again.
    ShowSeal(*item);
}

void UIUnit_ControllerItem::ShowSeal(const GameData::ControllerItemData& item)
{
    const bool looksSealed = Equipment::ShowsTokens() && !item.IsUnSealed;
    m_objSealed->SetActive(looksSealed);
    // The sockets need no call here, because SetData has just cleared their seals. The dimmed
    // picture is loaded for a sealed look only.
    if (!looksSealed)
        return;
    Equipment::ShowPicture(m_rawIconDim, item);
    for (const auto& socket : m_unitSockets)
        socket->SetSealed(true);
}

void UIUnit_ControllerItem::OnClickShowToolTip()
{
    m_objTokenIDToolTip->object->SetActive(true);
}

void UIUnit_ControllerItem::OnClickHideToolTip()
{
    m_objTokenIDToolTip->object->SetActive(false);
}

// Takes a reference, so a caller that holds an Equipment::Item must make sure that it isn't null
// before dereferencing it.
void UIUnit_ControllerItemBrief::SetData(const GameData::ControllerItemData& item)
{
    m_txtTokenID->text = item.TokenID();
    m_txtGrade->text = item.GetGradeName();
    Equipment::ShowPreset(*m_changerGradeColor, static_cast<int32_t>(item.Grade()));
    Equipment::ShowPicture(m_rawIcon, item);
    m_objEquipIcon->SetActive(item.IsEquip());
}
