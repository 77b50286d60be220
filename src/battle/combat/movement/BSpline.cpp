#include "battle/combat/movement/BSpline.h"

#include "engine/scene/Transform.h"

#include <span>

REGISTER(BSplineControlPoint);
REGISTER(BSpline);

void BSplineControlPoint::OnStarted()
{
    m_startPosition = transform->Position();
}

Vec3 BSplineControlPoint::cachedPosition() const
{
    return m_startPosition ? *m_startPosition : transform->Position();
}

void BSpline::OnCreated()
{
    instance = this;
    Initialize();
}

bool BSpline::Initialize()
{
    std::vector<Vec3> points;
    for (const BSplineControlPoint* point : m_controlPoints)
        if (point)
            points.push_back(point->cachedPosition());
    if (points.empty())
        return false;

    positions.assign(2, points.front());
    positions.insert(positions.end(), points.begin(), points.end());
    positions.insert(positions.end(), 2, points.back());

    const float interval = (endTime - startTime) / (points.size() + 1);
    times.assign(1, startTime);
    for (size_t i = 0; i < points.size(); ++i)
        times.push_back(times.back() + interval);
    times.push_back(endTime);

    m_maxLength = 0;
    for (size_t i = 1; i < points.size(); ++i)
        m_maxLength += Length(points[i] - points[i - 1]);
    return true;
}

Vec3 BSpline::Evaluate(float t) const
{
    if (positions.size() < 6)
        return {};
    if (!(t > times.front()))
        return positions.front();
    if (t >= times.back())
        return positions.back();
    size_t segment = 0;
    while (t > times[segment + 1])
        ++segment;
    const float u = (t - times[segment]) / (times[segment + 1] - times[segment]);
    const Vec3 a = positions[segment];
    const Vec3 b = positions[segment + 1];
    const Vec3 c = positions[segment + 2];
    const Vec3 d = positions[segment + 3];
    return (c + b * 4 + a + (c * 3 - a * 3 + (c * 3 - b * 6 + a * 3 + (b * 3 + (d - c * 3) - a) * u) * u) * u) / 6;
}

Vec3 BSpline::Velocity(float t1, float t2) const
{
    return Normalize(Evaluate(t2) - Evaluate(t1));
}

float BSpline::FindClosetPosition(Vec3 position) const
{
    if (positions.size() < 6)
        return 0;
    const std::span<const Vec3> points = std::span(positions).subspan(2, positions.size() - 4);
    std::optional<size_t> nearest;
    float nearestSquared = m_maxLength * m_maxLength;
    for (size_t i = 0; i < points.size(); ++i) {
        if (const float squared = SquaredLength(points[i] - position); squared < nearestSquared) {
            nearest = i;
            nearestSquared = squared;
        }
    }
    if (!nearest)
        return 0;

    // The search covers the stretch between the nearest point and its neighbour on the position's side.
    const size_t i = *nearest;
    const bool isAhead = i == 0 || (i + 1 < points.size() && Dot(points[i + 1] - points[i], position - points[i]) > 0);
    const size_t first = isAhead ? i : i - 1;
    return BinarySearch(position, times[first], times[first + 3], 0.0001f, 0);
}

float BSpline::BinarySearch(Vec3 position, float minT, float maxT, float approxDist, float lastDist) const
{
    constexpr int32_t maxHalvings = 64;
    for (int32_t halving = 0; halving < maxHalvings && !(maxT < minT); ++halving) {
        const float middle = (minT + maxT) * 0.5f;
        const Vec3 offset = position - Evaluate(middle);
        const float distance = Length(offset);
        if (std::abs(distance - lastDist) < approxDist)
            return middle;
        (Dot(offset, Velocity(minT, maxT)) > 0 ? minT : maxT) = middle;
        lastDist = distance;
    }
    return 0;
}

// --- Nothing calls these yet ---

void BSpline::Clean()
{
    positions.clear();
    times.clear();
}
