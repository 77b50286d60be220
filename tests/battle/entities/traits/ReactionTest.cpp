#include "app/messages/Telegram.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/movement/AIMoveController.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/traits/CharacterOnDamageBase.h"
#include "core/ids/battle.h"

#include <gtest/gtest.h>

namespace {
// Keeps the reactions that it is sent.
struct ReactingActor : Actor {
    void OnEnabled() override {}

    bool EnableReaction() const override { return reacts; }

    bool IsDefense() const override { return guards; }

    bool HandleMessage(const Telegram& telegram) override
    {
        if (telegram.message == TelegramMessage::Actor::Damaged)
            reactions.push_back(telegram.dataInt);
        return true;
    }

    bool reacts = true;
    bool guards = false;
    std::vector<int32_t> reactions;
};

struct HeldMovement : AIMoveController {
    bool isGrounded() const override { return isOnGround; }

    bool isOnGround = true;
};
} // namespace

TEST(HitReaction, FollowsFromTheHitAndTheVictimsPlight)
{
    using Reaction = SkillImpactInfo::ReactionType;

    struct Case {
        const char* what;
        Reaction asked;
        std::vector<int32_t> sent;
        int32_t hp = 1;
        bool isInAir = false;
        bool reacts = true;
        bool guards = false;
        bool isFixed = false;
    };

    const Case cases[] = {
        {"a flinch", Reaction::DamagedType1, {6}},
        {.what = "a flinch in the air juggles", .asked = Reaction::DamagedType1, .sent = {9}, .isInAir = true},
        {.what = "unless it is fixed", .asked = Reaction::DamagedType1, .sent = {6}, .isInAir = true, .isFixed = true},
        {"the last flinch fells", Reaction::DamagedType1, {4}, 0},
        {"the last launch still launches", Reaction::KnockBack, {12}, 0},
        {"no reaction", Reaction::None, {}},
        {"no reaction, but the last hit", Reaction::None, {4}, 0},
        {"no reaction, but the last hit in the air", Reaction::None, {9}, 0, true},
        {.what = "a knock-down in the air", .asked = Reaction::KnockDown, .isInAir = true},
        {.what = "armour", .asked = Reaction::KnockBack, .reacts = false},
        {.what = "armour and the last hit", .asked = Reaction::KnockBack, .sent = {4}, .hp = 0, .reacts = false},
        {.what = "a guard", .asked = Reaction::KnockBack, .guards = true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        SceneObject* object = SceneObject::Create("Victim");
        ReactingActor* victim = object->Add<ReactingActor>();
        HeldMovement* movement = object->Add<HeldMovement>();
        SkillImpactInfo* impact = object->Add<SkillImpactInfo>();
        victim->m_guid = {EntityType::Character, victim->InstanceId()};
        victim->movement = movement;
        victim->reacts = c.reacts;
        victim->guards = c.guards;
        victim->SyncHP(c.hp);
        movement->isOnGround = !c.isInAir;
        impact->m_isFixedReaction = c.isFixed;

        CharacterOnDamageBase().PlayReaction(victim, nullptr, c.asked, impact);
        EXPECT_EQ(victim->reactions, c.sent);
    }
}
