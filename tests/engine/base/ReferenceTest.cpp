#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Pool.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"
#include "tests/engine/Teller.h"

#include <gtest/gtest.h>

namespace {
struct Armed {
    virtual ~Armed() = default;
    virtual int32_t Power() const = 0;
};

// An interface stands before the component.
struct Fighter : Armed, Component {
    struct Hold {
        Ref<SceneObject> object;
        int32_t grip = 0;
        FIELDS(Hold, object, grip)
    };

    int32_t Power() const override { return power; }

    int32_t power = 1, notListed = 1;
    Ref<Fighter> rival;
    Ref<Armed> armed;
    Ref<Transform> place;
    std::vector<Hold> holds;

    void OnTap(Object* what) { power = what == object ? 100 : -1; }
    FIELDS_OF(Fighter, Component, power, rival, armed, place, holds)
    METHODS(Fighter, OnTap)
};

REGISTER(Fighter);
} // namespace

TEST(References, ReadAsNullOnceTheirObjectIsGone)
{
    struct Case {
        const char* what;
        void (*end)(SceneObject* object);
    };

    const Case cases[] = {
        {"object destroyed",
         [](SceneObject* o) {
             Destroy(o);
             Application::Step();
         }},
        {"object destroyed now", [](SceneObject* o) { DestroyNow(o); }},
        {"component destroyed", [](SceneObject* o) { Destroy(o->Get<Fighter>()); }},
        {"its place in memory and its slot used again",
         [](SceneObject* o) {
             DestroyNow(o);
             Application::Step();
             for (int32_t i = 0; i < 10; ++i)
                 SceneObject::Create("")->Add<Fighter>();
         }},
        {"a new start", [](SceneObject*) { Application::Reset(); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        SceneObject* object = SceneObject::Create("");
        const Ref<Fighter> fighter = object->Add<Fighter>();
        const Ref<Armed> armed = fighter;
        const Ref<Component> snapshot = fighter;
        EXPECT_EQ(armed->Power(), 1);
        EXPECT_EQ(snapshot->object, object);
        c.end(object);
        EXPECT_FALSE(fighter);
        EXPECT_FALSE(armed);
        EXPECT_FALSE(snapshot);
        EXPECT_TRUE(snapshot.WasSet());
        EXPECT_THROW(armed->Power(), MissingObject);
    }
}

TEST(References, EventsCallWhoListenedWhenTheyWereRaised)
{
    Event<int32_t> event;
    SceneObject* owner = SceneObject::Create("");
    std::vector<Subscription> kept;
    event.Add(owner, [&](int32_t) { Tell("owned"); });
    event.Add(nullptr, [&](int32_t) { Tell("of nobody"); });
    kept.push_back(event.Subscribe([&](int32_t) {
        Tell("first");
        kept[1].End();
        kept.push_back(event.Subscribe([](int32_t) { Tell("new"); }));
        throw std::runtime_error("on purpose");
    }));
    kept.push_back(event.Subscribe([](int32_t) { Tell("ended"); }));
    kept.push_back(event.Subscribe([](int32_t value) { Tell(std::to_string(value)); }));
    event.Raise(1);
    EXPECT_EQ(Told(), "owned first 1");
    DestroyNow(owner);
    kept[0].End();
    event.Raise(2);
    EXPECT_EQ(Told(), "2 new");
    event.Clear();
    event.Raise(3);
    EXPECT_EQ(Told(), "");
}

TEST(Copies, ReferencesInwardPointIntoTheCopy)
{
    SceneObject* outside = SceneObject::Create("outside");
    SceneObject* a = SceneObject::Create("a");
    SceneObject* b = SceneObject::Create("b", a->transform);
    const Ref<Fighter> fighter = a->Add<Fighter>(), rival = b->Add<Fighter>();
    b->SetActive(false);
    b->transform->SetLocalPosition({1, 2, 3});
    fighter->power = 7; // a changed live object is copied as it is now
    fighter->notListed = 7;
    fighter->rival = rival;
    fighter->armed = rival;
    fighter->place = b->transform;
    fighter->holds = {{outside, 1}, {b, 2}, {nullptr, 3}};
    internal::BoundCall& call = internal::BoundCalls(*a).emplace_back();
    call.widget = fighter;
    call.target = rival;
    call.method = &ClassOf<Fighter>().methods.front();
    call.argument.emplace(b);

    SceneObject* copy = Instantiate(Instantiate(a));
    const Ref<Fighter> twin = copy->Get<Fighter>();
    SceneObject* child = copy->transform->Children().at(0)->object;
    EXPECT_EQ(twin->power, 7);
    EXPECT_EQ(twin->notListed, 1);
    EXPECT_EQ(twin->rival, child->Get<Fighter>());
    EXPECT_EQ(twin->armed->Power(), 1);
    EXPECT_EQ(dynamic_cast<Fighter*>(twin->armed.Get()), child->Get<Fighter>());
    EXPECT_EQ(twin->place, child->transform);
    EXPECT_EQ(twin->holds.at(0).object, outside);
    EXPECT_EQ(twin->holds.at(1).object, child);
    EXPECT_FALSE(twin->holds.at(2).object.WasSet());
    EXPECT_FALSE(child->IsActive());
    EXPECT_EQ(child->transform->LocalPosition(), (Vec3{1, 2, 3}));
    internal::CallBound(*twin);
    EXPECT_EQ(child->Get<Fighter>()->power, 100);
    EXPECT_EQ(rival->power, 1);
}

TEST(Copies, OfTemplatesAndIntoThemselves)
{
    SceneObject* original = internal::CreateTemplate("a");
    original->Add<Teller>();
    SceneObject* part = internal::CreateTemplate("b", original->transform);
    part->Add<Teller>();
    part->transform->SetLocalPosition({1, 0, 0});
    Application::Step();
    EXPECT_FALSE(World::FindByName("a"));
    EXPECT_EQ(original->FindAllBelow<Teller>().size(), 2u);
    EXPECT_EQ(original->SceneName(), "");
    EXPECT_EQ(Told(), "");

    SceneObject* live = Instantiate(original);
    EXPECT_EQ(Told(), "a.created b.created a.enabled b.enabled");
    Transform* bone = live->transform->Find("b");
    bone->SetLocalPosition({5, 0, 0});
    EXPECT_EQ(internal::TemplatePose(*bone).position, (Vec3{1, 0, 0}));
    EXPECT_EQ(part->transform->LocalPosition(), (Vec3{1, 0, 0}));

    Instantiate(live, live->transform);
    EXPECT_EQ(live->FindAllBelow<Teller>().size(), 4u);
    EXPECT_TRUE(internal::IsTemplate(*internal::CopyTemplate(*live)));
    EXPECT_EQ(World::FindAll<Teller>().size(), 4u);
}

TEST(LookUps, GoInOrder)
{
    SceneObject* a = SceneObject::Create("a");
    SceneObject* b = SceneObject::Create("b");
    SceneObject* c = SceneObject::Create("c", a->transform);
    SceneObject* d = SceneObject::Create("d", b->transform);
    for (SceneObject* object : {d, a, c, b})
        object->Add<Fighter>();
    d->Get<Fighter>()->SetEnabled(false);
    c->SetActive(false);
    b->transform->SetParent(a->transform);
    const auto names = [](const std::vector<Ref<Armed>>& found) {
        std::string names;
        for (const Ref<Armed>& each : found)
            names += dynamic_cast<Fighter*>(each.Get())->object->name;
        return names;
    };

    struct Case {
        const char* what;
        std::string found, expected;
    };

    const Case cases[] = {
        {"below, active", names(a->FindAllBelow<Armed>()), "abd"},
        {"below, all", names(a->FindAllBelow<Armed>(Which::All)), "acbd"},
        {"in the world, active: in order of creation", names(World::FindAll<Armed>()), "dab"},
        {"in the world, all", names(World::FindAll<Armed>(Which::All)), "dacb"},
        {"above", names({d->FindAbove<Armed>()}), "d"},
        {"the first in the world", names({World::Find<Armed>()}), "d"},
        {"the first below", names({b->FindBelow<Armed>()}), "b"},
    };
    for (const Case& each : cases)
        EXPECT_EQ(each.found, each.expected) << each.what;
    EXPECT_EQ(d->FindAbove<Transform>(), d->transform);
    EXPECT_EQ(World::FindAll<Transform>(Which::All).size(), 4u);
}

TEST(Transform, KeepsItsPlaceInTheWorld)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->transform->SetPosition({1, 2, 3});
    parent->transform->SetRotation(Quat::Euler(0, 90, 0));
    parent->transform->SetLocalScale({2, 2, 2});
    Transform* child = SceneObject::Create("child")->transform;
    child->SetPosition({4, 5, 6});
    const auto near = [](Vec3 a, Vec3 b) { return Length(a - b) < 1e-4f; };
    child->SetParent(parent->transform);
    EXPECT_TRUE(near(child->Position(), {4, 5, 6}));
    EXPECT_TRUE(near(child->Forward(), {0, 0, 1}));
    EXPECT_TRUE(near(child->WorldScale(), {1, 1, 1}));
    child->SetParent(nullptr, Keep::Local);
    EXPECT_TRUE(near(child->Position(), parent->transform->PointToLocal({4, 5, 6})));
    child->SetParent(parent->transform, Keep::Local);
    EXPECT_TRUE(near(child->Position(), {4, 5, 6}));
    EXPECT_TRUE(near(parent->transform->Forward(), {1, 0, 0}));
    parent->transform->SetParent(child); // refused
    EXPECT_EQ(parent->transform->Parent(), nullptr);
}

TEST(Transform, ChangesItsPlaceAmongSiblings)
{
    struct Case {
        int32_t from, to;
        const char* order;
    };

    const Case cases[] = {{0, 2, "bcad"}, {3, 1, "adbc"}, {1, -1, "acdb"}, {1, 99, "acdb"}, {2, 2, "abcd"}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.order);
        Application::Reset();
        SceneObject* parent = SceneObject::Create("");
        for (const char* name : {"a", "b", "c", "d"})
            SceneObject::Create(name, parent->transform);
        parent->transform->Children()[c.from]->SetSiblingIndex(c.to);
        std::string order;
        for (const Transform* child : parent->transform->Children())
            order += child->object->name;
        EXPECT_EQ(order, c.order);
    }
}

