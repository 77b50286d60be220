#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

// Moves its element between anchor points. The lobby's fighter steps aside with it.
class ParentSet : public Component {
public:
    // Puts the element exactly on that anchor. Does nothing when there is no such anchor.
    void SetParent(int32_t index);

    void AddParentTransform(Transform* anchor) { m_parentList.push_back(anchor); }

    // The set whose `onChangeParent` is being raised, and null at all other times.
    static inline Ref<ParentSet> Current;

    // The anchor in use.
    int32_t ParentIndex = 0;

    Event<> onChangeParent;

    std::vector<Ref<Transform>> m_parentList;
    FIELDS_OF(ParentSet, Component, m_parentList)
};
