#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Text.h"

// One message line of the HUD.
class UIUnit_InGameMessage : public UIBase {
public:
    // The duration of a message that stays until it is hidden or replaced.
    static constexpr float Forever = -1;

    void Initialize() override;

    // Replaces what the line shows, and fades it out over `duration` seconds.
    void Show(std::string message, float duration);

    // Shows the message after half a second, unless something hides or replaces it before. For what is mostly over by
    // then, and would only flash up.
    void ShowLate(std::string message, float duration);

    void Hide();

    Child<Text> m_txtMessage;
    Ref<Tween> m_tweenMessage;
    FIELDS_OF(UIUnit_InGameMessage, UIBase, m_txtMessage, m_tweenMessage)

private:
    // Ends what the line shows, or begins it.
    RoutineHandle m_change;
};
