/*
 * Checks how templates turn JSON into trees of objects and back. Template::Read builds a tree and
 * lists as problems what it could not use, Template::Write gives the JSON again, and Instantiate
 * makes a copy whose inner references point into itself. Put writes the files that names with @
 * lead to, while # leads to an object of the same tree. Patrol has fields of many kinds; Cell and
 * Panel have parts bound by name and methods bound to buttons. SetUp starts Application on the
 * test's folder, where those files are looked for.
 */
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/math/Curve.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/CpuStopwatch.h"
#include "tests/engine/TestFolder.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {
enum class Gait : int32_t { Walk, Run };
NAMES(Gait, Walk, Run)

struct Waypoint {
    Vec3 place;
    float wait = 1;
    std::vector<Ref<SceneObject>> guards;
    FIELDS(Waypoint, place, wait, guards)
};

struct Patrol : Component {
    Gait gait = Gait::Walk;
    std::vector<Waypoint> way;
    Ref<BoxCollider> gate;
    Ref<Transform> home;
    Ref<SceneObject> escort;
    AnimationCurve speed;
    Color flag;
    LayerMask sees = 1;
    // Without a value it is left out of the written JSON.
    std::optional<int32_t> rounds;

    // Runs once the fields are read, so -3 rounds become 0 and are written as 0, without a problem
    // being listed.
    void OnTemplateRead() override
    {
        if (rounds)
            rounds = std::max(*rounds, 0);
    }
    FIELDS_OF(Patrol, Component, gait, way, gate, home, escort, speed, flag, sees, rounds)
};

REGISTER(Patrol);

struct Cell : Component {
    // The same name as Panel's label; the one inside a Cell's object must go to the Cell.
    Child<Text> m_name;
    FIELDS_OF(Cell, Component, m_name)
};

REGISTER(Cell);

struct Panel : Component {
    std::string told;

    void OnClickClose() { told += "close "; }

    void OnClickStar(int32_t star) { told += fmt::format("star {} ", star); }

    void OnClickPlus() { told += "plus "; }

    // Takes text, so an argument 1.5 in the file arrives as "1.5" and is written back as text.
    void Say(const std::string& what) { told += what + " "; }

    void Go(Gait gait) { told += gait == Gait::Run ? "run " : "walk "; }

    Child<Text> m_name;
    Child<Button> m_close;
    // Their objects are called m_stars0 and m_stars1; 2 is how many are made when there are none,
    // and a template may hold more.
    std::vector<Child<Button>> m_stars = Parts<Button>(2);
    Child<SceneObject> m_group;
    Child<Cell> m_cell;
    // The 1 sets m_cell inside m_group, the part before it. OnClickPlus names no part, so it
    // belongs to a button called m_btnPlus.
    FIELDS_OF(Panel, Component, m_name, m_close, m_stars, m_group, (1, m_cell))
    METHODS(Panel, (OnClickClose, m_close), (OnClickStar, m_stars), OnClickPlus, Say, Go)
};

// The second name is that of the template: an empty file read under it still gets a Panel, with
// its parts made and switched on.
REGISTER(Panel, "P_Panel_canvas");

SceneObject* Read(std::string_view json, std::vector<std::string>* problems = nullptr)
{
    // "Test" names the object if the JSON does not, and stands before the problems.
    return Template::Read(ParseJson(json), "Test", problems);
}

std::string Join(const std::vector<std::string>& lines)
{
    return fmt::format("{}", fmt::join(lines, "\n"));
}

// Names, in brackets those below; "-" before what is switched off. Without what only makes a part look like something.
std::string Tree(const SceneObject& object)
{
    std::string below;
    const std::function<void(const SceneObject&)> add = [&](const SceneObject& above) {
        for (const Transform* child : above.transform->Children()) {
            // An object with a RectTransform but without m_ in its name is skipped, and what lies
            // below it moves up a level.
            const bool isLook = child->object->Get<RectTransform>() && !child->object->name.starts_with("m_");
            if (isLook)
                add(*child->object);
            else
                below += (below.empty() ? "" : " ") + Tree(*child->object);
        }
    };
    add(object);
    const std::string tree = (object.IsActive() ? "" : "-") + object.name;
    return below.empty() ? tree : tree + "(" + below + ")";
}
} // namespace

