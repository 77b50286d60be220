#include "tests/TestContent.h"

#include "engine/base/Files.h"
#include "peers/content/Zip.h"

#include <cstdlib>
#include <stdexcept>
#include <tuple>

#include <nlohmann/json.hpp>

using engine::FileError;
using engine::Files;
using nlohmann::json;

// Doesn't compile when BuiltContent has other members, so none can be missing in the file.
template <class Content>
static auto MembersOf(Content& content)
{
    auto& [application, delivery, serverConfiguration, storePrices, tableRows, serverTexts, fighterNames, version,
           fighterCount, stageCount, tableCount, textCount, warnings] = content;
    return std::tie(application, delivery, serverConfiguration, storePrices, tableRows, serverTexts, fighterNames,
                    version, fighterCount, stageCount, tableCount, textCount, warnings);
}

// The files are too many bytes for JSON: reading them would take as long as building them.
static std::string Pack(const peers::FileMap& files)
{
    return peers::Zip(files, peers::Packing::Stored);
}

static void Unpack(const std::string& bytes, peers::FileMap& files)
{
    files = peers::Unzip(bytes);
}

template <class Member>
static std::string Pack(const Member& member)
{
    return json(member).dump();
}

template <class Member>
static void Unpack(const std::string& bytes, Member& member)
{
    json::parse(bytes).get_to(member);
}

static peers::BuiltContent ReadTestContent(const std::string& file)
{
    std::string archive;
    if (Files::Read(file, archive) != FileError::None)
        throw std::runtime_error(file + " can't be read");
    const peers::FileMap parts = peers::Unzip(archive);

    peers::BuiltContent content;
    int32_t index = 0;
    std::apply([&](auto&... member) { (Unpack(parts.at(std::to_string(index++)), member), ...); }, MembersOf(content));
    return content;
}

void WriteTestContent(const std::string& file)
{
    const peers::BuiltContent content = peers::BuildContent();
    peers::FileMap parts;
    int32_t index = 0;
    std::apply([&](const auto&... member) { ((parts[std::to_string(index++)] = Pack(member)), ...); },
               MembersOf(content));
    if (Files::Write(file, peers::Zip(parts, peers::Packing::Stored)) != FileError::None)
        throw std::runtime_error(file + " can't be written");
}

const peers::BuiltContent& TestContent()
{
    static const char* const file = std::getenv("TEST_CONTENT");
    static const peers::BuiltContent content = file ? ReadTestContent(file) : peers::BuildContent();
    return content;
}
