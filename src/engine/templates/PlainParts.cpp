#include "engine/templates/PlainParts.h"

#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Icons.h"
#include "engine/scene/SceneInternal.h"
#include "engine/templates/PlainTemplate.h"
#include "engine/ui/UiInternal.h"

namespace engine {
namespace plain {
// --- Captions ---

// Prefixes in the names of fields that only tell the field's type. They are left out of captions.
static constexpr std::string_view Types[] = {
    "ani",    "anim",  "btn",   "button", "chager", "changer", "drop",   "dropdown", "field", "go",  "grid", "group",
    "img",    "image", "input", "label",  "lbl",    "list",    "obj",    "object",   "page",  "raw", "rect", "scroll",
    "slider", "spine", "tab",   "text",   "tex",    "tgl",     "toggle", "tr",       "trans", "tx",  "txt",  "unit"};

static bool IsIn(std::span<const std::string_view> list, std::string_view word)
{
    return std::ranges::find(list, word) != list.end();
}

static bool IsUpper(char letter)
{
    return letter >= 'A' && letter <= 'Z';
}

static bool IsLower(char letter)
{
    return letter >= 'a' && letter <= 'z';
}

static bool IsDigit(char letter)
{
    return letter >= '0' && letter <= '9';
}

bool IsOfInterface(std::string_view type)
{
    return type.starts_with("UI") && type.find('_') != type.npos;
}

// Leaves "Shop" of "UIPopup_Shop", "P_Shop_canvas", "m_Shop" and "OnClickShop".
static std::string_view WithoutPrefixes(std::string_view name)
{
    if (name.ends_with("_canvas"))
        name.remove_suffix(7);
    if (name.starts_with("m_"))
        name.remove_prefix(2);
    const size_t type = name.find('_');
    if (type == 1 || IsOfInterface(name))
        name.remove_prefix(type + 1);
    if (name.starts_with("OnClick") && name.size() > 7)
        name.remove_prefix(7);
    return name;
}

// Splits "TokenID2" into "Token", "ID" and "2".
static std::vector<std::string> WordsIn(std::string_view name)
{
    std::vector<std::string> words;
    char before = '_';
    for (size_t i = 0; i < name.size(); before = name[i++]) {
        const char letter = name[i], next = i + 1 < name.size() ? name[i + 1] : '_';
        if (letter == '_')
            continue;
        const bool begins = before == '_' || (IsDigit(letter) && IsLower(before)) ||
                            (IsUpper(letter) && (IsLower(before) || IsLower(next)));
        if (begins)
            words.emplace_back();
        words.back() += letter;
    }
    return words;
}

std::string_view LastWord(std::string_view caption)
{
    while (!caption.empty() && (IsDigit(caption.back()) || caption.back() == ' '))
        caption.remove_suffix(1);

    // Without a space, `rfind` returns npos, and npos + 1 is 0.
    caption.remove_prefix(caption.rfind(' ') + 1);
    return caption;
}

// --- Objects and where they stand ---

SceneObject& AddBelow(SceneObject& parent, std::string name)
{
    return *internal::CreateTemplate(std::move(name), parent.transform);
}

void Cover(SceneObject& object, Insets insets)
{
    RectTransform& rect = Need<RectTransform>(object);
    rect.anchorMin = {0, 0};
    rect.anchorMax = {1, 1};
    rect.position = {(insets.left - insets.right) / 2, (insets.bottom - insets.top) / 2};
    rect.size = {-insets.left - insets.right, -insets.top - insets.bottom};
}

void CoverTop(SceneObject& object, float height, Insets insets)
{
    Cover(object, {insets.left, insets.right});
    RectTransform& rect = Need<RectTransform>(object);
    rect.anchorMin.y = rect.pivot.y = 1;
    rect.size.y = height;
}

void Pin(SceneObject& object, Vec2 place, Vec2 size, Vec2 offset)
{
    RectTransform& rect = Need<RectTransform>(object);
    rect.anchorMin = rect.anchorMax = rect.pivot = place;
    rect.position = offset;
    rect.size = size;
}

void SetSize(SceneObject& object, Vec2 size, bool stretches)
{
    RectTransform& rect = Need<RectTransform>(object);
    rect.anchorMin = {0, 1};
    rect.anchorMax = {stretches ? 1.0f : 0.0f, 1};
    rect.size = size;
}

Image& Paint(SceneObject& object, Color color, float corner)
{
    Image& image = Need<Image>(object);
    image.color = color;
    image.corner = corner;
    return image;
}

Text& Write(SceneObject& object, std::string text, float size, Color color, Text::Align align)
{
    Text& label = Need<Text>(object);
    label.text = std::move(text);
    label.size = size;
    label.color = color;
    label.align = align;
    label.wrap = false;
    return label;
}

Image& Raise(Image& box, float drop)
{
    box.outline = 3;
    box.drop = drop;
    return box;
}

Text& Emphasise(Text& label)
{
    label.display = true;
    label.outline = label.size < 36 ? 1.5f : 3;
    label.drop = label.outline;
    return label;
}

// --- Parts that only show something ---

static float WidthOf(Place place)
{
    return place == Place::Panel   ? WidthOfCells(4)
           : place == Place::Frame ? WidthOfCells(4) - 2 * FramePadding
                                   : Cell.x;
}

static Kind DressText(Text& text, const std::string& caption, Place place)
{
    static constexpr std::string_view Prose[] = {"Desc", "Msg", "Message", "Memo"};
    const bool isProse = IsIn(Prose, LastWord(caption)), isTitle = LastWord(caption) == "Title";
    (isProse || isTitle ? text.text : text.caption) = caption;
    text.size = place == Place::Panel ? 28 : 24;
    const float width = isProse ? WidthOf(place) : place == Place::Panel ? WidthOfCells(2) : Cell.x;
    SetSize(*text.object, {width, PartHeight}, true);
    Need<RectTransform>(*text.object).least.y = PartHeight;
    return Kind::Words;
}

static Kind DressPicture(Graphic& picture, const std::string& caption, Place place)
{
    internal::Ui::StandInOf(picture) = caption;

    // An image may serve as a bar. Only a filled image shows it when code sets the fraction to fill.
    if (auto* image = dynamic_cast<Image*>(&picture))
        image->isFilled = true;
    SetSize(*picture.object, {Cell.x, place == Place::Frame ? PartHeight : 140}, true);
    return Kind::Words;
}

static Kind DressBar(SceneObject& bar, const std::string& caption, Place place)
{
    Paint(bar, QuietColor);
    SetSize(bar, {WidthOf(place), Cell.y}, false);
    SceneObject& label = AddBelow(bar, "Label");
    Write(label, caption, 18);
    Cover(label, {6, 6});
    return Kind::Words;
}

// The pill is as long as its caption, the mark at least as wide as a cell.
static Kind DressMark(SceneObject& mark, const std::string& caption)
{
    SceneObject& pill = AddBelow(mark, "Pill");
    Paint(pill, QuietColor, Cell.y / 2);
    const float length = Write(pill, caption, 18, TextColor, Text::Align::Center).PreferredWidth(),
                width = std::max(Cell.x, length);
    Pin(pill, {0, 0.5f}, {std::min(length + 16, width), Cell.y});
    SetSize(mark, {width, Cell.y}, false);
    RectTransform& rect = Need<RectTransform>(mark);

    // In a row with higher parts, such as buttons, the mark stands in the middle.
    rect.anchorMin.y = rect.anchorMax.y = 0.5f;
    return Kind::Mark;
}

// --- Parts that the player uses ---

static void SetWidgetSize(SceneObject& widget, Place place)
{
    SetSize(widget, {place == Place::Cell ? Cell.x : WidthOfCells(2), PartHeight}, place == Place::Cell);
}

Kind DressButton(Button& button, const std::string& caption, Place place, SceneObject& label)
{
    static constexpr std::string_view Quiet[] = {"Close", "Cancel", "No", "Back"};
    static const std::map<std::string_view, const char*> Signs{{"Minus", "−"}, {"Plus", "+"}, {"Prev", "‹"},
                                                               {"Next", "›"},  {"Left", "‹"}, {"Right", "›"}};
    const auto sign = Signs.find(caption);
    const bool isSign = sign != Signs.end(),
               isQuiet = IsIn(Quiet, LastWord(caption)) || IsIn(Quiet, caption.substr(0, caption.find(' ')));
    SceneObject& object = *button.object;
    Image& face = Raise(Paint(object, isSign || isQuiet ? QuietColor : ButtonColor, 12));
    face.slant = isSign ? 0 : 0.2f;
    face.gradient.keys = {{0, {}}, {1, palette::Rgb(0xd9c4c8)}};
    button.face = &face;
    Emphasise(Write(label, isSign ? sign->second : caption, 27, TextColor, Text::Align::Center));
    Cover(label, {8, 8});
    SetWidgetSize(object, place);
    if (isSign)
        SetSize(object, {Cell.x, PartHeight}, false);
    return isSign ? Kind::Widget : Kind::Button;
}

static Kind DressToggle(Toggle& toggle, const std::string& caption, Place place)
{
    SceneObject& object = *toggle.object;
    toggle.face = &Paint(object, FrameColor);
    SceneObject& label = AddBelow(object, "Label");
    Write(label, caption, 26);
    Cover(label, {60, 8});
    SceneObject& box = AddBelow(object, "Box");
    Paint(box, TrackColor);
    Pin(box, {0, 0.5f}, {32, 32}, {FramePadding, 0});
    SceneObject& tick = AddBelow(box, "Tick");
    toggle.mark = &Paint(tick, ButtonColor);
    Cover(tick);
    SceneObject& sign = AddBelow(tick, "Sign");
    Write(sign, "✓", 24, TextColor, Text::Align::Center);
    Cover(sign);
    SetWidgetSize(object, place);
    return Kind::Widget;
}

// Dresses a drop-down or a text field. The small caption stands above the value.
static Kind DressField(Widget& field, const std::string& caption, Place place)
{
    SceneObject& object = *field.object;
    field.face = &Paint(object, TrackColor);
    const bool opens = object.Get<Dropdown>();
    SceneObject& value = AddBelow(object, "Value");
    Text& text = Write(value, "", 26);
    text.caption = caption;
    Cover(value, {12, opens ? 44.0f : 12.0f, 3});
    internal::ShowValueIn(field, &text);
    if (opens) {
        SceneObject& arrow = AddBelow(object, "Arrow");
        Paint(arrow, CaptionColor).sprite = Icons::SpriteOf("chevron-down");
        Pin(arrow, {1, 0.5f}, {36, 36}, {-6, 0});
    }
    SetWidgetSize(object, place);
    return Kind::Widget;
}

static Kind DressSlider(Slider& slider, const std::string& caption, Place place)
{
    SceneObject& object = *slider.object;

    // An invisible image makes the whole area react to the pointer, not only the thumb.
    Paint(object, Clear);
    SceneObject& label = AddBelow(object, "Label");
    Write(label, caption, 18, CaptionColor);
    CoverTop(label, Cell.y);
    SceneObject& value = AddBelow(object, "Value");
    internal::ShowValueIn(slider, &Write(value, "", 18, TextColor, Text::Align::Right));
    CoverTop(value, Cell.y);

    SceneObject& track = AddBelow(object, "Track");
    Paint(track, TrackColor, 6);
    Cover(track, {FramePadding, FramePadding, 38, 14});
    SceneObject& fill = AddBelow(track, "Fill");
    Paint(fill, ButtonColor, 6);
    Cover(fill);
    slider.fill = &Need<RectTransform>(fill);
    SceneObject& thumb = AddBelow(fill, "Thumb");
    slider.face = &Raise(Paint(thumb, TextColor, 16), 3);

    // The offset puts the middle of the thumb on the end of the filled part.
    Pin(thumb, {1, 0.5f}, {32, 32}, {16, 0});

    const Vec2 size{WidthOf(place), PartHeight};
    SetSize(object, size, place == Place::Cell);
    Need<RectTransform>(object).least = size;
    return Kind::Widget;
}

Kind Dress(SceneObject& part, const std::string& caption, Place place)
{
    if (const Ref<Text> text = part.Get<Text>())
        return DressText(*text, caption, place);
    if (const Ref<Toggle> toggle = part.Get<Toggle>())
        return DressToggle(*toggle, caption, place);
    if (const Ref<Slider> slider = part.Get<Slider>())
        return DressSlider(*slider, caption, place);
    if (const Ref<Button> button = part.Get<Button>())
        return DressButton(*button, caption, place, AddBelow(part, "Label"));
    if (const Ref<Widget> field = part.Get<Widget>())
        return DressField(*field, caption, place);
    if (const Ref<Graphic> picture = part.Get<Graphic>())
        return DressPicture(*picture, caption, place);

    const std::vector<Component*>& components = part.Components();
    const bool isBare =
        std::ranges::all_of(components, [](const Component* each) { return dynamic_cast<const RectTransform*>(each); });
    if (isBare && !components.empty())
        return DressBar(part, caption, place);
    const bool isShown = isBare || std::ranges::any_of(components, [](const Component* each) {
                             return IsOfInterface(ClassInfo::Of(*each).name);
                         });
    if (isShown)
        return DressMark(part, caption);

    // What has no look takes no room either.
    if (RectTransform* rect = internal::Ui::RectOf(*part.transform))
        rect->size = {};
    return Kind::Unseen;
}

// --- Lists ---

// The larger inset on the right leaves room for the scroll bar.
void DressList(ScrollArea& list)
{
    SceneObject& object = *list.object;
    Paint(object, TrackColor);
    SceneObject& view = AddBelow(object, "View");
    Cover(view, {CellPadding, Padding, CellPadding, CellPadding});
    SceneObject& content = AddBelow(view, "Content");
    CoverTop(content, 0);
    list.content = &Need<RectTransform>(content);
    list.content->pivot.x = 0;
    if (auto* grid = dynamic_cast<ScrollGrid*>(&list))
        grid->spacing = {CellPadding, CellPadding};
}

// The caption has a background, because the list's content scrolls past behind it.
void AddListCaption(ScrollArea& list, const std::string& caption)
{
    const float height = 44;
    Cover(*list.content->transform->Parent()->object, {CellPadding, Padding, height, CellPadding});
    SceneObject& head = AddBelow(*list.object, "Caption");
    Paint(head, TrackColor, 0);
    Write(head, caption, 20, CaptionColor);
    CoverTop(head, height, {CellPadding, Padding});
}
} // namespace plain

std::string internal::CaptionOf(std::string_view name)
{
    std::vector<std::string> words = plain::WordsIn(plain::WithoutPrefixes(name));
    if (words.size() > 1 && plain::IsIn(plain::Types, words[0]))
        words.erase(words.begin());
    const auto isButton = [](const std::string& word) { return word == "Btn" || word == "Button"; };
    if (!std::ranges::all_of(words, isButton))
        std::erase_if(words, isButton);
    for (std::string& word : words)
        if (plain::IsLower(word[0]))
            word[0] -= 'a' - 'A';
    if (!words.empty() && words.back() == "Cover")
        words.back() = words.size() > 1 ? "blocked" : "Blocked";
    return fmt::format("{}", fmt::join(words, " "));
}
} // namespace engine
