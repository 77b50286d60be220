/*
 * Adds the fighter's battle parts first, then creates its catch actor.
 */
#include "unused/battle/CharacterInitializer_My_Tutorial.h"

#include "battle/entities/fighter/Character.h"

void CharacterInitializer_My_Tutorial::SetBattle(BaseEntity* entity)
{
    Actor& actor = ActorOf(entity);
    AddFighterBattle(actor);
    actor.CreateCatchActor();
}
