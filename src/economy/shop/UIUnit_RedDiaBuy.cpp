#include "economy/shop/UIUnit_RedDiaBuy.h"

#include "app/widgets/AmountField.h"
#include "app/widgets/CountdownText.h"
#include "app/widgets/HoldRepeater.h"
#include "app/widgets/SpineManager.h"
#include "core/text/StringFormatter.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/shop/ShopCountdown.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "lobby/UIUnit_HelpButton.h"

REGISTER(UIUnit_RedDiaBuy);

void UIUnit_RedDiaBuy::OnCreated()
{
    UIBase::OnCreated();
    HoldRepeater::Attach(m_btnSubOne, {this, [this] { m_actions.subOne(); }});
    HoldRepeater::Attach(m_btnAddOne, {this, [this] { m_actions.addOne(); }});
    m_redDiaSelectInput->Connect(m_btnExchange, {this, [this](int32_t count) { m_actions.onAmountChanged(count); }});
}

void UIUnit_RedDiaBuy::InitUI(int32_t helpIndex)
{
    m_actions = {};
    CountdownText::Stop(m_remainTime);
    CountdownText::Stop(m_nextTime);
    RefreshSelectCount(0, 0);
    m_ableExchangeCount->text = "-";
    m_exchangePerCount->text = "-";
    m_diaSelectCount->text = "-";
    m_remainTime->text = "-";
    m_nextTime->text = "-";
    m_helpButton->SetData(helpIndex);
    UpdateSkeleton();
}

void UIUnit_RedDiaBuy::UpdateSkeleton()
{
    if (std::exchange(m_hasSkeleton, true))
        return;
    if (const auto* fighter = TableData::CharacterTable::Find(skeletonCharacterIndex)) {
        templateSkeletonBundleName = fighter->templateSpineBundleName();
        templateSkeletonAssetName = fighter->templateSpineAssetName();
    }
    m_skeletonDisplay->SetCharacterAsync(templateSkeletonBundleName, templateSkeletonAssetName, "", "animation",
                                         /*loop=*/true, /*useAspect=*/false);
}

void UIUnit_RedDiaBuy::RefreshUI(core::Decimal ableRatio, core::Decimal perCount, DateTime closeTime, DateTime nextTime)
{
    m_ableExchangeCount->text = GetAbleRatioDesc(ableRatio);
    m_exchangePerCount->text = FormatTag("System.Corvane.CurrencyExchange.Type01.Value.TradeRate.Name",
                                         QuilvexController::ZRTToString(perCount));
    RestartRefreshTimer();
    StartShopCountdown(m_remainTime, closeTime, {this, [this] { m_remainTime->text = "-"; }});
    StartShopCountdown(m_nextTime, nextTime, {this, [this] { m_nextTime->text = "-"; }});
}

void UIUnit_RedDiaBuy::RefreshSelectCount(int32_t count, core::Decimal cost)
{
    m_btnExchange->interactable = count > 0;
    m_redDiaSelectInput->Show(count);
    m_diaSelectCount->text = QuilvexController::ZRTToString(cost);
}

std::string UIUnit_RedDiaBuy::GetAbleRatioDesc(core::Decimal ratio)
{
    static constexpr std::pair<int32_t, std::string_view> Levels[] = {
        {80, "System.Corvane.CurrencyExchange.Common.StateAmount.01.Name"},
        {60, "System.Corvane.CurrencyExchange.Common.StateAmount.02.Name"},
        {40, "System.Corvane.CurrencyExchange.Common.StateAmount.03.Name"},
        {20, "System.Corvane.CurrencyExchange.Common.StateAmount.04.Name"},
        {0, "System.Corvane.CurrencyExchange.Common.StateAmount.05.Name"},
    };
    for (const auto& [above, tag] : Levels)
        if (ratio > above)
            return FormatTag(tag);
    return FormatTag("System.Corvane.CurrencyExchange.Common.StateAmount.06.Name");
}

void UIUnit_RedDiaBuy::RestartRefreshTimer()
{
    coRefreshCoolTime.Stop();
    coRefreshCoolTime = StartRoutine(CoRefreshTimer());
}

Routine UIUnit_RedDiaBuy::CoRefreshTimer()
{
    const float seconds = TableData::ConfigTable::GetFloat(TableData::ConfigType::RedDiaRestoreCountRefreshCoolTime);
    if (seconds <= 0)
        co_return;
    co_await Seconds(seconds);
    m_actions.tryRefresh();
}
