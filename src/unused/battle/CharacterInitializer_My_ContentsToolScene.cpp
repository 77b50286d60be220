/*
 * Gives a fighter a fixed movement speed, and an input controller that takes its commands from the
 * scene's action buttons and from an external key source.
 */
#include "unused/battle/CharacterInitializer_My_ContentsToolScene.h"

#include "battle/combat/movement/Movement.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/input/ExternalInputAdapters.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "engine/scene/World.h"
#include "unused/battle/ExternalInputContentTool.h"

void CharacterInitializer_My_ContentsToolScene::SetStat(BaseEntity* entity)
{
    // Names the default initializer directly. The speed comes after it, so 6 replaces any speed
    // set there.
    CharacterInitializer_Default::SetStat(entity);
    ActorOf(entity).movement->SetSpeed(6);
}

void CharacterInitializer_My_ContentsToolScene::SetInputController(BaseEntity* entity)
{
    auto* input = ActorOf(entity).AddInputController<InputController>();
    input->SetUIButtons(World::FindAll<UIActionButton>());
    input->SetExternalInput(std::make_unique<ExternalInputContentTool>());
}
