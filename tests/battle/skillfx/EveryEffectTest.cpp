#include "app/services/Indicator.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/skillfx/director/SkillEffectPatchData.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"
#include "battle/skillfx/projectile/SkillEffectProjectileReflection.h"
#include "core/pool/ObjectPoolManager.h"
#include "engine/graphics/Renderer.h"
#include "engine/templates/Template.h"
#include "tests/battle/support/RandomSkills.h"
#include "tests/battle/support/ScriptedFight.h"
#include "unused/battle/SkillToolInfoData.h"

#include <fstream>
#include <sstream>

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

// Each of these tests gives Ash's first skill, which lasts 26 frames, one more effect from its frame 3 to its frame 15.
namespace {
constexpr int32_t CastFrame = 3;
constexpr int32_t FramesWatched = 110;

FightSetUp WithExtraObject(const Json& tree)
{
    return {.beforeSkills = [tree](Character& fighter) {
        Transform* drive = fighter.transform->FindBelow("Drive");
        if (!drive)
            return;
        std::vector<std::string> problems;
        SceneObject* extra = Template::Read(tree, "Extra", &problems);
        EXPECT_THAT(problems, testing::IsEmpty());
        Instantiate(extra, drive);
    }};
}

FightSetUp WithExtraEffect(std::string_view type, std::string_view fields = "{}")
{
    Json effect{{"type", type}, {"m_fStartFrame", 3}, {"m_fEndFrame", 15}};
    effect.update(ParseJson(fields));
    return WithExtraObject({{"components", Json::array({effect})}});
}

FrameInputs CastingInputs(int32_t frame)
{
    return frame == CastFrame ? FrameInputs{.left = {.action = AnimationState::Skill01}} : FrameInputs{};
}

FrameInputs BothCasting(int32_t frame)
{
    const FrameInputs inputs = CastingInputs(frame);
    return {inputs.left, inputs.left};
}

void StepUpTo(ScriptedFight& fight, int32_t last)
{
    for (int32_t frame = fight.Frame() + 1; frame <= last; ++frame)
        fight.Step(CastingInputs(frame));
}

// The state of every frame. With `rollsBack`, every fourth frame is followed by guesses that are taken back.
std::vector<FightState> StatesOfACast(const FightSetUp& setUp, bool rollsBack, FrameInputs (*inputs)(int32_t))
{
    ScriptedFight fight(setUp);
    std::vector<FightState> states;
    for (int32_t frame = 1; frame <= 40; ++frame) {
        fight.Step(inputs(frame));
        if (rollsBack && frame % 4 == 1) {
            for (int32_t guess = 1; guess <= 8; ++guess)
                fight.Guess(inputs(frame + guess));
            fight.Restore(frame);
        }
        states.push_back(fight.State());
    }
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    return states;
}

void ExpectRollbacksLeaveNoTrace(const FightSetUp& setUp, FrameInputs (*inputs)(int32_t) = CastingInputs)
{
    const std::vector<FightState> straight = StatesOfACast(setUp, false, inputs);
    const std::vector<FightState> corrected = StatesOfACast(setUp, true, inputs);
    for (size_t i = 0; i < straight.size(); ++i)
        ASSERT_EQ(Difference(straight[i], corrected[i]), "") << "in frame " << i + 1;
}
} // namespace

// The list keeps a developer from writing an effect that exists already.
TEST(EveryEffect, HasItsLineInTheDocs)
{
    std::vector<std::string> listed{"SkillEffectBase"};
    std::ifstream page("docs/skill-effects.md");
    for (std::string line; std::getline(page, line);)
        if (line.starts_with("| `"))
            listed.push_back(line.substr(3, line.find('`', 3) - 3));
    std::vector<std::string> registered;
    for (const ClassInfo* type : EffectClasses())
        registered.emplace_back(type->name);

    std::ranges::sort(listed);
    std::ranges::sort(registered);
    std::vector<std::string> onlyOnOneSide;
    std::ranges::set_symmetric_difference(listed, registered, std::back_inserter(onlyOnOneSide));
    EXPECT_THAT(onlyOnOneSide, testing::IsEmpty());
}

