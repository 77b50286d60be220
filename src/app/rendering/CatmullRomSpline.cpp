#include "app/rendering/CatmullRomSpline.h"

#include "engine/scene/Transform.h"

REGISTER(CatmullRomSpline);

// --- Nothing calls these yet ---

void CatmullRomSpline::DrawLine()
{
    constexpr int32_t Samples = 20;
    m_pointList.clear();
    std::vector<Vec3> p;
    for (const Transform* point : controlPointsList)
        if (point)
            p.push_back(point->Position());
    if (p.size() < 4)
        return;
    for (int32_t i = 1; i <= Samples; ++i) {
        const float t = static_cast<float>(i) / Samples;
        const float u = 1 - t;
        m_pointList.push_back(p[0] * (u * u * u) + p[1] * (3 * u * u * t) + p[2] * (3 * u * t * t) +
                              p[3] * (t * t * t));
    }
}
