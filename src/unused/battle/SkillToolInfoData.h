#pragma once
#include "battle/Fwd.h"
#include "engine/base/Object.h"

#include <iosfwd>
#include <span>
#include <vector>

// A table for the skills' authors, with one line for each skill: its frames, its hit volumes and its projectiles.
// Every line has as many fields as the header: a skill with fewer hits or shots than another gets empty ones.
class SkillToolInfoData {
public:
    // Follows every field.
    static constexpr std::string_view m_separator = ",";

    explicit SkillToolInfoData(std::span<const Ref<Skill>> skills);

    void GetHeaderText(std::ostream& out) const;
    void GetToolInfoData(std::ostream& out) const;

private:
    struct InfoData {
        Ref<Skill> m_skill;
        std::vector<Ref<SkillImpactInfo>> m_impacts;
        std::vector<Ref<SkillEffectProjectile>> m_effectProjectiles;

        // The projectile of the first of those effects, and its periodic hit volumes.
        Ref<Projectile> m_projectile;
        std::vector<Ref<SkillEffectPeriodicImpact>> m_periodicImpacts;
    };

    void WriteLine(std::ostream& out, const InfoData& info) const;

    std::vector<InfoData> m_infos;

    // The most that any of the skills has of each.
    size_t m_maxImpacts = 0;
    size_t m_maxProjectiles = 0;
    size_t m_maxPeriodicImpacts = 0;
};