struct EachEffect : testing::TestWithParam<const ClassInfo*> {};

TEST_P(EachEffect, StandsMissingDataAndRollbacks)
{
    ExpectRollbacksLeaveNoTrace(WithExtraEffect(GetParam()->name));
}

INSTANTIATE_TEST_SUITE_P(, EachEffect, testing::ValuesIn(EffectClasses()),
                         [](const auto& info) { return std::string(info.param->name); });

TEST(EveryEffect, AShotTurnsTheFightersOnBothClients)
{
    ExpectRollbacksLeaveNoTrace(WithExtraObject(ParseJson(R"({
      "components": [{ "type": "SkillEffectVisual", "m_fStartFrame": 3, "m_fEndFrame": 15 }],
      "children": [{ "name": "Shot", "components": [{ "type": "AnimationCamera", "m_fixedDirection": "Left" }] }] })")));
}

// The first skill fixes the place, and the second chases it.
TEST(EveryEffect, AChaseEndsInTheSameFrameOnBothClients)
{
    const auto add = [](Skill& skill, const char* components) {
        Instantiate(Template::Read({{"components", ParseJson(components)}}, "Extra"), skill.transform);
    };
    const FightSetUp setUp{.beforeSkills = [&](Character& fighter) {
        Transform* drive = fighter.transform->FindBelow("Drive");
        if (!drive)
            return;
        Skill& first = *drive->object->Get<Skill>().Get();
        Skill& second = *Instantiate(drive->object, drive->Parent())->Get<Skill>().Get();
        second.m_animationState = AnimationState::LinkedAttack;
        first.m_linkedSkill = &second;
        add(first, R"([{ "type": "SetTargetPosition", "m_fStartFrame": 2 },
                       { "type": "SkillEffectLinkedSkill", "m_fStartFrame": 4, "m_forceLink": true }])");
        add(second, R"([{ "type": "SkillMove", "m_isApproching": true, "m_useApprochingSpeed": true,
                          "m_approchingSpeed": 4 }])");
    }};
    ExpectRollbacksLeaveNoTrace(setUp);
    ScriptedFight fight(setUp);
    StepUpTo(fight, 12);
    const float start = fight.Left().position().x;
    StepUpTo(fight, 18);
    EXPECT_NEAR(start - fight.Left().position().x, 0.4f, 0.01f) << "6 frames at 4 m/s";
}

// The hidden opponent can't move.
TEST(EveryEffect, TheRestoreOfOneFighterLeavesTheOtherAsHeWas)
{
    FightSetUp setUp = WithExtraEffect("SkillEffectOtherActorHide");
    setUp.beforeRound = [](Character& fighter) { fighter.movement->SetEnabled(false); };
    ExpectRollbacksLeaveNoTrace(setUp, BothCasting);
}

TEST(EveryEffect, WhomTheCameraFollowsMovesNoWall)
{
    const auto stateOf = [](bool isLocalLeft) {
        FightSetUp setUp = WithExtraEffect("SkillEffectCameraFOV", R"({"m_isChangeTarget": true})");
        setUp.isLocalLeft = isLocalLeft;
        ScriptedFight fight(setUp);
        for (int32_t frame = 1; frame <= 60; ++frame)
            fight.Step({CastingInputs(frame).left, {.stick = -1}});
        return fight.State();
    };
    EXPECT_EQ(Difference(stateOf(true), stateOf(false)), "");
}

