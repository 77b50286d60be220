#pragma once
#include "engine/scene/Component.h"

// Shows the text of a tag in the label on its object, each time it is enabled. A template's short member "localized"
// adds one that keeps the text's letter case.
class UILabel_Localize : public Component {
public:
    // Tabs and spaces around the tag don't count. An empty tag gives an empty label.
    std::string m_nameTag;

    // Turns line feeds into spaces.
    bool m_useOneLine = false;
    bool m_toUpper = true; // writes the text in capitals

    void OnEnabled() override;

    FIELDS_OF(UILabel_Localize, Component, m_nameTag, m_useOneLine, m_toUpper, m_txtObject)

private:
    static constexpr std::string_view WhitespaceChars = "\t ";

    std::string LocalizedText() const;

    Ref<Text> m_txtObject;
};
