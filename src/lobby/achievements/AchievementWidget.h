#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"

// The base of widgets that redraw themselves when achievements change. They listen only while they are shown, and
// catch up when they are shown again.
class AchievementWidget : public UIBase, public IHandleMessage {
public:
    virtual void RefreshUI() {}

    // Gets every change of an achievement, a group or the trophies, and the end of an unlock effect.
    void HandleMessage(const Telegram&) override {}

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_OF(AchievementWidget, UIBase)
};
