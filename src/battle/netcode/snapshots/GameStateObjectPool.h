#pragma once
#include "battle/netcode/snapshots/RingBuffer.h"
#include "core/ids.h"
#include "core/ids/netcode.h"

#include <memory>
#include <typeinfo>

namespace SyncSimulation {
// Holds spare rings for every state struct that the program saves, so that saving a frame allocates nothing. The pool
// exists from Allocate to Release; without it nothing is saved.
//
// A state struct says how many rings to make in advance by `static constexpr auto PoolType = GameStateType::...;`.
// A struct without that line gets the usual number.
class GameStateObjectPool {
public:
    using GameStateType = ids::SyncSimulation_GameStateObjectPool_GameStateType;

    // Makes the pool anew and fills it. Each ring has `maxPrediction` + 1 slots.
    static void Allocate(int32_t maxPrediction);

    // Frees the spare rings. Rings that were handed out stay with their owners.
    static void Release();

    // The number of rings that are made in advance.
    static int32_t GetCapacity(GameStateType type);

    // Logs that a state had to be restored which wasn't saved in that frame: once for each pool, and never without one.
    static void ReportMissingState(const std::type_info& state);

    // Returns a cleared ring, or null without a pool.
    template <class T>
    static std::unique_ptr<RingBuffer<T>> Pop()
    {
        return std::unique_ptr<RingBuffer<T>>(static_cast<RingBuffer<T>*>(Pop(s_stackOf<T>).release()));
    }

    // Takes a ring back. Without a pool the ring is freed. Null is ignored.
    template <class T>
    static void Push(std::unique_ptr<RingBuffer<T>> ring)
    {
        Push(s_stackOf<T>, std::move(ring));
    }

    // Nothing calls this yet.
    template <class T>
    static size_t SpareCount()
    {
        return Stacks()[s_stackOf<T>].rings.size();
    }

private:
    using Ring = std::unique_ptr<IRingBuffer>;

    struct Stack {
        GameStateType type{};
        Ring (*make)(int32_t capacity) = nullptr;
        std::vector<Ring> rings;
    };

    template <class T>
    static size_t AddStack()
    {
        GameStateType type = GameStateType::Max;
        if constexpr (requires { T::PoolType; })
            type = T::PoolType;
        Stacks().push_back(
            {type, [](int32_t capacity) -> Ring { return std::make_unique<RingBuffer<T>>(capacity); }, {}});
        return Stacks().size() - 1;
    }

    static std::vector<Stack>& Stacks();
    static void PreAllocate();
    static void Fill(Stack& stack, int32_t count);
    static Ring Pop(size_t stack);
    static void Push(size_t stack, Ring ring);

    // Every state struct that is used anywhere gets its stack when the program starts.
    template <class T>
    static inline const size_t s_stackOf = AddStack<T>();

    // The number of slots in each ring, or 0 without a pool.
    static inline int32_t s_slotCount = 0;

    static inline bool s_hasReportedMissingState = false;
};

using GameStateType = GameStateObjectPool::GameStateType;
} // namespace SyncSimulation
