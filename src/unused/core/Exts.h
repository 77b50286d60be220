#pragma once
#include "core/collections/ListExts.h"
#include "core/math/Decimal.h"

#include <typeinfo>
#include <utility>
#include <vector>

template <class T1, class T2>
using Pair = std::pair<T1, T2>;

// Small operations on collections and amounts.
struct Exts {
    // Takes a collection, or a pointer to one that may be null.
    template <class Collection>
    static bool IsNullOrEmpty(const Collection& collection)
    {
        return ListExts::Empty(collection);
    }

    // Rounds down to a number of decimal places: -1.231 becomes -1.24 for two.
    static core::Decimal Floor(const core::Decimal& value, int32_t places) { return value.Floor(places); }
};

// Look-ups in maps that fill themselves.
struct DictionaryExts {
    template <class Map>
    static auto& GetOrAdd(Map& map, const typename Map::key_type& key)
    {
        return map[key];
    }

    // Calls `create` with the key only when the map lacks it. When `create` throws, nothing is added.
    template <class Map, class Create>
    static auto& GetOrAdd(Map& map, const typename Map::key_type& key, Create create)
    {
        auto entry = map.find(key);
        if (entry == map.end())
            entry = map.emplace(key, create(key)).first;
        return entry->second;
    }
};

// Questions about classes at run time.
struct TypeExts {
    // The type itself, then its base, and so on up to the root. Several bases follow in the order of their declaration,
    // each with its own bases.
    static std::vector<const std::type_info*> BaseTypes(const std::type_info& type);
};