TEST(EveryEffect, AMarkerOnTheGroundMovesNoFighter)
{
    FightSetUp setUp = WithExtraEffect("SkillEffectCreateTemplate");
    setUp.beforeSkills = [addEffect = setUp.beforeSkills](Character& fighter) {
        addEffect(fighter);
        const Transform* extra = fighter.transform->FindBelow("Extra");
        if (!extra)
            return;
        SceneObject* marker = SceneObject::Create("Marker");
        marker->Add<Indicator>();
        extra->object->Get<SkillEffectCreateTemplate>()->m_template = marker;
    };
    ScriptedFight fight(setUp);
    float highest = 0;
    fight.afterFrame = [&] { highest = std::max(highest, fight.Left().position().y); };
    StepUpTo(fight, CastFrame + 1);
    const auto* effect = fight.Left().transform->FindBelow("Extra")->object->Get<SkillEffectCreateTemplate>().Get();
    while (!effect->createdObject() && fight.Guess({}))
        continue;
    ASSERT_TRUE(effect->createdObject());
    const float height = effect->createdObject()->transform->Position().y;
    EXPECT_GT(height, 0);
    EXPECT_EQ(highest, 0);

    // The frames run again at once, and go on with the same copy.
    const int32_t present = fight.Frame();
    fight.Restore(CastFrame + 1);
    ScriptedFight::Service().updater->SimulationSync(present);
    EXPECT_EQ(effect->createdObject()->transform->Position().y, height);
}

TEST(EveryEffect, AMoveHasAsManyKeysAsItsAuthorLikes)
{
    Json keys = Json::array();
    for (int32_t frame = 1; frame <= 25; ++frame)
        keys.push_back({{"fFrame", frame}, {"vPos", {0, 0, -0.1}}});
    const auto distanceWith = [](const FightSetUp& setUp) {
        ScriptedFight fight(setUp);
        StepUpTo(fight, FramesWatched);
        return fight.Left().position().x;
    };
    const Json move = {{"type", "SkillMove"}, {"m_sSkillMoveInfoList", keys}};
    EXPECT_NEAR(distanceWith(WithExtraObject({{"components", Json::array({move})}})) - distanceWith({}), 2.5f, 0.15f);
}

// The last key lies at the end of the pass.
TEST(EveryEffect, AMoveOfALoopingSkillGoesOnForwardsInEachPass)
{
    for (const char* move :
         {R"({"type": "SkillMove", "m_sSkillMoveInfoList": [{"fFrame": 26, "vPos": [0, 0, 0.3]}]})",
          R"({"type": "SkillMoveToTarget", "m_time": 1, "m_sSkillMoveInfoList": [{"frame": 26, "amount": 0.3}]})"}) {
        SCOPED_TRACE(move);
        FightSetUp setUp = WithExtraObject({{"components", Json::array({ParseJson(move)})}});
        setUp.beforeSkills = [addMove = setUp.beforeSkills](Character& fighter) {
            addMove(fighter);
            if (const Transform* drive = fighter.transform->FindBelow("Drive")) {
                drive->object->Get<Skill>()->m_isLoop = true;
                drive->object->Get<Skill>()->m_animationTime = 0.5f; // seconds
            }
        };
        ScriptedFight fight(setUp);
        float last = fight.Left().position().x;
        fight.afterFrame = [&] {
            const float before = std::exchange(last, fight.Left().position().x);
            EXPECT_LT(last - before, 0.001f) << "in frame " << fight.Frame();
        };
        StepUpTo(fight, CastFrame + 40);
    }
}

TEST(EveryEffect, WhatACastLeavesBehindOutlastsARollback)
{
    ScriptedFight fight(
        WithExtraEffect("SkillEffectCreateTemplate",
                        R"({"m_fStartFrame": 20, "m_fEndFrame": 22, "m_template": "@Prefabs/Effect/Skill/Surge"})"));
    const auto* effect = fight.Left().transform->FindBelow("Extra")->object->Get<SkillEffectCreateTemplate>().Get();
    int32_t frame = CastFrame;
    while (frame < FramesWatched && (frame == CastFrame || fight.Left().currentSkill()))
        StepUpTo(fight, ++frame);
    const Ref<SceneObject> aura = effect->createdObject();
    ASSERT_TRUE(aura);
    fight.Guess({});
    fight.Restore(frame);
    EXPECT_TRUE(aura->IsActive());
    EXPECT_EQ(effect->createdObject(), aura.Get());
}

