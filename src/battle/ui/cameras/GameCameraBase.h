#pragma once
#include "battle/entities/base/BaseEntity.h"

// The base of the battle's camera rigs.
class GameCameraBase : public BaseEntity {
public:
    void Initialize(int32_t uid) override;
};
