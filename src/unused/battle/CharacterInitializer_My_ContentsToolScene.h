#pragma once
#include "battle/entities/base/CharacterInitializer.h"

// The fighter of the authoring scene, steered by fixed keys.
class CharacterInitializer_My_ContentsToolScene : public CharacterInitializer_My {
public:
    void SetStat(BaseEntity* entity) override;
    void SetInputController(BaseEntity* entity) override;
};
