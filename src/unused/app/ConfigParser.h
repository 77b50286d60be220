#pragma once
#include <iosfwd>
#include <map>
#include <string>
#include <vector>

// Reads and writes INI text: sections in square brackets that hold lines of keys and values. Sections and keys keep the
// order in which they first appeared, and their names are case-sensitive.
class ConfigParser {
public:
    using Pair = std::pair<std::string, std::string>;

    static const std::map<std::string, bool> DEFAULT_BOOLEAN_STATES;

    // Loading adds to what is held. The first value of a key wins, and a section that is held already is skipped.
    void LoadFromReader(std::istream& reader);
    void LoadFromString(const std::string& text);

    // Sections without keys are not written.
    void SaveToWriter(std::ostream& writer) const;
    std::string SaveToString() const;

    // Both throw std::runtime_error when the file can't be used or the encoding is unknown.
    void LoadFromFile(const std::string& path, const char* encoding = "UTF-8");
    void SaveToFile(const std::string& path, const char* encoding = "UTF-8") const;

    // A section that doesn't exist has no keys.
    std::vector<std::string> Sections() const;
    std::vector<std::string> Options(std::string_view section) const;
    std::vector<Pair> Items(std::string_view section) const;
    std::vector<std::pair<std::string, Pair>> Items() const;

    bool IsSectionExists(std::string_view section) const;

    bool IsKeyExists(std::string_view section, std::string_view key) const { return Find(section, key); }

    bool GetValue(std::string_view section, std::string_view key, std::string& value) const;

    // These return the fallback for a value that is missing or malformed.
    std::string GetString(std::string_view section, std::string_view key, std::string fallback = {}) const;
    int32_t GetInt(std::string_view section, std::string_view key, int32_t fallback = 0) const;
    int64_t GetLong(std::string_view section, std::string_view key, int64_t fallback = 0) const;
    double GetDouble(std::string_view section, std::string_view key, double fallback = 0) const;
    bool GetBool(std::string_view section, std::string_view key, bool fallback = false) const;

    void Set(const std::string& section, const std::string& key, std::string value);
    void DeleteSection(std::string_view section);
    void DeleteKey(std::string_view section, std::string_view key);

    void Clear() { m_sections.clear(); }

    // The words that GetBool knows. A value matches in any letter case.
    std::map<std::string, bool> BooleanStates = DEFAULT_BOOLEAN_STATES;

private:
    struct Section {
        std::string name;
        std::vector<Pair> pairs;
    };

    // Returns null when the section or the key is missing.
    const std::string* Find(std::string_view section, std::string_view key) const;

    std::vector<Section> m_sections;
};
