#pragma once
#include "engine/math/Math.h"

#include <optional>
#include <string>

namespace engine {
namespace internal {
class JsonReader;
}

// Where a UI object stands in its parent, in canvas units. Opposite edges stretch the object, one edge pins it, and
// `x` or `y` count from the middle. An axis of which nothing is said stays as it is.
struct Placement {
    std::optional<float> left;
    std::optional<float> right;
    std::optional<float> top;
    std::optional<float> bottom;
    std::optional<float> width;
    std::optional<float> height;
    std::optional<float> x;
    std::optional<float> y;

    // Adds the object's RectTransform when it has none.
    void ApplyTo(SceneObject& object) const;

    FIELDS(Placement, left, right, top, bottom, width, height, x, y)
};

// The members with which an object of a template says in one word what would take a list of components.
struct ShortMembers {
    std::optional<Placement> at;

    // The words of the nearest object "Label" below, or else of the object's own Text.
    std::optional<std::string> text;

    // Like `text`, but a tag whose words depend on the language.
    std::optional<std::string> localized;

    // The icon of the nearest object "Icon" below, or else of the object's own Image.
    std::optional<std::string> icon;

    // The colour of the object's first graphic.
    std::optional<Color> color;

    // The game says here how a label comes to show the words of a tag. Without it, the label shows the tag.
    static inline void (*localize)(Text& label, const std::string& tag) = nullptr;

    static bool Includes(std::string_view member);

    // Applies all members but `at`, to an object whose components and children are complete.
    void ApplyTo(SceneObject& object, internal::JsonReader& reader) const;

    FIELDS(ShortMembers, at, text, localized, icon, color)
};
} // namespace engine