TEST(EveryEffect, AnObjectInTheHandIsSeenAfterAChangeOfTheBody)
{
    ScriptedFight fight(
        WithExtraEffect("SkillEffectCreateTemplate",
                        R"({"m_attachTargetName": "Bip001 R Hand", "m_template": "@Prefabs/Effect/Skill/Surge"})"));
    fight.Step();
    fight.Left().ChangeModelPreset(1);
    StepUpTo(fight, CastFrame + 10);
    const auto* effect = fight.Left().transform->FindBelow("Extra")->object->Get<SkillEffectCreateTemplate>().Get();
    ASSERT_TRUE(effect->createdObject());
    EXPECT_TRUE(effect->createdObject()->IsActiveInHierarchy());
}

TEST(EveryEffect, AChangeOfTheBodyLeavesItsSkillAsItIs)
{
    const auto timeOfTheSkill = [](const FightSetUp& setUp) {
        ScriptedFight fight(setUp);
        StepUpTo(fight, CastFrame + 30);
        const float time = fight.Left().currentSkill()->NormalizedTime();
        StepUpTo(fight, FramesWatched);
        EXPECT_TRUE(fight.Left().IsIdle());
        return time;
    };
    EXPECT_EQ(
        timeOfTheSkill(WithExtraEffect("SkillEffectChangePreset", R"({"m_presetIndex": 1, "m_playState": "Attack"})")),
        timeOfTheSkill({}));
}

// The next round would never begin.
TEST(EveryEffect, ASkillThatStartsItselfAgainEndsSomeTimeAfterTheRound)
{
    ScriptedFight fight(WithExtraEffect("CinemaPlayAnimation", R"({"animationState": "Attack"})"));
    StepUpTo(fight, FramesWatched);
    ASSERT_FALSE(fight.Left().IsIdle());
    fight.Service().SetEnableSync(false);
    const RoutineHandle wait = fight.Left().StartRoutine(InGameManager::Instance()->PVPWaitSkillEnd());
    for (int32_t frame = 0; wait.IsRunning() && frame < 900; ++frame)
        fight.Tick();
    EXPECT_FALSE(wait.IsRunning());
}

// The last frame before the end is nearly there, and how near depends on the client once the round is over.
TEST(EveryEffect, WhoGrowsForGoodGetsTheExactSize)
{
    for (const int32_t end : {15, -1}) {
        Json fields = {{"m_size", {1.5, 1.5, 1.5}}, {"m_isKeepSize", true}, {"m_fEndFrame", end}};
        ScriptedFight fight(WithExtraEffect("SkillEffectScaleSize", fields.dump()));
        StepUpTo(fight, FramesWatched);
        EXPECT_EQ(fight.Left().transform->LocalScale().y, 1.5f) << "with the end frame " << end;
    }
}

// The pull lasts 27 frames, and whoever shows it next gets the same copy.
TEST(EveryEffect, AReflectionTakesAwayOnlyWhatItShowsItself)
{
    ScriptedFight fight(WithExtraEffect("SkillEffectProjectileReflection",
                                        R"({"m_fEndFrame": 23, "m_CreateEffect": "@Prefabs/Effect/Skill/Pull"})"));
    StepUpTo(fight, CastFrame + 38);
    const auto* effect =
        fight.Left().transform->FindBelow("Extra")->object->Get<SkillEffectProjectileReflection>().Get();
    std::vector<Ref<SceneObject>> copies;
    for (int32_t i = 0; i < 6; ++i)
        copies.push_back(ObjectPoolManager::GetSceneObject(effect->m_CreateEffect));
    StepUpTo(fight, CastFrame + 55);
    for (const SceneObject* copy : copies)
        EXPECT_TRUE(copy->IsActive());
}

