/*
 * Empties or prepares an object without knowing its class: a TypeInfo lists the fields, and the
 * object's address plus a field's offset leads to each member. Release calls itself for nested
 * structs and for elements that remain after a resize. Create looks at the object's own fields and
 * leaves texts and lists to Release.
 */
#include "unused/core/ReflectionUtils.h"

namespace Misc {
void ReflectionUtils::Release(void* value, const TypeInfo& type)
{
    using Kind = TypeInfo::Kind;
    switch (type.kind) {
    case Kind::String: static_cast<std::string*>(value)->clear(); break;
    case Kind::Ref:
    case Kind::Child: type.assign(value, nullptr); break;
    case Kind::Optional:
    case Kind::List:
        type.resize(value, 0);

        // An array keeps its length, so its elements are emptied one by one.
        for (size_t i = 0; i < type.count(value); ++i)
            Release(type.at(value, i), *type.element());
        break;
    case Kind::Struct:
        for (const Field& field : type.fields())
            Release(static_cast<char*>(value) + field.offset, *field.type);
        break;
    default: break;
    }
}

void ReflectionUtils::Create(void* object, const TypeInfo& type)
{
    using Kind = TypeInfo::Kind;
    // Goes one level deep: the members inside a nested struct are left as they are.
    for (const Field& field : type.fields()) {
        void* member = static_cast<char*>(object) + field.offset;
        if (field.type->kind == Kind::Optional)
            field.type->resize(member, 1);
        else if (field.type->kind == Kind::List || field.type->kind == Kind::String)
            Release(member, *field.type);
    }
}
} // namespace Misc
