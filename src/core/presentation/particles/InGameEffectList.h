#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

// Lists the effects that every fight needs, so that their templates can be preloaded.
class InGameEffectList : public Component {
public:
    std::vector<std::string> m_effectList; // the paths of the templates
    FIELDS_OF(InGameEffectList, Component, m_effectList)
};
