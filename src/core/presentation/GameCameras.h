#pragma once
#include "engine/Camera.h"

// The cameras that show the game, as far as effects need to know them. The battle cameras keep this up to date.
struct GameCameras {
    static inline Ref<Camera> game, map; // what every battle camera draws with; game: the main one
    static inline Ref<Camera> current;   // of the battle camera in use
    static Vec3 restPosition;            // where `game` stands below its rig while nothing moves it
    static void SetFov(float degrees);   // of game and map
};