struct TemplateTest : testing::Test {
    void SetUp() override
    {
        Application::Reset();
        Application::Start({.content = folder.path, .headless = true});
    }

    void Put(const std::string& name, std::string_view text)
    {
        // A failed ASSERT_EQ leaves only Put; the test that called it goes on.
        ASSERT_EQ(Files::Write(folder.path + "/" + name + ".json", text), FileError::None);
    }

    TestFolder folder;
};

TEST_F(TemplateTest, IsWrittenAsItWasRead)
{
    // Spelled the way Write does it, or the texts would differ: members in its order, defaults
    // left out (the second collider has no size), numbers as 1.0. Two children are called Gate,
    // and #Gate is the first; # alone is the root.
    const char* const json =
        R"({"name":"Yard","layer":3,"tag":"Stage","active":false,"position":[1.5,0.0,0.0],"scale":[2.0,2.0,2.0],"components":[)"
        R"({"type":"Patrol","disabled":true,"gait":"Run","way":[{"place":[0.1,0.0,-3.0],"wait":2.0,"guards":["#Gate","#"]}],)"
        R"("gate":"#Gate","home":"#Gate/Hut","escort":"@Guard","speed":[[0.0,1.0,0.0,0.0],[1.0,2.0,0.0,0.0]],"flag":"#33669980","sees":5,"rounds":3}],)"
        R"("children":[{"name":"Gate","components":[{"type":"BoxCollider","size":[1.0,2.0,3.0]},{"type":"BoxCollider"}],)"
        R"("children":[{"name":"Hut"}]},{"name":"Gate"}]})";
    // The file is Guard but its object is Somebody: escort must be written back by the name of the
    // file.
    Put("resources/Guard", R"({"name": "Somebody"})");
    std::vector<std::string> problems;
    SceneObject* read = Read(json, &problems);
    EXPECT_EQ(Join(problems), "");
    EXPECT_EQ(Template::Write(*read).dump(), json);
    SceneObject* copy = Instantiate(read);
    EXPECT_EQ(copy->Get<Patrol>()->way[0].guards[1], copy) << "references into the tree point into the copy";
    EXPECT_EQ(Template::Write(*copy).dump(), json);
}

