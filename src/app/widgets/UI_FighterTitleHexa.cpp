#include "app/widgets/UI_FighterTitleHexa.h"

#include "app/services/GameDefine.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

REGISTER(UI_FighterTitleHexa);

void UI_FighterTitleHexa::OnDisabled()
{
    if (Animator* animator = object->FindBelow<Animator>(Which::All))
        animator->mode = Animator::Mode::Frame;
}

void UI_FighterTitleHexa::OnFrame()
{
    if (!Owner || !GameDefine::gameCamera)
        return;
    const Transform& camera = *GameDefine::gameCamera->transform;
    const float distance = Length(Owner->transform->Position() - camera.Position()) + 1;
    transform->SetPosition(camera.Position() + camera.Forward() * distance);
    transform->LookAt(camera.Position(), camera.Up());
}

// --- Nothing calls these yet ---

void UI_FighterTitleHexa::StartAnimation()
{
    if (Animator* animator = object->FindBelow<Animator>(Which::All))
        animator->mode = Animator::Mode::Unscaled;
}
