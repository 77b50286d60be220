#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"
#include "engine/math/Math.h"

namespace engine {
struct AnimationClip : Asset {
    struct Event {
        float time = 0;
        std::string call;
        Value argument;
    }; // calls a method on the animator's object
    struct Track;                     // a bone's placement or a component's number, over time
    float length = 0, frameRate = 30; // seconds, frames per second
    bool loop = false;
    std::vector<Event> events;
    std::vector<Track> tracks;
};

struct AnimationClip::Track {
    enum class What { Rotation, Position, Scale, Number } what = What::Rotation;

    struct Key {
        float time = 0;
        Vec3 value;
    }; // seconds; degrees for a rotation, x alone for a number

    std::string object, number; // number: its path, as in "Image.color.a"
    std::vector<Key> keys;      // by time, straight between them
};
} // namespace engine
