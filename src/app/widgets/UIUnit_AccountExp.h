#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// An account's level, and how far it is on the way to the next.
class UIUnit_AccountExp : public UIBase {
public:
    // Shows the local player's level.
    void Initialize() override;
    void SetExp(int64_t exp);

private:
    Child<Text> m_txtRank;
    Child<Text> m_txtExp;

    // The filled image of the bar.
    Child<Image> m_sdExp;
    FIELDS_OF(UIUnit_AccountExp, UIBase, m_txtRank, m_txtExp, m_sdExp)
};
