#pragma once
// What ReadJson, WriteJson and the templates share. Nothing outside of src/engine includes it.
#include "engine/base/Fields.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine::internal {
// Finds a field by its exact name, or else ignoring letter case and underscores. Returns null when there is none.
// `next` is the index to try first, and is moved past the match: members mostly come in the order of the list.
const Field* FindField(std::span<const Field> fields, std::string_view name, size_t& next);

// Reads JSON into values that have FIELDS. What doesn't fit is skipped, and reported with the path that leads to it.
// The readers of templates derive from it to resolve references.
class JsonReader {
public:
    // Problems are appended to `problems`, which must outlive the reader. If that is null, the first few are logged as
    // warnings. Every message begins with `file`.
    explicit JsonReader(std::vector<std::string>* problems, std::string_view file = {})
        : m_problems(problems), m_file(file)
    {}

    virtual ~JsonReader();
    JsonReader(const JsonReader&) = delete;

    // Returns false when `json` as a whole doesn't fit the type. Single members that don't fit are only reported.
    bool Read(void* value, const TypeInfo& type, const Json& json);

    template <class T>
    bool Read(T& value, const Json& json)
    {
        return Read(&value, *TypeOf<T>(), json);
    }

    // Reads `json` into the record's field called `name`. For `next`, see FindField.
    void ReadMember(void* record, std::span<const Field> fields, std::string_view name, const Json& json, size_t& next);

    // Reads a JSON object that describes a call. Returns its member `argument`, which may be of any kind, or nothing if
    // there is none. The other members are read into `call`.
    template <class T>
    std::optional<Value> ReadCall(T& call, const Json& json)
    {
        return ReadCall(&call, TypeOf<T>()->fields(), json);
    }

    // Reports a problem, prefixed with the file and the path of the value that is being read.
    void Tell(std::string_view problem);

    const std::string& File() const { return m_file; }

    bool FoundProblems() const { return m_count > 0; }

    // A scope guard that adds a member's name or a list index to the path in the reader's messages.
    // The name is not copied, and must outlive the guard.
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

        // Is true when this step is the list index `m_entry`, and false when it is the name `m_name`.
        bool m_isEntry;
    };

protected:
    // Stores the object that "@path" (an asset) or "#path" (an object in the tree) names, or reports why it can't.
    // This base class resolves only assets.
    virtual void ReadReference(void* ref, const TypeInfo& type, std::string_view path);

    virtual Value ReadArgument(const Json& json);

    // Reads a list of layer names into a mask. Returns false in a reader that doesn't support masks.
    virtual bool ReadMask(int32_t& /*mask*/, const Json& /*names*/) { return false; }

    // Returns the path of the value that is being read, such as "Head.Close.Image.colors[2]".
    std::string Way() const;

    // If set, logged messages begin with the name of this type instead of the file.
    const std::type_info* m_record = nullptr;

    // If set, members that the record doesn't have are skipped without a report.
    bool m_allowsUnknown = false;

private:
    bool ReadRecord(void* record, const TypeInfo& type, const Json& json);
    bool ReadList(void* list, const TypeInfo& type, const Json& json);
    bool ReadPairs(void* list, const TypeInfo& type, const Json& json);
    bool ReadNumber(void* value, const TypeInfo& type, const Json& json);
    std::optional<Value> ReadCall(void* call, std::span<const Field> fields, const Json& json);

    std::vector<std::string>* m_problems;
    std::string m_file;
    const Inside* m_inside = nullptr;
    size_t m_count = 0; // problems found
    friend bool engine::ReadJson(void*, const TypeInfo&, const Json&, std::vector<std::string>*);
};

// One member of a JSON object whose keys are data, as in {"_MainTex": "@Textures/Ann"}.
// A std::vector<Named<T>> reads such an object.
template <class T>
struct Named {
    std::string name;
    T value{};
    FIELDS(Named, name, value)
};

// Writes values that have FIELDS as JSON. The writer of templates derives from it to write references and small records
// in its own way.
class JsonWriter {
public:
    virtual ~JsonWriter() = default;
    Json Write(const void* value, const TypeInfo& type) const;

protected:
    virtual Json WriteRecord(const void* record, const TypeInfo& type) const;
    virtual Json WriteReference(const Object& target) const;
};

// Makes untrusted text fit for a message: quoted, escaped to one line, and cut off after 60 bytes.
std::string Quoted(std::string_view text);

// Returns the "#path" of a scene object or a component, counted from `root` or else from the root of its tree.
// Returns an empty text for an asset, and for an object outside of `root`.
std::string PlaceInTree(const Object& object, const SceneObject* root = nullptr);

// Works like ParseJson, but a number with a fraction becomes a double, so that it can be told from a text.
Json ParseJsonWithDoubles(std::string_view text);
} // namespace engine::internal
