#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

#include <functional>
#include <string>

// Truncates the Text on the same object to fit its rectangle, and appends "...". Tapping a truncated label shows the
// full text in a tooltip. The component turns on wrapping and taps for the label.
class TextTruncExt : public Component, public TapHandler {
public:
    void OnCreated() override;
    void OnPointerClick(const PointerEvent& tap) override;

    // Copies the full text to the clipboard, and tells the player so.
    void CopyText() const;

    // Shows a tooltip at a point of the label. The UI layer installs this function; without it no tooltip appears.
    static inline std::function<void(Transform* label, Vec2 anchor, const std::string& text)> ShowTooltip;

    // Shows a notice that closes by itself. The UI layer installs this function; without it no notice appears.
    static inline std::function<void(std::string_view tag, float seconds)> ShowNotice;

    // The point of the label where the tooltip appears: (0, 0) is the lower left corner, and (1, 1) the upper right.
    Vec2 m_anchor{0.5f, 1};

    // When this is true, a tap copies the text instead of showing the tooltip.
    bool IsTouchCopy = false;
    FIELDS_OF(TextTruncExt, Component, m_anchor, IsTouchCopy)

private:
    void Truncate();

    Ref<Text> m_cachedText;

    // The full text, before truncation.
    std::string m_originText;

    // The text that the label shows.
    std::string updatedText;
};
