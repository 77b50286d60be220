#include "unused/app/ConfigParser.h"

#include "core/text/Global.h"
#include "engine/base/Files.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include <strings.h>
#include <unicode/unistr.h>

namespace ini {
constexpr std::string_view Blanks = " \t\v\f\r";

static std::string_view TrimStart(std::string_view text)
{
    return text.substr(std::min(text.find_first_not_of(Blanks), text.size()));
}

static std::string_view TrimEnd(std::string_view text)
{
    return text.substr(0, text.find_last_not_of(Blanks) + 1);
}

// Returns the first name in square brackets anywhere in the line, or the empty text.
static std::string_view SectionName(std::string_view line)
{
    for (size_t open = line.find('['); open != line.npos; open = line.find('[', open + 1)) {
        const size_t close = line.find(']', open);
        if (close == line.npos)
            break;
        if (close > open + 1)
            return line.substr(open + 1, close - open - 1);
    }
    return {};
}
} // namespace ini

const std::map<std::string, bool> ConfigParser::DEFAULT_BOOLEAN_STATES = {
    {"1", true},  {"yes", true}, {"true", true},   {"on", true},
    {"0", false}, {"no", false}, {"false", false}, {"off", false},
};

void ConfigParser::LoadFromReader(std::istream& reader)
{
    // The current section is always the last one.
    bool isInSection = false;
    for (std::string text; std::getline(reader, text);) {
        if (text.ends_with('\r'))
            text.pop_back();
        const std::string_view line = ini::TrimStart(text);
        if (line.starts_with('#') || line.starts_with(';'))
            continue;
        if (const std::string_view name = ini::SectionName(line); !name.empty()) {
            isInSection = !IsSectionExists(name);
            if (isInSection)
                m_sections.push_back({std::string(name)});
            continue;
        }
        const size_t split = line.find_last_of("=:");
        if (!isInSection || split == line.npos)
            continue;
        const std::string_view key = ini::TrimEnd(line.substr(0, split));
        if (!IsKeyExists(m_sections.back().name, key))
            m_sections.back().pairs.emplace_back(key, ini::TrimStart(line.substr(split + 1)));
    }
}

void ConfigParser::LoadFromString(const std::string& text)
{
    std::istringstream reader(text);
    LoadFromReader(reader);
}

void ConfigParser::LoadFromFile(const std::string& path, const char* encoding)
{
    std::string bytes;
    if (Files::Read(path, bytes) != FileError::None)
        throw std::runtime_error("Can't read " + path);
    icu::UnicodeString decoded(bytes.data(), static_cast<int32_t>(bytes.size()), encoding);
    if (decoded.isBogus())
        throw std::runtime_error("Can't decode " + path);
    if (decoded.startsWith(u"\uFEFF", 1))
        decoded.remove(0, 1);
    std::string text;
    LoadFromString(decoded.toUTF8String(text));
}

void ConfigParser::SaveToWriter(std::ostream& writer) const
{
    for (const Section& section : m_sections) {
        if (!section.pairs.empty())
            writer << '[' << section.name << "]\n";
        for (const auto& [key, value] : section.pairs)
            writer << key << " = " << value << '\n';
    }
}

std::string ConfigParser::SaveToString() const
{
    std::ostringstream writer;
    SaveToWriter(writer);
    return writer.str();
}

void ConfigParser::SaveToFile(const std::string& path, const char* encoding) const
{
    const icu::UnicodeString text = icu::UnicodeString::fromUTF8(SaveToString());
    std::string bytes(text.extract(0, text.length(), nullptr, 0, encoding), '\0');
    text.extract(0, text.length(), bytes.data(), static_cast<uint32_t>(bytes.size()), encoding);
    if (bytes.empty() && !text.isEmpty())
        throw std::runtime_error("Can't encode " + path);
    if (Files::Write(path, bytes) != FileError::None)
        throw std::runtime_error("Can't write " + path);
}

std::vector<std::string> ConfigParser::Sections() const
{
    std::vector<std::string> names;
    for (const Section& section : m_sections)
        names.push_back(section.name);
    return names;
}

std::vector<std::string> ConfigParser::Options(std::string_view section) const
{
    std::vector<std::string> keys;
    for (const Pair& pair : Items(section))
        keys.push_back(pair.first);
    return keys;
}

std::vector<ConfigParser::Pair> ConfigParser::Items(std::string_view section) const
{
    const auto found = std::ranges::find(m_sections, section, &Section::name);
    return found == m_sections.end() ? std::vector<Pair>() : found->pairs;
}

std::vector<std::pair<std::string, ConfigParser::Pair>> ConfigParser::Items() const
{
    std::vector<std::pair<std::string, Pair>> items;
    for (const Section& section : m_sections)
        for (const Pair& pair : section.pairs)
            items.emplace_back(section.name, pair);
    return items;
}

bool ConfigParser::IsSectionExists(std::string_view section) const
{
    return std::ranges::find(m_sections, section, &Section::name) != m_sections.end();
}

const std::string* ConfigParser::Find(std::string_view section, std::string_view key) const
{
    const auto found = std::ranges::find(m_sections, section, &Section::name);
    if (found == m_sections.end())
        return nullptr;
    const auto pair = std::ranges::find(found->pairs, key, &Pair::first);
    return pair == found->pairs.end() ? nullptr : &pair->second;
}

bool ConfigParser::GetValue(std::string_view section, std::string_view key, std::string& value) const
{
    value = GetString(section, key);
    return IsKeyExists(section, key);
}

std::string ConfigParser::GetString(std::string_view section, std::string_view key, std::string fallback) const
{
    const std::string* value = Find(section, key);
    return value ? *value : fallback;
}

int32_t ConfigParser::GetInt(std::string_view section, std::string_view key, int32_t fallback) const
{
    int32_t value = 0;
    return Ombrine::Global::TryParseInt(GetString(section, key), value) ? value : fallback;
}

int64_t ConfigParser::GetLong(std::string_view section, std::string_view key, int64_t fallback) const
{
    int64_t value = 0;
    return Ombrine::Global::TryParseLong(GetString(section, key), value) ? value : fallback;
}

double ConfigParser::GetDouble(std::string_view section, std::string_view key, double fallback) const
{
    double value = 0;
    return Ombrine::Global::TryParseDouble(GetString(section, key), value) ? value : fallback;
}

bool ConfigParser::GetBool(std::string_view section, std::string_view key, bool fallback) const
{
    if (const std::string* value = Find(section, key))
        for (const auto& [word, meaning] : BooleanStates)
            if (strcasecmp(word.c_str(), value->c_str()) == 0)
                return meaning;
    return fallback;
}

void ConfigParser::Set(const std::string& section, const std::string& key, std::string value)
{
    if (!IsSectionExists(section))
        m_sections.push_back({section});
    std::vector<Pair>& pairs = std::ranges::find(m_sections, section, &Section::name)->pairs;
    const auto pair = std::ranges::find(pairs, key, &Pair::first);
    if (pair == pairs.end())
        pairs.emplace_back(key, std::move(value));
    else
        pair->second = std::move(value);
}

void ConfigParser::DeleteSection(std::string_view section)
{
    std::erase_if(m_sections, [&](const Section& each) { return each.name == section; });
}

void ConfigParser::DeleteKey(std::string_view section, std::string_view key)
{
    const auto found = std::ranges::find(m_sections, section, &Section::name);
    if (found != m_sections.end())
        std::erase_if(found->pairs, [&](const Pair& pair) { return pair.first == key; });
}