TEST_F(TemplateTest, LeavesOutWhatDoesNotFit)
{
    struct Case {
        const char *json, *problems, *written;
    };

    // A problem names the template, the objects on the way, the component and the field, as in
    // Test: B.Patrol.way[0].wait. What has a problem keeps its default or is dropped, and the rest
    // is read all the same. A null is no problem, as active shows. An element of a list is written
    // whole, defaults included, which is why way has place, wait and guards.
    const Case cases[] = {
        {R"({"name": "A", "colour": 1, "position": "far", "layer": "Attic", "active": null})",
         "Test: no member \"colour\"\nTest: position: a text where an object belongs\nTest: layer: \"Attic\" is no "
         "layer",
         R"({"name":"A"})"},
        {R"([1])", "Test: no object", R"({"name":"Test"})"},
        {R"({"components": {}, "children": [1, {"name": "B", "children": 2}]})",
         "Test: components is no list\nTest: children[0]: no object\nTest: B: children is no list",
         R"({"name":"Test","children":[{"name":"B"}]})"},
        {R"({"components": [{"type": "Ghost"}, {"type": 3}, {"type": "Collider"}, 4, {"type": "Patrol"}]})",
         "Test: components[0]: no class \"Ghost\"\nTest: components[1]: no type\nTest: components[2]: no class "
         "\"Collider\"\nTest: components[3]: no type",
         R"({"name":"Test","components":[{"type":"Patrol"}]})"},
        {R"({"children": [{"name": "B", "components": [{"type": "Patrol", "gait": "Fly", "speeed": 1, "way": [{"wait": {}}],
             "gate": "#C", "home": "#Nowhere", "escort": "@Nobody", "rounds": -3}]}, {"name": "C"}]})",
         "Test: B.Patrol.gait: \"Fly\" is none of its enumerators\nTest: B.Patrol: no member \"speeed\"\n"
         "Test: B.Patrol.way[0].wait: an object where a number belongs\nTest: B.Patrol.gate: \"#C\" has no component "
         "of that type\n"
         "Test: B.Patrol.home: \"#Nowhere\" leads nowhere\nTest: B.Patrol.escort: \"@Nobody\" leads nowhere",
         R"({"name":"Test","children":[{"name":"B","components":[{"type":"Patrol","way":[{"place":[0.0,0.0,0.0],"wait":1.0,"guards":[]}],"rounds":0}]},{"name":"C"}]})"},
        {R"({"like": "Ghost", "children": [{"name": "B", "like": "@Ghost"}]})",
         "Test: like: \"Ghost\" leads nowhere\nTest: B.like: \"@Ghost\" leads nowhere",
         R"({"name":"Test","children":[{"name":"B"}]})"},
        {R"({"components": [{"type": "Patrol", "calls": [{"of": "#B", "call": "X"}, {"call": "X"}, {"of": "#W", "call": "X"}, 5]}],
             "children": [{"name": "W", "components": [{"type": "Button"}]}]})",
         "Test: Patrol.calls[0]: \"#B\" leads nowhere\nTest: Patrol.calls[1]: its object has no widget\n"
         "Test: Patrol.calls[2]: no method \"X\"\nTest: Patrol.calls[3]: no object",
         R"({"name":"Test","components":[{"type":"Patrol"}],"children":[{"name":"W","components":[{"type":"RectTransform"},{"type":"Button"}]}]})"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.json);
        std::vector<std::string> problems;
        const SceneObject* read = Read(c.json, &problems);
        EXPECT_EQ(Join(problems), c.problems);
        EXPECT_EQ(Template::Write(*read).dump(), c.written);
    }
}

