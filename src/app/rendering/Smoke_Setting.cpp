#include "app/rendering/Smoke_Setting.h"

#include "core/time/Time.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

REGISTER(Smoke_Setting);

// Each use of a pooled copy begins a new thread.
void Smoke_Setting::OnEnabled()
{
    line = object->Get<Renderer>();
    if (line)
        line->points.clear();
    directions.clear();
    timeSinceUpdate = 0;
}

Vec3 Smoke_Setting::RandomDirection() const
{
    Random& dice = Random::Show;
    const Vec3 away{dice.Range(-1.0f, 1.0f), dice.Range(0.0f, 1.0f), dice.Range(-1.0f, 1.0f)};
    return Normalize(away) * spread + Vec3{0, riseSpeed, 0};
}

void Smoke_Setting::AddPoint()
{
    directions.insert(directions.begin(), RandomDirection());
    line->points.insert(line->points.begin(), transform->Position());
    directions.resize(std::min<size_t>(directions.size(), numberOfPoints));
    line->points.resize(directions.size());
}

void Smoke_Setting::OnFrame()
{
    if (!line || numberOfPoints < 2 || updateSpeed <= 0)
        return;
    if (directions.empty()) {
        AddPoint();
        AddPoint();
    }
    const float dt = Time::deltaTime();
    timeSinceUpdate += dt;
    if (timeSinceUpdate > updateSpeed) {
        timeSinceUpdate -= updateSpeed;
        AddPoint();
    }
    line->points.resize(directions.size());
    line->points[0] = transform->Position();
    for (size_t i = 1; i < directions.size(); ++i)
        line->points[i] = line->points[i] + directions[i] * dt;

    // The texture of a full line scrolls by one segment for each new point.
    if (std::ssize(directions) < numberOfPoints)
        return;
    if (Material* lineMaterial = line->Own())
        lineMaterial->textureOffset = {timeSinceUpdate / updateSpeed / numberOfPoints, 0};
}
