#include "battle/ui/hud/readouts/UIUnit_ActorStatDisplay.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/fighters.h"
#include "core/scene/EngineExts.h"
#include "core/text/Format.h"
#include "data/model/fighters/BattleStats.h"
#include "engine/scene/World.h"

REGISTER(UIUnit_ActorStatDisplay);

// --- Nothing calls these yet ---

void UIUnit_ActorStatDisplay::ActiveByFindScene(bool active)
{
    EngineExts::SafeSetActive(World::Find<UIUnit_ActorStatDisplay>(Which::All), active);
}

void UIUnit_ActorStatDisplay::SetMainText(const Character& actor)
{
    m_txtMain->text = fmt::format("{} (Tier: {})", actor.ActorName(), NameOf(actor.MasteryApplyGrade()));
}

void UIUnit_ActorStatDisplay::SetStatText(const Character& actor)
{
    constexpr std::pair<const char*, BattleStat> lines[] = {
        {"공격력: ", BattleStat::Attack},
        {"방어력: ", BattleStat::Defence},
        {"체력: ", BattleStat::MaxHP},
        {"치명타확률: ", BattleStat::CriRate},
        {"치명타피해량: ", BattleStat::CriDmgRate},
        {"가드관통력: ", BattleStat::GuardPenV},
        {"가드방어도: ", BattleStat::GuardDefV},
    };
    m_txtStat->text.clear();
    if (!actor.Stats())
        return;
    for (const auto& [label, stat] : lines)
        m_txtStat->text += label + actor.Stats()->GetString(stat) + " \n";
}

void UIUnit_ActorStatDisplay::SetSkillRatioText(const Character& actor)
{
    constexpr std::pair<const char*, SkillSlotType> lines[] = {
        {"Active 1: ", SkillSlotType::ActiveSkill_1}, {"Active 2: ", SkillSlotType::ActiveSkill_2},
        {"Active 3: ", SkillSlotType::ActiveSkill_3}, {"Finish: ", SkillSlotType::FinishSKill},
        {"Ultimate: ", SkillSlotType::UltimateSkill},
    };
    m_txtSkillStat->text = "Combo: " + GetComboRatioText(actor) + "% \n";
    for (const auto& [label, slot] : lines)
        m_txtSkillStat->text += label + GetSkillRatioText(actor, slot) + "% \n";
}

std::string UIUnit_ActorStatDisplay::GetComboRatioText(const Character& actor)
{
    const Skill* skill = actor.battle ? actor.battle->GetComboSkill() : nullptr;
    return skill ? core::FormatInvariant("{0:F2}", float(skill->DamageRatio()) * 100) : "0";
}

std::string UIUnit_ActorStatDisplay::GetSkillRatioText(const Character& actor, SkillSlotType slotType)
{
    const Skill* skill = actor.battle ? actor.battle->GetSkillBySlotType(slotType) : nullptr;
    if (skill && skill->IsRootChargingSkill())
        skill = actor.battle->GetChargingSkill(skill, ChargingSkillType::End1);
    if (!skill)
        return "0";
    Fixed64 ratio = skill->DamageRatio();
    for (const Skill* followUp : {skill->m_linkedSkill, skill->m_derivedSkill01})
        if (followUp)
            ratio += followUp->DamageRatio();
    return core::FormatInvariant("{0:F2}", float(ratio) * 100);
}
