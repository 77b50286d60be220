#include "economy/wallet/CanvasView_BlackDiaExchange.h"

#include "app/widgets/AmountField.h"
#include "app/widgets/CountdownText.h"
#include "app/widgets/HoldRepeater.h"
#include "app/widgets/SpineManager.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/fighters/CharacterTable.h"
#include "economy/shop/ShopCountdown.h"
#include "economy/wallet/Model_BlackDiaExchange.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

REGISTER(CanvasView_BlackDiaExchange, "V_BlackDiaExchange_canvas");

// Leaves a dash when the time is up, and hides `frame` if there is one.
static void CountDownOrDash(Text* label, DateTime end, Ref<SceneObject> frame = nullptr)
{
    const auto over = [label, frame] {
        label->text = "-";
        if (frame)
            frame->SetActive(false);
    };
    StartShopCountdown(label, end, {label, over});
}

void CanvasView_BlackDiaExchange::OnCreated()
{
    UIBase::OnCreated();
    HoldRepeater::Attach(m_btnMinus, {this, [this] { m_callbacks.onAmountChanged(m_shownCount - 1); }});
    HoldRepeater::Attach(m_btnPlus, {this, [this] { m_callbacks.onAmountChanged(m_shownCount + 1); }});
    m_fmSelectInput->Connect(m_blackDiaExchangeEnableBtn, {this, [this](int32_t fm) { OnInputAmount(fm); }});
}

void CanvasView_BlackDiaExchange::Initialize()
{
    UIBase::Initialize();
    for (Text* label :
         std::initializer_list<Text*>{m_fmAbleCount, m_fmAbleCoolTimeTxt, m_fmDailyExchangeCount, m_exchangeRatio,
                                      m_fmSelectCount, m_blackDiaSelectCount, m_remainTime, m_nextTime}) {
        CountdownText::Stop(label);
        label->text = "-";
    }
    m_fmAbleCoolTimeObj->SetActive(false);
    m_shownCount = 0;
    m_fmSelectInput->Show(0);
    ShowExchangeButton(false);
    UpdateCharacter();
}

void CanvasView_BlackDiaExchange::UpdateCharacter()
{
    if (std::exchange(m_hasCharacter, true))
        return;
    if (const CharacterProto* fighter =
            m_characterIndex > 0 ? TableData::CharacterTable::Find(m_characterIndex) : nullptr) {
        m_characterBundle = fighter->templateSpineBundleName();
        m_characterAsset = fighter->templateSpineAssetName();
    }
    m_spine->SetCharacterAsync(m_characterBundle, m_characterAsset, {}, "animation", /*loop=*/true,
                               /*useAspect=*/false);
}

void CanvasView_BlackDiaExchange::RefreshUI(const Model_BlackDiaExchange& model)
{
    const core::Decimal ratio = Model_BlackDiaExchange::GetCeilingBlackDia(model.blackDiaRatio);
    m_exchangeRatio->text =
        FormatTag("System.Corvane.CurrencyExchange.Type01.Value.TradeRate.Name", QuilvexController::ZRTToString(ratio));
    CountDownOrDash(m_remainTime, model.closeTime);
    CountDownOrDash(m_nextTime, model.nextOpenTime);
}

void CanvasView_BlackDiaExchange::RefreshAbleCount(const Model_BlackDiaExchange& model)
{
    m_fmAbleCount->text = StringDefine::LongToDispalyString(model.ableFMCount);
    m_fmDailyExchangeCount->text = FormatTag("System.Corvane.CurrencyExchange.Type01.Value.TradableCountPerTier.Name",
                                             model.dailyFMCount, model.dailyFMMaxCount);
    m_fmAbleCoolTimeObj->SetActive(true);
    CountDownOrDash(m_fmAbleCoolTimeTxt, model.ableFMCoolTime, m_fmAbleCoolTimeObj);
}

void CanvasView_BlackDiaExchange::RefreshSelectCount(const Model_BlackDiaExchange& model)
{
    m_shownCount = model.selectFMCount;
    ShowExchangeButton(m_shownCount > 0);
    m_fmSelectCount->text = StringDefine::LongToDispalyString(m_shownCount);
    m_fmSelectInput->Show(model.selectFMCount);
    m_blackDiaSelectCount->text = QuilvexController::ZRTToString(model.selectBlackDiaCount);
}

void CanvasView_BlackDiaExchange::ShowExchangeButton(bool isEnabled)
{
    m_blackDiaExchangeEnableBtn->object->SetActive(isEnabled);
    m_blackDiaExchangeDisableBtn->SetActive(!isEnabled);
}
