#pragma once
#include "engine/base/Event.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Component.h"

namespace engine {
// Draws the world onto the whole screen, looking along its transform's forward axis.
// The conversions between spaces also work without a window; they take the screen's size from Application::Machine.
struct Camera : Component {
    // What the camera fills the screen with before it draws. Depth and Nothing leave the picture so far in place;
    // with Nothing, what earlier cameras drew also hides what lies behind it.
    enum class Clear { Sky, Color, Depth, Nothing };

    Clear clear = Clear::Sky;
    Color background{0, 0, 0, 1}; // what Clear::Color fills the screen with

    // The vertical angle of a perspective camera, in degrees.
    float fieldOfView = 60;

    // A picture's width divided by its height. In a picture that is narrower than this, a perspective camera sees as
    // far to the sides as in one of this shape, and more above and below. With 0 the angle holds in every picture.
    float leastAspect = 0;

    bool orthographic = false;

    // Half the height that an orthographic camera sees, in world units.
    float orthographicSize = 5;

    float nearPlane = 0.3f; // world units; nothing nearer is drawn
    float farPlane = 1000;  // world units; nothing beyond is drawn

    // Cameras with a lower depth draw first.
    float depth = 0;

    // The camera sees only objects on these layers.
    LayerMask layers = AllLayers;

    // An overlay camera draws only as part of another camera's stack, and never clears the picture.
    bool overlay = false;

    // The overlay cameras that draw after this camera, in order. Missing and stopped ones are skipped.
    std::vector<Ref<Camera>> stack;

    // Swaps left and right, in the picture and in the conversions.
    bool mirrored = false;

    // On the main camera, this asks for multisampling. A window without a graphics card does without.
    bool smoothEdges = true;

    // Says that the picture up to this camera stays as it is for as long as this is on. So neither this camera nor
    // those before it draw again, until the screen's size or the smoothness of edges changes. Later cameras go on, but
    // without multisampling. Their `clear` can't be Nothing if they see anything: the kept picture has no depth.
    bool still = false;

    // Nothing reads this.
    bool postProcessing = false;

    // Raised each time the camera draws. Without a window, that happens only for Display::Capture.
    Event<> beforeDrawing;
    Event<> afterDrawing;

    // Returns the first running camera whose object has the tag "Main", or null.
    static Ref<Camera> Main();

    // Screen space is in pixels and viewport space runs from 0 to 1, both from the bottom left. In both, z is the
    // distance in front of the camera in world units, and is negative for a point behind it.
    Vec3 WorldToScreen(Vec3 point) const;
    Vec3 WorldToViewport(Vec3 point) const;
    Vec3 ScreenToViewport(Vec3 point) const;
    Vec3 ViewportToWorld(Vec3 point) const;

    FIELDS_OF(Camera, Component, clear, background, fieldOfView, orthographic, orthographicSize, nearPlane, farPlane,
              depth, layers, overlay, stack, mirrored, smoothEdges, postProcessing, leastAspect, still)
};
NAMES(Camera::Clear, Sky, Color, Depth, Nothing)
} // namespace engine
