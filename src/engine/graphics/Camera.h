#pragma once
#include "engine/base/Event.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Component.h"

namespace engine {
struct Camera : Component {
    enum class Clear { Sky, Color, Depth, Nothing } clear = Clear::Sky;
    Color background{0, 0, 0, 1};
    float fieldOfView = 60; // degrees, vertical
    bool orthographic = false;
    float orthographicSize = 5; // half the height
    float nearPlane = 0.3f, farPlane = 1000, depth = 0;
    LayerMask layers = AllLayers;
    bool overlay = false; // drawn only from another's stack
    std::vector<Ref<Camera>> stack;
    bool mirrored = false, smoothEdges = false, postProcessing = false;
    Event<> beforeDrawing, afterDrawing;  // per drawn frame
    static Ref<Camera> Main();            // the first running one tagged "Main"
    Vec3 WorldToScreen(Vec3 point) const; // pixels from the bottom left; z: the distance in front
    Vec3 WorldToViewport(Vec3 point) const;
    Vec3 ScreenToViewport(Vec3 point) const; // 0 to 1
    Vec3 ViewportToWorld(Vec3 point) const;

    FIELDS_OF(Camera, Component, clear, background, fieldOfView, orthographic, orthographicSize, nearPlane, farPlane,
              depth, layers, overlay, stack, mirrored, smoothEdges, postProcessing)
};
NAMES(Camera::Clear, Sky, Color, Depth, Nothing)
} // namespace engine
