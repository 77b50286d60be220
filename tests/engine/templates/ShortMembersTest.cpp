/*
 * Checks the short members of a template, at, text, icon and color, which stand for settings of
 * components that would otherwise be written out. Each test reads small templates and looks at the
 * objects that come of them.
 */
#include "engine/math/Palette.h"
#include "engine/templates/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/Screen.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

TEST(ShortMembers, AtPlacesAnObjectInItsParent)
{
    struct Case {
        const char* at;
        const char* area; // left, bottom, width, height on a screen of 1280 x 720
    };

    // Without a size an object is 100 x 100, and without edges it is centred: (1280 - 200) / 2 =
    // 540. One edge fixes the place, 720 - 20 - 100 = 600 from below; two opposite ones fix the
    // size, 1280 - 10 - 70 = 1200. x and y move the centre: 640 - 40 - 50 = 550.
    const Case cases[] = {
        {R"({"width": 200, "height": 20})", "540 350 200 20"},
        {R"({"left": 10, "top": 20})", "10 600 100 100"},
        {R"({"right": 10, "bottom": 20, "width": 50})", "1220 20 50 100"},
        {R"({"left": 10, "right": 70, "top": 30, "bottom": 5})", "10 5 1200 685"},
        {R"({"x": -40, "y": 60})", "550 370 100 100"},
    };
    const Ref<Canvas> canvas = AddCanvas();
    for (const Case& c : cases) {
        const SceneObject* object = Instantiate(Template::Read({{"at", ParseJson(c.at)}}, "Placed"), canvas->transform);
        // Corner 0 is the lower left and corner 2 the upper right, so their difference is the
        // size.
        const std::array<Vec3, 4> corners = object->Get<RectTransform>()->WorldCorners();
        const Vec3 size = corners[2] - corners[0];
        EXPECT_EQ(fmt::format("{:.0f} {:.0f} {:.0f} {:.0f}", corners[0].x, corners[0].y, size.x, size.y), c.area)
            << c.at;
    }
}

TEST(ShortMembers, ReachTheNearestLabelAndIcon)
{
    std::vector<std::string> problems;
    // The label inside Tab comes first in the file but lies deeper, so the text goes to the direct
    // child. color is for the object's own Image, with 60 as the percentage of opacity. Wrong
    // gives three problems: an unknown icon, a text without a label below, and 101 percent.
    const SceneObject* tabs = Template::Read(ParseJson(R"(
        { "text": "Near", "icon": "gift", "color": "ink/60",
          "components": [{ "type": "Image" }, { "type": "ToggleGroup" }],
          "children": [
            { "name": "Tab", "components": [{ "type": "Toggle" }],
              "children": [{ "name": "Label", "components": [{ "type": "Text" }] }] },
            { "name": "Label", "components": [{ "type": "Text" }] },
            { "name": "Icon", "components": [{ "type": "Image" }] },
            { "name": "Wrong", "icon": "gfit", "text": "Lost", "color": "ink/101",
              "components": [{ "type": "Image" }] } ] })"),
                                             "Tabs", &problems);
    const auto part = [&](const char* path) { return tabs->transform->Find(path)->object; };
    EXPECT_EQ(part("Label")->Get<Text>()->text, "Near");
    EXPECT_EQ(part("Tab/Label")->Get<Text>()->text, "");
    EXPECT_EQ(part("Icon")->Get<Image>()->sprite->icon, "gift");
    EXPECT_EQ(tabs->Get<Image>()->color.r, palette::Ink.r);
    EXPECT_FLOAT_EQ(tabs->Get<Image>()->color.a, 0.6f);
    // A toggle joins the group of the object above it without being told to.
    EXPECT_EQ(part("Tab")->Get<Toggle>()->group.Get(), tabs->Get<ToggleGroup>().Get());
    EXPECT_EQ(problems.size(), 3u) << fmt::format("{}", fmt::join(problems, "\n"));

    const SceneObject* again = Template::Read(Template::Write(*tabs), "Again");
    EXPECT_EQ(again->transform->Find("Icon")->object->Get<Image>()->sprite->icon, "gift");
}
