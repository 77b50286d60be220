#include "engine/system/Application.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
struct NumberCell : GridCell {
    void UpdateContent(const int32_t& number)
    {
        shown = number;
        ++updates;
    }

    int32_t shown = -1, updates = 0;
    FIELDS_OF(NumberCell, GridCell)
};

REGISTER(NumberCell);

std::vector<int32_t> Numbers(int32_t count, int32_t from = 0)
{
    std::vector<int32_t> numbers;
    for (int32_t i = 0; i < count; ++i)
        numbers.push_back(from + i);
    return numbers;
}

// Two across, cells of 100 x 50 with gaps of 10, in 210 x 200: four lines are in sight when one is cut.
Ref<ScrollGrid> AddGrid()
{
    Application::Reset();
    const Ref<ScrollGrid> grid = AddAt<Image>(AddCanvas()->transform, {0, 0, 210, 200})->object->Add<ScrollGrid>();
    grid->cellsAcross = 2;
    grid->spacing = {10, 10};
    grid->cell = AddAt<Image>(grid->transform, {0, 0, 100, 50})->object->Add<NumberCell>();
    return grid;
}

// What the player sees, from the top.
std::string Seen(const ScrollGrid& grid)
{
    std::map<std::pair<float, float>, int32_t> places;
    for (const Ref<NumberCell>& cell : grid.object->FindAllBelow<NumberCell>()) {
        const Vec3 corner = cell->object->Get<RectTransform>()->WorldCorners()[1];
        places[{200 - corner.y, corner.x}] = cell->shown;
    }
    std::string seen = places.empty() ? "" : fmt::format("{:g}:", places.begin()->first.first);
    for (const auto& [place, shown] : places)
        seen += fmt::format(" {}", shown);
    return seen;
}
} // namespace

TEST(Lists, OnlyVisibleCellsExist)
{
    struct Case {
        const char* what;
        void (*act)(ScrollGrid& grid);
        const char* seen;
        float entry;
    };

    const Case cases[] = {
        {"at the start", [](ScrollGrid&) {}, "0: 0 1 2 3 4 5 6 7", 0},
        {"scrolled to an entry", [](ScrollGrid& grid) { grid.JumpTo(21); }, "0: 20 21 22 23 24 25 26 27", 20},
        {"past the start", [](ScrollGrid& grid) { grid.JumpTo(20), grid.JumpTo(-2); }, "0: 0 1 2 3 4 5 6 7", 0},
        {"past the end", [](ScrollGrid& grid) { grid.JumpTo(5000); }, "-30: 992 993 994 995 996 997 998 999", 993},
        {"half a line", [](ScrollGrid& grid) { grid.SetPosition({0, 35 / 29790.0f}); }, "-35: 0 1 2 3 4 5 6 7",
         35 / 30.0f},
        {"filled again, it stays",
         [](ScrollGrid& grid) { grid.JumpTo(20), grid.SetContents<NumberCell>(Numbers(900, 100)); },
         "0: 120 121 122 123 124 125 126 127", 20},
        {"with fewer, it ends with the list",
         [](ScrollGrid& grid) { grid.JumpTo(20), grid.SetContents<NumberCell>(Numbers(9)); }, "-30: 2 3 4 5 6 7 8", 3},
        {"with none", [](ScrollGrid& grid) { grid.JumpTo(20), grid.SetContents<NumberCell>(Numbers(0)); }, "", 0},
        {"larger cells", [](ScrollGrid& grid) { grid.cellSize = {100, 190}, grid.Relayout(); }, "0: 0 1", 0},
        {"a lower grid",
         [](ScrollGrid& grid) { grid.object->Get<RectTransform>()->SetHeight(50), Application::Step(); }, "150: 0 1",
         0},
        {"dragged, with a rest at the end",
         [](ScrollGrid&) {
             Press({50, 50}), Press({50, 170});
             for (int32_t i = 0; i < 60; ++i)
                 Application::Step();
             Press({50, 170}, false);
         },
         "0: 4 5 6 7 8 9 10 11", 4},
        {"the wheel",
         [](ScrollGrid&) {
             internal::TypedNow().pointer = {105, 145}, internal::TypedNow().wheel = {0, -1.2f}, Application::Step();
         },
         "0: 4 5 6 7 8 9 10 11", 4},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<ScrollGrid> grid = AddGrid();
        grid->SetContents<NumberCell>(Numbers(1000));
        c.act(*grid);
        EXPECT_EQ(Seen(*grid), c.seen);
        EXPECT_NEAR(grid->Entry(), c.entry, 0.01f);
        EXPECT_LE(grid->object->FindAllBelow<NumberCell>(Which::All).size(), 10);
    }
}

