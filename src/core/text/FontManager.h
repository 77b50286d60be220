#pragma once
#include "core/patterns/ComponentSingleton.h"

namespace VYRFont {
// Knows the font of each language, and applies the current language's font to the labels.
class FontManager : public ComponentSingleton<FontManager> {
public:
    // Assigns a font to one language.
    struct FontInfo {
        std::string m_Language;
        Ref<Font> m_Font;
        FIELDS(FontInfo, m_Language, m_Font)
    };

    // Copies the fonts and settings of `other`, but not its current language. Does nothing when `other` is null.
    void Initialize(const FontManager* other);

    // Returns `defaultLanguage` until a language has been set.
    const std::string& CurrentLanguage() const { return currentLanguage.empty() ? defaultLanguage : currentLanguage; }

    // Selects the language and its font. See `updateFontWhenSetCurrentLanguage` for the effect on existing labels.
    void SetCurrentLanguage(std::string language);

    // Returns the current language's font, or the fallback font when the language is not listed. The result is null
    // when that font is not assigned.
    Font* CurrentFont();

    // When this is true, SetCurrentLanguage changes the font of every existing label, active or not.
    bool updateFontWhenSetCurrentLanguage = true;

    std::string defaultLanguage; // such as "en"

    // The font for languages that `m_FontInfo` doesn't list.
    Ref<Font> m_FallbackFont;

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
