#include "battle/skillfx/linked/SkillLink.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "data/tables/fighters/SkillProto.h"

bool SkillLink::Follow(Actor* user, Skill* currentSkill, Skill* linkedSkill, Loop loop)
{
    bool isSameMove = false;
    if (currentSkill && linkedSkill) {
        if (user && user->currentSkill() != currentSkill)
            return false;
        isSameMove = currentSkill->RootSkill()->tableIndex() == linkedSkill->RootSkill()->tableIndex();
    }
    if (currentSkill)
        currentSkill->CancelSkill(true, isSameMove);

    if (!user || !user->battle || !linkedSkill || user->HasCondition(ActorConditions::Stun))
        return false;
    if (loop == Loop::NeedsTargetPosition && linkedSkill->m_isLoop && !linkedSkill->SkillTargetPosition())
        return false;
    user->battle->CastingSkill(linkedSkill, true);
    return true;
}

UIActionButton* SkillLink::PressedButtonOf(const SkillEffectBase& effect)
{
    Actor* owner = effect.Owner();
    if (!owner || !owner->inputController || !effect.GetSkill())
        return nullptr;
    UIActionButton* button = owner->inputController->GetPressedAction();
    return button && button->state == effect.GetSkill()->state() ? button : nullptr;
}

template <class Value>
static void TellAboutSkillButton(const SkillEffectBase& effect, TelegramMessage::UI message, Value value)
{
    // A follow-up stands on the button of the skill that it belongs to.
    const AnimationState state = effect.GetSkill() ? effect.GetSkill()->RootSkill()->state() : AnimationState::None;
    const int64_t owner = effect.Owner() ? effect.Owner()->entityID() : 0;
    MessageDispatcher::DispatchMessageToCenter(0, message, TelegramArgs(state, value, owner));
}

void SkillLink::Tell(const SkillEffectBase& effect, TelegramMessage::UI message, bool value)
{
    TellAboutSkillButton(effect, message, value);
}

void SkillLink::Tell(const SkillEffectBase& effect, TelegramMessage::UI message, float value)
{
    TellAboutSkillButton(effect, message, value);
}

// The telegram is kept with its room for a path, because a step of the fight must not allocate.
static Telegram& IconTelegram()
{
    static Telegram telegram(0, 0, TelegramMessage::UI::UIChange_SkillButtonIcon);
    return telegram;
}

void SkillLink::PrepareIcon(const Skill& skill)
{
    if (skill.skillData())
        IconTelegram().dataString.reserve(skill.skillData()->iconPath.size());
}

void SkillLink::ShowIcon(const SkillEffectBase& effect, const Skill* skill, Vec3 scale)
{
    Telegram& telegram = IconTelegram();
    if (!skill || !skill->skillData() || !effect.Owner())
        return;
    telegram.dataInt = int32_t(skill->state());
    telegram.dataInt2 = skill->skillData()->activeSkillKind;
    telegram.dataString = skill->skillData()->iconPath;
    telegram.dataVector = scale;
    telegram.dataLong = effect.Owner()->entityID();
    MessageDispatcher::DispatchMessageToCenter(telegram);
}
