#pragma once
#include "app/messages/Telegram.h"
#include "battle/Fwd.h"

// What the effects that chain skills share.
struct SkillLink {
    // Says whether a looping skill may follow before something has fixed its target position.
    enum class Loop { Allowed, NeedsTargetPosition };

    // Ends `currentSkill`, casts `linkedSkill`, and tells whether it got as far as that. Does nothing when the user has
    // moved on to another skill. A stunned user only ends the skill. Any argument may be null.
    static bool Follow(Actor* user, Skill* currentSkill, Skill* linkedSkill, Loop loop);

    // Returns the button that the effect's owner is pressing, if it is that of the effect's skill.
    static UIActionButton* PressedButtonOf(const SkillEffectBase& effect);

    // These tell the HUD something about the button of the effect's skill.
    static void Tell(const SkillEffectBase& effect, TelegramMessage::UI message, bool value);
    static void Tell(const SkillEffectBase& effect, TelegramMessage::UI message, float value);

    // Runs for each skill while the battle loads. From then on ShowIcon allocates nothing for it.
    static void PrepareIcon(const Skill& skill);

    // Has the button of that skill show its picture. Null changes nothing.
    static void ShowIcon(const SkillEffectBase& effect, const Skill* skill, Vec3 scale = {1, 1, 1});
};
