#pragma once
#include "app/ui/UIBase.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/scene/Child.h"

// Shows points that the server restores over time, with their maximum and a countdown that a tap opens.
class RefillUnit : public UIBase {
public:
    virtual void SetCurrent(int32_t count, int32_t max);
    void SetRemainTime(std::string text);

    // The countdown doesn't open while the points are full.
    void EnableRefillRemainTime(bool enable);
    bool EnableRefillRemainTimeObject() const;
    virtual bool IsFull() const = 0;

protected:
    Child<Text> m_txtValue;
    Child<SceneObject> m_objRefill;
    Child<Text> m_txtRefill;
    FIELDS_OF(RefillUnit, UIBase, m_txtValue, m_objRefill, m_txtRefill)
};

// The account's action points.
class UIUnit_AP : public RefillUnit {
    bool IsFull() const override { return CurrencyManager::Instance()->IsFullAP(); }

    FIELDS_OF(UIUnit_AP, RefillUnit)
};

// The account's energy, also as a bar.
class UIUnit_Energy : public RefillUnit {
public:
    void SetCurrent(int32_t count, int32_t max) override;

    // Hides the whole unit while the maximum is 0.
    bool IsHide = false;

private:
    bool IsFull() const override { return CurrencyManager::Instance()->IsFullEnergy(); }

    Child<Image> m_imgBar;
    FIELDS_OF(UIUnit_Energy, RefillUnit, IsHide, m_imgBar)
};

// Keeps the RefillUnit on the same object current. When an open countdown ends, it asks the server for the new points,
// which close the countdown.
class RefillListener : public UIBase {
public:
    static std::string RemainTimeText(TimeSpan left);

    void OnClickEnableRefillTime();
    void OnCreated() override;
    void OnFrame() override;

protected:
    void OnChange(CurrencyManager::ActionPoint points);

private:
    Ref<RefillUnit> m_unit;
    DateTime m_updateTime;
    int64_t m_shownSeconds = -1;

    FIELDS_OF(RefillListener, UIBase)
    METHODS(RefillListener, OnClickEnableRefillTime)
};

class UIUnit_APListener : public RefillListener {
public:
    void OnCreated() override;
    FIELDS_OF(UIUnit_APListener, RefillListener)
};

class UIUnit_EnergyListener : public RefillListener {
public:
    void OnCreated() override;
    FIELDS_OF(UIUnit_EnergyListener, RefillListener)
};
