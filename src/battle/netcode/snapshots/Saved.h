#pragma once
#include "battle/netcode/snapshots/GameStateObjectPool.h"
#include "engine/base/Fields.h"

// The base of battle objects that come and go, and so keep their own history: effects, hit volumes, projectiles,
// abilities. It saves and restores all Saved<T> members of the object, those of base classes first.
class StateOwner {
public:
    StateOwner() = default;
    StateOwner(const StateOwner&) = delete;
    StateOwner& operator=(const StateOwner&) = delete;

    // Stores the states as those of the current frame. Does nothing without a GameStateObjectPool.
    void SaveStates()
    {
        for (Link* link = m_firstState; link; link = link->next)
            link->Save();
    }

    // Brings back the states of the frame that is being restored. A state that wasn't saved in that frame stays as it
    // is, and makes the result false. The first such state of a duel is logged.
    bool RestoreStates()
    {
        bool isComplete = true;
        for (Link* link = m_firstState; link; link = link->next)
            isComplete &= link->Restore();
        return isComplete;
    }

    // Gives the rings back to the pool. The next save takes new ones.
    void ReturnRings()
    {
        for (Link* link = m_firstState; link; link = link->next)
            link->ReturnRing();
    }

    // Calls `visit(const void* state, const TypeInfo& type)` for each state, to hash or compare it.
    template <class Visit>
    void ForEachState(Visit visit) const
    {
        for (const Link* link = m_firstState; link; link = link->next)
            visit(static_cast<const void*>(link->state), *link->type);
    }

protected:
    ~StateOwner() = default;

private:
    template <class T>
    friend class Saved;

    struct Link {
        virtual void Save() = 0;
        virtual bool Restore() = 0;
        virtual void ReturnRing() = 0;

        void* state = nullptr;
        const TypeInfo* type = nullptr;
        Link* next = nullptr;

    protected:
        ~Link() = default;
    };

    void AppendState(Link* link)
    {
        Link** end = &m_firstState;
        while (*end)
            end = &(*end)->next;
        *end = link;
    }

    Link* m_firstState = nullptr;
};

// A state struct together with its history. A StateOwner declares `Saved<MyMemento> m_state{this};` and uses the member
// like the struct itself. T lists its FIELDS, and the classes that its references name must be included.
template <class T>
class Saved : public T {
public:
    explicit Saved(StateOwner* owner)
    {
        m_history.state = static_cast<T*>(this);
        m_history.type = TypeOf<T>();
        owner->AppendState(&m_history);
    }

    Saved(const Saved&) = delete;

    // Replaces the present state, as in `m_state = {};`. The history stays.
    Saved& operator=(const T& value)
    {
        T::operator=(value);
        return *this;
    }

private:
    struct History final : StateOwner::Link {
        void Save() override
        {
            if (!ring)
                ring = SyncSimulation::GameStateObjectPool::Pop<T>();
            if (ring)
                ring->Push(*static_cast<T*>(state));
        }

        bool Restore() override
        {
            const T* saved = ring ? ring->Peek() : nullptr;
            if (saved)
                *static_cast<T*>(state) = *saved;
            else
                SyncSimulation::GameStateObjectPool::ReportMissingState(typeid(T));
            return saved != nullptr;
        }

        void ReturnRing() override { SyncSimulation::GameStateObjectPool::Push(std::move(ring)); }

        std::unique_ptr<SyncSimulation::RingBuffer<T>> ring;
    };

    History m_history;
};
