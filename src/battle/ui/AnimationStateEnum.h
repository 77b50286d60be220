#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "core/ids/messages.h"
#include "core/text/ToolsIds.h"

namespace Ombrine {
struct AnimationStateEnum {
    // What a pressed action button tells its fighter. None: the button is no action.
    static constexpr ids::TelegramMessage_Actor ToActorTelegram(ids::Ombrine_AnimationState state)
    {
        using State = ids::Ombrine_AnimationState;
        using Message = ids::TelegramMessage_Actor;
        switch (state) {
        case State::LinkedAttack: return Message::UseAllCharaterTest;
        case State::Roll: return Message::Roll;
        case State::Tag_Out: return Message::Tag_Out;
        case State::Guard: return Message::Guard;
        default: return Tools::IsSkillButton(state) ? Message::Skill : Message::None;
        }
    }

    // Whether a duel's pad has a button for this action. Only such actions count in an online fight.
    static constexpr bool HasDuelButton(ids::Ombrine_AnimationState state)
    {
        using Message = ids::TelegramMessage_Actor;
        const Message message = ToActorTelegram(state);
        return message == Message::Skill || message == Message::Roll || message == Message::Guard;
    }
};
} // namespace Ombrine
