#pragma once
#include "qa/agent/OruSDK.h"

#include <algorithm>
#include <optional>

// The test actions of one kind by their names: those that the game registers, and behind them those that the agent
// declares itself.
template <class Receiver>
class OruActions {
public:
    bool RegisterDelegate(std::string name, Receiver receiver)
    {
        if (name.empty() || !receiver.call)
            return false;
        const auto known = std::ranges::find(m_registered, name, &Entry::name);
        if (known != m_registered.end())
            known->receiver = std::move(receiver);
        else
            m_registered.push_back({std::move(name), std::move(receiver)});
        return true;
    }

    bool UnregisterReceiver(std::string_view name, const Receiver& receiver)
    {
        return 0 < std::erase_if(m_registered, [&](const Entry& entry) {
                   return entry.name == name && entry.receiver.className == receiver.className &&
                          entry.receiver.methodName == receiver.methodName;
               });
    }

    void Declare(std::string name, Receiver receiver) { m_declared.push_back({std::move(name), std::move(receiver)}); }

    // Answers a copy, because an action may register others while it runs.
    std::optional<Receiver> Find(std::string_view name) const
    {
        for (const std::vector<Entry>* entries : {&m_registered, &m_declared})
            for (const Entry& entry : *entries)
                if (entry.name == name)
                    return entry.receiver;
        return std::nullopt;
    }

    std::vector<std::string> Names() const
    {
        std::vector<std::string> names;
        for (const std::vector<Entry>* entries : {&m_registered, &m_declared})
            for (const Entry& entry : *entries)
                names.push_back(entry.name);
        return names;
    }

private:
    struct Entry {
        std::string name;
        Receiver receiver;
    };

    std::vector<Entry> m_registered;
    std::vector<Entry> m_declared;
};

// The agent's side of the Java bridge. It is used on the main thread only, and survives a restart of the game.
class OruInternal {
public:
    static OruInternal& GetInstance();

    bool Init();

    // Whether the driver's class is installed. That is looked up once.
    bool IsAvailable();

    // Without the driver, these two send nothing.
    void SendMessage(int32_t messageId, std::string result);
    void SendRoutineProcessResult(bool isFinish, int64_t key, std::string_view executionResult);

    OruActions<OruSDK::OruMessageReceiver> syncActions;
    OruActions<OruSDK::OruAsyncMessageReceiver> asyncActions;

private:
    void RegisterDeclaredMethods();

    std::optional<bool> isAvailable;
    bool isInitialized = false;
    bool m_hasDeclaredActions = false;
};
