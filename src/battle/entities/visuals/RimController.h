#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Holds a fighter template's default rim light. No template has this component yet.
class RimController : public Component {
public:
    struct RimInfo {
        Color color;
        float power = 0; // the shader's _RimPower
        float width = 0; // the shader's _RimWidth

        // Is empty in the entry for all other meshes.
        std::string meshName;
        FIELDS(RimInfo, color, power, width, meshName)
    };

    struct RimInfos {
        RimInfo defaultRim;
        std::vector<RimInfo> rimInfos;
        FIELDS(RimInfos, defaultRim, rimInfos)
    };

    RimInfos m_rimInfo;
    FIELDS_OF(RimController, Component, m_rimInfo)
};
