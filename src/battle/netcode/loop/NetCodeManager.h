#pragma once
#include "battle/netcode/loop/NetCodeBase.h"
#include "core/patterns/ComponentSingleton.h"

// Holds the netcode service in use, makes it the SyncClock::current, and steps it on every fixed step.
class NetCodeManager : public ComponentSingleton<NetCodeManager> {
public:
    // Never returns null: outside a duel there is the idle service. Don't keep the pointer.
    static NetCodeBase* GetService();

    // For whoever only shows the battle.
    static const NetCodeBase* View() { return GetService(); }

    // Replaces the service by a new one for this role.
    void SetBinding(SyncSimulation::NetCodeType type);

    // Goes back to the idle service.
    void ReleaaseBinding();

    void OnCreated() override;
    void OnFixedStep() override;
    void OnDestroyed() override;

private:
    void Replace(std::unique_ptr<NetCodeBase> next, SyncSimulation::NetCodeType type);

    std::unique_ptr<NetCodeBase> service;
};
