#include "core/text/TextTruncExt.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <ranges>

REGISTER(TextTruncExt);

void TextTruncExt::OnCreated()
{
    m_cachedText = object->Get<Text>();
    if (!m_cachedText)
        return;
    m_cachedText->wrap = m_cachedText->receivesTaps = true;
    m_cachedText->rebuilt.Add(this, [this] { Truncate(); });
}

// Without its last letters. Tags stay, so that what they began still ends.
static std::string Shorten(std::string_view text, size_t letters)
{
    std::string tags;
    while (!text.empty()) {
        const size_t tag = text.ends_with('>') ? text.rfind('<') : text.npos;
        if (tag != text.npos) {
            tags.insert(0, text.substr(tag));
            text = text.substr(0, tag);
            continue;
        }
        if (letters-- == 0)
            break;
        while (text.size() > 1 && (text.back() & 0xC0) == 0x80)
            text.remove_suffix(1);
        text.remove_suffix(1);
    }
    return std::string(text) + tags;
}

// Always from the whole text: the label may have grown since.
void TextTruncExt::Truncate()
{
    if (m_cachedText->text != updatedText)
        m_originText = m_cachedText->text;
    const auto fits = [&](std::string shown) {
        m_cachedText->text = updatedText = std::move(shown);
        const Vec2 area = object->Get<RectTransform>()->LaidOutSize();
        return m_cachedText->LineCount() <= 1 || m_cachedText->PreferredHeight(area.x) <= area.y;
    };
    if (fits(m_originText))
        return;
    const auto removals = std::views::iota(size_t{1}, m_originText.size());
    size_t letters =
        *std::ranges::partition_point(removals, [&](size_t each) { return !fits(Shorten(m_originText, each)); });
    letters += 3; // in whose place the dots stand
    while (!fits(Shorten(m_originText, letters) + "...") && letters < m_originText.size())
        ++letters;
}

void TextTruncExt::OnPointerClick(const PointerEvent& tap)
{
    if (IsTouchCopy)
        CopyText();
    else if (tap.button == 0 && m_originText != updatedText && ShowTooltip)
        ShowTooltip(transform, m_anchor, m_originText);
}

void TextTruncExt::CopyText() const
{
    Application::SetClipboard(m_originText);
    if (ShowNotice)
        ShowNotice("System.Corvane.Controller.TimeNotice.CopiedTokenID.Name", 2);
}
