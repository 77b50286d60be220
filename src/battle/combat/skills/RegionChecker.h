#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

// Limits a skill's add-on template to the release of one region. No template has this component yet.
class RegionChecker : public Component {
public:
    // The release is always the Korean one, wherever the player is.
    bool CheckRegion() const { return m_regionType == RegionType::Korea; }

    RegionType m_regionType{};
    FIELDS_OF(RegionChecker, Component, m_regionType)
};
