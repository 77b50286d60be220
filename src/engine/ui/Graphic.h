#pragma once
#include "engine/graphics/Texture.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

#include <map>

namespace engine {
namespace internal {
struct Ui;
}

struct Graphic : Component {
    Color color;
    bool receivesTaps = true, flipX = false, flipY = false;
    Gradient gradient; // tints from top to bottom; without keys not at all

    FIELDS_OF(Graphic, Component, color, receivesTaps, flipX, flipY, gradient, missing)

protected:
    void OnAttached() override;
    std::string missing; // what a picture stands for until it has one: a name, or atlas/sprite

private:
    friend struct internal::Ui;

    // What the widget whose face or mark it is makes of it, in one moment.
    struct Shade {
        uint64_t moment = 0;
        Color color;
        bool isHidden = false;
    };

    mutable Shade m_shade;
};

struct Image : Graphic {
    Ref<Sprite> sprite;
    bool isFilled = false;
    float fillAmount = 1;
    void SetNativeSize();

    FIELDS_OF(Image, Graphic, sprite, isFilled, fillAmount, corner)

private:
    friend struct internal::Ui;
    void OnEnabled() override; // asks for the atlas of what is missing
    float corner = 8;          // radius of its box
};

struct RawImage : Graphic {
    Ref<Texture> texture;
    Rect uv{0, 0, 1, 1};

    FIELDS_OF(RawImage, Graphic, texture, uv)
};

// A 2D character with jointed parts.
struct SkeletonData : Asset {
    std::map<std::string, float> animations;
}; // name, seconds

struct SkeletonGraphic : Graphic {
    Ref<SkeletonData> data;
    void Play(int32_t track, std::string_view animation, bool loop, float delay = 0); // delay > 0: after the last
    std::string Playing(int32_t track = 0) const;

    FIELDS_OF(SkeletonGraphic, Graphic, data)

private:
    struct Entry {
        int32_t track;
        std::string animation;
        bool loop;
        double start;
    };

    std::vector<Entry> m_entries; // those of one track in the order in which they start
};
} // namespace engine
