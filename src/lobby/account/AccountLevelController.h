#pragma once
#include "core/patterns/Singleton.h"

#include <cstdint>
#include <functional>

// Remembers how the last battle changed the account's experience, until a new rank has been shown.
class AccountLevelController : public Singleton<AccountLevelController> {
public:
    int32_t PrevExp() const { return m_prevExp; }

    int32_t Exp() const { return m_Exp; }

    void SetPrevActionPoint(int32_t points) { m_prevAP = points; }

    void SetActionPoint(int32_t points) { m_AP = points; }

    // Also logs the ranks 2, 4 and 6 as steps of the funnel.
    void SetExp(int32_t prevExp, int32_t exp);

    // Shows a new rank once. Without one, `onClose` runs at once. It may be empty.
    void OpenLevelUpPopup(std::function<void()> onClose);

private:
    int32_t m_prevExp = 0;
    int32_t m_Exp = 0;
    int32_t m_prevAP = 0;
    int32_t m_AP = 0;

    // A new rank is waiting to be shown.
    bool m_levelUp = false;
};
