// Generates templates from classes alone. See Template::Plain for what they look like.
#include "engine/templates/PlainTemplate.h"

#include "engine/scene/SceneInternal.h"
#include "engine/templates/PlainParts.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateParts.h"

namespace engine {
namespace {
using namespace plain;
using internal::Part;
using internal::Ui;

// A panel or frame of four cells' width that gets higher than this becomes wider.
constexpr float Tall = 370;

// The parts of a panel scroll when they are higher than this.
constexpr float Tallest = 2 * Tall;

// The size of all lists of a screen together. They stand to the right of the other parts.
constexpr Vec2 ListSize{784, 640};

// The size of a list that stands among other parts.
constexpr Vec2 InnerListSize{WidthOfCells(8), HeightOfCells(8)};

// A part that has its look, with the kind that decides which parts share its row.
struct Dressed {
    SceneObject* object;
    Kind kind;
};

using DressedParts = std::vector<Dressed>;

std::vector<SceneObject*> Below(const SceneObject& object)
{
    std::vector<SceneObject*> below;
    for (const Transform* child : object.transform->Children())
        below.push_back(child->object);
    return below;
}

void Move(SceneObject& object, SceneObject& parent)
{
    object.transform->SetParent(parent.transform, Keep::Local);
}

bool IsClick(const Method& method)
{
    return method.name.starts_with("OnClick");
}

std::string CaptionOf(const Part& part)
{
    return internal::CaptionOf(part.field) + (part.number < 0 ? "" : fmt::format(" {}", part.number + 1));
}

// Scales a panel down when the screen is too narrow or too low for it.
struct PlainPanel : Component {
    static constexpr float Margin = 16;

    void OnEnabled() override { Fit(); }

    void OnLateFrame() override { Fit(); }
    FIELDS_OF(PlainPanel, Component)

private:
    void Fit()
    {
        const RectTransform* screen = Ui::RectAbove(*transform);
        const RectTransform* panel = Ui::RectOf(*transform);
        if (!screen || !panel)
            return;
        const Vec2 room = screen->LaidOutSize();
        const Vec2 size = panel->LaidOutSize() + Vec2{2 * Margin, 2 * Margin};
        const float fitting = std::min(room.x / size.x, room.y / size.y);
        const float scale = fitting > 0.999f ? 1 : fitting;
        if (scale != std::exchange(m_scale, scale))
            transform->SetLocalScale({scale, scale, 1});
    }

