#include "core/text/FontManager.h"

#include "engine/ui/Text.h"

namespace VYRFont {
REGISTER(FontManager);

void FontManager::Initialize(const FontManager* other)
{
    if (!other)
        return;
    defaultLanguage = other->defaultLanguage;
    currentFont = other->currentFont;
    updateFontWhenSetCurrentLanguage = other->updateFontWhenSetCurrentLanguage;
    m_FallbackFont = other->m_FallbackFont;
    m_FontInfo = other->m_FontInfo;
}

void FontManager::SetCurrentLanguage(std::string language)
{
    currentLanguage = std::move(language);
    SetCurrentFont();
    if (updateFontWhenSetCurrentLanguage)
        UpdateAllFonts();
}

Font* FontManager::CurrentFont()
{
    if (!currentFont)
        SetCurrentFont();
    return currentFont;
}

void FontManager::SetCurrentFont()
{
    const auto own = std::ranges::find(m_FontInfo, CurrentLanguage(), &FontInfo::m_Language);
    currentFont = own == m_FontInfo.end() ? m_FallbackFont : own->m_Font;
}

void FontManager::UpdateAllFonts() const
{
    for (const Ref<Text>& label : World::FindAll<Text>(Which::All))
        label->font = currentFont;
}
} // namespace VYRFont
