#include "battle/ui/cameras/GameCameraBase.h"

#include "core/diagnostics/NotBuilt.h"

void GameCameraBase::Initialize(int32_t)
{
    return NotBuilt("GameCameraBase::Initialize");
}
