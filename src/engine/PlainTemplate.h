#pragma once
// What templates from files and those from a class alone share.
#include "engine/Internal.h"

namespace engine::internal {
// An object that stands for a field of a component, which bears its name.
struct Part {
    SceneObject* object = nullptr;
    std::string_view field;
    int32_t number = -1;                            // in a list, from 0
};
std::vector<Part> PartsOf(Component& component);                                                 // Template.cpp
// Each OnClick… that is tied to no part, and the name of the button that it would be tied to.     (Template.cpp)
std::vector<const Method*> UnboundClicks(Component& component);
std::string ButtonOf(const Method& click);

// A field, method or class as a player reads it: "m_txtTokenID" is "Token ID".
std::string CaptionOf(std::string_view name);
// Gives a part that a file lacks the look that it has in a plain template.
void DressPart(const Part& part);
}
