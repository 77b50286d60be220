#pragma once
#include "engine/scene/Component.h"

// A developer's display of the frames per second.
class HUDFPS : public Component {
public:
    void OnOverlay() override;

    Rect window; // pixels
    FIELDS_OF(HUDFPS, Component)
};

// A developer's bar across the top of the screen that sets the resolution by hand. A click on the width or the height
// clears that number and lets the digit keys write a new one. No template has this component yet.
class ResolutionViewer : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;
    void OnOverlay() override;

    FIELDS_OF(ResolutionViewer, Component)

private:
    void DrawNumber(Rect area, int32_t& number);

    int32_t m_width = 0;
    int32_t m_height = 0;

    // The one of the two numbers that is being typed, or null.
    int32_t* m_edited = nullptr;
    Ref<HUDFPS> m_hud;
};
