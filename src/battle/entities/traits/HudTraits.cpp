#include "battle/entities/traits/HudTraits.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/entities/actor/Actor.h"

void UIUpdateSkillCooltime::SetCooltime(int64_t uid, AnimationState state)
{
    MessageDispatcher::DispatchMessageToScene(uid, TelegramMessage::UI::UIChange_SkillTimer, int32_t(state));
}

void UIUpdateSkillGauge::SetSkillGauge(int64_t uid, Fixed64 gauge)
{
    MessageDispatcher::DispatchMessageToScene(uid, TelegramMessage::UI::UIChange_SkillGauge, float(gauge));
}

void UIUpdateHpBar::ChangeHP(Actor* target)
{
    MessageDispatcher::DispatchMessageToScene(target->entityID(), TelegramMessage::UI::UIChange_HPBar, target);
}

void UIUpdateDamageText::ShowDamage(Actor* target, Fixed64 fDamage, bool critical, bool isGuard, int32_t addDamage,
                                    Actor* attacker)
{
    Telegram telegram(0, target->entityID(), TelegramMessage::UI::UIChange_DamageText, TelegramArgs(target, attacker));
    telegram.dataFloat = float(fDamage);
    telegram.dataFloat2 = static_cast<float>(addDamage);
    telegram.dataBool = critical;
    telegram.dataBool2 = isGuard;
    MessageDispatcher::DispatchMessageToScene(telegram);
}
