#pragma once
#include <cstdint>
#include <vector>

namespace ItemLimitContents {
// What screens ask of contents that expire.
template <class T>
struct ILimitContentsContainer {
    virtual ~ILimitContentsContainer() = default;

    // The contents that will expire soon.
    virtual std::vector<T> GetTimeLimitDrawsNearItemAllObject() = 0;

    // The item indexes, not the places, of the contents that have expired.
    virtual std::vector<int32_t> GetTimeLimitRemoveItemAll() = 0;

    // Removes the first content and answers the one after it, or null when none is left.
    // The pointer is valid until the container changes.
    virtual T* GetTimeLimitItemObject() = 0;
};

// A list of contents that expire. The derived class knows when they do.
template <class T>
struct LimitContentsContainer : std::vector<T>, ILimitContentsContainer<T> {
    T* GetTimeLimitItemObject() override
    {
        if (!this->empty())
            this->erase(this->begin());
        return this->empty() ? nullptr : &this->front();
    }

    // Nothing calls these yet.
    T* GetTimeLimitItem() { return GetTimeLimitItemObject(); }

    std::vector<T> GetTimeLimitDrawsNearItemAll() { return this->GetTimeLimitDrawsNearItemAllObject(); }
};
} // namespace ItemLimitContents
