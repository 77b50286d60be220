#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

namespace {
struct Queries : testing::Test {
    template <class T>
    Ref<T> Make(std::string name, Vec3 position, Vec3 turn = {})
    {
        SceneObject* object = SceneObject::Create(name);
        object->transform->SetLocalPosition(position);
        object->transform->SetLocalRotation(Quat::Euler(turn.x, turn.y, turn.z));
        return object->Add<T>();
    }

    static std::string Names(const Physics::Found& found)
    {
        std::string names;
        for (const Ref<Collider>& each : found)
            names += each->object->name + " ";
        return names;
    }

    Physics::Found found;
};

TEST_F(Queries, ShapesAreTestedAsTheyAre)
{
    const float half = std::sqrt(0.5f); // how far a unit box turned by 45 degrees reaches to the side
    const auto box = [&](Vec3 at, Vec3 turn) { Make<BoxCollider>("box", at, turn); };
    const auto ball = [&](Vec3 at, Vec3) { Make<SphereCollider>("ball", at); };
    const auto capsule = [&](Vec3 at, Vec3 turn) { Make<CapsuleCollider>("capsule", at, turn); };

    struct Case {
        const char* what;
        std::function<void(Vec3, Vec3)> make;
        Vec3 at, turn;
        bool byBall, byBox; // of radius 0.5; of size 1: both at the origin
    };

    const Case cases[] = {
        {"touching faces", box, {1, 0, 0}, {}, true, true},
        {"a gap", box, {1.01f, 0, 0}, {}, false, false},
        {"the turned box's edge reaches farther", box, {0.49f + half, 0, 0}, {0, 45, 0}, true, true},
        {"but its side does not", box, {0.85f, 0, 0.85f}, {0, 45, 0}, false, true},
        {"its bounds meet, the box doesn't", box, {1.1f, 0, 1.1f}, {0, 45, 0}, false, false},
        {"crossed edges", box, {0.5f + half - 0.01f, 0.5f + half - 0.01f, 0}, {45, 0, 0}, false, false},
        {"only a direction across two edges shows the gap", box, {1.05f, 1.05f, 0}, {45, 45, 0}, false, false},
        {"touching balls", ball, {1, 0, 0}, {}, true, true},
        {"a ball at a corner", ball, {0.8f, 0.8f, 0.8f}, {}, false, false},
        {"beside an edge", ball, {0.85f, 0.85f, 0}, {}, false, true},
        {"a capsule's side", capsule, {1, 0.4f, 0}, {}, true, true},
        {"its round end", capsule, {0.9f, 1.4f, 0}, {}, false, false},
        {"lying, it reaches as far as it is long", capsule, {1.5f, 0, 0}, {0, 0, 90}, true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        c.make(c.at, c.turn);
        Physics::OverlapSphere({}, 0.5f, AllLayers, found);
        EXPECT_EQ(!found.empty(), c.byBall) << "by the ball";
        Physics::OverlapBox({}, {0.5f, 0.5f, 0.5f}, {}, AllLayers, found);
        EXPECT_EQ(!found.empty(), c.byBox) << "by the box";
    }
}

TEST_F(Queries, FindWhatRunsNowInOrderOfCreation)
{
    const auto far = Make<SphereCollider>("far", {0.4f, 0, 0});
    const auto near = Make<BoxCollider>("near", {});
    const auto other = Make<SphereCollider>("other", {});
    other->isTrigger = true;
    other->object->layer = 3;
    const auto ask = [&](LayerMask layers = AllLayers) {
        Physics::OverlapSphere({}, 0.5f, layers, found);
        return Names(found);
    };
    EXPECT_EQ(ask(), "far near other ");
    EXPECT_EQ(ask(1 << 3), "other ");
    far->transform->SetPosition({5, 0, 0});
    EXPECT_EQ(ask(), "near other ");
    near->SetEnabled(false);
    EXPECT_FALSE(near->WorldBounds().Intersects({{}, {9, 9, 9}}));
    other->object->SetActive(false);
    EXPECT_EQ(ask(), "");
    near->SetEnabled(true);
    far->transform->SetPosition({});
    EXPECT_EQ(ask(), "far near ");
}

TEST_F(Queries, RaysHitTheNearestFirst)
{
    Make<BoxCollider>("around", {});
    Make<SphereCollider>("ball", {4, 0, 0});
    Make<BoxCollider>("box", {3, 0, 0});
    Make<BoxCollider>("same", {3, 0, 0});
    Make<CapsuleCollider>("capsule", {6, 0, 0}, {0, 0, 90});
    std::string names;
    std::vector<float> distances;
    for (const RayHit& hit : Physics::RaycastAll({}, {2, 0, 0}, 10, AllLayers)) {
        names += hit.collider->object->name + " ";
        distances.push_back(hit.distance);
    }
    EXPECT_EQ(names, "box same ball capsule ") << "not what it starts in";
    EXPECT_EQ(distances, (std::vector<float>{2.5f, 2.5f, 3.5f, 5}));
    const std::optional<RayHit> first = Physics::Raycast({}, {1, 0, 0}, 10, AllLayers);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->collider->object->name, "box");
    EXPECT_EQ(first->point, (Vec3{2.5f, 0, 0}));
    EXPECT_FALSE(Physics::Raycast({}, {1, 0, 0}, 2, AllLayers)) << "too short";
    EXPECT_FALSE(Physics::Raycast({}, {0, 1, 0}, 10, AllLayers));
}
} // namespace
