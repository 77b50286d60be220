#pragma once
#include "engine/Component.h"
#include "engine/ui/Pointer.h"

#include <functional>
#include <string>

// Shortens the label beside it to what fits and puts "..." at the end. A tap shows the whole text, or copies it.
class TextTruncExt : public Component, public TapHandler {
public:
    void OnCreated() override;
    void OnPointerClick(const PointerEvent& tap) override;
    void CopyText() const;

    // What the screens put here: a tooltip at a place on the label, and a notice that goes away by itself.
    static inline std::function<void(Transform* label, Vec2 anchor, const std::string& text)> ShowTooltip;
    static inline std::function<void(std::string_view tag, float seconds)> ShowNotice;

    Vec2 m_anchor{0.5f, 1}; // (0, 0) is the label's lower left corner, (1, 1) the upper right one
    bool IsTouchCopy = false;
    FIELDS_OF(TextTruncExt, Component, m_anchor, IsTouchCopy)

private:
    void Truncate();

    Ref<Text> m_cachedText;
    std::string m_originText, updatedText; // the whole text, and what of it is shown
};
