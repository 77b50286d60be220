#pragma once
// A screen for tests of the interface: one unit is one pixel.
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

inline Ref<Canvas> AddCanvas(Transform* parent = nullptr)
{
    const Ref<Canvas> canvas = SceneObject::Create("Canvas", parent)->Add<Canvas>();
    canvas->referenceSize = {float(Application::Machine().width), float(Application::Machine().height)};
    return canvas;
}

// An object with a T, so many pixels from the bottom left corner of its parent.
template <class T>
Ref<T> AddAt(Transform* parent, Rect area, std::string name = "Part")
{
    const Ref<T> part = SceneObject::Create(std::move(name), parent)->template Add<T>();
    const Ref<RectTransform> rect = part->object->template GetOrAdd<RectTransform>();
    rect->anchorMin = rect->anchorMax = rect->pivot = {0, 0};
    rect->position = {area.x, area.y};
    rect->size = {area.width, area.height};
    return part;
}

// A finger goes down, moves there or, at last, up.
inline void Press(Vec2 point, bool down = true, int32_t finger = 0)
{
    Input::PutTouch(finger, point, down);
    Application::Step();
}

inline void Tap(Vec2 point)
{
    Press(point);
    Press(point, false);
}
