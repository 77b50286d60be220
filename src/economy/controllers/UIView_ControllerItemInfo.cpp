/*
 * Shows one controller in detail and offers the actions on it. SetCallback stores the actions and
 * passes some on to the sealing group, the card and the stat page. SetData keeps the item, which
 * SetButtnCover and UpdateStatPoint read later, so it has to run before either of them.
 * SetButtnCover works out which buttons are covered, and runs again when the mint wait ends.
 */
#include "economy/controllers/UIView_ControllerItemInfo.h"

#include "app/ui/UIManager.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/Sealing.h"
#include "economy/controllers/UIPage_ControllerItemStat.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "economy/controllers/UIUnit_ControllerItemInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "modes/matching/MatchingController.h"

REGISTER(UIView_ControllerItemInfo, "V_ControllerItemInfo_canvas");

void UIView_ControllerItemInfo::Initialize()
{
    UIBase::Initialize();
    m_objStatToolTip->SetActive(false);
}

void UIView_ControllerItemInfo::OnTop(const std::any&)
{
    UIManager::Instance->SetTopmenuContentsName(FormatTag("System.TopMenuText.CorvaneControllerInfo.Name"));
}

void UIView_ControllerItemInfo::SetCallback(Actions actions)
{
    // The parameter is empty after the move, so the children are given copies from m_actions. The
    // view's own buttons call m_actions directly.
    m_actions = std::move(actions);
    m_objSealingGroup->onSealing = m_actions.onItemSealing;
    m_unitControllerItem->SetCallback(m_actions.onSelectSocket);
    m_pageStat->SetCallBack(m_actions.onStatPlus, m_actions.onStatMinus);
}

// The item must not be null: the info unit and the card accept null, but the lines after them
// dereference it.
void UIView_ControllerItemInfo::SetData(Equipment::Item item)
{
    m_itemData = std::move(item);
    // The end of the mint wait can change whether minting is possible, so the covers are worked
    // out again at that moment.
    m_unitItemInfo->SetData(m_itemData, {this, [this] { SetButtnCover(); }});
    m_unitControllerItem->SetData(m_itemData);
    // Exactly one of the two buttons is visible, and both run the same onItemEquip action.
    m_btnEquip->object->SetActive(!m_itemData->IsEquip());
    m_btnUnEquip->object->SetActive(m_itemData->IsEquip());
    // While a level-up is running its end time has not passed, and the same button then offers to
    // complete it at once.
    m_txtLevelUpButton->text = FormatTag(DateTimeExts::IsTimePassed(m_itemData->LevelUpTime())
                                             ? "System.Corvane.Controller.Button.LevelUp.Name"
                                             : "System.Corvane.Controller.Button.LevelUpForceComplete.Name");
    m_objSealingGroup->SetData(m_itemData->IsUnSealed, m_itemData->SealingCoolTime(), m_itemData->FirstSealCoolTime());
    SetButtnCover();
}

void UIView_ControllerItemInfo::SetButtnCover()
{
    const GameData::ControllerItemData& item = *m_itemData;
    const bool isSealed = !item.IsUnSealed;
    // A level-up running on this controller doesn't cause a cover here, because the button is then
    // needed to complete it. One running on another controller does.
    m_objLevelUpBtnCover->SetActive(isSealed || item.IsMaxLevel() ||
                                    ControllerItemManager::Instance()->IsLevelingOtherControllerItem(item.AssetID()));
    m_objRepairBtnCover->SetActive(isSealed || item.IsFullDurability());
    // Unlike its neighbours, this cover has no seal test of its own and goes by IsMintAble alone.
    m_objMintBtnCover->SetActive(!item.IsMintAble());
    // Matching covers both equip buttons, so the controller in use is marked as not changeable
    // during it.
    m_objEquipBtnCover->SetActive(isSealed || MatchingController::Matching());
    m_objUnEquipBtnCover->SetActive(isSealed || MatchingController::Matching());
}

void UIView_ControllerItemInfo::UpdateStatPoint(const ControllerItemAddStatModel& points)
{
    // The two button groups replace each other: the normal actions outside the stat mode, confirm
    // and cancel within it.
    m_objBtnGroup->SetActive(!points.IsAddStatMode);
    m_objBtnStatGroup->SetActive(points.IsAddStatMode);
    m_txtRemainStatPoint->text = FormatTag("System.Corvane.Controller.Button.Point.Name", points.RemainPoint);
    // The flag stays true in stat mode even when no points remain. After the last of three points
    // is placed, RemainPoint is 0 but the mode still holds it on.
    m_pageStat->SetData(*m_itemData, points.IsAddStatMode || points.RemainPoint > 0, points.AddStat);
}

void UIView_ControllerItemInfo::OnClickStatInfo()
{
    m_objStatToolTip->SetActive(!m_objStatToolTip->IsActive());
}
