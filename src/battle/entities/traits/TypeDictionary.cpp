#include "battle/entities/traits/TypeDictionary.h"

#include <algorithm>
#include <stdexcept>

namespace Ombrine::Trait {
void TypeDictionary::Add(ITrait* val)
{
    for (size_t key = 0; key < data.size(); ++key)
        if (void* typed = Casts()[key](val))
            data[key].push_back({val, typed});
}

void TypeDictionary::Remove(const ITrait* val)
{
    for (List& list : data) {
        const auto found = std::ranges::find(list, val, &Entry::trait);
        if (found != list.end())
            list.erase(found);
    }
}

bool TypeDictionary::Contains(const ITrait* trait) const
{
    const List& all = data[s_keyOf<ITrait>];
    return std::ranges::find(all, trait, &Entry::trait) != all.end();
}

std::vector<TypeDictionary::Cast>& TypeDictionary::Casts()
{
    static std::vector<Cast> casts;
    return casts;
}

size_t TypeDictionary::AddKey(Cast cast)
{
    Casts().push_back(cast);
    return Casts().size() - 1;
}

void TypeDictionary::ThrowMissing(const std::type_info& type)
{
    const std::string name(Lists::ReadableName(type));
    throw std::logic_error("TypeDictionary does not contain instance of type `" + name + "`");
}

void TypeDictionary::ThrowMultiple(const std::type_info& type)
{
    const std::string name(Lists::ReadableName(type));
    throw std::logic_error("TypeDictionary contains multiple instances of type `" + name + "`");
}

// --- Nothing calls these yet ---

void TypeDictionary::Clear()
{
    for (List& list : data)
        list.clear();
}
} // namespace Ombrine::Trait
