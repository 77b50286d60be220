#include "engine/ui/Dropdown.h"

#include "engine/math/Palette.h"
#include "engine/physics/Layers.h"
#include "engine/ui/Dismissible.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::Ui;
REGISTER(Dropdown);

static constexpr Color ListColor = palette::Ink;
static constexpr Color RowColor = palette::Panel;
static constexpr Color ChosenColor = palette::Blue;

// Covers the screen behind an open list: a tap beside it closes it, and it goes with its drop-down.
struct DropdownShade : Dismissible, TapHandler {
    Ref<Dropdown> owner;

    void Dismiss() override { owner->Close(); }

    void OnPointerClick(const PointerEvent&) override { Dismiss(); }

    void OnLateFrame() override
    {
        if (!owner || !owner->IsRunning())
            Destroy(object);
    }
};

static RectTransform& Stretch(SceneObject& object, Vec2 anchorMin, Vec2 anchorMax, Vec2 size)
{
    RectTransform& rect = *object.GetOrAdd<RectTransform>();
    rect.anchorMin = anchorMin;
    rect.anchorMax = anchorMax;
    rect.size = size;
    return rect;
}

static SceneObject* AddBox(std::string name, Transform* parent, Color color)
{
    SceneObject* box = SceneObject::Create(std::move(name), parent);
    box->Add<Image>()->color = color;
    return box;
}

int32_t Dropdown::Limited(int32_t wanted) const
{
    return std::clamp(wanted, -1, static_cast<int32_t>(options.size()) - 1);
}

void Dropdown::ShowValue()
{
    Text* shown = Ui::LabelOf(*this, label);
    if (shown)
        shown->text = value >= 0 && value < static_cast<int32_t>(options.size()) ? options[value] : "";
}

void Dropdown::OnPointerClick(const PointerEvent&)
{
    if (!CanBeUsed())
        return;
    if (m_list)
        Close();
    else
        Open();
}

void Dropdown::Close()
{
    if (!m_list)
        return;
    m_list->SetActive(false);
    Destroy(m_list);
    m_list = nullptr;
}

// Adds the shade. It covers the whole screen, with all else that lies in the layers of the drop-down.
static SceneObject* AddShade(const Canvas& root, Dropdown& owner)
{
    SceneObject* shade = AddBox("Dropdown List", root.transform, {0, 0, 0, 0});
    for (const Transform* above = owner.transform; above; above = above->Parent())
        if (internal::FrontPlace(above->object->layer) > internal::FrontPlace(shade->layer))
            shade->layer = above->object->layer;
    const Ref<Canvas> canvas = shade->Add<Canvas>();
    canvas->overrideSorting = true;
    canvas->sortingOrder = std::numeric_limits<int16_t>::max();
    shade->Add<DropdownShade>()->owner = &owner;
    Stretch(*shade, {0, 0}, {1, 1}, {0, 0});
    return shade;
}

// Adds a button for each option, one below the other, in the font of `look` if there is one.
static SceneObject* AddOptions(Transform* box, Dropdown& owner, float height, const Text* look)
{
    SceneObject* content = SceneObject::Create("Content", box);
    content->Add<Layout>()->fit = true;
    Stretch(*content, {0, 1}, {1, 1}, {0, 0}).pivot = {0, 1};
    for (int32_t i = 0; i < static_cast<int32_t>(owner.options.size()); ++i) {
        SceneObject* entry =
            AddBox(owner.options[i], content->transform, i == owner.Current() ? ChosenColor : RowColor);
        Stretch(*entry, {0, 1}, {1, 1}, {0, height});
        const Ref<Button> button = entry->Add<Button>();
        button->face = entry->Get<Image>();
        button->clicked.Add(&owner, [&owner, i] {
            owner.Close();
            owner.Set(i);
        });
        const Ref<Text> text = SceneObject::Create("Text", entry->transform)->Add<Text>();
        text->text = owner.options[i];
        text->wrap = false;
        if (look) {
            text->size = look->size;
            text->font = look->font;
        }
        Stretch(*text->object, {0, 0}, {1, 1}, {-24, 0});
    }
    return content;
}

void Dropdown::Open()
{
    const Ref<Canvas> root = Ui::RootCanvas(*transform);
    if (m_list || options.empty() || !root || !IsRunning())
        return;
    m_list = AddShade(*root, *this);

    const RectTransform& own = Ui::NeedRect(*transform);
    const std::array<Vec3, 4> corners = own.WorldCorners();
    const Vec3 low = m_list->transform->PointToLocal(corners[0]);
    const Vec3 high = m_list->transform->PointToLocal(corners[2]);
    const Vec2 screen = Ui::RectOf(*m_list->transform)->LaidOutSize();
    const float scale = Ui::PixelsPerUnit(own) / root->ScaleFactor();
    const float row = own.LaidOutSize().y;
    const float wanted = row * options.size();
    const float below = (low.y + screen.y / 2) / scale;
    const float above = (screen.y / 2 - high.y) / scale;
    const bool isBelow = below >= wanted || below >= above;

    SceneObject* box = AddBox("Box", m_list->transform, ListColor);
    RectTransform& place = *Ui::RectOf(*box->transform);
    place.pivot = {0, isBelow ? 1.0f : 0.0f};
    place.position = {low.x, isBelow ? low.y : high.y};
    place.size = {own.LaidOutSize().x, std::min(wanted, std::max(row, isBelow ? below : above))};
    box->transform->SetLocalScale({scale, scale, 1});

    const SceneObject* content = AddOptions(box->transform, *this, row, label);
    const Ref<ScrollArea> area = box->Add<ScrollArea>();
    area->content = Ui::RectOf(*content->transform);
    if (options.size() > 1)
        area->SetPosition({0, std::max(0, value) / float(options.size() - 1)});
}
} // namespace engine
