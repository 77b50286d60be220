#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <optional>

// One point that shapes a stage's path. No template has this component yet.
class BSplineControlPoint : public Component {
public:
    void OnStarted() override;

    // The world position at the start, or the present one before the start.
    Vec3 cachedPosition() const;

    FIELDS_OF(BSplineControlPoint, Component)

private:
    std::optional<Vec3> m_startPosition;
};

// The curved fighting path of a stage: a uniform cubic B-spline that starts at its first control point and ends at its
// last. With fewer than two control points every place on it is the zero vector. No template has this component yet.
class BSpline : public Component {
public:
    // The path that was created last, or null.
    static BSpline* Instance() { return instance; }

    void OnCreated() override;

    // Builds the curve from the control points. Returns false when there are none.
    bool Initialize();

    Vec3 Evaluate(float t) const;

    // The unit direction from the place at `t1` to the place at `t2`.
    Vec3 Velocity(float t1, float t2) const;

    // Returns the parameter of the nearest place, or 0 for a position that is far from the whole path.
    float FindClosetPosition(Vec3 position) const;

    // Halves the range until the distance to the position changes by less than `approxDist`. Returns 0 otherwise.
    float BinarySearch(Vec3 position, float minT, float maxT, float approxDist, float lastDist) const;

    // The length of the control polygon.
    float maxLength() const { return m_maxLength; }

    // Nothing calls this yet.
    void Clean();

    std::vector<Ref<BSplineControlPoint>> m_controlPoints;
    float startTime = 0; // the parameter at the path's start
    float endTime = 1;   // the parameter at its end
    FIELDS_OF(BSpline, Component, m_controlPoints, startTime, endTime)

private:
    static inline Ref<BSpline> instance;

    // The control points, with the first and the last standing three times.
    std::vector<Vec3> positions;

    // The knots: two more than there are control points.
    std::vector<float> times;

    float m_maxLength = 0;
};
