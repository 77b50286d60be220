// The parts of the match models that read or write the battle's fighters, teams and skills.
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/InGameFighterData.h"
#include "data/model/match/Multi_DuelModeModel.h"

void Multi_DuelModeModel::ApplyMasteryData(Character& fighter) const
{
    if (!fighter.CharacterData())
        return;
    if (const std::optional<AccountTierGrade> grade = ApplyMasteryLevels(*fighter.CharacterData()))
        fighter.InitializeMastery(*grade);
}

void Multi_DuelModeModel::ApplyJewelData(Character& fighter) const
{
    if (!fighter.CharacterData())
        return;
    if (std::shared_ptr<JewelIngameData> jewels = MakeJewelData(*fighter.CharacterData()))
        fighter.m_jewelIngameData = std::move(jewels);
}

std::shared_ptr<InGameFighterData> InGameFighterData::Create(Character& character)
{
    // The lists have room for a long round, so that a hit doesn't allocate.
    constexpr size_t HitsOfALongRound = 256;
    auto record = std::make_shared<InGameFighterData>();
    record->m_comboCountList.reserve(HitsOfALongRound);
    record->m_useSkillIndexList.reserve(HitsOfALongRound);
    record->m_useSkillKindList.reserve(HitsOfALongRound);
    record->m_useActionList.reserve(HitsOfALongRound);
    if (const CharacterData::Character* card = character.CharacterData()) {
        record->Index = card->CharacterCardIndex();
        record->AccountID = card->OwnerAccountID;
    }
    character.InGameData = record;
    return record;
}

static bool IsRecordedSkill(const Skill* skill)
{
    if (!skill || skill->state() == Ombrine_AnimationState::Float_Bounce)
        return false;
    return skill->IsCombo() || skill->activeSkillType() != ActiveSkillType::Linked;
}

// A charge stage, a counter or a second blow counts for the skill that was cast.
void InGameFighterData::SetHitedSkill(const Skill* skill)
{
    const Skill* cast = skill ? skill->RootSkill() : nullptr;
    if (IsRecordedSkill(cast))
        LastHitSkillIndex = cast->tableIndex();
}

void InGameFighterData::AddSkillData(const Skill* skill)
{
    if (IsRecordedSkill(skill))
        AddSkillUse(skill->tableIndex(), skill->SkillKindType(), skill->AchievementActionType());
}
