#include "tests/TestContent.h"

#include "builder/content/Zip.h"
#include "engine/base/Files.h"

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
static std::string Pack(const builder::FileMap& files)
{
    return builder::Zip(files, builder::Packing::Stored);
}

static void Unpack(const std::string& bytes, builder::FileMap& files)
{
    files = builder::Unzip(bytes);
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

static builder::BuiltContent ReadTestContent(const std::string& file)
{
    std::string archive;
    if (Files::Read(file, archive) != FileError::None)
        throw std::runtime_error(file + " can't be read");
    const builder::FileMap parts = builder::Unzip(archive);

    builder::BuiltContent content;
    int32_t index = 0;
    std::apply([&](auto&... member) { (Unpack(parts.at(std::to_string(index++)), member), ...); }, MembersOf(content));
    return content;
}

void WriteTestContent(const std::string& file)
{
    const builder::BuiltContent content = builder::BuildContent();
    builder::FileMap parts;
    int32_t index = 0;
    std::apply([&](const auto&... member) { ((parts[std::to_string(index++)] = Pack(member)), ...); },
               MembersOf(content));
    if (Files::Write(file, builder::Zip(parts, builder::Packing::Stored)) != FileError::None)
        throw std::runtime_error(file + " can't be written");
}

const builder::BuiltContent& TestContent()
{
    static const char* const file = std::getenv("TEST_CONTENT");
    static const builder::BuiltContent content = file ? ReadTestContent(file) : builder::BuildContent();
    return content;
}
