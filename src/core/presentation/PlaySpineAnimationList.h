#pragma once
#include "engine/Component.h"

#include <vector>

// Lets 2D characters play all their animations, one after the other.
class PlaySpineAnimationList : public Component {
public:
    void OnCreated() override { PlaySpineAnimaition(); }

    void PlaySpineAnimaition();

    std::vector<Ref<SkeletonGraphic>> m_spine;
    FIELDS_OF(PlaySpineAnimationList, Component, m_spine)
};
