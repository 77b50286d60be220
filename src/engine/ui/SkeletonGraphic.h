#pragma once
#include "engine/ui/Graphic.h"

#include <map>

namespace engine {
// Describes a 2D character with skeletal animation.
struct SkeletonData : Asset {
    // The length of each animation in seconds, by name. The graphic itself doesn't need them.
    std::map<std::string, float> animations;

    // What is drawn of the character: as large as fits into the graphic, standing on its bottom edge.
    Ref<Texture> picture;
};

// Stands for a 2D character on a canvas. Its picture never moves: an animation that plays is only noted.
struct SkeletonGraphic : Graphic {
    Ref<SkeletonData> data;

    // Replaces everything on the track at once. With a `delay` above 0, the animation is queued instead, and starts
    // that many scaled seconds after the start of the track's last animation, or from now on an empty track.
    void Play(int32_t track, std::string_view animation, bool loop, float delay = 0);

    // The animation that started last on the track, even if it is over. Empty when none has started.
    // Nothing calls this yet.
    std::string Playing(int32_t track = 0) const;

    FIELDS_OF(SkeletonGraphic, Graphic, data)

private:
    struct Entry {
        int32_t track;
        std::string animation;
        bool loop;
        double start;
    };

    // The entries of a track stand in the order in which they start.
    std::vector<Entry> m_entries;
};
} // namespace engine
