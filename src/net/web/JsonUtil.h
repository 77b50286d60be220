#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Writes compact JSON into one shared buffer. Build a text and pull it within one call, on the main thread:
//     JsonUtil::StartObject();
//     JsonUtil::Key("FunnelType").Value(12);
//     JsonUtil::EndObject();
//     JsonUtil::PullJson(); // {"FunnelType":12}
class JsonUtil {
public:
    // Takes the value of the key that was just written.
    struct JsonKeyProxy {
        template <class T>
        void Value(const T& value) const
        {
            JsonUtil::Value(value);
        }

        void Null() const { JsonUtil::Null(); }
    };

    static void StartObject() { Open('{'); }

    static void StartObject(std::string_view key);

    // An end without an open object or array writes nothing.
    static void EndObject() { Close('}'); }

    static JsonKeyProxy Key(std::string_view name);

    static void Value(std::string_view text);

    static void Value(int32_t number) { Write(std::to_string(number)); }

    static void Value(int64_t number) { Write(std::to_string(number)); }

    // A number that is not finite is written as null.
    static void Value(float number);
    static void Value(double number);

    // A template, so that no string literal is taken for a flag.
    static void Value(std::same_as<bool> auto flag) { Write(flag ? "true" : "false"); }

    template <class T>
        requires requires(const T& object) { object.ToString(); }
    static void Value(const T& object)
    {
        Value(object.ToString());
    }

    static void Null() { Write("null"); }

    // Cuts the object or array that was closed last out of the buffer, and returns it.
    static std::string PullJson();

    static void Reset();

    // Nothing calls these yet.

    static void StartArray() { Open('['); }

    static void StartArray(std::string_view key);

    static void EndArray() { Close(']'); }

private:
    static void Open(char bracket);
    static void Close(char bracket);
    static void Write(std::string_view value);
    static void WriteQuoted(std::string_view text);
    static void RemoveTrailingComma();

    // Every value in the buffer is followed by a comma.
    static inline std::string s_buffer;

    // Where the open objects and arrays begin.
    static inline std::vector<size_t> s_bufferStack;

    // Where the object or array begins that was opened or closed last.
    static inline size_t s_lastIndex = 0;
};
