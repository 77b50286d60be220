#include "engine/templates/ShortMembers.h"

#include "engine/base/FieldsJson.h"
#include "engine/graphics/Icons.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {
// What a Placement says about one axis. The low edge is the left or the bottom one.
struct AxisPlacement {
    std::optional<float> low;
    std::optional<float> high;
    std::optional<float> length;
    std::optional<float> offset;

    void ApplyTo(RectTransform& rect, float Vec2::* axis) const
    {
        if (low && high) {
            rect.anchorMin.*axis = 0;
            rect.anchorMax.*axis = 1;
            rect.pivot.*axis = 0.5f;
            rect.position.*axis = (*low - *high) / 2;
            rect.size.*axis = -*low - *high;
            return;
        }
        const bool isStretched = rect.anchorMin.*axis != rect.anchorMax.*axis;
        if (length)
            rect.size.*axis = *length;
        if (low)
            Pin(rect, axis, 0, *low);
        else if (high)
            Pin(rect, axis, 1, -*high);
        else if (offset || (length && isStretched))
            Pin(rect, axis, 0.5f, offset.value_or(0));
    }

    static void Pin(RectTransform& rect, float Vec2::* axis, float anchor, float position)
    {
        rect.anchorMin.*axis = anchor;
        rect.anchorMax.*axis = anchor;
        rect.pivot.*axis = anchor;
        rect.position.*axis = position;
    }
};

// Searches breadth-first for an object of that name with a T. Without one, the answer is the object's own T.
template <class T>
T* NearestNamed(const SceneObject& object, std::string_view name)
{
    std::vector<Transform*> queue = object.transform->Children();
    for (size_t i = 0; i < queue.size(); ++i) {
        const Transform& next = *queue[i];
        if (T* found = next.object->name == name ? next.object->Get<T>().Get() : nullptr)
            return found;
        queue.insert(queue.end(), next.Children().begin(), next.Children().end());
    }
    return object.Get<T>();
}
} // namespace

void Placement::ApplyTo(SceneObject& object) const
{
    RectTransform& rect = *object.GetOrAdd<RectTransform>().Get();
    AxisPlacement{left, right, width, x}.ApplyTo(rect, &Vec2::x);
    AxisPlacement{bottom, top, height, y}.ApplyTo(rect, &Vec2::y);
}

bool ShortMembers::Includes(std::string_view member)
{
    const std::span<const Field> fields = TypeOf<ShortMembers>()->fields();
    return std::ranges::find(fields, member, &Field::name) != fields.end();
}

void ShortMembers::ApplyTo(SceneObject& object, internal::JsonReader& reader) const
{
    if (text || localized) {
        Text* label = NearestNamed<Text>(object, "Label");
        if (!label)
            reader.Tell("there is no label for its text");
        else if (localized && localize)
            localize(*label, *localized);
        else
            label->text = localized ? *localized : *text;
    }
    if (icon) {
        Image* image = NearestNamed<Image>(object, "Icon");
        if (!image)
            reader.Tell("there is no image for its icon");
        else if (Icons::AreInstalled() && !Icons::Exists(*icon))
            reader.Tell("no icon " + internal::Quoted(*icon));
        else
            image->sprite = Icons::SpriteOf(*icon);
    }
    if (color) {
        if (Graphic* graphic = object.Get<Graphic>())
            graphic->color = *color;
        else
            reader.Tell("there is no graphic for its color");
    }
}
} // namespace engine