// The body of the fighter on the right is a mirror image.
TEST(EveryEffect, AMirroredHandHoldsItsObjectAsAPlainOneDoes)
{
    ScriptedFight fight({.left = Fighter::Moss, .right = Fighter::Moss});
    const PadInput takeOffHat{.action = AnimationState::Skill02};
    for (int32_t frame = 1; frame <= CastFrame + 10; ++frame)
        fight.Step(frame == CastFrame ? FrameInputs{takeOffHat, takeOffHat} : FrameInputs{});
    const auto hatFromHand = [](const Character& fighter) {
        const Transform* hand = fighter.transform->FindBelow("Bip001 R Hand");
        return hand->FindBelow("cloth")->Position() - hand->Position();
    };
    const Vec3 plain = hatFromHand(fight.Left());
    const Vec3 mirrored = hatFromHand(fight.Right());
    EXPECT_LT(Length(mirrored - Vec3{-plain.x, plain.y, plain.z}), 0.01f);
}

TEST(EveryEffect, ARollbackKeepsHiddenWhatTheRunningSkillHides)
{
    ScriptedFight fight({.beforeSkills = [](Character& fighter) {
        const Json effect = {{"type", "SkillEffectActiveObject"}, {"m_targetNodeName", {"Bip001 Head"}}};
        for (const Skill* skill : fighter.object->FindAllBelow<Skill>())
            Instantiate(Template::Read({{"components", Json::array({effect})}}, "Extra"), skill->transform);
    }});
    StepUpTo(fight, CastFrame + 5);
    const SceneObject* head = fight.Left().transform->FindBelow("Bip001 Head")->object;
    EXPECT_FALSE(head->IsActive());
    fight.Guess({});
    fight.Restore(CastFrame + 5);
    EXPECT_FALSE(head->IsActive());
}

TEST(EveryEffect, ACastThatNeverHappenedLeavesWhatAnEarlierOneHasHiddenForGood)
{
    ScriptedFight fight(
        WithExtraEffect("SkillEffectActiveObject", R"({"m_targetNodeName": ["Bip001 Head"], "m_isKeepState": true})"));
    StepUpTo(fight, FramesWatched);
    const SceneObject* head = fight.Left().transform->FindBelow("Bip001 Head")->object;
    EXPECT_FALSE(head->IsActive());
    fight.Left().battle->GetSkill(AnimationState::Skill01)->SetRemainCooltime(0);
    for (int32_t guess = 0; guess < 9; ++guess)
        fight.Guess({.left = {.action = AnimationState::Skill01}});
    EXPECT_TRUE(fight.Left().currentSkill());
    fight.Restore(FramesWatched);
    EXPECT_FALSE(head->IsActive());
}

TEST(EveryEffect, ABodyThatIsTakenOffKeepsNothingHidden)
{
    ScriptedFight fight(WithExtraEffect("SkillEffectActiveObject", R"({"m_targetNodeName": ["Bip001 Head"]})"));
    const SceneObject* head = fight.Left().transform->FindBelow("Bip001 Head")->object;
    StepUpTo(fight, CastFrame + 8);
    EXPECT_FALSE(head->IsActive());
    fight.Left().ChangeModelPreset(1);
    StepUpTo(fight, FramesWatched);
    fight.Left().ChangeModelPreset(0);
    EXPECT_TRUE(head->IsActive());
}

// Each round counts its frames from 0.
TEST(EveryEffect, ARollbackInALaterRoundLeavesWhatAnEarlierRoundHasHiddenForGood)
{
    ScriptedFight fight(
        WithExtraEffect("SkillEffectActiveObject", R"({"m_targetNodeName": ["Bip001 Head"], "m_isKeepState": true})"));
    StepUpTo(fight, FramesWatched);
    const SceneObject* head = fight.Left().transform->FindBelow("Bip001 Head")->object;
    EXPECT_FALSE(head->IsActive());
    fight.Service().Reset();
    fight.Step();
    fight.Guess({});
    fight.Restore(1);
    EXPECT_FALSE(head->IsActive());
}

