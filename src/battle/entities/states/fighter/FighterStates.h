#pragma once
// All states of a fighter. Change between them through CharacterFSMSelector.
#include "battle/entities/states/fighter/DamagedStates.h"
#include "battle/entities/states/fighter/EvasionStates.h"
#include "battle/entities/states/fighter/RoundStates.h"
#include "battle/entities/states/fighter/SkillState.h"
#include "battle/entities/states/fighter/StandingStates.h"
