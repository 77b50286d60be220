#pragma once
#include "app/ui/UIBase.h"
#include "core/ids/goods.h"
#include "core/patterns/Singleton.h"
#include "data/model/goods/Goods.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/scene/Child.h"

class CanvasUnit_CommonReward;

// Shows a currency: its icon, its name and an amount. The template may leave out either label.
class UIUnit_Currency_canvas : public UIBase {
public:
    void SetAmount(std::string amount);
    void SetName(std::string name);

    // The icon is hidden until its sprite has loaded, and for a code that the currency table lacks.
    void SetIcon(std::string spriteName);
    void SetIcon(int32_t currencyCode);

    // Nothing calls this yet.
    std::string GetAmount() const;

private:
    Child<Image> m_icon;
    Child<Text> m_txtName;
    Child<Text> m_txtAmount;
    FIELDS_OF(UIUnit_Currency_canvas, UIBase, m_icon, m_txtName, m_txtAmount)
};

// Fills currency units from the currency table.
class CurrencyUnitController : public Singleton<CurrencyUnitController> {
public:
    // Sets icon and name, and clears the amount. A code without a row leaves the unit as it is.
    void SetCurrencyUnit(UIUnit_Currency_canvas* unit, int32_t code);

    void SetCurrencyUnit(UIUnit_Currency_canvas* unit, CurrencyType type)
    {
        SetCurrencyUnit(unit, static_cast<int32_t>(type));
    }
};

// Shows the currency that its template names, and can be chosen by a tap.
class UIUnit_CurrencyByType : public UIBase {
public:
    CurrencyType Type() const { return m_type; }

    void SetCurrency();
    void SetAmount(std::string amount);

    void SetCallback(std::function<void(CurrencyType)> chosen) { onChangeType = std::move(chosen); }

    // Shows the check mark when `chosen` is this unit's currency.
    void SetCheckBox(CurrencyType chosen);

    void OnClickChangeType();
    void OnCreated() override;

private:
    std::function<void(CurrencyType)> onChangeType;

    CurrencyType m_type = CurrencyType::FM;
    Child<UIUnit_Currency_canvas> m_currencyUnit;
    Ref<SceneObject> m_objCheckBox;
    FIELDS_OF(UIUnit_CurrencyByType, UIBase, m_type, m_currencyUnit, m_objCheckBox)
    METHODS(UIUnit_CurrencyByType, OnClickChangeType)
};

// Keeps the amount of a UIUnit_CurrencyByType equal to the account's balance, for as long as it exists.
class UIUnit_CurrencyListener : public UIBase {
public:
    void OnCreated() override;

private:
    void OnChangeWhole(int64_t balance);
    void OnChangeDecimal(core::Decimal balance);
    void OnChangeZRT(const CurrencyManager::ZRT&);

    Child<UIUnit_CurrencyByType> m_unitCurrency;
    FIELDS_OF(UIUnit_CurrencyListener, UIBase, m_unitCurrency)
};

// Shows an item and how many of it the player has.
class UIUnit_CurrencyItem : public UIBase {
public:
    void SetData(int32_t itemIndex);

    // Shows the mastery points of a fighter.
    void SetMasteryData(int32_t fighterIndex);

    void SetCount(int32_t itemIndex);

private:
    std::optional<GameData::Goods> m_item;

    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Text> m_txtAmount;
    FIELDS_OF(UIUnit_CurrencyItem, UIBase, m_unitCommonReward, m_txtAmount)
};
