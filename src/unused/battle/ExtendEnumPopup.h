#pragma once

// Asks an authoring tool to edit a field with a picker of this caption.
struct ExtendEnumPopup {
    std::string Name;
};
