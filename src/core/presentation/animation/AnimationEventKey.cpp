#include "core/presentation/animation/AnimationEventKey.h"

#include "engine/graphics/Renderer.h"

REGISTER(AnimationEventKey);

void AnimationEventKey::OnPlayEffect()
{
    if (particle)
        particle->Play();
}
