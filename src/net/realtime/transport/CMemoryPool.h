#pragma once
// Pools for plain data that would otherwise be allocated for each message. They grow to their peak and never shrink.
// So far only CNetworkManager::SendInputKey has one. Engine objects come from the pools of core/pool.
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

namespace VoriRid {
// The base of objects that exist once in the process, restarts included. Any thread may be the first to ask.
template <class T>
struct GenericSingleton {
    static T* Instance()
    {
        static T instance;
        return &instance;
    }
};

// A stack of spare items. Any thread may take and return them.
template <class T>
class CMemoryPool {
public:
    using Item = std::unique_ptr<T>;
    using Create = std::function<Item()>;
    using Reset = std::function<void(T&)>;

    // Makes `capacity` items in advance. `reset` cleans an item that comes back, and may be empty.
    CMemoryPool(int32_t capacity, Create create, Reset reset)
        : HandleCreate(std::move(create)), HandleReset(std::move(reset))
    {
        for (int32_t i = 0; i < capacity; ++i)
            poolStack.push_back(HandleCreate());
    }

    // Makes a new item when none is spare.
    Item get_pool()
    {
        const std::lock_guard lock(cs_buffer);
        if (poolStack.empty())
            return HandleCreate();
        Item item = std::move(poolStack.back());
        poolStack.pop_back();
        return item;
    }

    void return_pool(Item item)
    {
        if (HandleReset)
            HandleReset(*item);
        const std::lock_guard lock(cs_buffer);
        poolStack.push_back(std::move(item));
    }

private:
    const Create HandleCreate;
    const Reset HandleReset;

    // This guards the stack.
    std::mutex cs_buffer;

    std::vector<Item> poolStack;
};

// Holds the one pool of an item type. Initialize it before a second thread uses it.
template <class T>
class CBufferPoolManager : public GenericSingleton<CBufferPoolManager<T>> {
public:
    using Pool = CMemoryPool<T>;

    void initialize(int32_t capacity, typename Pool::Create create, typename Pool::Reset reset)
    {
        BufferMemoryPool.emplace(capacity, std::move(create), std::move(reset));
    }

    bool isInit() const { return BufferMemoryPool.has_value(); }

    // Throws before initialize.
    std::unique_ptr<T> pop()
    {
        Pool& pool = BufferMemoryPool.value();
        ActivePoolstate = true;
        return pool.get_pool();
    }

    // Before the first pop the item is freed instead.
    void push(std::unique_ptr<T> item)
    {
        if (ActivePoolstate)
            BufferMemoryPool->return_pool(std::move(item));
    }

    // An item has been taken. Nothing calls this yet.
    bool get_active_state() const { return ActivePoolstate; }

private:
    std::optional<Pool> BufferMemoryPool;
    std::atomic<bool> ActivePoolstate = false;
};
} // namespace VoriRid
