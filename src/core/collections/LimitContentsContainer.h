#pragma once
#include <cstdint>
#include <vector>

namespace ItemLimitContents {
// What screens ask of contents that expire.
template <class T>
struct ILimitContentsContainer {
    virtual ~ILimitContentsContainer() = default;
    virtual std::vector<T> GetTimeLimitDrawsNearItemAllObject() = 0;
    virtual std::vector<int32_t> GetTimeLimitRemoveItemAll() = 0; // indexes of those that have expired
    virtual T* GetTimeLimitItemObject() = 0; // takes the first out and shows the next; null: none is left
};

// A list of such contents.
template <class T>
struct LimitContentsContainer : std::vector<T>, ILimitContentsContainer<T> {
    T* GetTimeLimitItemObject() override
    {
        if (!this->empty())
            this->erase(this->begin());
        return this->empty() ? nullptr : &this->front();
    }
};
} // namespace ItemLimitContents
