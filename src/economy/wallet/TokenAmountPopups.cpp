#include "economy/wallet/TokenAmountPopups.h"

#include "app/widgets/AmountField.h"
#include "core/ids/goods.h"
#include "core/math/Percent.h"
#include "core/text/StringFormatter.h"
#include "data/tables/items/CurrencyExchangeProto.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

REGISTER(TokenAmountPopup);
REGISTER(UIPopup_ExchangeFM2ZRT, "P_ExchangeFM2ZRT_canvas");
REGISTER(UIPopup_ExchangeZRT2FM, "P_ExchangeZRT2FM_canvas");

static int32_t FewestTokens()
{
    return TableData::ConfigTable::ZRTExchangeMin();
}

void TokenAmountPopup::OnCreated()
{
    PopupBase::OnCreated();
    m_amountInput->format = "{0:N0}";
}

void TokenAmountPopup::ShowAmounts(int32_t zrt)
{
    m_shown.zrt = zrt;
    m_shown.fm = m_rate.FMOf(zrt);
    m_amountInput->Show(zrt);
    m_unitFM->SetAmount(core::FormatForPlayer("{0:N0}", m_shown.fm));
}

void TokenAmountPopup::EnableConfirmButton(bool isEnabled)
{
    const Color resting = isEnabled ? Color{} : m_disableButtonColor;
    m_btnConfirm->colors[0] = resting;
    m_btnConfirm->colors[1] = resting;
}

// --- UIPopup_ExchangeFM2ZRT ---

void UIPopup_ExchangeFM2ZRT::Open(Task task)
{
    OpenPopup(&UIPopup_ExchangeFM2ZRT::SetData, std::move(task));
}

void UIPopup_ExchangeFM2ZRT::OnCreated()
{
    TokenAmountPopup::OnCreated();
    m_amountInput->Connect(m_btnConfirm, {this, [this](int32_t zrt) { OnZRTChanged(zrt); }});
}

void UIPopup_ExchangeFM2ZRT::SetData(Task task)
{
    using TableData::ConfigTable;
    m_onClickExchange = std::move(task.confirmed);
    m_txtExchangeName->text = task.row->Name();
    m_txtFeeNoti->text =
        FormatTag("System.CurrencyExchange_ExchangeSet04.Name", ToPercent(ConfigTable::FM2ZRTFEERATIO()));
    m_txtRatioRefreshNoti->text =
        FormatTag("System.CurrencyExchange_ExchangeSet05.Name", ConfigTable::ZRT2USDRefreshSec());
    m_txtDailyExLimit->text = std::move(task.dailyLimit);
    CurrencyUnitController::Instance()->SetCurrencyUnit(m_unitFM, task.row->exchangeMaterialIndex);
    ShowRate(task.rate);
    OnClickMin();
}

void UIPopup_ExchangeFM2ZRT::SetRate(const TokenRate& rate)
{
    if (rate.FM2ZRTFee(m_shown.zrt) != m_shown.fee)
        m_btnConfirm->IgnoreTaps();
    ShowRate(rate);
    ShowFee();
    EnableConfirmButton(rate.CanPayFee(m_shown.zrt));
}

void UIPopup_ExchangeFM2ZRT::ShowRate(const TokenRate& rate)
{
    m_rate = rate;
    m_txtExRatio->text = core::FormatForPlayer("{0} : {1}", rate.m_exchangeRatio, 1);
    m_txtZRT2USD->text = FormatTag("System.CurrencyExchange_ExchangeSet02.Name",
                                   QuilvexController::ZRTToStringNoColor(rate.m_FM2ZRTPrice));
}

void UIPopup_ExchangeFM2ZRT::SetUSDRefreshTime(int32_t seconds)
{
    if (std::exchange(m_shownSeconds, seconds) != seconds)
        m_txtRemainTime->text = std::to_string(seconds);
}

void UIPopup_ExchangeFM2ZRT::Show(int32_t zrt)
{
    ShowAmounts(zrt);
    ShowFee();
    EnableConfirmButton(m_rate.IsAffordable(zrt));
}

void UIPopup_ExchangeFM2ZRT::ShowFee()
{
    m_shown.fee = m_rate.FM2ZRTFee(m_shown.zrt);
    m_unitFee->SetAmount(core::FormatForPlayer("{0}/{1}", QuilvexController::ZRTToStringNoColor(m_shown.fee),
                                               CurrencyManager::Instance()->GetStringNoColor(CurrencyType::BLACK_DIA)));
}

void UIPopup_ExchangeFM2ZRT::SetZRTExchangeFee(int32_t zrt)
{
    Show(m_rate.IsAffordable(zrt) ? zrt : m_rate.MostAffordable());
}

void UIPopup_ExchangeFM2ZRT::OnZRTChanged(int32_t typed)
{
    SetZRTExchangeFee(std::max(typed, FewestTokens()));
}

void UIPopup_ExchangeFM2ZRT::OnClickMin()
{
    Show(FewestTokens());
}

void UIPopup_ExchangeFM2ZRT::OnClickMax()
{
    Show(m_rate.MostAffordable());
}

void UIPopup_ExchangeFM2ZRT::OnClickPlus()
{
    if (m_shown.zrt < m_rate.MaxZRT())
        SetZRTExchangeFee(m_shown.zrt + 1);
}

void UIPopup_ExchangeFM2ZRT::OnClickMinus()
{
    if (m_shown.zrt > FewestTokens())
        SetZRTExchangeFee(m_shown.zrt - 1);
}

void UIPopup_ExchangeFM2ZRT::OnClickConfirm()
{
    Close();
    m_onClickExchange(m_shown);
}

// --- UIPopup_ExchangeZRT2FM ---

void UIPopup_ExchangeZRT2FM::Open(Task task)
{
    OpenPopup(&UIPopup_ExchangeZRT2FM::SetData, std::move(task));
}

void UIPopup_ExchangeZRT2FM::OnCreated()
{
    TokenAmountPopup::OnCreated();
    m_amountInput->Connect(m_btnConfirm, {this, [this](int32_t zrt) { OnFMAmountChanged(zrt); }});
}

void UIPopup_ExchangeZRT2FM::SetData(Task task)
{
    m_onConfirm = std::move(task.confirmed);
    m_rate = std::move(task.rate);
    m_txtExchangeName->text = task.row->Name();
    m_txtExRatio->text = core::FormatForPlayer("{0} : {1}", 1, m_rate.m_exchangeRatio);
    CurrencyUnitController::Instance()->SetCurrencyUnit(m_unitFM, task.row->exchangeResultIndex);
    OnClickMin();
}

void UIPopup_ExchangeZRT2FM::SetResultFM(int64_t wanted)
{
    const core::Decimal own = CurrencyManager::Instance()->OwnZRT();
    const core::Decimal payable = std::min<core::Decimal>({wanted, own, m_rate.MaxZRT()});
    const auto zrt = static_cast<int32_t>(std::max<core::Decimal>(payable, FewestTokens()));
    ShowAmounts(zrt);
    EnableConfirmButton(zrt <= own);
}

void UIPopup_ExchangeZRT2FM::OnClickConfirm()
{
    Close();
    m_onConfirm(m_shown);
}
