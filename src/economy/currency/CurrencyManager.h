#pragma once
#include "core/ids.h"
#include "core/math/Decimal.h"
#include "core/patterns/CallbackListener.h"
#include "core/patterns/Singleton.h"
#include "core/time/DateTime.h"
#include "data/messages/CommonRecords.h"

namespace GameData {
class Goods;
}

// Holds the account's balances as the servers last reported them, and tells listeners of each change. The client never
// works out a balance itself, not even the recovery of action points.
class CurrencyManager : public Singleton<CurrencyManager> {
public:
    // Points that the server restores over time.
    struct ActionPoint {
        int32_t m_value = 0;
        int32_t m_maxValue = 0;

        // When the server restores the next points, in milliseconds since 1970.
        int64_t m_updateTime = 0;
    };

    // The token balance as the wallet server sends it.
    struct ZRT {
        // The whole tokens.
        std::string m_major;

        // The fraction, as a whole number of 10^-18 tokens.
        std::string m_minor;
    };

    template <class Value>
    using Listener = typename CallbackListener<Value>::Callback;

    int32_t AP() const { return m_actionPoint.m_value; }

    bool IsFullAP() const { return m_actionPoint.m_value >= m_actionPoint.m_maxValue; }

    DateTime APNextUpdateTime() const;

    int32_t Energy() const { return m_energy.m_value; }

    bool IsFullEnergy() const { return m_energy.m_value >= m_energy.m_maxValue; }

    DateTime EnergyNextUpdateTime() const;

    // Is 0 when the whole part is not a number. A fraction that is not a number is ignored.
    core::Decimal OwnZRT() const;

    // Returns the total of FM, dia, black dia or red dia, and 0 for any other code. Large amounts are rounded, so test
    // prices with CheckNeedCurrency.
    float Get(CurrencyType type) const;

    // Both write a balance for display, the second as plain digits. The token and unknown codes give an empty string.
    std::string GetString(CurrencyType type) const;
    std::string GetStringNoColor(CurrencyType type) const;

    // Tells whether the account can pay `needed`. It holds nothing of the codes for which Get answers 0.
    bool CheckNeedCurrency(CurrencyType type, double needed) const;

    bool CheckNeedCurrency(int32_t code, double needed) const
    {
        return CheckNeedCurrency(static_cast<CurrencyType>(code), needed);
    }

    // Returns how much FM the last SetFM with `savePrev` and all later changes have added, or nothing without a gain.
    std::optional<GameData::Goods> GetRewardFm() const;

    // Applies one balance after the other, each with its listeners, and then the account's fatigue. A missing record
    // changes nothing.
    void UpdateAccountMoney(const std::optional<api::AccountMoney>& money);

    void SetFM(int64_t value, bool savePrev);
    void SetDia(core::Decimal paid, core::Decimal free, core::Decimal total);
    void SetBlackDia(core::Decimal paid, core::Decimal free, core::Decimal total);
    void SetRedDia(int64_t value);
    void SetActionPoint(int32_t value, int32_t max, int64_t updateTime);
    void SetEnergy(int32_t value, int32_t max, int64_t updateTime);
    void UpdateZRT(std::string major, std::string minor);

    // Registering calls all listeners of that balance at once, so a screen is filled by registering. Listeners of dia
    // and black dia get the total.
    void RegistFMListener(const Listener<int64_t>& callback) { Regist(m_fmListener, callback, FM); }

    void RegistDiaListener(const Listener<core::Decimal>& callback) { Regist(m_diaListener, callback, AllDia); }

    void RegistBlackDiaListener(const Listener<core::Decimal>& callback)
    {
        Regist(m_blackDiaListener, callback, AllBlackDia);
    }

    void RegistRedDiaListener(const Listener<int64_t>& callback) { Regist(m_redDiaListener, callback, RedDia); }

    void RegistAPListener(const Listener<ActionPoint>& callback) { Regist(m_apListener, callback, m_actionPoint); }

    void RegistEnergyListener(const Listener<ActionPoint>& callback) { Regist(m_energyListener, callback, m_energy); }

    void RegistZRTListener(const Listener<const ZRT&>& callback) { Regist(m_zrtListener, callback, m_zrt); }

    // Nothing calls these yet.
    ActionPoint GetRawActionPoint() const { return m_actionPoint; }

    int32_t EnergyMax() const { return m_energy.m_maxValue; }

    ActionPoint GetRawEnergyPoint() const { return m_energy; }

    void RemoveFMListener(const Listener<int64_t>& callback) { m_fmListener.RemoveListener(callback); }

    void RemoveDiaListener(const Listener<core::Decimal>& callback) { m_diaListener.RemoveListener(callback); }

    void RemoveBlackDiaListener(const Listener<core::Decimal>& callback)
    {
        m_blackDiaListener.RemoveListener(callback);
    }

    void RemoveRedDiaListener(const Listener<int64_t>& callback) { m_redDiaListener.RemoveListener(callback); }

    void RemoveAPListener(const Listener<ActionPoint>& callback) { m_apListener.RemoveListener(callback); }

    void RemoveEnergyListener(const Listener<ActionPoint>& callback) { m_energyListener.RemoveListener(callback); }

    void RemoveZRTListener(const Listener<const ZRT&>& callback) { m_zrtListener.RemoveListener(callback); }

    // Writing to the balances directly tells no listener.
    int64_t FM = 0;
    core::Decimal Dia; // paid
    core::Decimal FreeDia;
    core::Decimal AllDia;
    core::Decimal BlackDia; // paid
    core::Decimal FreeBlackDia;
    core::Decimal AllBlackDia;
    int64_t RedDia = 0;

private:
    template <class Value>
    static void Regist(CallbackListener<Value>& listeners, const Listener<Value>& callback,
                       std::type_identity_t<Value> current)
    {
        listeners.RegistListener(callback);
        listeners.Invoke(current);
    }

    // Each of these answers only for the codes that are kept in its type.
    std::optional<int64_t> WholeBalance(CurrencyType type) const;
    std::optional<core::Decimal> DecimalBalance(CurrencyType type) const;

    ActionPoint m_actionPoint;
    ActionPoint m_energy;
    ZRT m_zrt;
    int64_t m_prevFm = 0;

    CallbackListener<int64_t> m_fmListener;
    CallbackListener<core::Decimal> m_diaListener;
    CallbackListener<core::Decimal> m_blackDiaListener;
    CallbackListener<int64_t> m_redDiaListener;
    CallbackListener<ActionPoint> m_apListener;
    CallbackListener<ActionPoint> m_energyListener;
    CallbackListener<const ZRT&> m_zrtListener;
};
