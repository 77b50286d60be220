#pragma once
#include "engine/base/Fields.h"

#include <memory>
#include <vector>

// Marks a small behaviour object that carries out one step of a shared procedure. Derive from it virtually.
class ITrait {
public:
    virtual ~ITrait() = default;
};

namespace Ombrine::Trait {
// The traits of one entity. A trait is found by each of its interfaces and classes, in the order of adding.
// A lookup is an array access and allocates nothing.
class TypeDictionary {
    struct Entry {
        ITrait* trait = nullptr;

        // The same object, as the type that it is filed under.
        void* typed = nullptr;
    };

    using List = std::vector<Entry>;

public:
    // Walks the traits by index, so traits may be added and removed meanwhile.
    template <class T>
    struct Range {
        Range begin() const { return *this; }

        std::default_sentinel_t end() const { return {}; }

        bool operator==(std::default_sentinel_t) const { return index >= list->size(); }

        T* operator*() const { return static_cast<T*>((*list)[index].typed); }

        void operator++() { ++index; }

        const List* list = nullptr;
        size_t index = 0;
    };

    TypeDictionary() : data(Casts().size()) {}

    // Makes a trait that lives as long as the dictionary, and files it.
    template <class T>
    T* Add()
    {
        auto trait = std::make_unique<T>();
        T* added = trait.get();
        m_owned.push_back(std::move(trait));
        Add(added);
        return added;
    }

    // Files a trait that somebody else owns, and who removes it before it ends. Adding it twice lists it twice.
    void Add(ITrait* val);

    // Takes back one Add. A trait that isn't filed changes nothing.
    void Remove(const ITrait* val);

    // Fails like Get.
    template <class T>
    void RemoveByType()
    {
        Remove(Get<T>());
    }

    template <class T>
    bool Contains() const
    {
        return !data[s_keyOf<T>].empty();
    }

    bool Contains(const ITrait* trait) const;

    // Returns the only trait of this type. Throws std::logic_error when there is none, or more than one.
    template <class T>
    T* Get() const
    {
        if (!Contains<T>())
            ThrowMissing(typeid(T));
        return GetOrDefault<T>();
    }

    // Like Get, but returns null when there is none.
    template <class T>
    T* GetOrDefault() const
    {
        const List& list = data[s_keyOf<T>];
        if (list.size() > 1)
            ThrowMultiple(typeid(T));
        return list.empty() ? nullptr : static_cast<T*>(list.front().typed);
    }

    // Use as `for (IZoomCamera* trait : traits().WithInterface<IZoomCamera>())`.
    template <class T>
    Range<T> WithInterface() const
    {
        return {&data[s_keyOf<T>]};
    }

    // Nothing calls this yet.
    void Clear();

private:
    using Cast = void* (*)(ITrait*);

    static std::vector<Cast>& Casts();
    static size_t AddKey(Cast cast);
    [[noreturn]] static void ThrowMissing(const std::type_info& type);
    [[noreturn]] static void ThrowMultiple(const std::type_info& type);

    template <class T>
    static void* CastTo(ITrait* trait)
    {
        return dynamic_cast<T*>(trait);
    }

    // Every type that is looked up anywhere gets its key when the program starts.
    template <class T>
    static inline const size_t s_keyOf = AddKey(CastTo<T>);

    // The traits by key.
    std::vector<List> data;

    std::vector<std::unique_ptr<ITrait>> m_owned;
};
} // namespace Ombrine::Trait
