#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class AmountField;
class SpineManager;
struct Model_BlackDiaExchange;

// Shows the week's rate and limits, and lets the player choose how much FM to exchange for black dia.
class CanvasView_BlackDiaExchange : public UIBase {
public:
    struct Callbacks {
        Then<> onAbleRefresh;

        // Gets the wanted FM, which may lie outside all limits.
        Then<int64_t> onAmountChanged;

        Then<> tryExchange;
    };

    // Shows dashes until the first refresh.
    void Initialize() override;

    void SetUICallback(Callbacks callbacks) { m_callbacks = std::move(callbacks); }

    void RefreshUI(const Model_BlackDiaExchange& model);
    void RefreshAbleCount(const Model_BlackDiaExchange& model);
    void RefreshSelectCount(const Model_BlackDiaExchange& model);

private:
    void OnCreated() override;
    void UpdateCharacter();
    void ShowExchangeButton(bool isEnabled);

    void OnClickAbleRefresh() { m_callbacks.onAbleRefresh(); }

    void OnClickMin() { m_callbacks.onAmountChanged(0); }

    void OnClickMax() { m_callbacks.onAmountChanged(INT32_MAX); }

    void OnClickExchange() { m_callbacks.tryExchange(); }

    void OnInputAmount(int32_t fm) { m_callbacks.onAmountChanged(fm); }

    Callbacks m_callbacks;
    int64_t m_shownCount = 0;
    bool m_hasCharacter = false;

    // The fighter who stands beside the exchange. Without one, the two names say what is shown.
    int32_t m_characterIndex = -1;
    std::string m_characterBundle;
    std::string m_characterAsset;

    Child<SpineManager> m_spine;
    Child<Text> m_fmAbleCount;
    Child<SceneObject> m_fmAbleCoolTimeObj;
    Child<Text> m_fmAbleCoolTimeTxt;
    Child<Text> m_fmDailyExchangeCount;
    Child<Text> m_exchangeRatio;
    Child<AmountField> m_fmSelectInput;
    Child<Button> m_btnMinus;
    Child<Button> m_btnPlus;
    Child<Button> m_blackDiaExchangeEnableBtn;
    Child<SceneObject> m_blackDiaExchangeDisableBtn;
    Child<Text> m_fmSelectCount;
    Child<Text> m_blackDiaSelectCount;
    Child<Text> m_remainTime;
    Child<Text> m_nextTime;
    FIELDS_OF(CanvasView_BlackDiaExchange, UIBase, m_characterIndex, m_characterBundle, m_characterAsset, m_spine,
              m_fmAbleCount, m_fmAbleCoolTimeObj, m_fmAbleCoolTimeTxt, m_fmDailyExchangeCount, m_exchangeRatio,
              m_fmSelectInput, m_btnMinus, m_btnPlus, m_blackDiaExchangeEnableBtn, m_blackDiaExchangeDisableBtn,
              m_fmSelectCount, m_blackDiaSelectCount, m_remainTime, m_nextTime)
    METHODS(CanvasView_BlackDiaExchange, OnClickAbleRefresh, OnClickMin, OnClickMax,
            (OnClickExchange, m_blackDiaExchangeEnableBtn))
};
