#pragma once
#include "app/messages/Telegram.h"
#include "battle/Fwd.h"

using ActorMessage = TelegramMessage::Actor;

// The small steps that several states of fighters and pets have in common. A part that an actor may lack, such as its
// input controller, is skipped.
namespace StateSteps {
// The state that a Damaged, StartAnimation or EndAnimation message names.
inline AnimationState AnimationOf(const Telegram& msg)
{
    return static_cast<AnimationState>(msg.dataInt);
}

// Tells whether the message announces the end of one of the states.
bool IsEndOf(const Telegram& msg, std::initializer_list<AnimationState> states);

bool HasHitPoints(const Actor& actor);

// Tells whether the state plays and has run through.
bool HasPlayedOut(const Actor& actor, AnimationState state);

// Tells whether the first layer's clip has run through.
bool HasPlayedOut(const Actor& actor);

// Tells whether the actor shows a pose in which it can die.
bool IsInDyingPose(const Actor& actor);

// A slow-down must not draw out a death.
void DropSpeedOverrides(Actor& actor);

// Switches the movement off and lets the actor die.
void ReportDeath(Actor& actor);

void CancelSkill(Actor& actor);
void EnableInput(Actor& actor, bool enable);
void EnableMovement(Actor& actor, bool enable);
void EnableMovementCollider(Actor& actor, bool enable);
void ClearReservedData(Actor& actor);

// Replaces the input that the netcode has applied by one without an action or a direction, and drops what was pressed
// and still waits for the running skill. What the player holds stays pressed, and counts again with the next applied
// input: InputController::ResetButtons lets go of that.
void ForgetInputs(Actor& actor);

// Sets IsTagOutEnd late in the tag-out's animation, and plays that again when something has cut it short.
void CheckTagOutEnd(Actor& actor);

// Places the actor far off the stage.
void Park(Actor& actor);

// Input.

bool IsStickHeld(const Actor& actor);
UIActionButton* PressedButton(Actor& actor);

// Is null unless a button is pressed and hasn't been used yet.
UIActionButton* AvailableButton(Actor& actor);

// Fighters.

// Stuns the fighter when it lets the message's grab take it, and tells whether it did.
bool TakeCatch(Character& fighter, const Telegram& msg);

// Plays the message's reaction and enters the damaged state.
void TakeDamage(Character& fighter, const Telegram& msg);

// Throws a falling fighter up again after a hard landing. Tells whether the landing was hard.
bool BounceIfFast(Character& fighter, Vec3 velocity);

// Adds the action to the fighter's record for the results.
void CountAction(Character& fighter, AchievementInGameAction action);
} // namespace StateSteps
