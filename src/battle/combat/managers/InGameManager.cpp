#include "battle/combat/managers/InGameManager.h"

#include "engine/base/Reset.h"

static const bool s_resetsBattleMode = OnReset([] { InGameManager::ModeType = ModeType::None; });
