#pragma once
#include "app/settings/KeyData.h"
#include "app/ui/UIBase.h"

class IKeyProfile;

// While it is shown, reports each key and axis that the player uses and the active profile can bind.
class UIUnit_KeySetupListener : public UIBase {
public:
    // The distance from the code of a digit in the top row to that of the same digit on the keypad.
    static constexpr int32_t NUM_DIFF = 208;

    void SetCallback(std::function<void(GameData::KeyData)> callback) { m_onPressKeyData = std::move(callback); }

    void OnFrame() override;

private:
    // `modifiers` holds the three trigger flags. Returns true when an axis was reported.
    bool ReportAxis(const IKeyProfile& profile, GameData::KeyData modifiers) const;

    void ReportKeys(const IKeyProfile& profile, GameData::KeyData modifiers) const;

    std::function<void(GameData::KeyData)> m_onPressKeyData;

    // Reports a digit of the keypad as that of the top row.
    bool m_isNumPadToKeyPad = false;
    FIELDS_OF(UIUnit_KeySetupListener, UIBase, m_isNumPadToKeyPad)
};
