#pragma once
#include "battle/Fwd.h"
#include "battle/combat/timers/Timer.h"
#include "core/patterns/ComponentSingleton.h"

#include <optional>

// Keeps the projectiles in flight in a fixed order, issues their ids and steps them. Under sync it also keeps removed
// projectiles and follow-up impacts for as long as a rollback can bring them back or a fighter refers to them.
class ProjectileManager : public ComponentSingleton<ProjectileManager> {
public:
    using Projectiles = std::vector<Ref<Projectile>>;

    void OnCreated() override;

    // Issues the next id. A projectile that is listed already stays as it is.
    void AddProjectile(Projectile* projectile);

    // Under sync the projectile goes to the store, unless `isRemoveAll` is set.
    void RemoveProjectile(Projectile* projectile, bool isRemoveAll);

    void SortProjectile();

    // When a projectile removes itself, the next one misses this frame.
    void LocalUpdate();

    void SetAllProjectileHold(bool hold);

    // Entries may have been destroyed.
    const Projectiles& projectiles() const { return m_projectiles; }

    // Returns null when no projectile in flight has the id.
    Projectile* GetProjectile(int32_t projectileID) const;

    // Gives a copy of the projectile that `impactInfo` belongs to, made on the first request.
    // Nothing uses this overload yet.
    bool GetProjectile(SkillImpactInfo* impactInfo, Projectile*& projectile);

    // Returns nothing when no projectile at all is in flight.
    std::optional<Projectiles> GetProjectiles(const Actor* owner, const Skill* skill) const;

    // Lists a follow-up impact that was attached under sync.
    void KeepAdditionImpact(SkillAdditionImpact* followUp);

    // These three also empty the store. The first is silent, Clear shows the destroy effects, and Release destroys.
    void RemoveAllProjectiles();
    void Clear();
    void Release();

    // Restore in this order: SetIDIssuance, RemovePredictionProjectile, the fighters, SetMemento.
    void CreateMemento(SyncSimulation::CommonGameState& snapshot);

    void SetIDIssuance(int32_t id) { ProjectileIDIssuance = id; }

    void RemovePredictionProjectile();
    void SetMemento(const SyncSimulation::CommonGameState& snapshot);

    // Nothing calls these yet.

    // The ids of projectiles are counted, and don't come from here.
    static int32_t GetHash(const Projectile& projectile);
    static int32_t GetID(const Projectile& projectile, int32_t sequence);

    // The last id that was issued. Clear takes it back to 0.
    int32_t ProjectileIDIssuance = 0;

    FIELDS_OF(ProjectileManager, Component)

private:
    // Steps the projectiles' timers by their place in the list, when the other timers are stepped. The order in which
    // pooled objects were made differs between the clients of a duel, so it must not decide which of two ends first.
    class TimerStep : public Timer {
    public:
        TimerStep() : Timer(true) {}

        void Update() override { Instance()->UpdateTimers(); }
    };

    void UpdateTimers();

    // Gives the kept objects that were launched or attached after this frame back to their pools.
    void ReturnKeptAfter(int32_t frame);

    // Gives the kept objects that no snapshot refers to any longer back to their pools.
    void ReturnOutOfReach();

    Projectiles m_projectiles;
    Projectiles m_projectilesStore;
    std::vector<Ref<SkillAdditionImpact>> m_additionImpacts;
    std::vector<std::pair<Ref<SkillImpactInfo>, Ref<Projectile>>> m_projectileImpactInfos;

    TimerStep m_timerStep;

    // A copy of the list, for the passes of a step that change it.
    Projectiles m_walked;

    // With 1 the attached projectiles come last. Is -1 until it is read from the configuration.
    int32_t sortType = -1;
};
