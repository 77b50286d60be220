#include "engine/ui/Text.h"

#include "engine/assets/AssetReaders.h"
#include "engine/scene/RunningList.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::LayoutPass;
using internal::Ui;
REGISTER(Text);

void Text::OnAttached()
{
    Graphic::OnAttached();
    Ui::PartsBeside(*this).text = this;
}

namespace internal {
RUNNING_LIST(Text);

TextLayout& Ui::LayoutOf(const Text& label)
{
    label.m_layout.Set(label.text, {.size = label.size,
                                    .face = label.display ? Face::Display : Face::Body,
                                    .tags = label.m_isTyped ? TagHandling::Show : TagHandling::Obey,
                                    .isBalanced = label.align == Text::Align::Center});
    return label.m_layout;
}

std::span<const TextLayout::Line> Ui::LinesOf(const Text& label, float width)
{
    TextLayout& layout = LayoutOf(label);
    if (label.m_isTyped)
        return layout.LineAround(label.m_caret, width);
    return layout.LinesAt(label.wrap ? width : TextLayout::Unlimited);
}

TextLayout::FittedLines Ui::FitLines(const Text& label, Vec2 room)
{
    if (room.x <= 0)
        return {};
    TextLayout& layout = LayoutOf(label);
    if (label.m_isTyped)
        return {layout.LineAround(label.m_caret, room.x)};
    if (label.wrap)
        return layout.FitInto(room);
    return {layout.LinesAt(TextLayout::Unlimited), std::min(1.0f, room.x / layout.PreferredWidth())};
}

void Ui::ShowTyped(Text& label, const std::string& text, size_t caret)
{
    label.m_isTyped = true;
    label.m_caret = caret;
    label.wrap = false;
    if (label.text != text)
        label.text = text;
}

bool Ui::IsRebuilt(Text& label)
{
    Text::Built& built = label.m_built;
    const Vec2 area = Solve(*RectOf(*label.transform)).size;
    if (built.once && built.area == area && built.size == label.size && built.text == label.text)
        return false;
    built = {label.text, label.size, area, true};
    return true;
}

// A handler may change its label, and others with it: they are told in the next round.
void Ui::RaiseRebuilt()
{
    // The list is kept, so that a label that changes in every frame costs no allocation.
    static std::vector<Ref<Text>> rebuilt;
    for (int32_t round = 0; round < 4; ++round) {
        rebuilt.clear();
        {
            const LayoutPass pass;
            for (Text* label : Running<Text>())
                if (RectOf(*label->transform) && IsRebuilt(*label))
                    rebuilt.push_back(label);
        }
        if (rebuilt.empty())
            return;
        for (const Ref<Text>& label : rebuilt)
            if (label)
                label->rebuilt.Raise();
    }
    rebuilt.clear();
}
} // namespace internal

int32_t Text::LineCount() const
{
    const LayoutPass pass;
    return int32_t(Ui::LinesOf(*this, Ui::Solve(Ui::NeedRect(*transform)).size.x).size());
}

float Text::PreferredWidth() const
{
    return Ui::LayoutOf(*this).PreferredWidth();
}

float Text::PreferredHeight(float width) const
{
    return HeightOf(Ui::LinesOf(*this, width));
}

// A file only gives a font its name: the program's own faces draw every text.
static const bool s_readsText =
    internal::ReadsJson("font", [](internal::JsonReader&, const Json&) -> Asset* { return new Font; });
} // namespace engine