TEST_F(TemplateTest, BindsPartsByName)
{
    struct Case {
        const char *what, *children, *tree;
    };

    // Only the top of what is made is switched off: m_group is, while m_cell and m_name below it
    // are not. In the last case the m_name inside m_cell belongs to the Cell, so the panel takes
    // the one in Head.
    const Case cases[] = {
        {"what is missing is made, switched off", "[]",
         "Test(-m_name -m_close -m_stars0 -m_stars1 -m_group(m_cell(m_name)))"},
        {"as many of a list as there are, wherever they stand",
         R"([{"name": "Row", "children": [{"name": "m_stars0"}, {"name": "m_stars1"}, {"name": "m_stars2"}]}])",
         "Test(Row(m_stars0 m_stars1 m_stars2) -m_name -m_close -m_group(m_cell(m_name)))"},
        {"a name inside of another component's parts is theirs",
         R"([{"name": "m_cell", "components": [{"type": "Cell"}], "children": [{"name": "m_name"}]}, {"name": "Head", "children": [{"name": "m_name"}]}])",
         "Test(m_cell(m_name) Head(m_name) -m_close -m_stars0 -m_stars1 -m_group)"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        std::vector<std::string> problems;
        const SceneObject* read =
            Read(fmt::format(R"({{"components": [{{"type": "Panel"}}], "children": {}}})", c.children), &problems);
        EXPECT_EQ(Join(problems), "");
        EXPECT_EQ(Tree(*read), c.tree);
        const Ref<Panel> panel = read->Get<Panel>();
        // From the parent of m_name, m_cell can be found below unless that parent is Head, so this
        // tells which m_name was bound.
        EXPECT_EQ(panel->m_name->transform->Parent()->FindBelow("m_cell") == nullptr,
                  std::string_view(c.tree).find("Head") != std::string_view::npos);
        EXPECT_EQ(panel->m_cell->m_name->transform, panel->m_cell->transform->FindBelow("m_name"));
        for (const auto& star : panel->m_stars)
            EXPECT_TRUE(star);
        // A second round through JSON must neither lose a part nor make it twice.
        EXPECT_EQ(Tree(*Template::Read(Template::Write(*read), "Test")), Tree(*read));
    }
    EXPECT_EQ(Tree(*Read("{}")), "Test");
    EXPECT_EQ(Tree(*Template::Read(Json::object(), "UI/P_Panel_canvas")),
              "P_Panel_canvas(m_name m_close m_stars0 m_stars1 m_group(m_cell(m_name)) m_btnPlus)");
}

TEST_F(TemplateTest, BindsCallsToWidgets)
{
    // m_close is tied to #Head/X by hand, as no object bears its name. The call for m_stars0
    // replaces the one that the panel would make by itself, star 0, whereas those for Shade are
    // made one after the other in the order of the list.
    SceneObject* read = Read(R"({"components": [{"type": "Panel", "m_close": "#Head/X", "calls": [
            {"of": "#Shade", "call": "OnClickClose"}, {"of": "#Shade", "call": "Say", "argument": 1.5},
            {"of": "#Shade", "call": "Go", "argument": "Run"}, {"of": "#m_stars0", "call": "OnClickStar", "argument": 7}]}],
        "children": [{"name": "Head", "children": [{"name": "X", "components": [{"type": "Button"}]}, {"name": "m_btnPlus", "components": [{"type": "Button"}]}]},
                     {"name": "Shade", "components": [{"type": "Button"}]}]})");
    SceneObject* copy = Instantiate(read);
    // The file has no stars, so they were made switched off and are switched on before they are
    // pressed.
    for (const char* star : {"m_stars0", "m_stars1"})
        copy->transform->Find(star)->object->SetActive(true);
    for (const char* path : {"Head/X", "Head/m_btnPlus", "m_stars0", "m_stars1", "Shade"})
        copy->transform->Find(path)->object->Get<Button>()->Press();
    EXPECT_EQ(copy->Get<Panel>()->told, "close plus star 7 star 1 close 1.5 run ");
    const Json written = Template::Write(*read);
    // Only the calls from the file are written; those that follow from METHODS, such as star 1,
    // are not.
    EXPECT_EQ(written["components"][0]["calls"].dump(),
              R"([{"of":"#Shade","call":"OnClickClose"},{"of":"#Shade","call":"Say","argument":"1.5"},)"
              R"({"of":"#Shade","call":"Go","argument":"Run"},{"of":"#m_stars0","call":"OnClickStar","argument":7}])");
}