TEST(EveryEffect, ALookThatAWrongGuessHasEndedComesBack)
{
    ScriptedFight fight(WithExtraEffect("SkillEffectHideRenderObject"));
    const auto isHidden = [&] {
        return std::ranges::none_of(fight.Left().materials.m_renderers,
                                    [](const Renderer* each) { return each->IsEnabled(); });
    };
    constexpr int32_t middle = CastFrame + 8;
    StepUpTo(fight, middle);
    EXPECT_TRUE(isHidden());
    fight.Guess({});
    fight.Left().currentSkill()->CancelSkill(false, false);
    EXPECT_FALSE(isHidden());
    fight.Restore(middle);
    fight.Step();
    EXPECT_TRUE(isHidden());
}

TEST(EveryEffect, ARollThatNeverHappenedLeavesTheFighterInSight)
{
    ScriptedFight fight({.beforeSkills = [](Character& fighter) {
        const Json effect = {{"type", "SkillEffectHideRenderObject"}};
        Instantiate(Template::Read({{"components", Json::array({effect})}}, "Extra"),
                    fighter.transform->FindBelow("Roll"));
    }});
    const auto isHidden = [&] {
        return std::ranges::none_of(fight.Left().materials.m_renderers,
                                    [](const Renderer* each) { return each->IsEnabled(); });
    };
    StepUpTo(fight, 1);
    for (int32_t guess = 0; guess < 6; ++guess)
        fight.Guess({.left = {.action = AnimationState::Roll}});
    EXPECT_TRUE(isHidden());
    fight.Restore(1);
    EXPECT_FALSE(isHidden());
}

TEST(EveryEffect, WhatAClipHidesIsHiddenAsLongAsItsAnimationLasts)
{
    ScriptedFight fight({.beforeSkills = [](Character& fighter) {
        AnimationEffect* roll = fighter.transform->FindBelow("Roll")->object->Get<AnimationEffect>();
        roll->m_checkType = AnimationEffect::Type::AnimationClip;
        roll->clip = fighter.animationDriver->GetAnimationClip(AnimationState::Roll);
        roll->m_state = {};
        const Json effect = {{"type", "SkillEffectActiveObject"},
                             {"m_targetNodeName", {"Bip001 Head"}},
                             {"m_fEndFrame", 3},
                             {"m_endEffectChangeAnimation", true}};
        Instantiate(Template::Read({{"components", Json::array({effect})}}, "Extra"), roll->transform);
    }});
    const SceneObject* head = fight.Left().transform->FindBelow("Bip001 Head")->object;
    const auto isRolling = [&] {
        return fight.Left().animationDriver->GetAnimationNormalizedTime(AnimationState::Roll) >= 0;
    };
    fight.Step({.left = {.action = AnimationState::Roll}});
    for (int32_t frame = 2; frame <= FramesWatched; ++frame) {
        fight.Step();
        EXPECT_NE(head->IsActive(), isRolling()) << "in frame " << frame;
    }
}

