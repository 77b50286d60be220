#pragma once
// The state of a fight as numbers that two runs, or two machines, can compare.
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/netcode/snapshots/GameState.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "core/time/SyncClock.h"
#include "engine/scene/Transform.h"

#include <bit>
#include <cstring>

#include <fmt/format.h>

namespace bots {
// Names an object in a way that doesn't depend on addresses or on the order in which objects were made.
inline std::string StableName(Object* object)
{
    if (auto* asset = dynamic_cast<Asset*>(object))
        return "@" + asset->name;

    // Each client numbers its own team first.
    if (auto* team = dynamic_cast<Team*>(object))
        return "team of " + StableName(team->activeCharacter());
    if (auto* entity = dynamic_cast<BaseEntity*>(object))
        return fmt::format("entity {}", entity->entityID());
    if (auto* projectile = dynamic_cast<Projectile*>(object))
        return fmt::format("projectile {}", projectile->ID());
    if (auto* effect = dynamic_cast<SkillEffectBase*>(object))
        if (Skill* skill = effect->GetSkill(); skill && skill->FindEffectIndex(effect) >= 0)
            return fmt::format("{} effect {}", StableName(skill), skill->FindEffectIndex(effect));
    if (auto* component = dynamic_cast<Component*>(object))
        return fmt::format("{} {}", StableName(component->object), ClassInfo::Of(*component).name);
    auto* node = dynamic_cast<SceneObject*>(object);
    if (!node)
        return "nothing";
    for (Component* component : node->Components())
        if (dynamic_cast<BaseEntity*>(component) || dynamic_cast<Projectile*>(component))
            return StableName(component);
    const Transform* parent = node->transform->Parent();
    return parent ? StableName(parent->object) + "/" + node->name : node->name;
}

// Everything that a rollback restores. Numbers count by their bits, and references by their StableName.
class FightState {
public:
    FightState() = default;

    // `snapshot` must be that of the present frame: the objects that keep their own history are read as they are now.
    FightState(const SyncSimulation::GameState& snapshot, const Character& left, const Character& right)
    {
        // Player 1 is the local fighter. The order of the sides is the same on both clients.
        const bool isLeftLocal = &left == InGameManager::Instance()->currentControlCharacter();
        AddValue("frame", -1, 0, &snapshot.saveFrame, *TypeOf<int32_t>());
        AddValue("common", -1, 0, &snapshot.common, *TypeOf<SyncSimulation::CommonGameState>());
        AddFighter("left", left, isLeftLocal ? snapshot.Player1 : snapshot.Player2);
        AddFighter("right", right, isLeftLocal ? snapshot.Player2 : snapshot.Player1);
        for (Projectile* projectile : ProjectileManager::Instance()->projectiles())
            if (projectile)
                AddProjectile(*projectile);
    }

    // This is 64-bit FNV-1a over whole values.
    uint64_t Hash() const
    {
        uint64_t hash = HashStart;
        for (const Entry& entry : m_entries)
            if (entry.kind != Kind::Struct)
                hash = Mix(hash, entry.bits);
        return hash;
    }

    // Describes the first value in which two states part, or returns an empty text.
    friend std::string Difference(const FightState& a, const FightState& b)
    {
        for (size_t i = 0; i < std::min(a.m_entries.size(), b.m_entries.size()); ++i) {
            const Entry& mine = a.m_entries[i];
            const Entry& theirs = b.m_entries[i];
            if (mine.name != theirs.name)
                return fmt::format("{} stands in the place of {}", a.PathOf(i), b.PathOf(i));
            if (mine.bits != theirs.bits)
                return fmt::format("{}: {} != {}", a.PathOf(i), a.TextOf(mine), b.TextOf(theirs));
        }
        return a.m_entries.size() == b.m_entries.size() ? "" : "one state has more objects";
    }

    // Returns a line "path<tab>value" for each value that has changed since then. When parts have come or gone, all
    // values follow a line "all".
    std::string ChangesSince(const FightState& before) const
    {
        const bool hasSameParts = HasSameParts(before);
        std::string lines = hasSameParts ? "" : "all\n";
        for (size_t i = 0; i < m_entries.size(); ++i)
            if (m_entries[i].kind != Kind::Struct && (!hasSameParts || m_entries[i].bits != before.m_entries[i].bits))
                lines += fmt::format("{}\t{}\n", PathOf(i), TextOf(m_entries[i]));
        return lines;
    }

private:
    using Kind = TypeInfo::Kind;

    static constexpr uint64_t HashStart = 14695981039346656037u;

    // The only member of a Fixed64. Its number is shown in place of its bits.
    static constexpr std::string_view FixedPointBits = "m_rawValue";

    // One node of the tree of values. Its children follow it, one level deeper.
    struct Entry {
        std::string_view name;
        int32_t index = -1;
        int32_t depth = 0;
        Kind kind = Kind::Struct;
        uint64_t bits = 0;

        // The place of the entry's text in m_texts, or -1.
        int32_t text = -1;
    };

    // Rotating lets a difference in the high bits reach the low ones.
    static uint64_t Mix(uint64_t hash, uint64_t value) { return (std::rotl(hash, 29) ^ value) * 1099511628211u; }

    // The effects of other skills keep what their last cast left, which no rule reads and no rollback restores.
    static bool IsUnderWay(const Skill& skill)
    {
        return skill.isCasting() || skill.CancelFrame() == SyncClock::current->m_currentFrame;
    }

