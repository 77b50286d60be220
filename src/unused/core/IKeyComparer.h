#pragma once
#include <cstdint>

// Orders a key against the elements of a sorted list.
template <class Key, class Element>
struct IKeyComparer {
    virtual ~IKeyComparer() = default;

    // Negative when the key belongs before the element, 0 when they match, positive when it belongs after.
    virtual int32_t CompareWithKey(const Key& key, const Element& element) const = 0;

    int32_t operator()(const Key& key, const Element& element) const { return CompareWithKey(key, element); }
};
