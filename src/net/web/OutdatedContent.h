#pragma once
#include "engine/scene/Component.h"
#include "net/web/WebCall.h"

#include <initializer_list>

// What a screen shows when the player has just chosen something else, such as another tab. If the answer takes long,
// the old content fades out, so that nobody takes it for the new one.
class OutdatedContent : public Component {
public:
    // Fades the parts out until the call has ended. They are back at once then, also after a refusal.
    static void FadeDuring(const WebCall& call, std::initializer_list<SceneObject*> parts);

    void OnLateFrame() override;
    FIELDS_OF(OutdatedContent, Component)

private:
    WebCall m_call;
    float m_secondsAwaited = 0;
};
