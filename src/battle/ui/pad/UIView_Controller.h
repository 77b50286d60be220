#pragma once
#include "app/ui/UIBase.h"
#include "battle/Fwd.h"

// The pad on the screen, with its stick and its action buttons.
class UIView_Controller : public UIBase {
public:
    // The actor that the pad drives, or null.
    Actor* Owner() const { return m_owner; }

    // These return null when the pad lacks that button.
    UIActionButton* ComboActionButton() const;
    UIActionButton* GuardActionButton() const;

    void AllCheckCoolTime();
    void AllCheckRagePoint();

private:
    Ref<Actor> m_owner;
};