    float m_scale = 1;
};

REGISTER(PlainPanel);

// --- Rows ---

void LayOut(SceneObject& object, Layout::Kind kind, Vec2 spacing, float padding = 0)
{
    Layout& layout = Need<Layout>(object);
    layout.kind = kind;
    layout.cellSize = kind == Layout::Kind::Grid ? Cell : Vec2{};
    layout.spacing = spacing;
    layout.padding = padding;
    layout.fit = true;
}

SceneObject& AddLayout(SceneObject& parent, std::string name, Layout::Kind kind, Vec2 spacing)
{
    SceneObject& object = AddBelow(parent, std::move(name));
    LayOut(object, kind, spacing);
    SetSize(object, {}, true);
    return object;
}

SceneObject& AddRow(SceneObject& column, Layout::Kind kind)
{
    size_t number = 1;
    for (const Transform* child : column.transform->Children())
        number += child->object->name.starts_with("Row ");
    return AddLayout(column, fmt::format("Row {}", number), kind, Gap);
}

bool StandsBeside(Kind kind, Kind row)
{
    const auto isSmall = [](Kind each) { return each == Kind::Words || each == Kind::Widget; };
    return kind == row || (kind == Kind::Mark && isSmall(row)) || (row == Kind::Mark && isSmall(kind));
}

// Puts parts that follow each other into one row if they are of the same kind, and begins a new row otherwise.
void PutIntoRows(SceneObject& column, const DressedParts& parts)
{
    SceneObject* row = nullptr;
    Kind rowKind{};
    for (const auto& [object, kind] : parts) {
        // A group of buttons has a row of its own.
        if (kind == Kind::Buttons)
            row = nullptr;
        if (kind == Kind::Buttons || kind == Kind::Unseen) {
            Move(*object, column);
            continue;
        }
        const Kind wanted = kind == Kind::Button ? Kind::Widget : kind;
        const bool begins = !row || !StandsBeside(wanted, rowKind);
        if (begins)
            row = &AddRow(column, Layout::Kind::Grid);
        if (begins || rowKind == Kind::Mark)
            rowKind = wanted;
        Move(*object, *row);
    }
}

// Adds the rows of buttons at the bottom of a panel. They are centred.
SceneObject& AddBottom(SceneObject& inside, const DressedParts& parts)
{
    SceneObject& bottom = AddLayout(inside, "Bottom", Layout::Kind::Column, {0, Gap.y});
    SceneObject* row = nullptr;
    for (const auto& [object, kind] : parts) {
        if (kind == Kind::Buttons)
            row = nullptr;
        else if (!row)
            row = &AddRow(bottom, Layout::Kind::Row);
        Move(*object, kind == Kind::Buttons ? bottom : *row);
    }
    return bottom;
}

// Moves the lists out of `parts`.
DressedParts TakeLists(DressedParts& parts)
{
    const auto lists =
        std::ranges::stable_partition(parts, [](const Dressed& each) { return each.kind != Kind::List; });
    const DressedParts taken(lists.begin(), lists.end());
    parts.erase(lists.begin(), lists.end());
    return taken;
}

// Moves the buttons and marks at the end of `parts` out of it. Buttons with a sign, such as "+", count as widgets and
// stay beside the value that they change.
DressedParts TakeLast(DressedParts& parts)
{
    const auto staysAbove = [](const Dressed& each) {
        return each.kind == Kind::Words || each.kind == Kind::Widget || each.kind == Kind::Frame;
    };
    const auto first = std::find_if(parts.rbegin(), parts.rend(), staysAbove).base();
    const DressedParts last(first, parts.end());
    parts.erase(first, parts.end());
    return last;
}

// --- Scrolling ---

// Adds the scrolling area that holds the parts of a panel.
SceneObject& AddPage(SceneObject& body, const DressedParts& parts)
{
    SceneObject& page = AddBelow(body, "Parts");

    // An invisible image lets the player drag the page by the gaps between its parts, too.
    Paint(page, Clear);
    SceneObject& column = AddLayout(page, "Column", Layout::Kind::Column, {0, Gap.y});
    CoverTop(column, 0);
    PutIntoRows(column, parts);
    ScrollArea& area = Need<ScrollArea>(page);
    area.content = &Need<RectTransform>(column);
    Ui::IsPage(area) = true;
    return page;
}

// Returns the object that the parts inside a list belong to. In a ScrollArea they are its content. A ScrollGrid places
// its own cells in the content, so the parts lie in an object on top of it.
SceneObject& PlaceInList(ScrollArea& list)
{
    if (!dynamic_cast<ScrollGrid*>(&list)) {
        LayOut(*list.content->object, Layout::Kind::Column, {0, Gap.y});
        return *list.content->object;
    }
    SceneObject& over = AddLayout(*list.object, "Over", Layout::Kind::Column, {0, Gap.y});
    Cover(over, {CellPadding, Padding, CellPadding, CellPadding});
    return over;
}

// --- The whole template ---

class PlainMaker {
public:
    explicit PlainMaker(SceneObject& root) : m_root(root) { NoteCaptions(root); }

    void Make(const ClassInfo& type);
    void MakeAlone(std::string caption);

private:
    void NoteCaptions(SceneObject& object);
    bool IsScreen(const ClassInfo& type) const;
    void MakeScreen(const ClassInfo& type);
    void MakeCell();
    void MakeClickable(SceneObject& object);

