#include "../../WithDuelClock.h"
#include "../AnimatedFighter.h"
#include "app/messages/Telegram.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/movement/AIMoveController.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/states/fighter/FighterStates.h"
#include "core/ids/core.h"

namespace {
class FighterStates : public WithDuelClock {
protected:
    // Makes a fighter without skills or input, who is in `state`.
    static Character& FighterIn(StateBase<Character>* state)
    {
        Character& fighter = *MakeBareFighter();
        AddTestAnimation(fighter);
        fighter.AddMovement<AIMoveController>();
        fighter.AddBattleController<CharacterBattleController>();
        for (const TimerType timer : {TimerType::Damaged, TimerType::DownRecover, TimerType::KnockDown})
            fighter.AddTimer(timer);
        fighter.FSM = std::make_unique<StateMachine<Character>>(fighter);
        fighter.FSM->Initialize(state, PlayableCharacterGlobal::Instance());
        return fighter;
    }
};

TEST_F(FighterStates, AnswerMessages)
{
    struct Case {
        const char* what;
        StateBase<Character>* from;
        int32_t hp;
        MessageId message;
        AnimationState animation;
        StateBase<Character>* to;
        bool isConsumed;
    };

    using Message = TelegramMessage::Actor;
    auto* idle = PlayableCharacterIdle::Instance();
    auto* move = PlayableCharacterMove::Instance();
    auto* hold = PlayableCharacterHold::Instance();
    auto* damaged = PlayableCharacterDamaged::Instance();
    auto* stun = PlayableCharacterStun::Instance();
    auto* backStep = PlayableCharacterBackStep::Instance();
    const MessageId ended = TelegramMessage::Animation::EndAnimation;
    const Case cases[] = {
        {"a guarded hit leaves a standing fighter standing", idle, 9, Message::Damaged, AnimationState::Guard_Damage,
         idle, true},
        {"but stops a walking one", move, 9, Message::Damaged, AnimationState::Guard_Damage, damaged, true},
        {"no guard without guard points", idle, 9, Message::Guard, {}, idle, true},
        {"a hold swallows hits", hold, 9, Message::Damaged, AnimationState::Damage, hold, true},
        {"a stun ends a hold", hold, 9, Message::Stun, {}, stun, true},
        {"the beaten don't wait for a round", idle, 0, Message::GameWait, {}, idle, true},
        {"a falling fighter dies later", damaged, 0, Message::Dead, {}, damaged, false},
        {"a standing one at once", idle, 0, Message::Dead, {}, PlayableCharacterDead::Instance(), true},
        {"a stun outlasts a hit", stun, 9, Message::Damaged, AnimationState::Damage, stun, true},
        {"but not the last one", stun, 0, Message::Damaged, AnimationState::Damage, damaged, true},
        {"a back step outlasts the end of the stance", backStep, 9, ended, AnimationState::Idle_Battle, backStep, true},
        {"and ends with its own animation", backStep, 9, ended, AnimationState::Back_Step, idle, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Character& fighter = FighterIn(c.from);
        fighter.SyncHP(c.hp);
        EXPECT_EQ(fighter.FSM->HandleMessage({0, 0, c.message, static_cast<int32_t>(c.animation)}), c.isConsumed);
        EXPECT_EQ(CharacterFSMSelector::NumberOf(fighter.FSM->CurrentState), CharacterFSMSelector::NumberOf(c.to));
    }
}

TEST_F(FighterStates, TheBeatenDieOnlyOnceTheyLieStill)
{
    Character& fighter = FighterIn(PlayableCharacterDamaged::Instance());
    fighter.SyncHP(0);
    const auto diesIn = [&](AnimationState state, float time) {
        fighter.AnimationController->PlayAnimation(state, 0, time);
        fighter.FSM->Update();
        return FSMChecker::IsDead(&fighter);
    };
    EXPECT_FALSE(diesIn(AnimationState::Float_Start, 0.5f));
    EXPECT_FALSE(diesIn(AnimationState::Float_End, 0.9f));
    EXPECT_TRUE(diesIn(AnimationState::Float_End, 1));
}

TEST_F(FighterStates, ARollIsInvincibleInsideItsWindow)
{
    Character& fighter = FighterIn(PlayableCharacterRoll::Instance());
    fighter.RollData.InvincibleStartNormalizedTime = 0.1f;
    fighter.RollData.InvincibleEndNormalizedTime = 0.5f;
    const std::pair<float, bool> moments[] = {{0.05f, false}, {0.1f, true}, {0.49f, true}, {0.5f, false}};
    for (const auto& [time, isInvincible] : moments) {
        fighter.AnimationController->PlayAnimation(AnimationState::Roll, 0, time);
        fighter.FSM->Update();
        EXPECT_EQ(fighter.IsInvincible(), isInvincible) << time;
    }
}
} // namespace
