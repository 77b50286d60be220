#include "engine/base/Strings.h"

namespace engine::internal {
std::string LowerCase(std::string_view text)
{
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z')
            c += 'a' - 'A';
    return lower;
}

std::string_view LastPart(std::string_view path)
{
    // Without a slash, npos + 1 is 0.
    return path.substr(path.rfind('/') + 1);
}
} // namespace engine::internal