TEST_F(TemplateTest, StartsLikeAnother)
{
    // Patrol's gate is the Box itself, a reference that must still lead there when the Box becomes
    // part of another tree.
    Put("resources/UI/Box",
        R"({"tag": "Box", "components": [{"type": "BoxCollider", "size": [1, 2, 3]}, {"type": "Patrol", "gate": "#"}],
        "children": [{"name": "Lid"}, {"name": "Lock", "children": [{"name": "Key"}]}]})");
    Put("resources/UI/Lamp", R"({"tag": "Lamp"})");
    // This call names the same button and method as the one given to the door further down, which
    // is to replace it.
    Put("resources/UI/Door",
        R"({"components": [{"type": "Panel", "calls": [{"of": "#Head/m_close", "call": "Say", "argument": "one"}]}],
        "children": [{"name": "Head", "children": [{"name": "m_close", "components": [{"type": "Button"}]}]}]})");

    struct Case {
        const char *what, *json, *written;
    };

    // Components are matched by type in their order: the first BoxCollider gets isTrigger and
    // keeps its size, the second finds no partner and is added. Children are matched by name: Lock
    // keeps its own Key, and the Key beside it is new. In Mine, # turns into #Mine, as the root is
    // now another object. Files are found whatever the case of the letters, as @ui/box shows.
    const Case cases[] = {
        {"members, components and children are replaced or added",
         R"({"like": "@UI/Box", "components": [{"type": "Patrol", "gait": "Run"}, {"type": "BoxCollider", "isTrigger": true}, {"type": "BoxCollider"}],
             "children": [{"name": "Lock", "active": false}, {"name": "Key"}]})",
         R"({"name":"Test","tag":"Box","components":[{"type":"BoxCollider","isTrigger":true,"size":[1.0,2.0,3.0]},{"type":"Patrol","gait":"Run","gate":"#"},)"
         R"({"type":"BoxCollider"}],"children":[{"name":"Lid"},{"name":"Lock","active":false,"children":[{"name":"Key"}]},{"name":"Key"}]})"},
        {"a child that is like another", R"({"children": [{"name": "Mine", "like": "@ui/box"}]})",
         R"({"name":"Test","children":[{"name":"Mine","tag":"Box","components":[{"type":"BoxCollider","size":[1.0,2.0,3.0]},{"type":"Patrol","gate":"#Mine"}],)"
         R"("children":[{"name":"Lid"},{"name":"Lock","children":[{"name":"Key"}]}]}]})"},
        {"another one in the place of a child",
         R"({"like": "@UI/Box", "components": [], "children": [{"name": "Lid", "like": "@UI/Lamp"}]})",
         R"({"name":"Test","tag":"Box","components":[{"type":"BoxCollider","size":[1.0,2.0,3.0]},{"type":"Patrol","gate":"#"}],"children":[{"name":"Lid",)"
         R"("tag":"Lamp"},{"name":"Lock","children":[{"name":"Key"}]}]})"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        std::vector<std::string> problems;
        const SceneObject* read = Read(c.json, &problems);
        EXPECT_EQ(Join(problems), "");
        EXPECT_EQ(Template::Write(*read).dump(), c.written);
    }
    // m_close is listed directly below the root, but the Panel has it as a part, so the entry
    // changes Head/m_close instead of adding a child.
    SceneObject* door = Instantiate(Read(R"({"like": "@UI/Door", "children": [{"name": "m_close", "tag": "Found"}],
        "components": [{"type": "Panel", "calls": [{"of": "#Head/m_close", "call": "Say", "argument": "two"}]}]})"));
    EXPECT_EQ(door->transform->Find("Head/m_close")->object->tag, "Found")
        << "a part that its component has somewhere below is found, too";
    // The part itself gives close and the call gives two; one is gone, as its call was replaced
    // and not joined by another.
    door->Get<Panel>()->m_close->Press();
    EXPECT_EQ(door->Get<Panel>()->told, "close two ");
}

TEST_F(TemplateTest, LeadsBackToItself)
{
    std::string told;
    const Subscription listener = Log::written.Subscribe([&](LogLevel, std::string line) { told += line + "\n"; });
    // While Hen is read, Young needs Egg, whose Inside needs Hen again, which is not finished.
    // That like is dropped with one line in the log, and Inside stays an object without children.
    Put("resources/Hen", R"({"children": [{"name": "Young", "like": "@Egg"}]})");
    Put("resources/Egg", R"({"children": [{"name": "Inside", "like": "@Hen"}]})");
    Put("resources/Left", R"({"components": [{"type": "Patrol", "escort": "@Right"}]})");
    Put("resources/Right", R"({"components": [{"type": "Patrol", "escort": "@Left"}]})");
    EXPECT_EQ(Tree(*Resources::Load<SceneObject>("Hen")), "Hen(Young(Inside))");
    EXPECT_EQ(told, "Egg: Inside.like: \"@Hen\" leads back to itself\n");

    // A reference points to an object and copies nothing, unlike like, so Left and Right can hold
    // each other.
    const Ref<Patrol> left = Resources::Load<Patrol>("Left");
    EXPECT_EQ(left->escort->Get<Patrol>()->escort, left->object) << "references may go in circles";
}

