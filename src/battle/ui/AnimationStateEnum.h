#pragma once
#include "core/ids.h"

namespace Ombrine {
struct AnimationStateEnum {
    // What a pressed action button tells its fighter. None: the button is no action.
    static constexpr ids::TelegramMessage_Actor ToActorTelegram(ids::Ombrine_AnimationState state)
    {
        using State = ids::Ombrine_AnimationState;
        using Message = ids::TelegramMessage_Actor;
        const auto isAmong = [state](State first, State last) { return state >= first && state <= last; };
        switch (state) {
        case State::LinkedAttack: return Message::UseAllCharaterTest;
        case State::Roll: return Message::Roll;
        case State::Tag_Out: return Message::Tag_Out;
        case State::Guard: return Message::Guard;
        case State::Attack:
        case State::Combo:
        case State::Awakening:
        case State::HoldSkill:
        case State::EscapeSkill:
        case State::DerivedSkill:
        case State::MaxModeSkill: return Message::Skill;
        default: break;
        }
        const bool isSkill = isAmong(State::Skill01, State::UltimateSkill) || isAmong(State::Skill05, State::Skill10) ||
                             isAmong(State::FinishSkill03, State::UltimateSkill09);
        return isSkill ? Message::Skill : Message::None;
    }
};
} // namespace Ombrine
