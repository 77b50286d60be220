#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "core/math/Decimal.h"
#include "core/text/StringDefine.h"
#include "core/time/DateTime.h"
#include "engine/scene/Child.h"

class AmountField;
class SpineManager;
class UIUnit_HelpButton;

// The panel on which red dia is bought with dia. It only shows and counts down; the shop's controller decides.
class UIUnit_RedDiaBuy : public UIBase {
public:
    struct Actions {
        Then<> setMin;
        Then<> subOne;
        Then<int32_t> onAmountChanged;
        Then<> addOne;
        Then<> setMax;
        Then<> tryRefresh;
        Then<> tryExchange;
    };

    // Shows placeholders until the next RefreshUI, and forgets the actions.
    void InitUI(int32_t helpIndex);

    void SetActions(Actions actions) { m_actions = std::move(actions); }

    // Shows the state of the storage, and starts the wait for the next refresh. `ableRatio` is in per cent.
    void RefreshUI(core::Decimal ableRatio, core::Decimal perCount, DateTime closeTime, DateTime nextTime);

    void RefreshSelectCount(int32_t count, core::Decimal cost);
    static std::string GetAbleRatioDesc(core::Decimal ratio);

    void OnCreated() override;

    void OnEnabled() override { RestartRefreshTimer(); }

private:
    void UpdateSkeleton();
    void RestartRefreshTimer();
    Routine CoRefreshTimer();

    void OnClickSetMin() { m_actions.setMin(); }

    void OnClickSetMax() { m_actions.setMax(); }

    void OnClickExchange() { m_actions.tryExchange(); }

    Actions m_actions;
    RoutineHandle coRefreshCoolTime;
    bool m_hasSkeleton = false;

    // The fighter who decorates the panel. Without such a row, the two names say which skeleton that is.
    int32_t skeletonCharacterIndex = -1;
    std::string templateSkeletonBundleName{StringDefine::UISpineCharacterPath};
    std::string templateSkeletonAssetName = "Tavrin";

    Child<SpineManager> m_skeletonDisplay;
    Child<Text> m_ableExchangeCount;
    Child<Text> m_exchangePerCount;
    Child<AmountField> m_redDiaSelectInput;
    Child<Button> m_btnSubOne;
    Child<Button> m_btnAddOne;
    Child<Button> m_btnExchange;
    Child<Text> m_diaSelectCount;
    Child<Text> m_remainTime;
    Child<Text> m_nextTime;
    Child<UIUnit_HelpButton> m_helpButton;
    FIELDS_OF(UIUnit_RedDiaBuy, UIBase, skeletonCharacterIndex, templateSkeletonBundleName, templateSkeletonAssetName,
              m_skeletonDisplay, m_ableExchangeCount, m_exchangePerCount, m_redDiaSelectInput, m_btnSubOne, m_btnAddOne,
              m_btnExchange, m_diaSelectCount, m_remainTime, m_nextTime, m_helpButton)
    METHODS(UIUnit_RedDiaBuy, OnClickSetMin, OnClickSetMax, OnClickExchange)
};
