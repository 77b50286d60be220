#pragma once
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"

// Makes a fighter with a card and 1000 hit points, but without body, skills or states. Its object stays switched off,
// so no manager knows it.
inline Character* MakeBareFighter()
{
    SceneObject* object = SceneObject::Create("Fighter");
    object->SetActive(false);
    Character* fighter = object->Add<Character>();
    auto card = std::make_shared<CharacterData::Character>();
    card->Stats.SetBase(BattleStat::MaxHPV, 1000);
    fighter->SetCharacterData(card);
    fighter->m_guid = {EntityType::Character, fighter->InstanceId()};
    fighter->AbilityManager = std::make_unique<AbilityManager>();
    fighter->ResetLimitMinimumHp();
    fighter->SyncHP(1000);
    return fighter;
}
