#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"
#include "engine/math/Math.h"

namespace engine {
// Keyframes and events that an Animator plays. A clip without tracks is just its length and its events.
//
// Its file is JSON and counts in frames, at `rate` a second (30 by default). A key is a frame and a value. A track's
// name is a bone (its rotation), "bone:position", "bone:scale", or "object:Class.field":
//
//     { "frames": 24, "loop": false,
//       "keys": { "Spine": [[0, 0, 0, 0], [9, -25, 0, 0]], "Flash:Image.color.a": [[0, 0], [6, 1]] },
//       "events": [{ "frame": 8, "call": "OnPlayEffect", "argument": 2 }] }
struct AnimationClip : Asset {
    // Calls a method by name on the animator's object, as SceneObject::Call does.
    struct Event {
        float time = 0; // seconds
        std::string call;
        Value argument;
    };

    struct Track;

    float length = 0;     // seconds
    float frameRate = 30; // frames per second

    // A clip that doesn't loop holds its last pose.
    bool loop = false;

    // Sorted by time.
    std::vector<Event> events;
    std::vector<Track> tracks;
};

// One property of a bone, or one number of a component, over time.
struct AnimationClip::Track {
    enum class What { Rotation, Position, Scale, Number };

    struct Key {
        float time = 0; // seconds

        // A rotation is Euler angles in degrees. A number uses only x.
        Vec3 value;
    };

    What what = What::Rotation;

    // The name of an object below the animator. A track whose object is missing does nothing.
    std::string object;

    // For What::Number, the component's class and the path to its field, as in "Image.color.a".
    std::string number;

    // Sorted by time. Values are linear between keys, and constant before the first and after the last.
    std::vector<Key> keys;
};
} // namespace engine
