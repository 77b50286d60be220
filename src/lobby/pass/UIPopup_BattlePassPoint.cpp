#include "lobby/pass/UIPopup_BattlePassPoint.h"

#include "core/text/StringFormatter.h"
#include "data/tables/events/PassRewardGroupTable.h"

REGISTER(UIPopup_BattlePassPoint, "P_BattlePassPoint_canvas");

UIPopup_BattlePassPoint::Progress UIPopup_BattlePassPoint::Project(Progress now, int32_t points)
{
    const auto spanAbove = [](int32_t level) { return TableData::PassRewardGroupTable::GetExpMaxValue(level + 1); };
    Progress after = now;
    after.exp += points;

    // What goes beyond the last level is shown over the last span.
    while (after.exp >= after.maxExp && spanAbove(after.level) != 0) {
        after.maxExp = spanAbove(after.level);
        after.exp -= after.maxExp;
        ++after.level;
        if (const int32_t next = spanAbove(after.level); next != 0)
            after.maxExp = next;
    }
    return after;
}

void UIPopup_BattlePassPoint::SetData(int32_t pointValue, int32_t level, int32_t exp, int32_t maxExp)
{
    const Progress after = Project({level, exp, maxExp}, pointValue);
    m_txtDesc->text = FormatTag("System.BattlePass_BuyPoint_Result.Name", pointValue);
    m_txtLevel->text = FormatTag("System.BattlePass_Lv.Name", level);
    m_txtExp->text = FormatTag("System.BattlePass_BuyPoint_NowPoint.Name", exp, maxExp);
    m_objLevelUp->SetActive(after.level != level);
    m_txtLevelAfter->text = FormatTag("System.BattlePass_Lv.Name", after.level);
    m_txtExpAfter->text = FormatTag("System.BattlePass_BuyPoint_NowPoint.Name", after.exp, after.maxExp);
}

void UIPopup_BattlePassPoint::SetBuyComplete(bool isSoldOut)
{
    m_isBuyComplete = isSoldOut;
    m_objBtnCover->SetActive(isSoldOut);
}

void UIPopup_BattlePassPoint::SetRemainBuyCount(std::string buyCount)
{
    // The price moves up to make room for the count.
    constexpr float RaisedPrice = 25;
    m_objBuyCountGroup->SetActive(!buyCount.empty());
    m_rectPriceGroup->transform->SetLocalPosition({0, buyCount.empty() ? 0 : RaisedPrice, 0});
    m_txtRemainBuyCount->text = std::move(buyCount);
}

void UIPopup_BattlePassPoint::OnClickBuyPoint()
{
    if (!m_isBuyComplete)
        m_confirm();
}
