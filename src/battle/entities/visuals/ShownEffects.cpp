#include "battle/entities/visuals/ShownEffects.h"

#include "core/pool/ObjectPoolManager.h"
#include "core/pool/ReturnToPool.h"
#include "core/time/SyncClock.h"
#include "engine/base/Reset.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <array>

namespace ShownEffects {
namespace {
struct Entry {
    int32_t source = 0;
    Kind kind{};
    int32_t frame = 0;

    // The frame was taken back, and hasn't shown this again so far.
    bool isTakenBack = false;

    // The copy that is seen, if it is one of Show.
    Ref<SceneObject> copy;
};

// Even in the wildest fight, the dozen frames that a rollback may take back show fewer.
std::array<Entry, 128> s_entries;
size_t s_next = 0;

// The corrected inputs move a blow by a few frames. What comes later than this is another one.
constexpr int32_t FarthestShift = 6;

// Returns the nearest entry of a frame that was taken back, or null.
Entry* FindTakenBack(int32_t source, Kind kind, int32_t frame)
{
    const auto distance = [frame](const Entry& entry) { return std::abs(entry.frame - frame); };
    Entry* nearest = nullptr;
    for (Entry& entry : s_entries)
        if (entry.isTakenBack && entry.source == source && entry.kind == kind && distance(entry) <= FarthestShift &&
            (!nearest || distance(entry) < distance(*nearest)))
            nearest = &entry;
    return nearest;
}

// The pool hands out a copy again once its effect is over.
void ForgetCopy(const SceneObject* copy)
{
    for (Entry& entry : s_entries)
        if (entry.copy == copy)
            entry.copy = nullptr;
}

void ReturnToItsPool(SceneObject& copy)
{
    if (ReturnToPool* timer = copy.FindBelow<ReturnToPool>(Which::All))
        timer->Return();
    else
        ObjectPoolManager::ReturnSceneObject(&copy);
}
} // namespace

static const bool s_resetsShownEffects = OnReset(Clear);

// Returns the entry of what the frame shows, and whether a frame that was taken back has shown it.
static std::pair<Entry&, bool> EntryOf(const Object& source, Kind kind, int32_t frame)
{
    if (Entry* known = FindTakenBack(source.InstanceId(), kind, frame)) {
        known->frame = frame;
        known->isTakenBack = false;
        return {*known, true};
    }
    Entry& entry = s_entries[s_next++ % s_entries.size()];
    entry = {.source = source.InstanceId(), .kind = kind, .frame = frame};
    return {entry, false};
}

bool IsShownAgain(const Object& source, Kind kind)
{
    return EntryOf(source, kind, SyncClock::current->m_currentFrame).second;
}

bool IsShownAgain(const Object& source, SceneObject& copy, int32_t firstFrame)
{
    ForgetCopy(&copy);

    // A pet shows its effects outside of the simulated frames, so a rollback neither takes them back nor repeats them.
    if (!SyncClock::current->m_isInFrame)
        return false;
    const auto [entry, isAgain] = EntryOf(source, Kind::Picture, firstFrame);
    entry.copy = &copy;
    return isAgain;
}

SceneObject* Show(SceneObject* original, bool isActive)
{
    if (!original)
        return nullptr;
    const auto [entry, isAgain] = EntryOf(*original, Kind::Picture, SyncClock::current->m_currentFrame);
    if (isAgain)
        return nullptr;
    SceneObject* copy = ObjectPoolManager::GetSceneObject(original, {}, isActive);
    ForgetCopy(copy);
    entry.copy = copy;
    return copy;
}

void TakeBack(int32_t lastCertainFrame)
{
    for (Entry& entry : s_entries)
        if (entry.frame > lastCertainFrame)
            entry.isTakenBack = true;
}

void RemoveWrongOnes()
{
    for (Entry& entry : s_entries) {
        SceneObject* copy = entry.isTakenBack ? entry.copy.Get() : nullptr;
        if (!copy)
            continue;
        if (copy->IsActive())
            ReturnToItsPool(*copy);
        entry = {};
    }
}

void Clear()
{
    s_entries.fill({});
    s_next = 0;
}
} // namespace ShownEffects
