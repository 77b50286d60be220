#pragma once
#include "engine/base/Object.h"

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
// Logs the exception that is being handled, prefixed with `where`. Call this only inside a catch block.
void LogException(std::string_view where);

// Like LogException, and names the class of the listener's owner. `owner` is null when the owner is unknown.
void LogListenerException(const Object* owner);

// Keeps a listener subscribed. Store it as a member of whoever listens: the listener ends when the subscription is
// destroyed, overwritten or ended. Copies share the listener, which ends with the last copy. A subscription may
// outlive its event.
struct [[nodiscard]] Subscription {
    std::shared_ptr<void> listener;

    void End() { listener.reset(); }
};

// A list of listeners that are called when something happens. Listeners may subscribe, unsubscribe, raise the event
// again or destroy it while it is being raised. An event belongs to one thread unless it is given a lock.
template <class... Args>
struct Event {
    using Listener = std::function<void(Args...)>;
    Event() = default;

    // Makes an event that several threads may raise. The lock must outlive the event and its subscriptions.
    constexpr explicit Event(std::recursive_mutex& lock) : m_lock(&lock) {}

    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    // Adds a listener that lasts until `owner` is destroyed, also while the owner is switched off. Call this once,
    // usually in OnCreated. With a null owner the listener is never called.
    void Add(const Object* owner, Listener listener)
    {
        auto call = std::make_shared<Listener>(std::move(listener));
        Append({call, call, owner, true});
    }

    // Adds a listener that lasts as long as the returned subscription. Use this to listen from OnEnabled to OnDisabled,
    // or when the owner is not an Object.
    Subscription Subscribe(Listener listener)
    {
        auto call = std::make_shared<Listener>(std::move(listener));
        Append({call, nullptr, nullptr, false});
        if (!m_lock)
            return {call};
        // Ending the subscription waits until no other thread is raising the event, so that whatever the listener uses
        // may be destroyed right afterwards.
        return {{call.get(), [call, lock = m_lock](void*) mutable {
                     const std::lock_guard guard(*lock);
                     call.reset();
                 }}};
    }

    // Calls the listeners in the order of subscription. A listener that is added meanwhile is not called this time, and
    // a listener that ends meanwhile is skipped. An exception from a listener is logged, and the others still run.
    void Raise(Args... args) const
    {
        const auto lock = Lock();
        if (!m_list)
            return;

        // A listener may destroy the event, so the list is kept alive here.
        const std::shared_ptr<List> list = m_list;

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

    // Removes all listeners. A Raise that is under way calls none of the remaining ones.
    void Clear()
    {
        const auto lock = Lock();
        if (!m_list)
            return;

        // Raise walks the list by index, so during a Raise the entries are blanked instead of removed.
        if (m_list->raising == 0)
            m_list->entries.clear();
        else
            for (Entry& entry : m_list->entries)
                entry = {};
    }

private:
    struct Entry {
        std::weak_ptr<Listener> call;

        // Owns a listener that came from Add. A listener from Subscribe is owned by its Subscription.
        std::shared_ptr<Listener> kept;

        Ref<const Object> owner;
        bool hasOwner = false;

        std::shared_ptr<Listener> Living() const { return hasOwner && !owner ? nullptr : call.lock(); }
    };

    struct List {
        std::vector<Entry> entries;

        // The number of Raise calls that are under way.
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

    // Is null until the first listener is added.
    std::shared_ptr<List> m_list;

    std::recursive_mutex* m_lock = nullptr;
};
} // namespace engine
