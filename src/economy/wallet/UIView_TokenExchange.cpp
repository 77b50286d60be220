#include "economy/wallet/UIView_TokenExchange.h"

#include "core/ids/goods.h"
#include "core/text/Format.h"
#include "core/text/StringDefine.h"
#include "data/tables/items/CurrencyExchangeProto.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_TokenExchange);
REGISTER(UIUnit_ExchangeLimit);
REGISTER(UIView_TokenExchange, "V_TokenExchange_canvas");

void UIUnit_TokenExchange::SetData(const CurrencyExchangeProto& row, int32_t exchangeRatio,
                                   Then<int32_t> onClickExchange)
{
    m_exchangeIndex = row.index();
    m_onClickExchange = std::move(onClickExchange);
    m_txtName->text = row.Name();
    CurrencyUnitController::Instance()->SetCurrencyUnit(m_currencyFrom, row.exchangeMaterialIndex);
    CurrencyUnitController::Instance()->SetCurrencyUnit(m_currencyTo, row.exchangeResultIndex);
    m_currencyFrom->SetAmount(StringDefine::IntToDispalyString(1));
    m_currencyTo->SetAmount(StringDefine::IntToDispalyString(1));
    const bool givesFM = row.ResultCurrencyType() == CurrencyType::FM;
    m_txtExRatio->text = core::FormatForPlayer("{0} : {1}", givesFM ? 1 : exchangeRatio, givesFM ? exchangeRatio : 1);
}

void UIUnit_ExchangeLimit::SetLimitCount(std::string text)
{
    m_txtLimitCount->text = std::move(text);
}

void UIView_TokenExchange::Initialize()
{
    UIBase::Initialize();
    SetRows({}, 0, {});
    m_objWallet->SetActive(false);
    m_unitLimit->SetActive(false);
    EnableFM2ZRTDailyExLimit(false);
}

void UIView_TokenExchange::SetRows(const std::vector<const CurrencyExchangeProto*>& rows, int32_t exchangeRatio,
                                   const Then<int32_t>& onClickExchange)
{
    for (size_t i = 0; i < m_unitExchange.size(); ++i) {
        m_unitExchange[i]->SetActive(i < rows.size());
        if (i < rows.size())
            m_unitExchange[i]->SetData(*rows[i], exchangeRatio, onClickExchange);
    }
}

void UIView_TokenExchange::SetLimit(std::string text)
{
    m_objWallet->SetActive(true);
    m_unitLimit->SetLimitCount(std::move(text));
    m_unitLimit->SetActive(true);
}

void UIView_TokenExchange::EnableFM2ZRTDailyExLimit(bool isReached)
{
    m_fm2zrtExchangeBtn->interactable = !isReached;
    m_fm2zrtExchangeBtnText->SetActive(!isReached);
    m_fm2zrtDailyExLimit->SetActive(isReached);
}