TEST_F(TemplateTest, IsBounded)
{
    Json deep = Json::object();
    // Wraps what was made so far into one more object; moving it spares a copy of the whole depth
    // in each round.
    for (int32_t i = 0; i < 1000; ++i)
        deep = Json{{"name", "D"}, {"children", Json::array({std::move(deep)})}};
    std::vector<std::string> problems;
    const SceneObject* read = Template::Read(deep, "Test", &problems);
    // One problem stands for all that lies too deep, not one for each object.
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_TRUE(problems[0].ends_with("more than 200 objects inside each other"));
    // Each object adds a D, and each but the innermost a pair of brackets: the root and 200 below
    // it make 201 + 2 * 200 = 601.
    EXPECT_EQ(Tree(*read).size(), 200 * 3 + 1u);

    // Each further file holds the one before it twice: in full, Bomb19 would be 2^20 - 1 objects
    // though only 20 deep, which a limit on depth cannot stop. The test asks only that loading
    // ends with an object.
    Put("resources/Bomb0", "{}");
    for (int32_t i = 1; i < 20; ++i)
        Put(fmt::format("resources/Bomb{}", i),
            fmt::format(R"({{"children": [{{"like": "@Bomb{}"}}, {{"like": "@Bomb{}"}}]}})", i - 1, i - 1));
    EXPECT_TRUE(Resources::Load<SceneObject>("Bomb19"));
}

TEST_F(TemplateTest, AChainOfFilesEnds)
{
    std::string told;
    const Subscription listener = Log::written.Subscribe([&](LogLevel, std::string line) { told += line + "\n"; });
    // Link0 to Link63 are the 64 files that may follow each other. Link64 is refused, so Link63
    // has nothing to start from, but it is still an object, and the files before it log nothing.
    for (int32_t i = 0; i < 100; ++i)
        Put(fmt::format("resources/Link{}", i), fmt::format(R"({{"like": "@Link{}"}})", i + 1));
    EXPECT_TRUE(Resources::Load<SceneObject>("Link0"));
    EXPECT_EQ(told, "Link64: more than 64 files lead from one to the next\nLink63: like: \"@Link64\" leads nowhere\n");
}

TEST_F(TemplateTest, ACopyCountsTowardsTheDepth)
{
    // Puts the JSON inside 150 objects. Deep alone stays within 200, and so does the text around
    // it, but 150 + 150 do not: what like brings in has to be counted from where it is put.
    const auto nest = [](std::string json) {
        for (int32_t i = 0; i < 150; ++i)
            json = R"({"children": [)" + json + "]}";
        return json;
    };
    Put("resources/Deep", nest("{}"));
    ASSERT_TRUE(Resources::Load<SceneObject>("Deep"));
    std::vector<std::string> problems;
    Read(nest(R"({"like": "@Deep"})"), &problems);
    EXPECT_TRUE(Join(problems).ends_with("like: more than 200 objects inside each other"));
}

