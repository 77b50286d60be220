#include "engine/graphics/Camera.h"

#include "engine/graphics/GraphicsInternal.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Application.h"

namespace engine {
using internal::View;
REGISTER(Camera);
RUNNING_LIST(Camera);

internal::View::View(const Camera& camera)
    : position(camera.transform->Position()), right(camera.transform->Right()), up(camera.transform->Up()),
      forward(camera.transform->Forward()), isFlat(camera.orthographic)
{
    constexpr float HalfDegree = 3.14159265f / 360;
    const Device& machine = Application::Machine();
    const float aspect = machine.height > 0 && machine.width > 0 ? float(machine.width) / machine.height : 1;
    const float half = camera.fieldOfView * HalfDegree;
    const float widening = std::max(camera.leastAspect / aspect, 1.0f);
    const float height = std::max(isFlat ? camera.orthographicSize : Sin(half) / Cos(half) * widening, 1e-6f);
    scale = {(camera.mirrored ? -1 : 1) / (height * aspect), 1 / height};
}

Vec4 internal::View::Project(Vec3 point) const
{
    const Vec3 seen = point - position;
    const float distance = Dot(seen, forward);
    return {Dot(seen, right) * scale.x, Dot(seen, up) * scale.y, distance, isFlat ? 1 : distance};
}

Ref<Camera> Camera::Main()
{
    for (Camera* camera : internal::Running<Camera>())
        if (camera->object->tag == "Main")
            return camera;
    return {};
}

Vec3 Camera::WorldToViewport(Vec3 point) const
{
    const Vec4 seen = View(*this).Project(point);
    const float w = std::abs(seen.w) > 1e-6f ? seen.w : 1e-6f; // level with the camera: far out, but a number
    return {0.5f + seen.x / w / 2, 0.5f + seen.y / w / 2, seen.z};
}

Vec3 Camera::WorldToScreen(Vec3 point) const
{
    const Vec3 part = WorldToViewport(point);
    return {part.x * Application::Machine().width, part.y * Application::Machine().height, part.z};
}

Vec3 Camera::ScreenToViewport(Vec3 point) const
{
    const Device& machine = Application::Machine();
    return {point.x / std::max(machine.width, 1), point.y / std::max(machine.height, 1), point.z};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const
{
    const View view(*this);
    const float w = view.isFlat ? 1 : point.z;
    const float across = (point.x * 2 - 1) * w / view.scale.x, upwards = (point.y * 2 - 1) * w / view.scale.y;
    return view.position + view.right * across + view.up * upwards + view.forward * point.z;
}
} // namespace engine
