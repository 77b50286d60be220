#include "assets/BundleLists.h"

#include <algorithm>
#include <charconv>

namespace {
// Cuts off and returns what stands before the first of the separators. The separator goes too.
std::string_view TakeUntil(std::string_view& text, std::string_view separators)
{
    const std::string_view taken = text.substr(0, text.find_first_of(separators));
    text.remove_prefix(taken.size());
    text.remove_prefix(text.starts_with("\r\n") ? 2 : !text.empty());
    return taken;
}

bool StaysInBundleFolder(std::string_view name)
{
    if (name.starts_with('/') || name.find_first_of(std::string_view("\\\0", 2)) != name.npos)
        return false;
    while (!name.empty())
        if (TakeUntil(name, "/") == "..")
            return false;
    return true;
}

std::optional<int32_t> ParseBundleSize(std::string_view text)
{
    int32_t size = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), size);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(size) : std::nullopt;
}

// Cuts one text off the file. The text ends at its first zero byte.
std::optional<std::string_view> ReadStringNonAlloc(std::string_view& file)
{
    if (file.size() < 4)
        return std::nullopt;
    uint32_t length = 0;
    for (size_t i = 0; i < 4; ++i)
        length |= uint32_t{static_cast<uint8_t>(file[i])} << 8 * i;
    file.remove_prefix(4);
    if (length > LocalBundleList::LongestText || length > file.size())
        return std::nullopt;
    const std::string_view text = file.substr(0, length);
    file.remove_prefix(length);
    return text.substr(0, text.find('\0'));
}

void WriteStringNonAlloc(std::string& file, std::string_view text)
{
    for (size_t i = 0; i < 4; ++i)
        file += static_cast<char>(text.size() >> 8 * i);
    file += text;
}
} // namespace

std::optional<SnapshotInfo> SnapshotInfo::Parse(std::string_view text)
{
    constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(ByteOrderMark))
        text.remove_prefix(ByteOrderMark.size());

    SnapshotInfo read{.passed = true};
    while (!text.empty()) {
        std::string_view line = TakeUntil(text, "\r\n");
        const bool hasSize = std::ranges::count(line, ':') >= 2;
        const std::string name(TakeUntil(line, ":"));
        if (!StaysInBundleFolder(name))
            continue;
        read.list.push_back(name);
        if (!hasSize)
            continue;
        const std::string_view hash = TakeUntil(line, ":");
        const std::optional<int32_t> size = ParseBundleSize(TakeUntil(line, ":"));
        if (!size)
            return std::nullopt;
        read.bundleInfo[name] = {*size, std::string(hash)};
    }
    return read;
}

bool LocalBundleList::Read(std::string_view file)
{
    hashes.clear();
    while (!file.empty()) {
        const std::optional<std::string_view> name = ReadStringNonAlloc(file);
        const std::optional<std::string_view> hash = name ? ReadStringNonAlloc(file) : std::nullopt;
        if (!hash || !hashes.emplace(*name, *hash).second)
            return false;
    }
    return true;
}

std::string LocalBundleList::Write() const
{
    std::string file;
    for (const auto& [name, hash] : hashes) {
        if (name.size() > LongestText || hash.size() > LongestText)
            continue;
        WriteStringNonAlloc(file, name);
        WriteStringNonAlloc(file, hash);
    }
    return file;
}
