#pragma once
// What ReadJson, WriteJson and the templates share. Nothing outside of src/engine includes it.
#include "engine/base/Fields.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine::internal {
// The field of that name: exactly, else ignoring letter case and underscores. `next` is where the last search ended,
// since rows mostly bring their members in the order of the list.
const Field* FindField(std::span<const Field> fields, std::string_view name, size_t& next);

// Reads values into listed fields and tells what doesn't fit, each with the way to it.
class JsonReader {
public:
    // `file`: what every message begins with. Without `problems` they go to the log, the first few of them.
    explicit JsonReader(std::vector<std::string>* problems, std::string_view file = {})
        : m_problems(problems), m_file(file)
    {}

    virtual ~JsonReader();
    JsonReader(const JsonReader&) = delete;

    // Whether the value is of the right kind; single members that don't fit are only told.
    bool Read(void* value, const TypeInfo& type, const Json& json);

    template <class T>
    bool Read(T& value, const Json& json)
    {
        return Read(&value, *TypeOf<T>(), json);
    }

    void ReadMember(void* record, std::span<const Field> fields, std::string_view name, const Json& json, size_t& next);

    // For an object that stands for a call: its `argument` may be of any kind. The other members are read into the
    // record.
    template <class T>
    std::optional<Value> ReadCall(T& call, const Json& json)
    {
        return ReadCall(&call, TypeOf<T>()->fields(), json);
    }

    void Tell(std::string_view problem);

    const std::string& File() const { return m_file; }

    bool FoundProblems() const { return m_count > 0; }

    // One step of the way to what is being read: for as long as it lives.
    class Inside {
    public:
        Inside(JsonReader& reader, std::string_view name) : Inside(reader, name, 0, false) {}

        Inside(JsonReader& reader, size_t entry) : Inside(reader, {}, entry, true) {}

        ~Inside() { m_reader.m_inside = m_above; }

        Inside(const Inside&) = delete;

    private:
        friend class JsonReader;

        Inside(JsonReader& reader, std::string_view name, size_t entry, bool isEntry)
            : m_reader(reader), m_above(reader.m_inside), m_name(name), m_entry(entry), m_isEntry(isEntry)
        {
            reader.m_inside = this;
        }

        JsonReader& m_reader;
        const Inside* m_above;
        std::string_view m_name;
        size_t m_entry;
        bool m_isEntry; // of a list: it has no name
    };

protected:
    // Stores what "#path" or "@path" names, or tells why not.
    virtual void ReadReference(void* ref, const TypeInfo& type, std::string_view path);
    virtual Value ReadArgument(const Json& json);

    virtual bool ReadMask(int32_t& /*mask*/, const Json& /*names*/) { return false; } // of layers

    std::string Way() const;                  // "Head.Close.Image.colors[2]"
    const std::type_info* m_record = nullptr; // what messages in the log begin with, where there is no file
    bool m_allowsUnknown = false;             // members that the record doesn't have

private:
    bool ReadRecord(void* record, const TypeInfo& type, const Json& json);
    bool ReadList(void* list, const TypeInfo& type, const Json& json);
    bool ReadPairs(void* list, const TypeInfo& type, const Json& json);
    bool ReadNumber(void* value, const TypeInfo& type, const Json& json);
    std::optional<Value> ReadCall(void* call, std::span<const Field> fields, const Json& json);

    std::vector<std::string>* m_problems;
    std::string m_file;
    const Inside* m_inside = nullptr;
    size_t m_count = 0;
    friend bool engine::ReadJson(void*, const TypeInfo&, const Json&, std::vector<std::string>*);
};

// An entry of an object whose names are data, as in {"_MainTex": "@Textures/Ann"}: a list of them reads it.
template <class T>
struct Named {
    std::string name;
    T value{};
    FIELDS(Named, name, value)
};

// Writes listed fields. Templates write references and small records in their own way.
class JsonWriter {
public:
    virtual ~JsonWriter() = default;
    Json Write(const void* value, const TypeInfo& type) const;

protected:
    virtual Json WriteRecord(const void* record, const TypeInfo& type) const;
    virtual Json WriteReference(const Object& target) const;
};

// A text from outside as part of a message: quoted, on one line, not too long.
std::string Quoted(std::string_view text);
// "#path" from the root of its tree, or from the given one; empty for what isn't below it.
std::string PlaceInTree(const Object& object, const SceneObject* root = nullptr);
} // namespace engine::internal