    DressedParts DressAll(const std::vector<SceneObject*>& parts, Place place);
    Kind DressWithParts(SceneObject& part, Place place);
    Kind DressFrame(SceneObject& part, const std::vector<SceneObject*>& inner, Place place);
    Kind DressGroup(SceneObject& part, const std::vector<SceneObject*>& inner, Place place);
    void AddClicks(SceneObject& object);
    void NameLists(const DressedParts& parts);

    void AddHead(SceneObject& inside, DressedParts& parts, std::string title);
    void AddLists(SceneObject& body, const DressedParts& lists);

    SceneObject& m_root;
    std::unordered_map<const SceneObject*, std::string> m_captions;

    // The last toggle group so far. The toggles that follow join it.
    Ref<ToggleGroup> m_toggles;
};

void PlainMaker::NoteCaptions(SceneObject& object)
{
    for (Component* component : object.Components())
        for (const Part& part : internal::PartsOf(*component))
            m_captions[part.object] = CaptionOf(part);
    for (SceneObject* below : Below(object))
        NoteCaptions(*below);
}

// Adds a button for each OnClick… method that is bound to no part. In a GridCell, the first such method is bound to the
// cell itself.
void PlainMaker::AddClicks(SceneObject& object)
{
    const std::vector<Component*> components = object.Components();
    for (Component* component : components) {
        bool isTap = dynamic_cast<GridCell*>(component);
        for (const Method* click : internal::UnboundClicks(*component)) {
            if (std::exchange(isTap, false)) {
                Button& button = Need<Button>(object);
                button.face = &Paint(object, FrameColor);
                internal::BoundCalls(object).push_back({&button, component, click, {}});
                continue;
            }
            SceneObject& made = AddBelow(object, internal::ButtonOf(*click));
            Need<Button>(made);
            m_captions[&made] = internal::CaptionOf(click->name);
        }
    }
}

DressedParts PlainMaker::DressAll(const std::vector<SceneObject*>& parts, Place place)
{
    DressedParts dressed;
    for (SceneObject* part : parts)
        dressed.push_back({part, DressWithParts(*part, place)});
    return dressed;
}

Kind PlainMaker::DressWithParts(SceneObject& part, Place place)
{
    const std::string& caption = m_captions[&part];
    if (const Ref<ToggleGroup> toggles = part.Get<ToggleGroup>())
        m_toggles = toggles;
    if (const Ref<Toggle> toggle = part.Get<Toggle>())
        toggle->group = m_toggles;
    AddClicks(part);
    const std::vector<SceneObject*> inner = Below(part);
    if (const Ref<ScrollArea> list = part.Get<ScrollArea>()) {
        DressList(*list);
        SetSize(part, InnerListSize, true);
        if (!inner.empty())
            PutIntoRows(PlaceInList(*list), DressAll(inner, place));
        return Kind::List;
    }
    if (inner.empty())
        return Dress(part, caption, place);
    const Ref<Button> button = part.Get<Button>();
    if (button && inner.size() == 1 && inner[0]->Get<Text>())
        return DressButton(*button, caption, place, *inner[0]);
    const bool isFramed = std::ranges::any_of(part.Components(), [](Component* each) {
        return dynamic_cast<Graphic*>(each) || dynamic_cast<Widget*>(each) || !internal::PartsOf(*each).empty() ||
               std::ranges::any_of(ClassInfo::Of(*each).methods, IsClick);
    });
    return isFramed ? DressFrame(part, inner, place) : DressGroup(part, inner, place);
}

// Dresses a component that has parts of its own: a box with a title, and the parts below it. Only a widget has a box
// inside another frame, too.
Kind PlainMaker::DressFrame(SceneObject& part, const std::vector<SceneObject*>& inner, Place place)
{
    const Ref<ToggleGroup> outerToggles = m_toggles;
    const Ref<Widget> widget = part.Get<Widget>();
    const bool isBoxed = place == Place::Panel || widget;
    if (isBoxed)
        Paint(part, widget ? QuietColor : FrameColor);
    if (widget)
        widget->face = part.Get<Image>();
    LayOut(part, Layout::Kind::Column, {0, Gap.y}, isBoxed ? FramePadding : 0);
    SceneObject& title = AddBelow(part, "Title");
    Write(title, m_captions[&part], 20, CaptionColor);
    SetSize(title, {0, Cell.y}, true);
    Need<RectTransform>(title).least.y = Cell.y;
    const DressedParts parts = DressAll(inner, isBoxed ? Place::Frame : place);
    if (parts.size() > 1)
        NameLists(parts);
    PutIntoRows(part, parts);
    m_toggles = outerToggles;

    SetSize(part, {WidthOfCells(4), 0}, true);
    const internal::LayoutPass pass;
    const bool holdsList = std::ranges::find(parts, Kind::List, &Dressed::kind) != parts.end();
    if (holdsList || Ui::NeededSize(Need<RectTransform>(part), WidthOfCells(4)).y > Tall)
        Need<RectTransform>(part).size.x = WidthOfCells(8);
    return Kind::Frame;
}

// Dresses an object that only holds parts, and has no look of its own.
Kind PlainMaker::DressGroup(SceneObject& part, const std::vector<SceneObject*>& inner, Place place)
{
    const DressedParts parts = DressAll(inner, place);
    const auto holds = [&](Kind kind) { return std::ranges::find(parts, kind, &Dressed::kind) != parts.end(); };
    const auto holdsOnly = [&](std::initializer_list<Kind> kinds) {
        return std::ranges::all_of(parts, [&](const Dressed& each) {
            return each.kind == Kind::Unseen || std::ranges::find(kinds, each.kind) != kinds.end();
        });
    };
    if (parts.size() == 1 && holds(Kind::List)) {
        Cover(*parts[0].object);
        SetSize(part, InnerListSize, true);
        return Kind::List;
    }
    if (place == Place::Panel && holds(Kind::Button) && holdsOnly({Kind::Button, Kind::Mark})) {
        LayOut(part, Layout::Kind::Row, Gap);
        SetSize(part, {}, true);
        return Kind::Buttons;
    }
    LayOut(part, Layout::Kind::Column, {0, Gap.y});
    NameLists(parts);
    PutIntoRows(part, parts);
    const Kind kind = holdsOnly({})                                         ? Kind::Unseen
                      : holdsOnly({Kind::Words, Kind::Mark})                ? Kind::Words
                      : holdsOnly({Kind::Widget, Kind::Button, Kind::Mark}) ? Kind::Widget
                                                                            : Kind::Frame;

    // The width that all parts need in one row. A panel that is narrower breaks the row.
    float width = -Gap.x;
    for (const Dressed& each : parts)
        if (each.kind != Kind::Unseen)
            width += Need<RectTransform>(*each.object).size.x + Gap.x;
    SetSize(part, {kind == Kind::Frame ? WidthOfCells(12) : std::max(0.0f, width), 0}, true);
    return kind;
}

void PlainMaker::NameLists(const DressedParts& parts)
{
    for (const Dressed& each : parts) {
        if (each.kind != Kind::List)
            continue;
        const Ref<ScrollArea> list = each.object->FindBelow<ScrollArea>(Which::All);
        AddListCaption(*list, m_captions[list->object]);
    }
}

// Adds the head of a panel, and moves the title and the close button from `parts` into it.
void PlainMaker::AddHead(SceneObject& inside, DressedParts& parts, std::string text)
{
    SceneObject& head = AddBelow(inside, "Head");
    SetSize(head, {0, 48}, true);
    const auto take = [&](const auto& fits) -> SceneObject* {
        const auto found = std::ranges::find_if(
            parts, [&](const Dressed& each) { return fits(*each.object, m_captions[each.object]); });
        if (found == parts.end())
            return nullptr;
        SceneObject* object = found->object;
        parts.erase(found);
        Move(*object, head);
        return object;
    };
    SceneObject* title = take([](const SceneObject& object, const std::string& caption) {
        return LastWord(caption) == "Title" && object.Get<Text>();
    });
    SceneObject* close = take([](const SceneObject& object, const std::string& caption) {
        return caption == "Close" && object.Get<Button>();
    });
    if (!title)
        title = &AddBelow(head, "Title");
    Emphasise(Write(*title, std::move(text), 45));
    Cover(*title, {0, close ? 64.0f : 0.0f});
    Need<RectTransform>(*title).least = {};
    if (!close)
        return;
    Pin(*close, {1, 1}, {56, 56}, {8, 8});
    Paint(*close, palette::Red, 15).slant = 0;
    if (const Ref<Text> sign = close->FindBelow<Text>(Which::All))
        Write(*sign->object, "×", 40, TextColor, Text::Align::Center);
}

void PlainMaker::AddLists(SceneObject& body, const DressedParts& lists)
{
    SceneObject& column = AddLayout(body, "Lists", Layout::Kind::Column, {0, Gap.y});
    SetSize(column, ListSize, false);
    if (lists.size() > 1)
        NameLists(lists);
    for (const Dressed& each : lists) {
        Move(*each.object, column);
        SetSize(*each.object, {0, (ListSize.y + Gap.y) / lists.size() - Gap.y}, true);
    }
}

void ChooseSize(SceneObject& panel, SceneObject& page, SceneObject* bottom)
{
    constexpr float Unlimited = 1e5f, Screen = 1080, Least = 200;
    const auto heightOf = [](SceneObject* object) { return object ? Need<RectTransform>(*object).LaidOutSize().y : 0; };
    SetSize(page, {0, Unlimited}, true);
    for (const int32_t cells : {4, 8, 12}) {
        Pin(panel, {0.5f, 0.5f}, {WidthOfCells(cells) + 2 * Padding, 0});
        if (std::max(heightOf(&page), heightOf(bottom)) <= (cells == 4 ? Tall : Tallest))
            break;
    }
    const float others = heightOf(&panel) - heightOf(&page);
    SetSize(page, {0, std::min(Tallest, std::max(Least, Screen - 2 * PlainPanel::Margin - others))}, true);
}

void PlainMaker::MakeScreen(const ClassInfo& type)
{
    // The canvas is always 1080 units high, whatever the shape of the screen.
    Need<Canvas>(m_root).match = 1;
    Cover(m_root);
    const size_t listed = Below(m_root).size();
    AddClicks(m_root);
    DressedParts parts = DressAll(Below(m_root), Place::Panel);

    // The buttons that AddClicks has added belong into the bottom row, even those with a sign.
    for (size_t i = listed; i < parts.size(); ++i)
        parts[i].kind = Kind::Button;

    if (type.name.starts_with("UIPopup"))
        Paint(m_root, palette::Faded(palette::Ink, 0.6f), 0).receivesTaps = false;
    SceneObject& panel = AddBelow(m_root, "Panel");
    Raise(Paint(panel, palette::Panel, 24), 12);
    Need<PlainPanel>(panel);
    LayOut(panel, Layout::Kind::Column, {}, 2);
    SceneObject& inside = AddLayout(panel, "Inside", Layout::Kind::Column, {0, 20});
    Need<Layout>(inside).padding = Padding - 2;
    AddHead(inside, parts, internal::CaptionOf(type.name));

    const DressedParts lists = TakeLists(parts);
    const DressedParts last = TakeLast(parts);
    SceneObject& body = lists.empty() ? inside : AddLayout(inside, "Body", Layout::Kind::Row, {Padding, 0});
    SceneObject& page = AddPage(body, parts);
    if (!lists.empty())
        AddLists(body, lists);
    SceneObject* bottom = last.empty() ? nullptr : &AddBottom(inside, last);
    if (lists.empty())
        return ChooseSize(panel, page, bottom);
    const bool isAlone = std::ranges::all_of(parts, [](const Dressed& each) { return each.kind == Kind::Unseen; });
    SetSize(page, {isAlone ? 0 : WidthOfCells(4), ListSize.y}, false);
    Pin(panel, {0.5f, 0.5f}, {ListSize.x + 2 * Padding + (isAlone ? 0 : WidthOfCells(4) + Padding), 0});
}

void PlainMaker::MakeCell()
{
    AddClicks(m_root);
    Paint(m_root, FrameColor);
    LayOut(m_root, Layout::Kind::Column, {0, Gap.y}, CellPadding);
    PutIntoRows(m_root, DressAll(Below(m_root), Place::Cell));
    SetSize(m_root, {Cell.x + 2 * CellPadding, 0}, false);
}

// Dresses a part that belongs to no screen, and centres it in its parent.
void PlainMaker::MakeAlone(std::string caption)
{
    m_captions[&m_root] = std::move(caption);
    DressWithParts(m_root, Place::Panel);
    if (RectTransform* rect = Ui::RectOf(*m_root.transform))
        rect->anchorMin = rect->anchorMax = {0.5f, 0.5f};
}

// Turns a part into a button if METHODS binds a method to it and it isn't a widget yet.
void PlainMaker::MakeClickable(SceneObject& object)
{
    const std::vector<Component*> components = object.Components();
    for (Component* component : components) {
        const std::vector<Method>& methods = ClassInfo::Of(*component).methods;
        for (const Part& part : internal::PartsOf(*component)) {
            const bool isTied = std::ranges::find(methods, part.field, &Method::part) != methods.end();
            if (!isTied || part.object->Get<Widget>() || part.object->Get<ScrollGrid>())
                continue;
            internal::BoundCalls(*part.object).clear();
            Ref<Graphic> face = part.object->Get<Graphic>();
            if (!face)
                face = &Paint(*part.object, Clear);
            face->receivesTaps = true;
            Need<Button>(*part.object).face = face;
        }
    }
    for (SceneObject* below : Below(object))
        MakeClickable(*below);
}

// Tells whether the class belongs to the user interface. The parts of other classes get no look.
bool PlainMaker::IsScreen(const ClassInfo& type) const
{
    const auto isCanvas = [](std::string_view name) { return name.ends_with("_canvas"); };
    const std::function<bool(const SceneObject*)> isSeen = [&](const SceneObject* object) {
        return Ui::RectOf(*object->transform) || std::ranges::any_of(Below(*object), isSeen);
    };
    return IsOfInterface(type.name) || std::ranges::any_of(type.methods, IsClick) ||
           std::ranges::any_of(type.templates, isCanvas) || isSeen(&m_root);
}

void PlainMaker::Make(const ClassInfo& type)
{
    if (m_root.Get<GridCell>())
        MakeCell();
    else if (m_root.Get<Graphic>() || m_root.Get<Widget>() || m_root.Get<ScrollArea>())
        MakeAlone(internal::CaptionOf(m_root.name));
    else if (!Ui::RectOf(*m_root.transform) && IsScreen(type))
        MakeScreen(type);
    MakeClickable(m_root);
}
} // namespace

void internal::DressPart(const Part& part)
{
    PlainMaker(*part.object).MakeAlone(::engine::CaptionOf(part));
}

SceneObject* Template::Plain(const ClassInfo& type, std::string_view name)
{
    SceneObject* root = internal::CreateTemplate(std::string(name));
    root->Add(type);
    internal::BindParts(*root, true);
    PlainMaker(*root).Make(type);

    // The second pass binds the buttons that PlainMaker has added.
    internal::BindParts(*root, true);
    return root;
}
} // namespace engine
