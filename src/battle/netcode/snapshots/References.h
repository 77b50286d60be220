#pragma once
#include "engine/base/Fields.h"

// Tells whether a reference among the FIELDS of a state struct leads to the object. Members of nested structs count,
// elements of lists don't.
template <class State>
bool RefersTo(const State& state, const Object* object)
{
    struct Reference {
        size_t offset;
        const TypeInfo* type;
    };

    static const std::vector<Reference> references = [] {
        std::vector<Reference> found;
        const auto collect = [&found](auto& self, const TypeInfo& type, size_t start) -> void {
            for (const Field& field : type.fields()) {
                if (field.type->kind == TypeInfo::Kind::Ref)
                    found.push_back({start + field.offset, field.type});
                else if (field.type->kind == TypeInfo::Kind::Struct)
                    self(self, *field.type, start + field.offset);
            }
        };
        collect(collect, *TypeOf<State>(), 0);
        return found;
    }();
    const char* start = reinterpret_cast<const char*>(&state);
    return object && std::ranges::any_of(references, [&](const Reference& reference) {
               return reference.type->target(start + reference.offset) == object;
           });
}
