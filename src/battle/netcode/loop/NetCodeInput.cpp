#include "battle/netcode/loop/NetCodeInput.h"

#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/input/InputController.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "data/model/fighters/CharacterCard.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>

void NetCodeInput::Reset()
{
    m_inputFrame = netCode->delayBufferSize + 1;
}

bool NetCodeInput::SampleMyInput()
{
    // A frame that runs for the second time, because a knock-out was taken back, has had its input already.
    const int32_t lastDueFrame = std::min(netCode->m_currentFrame + netCode->delayBufferSize, netCode->maxSyncFrame);
    if (netCode->IsSimulation || m_inputFrame > lastDueFrame)
        return false;

    // Nobody acts in a round's first frame: the other client relies on it.
    SyncSimulation::InputData& sample = netCode->CurrentInputData;
    sample.Init();
    Character* mine = netCode->m_myActiveCharacter;
    if (mine && mine->inputController && m_inputFrame > 1) {
        sample.joystickDir = mine->inputController->GetJoystickDir();
        mine->inputController->OnFrame();
    }
    sample.syncFrame = m_inputFrame++;
    netCode->MyInputs().Set(sample);
    return true;
}

void NetCodeInput::DeliverFrame()
{
    const auto deliver = [this](Character* fighter, const SyncSimulation::SideInputs& inputs) {
        if (fighter && fighter->inputController)
            fighter->inputController->SetIKSData(inputs.At(netCode->m_currentFrame));
    };
    deliver(netCode->m_myActiveCharacter, netCode->MyInputs());
    deliver(netCode->m_otherActiveCharacter, netCode->OtherInputs());
}

void NetCodeInput::DeliverFrameAndFinish()
{
    if (netCode->m_currentFrame < 1)
        return;
    if (netCode->m_currentFrame <= netCode->maxSyncFrame)
        DeliverFrame();
    netCode->CurrentInputData.Init();
}

static bool IsInAutoGuardRange(const Character& fighter, const Component& threat)
{
    const float distance = std::abs(fighter.position().x - threat.transform->Position().x);
    return FloatCompare::LessOrEqualTo(distance, NetCodeInput::AUTO_GUARD_MIN_DISTANCE);
}

// Left is the way towards +x, so this holds while the fighter backs away from its target.
static bool IsStickSetForAutoGuard(const Character& fighter, const Character& target)
{
    const Movement_Direction pushed = fighter.inputController->GetMovementDir();
    if (pushed != Movement_Direction::Left && pushed != Movement_Direction::Right)
        return false;
    const float sign = pushed == Movement_Direction::Left ? -1 : 1;
    return FloatCompare::GreaterThan((target.position().x - fighter.position().x) * sign, 0);
}

bool NetCodeInput::IsAutoGuard(Character* character)
{
    if (!character || !character->CharacterData() || !character->CharacterData()->UseAutoGuard)
        return false;
    const auto* target = dynamic_cast<const Character*>(character->LookAlwaysTarget());
    if (!target || !character->inputController || !IsStickSetForAutoGuard(*character, *target))
        return false;
    if (IsInAutoGuardRange(*character, *target) && target->IsAttacking()) {
        const Skill* skill = target->currentSkill();
        return !skill || skill->activeSkillType() != ActiveSkillType::MaxModeSkill;
    }
    return std::ranges::any_of(ProjectileManager::Instance()->projectiles(), [&](const Projectile* projectile) {
        const Actor* owner = projectile ? projectile->Owner() : nullptr;
        return owner && owner->entityID() != character->entityID() && IsInAutoGuardRange(*character, *projectile);
    });
}
