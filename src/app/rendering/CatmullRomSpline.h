#pragma once
#include "engine/scene/Component.h"

// Samples a curve through four control points. Despite the name, it is a cubic Bezier curve. No template has this
// component yet, and nothing calls it.
class CatmullRomSpline : public Component {
public:
    // Fills m_pointList with 20 samples, from just after the start to the end. It stays empty without four points.
    void DrawLine();

    std::vector<Ref<Transform>> controlPointsList;
    std::vector<Vec3> m_pointList;
    FIELDS_OF(CatmullRomSpline, Component, controlPointsList)
};