    void AddFighter(std::string_view side, const Character& fighter, const SyncSimulation::ActorGameState& state)
    {
        AddValue(side, -1, 0, &state, *TypeOf<SyncSimulation::ActorGameState>());
        for (const Skill* skill : fighter.battle->skillList())
            if (skill && IsUnderWay(*skill))
                AddEffects(skill->m_serializeEffects);
        if (fighter.animEffectController) {
            for (AnimationEffect* effect : fighter.animEffectController->AnimationEffects()) {
                AddOwner(StableName(effect), *effect);
                AddEffects(effect->Effects());
            }
        }
        if (fighter.AbilityManager)
            for (const auto& ability : fighter.AbilityManager->abilities())
                AddOwner(fmt::format("{} ability {}", side, ability->ID), *ability);
        if (const SkillAdditionImpact* followUp = fighter.SkillAdditionImpactEffect()) {
            AddOwner(fmt::format("{} follow-up", side), *followUp);
            AddEffects(followUp->object->FindAllBelow<SkillEffectBase>(Which::All));
        }
    }

    void AddProjectile(Projectile& projectile)
    {
        AddOwner(StableName(&projectile), projectile);
        if (projectile.movement())
            AddOwner(StableName(projectile.movement()), *projectile.movement());
        if (SkillImpactInfo* impact = projectile.impactInfo())
            AddOwner(StableName(impact), *impact);
    }

    void AddEffects(const std::vector<Ref<SkillEffectBase>>& effects)
    {
        for (SkillEffectBase* effect : effects)
            if (effect && !dynamic_cast<IMementoExeclude*>(effect))
                AddOwner(StableName(effect), *effect);
    }

    void AddOwner(std::string name, const StateOwner& owner)
    {
        m_entries.push_back({.text = KeepText(std::move(name))});
        owner.ForEachState([this](const void* state, const TypeInfo& type) { AddValue({}, -1, 1, state, type); });
    }

    void AddValue(std::string_view name, int32_t index, int32_t depth, const void* value, const TypeInfo& type)
    {
        // A rollback doesn't take back the counter of callback ids, and no rule depends on an id's value.
        if (name == "callBackID")
            return;
        Entry& entry = m_entries.emplace_back(Entry{name, index, depth, type.kind});
        switch (type.kind) {
        case Kind::Struct:
            for (const Field& field : type.fields())
                AddValue(field.name, -1, depth + 1, static_cast<const char*>(value) + field.offset, *field.type);
            return;
        case Kind::List:
        case Kind::Optional:
            entry.bits = type.count(value);
            for (int32_t i = 0; i < static_cast<int32_t>(type.count(value)); ++i)
                AddValue({}, i, depth + 1, type.at(const_cast<void*>(value), i), *type.element());
            return;
        case Kind::Ref:
        case Kind::Child:
            if (Object* target = type.target(value))
                SetText(entry, StableName(target));
            return;
        case Kind::String: return SetText(entry, *static_cast<const std::string*>(value));
        case Kind::Text: return SetText(entry, type.print(value));
        default: std::memcpy(&entry.bits, value, type.size);
        }
    }

    void SetText(Entry& entry, std::string text)
    {
        entry.bits = HashStart;
        for (unsigned char letter : text)
            entry.bits = Mix(entry.bits, letter);
        entry.text = KeepText(std::move(text));
    }

    int32_t KeepText(std::string text)
    {
        m_texts.push_back(std::move(text));
        return static_cast<int32_t>(m_texts.size()) - 1;
    }

    // Tells whether both states list the same values, whatever these are.
    bool HasSameParts(const FightState& other) const
    {
        const auto isSamePart = [&](const Entry& mine, const Entry& theirs) {
            return mine.name == theirs.name && mine.index == theirs.index && mine.depth == theirs.depth &&
                   (mine.kind != Kind::Struct || mine.text < 0 || m_texts[mine.text] == other.m_texts[theirs.text]);
        };
        return std::ranges::equal(m_entries, other.m_entries, isSamePart);
    }

    std::string PathOf(size_t position) const
    {
        std::string path;
        for (int32_t depth = m_entries[position].depth; depth >= 0; --depth) {
            while (m_entries[position].depth != depth)
                --position;
            const Entry& entry = m_entries[position];
            if (entry.name == FixedPointBits)
                continue;
            if (entry.index >= 0)
                path.insert(0, fmt::format("[{}]", entry.index));
            else if (!entry.name.empty())
                path.insert(0, fmt::format("{}{}", depth > 0 ? "." : "", entry.name));
            else if (entry.text >= 0)
                path.insert(0, m_texts[entry.text]);
        }
        return path;
    }

    std::string TextOf(const Entry& entry) const
    {
        if (entry.text >= 0)
            return m_texts[entry.text];
        if (entry.name == FixedPointBits)
            return Fixed64::FromRaw(static_cast<int64_t>(entry.bits)).ToString();
        switch (entry.kind) {
        case Kind::Float: return fmt::to_string(std::bit_cast<float>(static_cast<uint32_t>(entry.bits)));
        case Kind::Double: return fmt::to_string(std::bit_cast<double>(entry.bits));
        case Kind::Int32: return fmt::to_string(static_cast<int32_t>(entry.bits));
        case Kind::Ref: return "nothing";
        case Kind::List: return fmt::format("{} elements", entry.bits);
        default: return fmt::to_string(static_cast<int64_t>(entry.bits));
        }
    }

    std::vector<Entry> m_entries;
    std::vector<std::string> m_texts;
};
} // namespace bots
