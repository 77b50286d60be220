/*
 * Checks the helpers of Tools against fixed expectations: texts for versions and sizes, sound
 * categories, angles and boxes, searches in a scene, animation states, disk errors and time
 * windows. Many of the tests walk a table of inputs, with the borders of a rule next to each
 * other. The scene tests build small trees of SceneObject and hand their transforms to the helper.
 * The last test replaces the clock that DateTimeExts shares with the rest of the program, so it
 * has to put the old one back.
 */
#include "core/ids/core.h"
#include "core/ids/settings.h"
#include "core/math/ToolsSpace.h"
#include "core/scene/ToolsModels.h"
#include "core/scene/ToolsProgram.h"
#include "core/text/ToolsIds.h"
#include "core/text/ToolsTexts.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "unused/core/ToolsDates.h"

#include <system_error>

#include <gtest/gtest.h>

namespace Tools = Ombrine::Tools;

TEST(Tools, VersionsAsTexts)
{
    struct Case {
        const char* version;
        int32_t count;
        const char* shown;
    };

    // Reading takes at most two digits for a part and stops at the first character that doesn't
    // fit: "123.4" gives 12, then finds a 3 where a point should be, so the rest stays 0. A fourth
    // part that is missing counts as 1, not 0, hence "_01", and it is written with two digits.
    const Case cases[] = {
        {"1.2.3.4", 4, "1.2.3_04"}, {"1.2.3", 4, "1.2.3_01"},   {"10.20.30.40", 3, "10.20.30"},
        {"7", 3, "7.0.0"},          {"123.4", 3, "12.0.0"},     {"1..3", 3, "1.0.0"},
        {"v1.2", 4, "0.0.0_01"},    {"1.2.3-beta", 3, "1.2.3"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(Tools::GetAppVersion(c.version, c.count), c.shown) << c.version;
}

TEST(Tools, ComparesVersionsByTheirFirstThreeParts)
{
    struct Case {
        const char *a, *b;
        int32_t order;
    };

    // Parts compare as numbers, so 10 is above 9, and missing ones count as 0. Unlike in
    // GetAppVersion, a part that isn't a number doesn't end the reading: "a.1" equals "0.1", which
    // needs the 1 behind the point.
    const Case cases[] = {
        {"1.2.10", "1.2.9", 1}, {"1.2", "1.2.0", 0}, {"1.2.3.9", "1.2.3.1", 0},
        {"a.1", "0.1", 0},      {"", "0.0.1", -1},   {"2", "1.9.9", 1},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Tools::CompareVersion(c.a, c.b), c.order) << c.a << " " << c.b;
        // Swapping the arguments must flip the sign, otherwise sorting by this order would be
        // inconsistent.
        EXPECT_EQ(Tools::CompareVersion(c.b, c.a), -c.order) << c.b << " " << c.a;
    }
}

TEST(Tools, SizesAsTexts)
{
    struct Case {
        int64_t size;
        const char *withUnit, *speed;
    };

    // A unit is 1024 of the one below. A size under 1024 stays a plain number, while a speed
    // starts at KB: 1023 / 1024 = 0.999 is shown as 1.0KB/s. MB is still used for 5 * 1024 = 5,120
    // of them. The int64_t matters, since 5 << 30 doesn't fit into an int.
    const Case cases[] = {
        {1023, "1023", "1.0KB/s"},
        {1536, "1.5KB", "1.5KB/s"},
        {1048576, "1.0MB", "1.0MB/s"},
        {int64_t{5} << 30, "5,120.0MB", "5,120.0MB/s"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Tools::GetProperFileSizeUnitString(c.size, true), c.withUnit);
        EXPECT_EQ(Tools::GetProperBytesPerSpeedUnitString(c.size), c.speed);
    }
    EXPECT_EQ(Tools::GetProperFileSizeUnitString(1536, false), "1.5");
}

TEST(Tools, TheVolumeOfASound)
{
    struct Case {
        const char* path;
        SettingType volume;
    };

    // "BGM" in the name wins over the folder, in upper or lower case: BGM_Title and Click share a
    // folder but not a setting. Below Snd, the folders Voice and Dialogue make a voice and Hit
    // makes a sound effect. A path that matches nothing has no setting.
    const Case cases[] = {
        {"ResourcesAssets/UI/Sound/BGM_Title", SettingType::BGM},
        {"ResourcesAssets/UI/Sound/Click", SettingType::SE},
        {"Other/bgm_x", SettingType::BGM},
        {"Prefabs/SND/Voice/Ann/hit", SettingType::VOICE},
        {"Prefabs/Snd/Dialogue/x", SettingType::VOICE},
        {"Prefabs/Snd/Hit/x", SettingType::SE},
        {"Prefabs/Effect/x", SettingType::NONE},
        {"", SettingType::NONE},
    };
    for (const Case& c : cases)
        EXPECT_EQ(Tools::GetSoundSettingTypeByFullPath(c.path), c.volume) << c.path;
}

TEST(Tools, AnglesGoClockwise)
{
    struct Case {
        Vec3 from, to;
        float angle;
    };

    // The angle runs from 0 up towards 360 instead of being signed, so the order of the arguments
    // counts: from z to x is 90, from x back to z is 270. Lengths don't matter, and a vector
    // without a direction gives 0.
    const Case cases[] = {
        {{0, 0, 1}, {1, 0, 0}, 90}, {{0, 0, 1}, {-1, 0, 0}, 270}, {{0, 0, 1}, {0, 0, -5}, 180},
        {{0, 0, 1}, {}, 0},         {{1, 0, 0}, {0, 0, 1}, 270},
    };
    for (const Case& c : cases)
        EXPECT_NEAR(Tools::GetAngle(c.from, c.to), c.angle, 1e-3f) << c.angle;
}

TEST(Tools, NearMeansNearOnTheGround)
{
    // The height of 5 is ignored. Without a third argument the limit is 0.1, and the limit itself
    // still counts as near.
    EXPECT_TRUE(Tools::IsNearInPlane({}, {0.1f, 5, 0}));
    EXPECT_FALSE(Tools::IsNearInPlane({}, {0.11f, 0, 0}));
    // 3 and 4 on the ground give a distance of exactly 5.
    EXPECT_TRUE(Tools::IsNearInPlane({}, {3, 0, 4}, 5));
}

TEST(Tools, BoxesThatTouchIntersect)
{
    // The second vector holds half sizes, so this box reaches from -1 to 1 on each axis. A
    // neighbour at 2.00004 begins at 1.00004, and that gap of 0.00004 still counts as touching;
    // the gap of 0.001 in the next check doesn't.
    const Bounds box{{}, {1, 1, 1}};
    EXPECT_TRUE(Tools::IsIntersectsBound(box, {{2.00004f, 0, 0}, {1, 1, 1}}));
    EXPECT_FALSE(Tools::IsIntersectsBound(box, {{2.001f, 0, 0}, {1, 1, 1}}));
    EXPECT_FALSE(Tools::IsIntersectsBound(box, {{0, 0, -2.5f}, {1, 1, 1}}));
    EXPECT_FALSE(Tools::IsIntersectsBound({}, {{}, {5, 5, 5}})); // a fighter whose colliders are off
}

// The same as if the engine turned a transform that stands upright.
TEST(Tools, VectorsTurnWithoutTheRoll)
{
    // The parent is turned and doubled in size, so a helper that looked at the model's own values
    // alone would give a different result.
    Transform* parent = SceneObject::Create("parent")->transform;
    parent->SetRotation(Quat::Euler(0, 40, 0));
    parent->SetLocalScale({2, 2, 2});
    Transform* model = SceneObject::Create("model", parent)->transform;
    Transform* upright = SceneObject::Create("upright", parent)->transform;
    model->SetRotation(Quat::Euler(10, 20, 30));
    upright->SetRotation(Quat::Euler(10, 20, 0));
    // A mirrored axis and an uneven scale show whether scale and rotation are applied in the right
    // order. Both transforms get the same one, so the 30 degrees of roll stay their sole
    // difference.
    for (Transform* each : {model, upright})
        each->SetLocalScale({-1, 1, 3});

    const Vec3 v{1, 2, 3};
    const auto expectNear = [](Vec3 a, Vec3 b) { EXPECT_LT(Length(a - b), 1e-4f) << a.x << " " << a.y << " " << a.z; };
    expectNear(Tools::TransformVector(model, v), upright->VectorToWorld(v));
    expectNear(Tools::InverseTransformVector(model, v), upright->VectorToLocal(v));
    expectNear(Tools::TransformDirection(model, v), upright->DirectionToWorld(v));
    expectNear(Tools::InverseTransformDirection(model, v), upright->DirectionToLocal(v));
    // Without a transform the vector comes back unchanged.
    EXPECT_EQ(Tools::TransformVector(nullptr, v), v);
}

TEST(Tools, ShadowsOfAModelShareTheirMaterial)
{
    SceneObject* model = SceneObject::Create("model");
    Material own, shadow;

    struct Case {
        const char* name;
        bool isShadow;
    };

    // Case doesn't matter in the name, but a name that ends in "Shadow" isn't enough: Fx_Shadow
    // keeps its materials. The parts of earlier rounds stay below the model, so later calls meet
    // them again.
    for (const Case& c : {Case{"Body", false}, {"Mesh_SHADOW", true}, {"Fx_Shadow", false}}) {
        SceneObject* part = SceneObject::Create(c.name, model->transform);
        // Two materials to begin with, because a shadow part must end up with a list of one and
        // not just with a new first entry.
        part->Add<Renderer>()->materials = {&own, &own};
        // Parts that are switched off have to be found too.
        part->SetActive(false);
        Tools::SetShadowMaterial(model, &shadow);
        const Ref<Renderer> renderer = part->Get<Renderer>();
        EXPECT_EQ(renderer->materials.size(), c.isShadow ? 1u : 2u) << c.name;
        EXPECT_EQ(renderer->materials[0], c.isShadow ? &shadow : &own) << c.name;
        EXPECT_EQ(renderer->receivesShadows, !c.isShadow) << c.name;
        EXPECT_EQ(part->layer, c.isShadow ? 27 : 0) << c.name;
    }
}

TEST(Tools, BonesHaveTheirNames)
{
    Transform* model = SceneObject::Create("model")->transform;
    Transform* name =
        SceneObject::Create("Headname", SceneObject::Create("Bip001 Spine1", model)->transform)->transform;
    // The bones lie at different depths, so the search must go below the direct children. Names
    // match as a whole: "Headname" is the bone Name, but it doesn't pass for Head.
    EXPECT_EQ(Tools::FindBone(ZoomCamera_Bone::Name, model), name);
    EXPECT_EQ(Tools::FindBone(ZoomCamera_Bone::Spine1, model), name->Parent());
    EXPECT_FALSE(Tools::FindBone(ZoomCamera_Bone::Head, model));
    EXPECT_FALSE(Tools::FindBone(ZoomCamera_Bone{11}, model));
}

TEST(Tools, SearchesStayBelowTheirStart)
{
    Transform* model = SceneObject::Create("model")->transform;
    Transform* arm = SceneObject::Create("arm", model)->transform;
    Transform* hand = SceneObject::Create("left hand", arm)->transform;
    Transform* other = SceneObject::Create("right hand", model)->transform;
    // Both hands contain the text. The left one is found although it lies deeper, because the
    // search finishes the branch of the arm before it goes on to the next child.
    EXPECT_EQ(Tools::FindChildContainsName(model, "hand"), hand);
    EXPECT_EQ(Tools::FindChild(model, hand), hand);
    // The other hand is in the same model but not below the arm. A missing start also finds
    // nothing instead of failing.
    EXPECT_FALSE(Tools::FindChild(arm, other));
    EXPECT_FALSE(Tools::FindChild(nullptr, hand));
}

TEST(Tools, StatesHaveNamesAndSomeAreSkills)
{
    // A state within the range that has no name is shown as its number, like 99. Numbers outside
    // the range, here -1 and 103, give an empty text.
    const std::pair<int32_t, const char*> names[] = {
        {-1, ""}, {1, "Idle_Battle"}, {99, "99"}, {102, "Grab_Stand_Back"}, {103, ""}};
    for (const auto& [state, name] : names)
        EXPECT_EQ(Tools::GetAnimationStateName(Ombrine_AnimationState{state}), name);
    // The numbers sit at the borders of the skill ranges: 14 and 16 are skills while 15 between
    // them isn't, and 22 and 60 are the last before 23 and 61.
    for (int32_t state : {13, 14, 16, 22, 55, 60, 66, 73, 75, 91, 94, 96, 97})
        EXPECT_TRUE(Tools::IsSkillButton(Ombrine_AnimationState{state})) << state;
    for (int32_t state : {-1, 12, 15, 23, 54, 61, 74, 92, 95, 98})
        EXPECT_FALSE(Tools::IsSkillButton(Ombrine_AnimationState{state})) << state;
}

TEST(Tools, KnowsAFullDisk)
{
    // A used-up quota counts as a full disk as well, and either error category will do. The code
    // of the error decides, so an exception that merely says "disk full" doesn't count.
    EXPECT_TRUE(Tools::IsDiskFull(std::system_error(ENOSPC, std::generic_category())));
    EXPECT_TRUE(Tools::IsDiskFull(std::system_error(EDQUOT, std::system_category())));
    EXPECT_FALSE(Tools::IsDiskFull(std::system_error(EACCES, std::generic_category())));
    EXPECT_FALSE(Tools::IsDiskFull(std::runtime_error("disk full")));
}

TEST(Tools, AWindowOfTimeExcludesItsEnd)
{
    const DateTime now = DateTime{} + TimeSpan::OfHours(9);
    const DateTime later = now + TimeSpan::OfMinutes(1);
    // Stops the clock at 9:00, so the borders can be hit exactly. The checks below are EXPECTs,
    // which let the test run on to the line that restores the clock; a failing ASSERT would return
    // before it and leave later tests with the stopped one.
    const auto before = std::exchange(DateTimeExts::ServerTimeNow, [=] { return now; });
    EXPECT_TRUE(Tools::IsBeetweenDateTime(now, later));
    EXPECT_FALSE(Tools::IsBeetweenDateTime(DateTime{}, now));
    // The variant with whole hours follows the same rule: at 9:00 the window from 9 to 10 has
    // begun and the one from 8 to 9 is over.
    EXPECT_TRUE(Tools::IsBeetweenDateTime(9, 10));
    EXPECT_FALSE(Tools::IsBeetweenDateTime(8, 9));
    EXPECT_FALSE(Tools::IsInDateTime_Now(now));
    DateTimeExts::ServerTimeNow = before;
}
