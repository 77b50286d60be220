#include "battle/netcode/snapshots/GameStateObjectPool.h"

#include "core/time/SyncClock.h"
#include "engine/base/Log.h"
#include "engine/base/Reset.h"

#include <algorithm>
#include <utility>

namespace SyncSimulation {
static const bool s_resetsRingPool = OnReset([] { GameStateObjectPool::Release(); });

void GameStateObjectPool::Allocate(int32_t maxPrediction)
{
    Release();
    s_slotCount = std::max(maxPrediction, 0) + 1;
    s_hasReportedMissingState = false;
    PreAllocate();
}

void GameStateObjectPool::Release()
{
    for (Stack& stack : Stacks())
        stack.rings.clear();
    s_slotCount = 0;
}

void GameStateObjectPool::ReportMissingState(const std::type_info& state)
{
    // No rollback goes back to frame 0, and no ring keeps it. It is restored only before a round, with effects at rest.
    const int32_t frame = SyncClock::current->m_currentFrame;
    if (frame != 0 && s_slotCount > 0 && !std::exchange(s_hasReportedMissingState, true))
        Log::Warning("A rollback found no {} of frame {}", state.name(), frame);
}

int32_t GameStateObjectPool::GetCapacity(GameStateType type)
{
    if (type == GameStateType::SkillEffect)
        return 600;
    return type <= GameStateType::DotDamage ? 350 : 200;
}

std::vector<GameStateObjectPool::Stack>& GameStateObjectPool::Stacks()
{
    static std::vector<Stack> stacks;
    return stacks;
}

void GameStateObjectPool::PreAllocate()
{
    for (Stack& stack : Stacks())
        Fill(stack, GetCapacity(stack.type));
}

void GameStateObjectPool::Fill(Stack& stack, int32_t count)
{
    for (int32_t i = 0; i < count; ++i)
        stack.rings.push_back(stack.make(s_slotCount));
}

GameStateObjectPool::Ring GameStateObjectPool::Pop(size_t index)
{
    constexpr int32_t refillStep = 5;
    if (s_slotCount == 0)
        return nullptr;
    Stack& stack = Stacks()[index];
    if (stack.rings.empty())
        Fill(stack, refillStep);
    Ring ring = std::move(stack.rings.back());
    stack.rings.pop_back();
    return ring;
}

void GameStateObjectPool::Push(size_t index, Ring ring)
{
    // A ring from an earlier pool may be too short for this one.
    if (!ring || s_slotCount == 0 || ring->Capacity() != s_slotCount)
        return;
    ring->Clear();
    Stacks()[index].rings.push_back(std::move(ring));
}
} // namespace SyncSimulation
