#pragma once
#include "battle/entities/animation/ActorAnimationController.h"
#include "core/text/StringDefine.h"

class PetAnimationController : public ActorAnimationController {
public:
    void Initialize() override;

    void Speed(float speed) { SetFloat(StringDefine::Speed, speed); }

    // Nothing calls this yet.
    Pet* m_pet() const;

    FIELDS_OF(PetAnimationController, ActorAnimationController)
};
