/*
 * Collects the impacts and projectiles of a set of skills and writes them as separated text. The
 * constructor gathers one entry per skill and records the largest count of each repeated group.
 * The header and the lines both take their column counts from these maxima, so a change to the
 * fields of one must be made in the other, in the same order.
 */
#include "unused/battle/SkillToolInfoData.h"

#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/skillfx/projectile/SkillEffectFireProjectile.h"
#include "battle/skillfx/projectile/SkillEffectPeriodicImpact.h"
#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"

#include <ostream>

// The separator follows each value, the last one too, so a line ends with a separator before its
// newline.
template <class... Values>
static void WriteToolFields(std::ostream& out, const Values&... values)
{
    ((out << fmt::format("{}", values) << SkillToolInfoData::m_separator), ...);
}

// An empty string writes just the separator, which keeps later columns in place.
static void WriteEmptyToolFields(std::ostream& out, size_t count)
{
    for (size_t i = 0; i < count; ++i)
        WriteToolFields(out, "");
}

// Writes the titles `count` times, each as "Prefix_0 title", "Prefix_1 title" and so on.
static void WriteNumberedTitles(std::ostream& out, std::string_view prefix, size_t count,
                                std::initializer_list<std::string_view> titles)
{
    for (size_t i = 0; i < count; ++i)
        for (std::string_view title : titles)
            WriteToolFields(out, fmt::format("{}_{} {}", prefix, i, title));
}

// Each kind of effect keeps its speed in a field of its own, so the type is tested at run time.
// Another kind, or a null effect, gives 0.
static float ProjectileSpeedOf(const SkillEffectProjectile* effect)
{
    if (const auto* fired = dynamic_cast<const SkillEffectFireProjectile*>(effect))
        return fired->m_projectileSpeed;
    const auto* thrown = dynamic_cast<const SkillEffectThrowProjectile*>(effect);
    return thrown ? thrown->m_speed : 0;
}

SkillToolInfoData::SkillToolInfoData(std::span<const Ref<Skill>> skills)
{
    for (Skill* skill : skills) {
        if (!skill)
            continue;
        // The reference holds only until the next emplace_back, which may move the entries, so it
        // is not kept beyond this pass.
        InfoData& info = m_infos.emplace_back();
        info.m_skill = skill;
        info.m_impacts = skill->SkillInfoWriterInit<SkillImpactInfo>();
        info.m_effectProjectiles = skill->SkillInfoWriterInit<SkillEffectProjectile>();
        if (!info.m_effectProjectiles.empty())
            info.m_projectile = info.m_effectProjectiles.front()->GetProjectile();
        if (info.m_projectile)
            info.m_periodicImpacts = info.m_projectile->object->FindAllBelow<SkillEffectPeriodicImpact>(Which::All);

        // Skills with 1 and 3 impacts give a maximum of 3, hence six impact columns in every line.
        m_maxImpacts = std::max(m_maxImpacts, info.m_impacts.size());
        m_maxProjectiles = std::max(m_maxProjectiles, info.m_effectProjectiles.size());
        m_maxPeriodicImpacts = std::max(m_maxPeriodicImpacts, info.m_periodicImpacts.size());
    }
}

void SkillToolInfoData::GetHeaderText(std::ostream& out) const
{
    // These nine titles match the first nine fields of WriteLine.
    WriteToolFields(out, "테이블인덱스스트링", "스킬명", "이동 가능 프레임", "가드 캔슬 프레임", "시작 프레임",
                    "끝 프레임", "연계 시작 프레임", "선입력 시작 프레임", "선입력 끝 프레임");
    WriteNumberedTitles(out, "Impact", m_maxImpacts, {"시작프레임", "데미지분할비율"});
    WriteNumberedTitles(out, "FireProjectile", m_maxProjectiles, {"발사체 속도"});
    // The count is fixed at 1, as an entry keeps one projectile at most. The columns appear even
    // if no skill has one.
    WriteNumberedTitles(out, "Projectile", 1,
                        {"FlyingDistance", "TimeToExplosion", "DurationTime", "DestroyProjectile"});
    WriteNumberedTitles(out, "PeriodicImpact", m_maxPeriodicImpacts,
                        {"DurationTime", "IntervalTime", "IsWorking", "RepeatCount", "DamageRatio"});
    out << '\n';
}

void SkillToolInfoData::GetToolInfoData(std::ostream& out) const
{
    for (const InfoData& info : m_infos)
        WriteLine(out, info);
}

void SkillToolInfoData::WriteLine(std::ostream& out, const InfoData& info) const
{
    const Skill* skill = info.m_skill;
    // An entry whose skill reference is null by now gets no line.
    if (!skill)
        return;
    // Only the first action is written. A skill without actions shows the values of a default one.
    const Skill::Action action = skill->m_skillActions.empty() ? Skill::Action{} : skill->m_skillActions.front();
    WriteToolFields(out, skill->m_tableIndexString, skill->object->name, skill->m_extraAnimFrame,
                    skill->m_guardCancelFrame, action.m_startFrame, action.m_endFrame, action.m_linkedStartFrame,
                    action.m_preInputStartFrame, action.m_preInputEndFrame);

    for (const Ref<SkillImpactInfo>& impact : info.m_impacts)
        WriteToolFields(out, impact->m_fStartFrame, impact->m_damageRatio);
    // Two fields for each missing impact: with a maximum of 3, a skill with 1 gets four empty
    // fields.
    WriteEmptyToolFields(out, 2 * (m_maxImpacts - info.m_impacts.size()));

    for (const SkillEffectProjectile* effect : info.m_effectProjectiles)
        WriteToolFields(out, ProjectileSpeedOf(effect));
    WriteEmptyToolFields(out, m_maxProjectiles - info.m_effectProjectiles.size());

    // Both branches must write four fields, or the periodic columns would shift.
    if (const Projectile* shot = info.m_projectile)
        WriteToolFields(out, shot->m_flyingDistance, shot->m_timeToExplosion, shot->m_durationTime,
                        shot->m_destroyProjectile ? shot->m_destroyProjectile->object->name : "");
    else
        WriteEmptyToolFields(out, 4);

    for (const Ref<SkillEffectPeriodicImpact>& impact : info.m_periodicImpacts)
        WriteToolFields(out, impact->m_fDurationTime, impact->m_fIntervalTime, impact->m_isWorking ? 1 : 0,
                        impact->m_nRepeatCount, impact->m_damageRatio);
    // Five fields for each missing periodic impact. The maximum is never below this entry's count,
    // so the unsigned subtraction cannot wrap.
    WriteEmptyToolFields(out, 5 * (m_maxPeriodicImpacts - info.m_periodicImpacts.size()));
    out << '\n';
}
