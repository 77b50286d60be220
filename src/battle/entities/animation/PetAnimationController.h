#pragma once
#include "battle/entities/animation/ActorAnimationController.h"
#include "core/text/StringDefine.h"

class PetAnimationController : public ActorAnimationController {
public:
    void Initialize() override;

    Pet* m_pet() const;

    void Speed(float speed) { SetFloat(StringDefine::Speed, speed); }

    FIELDS_OF(PetAnimationController, ActorAnimationController)
};
