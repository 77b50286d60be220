#include "battle/combat/projectiles/ProjectileManager.h"

#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/CommonGameState.h"
#include "core/time/SyncClock.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/base/Log.h"

REGISTER(ProjectileManager);

static constexpr int32_t BeforeAllFrames = std::numeric_limits<int32_t>::min();

static bool ListsProjectile(const ProjectileManager::Projectiles& list, const Projectile* projectile)
{
    return std::ranges::find(list, projectile, &Ref<Projectile>::Get) != list.end();
}

static bool UnlistProjectile(ProjectileManager::Projectiles& list, const Projectile* projectile)
{
    return std::erase_if(list, [projectile](const Projectile* listed) { return listed == projectile; }) > 0;
}

static Projectile* FindProjectileByID(const ProjectileManager::Projectiles& list, int32_t id)
{
    for (Projectile* projectile : list)
        if (projectile && projectile->ID() == id)
            return projectile;
    return nullptr;
}

// Tells whether an actor's state names the object or its hit volume. The rules go on reading a volume that has hit, so
// its object must not be launched again meanwhile.
static bool IsNamedByAnActor(const Component* kept, const SkillImpactInfo* volume)
{
    return std::ranges::any_of(InGameManager::Instance()->ActivatedActorIter(), [&](const Actor* actor) {
        return actor && (actor->RefersTo(kept) || actor->RefersTo(volume));
    });
}

void ProjectileManager::OnCreated()
{
    m_projectiles.reserve(64);
    m_walked.reserve(64);
    m_projectilesStore.reserve(256);
    m_additionImpacts.reserve(64);
}

void ProjectileManager::AddProjectile(Projectile* projectile)
{
    if (!projectile || ListsProjectile(m_projectiles, projectile))
        return;
    m_projectiles.push_back(projectile);
    projectile->SetID(++ProjectileIDIssuance);
    SortProjectile();
}

void ProjectileManager::RemoveProjectile(Projectile* projectile, bool isRemoveAll)
{
    const bool wasListed = UnlistProjectile(m_projectiles, projectile);
    if (wasListed && !isRemoveAll && SyncClock::current->m_enableSync &&
        !ListsProjectile(m_projectilesStore, projectile))
        m_projectilesStore.push_back(projectile);
    SortProjectile();
}

void ProjectileManager::SortProjectile()
{
    if (sortType == -1)
        sortType = TableData::ConfigTable::GetInt(TableData::ConfigType::ProjectileSortType, 1);
    UnlistProjectile(m_projectiles, nullptr);
    std::ranges::sort(m_projectiles, {}, [this](const Projectile* projectile) {
        return std::pair(sortType == 1 && projectile->UseAttach, projectile->ID());
    });
}

void ProjectileManager::LocalUpdate()
{
    ReturnOutOfReach();
    for (size_t index = 0; index < m_projectiles.size(); ++index)
        if (Projectile* projectile = m_projectiles[index])
            projectile->LocalUpdate();
}

void ProjectileManager::UpdateTimers()
{
    m_walked = m_projectiles;
    for (Projectile* projectile : m_walked)
        if (projectile)
            projectile->UpdateTimer();
}

void ProjectileManager::SetAllProjectileHold(bool hold)
{
    for (Projectile* projectile : m_projectiles)
        if (projectile && projectile->IsFired())
            projectile->SetHold(hold);
}

Projectile* ProjectileManager::GetProjectile(int32_t projectileID) const
{
    return FindProjectileByID(m_projectiles, projectileID);
}

// Nothing uses this overload yet.
bool ProjectileManager::GetProjectile(SkillImpactInfo* impactInfo, Projectile*& projectile)
{
    for (const auto& [volume, copy] : m_projectileImpactInfos) {
        projectile = copy;
        if (volume == impactInfo && projectile)
            return true;
    }
    projectile = nullptr;
    SceneObject* original = impactInfo ? impactInfo->transform->Root()->object : nullptr;
    if (!original || !original->Get<Projectile>()) {
        Log::Error("Can't Get Projectile!!");
        return false;
    }

    projectile = Instantiate(original, transform)->Get<Projectile>();
    projectile->SetEnabled(true);
    projectile->impactInfo()->SetSkill(impactInfo->GetSkill());
    projectile->impactInfo()->SetOwner(impactInfo->Owner());
    m_projectileImpactInfos.emplace_back(impactInfo, projectile);
    return true;
}

std::optional<ProjectileManager::Projectiles> ProjectileManager::GetProjectiles(const Actor* owner,
                                                                                const Skill* skill) const
{
    if (m_projectiles.empty())
        return std::nullopt;
    Projectiles found;
    for (Projectile* projectile : m_projectiles) {
        if (!owner || !skill || !projectile || !projectile->Owner() || !projectile->GetSkill())
            continue;
        if (projectile->Owner()->entityID() == owner->entityID() &&
            projectile->GetSkill()->tableIndex() == skill->tableIndex())
            found.push_back(projectile);
    }
    return found;
}

void ProjectileManager::KeepAdditionImpact(SkillAdditionImpact* followUp)
{
    std::erase_if(m_additionImpacts, [followUp](const SkillAdditionImpact* kept) { return kept == followUp; });
    m_additionImpacts.push_back(followUp);
}

void ProjectileManager::RemoveAllProjectiles()
{
    for (Projectile* projectile : Projectiles(m_projectiles))
        if (projectile)
            projectile->RemoveProjectileIgnoreDestroyEffect();
    m_projectiles.clear();
    ReturnKeptAfter(BeforeAllFrames);
}

