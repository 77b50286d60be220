#include "engine/graphics/Icons.h"

#include "engine/base/Files.h"
#include "engine/graphics/Texture.h"

#include <charconv>
#include <map>

namespace engine {
namespace {
using IconCodes = std::map<std::string, char32_t, std::less<>>;

// An entry of the style sheet reads: .mdi-gift:before { content: "\F2A1"; }
IconCodes ReadIconCodes()
{
    constexpr std::string_view Prefix = ".mdi-";
    constexpr std::string_view Suffix = ":before {\n  content: \"\\";
    std::string sheet;
    Files::Read("/usr/share/fonts-materialdesignicons-webfont/css/materialdesignicons.css", sheet);

    IconCodes codes;
    for (size_t end = sheet.find(Suffix); end != sheet.npos; end = sheet.find(Suffix, end + 1)) {
        const size_t start = sheet.rfind(Prefix, end) + Prefix.size();
        uint32_t code = 0;
        std::from_chars(sheet.data() + end + Suffix.size(), sheet.data() + sheet.size(), code, 16);
        codes.emplace(sheet.substr(start, end - start), code);
    }
    return codes;
}

const IconCodes& AllIconCodes()
{
    static const IconCodes codes = ReadIconCodes();
    return codes;
}
} // namespace

Sprite* Icons::SpriteOf(std::string_view name)
{
    constexpr float NativeSize = 96;
    static std::map<std::string, Ref<Sprite>, std::less<>> sprites;
    Ref<Sprite>& sprite = sprites[std::string(name)];
    if (!sprite) {
        sprite = new Sprite;
        sprite->name = name;
        sprite->icon = name;
        sprite->area = {0, 0, NativeSize, NativeSize};
    }
    return sprite;
}

char32_t Icons::CodeOf(std::string_view name)
{
    const auto found = AllIconCodes().find(name);
    return found == AllIconCodes().end() ? 0 : found->second;
}

bool Icons::AreInstalled()
{
    return !AllIconCodes().empty();
}
} // namespace engine
