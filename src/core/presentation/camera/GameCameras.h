#pragma once
#include "engine/graphics/Camera.h"

// Gives effects access to the game's cameras. The battle cameras keep these members up to date. Each camera may be
// null.
struct GameCameras {
    // The main camera, which the in-game cameras share. An AnimationCamera may have cameras of its own.
    static inline Ref<Camera> game;

    // The second camera that the in-game cameras share.
    static inline Ref<Camera> map;

    // The camera of the battle camera that is in use.
    static inline Ref<Camera> current;

    // The local position of `game` under its rig while nothing shakes it.
    static Vec3 restPosition;

    // Sets the field of view of both `game` and `map`.
    static void SetFov(float degrees);
};