void ProjectileManager::Clear()
{
    for (Projectile* projectile : Projectiles(m_projectiles))
        if (projectile)
            projectile->RemoveProjectile();

    // Those removals may have launched follow-ups.
    RemoveAllProjectiles();

    // Both clients number the projectiles of a round alike, whatever they have played before.
    ProjectileIDIssuance = 0;
    for (const auto& [volume, copy] : std::exchange(m_projectileImpactInfos, {}))
        if (copy)
            Destroy(copy->object);
}

void ProjectileManager::Release()
{
    ReturnKeptAfter(BeforeAllFrames);
    for (Projectile* projectile : Projectiles(m_projectiles))
        if (projectile)
            projectile->Release();
    m_projectiles.clear();
    for (const auto& [volume, copy] : std::exchange(m_projectileImpactInfos, {}))
        if (copy)
            copy->Release();
}

void ProjectileManager::ReturnKeptAfter(int32_t frame)
{
    std::erase_if(m_projectilesStore, [frame](Projectile* projectile) {
        if (projectile && projectile->fireFrame <= frame)
            return false;
        if (projectile)
            projectile->ReturnToPool();
        return true;
    });
    std::erase_if(m_additionImpacts, [frame](SkillAdditionImpact* followUp) {
        if (followUp && followUp->attachFrame <= frame)
            return false;
        if (followUp)
            followUp->ReturnToPool();
        return true;
    });
}

// The clients of a duel may return an object in different frames. Nothing can tell, since no state refers to it.
void ProjectileManager::ReturnOutOfReach()
{
    if (!NetCodeManager::IsInstantiated())
        return;
    const NetCodeBase& service = *NetCodeManager::GetService();
    const int32_t frame = service.m_currentFrame;

    // A name that was dropped earlier in this step still stands in the last snapshot, hence the extra frame.
    const int32_t oldestInReach = frame - service.MaxPrediction - 1;
    const auto returnIfOutOfReach = [&](auto& kept, const SkillImpactInfo* volume, int32_t lastActiveFrame) {
        if (IsNamedByAnActor(&kept, volume)) {
            kept.lastNamedFrame = std::max(kept.lastNamedFrame, frame);
            return false;
        }

        // A practice never goes back, and its frames start over where a round would end.
        if (service.IsPlayerRole() && std::max(kept.lastNamedFrame, lastActiveFrame) >= oldestInReach)
            return false;
        kept.ReturnToPool();
        return true;
    };
    std::erase_if(m_projectilesStore, [&](Projectile* spent) {
        return !spent || returnIfOutOfReach(*spent, spent->impactInfo(), spent->DeactiveFrame());
    });
    std::erase_if(m_additionImpacts, [&](SkillAdditionImpact* followUp) {
        return !followUp || returnIfOutOfReach(*followUp, followUp->m_skillImpactInfo, followUp->attachFrame);
    });
}

void ProjectileManager::CreateMemento(SyncSimulation::CommonGameState& snapshot)
{
    snapshot.activeProjectileID.clear();
    for (Projectile* projectile : m_projectiles) {
        if (!projectile || !projectile->IsFired())
            continue;
        snapshot.activeProjectileID.push_back(projectile->ID());
        projectile->Serialize();
    }
    snapshot.projectileIDIssuance = ProjectileIDIssuance;
}

// The netcode has made the restored frame the current one.
void ProjectileManager::RemovePredictionProjectile()
{
    const int32_t frame = SyncClock::current->m_currentFrame;
    m_walked.assign(m_projectiles.rbegin(), m_projectiles.rend());
    for (Projectile* projectile : m_walked) {
        if (!projectile || projectile->fireFrame <= frame)
            continue;
        projectile->RemoveProjectileIgnoreDestroyEffect();
        projectile->SetID(-1);
    }
    ReturnKeptAfter(frame);
}

void ProjectileManager::SetMemento(const SyncSimulation::CommonGameState& snapshot)
{
    ReturnKeptAfter(SyncClock::current->m_currentFrame);
    for (const int32_t id : snapshot.activeProjectileID) {
        if (Projectile* stored = FindProjectileByID(m_projectilesStore, id)) {
            UnlistProjectile(m_projectilesStore, stored);
            m_projectiles.push_back(stored);
        }
        if (Projectile* projectile = GetProjectile(id)) {
            projectile->object->SetActive(true);
            projectile->DeSerialize();
        }
    }
    SortProjectile();
    for (SkillAdditionImpact* followUp : m_additionImpacts)
        followUp->FollowOwnerState();
}

// --- Nothing calls these yet ---

int32_t ProjectileManager::GetHash(const Projectile& projectile)
{
    const uint64_t ownerID = projectile.Owner() ? projectile.Owner()->entityID() : 0;
    const uint32_t skill = projectile.GetSkill() ? projectile.GetSkill()->tableIndex() : 0;
    const uint32_t effect = projectile.impactInfo() ? projectile.impactInfo()->m_effectIndex : 0;
    const auto owner = static_cast<uint32_t>(ownerID ^ ownerID >> 32);
    return static_cast<int32_t>(((17 * 23 + owner) * 23 + skill) * 23 + effect);
}

int32_t ProjectileManager::GetID(const Projectile& projectile, int32_t sequence)
{
    return static_cast<int32_t>(static_cast<uint32_t>(GetHash(projectile)) * static_cast<uint32_t>(sequence) * 23);
}
