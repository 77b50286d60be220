#include "modes/team/UIUnit_WinnerInfo.h"

#include "app/scenes/SceneManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/ui/RectTransform.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"

REGISTER(UIUnit_WinnerInfo);

// Returns nothing outside of a duel, and while the winner or one of the two active fighters is missing.
static std::optional<bool> IsWinnerOnTheRight()
{
    const auto* duel = dynamic_cast<const Scene_Multi_Duel*>(SceneManager::currentScene());
    if (!duel || !duel->Controller())
        return std::nullopt;
    const Character* winner = duel->Controller()->model->WinCharacter;
    const Character* mine = NetCodeManager::GetService()->m_myActiveCharacter;
    const Character* other = NetCodeManager::GetService()->m_otherActiveCharacter;
    if (!winner || !mine || !other)
        return std::nullopt;

    // On the screen x grows to the left.
    const float lead = mine->transform->Position().x - other->transform->Position().x;
    return mine->entityID() == winner->entityID() ? lead < 0 : lead > 0;
}

Routine UIUnit_WinnerInfo::CenterToTarget()
{
    constexpr float margin = 360;
    co_await EndOfFrame();
    const std::optional<bool> isRight = IsWinnerOnTheRight();
    const Ref<RectTransform> area = transform->Parent() ? transform->Parent()->object->Get<RectTransform>() : nullptr;
    if (!isRight || !area)
        co_return;

    const float width = area->LaidOutSize().x;
    const float leftEdge = -width * area->pivot.x;
    targetPosition = *isRight ? leftEdge + width - margin : leftEdge + margin;
    for (float current = 0; FloatCompare::NotEqual(current, targetPosition);) {
        co_await EndOfFrame();
        current += (targetPosition - current) * std::clamp(2 * Time::deltaTime(), 0.0f, 1.0f);
        transform->SetLocalPosition({current, 0, 0});
    }
}
