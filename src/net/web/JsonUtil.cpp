#include "net/web/JsonUtil.h"

#include "engine/base/Assert.h"
#include "engine/base/Reset.h"

#include <cmath>

#include <fmt/format.h>

namespace {
// Each of these characters is written as a backslash and the letter at the same place in the second list.
constexpr std::string_view s_escapeChars = "\b\f\n\r\t\"\\";
constexpr std::string_view s_escapeMatch = "bfnrt\"\\";

const bool s_resetsJsonWriter = engine::OnReset(JsonUtil::Reset);
} // namespace

void JsonUtil::StartObject(std::string_view key)
{
    Key(key);
    StartObject();
}

JsonUtil::JsonKeyProxy JsonUtil::Key(std::string_view name)
{
    WriteQuoted(name);
    s_buffer += ':';
    return {};
}

void JsonUtil::Value(std::string_view text)
{
    WriteQuoted(text);
    s_buffer += ',';
}

void JsonUtil::Value(float number)
{
    Write(std::isfinite(number) ? fmt::to_string(number) : "null");
}

void JsonUtil::Value(double number)
{
    Write(std::isfinite(number) ? fmt::to_string(number) : "null");
}

std::string JsonUtil::PullJson()
{
    RemoveTrailingComma();
    const size_t start = std::min(s_lastIndex, s_buffer.size());
    std::string json = s_buffer.substr(start);
    s_buffer.resize(start);
    return json;
}

void JsonUtil::Reset()
{
    s_buffer.clear();
    s_bufferStack.clear();
    s_lastIndex = 0;
}

void JsonUtil::Open(char bracket)
{
    ASSERT(IsMainThread(), "all texts are built in one buffer");
    s_lastIndex = s_buffer.size();
    s_bufferStack.push_back(s_lastIndex);
    s_buffer += bracket;
}

void JsonUtil::Close(char bracket)
{
    if (s_bufferStack.empty())
        return;
    RemoveTrailingComma();
    Write({&bracket, 1});
    s_lastIndex = s_bufferStack.back();
    s_bufferStack.pop_back();
}

void JsonUtil::Write(std::string_view value)
{
    s_buffer += value;
    s_buffer += ',';
}

void JsonUtil::WriteQuoted(std::string_view text)
{
    s_buffer += '"';
    for (const char character : text) {
        if (const size_t place = s_escapeChars.find(character); place != s_escapeChars.npos)
            s_buffer += {'\\', s_escapeMatch[place]};
        else if (static_cast<unsigned char>(character) < ' ')
            s_buffer += fmt::format("\\u{:04X}", static_cast<int32_t>(character));
        else
            s_buffer += character;
    }
    s_buffer += '"';
}

void JsonUtil::RemoveTrailingComma()
{
    if (s_buffer.ends_with(','))
        s_buffer.pop_back();
}

// --- Nothing calls these yet ---

void JsonUtil::StartArray(std::string_view key)
{
    Key(key);
    StartArray();
}
