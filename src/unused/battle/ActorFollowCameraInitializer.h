#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/IEntityInitializer.h"

// The camera that follows an actor needs no assembling.
class ActorFollowCameraInitializer : public IEntityInitializer {};