TEST_F(TemplateTest, ReadsManyComponentsOfOneType)
{
    // So many of one type that work growing with the square of their number would show in the
    // time.
    const std::vector<std::string> components(10'000, R"({"type": "BoxCollider"})");
    const CpuStopwatch stopwatch;
    const SceneObject* read = Read(fmt::format(R"({{"components": [{}]}})", fmt::join(components, ",")));
    EXPECT_EQ(read->Components().size(), components.size());
    EXPECT_LT(stopwatch.Seconds(), 10);
}

// What the list of a class names is made, and comes back from a file as it was.
TEST_F(TemplateTest, EveryClassMakesItsPartsAndComesBack)
{
    for (const ClassInfo* type : ClassInfo::All()) {
        if (!type->create)
            continue;
        SCOPED_TRACE(type->name);
        const SceneObject* plain = Template::Plain(*type, "Plain");
        // The object may hold further components, as a Button comes with a RectTransform, so the
        // one of this class is looked for, by the address of its ClassInfo.
        const auto* component =
            *std::ranges::find(plain->Components(), type, [](const Component* each) { return &ClassInfo::Of(*each); });
        for (const Field& field : type->references) {
            if (field.type->kind != TypeInfo::Kind::Child)
                continue;
            // The offset counts from the start of the whole object, which dynamic_cast to void
            // gives; a Component pointer may lie elsewhere in a class with several bases.
            EXPECT_TRUE(
                field.type->target(static_cast<const char*>(dynamic_cast<const void*>(component)) + field.offset))
                << field.name;
        }
        const Json written = Template::Write(*plain);
        std::vector<std::string> problems;
        const SceneObject* read = Template::Read(written, "Plain", &problems);
        EXPECT_EQ(Join(problems), "");
        EXPECT_EQ(Template::Write(*read).dump(1), written.dump(1));
    }
}

// Whatever stands wherever in a file: it is read as far as it makes sense.
TEST_F(TemplateTest, MisplacedValuesDoNoHarm)
{
    const Json whole =
        ParseJson(R"({"name": "A", "like": "@Panel", "layer": "UI", "position": [1, 2, 3], "components": [
            {"type": "Panel", "m_stars": ["#m_close", null], "calls": [{"of": "#m_close", "call": "Say", "argument": "#"}]},
            {"type": "Patrol", "disabled": true, "way": [{"place": [1, 2], "guards": ["#", "@B"]}], "speed": [[0, 1e99]], "sees": ["UI"]}],
        "children": [{"name": "m_close", "like": "@Cell", "children": [{"name": "m_close"}]},
                     {"name": "m_stars0", "components": [{"type": "Image", "sprite": "@A/b", "color": "#123"}]}]})");
    // Lists every value of the JSON, the root first. The pointers may dangle once the JSON is
    // changed, so the list is made anew for each swap.
    const std::function<void(Json&, std::vector<Json*>&)> collect = [&](Json& json, std::vector<Json*>& all) {
        all.push_back(&json);
        if (json.is_structured())
            for (Json& each : json)
                collect(each, all);
    };
    Put("resources/Panel", R"({"components": [{"type": "Panel"}]})");
    Put("resources/Cell", R"({"components": [{"type": "Cell"}]})");
    Random dice;
    // The seed decides the swaps, so the number in a failure's trace is enough to repeat it.
    for (int32_t seed = 0; seed < 3000; ++seed) {
        SCOPED_TRACE(seed);
        dice.Seed(seed);
        Json json = whole;
        // Range leaves out its upper end, as the indices below need, so there are 1 to 3 swaps.
        for (int32_t swaps = dice.Range(1, 4); swaps > 0; --swaps) {
            std::vector<Json*> all;
            collect(json, all);
            // Copied first, because the value may contain the place it goes to or lie within it.
            // It can be the root, index 0, but the place starts at 1, so the JSON as a whole stays
            // an object.
            const Json moved = *all[dice.Range(0, static_cast<int32_t>(all.size()))];
            *all[dice.Range(1, static_cast<int32_t>(all.size()))] = moved;
        }
        std::vector<std::string> problems;
        SceneObject* read = Template::Read(json, "Test", &problems);
        ASSERT_TRUE(Template::Write(*read).is_object());
        // Without this the trees of 3000 rounds would pile up.
        DestroyNow(read);
    }
}

TEST_F(TemplateTest, ScenesAreListsOfObjects)
{
    Put("scenes/1.TitleScene", R"([{"name": "Camera"}, {"name": "Light"}] // comments are allowed)");
    Put("scenes/Broken", R"([{"name": "Camera"},)");
    // A scene is listed by the name of its file even if it cannot be read.
    EXPECT_EQ(internal::PackagedScenes(), (std::vector<std::string>{"1.TitleScene", "Broken"}));
    const auto scene = internal::ReadScene("1.TitleScene");
    ASSERT_TRUE(scene && scene->size() == 2);
    EXPECT_EQ((*scene)[1]->name, "Light");
    // A list that is cut short gives no scene at all, not the objects before the break.
    EXPECT_FALSE(internal::ReadScene("Broken"));
    EXPECT_FALSE(internal::ReadScene("None"));
    EXPECT_FALSE(internal::ReadScene("../../etc/passwd"));
}
