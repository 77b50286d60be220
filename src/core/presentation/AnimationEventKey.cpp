#include "core/presentation/AnimationEventKey.h"

#include "engine/Renderer.h"

REGISTER(AnimationEventKey);

void AnimationEventKey::OnPlayEffect()
{
    if (particle)
        particle->Play();
}
