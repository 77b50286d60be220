#include "lobby/pass/UIUnit_EventReward.h"

#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/events/BattlePassData.h"

REGISTER(UIUnit_EventReward);

void UIUnit_EventReward::UpdateContent(const std::shared_ptr<EventRewardData>& slot)
{
    m_data = slot;
    m_txtLevel->text = FormatTag("System.BattlePass_RewardLv.Name", slot->Level);
    m_objCurrentLevel->SetActive(slot->Level == slot->PassLevel);
    ShowProgress(*slot);
    ShowGoods(*slot);
    m_objFree->SetActive(slot->IsFree);
    m_objLock->SetActive(slot->IsLock);
    m_objGet->SetActive(slot->IsGet);
    m_objComplete->SetActive(slot->IsComplete);
}

// The way from one level to the next begins in the right half of one cell and ends in the left half of its neighbour.
void UIUnit_EventReward::ShowProgress(const EventRewardData& slot)
{
    const float share =
        slot.RewardMaxExp == 0 ? 1 : static_cast<float>(slot.RewardExp) / static_cast<float>(slot.RewardMaxExp);
    const bool isOverHalf = share > 0.5f;
    const bool holdsTip = slot.Level == (isOverHalf ? slot.PassLevel + 1 : slot.PassLevel);
    m_objExpInfoL->SetActive(holdsTip && isOverHalf);
    m_objExpInfoR->SetActive(holdsTip && !isOverHalf);
    ShowBarHalves(slot.Level != 1, !slot.IsLast);
    if (!holdsTip) {
        const float filled = slot.PassLevel >= slot.Level ? 1 : 0;
        return FillBar(filled, filled);
    }

    Text* label = isOverHalf ? m_txtExpL : m_txtExpR;
    label->text = FormatTag("System.BattlePass_LvValue.Name", slot.RewardExp, slot.RewardMaxExp);
    if (isOverHalf)
        FillBar(share, 0);
    else
        FillBar(1, share);
}

void UIUnit_EventReward::ShowGoods(const EventRewardData& slot)
{
    const int64_t count = ShowReward(slot.RewardIndex);
    if (count > 0) {
        m_unitCommonReward->ShowBG(false);
        m_unitCommonReward->ShowCount(false);
    }
    m_txtCount->text = StringDefine::LongToDispalyString(count);
    m_txtFreeCount->text = StringDefine::LongToDispalyString(count);
    m_txtCount->object->SetActive(count > 1 && !slot.IsFree);
    m_txtFreeCount->object->SetActive(count > 1 && slot.IsFree);
}

void UIUnit_EventReward::OnClickGetReward()
{
    // The action may refill this cell, so the slot is held here.
    const std::shared_ptr<EventRewardData> slot = m_data;
    if (slot && !slot->IsLock && slot->onAction)
        slot->onAction(slot->Index);
}