TEST(Pool, MakesRoomByItsRules)
{
    using WhenEmpty = Pool::WhenEmpty;

    struct Case {
        const char* what;
        WhenEmpty whenEmpty, whenFull;
        const char* objects;
    };

    const Case cases[] = {
        {"grows up to its size, then beyond it", WhenEmpty::Grow, WhenEmpty::Grow, "1 2 3 4"},
        {"grows, then takes the oldest", WhenEmpty::Grow, WhenEmpty::ReuseOldest, "1 2 3 1"},
        {"grows, then gives none", WhenEmpty::Grow, WhenEmpty::Fail, "1 2 3 -"},
        {"does not grow", WhenEmpty::Fail, WhenEmpty::Fail, "1 - - -"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        SceneObject* original = internal::CreateTemplate("Spark");
        original->Add<Teller>();
        const Ref<Pool> pool = SceneObject::Create("pool")->Add<Pool>();
        EXPECT_TRUE(pool->Init(original, 1, 1, 3, c.whenEmpty, c.whenFull));
        EXPECT_EQ(Told(), "");
        std::vector<SceneObject*> seen;
        std::string objects;
        for (int32_t i = 0; i < 4; ++i) {
            SceneObject* spawned = pool->Spawn(Hash("Spark"), nullptr, {1, 2, 3}, {}, true, true);
            if (spawned && std::ranges::find(seen, spawned) == seen.end())
                seen.push_back(spawned);
            const auto at = std::ranges::find(seen, spawned);
            objects += (i ? " " : "") + (spawned ? std::to_string(at - seen.begin() + 1) : std::string("-"));
        }
        EXPECT_EQ(objects, c.objects);
    }
}

TEST(Pool, GivesBackWhatWasPutBack)
{
    SceneObject* original = internal::CreateTemplate("Spark");
    original->Add<Teller>();
    original->transform->SetLocalPosition({7, 0, 0});
    const Ref<Pool> pool = SceneObject::Create("pool")->Add<Pool>();
    pool->Init(original, 1, 1, 1, Pool::WhenEmpty::Grow, Pool::WhenEmpty::Fail);
    Teller::s_inside["Spark.enabled"] = [](Teller& self) { Tell(fmt::format("at {}", self.transform->Position().x)); };
    const auto spawn = [&](bool place) { return pool->Spawn(Hash("Spark"), nullptr, {1, 0, 0}, {}, place, true); };

    const Ref<SceneObject> spark = spawn(true);
    EXPECT_EQ(Told(), "Spark.created Spark.enabled at 1");
    pool->Despawn(spark);
    pool->Despawn(spark);
    EXPECT_EQ(spawn(false), spark);
    EXPECT_EQ(Told(), "Spark.disabled Spark.enabled at 7");
    EXPECT_FALSE(spawn(true));
    DestroyNow(spark); // by somebody else: the pool makes another
    Told();
    EXPECT_TRUE(spawn(true));
    EXPECT_EQ(Told(), "Spark.created Spark.enabled at 1");
    EXPECT_TRUE(pool->Remove(Hash("Spark")));
    EXPECT_FALSE(spawn(true));
}
