#pragma once
#include "core/ComponentSingleton.h"

namespace VYRFont {
// Knows the font of each language and gives it to the texts.
class FontManager : public ComponentSingleton<FontManager> {
public:
    struct FontInfo {
        std::string m_Language;
        Ref<Font> m_Font;
        FIELDS(FontInfo, m_Language, m_Font)
    };

    void Initialize(const FontManager* other); // takes over its settings

    const std::string& CurrentLanguage() const { return currentLanguage.empty() ? defaultLanguage : currentLanguage; }

    void SetCurrentLanguage(std::string language);
    Font* CurrentFont();

    bool updateFontWhenSetCurrentLanguage = true; // of all texts that there are
    std::string defaultLanguage;
    Ref<Font> m_FallbackFont; // for a language without one of its own
    std::vector<FontInfo> m_FontInfo;
    FIELDS_OF(FontManager, Component, updateFontWhenSetCurrentLanguage, defaultLanguage, m_FallbackFont, m_FontInfo,
              currentLanguage, currentFont)

private:
    void SetCurrentFont();
    void UpdateAllFonts() const;

    std::string currentLanguage;
    Ref<Font> currentFont;
};
} // namespace VYRFont
