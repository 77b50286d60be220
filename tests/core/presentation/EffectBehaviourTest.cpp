#include "core/ids/core.h"
#include "core/pool/UnscaledTimeParticle.h"
#include "core/presentation/animation/AnimationEventKey.h"
#include "core/presentation/animation/PlaySpineAnimationList.h"
#include "core/presentation/materials/MaterialUVAnimation.h"
#include "core/presentation/materials/MaterialWaveSpeedSmoothMove.h"
#include "core/presentation/materials/Neonsign.h"
#include "core/presentation/materials/SetRenderQueue.h"
#include "core/presentation/materials/ShaderUVLock.h"
#include "core/presentation/particles/AnimatorUpdateModeParticle.h"
#include "core/presentation/particles/UIParticleScale.h"
#include "core/time/Time.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/SkeletonGraphic.h"

#include <gtest/gtest.h>

namespace {
Ref<Renderer> Screen()
{
    Application::Reset();
    const Ref<Renderer> screen = SceneObject::Create("screen")->Add<Renderer>();
    screen->materials = {Material::Create("Sheet"), nullptr, Material::Create("Frame")};
    return screen;
}
} // namespace

TEST(MaterialUVAnimation, ShowsTheCellsOfItsSheet)
{
    using Loop = MaterialUVAnimation_eLoopType;

    struct Case {
        const char* what;
        Loop loop;
        bool repeats;
        int32_t columns, rows;
        float perSecond;
        std::vector<int32_t> cells;
    };

    const Case cases[] = {
        {"round and round", Loop::Linear, true, 4, 2, 10, {1, 2, 3, 4, 5, 6, 7, 0, 1}},
        {"there and back", Loop::PingPong, true, 4, 2, 10, {1, 2, 3, 4, 5, 6, 7, 6, 5, 4, 3, 2, 1, 0, 1, 2}},
        {"once", Loop::Linear, false, 4, 2, 10, {1, 2, 3, 4, 5, 6, 7, 7, 7}},
        {"a still one", Loop::Linear, true, 4, 2, 0, {1, 1, 1}},
        {"faster than the clock can tell", Loop::Linear, true, 4, 2, 1e18f, {1, 2, 3}},
        {"no sheet", Loop::PingPong, true, 0, 0, 10, {0, 0, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<Renderer> screen = Screen();
        screen->object->SetActive(false);
        const Ref<MaterialUVAnimation> sheet = screen->object->Add<MaterialUVAnimation>();
        sheet->m_nMaxCols = c.columns;
        sheet->m_nMaxRows = c.rows;
        sheet->m_loopStyle = c.loop;
        sheet->m_bRepeat = c.repeats;
        sheet->m_fFramePerSecond = c.perSecond;
        screen->object->SetActive(true);
        std::vector<int32_t> cells;
        while (cells.size() < c.cells.size()) {
            const Vec2 offset = screen->materials[0]->textureOffset;
            cells.push_back(static_cast<int32_t>(offset.x * 4 + offset.y * 8 + 0.5f));
            Application::Step(0.1);
        }
        EXPECT_EQ(cells, c.cells);
    }
}

TEST(MaterialWaves, FollowTheObject)
{
    const Ref<Renderer> water = Screen();
    water->object->Add<MaterialWaveSpeedSmoothMove>();
    water->transform->SetPosition({8, 7, 0});
    Application::Step();
    const Vec4 target = water->materials[0]->Get("_target_position");
    EXPECT_EQ((Vec3{target.x, target.y, target.z}), (Vec3{1, 1, 0}));
    EXPECT_EQ(target.w, 2);
    EXPECT_EQ(water->materials[0]->Get("_Wave_Speed").x, 3);
}

TEST(Neonsign, FlickersWithTheGamesTime)
{
    const Ref<Renderer> sign = Screen();
    const Ref<Neonsign> neon = sign->object->Add<Neonsign>();
    neon->intensity.keys = {{0, 0, 0, 1}, {1, 1, 1, 0}, {2, 2, 0, 0}}; // beyond 1 it is as bright as it gets
    const auto next = [&] {
        Application::Step(0.5);
        return sign->materials[2]->Get("_Intensity").x;
    };
    EXPECT_FLOAT_EQ(next(), 0);
    EXPECT_FLOAT_EQ(next(), 5);
    Time::SetTimeScale(0);
    EXPECT_FLOAT_EQ(next(), 10);
    EXPECT_FLOAT_EQ(next(), 10);
    Time::SetTimeScale(1);
    EXPECT_FLOAT_EQ(next(), 10);
    EXPECT_FLOAT_EQ(next(), 10);
    EXPECT_FLOAT_EQ(next(), 0);
    neon->isLoop = false;
    for (int32_t i = 0; i < 9; ++i)
        next();
    EXPECT_FLOAT_EQ(next(), 10);
}

TEST(MaterialUVAnimation, PlaysASheetOfMoreCellsThan32BitsCount)
{
    const Ref<Renderer> screen = Screen();
    screen->object->SetActive(false);
    const Ref<MaterialUVAnimation> sheet = screen->object->Add<MaterialUVAnimation>();
    sheet->m_nMaxCols = 65536;
    sheet->m_nMaxRows = 65536;
    screen->object->SetActive(true);
    Application::Step(1);
    EXPECT_EQ(sheet->m_nCurrentIndex, 2);
}

TEST(ShaderUVLock, HoldsTexturesInPlace)
{
    const Ref<Renderer> screen = Screen();
    const Ref<ShaderUVLock> lock = SceneObject::Create("all")->Add<ShaderUVLock>();
    screen->transform->SetParent(lock->transform);
    lock->OnCreated();
    lock->m_scale = {2, 2};
    const Ref<MaterialUVAnimation> flipbook = screen->object->Add<MaterialUVAnimation>();
    flipbook->m_nMaxCols = 4;
    flipbook->StartAnimation();
    Application::Step(1);
    EXPECT_EQ(flipbook->m_nCurrentIndex, 2);
    EXPECT_EQ(screen->materials[0]->textureScale, (Vec2{2, 2}));
    EXPECT_EQ(screen->materials[2]->textureScale, (Vec2{2, 2}));
    EXPECT_EQ(screen->materials[0]->textureOffset, Vec2{});
}

TEST(SetRenderQueue, CountsFromTheRoot)
{
    const Ref<Renderer> glass = Screen();
    const Ref<SetRenderQueue> order = glass->object->Add<SetRenderQueue>();
    order->queue = 2;
    const Ref<SetRenderQueueRoot> root = SceneObject::Create("root")->Add<SetRenderQueueRoot>();
    root->rootQueue = 10;
    glass->transform->SetParent(root->transform);
    Application::Step();
    EXPECT_EQ(glass->materials[2]->renderQueue, 3001);
    order->SetEnabled(false);
    order->SetEnabled(true);
    EXPECT_EQ(glass->materials[2]->renderQueue, 3012);
}

TEST(AnimatorUpdateModeParticle, RunsAsFastAsTheFighter)
{
    using enum Animator::Mode;

    struct Case {
        const char* what;
        float speed;
        bool appliesSpeed;
        Animator::Mode mode;
        float progress;
    };

    const Case cases[] = {
        {"as slow", 0.5f, true, ByHand, 0.125f},          {"frozen with it", 0, true, ByHand, 0},
        {"only its clock", 0.5f, false, ByHand, 0.25f},   {"without slow motion", 1, true, Unscaled, 0.5f},
        {"nor outside a duel", 1, true, FixedStep, 0.5f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Animator> fighter = SceneObject::Create("fighter")->Add<Animator>();
        fighter->mode = c.mode;
        fighter->now.speed = c.speed;
        const Ref<AnimatorUpdateModeParticle> effect = SceneObject::Create("effect")->Add<AnimatorUpdateModeParticle>();
        effect->ApplyOwnerAnimationSpeed = false;
        const Ref<ParticleSystem> fire = SceneObject::Create("fire", effect->transform)->Add<ParticleSystem>();
        SceneObject* own = SceneObject::Create("own time", effect->transform);
        own->Add<UnscaledTimeParticle>();
        const Ref<ParticleSystem> smoke = SceneObject::Create("smoke", own->transform)->Add<ParticleSystem>();
        Application::Step(0);
        EXPECT_TRUE(effect->ApplyOwnerAnimationSpeed) << "its start switches this on";
        effect->TargetAnimator = fighter;
        effect->ApplyOwnerAnimationSpeed = c.appliesSpeed;
        Time::SetTimeScale(0.5f);
        Application::Step(0.5);
        EXPECT_FLOAT_EQ(fire->Progress(), c.progress);
        EXPECT_FLOAT_EQ(smoke->Progress(), 0.5f);
    }
}

TEST(UIParticleScale, FollowsItsPartOfTheInterface)
{
    Transform* panel = SceneObject::Create("panel")->transform;
    panel->SetLocalScale({0.5f, 1, 1});
    const Ref<ParticleSystem> spark = SceneObject::Create("spark")->Add<ParticleSystem>();
    spark->startSize = 4;
    spark->object->Add<UIParticleScale>()->m_transTarget = SceneObject::Create("icon", panel)->transform;
    Application::Step();
    EXPECT_EQ(spark->startSize, 2);
    spark->startSize = 3; // left alone while the scale stays
    Application::Step();
    EXPECT_EQ(spark->startSize, 3);
}

TEST(AnimationEventKey, StartsParticles)
{
    const Ref<AnimationEventKey> key = SceneObject::Create("fighter")->Add<AnimationEventKey>();
    EXPECT_TRUE(key->object->Call("OnPlayEffect"));
    key->particle = SceneObject::Create("dust")->Add<ParticleSystem>();
    key->particle->Stop();
    key->object->Call("OnPlayEffect");
    EXPECT_TRUE(key->particle->IsPlaying());
}

TEST(PlaySpineAnimationList, PlaysAllOneAfterTheOther)
{
    const auto character = [](std::map<std::string, float> animations) {
        const Ref<SkeletonGraphic> graphic = SceneObject::Create("")->Add<SkeletonGraphic>();
        SkeletonData* data = new SkeletonData;
        data->animations = std::move(animations);
        graphic->data = data;
        return graphic;
    };
    const Ref<SkeletonGraphic> empty = character({}), hero = character({{"greet", 0.5f}, {"idle", 1}});
    const Ref<PlaySpineAnimationList> list = SceneObject::Create("")->Add<PlaySpineAnimationList>();
    list->m_spine = {nullptr, empty, hero};
    list->PlaySpineAnimaition();
    EXPECT_EQ(hero->Playing(), "greet");
    Application::Step(0.25);
    EXPECT_EQ(hero->Playing(), "greet");
    Application::Step(0.25);
    EXPECT_EQ(hero->Playing(), "idle");
}
