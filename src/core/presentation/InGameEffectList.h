#pragma once
#include "engine/Component.h"

#include <string>
#include <vector>

// Names the effects that every fight needs: their templates are loaded before it.
class InGameEffectList : public Component {
public:
    std::vector<std::string> m_effectList;
    FIELDS_OF(InGameEffectList, Component, m_effectList)
};
