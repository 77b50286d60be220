#pragma once
#include "engine/scene/Component.h"

#include <vector>

// Makes each listed 2D skeleton play all its animations in turn. The last animation loops. No template has this
// component yet.
class PlaySpineAnimationList : public Component {
public:
    void OnCreated() override { PlaySpineAnimaition(); }

    void PlaySpineAnimaition();

    std::vector<Ref<SkeletonGraphic>> m_spine;
    FIELDS_OF(PlaySpineAnimationList, Component, m_spine)
};
