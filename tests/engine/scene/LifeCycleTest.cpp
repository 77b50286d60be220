#include "engine/base/Files.h"
#include "engine/scene/World.h"
#include "tests/engine/Teller.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

REGISTER(Teller);

namespace {
// a with the children b and c, switched off at first.
SceneObject* MakeFamily()
{
    SceneObject* a = MakeTeller("a", nullptr, false);
    MakeTeller("b", a);
    MakeTeller("c", a);
    return a;
}

Teller* In(SceneObject* object, std::string_view name)
{
    return object->transform->FindBelow(name)->object->Get<Teller>();
}
} // namespace

TEST(LifeCycle, RunsHooksInOrder)
{
    struct Case {
        const char* what;
        void (*run)();
        const char* told;
    };

    const Case cases[] = {
        {"added to an active object", [] { MakeTeller("a"); }, "a.created a.enabled"},
        {"added to an inactive object", [] { MakeTeller("a", nullptr, false); }, ""},
        {"first activation", [] { MakeFamily()->SetActive(true); },
         "a.created b.created c.created a.enabled b.enabled c.enabled"},
        {"first activation with a component and an object that are off",
         [] {
             SceneObject* a = MakeFamily();
             In(a, "b")->SetEnabled(false);
             In(a, "c")->object->SetActive(false);
             a->SetActive(true);
             Tell("-");
             In(a, "b")->SetEnabled(true);
             In(a, "c")->object->SetActive(true);
         },
         "a.created b.created a.enabled - b.enabled c.created c.enabled"},
        {"later activations",
         [] {
             SceneObject* a = MakeFamily();
             a->SetActive(true);
             Told();
             a->SetActive(false);
             a->SetActive(true);
         },
         "a.disabled b.disabled c.disabled a.enabled b.enabled c.enabled"},
        {"the present value again",
         [] {
             SceneObject* a = MakeTeller("a");
             Told();
             a->SetActive(true);
             In(a, "a")->SetEnabled(true);
         },
         ""},
        {"copy of an active object",
         [] {
             SceneObject* a = MakeFamily();
             a->SetActive(true);
             Told();
             Instantiate(a);
         },
         "a.created b.created c.created a.enabled b.enabled c.enabled"},
        {"copy of an inactive object", [] { Instantiate(MakeFamily()); }, ""},
        {"started right before the first step or frame, and only then",
         [] {
             MakeTeller("a");
             MakeTeller("b");
             Told();
             Application::Step();
             Application::Step();
         },
         "a.started b.started a.frame b.frame a.frame b.frame"},
        {"off and on within a frame",
         [] {
             SceneObject* a = MakeTeller("a");
             Teller::s_inside["a.frame"] = [](Teller& self) {
                 self.object->SetActive(false);
                 self.object->SetActive(true);
             };
             Told();
             Application::Step();
             Destroy(a);
         },
         "a.started a.frame a.disabled a.enabled"},
        {"one that another switches off is skipped at once",
         [] {
             MakeTeller("a");
             MakeTeller("b");
             Teller::s_inside["a.frame"] = [](Teller&) { World::FindByName("b")->SetActive(false); };
             Told();
             Application::Step();
         },
         "a.started b.started a.frame b.disabled"},
        {"one that is made in a step joins the frame",
         [] {
             MakeTeller("a");
             Teller::s_inside["a.started"] = [](Teller&) { MakeTeller("b"); };
             Told();
             Application::Step();
             Application::Step();
         },
         "a.started b.created b.enabled a.frame b.started b.frame a.frame b.frame"},
        {"into and out of a switched-off tree",
         [] {
             SceneObject* off = SceneObject::Create("off");
             off->SetActive(false);
             SceneObject* a = MakeTeller("a");
             a->transform->SetParent(off->transform);
             a->transform->SetParent(nullptr);
         },
         "a.created a.enabled a.disabled a.enabled"},
        {"destroyed at the end of the frame",
         [] {
             SceneObject* a = MakeFamily();
             a->SetActive(true);
             Told();
             Destroy(a);
             Tell(World::FindByName("b") ? "found" : "missing");
             Application::Step();
             Tell(World::FindByName("b") ? "found" : "missing");
         },
         "found a.started b.started c.started a.frame b.frame c.frame a.disabled b.disabled c.disabled "
         "a.destroyed b.destroyed c.destroyed missing"},
        {"destroyed before it ever ran", [] { DestroyNow(MakeFamily()); }, ""},
        {"a component that destroys itself in its first hook",
         [] {
             Teller::s_inside["a.created"] = [](Teller& self) { Destroy(&self); };
             SceneObject* a = MakeTeller("a");
             Tell(a->Get<Teller>() ? "found" : "missing");
             Application::Step();
         },
         "a.created a.destroyed missing"},
        {"an object that goes inside its own frame",
         [] {
             MakeFamily()->SetActive(true);
             Teller::s_inside["b.frame"] = [](Teller& self) { DestroyNow(self.transform->Parent()->object); };
             Told();
             Application::Step();
             Application::Step();
         },
         "a.started b.started c.started a.frame b.frame a.disabled b.disabled c.disabled a.destroyed b.destroyed "
         "c.destroyed"},
        {"a parent that goes in a hook of the child's end",
         [] {
             SceneObject* a = MakeFamily();
             a->SetActive(true);
             Teller::s_inside["b.destroyed"] = [](Teller& self) { DestroyNow(self.transform->Parent()->object); };
             Told();
             DestroyNow(In(a, "b")->object);
             Application::Step();
         },
         "b.disabled b.destroyed a.disabled c.disabled a.destroyed c.destroyed"},
        {"what is put below one that is being destroyed goes with it",
         [] {
             MakeTeller("b");
             Teller::s_inside["a.disabled"] = [](Teller& self) {
                 World::FindByName("b")->transform->SetParent(self.transform);
             };
             DestroyNow(MakeTeller("a"));
         },
         "b.created b.enabled a.created a.enabled a.disabled b.disabled b.destroyed a.destroyed"},
        {"what is made below one that has just gone is gone, too",
         [] {
             MakeTeller("a");
             Teller::s_inside["a.frame"] = [](Teller& self) {
                 DestroyNow(self.object);
                 const Ref<SceneObject> made = SceneObject::Create("b", self.transform),
                                        copy = Instantiate(self.object, self.transform);
                 self.transform->SetSiblingIndex(-1);
                 Tell(made || copy || self.object->Add<Teller>() ? "found" : "missing");
             };
             Told();
             Application::Step();
             Application::Step();
         },
         "a.started a.frame a.disabled a.destroyed missing"},
        {"its parent comes on while it goes",
         [] {
             SceneObject* a = MakeFamily();
             Teller::s_inside["b.destroyed"] = [](Teller& self) {
                 self.transform->Parent()->object->SetActive(false);
                 self.transform->Parent()->object->SetActive(true);
                 self.object->Add<Teller>();
             };
             a->SetActive(true);
             Told();
             DestroyNow(In(a, "b")->object);
             Application::Step();
         },
         "b.disabled b.destroyed a.disabled c.disabled a.enabled c.enabled a.started c.started a.frame c.frame"},
        {"enabled by its own first hook",
         [] {
             SceneObject* a = MakeFamily();
             In(a, "a")->SetEnabled(false);
             Teller::s_inside["a.created"] = [](Teller& self) { self.SetEnabled(true); };
             a->SetActive(true);
         },
         "a.created b.created c.created a.enabled b.enabled c.enabled"},
        {"switched off by the first hook: the rest waits",
         [] {
             Teller::s_inside["a.created"] = [](Teller& self) { self.object->SetActive(false); };
             SceneObject* a = MakeFamily();
             a->SetActive(true);
             Tell("-");
             a->SetActive(true);
         },
         "a.created - b.created c.created a.enabled b.enabled c.enabled"},
        {"switched on again while it is switched off",
         [] {
             SceneObject* a = MakeFamily();
             a->SetActive(true);
             Teller::s_inside["a.disabled"] = [](Teller& self) { self.object->SetActive(true); };
             Told();
             a->SetActive(false);
             Application::Step();
         },
         "a.disabled a.enabled a.started b.started c.started a.frame b.frame c.frame"},
        {"a singleton finds itself in its first hook",
         [] {
             Teller::s_inside["a.created"] = [](Teller& self) {
                 Tell(World::Find<Teller>() == &self ? "found" : "missing");
             };
             MakeTeller("a");
         },
         "a.created found a.enabled"},
        {"a hook that throws ends only itself",
         [] {
             Teller::s_inside["a.started"] =
                 Teller::s_inside["a.frame"] = [](Teller&) { throw std::runtime_error("on purpose"); };
             MakeTeller("a");
             MakeTeller("b");
             Told();
             Application::Step();
         },
         "a.started b.started a.frame b.frame"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        c.run();
        EXPECT_EQ(Told(), c.told);
    }
}

TEST(LifeCycle, SceneLoadsKeepWhatIsToBeKept)
{
    struct Case {
        const char* what;
        bool additive;
        const char* told;
        const char* found;
    };

    const Case cases[] = {
        {"in place of the others", false,
         "old.disabled old.destroyed new.created part.created new.enabled part.enabled", "kept new"},
        {"beside the others", true, "new.created part.created new.enabled part.enabled", "old kept new"},
    };
    const TestFolder folder;
    Files::Write(folder.path + "/scenes/Next.json", R"([
        {"name": "new", "components": [{"type": "Teller"}], "children": [{"name": "off", "active": false, "components": [{"type": "Teller"}]}]},
        {"name": "part", "components": [{"type": "Teller"}]}])");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Application::Start({.content = folder.path, .headless = true});
        MakeTeller("old");
        World::KeepAcrossLoads(SceneObject::Create("a part of it", SceneObject::Create("kept")->transform));
        Application::Step();

        const auto operation = World::Load("Next", c.additive);
        ASSERT_TRUE(operation);
        EXPECT_FALSE(World::Load("Missing"));
        Teller::s_inside["old.frame"] = [](Teller&) { Told(); }; // from here on only what the load does
        Application::Step();
        EXPECT_EQ(Told(), c.told);
        EXPECT_FALSE(operation->done);
        Application::Step();
        EXPECT_TRUE(operation->done);

        std::string found;
        for (const char* name : {"old", "kept", "new", "off"})
            if (World::FindByName(name))
                found += (found.empty() ? "" : " ") + std::string(name);
        EXPECT_EQ(found, c.found);
        EXPECT_EQ(World::ActiveScene(), c.additive ? "Untitled" : "Next");
    }
}
