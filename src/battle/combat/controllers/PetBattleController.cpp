#include "battle/combat/controllers/PetBattleController.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/skillfx/actor/HideEffects.h"
#include "battle/skillfx/linked/SkillEffectLinkedSkill.h"
#include "battle/skillfx/projectile/SkillEffectProjectile.h"
#include "battle/skillfx/render/SkillEffectVisual.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/base/Assert.h"

// A pet lives outside the simulation, so nothing of it may hit or fly, take the others out of the fight, or place them
// for a shot of the camera. The plain link stays: it chains the pet's skills.
static void RemoveFightingEffects(Skill& skill)
{
    for (SkillEffectBase* effect : std::vector(skill.CastingEffects())) {
        const bool hits = dynamic_cast<SkillImpactInfo*>(effect) && typeid(*effect) != typeid(SkillEffectLinkedSkill);
        const bool ordersOthers =
            dynamic_cast<SkillEffectOtherActorHide*>(effect) || dynamic_cast<SkillEffectVisual*>(effect);
        if (hits || ordersOthers || dynamic_cast<SkillEffectProjectile*>(effect))
            skill.RemoveEffect(effect);
    }
}

void PetBattleController::Initialize(Actor* owner)
{
    m_owner = owner;
    SetSkillGrade(dynamic_cast<Character*>(owner));
    LoseDuelMode = false;
    WinDuelMode = false;
    ResetReservesAction();
}

Pet* PetBattleController::pet()
{
    return dynamic_cast<Pet*>(owner());
}

void PetBattleController::InitializeSkills()
{
    ASSERT(m_owner, "call Initialize before the skills are set up");
    const CharacterData::Character* card = m_owner->CharacterData();
    const auto* master = pet() ? dynamic_cast<Character*>(pet()->Owner()) : nullptr;
    const SkillDataLookup common = [&](std::string_view key) {
        return TableData::SkillTable::FindByStringWithYear(key, card->YearIndex());
    };
    const SkillDataLookup masters = [&](std::string_view key) {
        return master ? master->GetSkillData(key, -1) : nullptr;
    };

    for (Skill* skill : m_skills)
        InitializeSkill(skill, card && UsesCommonSkillTable(skill->state()) ? common : masters, skill->state());
    OptimizeSkills();
}

void PetBattleController::InitializeSkill(Skill* skill, const SkillDataLookup& lookUp, AnimationState state)
{
    BindSkill(skill, lookUp, state);
    RemoveFightingEffects(*skill);
    skill->usingRagePoint = [](Fixed64) {};
    skill->checkRagePoint = [](Fixed64) { return true; };
    if (skill->m_linkedSkill && !skill->m_linkedSkill->IsInitialized())
        InitializeSkill(skill->m_linkedSkill, lookUp, skill->state());
}