// After a quick drag a list rolls on, until something stops it.
TEST(Lists, AFingerStopsARollingList)
{
    struct Case {
        const char* what;
        bool rolls;
        void (*act)(ScrollGrid& grid);
    };

    const Case cases[] = {
        {"left alone", true, [](ScrollGrid&) {}},
        {"touched", false, [](ScrollGrid&) { Press({50, 50}); }},
        {"tapped", false, [](ScrollGrid&) { Tap({50, 50}); }},
        {"closed and opened again", false,
         [](ScrollGrid& grid) { grid.object->SetActive(false), grid.object->SetActive(true); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<ScrollGrid> grid = AddGrid();
        grid->SetContents<NumberCell>(Numbers(1000));
        for (const float height : {50.0f, 90.0f, 130.0f})
            Press({50, height});
        Press({50, 130}, false);
        c.act(*grid);
        const float entry = grid->Entry();
        for (int32_t i = 0; i < 10; ++i)
            Application::Step();
        EXPECT_EQ(grid->Entry() > entry, c.rolls);
    }
}

TEST(Lists, CellsAreFilledOnlyAsTheyComeRound)
{
    const Ref<ScrollGrid> grid = AddGrid();
    grid->SetContents<NumberCell>(Numbers(1000));
    const auto updates = [&] {
        int32_t sum = 0;
        for (const Ref<NumberCell>& cell : grid->object->FindAllBelow<NumberCell>(Which::All))
            sum += std::exchange(cell->updates, 0);
        return sum;
    };
    EXPECT_EQ(updates(), 8);
    grid->JumpTo(2);
    EXPECT_EQ(updates(), 2);
    Application::Step();
    EXPECT_EQ(updates(), 0);

    std::vector<int32_t> found;
    for (const Ref<NumberCell>& cell : grid->object->FindAllBelow<NumberCell>())
        found.push_back(cell->index);
    EXPECT_EQ(found, Numbers(8, 2));
}

TEST(Lists, ATapChoosesTheEntry)
{
    const Ref<ScrollGrid> grid = AddGrid();
    std::vector<int32_t> chosen;
    grid->chosen.Add(grid, [&](int32_t entry) { chosen.push_back(entry); });
    grid->SetContents<NumberCell>(Numbers(1000));
    Tap({150, 180});
    internal::TypedNow().pointer = {150, 180};
    internal::TypedNow().wheel = {0, -1.2f};
    Application::Step();
    Tap({150, 180});
    Tap({105, 180}); // between two cells
    EXPECT_EQ(chosen, (std::vector<int32_t>{1, 5}));

    for (const int32_t count : {1000, 2}) { // a finger that slides: it scrolls, or there is nothing to scroll
        grid->SetContents<NumberCell>(Numbers(count));
        Application::Step(0.5);
        for (const float height : {170.0f, 185.0f})
            Press({150, height});
        Press({150, 185}, false);
    }
    EXPECT_EQ(chosen, (std::vector<int32_t>{1, 5, 1}));
}

TEST(Lists, SidewaysTheyFillColumns)
{
    const Ref<ScrollGrid> grid = AddGrid();
    grid->horizontal = true;
    grid->vertical = false;
    grid->SetContents<NumberCell>(Numbers(100));
    EXPECT_EQ(Seen(*grid), "0: 0 2 1 3");
    grid->JumpTo(10);
    EXPECT_EQ(Seen(*grid), "0: 10 12 11 13");
}

TEST(Lists, DoWithoutAModelOfTheirCells)
{
    const Ref<ScrollGrid> grid = AddGrid();
    DestroyNow(grid->cell->object);
    grid->SetContents<NumberCell>(Numbers(3));
    EXPECT_EQ(Seen(*grid), "0: 0 1 2");
}

// A copy of a list that was filled takes over the cells that came with it.
TEST(Lists, CopiesKeepNoStrayCells)
{
    const Ref<ScrollGrid> grid = AddGrid();
    grid->SetContents<NumberCell>(Numbers(1000));
    const Ref<ScrollGrid> copy = Instantiate(grid->object, grid->transform->Parent())->Get<ScrollGrid>();
    copy->SetContents<NumberCell>(Numbers(2, 7));
    EXPECT_EQ(Seen(*copy), "0: 7 8");
    copy->SetContents<NumberCell>(Numbers(0));
    EXPECT_EQ(Seen(*copy), "");
    EXPECT_EQ(Seen(*grid), "0: 0 1 2 3 4 5 6 7");
}

// What reaches over the area is neither seen nor met.
TEST(Lists, AnAreaCutsOffItsContent)
{
    const Ref<ScrollGrid> grid = AddGrid();
    int32_t taps = 0;
    grid->chosen.Add(grid, [&](int32_t) { ++taps; });
    grid->SetContents<NumberCell>(Numbers(1000));
    grid->SetPosition({0, 35 / 29790.0f});
    std::vector<internal::DrawnGraphic> drawn;
    internal::CollectGraphics(drawn);
    EXPECT_EQ(drawn.back().clip.height, 200);
    Tap({50, 210});
    EXPECT_EQ(taps, 0);
    Tap({50, 190});
    EXPECT_EQ(taps, 1);
}

// The finger can't have been meant for what happened to pass under it. But a list that rolls up and down doesn't roll
// after a swipe to the side.
TEST(Lists, ATapThatStopsARollingListChoosesNothing)
{
    for (const auto& [swipe, expected] : {std::pair(Vec2{0, 40}, 0), std::pair(Vec2{-40, 1}, 1)}) {
        SCOPED_TRACE(expected);
        const Ref<ScrollGrid> grid = AddGrid();
        grid->spacing = {10, 0};
        int32_t chosen = 0;
        grid->chosen.Add(grid, [&](int32_t) { ++chosen; });
        grid->SetContents<NumberCell>(Numbers(1000));
        Vec2 finger{190, 20};
        for (int32_t step = 0; step < 4; ++step, finger = finger + swipe)
            Press(finger);
        Press(finger, false);
        Tap({150, 100});
        EXPECT_EQ(chosen, expected);
        Tap({150, 100});
        EXPECT_EQ(chosen, expected + 1);
    }
}

// After a usual swipe the list still creeps by then, but the player can already aim.
TEST(Lists, ATapCountsASecondAfterASwipe)
{
    const Ref<ScrollGrid> grid = AddGrid();
    int32_t chosen = 0;
    grid->chosen.Add(grid, [&](int32_t) { ++chosen; });
    grid->SetContents<NumberCell>(Numbers(1000));
    for (const float height : {20.0f, 45.0f, 70.0f, 95.0f, 120.0f, 145.0f, 170.0f})
        Press({150, height});
    Press({150, 170}, false);
    for (int32_t frame = 0; frame < 60; ++frame)
        Application::Step();
    const float entry = grid->Entry();
    Application::Step();
    EXPECT_GT(grid->Entry(), entry);
    Tap({150, 100});
    EXPECT_EQ(chosen, 1);
}

TEST(Lists, ASwipeThatBeginsOnASliderScrolls)
{
    const Ref<ScrollGrid> grid = AddGrid();
    grid->SetContents<NumberCell>(Numbers(1000));
    const Ref<Slider> slider = AddAt<Image>(grid->transform, {0, 0, 210, 50})->object->Add<Slider>();
    for (const Vec2 place : {Vec2{105, 25}, Vec2{110, 60}, Vec2{115, 100}})
        Press(place);
    Press({115, 100}, false);
    EXPECT_GT(grid->Entry(), 0);
    EXPECT_EQ(slider->Current(), 0);

    for (int32_t frame = 0; frame < 200; ++frame)
        Application::Step();
    const float entry = grid->Entry();
    for (const float x : {0.0f, 50.0f, 105.0f})
        Press({x, 25});
    Press({105, 25}, false);
    EXPECT_EQ(slider->Current(), 0.5f);
    EXPECT_EQ(grid->Entry(), entry);
}

TEST(Lists, ATapThatStopsARollingListMovesNoSlider)
{
    const Ref<ScrollGrid> grid = AddGrid();
    grid->SetContents<NumberCell>(Numbers(1000));
    const Ref<Slider> slider = AddAt<Image>(grid->transform, {0, 0, 210, 50})->object->Add<Slider>();
    for (const float height : {60.0f, 100.0f, 140.0f})
        Press({50, height});
    Press({50, 140}, false);
    for (const auto& [expected, what] : {std::pair(0.0f, "it rolls"), std::pair(0.5f, "it stands")}) {
        SCOPED_TRACE(what);
        Tap({105, 25});
        EXPECT_EQ(slider->Current(), expected);
        const float entry = grid->Entry();
        Application::Step();
        EXPECT_EQ(grid->Entry(), entry);
    }
}
