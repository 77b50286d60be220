#pragma once
#include "engine/base/Object.h"

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
// Logs the exception that is being handled, with the place that it came from. For use in a catch block.
void LogException(std::string_view where);
void LogListenerException(const Object* owner); // null: unknown

// Ends a listener when it goes out of scope: keep it as a member of whoever listens.
struct [[nodiscard]] Subscription {
    std::shared_ptr<void> listener;

    void End() { listener.reset(); }
};

// Calls those who listen when something happens: the ones that it had when it was raised, in order of subscription,
// without those that ended meanwhile. One that throws ends only its own call.
template <class... Args>
struct Event {
    using Listener = std::function<void(Args...)>;
    Event() = default;

    constexpr explicit Event(std::recursive_mutex& lock) : m_lock(&lock) {} // for one that is raised on several threads

    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    void Add(const Object* owner, Listener listener) // ends with its owner: for OnCreated
    {
        auto call = std::make_shared<Listener>(std::move(listener));
        Append({call, call, owner, true});
    }

    Subscription Subscribe(Listener listener) // for OnEnabled to OnDisabled, and for owners that are no Object
    {
        auto call = std::make_shared<Listener>(std::move(listener));
        Append({call, nullptr, nullptr, false});
        if (!m_lock)
            return {call};
        // Whoever ends it waits until no other thread is inside: what the listener uses may go right afterwards.
        return {{call.get(), [call, lock = m_lock](void*) mutable {
                     const std::lock_guard guard(*lock);
                     call.reset();
                 }}};
    }

    void Raise(Args... args) const
    {
        const auto lock = Lock();
        if (!m_list)
            return;
        const std::shared_ptr<List> list = m_list; // a listener may end the event itself
        ++list->raising;
        for (size_t i = 0, count = list->entries.size(); i < count && i < list->entries.size(); ++i) {
            const std::shared_ptr<Listener> call = list->entries[i].Living();
            if (!call)
                continue;
            try {
                (*call)(args...);
            } catch (...) {
                LogListenerException(list->entries[i].owner);
            }
        }
        if (--list->raising == 0)
            std::erase_if(list->entries, [](const Entry& entry) { return !entry.Living(); });
    }

    void Clear()
    {
        const auto lock = Lock();
        if (!m_list)
            return;
        if (m_list->raising == 0)
            m_list->entries.clear();
        else
            for (Entry& entry : m_list->entries)
                entry = {}; // whoever raises it walks the list by position
    }

private:
    struct Entry {
        std::weak_ptr<Listener> call;
        std::shared_ptr<Listener> kept; // of `Add`: nobody else holds it
        Ref<const Object> owner;
        bool hasOwner = false;

        std::shared_ptr<Listener> Living() const { return hasOwner && !owner ? nullptr : call.lock(); }
    };

    struct List {
        std::vector<Entry> entries;
        int32_t raising = 0;
    };

    std::unique_lock<std::recursive_mutex> Lock() const
    {
        return m_lock ? std::unique_lock(*m_lock) : std::unique_lock<std::recursive_mutex>();
    }

    void Append(Entry entry)
    {
        const auto lock = Lock();
        if (!m_list)
            m_list = std::make_shared<List>();
        if (m_list->raising == 0 && m_list->entries.size() == m_list->entries.capacity())
            std::erase_if(m_list->entries, [](const Entry& each) { return !each.Living(); });
        m_list->entries.push_back(std::move(entry));
    }

    std::shared_ptr<List> m_list; // made for the first listener
    std::recursive_mutex* m_lock = nullptr;
};
} // namespace engine
