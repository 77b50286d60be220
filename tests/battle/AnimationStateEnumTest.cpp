#include "battle/ui/AnimationStateEnum.h"

#include <gtest/gtest.h>

TEST(AnimationStateEnum, TellsWhatAButtonDoes)
{
    using State = ids::Ombrine_AnimationState;
    using Message = ids::TelegramMessage_Actor;

    // The states between the first and the last say the same.
    struct Case {
        State first, last;
        Message message;
    };

    const Case cases[] = {
        {State::None, State::KnockBack, Message::None},
        {State::Attack, State::Combo, Message::Skill},
        {State::LinkedAttack, State::LinkedAttack, Message::UseAllCharaterTest},
        {State::Skill01, State::UltimateSkill, Message::Skill},
        {State::Roll, State::Roll, Message::Roll},
        {State::Down_Recover, State::Tag_In, Message::None},
        {State::Tag_Out, State::Tag_Out, Message::Tag_Out},
        {State::Stun, State::Stun, Message::None},
        {State::Guard, State::Guard, Message::Guard},
        {State::Back_Step, State::StrikerSkill, Message::None},
        {State::Skill05, State::Skill10, Message::Skill},
        {State::Float_Start1, State::Spawn_Down, Message::None},
        {State::Awakening, State::Awakening, Message::Skill},
        {State::Gallery_Idle, State::SupportSkill_Buff, Message::None},
        {State::HoldSkill, State::HoldSkill, Message::Skill},
        {State::KnockDown_Recover, State::KnockDown_Recover, Message::None},
        {State::FinishSkill03, State::UltimateSkill09, Message::Skill},
        {State::Disappear, State::CatchFailSkill, Message::None},
        {State::EscapeSkill, State::EscapeSkill, Message::Skill},
        {State::MAX, State::MAX, Message::None},
        {State::DerivedSkill, State::MaxModeSkill, Message::Skill},
        {State::Grab_Stand_Front, State::Grab_Stand_Root, Message::None},
    };
    for (const Case& c : cases)
        for (auto state = int32_t(c.first); state <= int32_t(c.last); ++state)
            EXPECT_EQ(Ombrine::AnimationStateEnum::ToActorTelegram(State(state)), c.message) << state;
}