TEST(EveryEffect, ActsWhileItRuns)
{
    using Reading = std::function<float(const ScriptedFight&)>;
    const Reading gap = [](const ScriptedFight& fight) {
        return fight.Left().position().x - fight.Right().position().x;
    };
    const Reading height = [](const ScriptedFight& fight) { return fight.Left().position().y; };
    const Reading size = [](const ScriptedFight& fight) { return std::abs(fight.Left().transform->LocalScale().y); };
    const Reading pace = [](const ScriptedFight& fight) { return fight.Left().movement->speed(); };
    const Reading ownTempo = [](const ScriptedFight& fight) {
        return fight.Left().animationDriver->animator()->now.speed;
    };
    const Reading rivalTempo = [](const ScriptedFight& fight) {
        return fight.Right().animationDriver->animator()->now.speed;
    };
    const Reading rivalSeen = [](const ScriptedFight& fight) { return fight.Right().VisibleMesh() ? 1.0f : 0.0f; };
    const Reading falling = [](const ScriptedFight& fight) {
        return fight.Left().animationDriver->GetFloat("Falling");
    };
    const Reading head = [](const ScriptedFight& fight) {
        return fight.Left().transform->FindBelow("Bip001 Head")->object->IsActive() ? 1.0f : 0.0f;
    };

    struct Case {
        const char* type;
        const char* fields;
        Reading reading;

        // Whether the reading is higher than without the effect, and whether the effect's end undoes it.
        bool raises;
        bool isUndone;
    };

    const Case cases[] = {
        {"SkillEffectScaleSize", R"({"m_size": [2, 2, 2]})", size, true, true},
        {"SkillEffectMovementSpeed", R"({"m_fRatio": 0.5})", pace, false, true},
        {"SkillEffectAnimationSpeed", R"({"m_fSpeed": 0.5, "m_duration": 5, "m_isApplySelf": true})", ownTempo, false,
         true},
        {"SkillEffectShowUIStopGame", R"({"m_duration": 0.5})", rivalTempo, false, true},
        {"SkillEffectOtherActorHide", "{}", rivalSeen, false, true},
        {"SkillEffectAirborne", "{}", falling, true, true},
        {"SkillEffectActiveObject", R"({"m_targetNodeName": ["Bip001 Head"]})", head, false, true},
        {"SkillEffectAddForce", R"({"m_force": [0, 9, 0]})", height, true, true},
        {"SkillEffectSetPosition", R"({"m_offset": [0, 0, 2]})", gap, false, false},
        {"SkillEffectEnemyReposition", R"({"m_repositionOffset": [0, 0, 2], "m_reactionType": "KnockBack"})", gap,
         false, false},
        {"SkillEffectAddForceInRange", R"({"m_type": "Sphere", "m_radius": 8, "m_force": 6, "m_targetLayer": -1})", gap,
         false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.type);
        const auto readDuringAndAfter = [&](const FightSetUp& setUp) {
            ScriptedFight fight(setUp);
            StepUpTo(fight, CastFrame + 14);
            const float during = c.reading(fight);
            StepUpTo(fight, FramesWatched);
            return std::pair(during, c.reading(fight));
        };
        const auto [plainDuring, plainAfter] = readDuringAndAfter({});
        const auto [during, after] = readDuringAndAfter(WithExtraEffect(c.type, c.fields));
        EXPECT_GT(c.raises ? during - plainDuring : plainDuring - during, 0.05f);
        EXPECT_EQ(std::abs(after - plainAfter) < 0.01f, c.isUndone) << after << " against " << plainAfter;
        ExpectRollbacksLeaveNoTrace(WithExtraEffect(c.type, c.fields));
    }
}

TEST(SkillAuthoring, APatchNamesItsPlaceOnTheDirector)
{
    const ScriptedFight fight(WithExtraObject(ParseJson(R"({
      "components": [{ "type": "ImpactGroup" }, { "type": "ImpactTrack", "ordinal": 2 },
                     { "type": "SkillEffectAddForce", "m_fStartFrame": 1.5, "m_fEndFrame": 4 }] })")));
    const SkillEffectBase* effect = fight.Left().transform->FindBelow("Extra")->object->Get<SkillEffectBase>();

    const SkillEffectPatchData patch =
        SkillEffectBase::SkillEffectPatchExport("S100", effect, 0, SkillEffectPatchData::EditMode::Edit);
    EXPECT_EQ(patch.FileName(), "S100_Impact_2_0.csv");
    EXPECT_THAT(patch.ToText(), testing::EndsWith("editMode,startFrame,endFrame,\nS100,2,2,0,1,1.5,4,\n"));
}

TEST(SkillAuthoring, EveryLineOfTheTableMatchesItsHeader)
{
    const ScriptedFight fight;
    const std::vector<Ref<Skill>> skills = fight.Right().object->FindAllBelow<Skill>(Which::All);
    std::stringstream table;
    const SkillToolInfoData data(skills);
    data.GetHeaderText(table);
    data.GetToolInfoData(table);

    std::vector<int64_t> fieldCounts;
    for (std::string line; std::getline(table, line);)
        fieldCounts.push_back(std::ranges::count(line, ','));
    ASSERT_EQ(fieldCounts.size(), skills.size() + 1);
    EXPECT_THAT(fieldCounts, testing::Each(fieldCounts.front()));
}
