#pragma once
#include "app/ui/PopupBase.h"
#include "app/widgets/AmountField.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"
#include "net/web/WebCall.h"

#include <memory>
#include <optional>
#include <string>

// Exchanges a chosen number of a fighter's cartridges for mastery points.
class UIPopup_FighterMasteryExchangePoint : public PopupBase {
public:
    // The player must own at least one cartridge. `onConfirm` runs after a successful exchange.
    static void Open(Then<> onConfirm, std::shared_ptr<GameData::Item> cartridge);

    void OnInputEnd(int32_t typed) { SetCount(typed); }

    void OnClickCountPlus() { SetCount(m_exchangeCount + 1); }

    void OnClickCountMinus() { SetCount(m_exchangeCount - 1); }

    void OnClickCountMin() { SetCount(1); }

    void OnClickCountMax() { SetCount(m_exchangeMaxCount); }

    void OnClickConfirm();

private:
    void SetData(Then<> onConfirm, std::shared_ptr<GameData::Item> cartridge);
    void SetCount(int32_t count);
    void UpdateCount();
    void OnExchanged(const std::optional<GameData::Goods>& reward);

    Then<> m_onConfirm;
    std::shared_ptr<GameData::Item> m_item;
    int32_t m_exchangeCount = 1;
    int32_t m_exchangeMaxCount = 1;
    WebCall m_call;

    Child<CanvasUnit_CommonReward> m_unitItem;
    Child<CanvasUnit_CommonReward> m_unitExchangeItem;
    Child<Text> m_txtItemCount;
    Child<Text> m_txtPointCount;
    Child<AmountField> m_inputExchangeCout;
    Child<Button> m_btnConfirm;
    FIELDS_OF(UIPopup_FighterMasteryExchangePoint, PopupBase, m_unitItem, m_unitExchangeItem, m_txtItemCount,
              m_txtPointCount, m_inputExchangeCout, m_btnConfirm)
    METHODS(UIPopup_FighterMasteryExchangePoint, OnClickCountPlus, OnClickCountMinus, OnClickCountMin, OnClickCountMax,
            OnClickConfirm)

    void OnCreated() override;
};
