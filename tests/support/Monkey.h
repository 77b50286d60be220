#pragma once
#include "bots/Player.h"
#include "engine/ui/TextField.h"
#include "engine/ui/UiInternal.h"

#include <deque>
#include <map>
#include <random>

// A pair of hands without a plan. It taps whatever a finger can reach, and prefers what it has seldom tapped, so that
// it finds its way into the corners. It is quicker than a person: a touch or a key press takes two frames.
class Monkey {
public:
    Monkey(bots::Player& player, uint32_t seed) : m_player(player), m_random(seed) {}

    bool OnceIn(uint32_t times) { return m_random() % times == 0; }

    // Returns false when no widget is within reach.
    bool TapAnyWidget()
    {
        const std::vector<Target> targets = SomeTargets();
        if (targets.empty())
            return false;
        const Target& target =
            *std::ranges::min_element(targets, {}, [&](const Target& each) { return m_taps[each.name]; });
        ++m_taps[target.name];
        TapAt(target.place, target.name);
        if (target.takesText)
            TypeAnything();
        return true;
    }

    void TapAnywhere() { TapAt(AnyPlace(), "the screen"); }

    void DragAnywhere()
    {
        Remember("a drag");
        const Vec2 from = AnyPlace();
        m_player.Drag(from, AnyPlace());
    }

    // Returns false when the widget is not within reach.
    bool TryTap(std::string_view widget)
    {
        const std::optional<Vec2> place = bots::Player::PlaceOf(widget);
        if (place)
            TapAt(*place, std::string(widget));
        return place.has_value();
    }

    void PressBack()
    {
        Remember("the back key");
        for (const bool isDown : {true, false}) {
            Input::PutKey(Key::Escape, isDown);
            m_player.Frames(1);
        }
    }

    int32_t Inputs() const { return m_inputs; }

    // The number of different widgets that it has chosen.
    size_t WidgetsTapped() const
    {
        return std::ranges::count_if(m_taps, [](const auto& entry) { return entry.second > 0; });
    }

    // The latest inputs, one on a line, for the report of a failure.
    std::string Trail() const
    {
        std::string trail;
        for (const std::string& input : m_trail)
            trail += "\n  " + input;
        return trail;
    }

private:
    using Toolkit = engine::internal::Ui;
    using Graphics = std::vector<engine::internal::PlacedGraphic>;

    struct Target {
        std::string name;
        Vec2 place;
        bool takesText = false;
    };

    // The way down from the view or popup, such as "V_Lobby_canvas/Menu/Shop".
    static std::string PathOf(const Transform& widget)
    {
        const std::string name(widget.object->name);
        const bool isScreen = name.starts_with("V_") || name.starts_with("P_");
        return isScreen || !widget.Parent() ? name : PathOf(*widget.Parent()) + "/" + name;
    }

    // The entries of a menu differ only in their captions. Numbers are left out, since they keep changing.
    static std::string NameOf(const SceneObject& widget)
    {
        const Text* label = widget.FindBelow<Text>();
        std::string caption = label ? label->text : "";
        std::erase_if(caption, [](char letter) { return letter >= '0' && letter <= '9'; });
        return PathOf(*widget.transform) + " " + caption;
    }

    static const Component* TapTakerOf(const engine::internal::PlacedGraphic& placed)
    {
        return dynamic_cast<const Component*>(placed.graphic->object->FindAbove<TapHandler>().Get());
    }

    static const Component* TapTakerAt(Vec2 place, const Graphics& backToFront)
    {
        const auto top = std::find_if(backToFront.rbegin(), backToFront.rend(),
                                      [&](const auto& placed) { return placed.Covers(place); });
        return top == backToFront.rend() ? nullptr : TapTakerOf(*top);
    }

    // Draws a few of the widgets that a finger reaches.
    std::vector<Target> SomeTargets()
    {
        constexpr size_t Enough = 4;
        Graphics graphics;
        Toolkit::Collect(graphics);
        std::erase_if(graphics, [](const auto& placed) { return !placed.receivesTaps; });
        Graphics drawn = graphics;
        std::ranges::shuffle(drawn, m_random);

        const engine::internal::LayoutPass pass;
        const Device& screen = Application::Machine();
        std::vector<Target> targets;
        for (const auto& placed : drawn) {
            const Component* taker = TapTakerOf(placed);
            if (!taker)
                continue;
            const Rect area = Toolkit::AreaOf(Toolkit::NeedRect(*placed.graphic->transform));
            const Vec2 middle{area.x + area.width / 2, area.y + area.height / 2};
            const bool isOnScreen =
                middle.x >= 0 && middle.y >= 0 && middle.x < screen.width && middle.y < screen.height;
            if (isOnScreen && TapTakerAt(middle, graphics) == taker)
                targets.push_back({NameOf(*taker->object), middle, dynamic_cast<const TextField*>(taker) != nullptr});
            if (targets.size() == Enough)
                break;
        }
        return targets;
    }

    Vec2 AnyPlace()
    {
        const Device& screen = Application::Machine();
        return {static_cast<float>(m_random() % screen.width), static_cast<float>(m_random() % screen.height)};
    }

    void TapAt(Vec2 place, std::string name)
    {
        Remember(std::move(name));
        for (const bool isDown : {true, false}) {
            Input::PutTouch(0, place, isDown);
            m_player.Frames(1);
        }
    }

    // Types what may end a name or an amount.
    void TypeAnything()
    {
        static constexpr std::string_view Texts[] = {"7", "120", "Kes"};
        const std::string text(Texts[m_random() % std::size(Texts)]);
        Remember("typing " + text);
        m_player.Type(text);
    }

    void Remember(std::string input)
    {
        constexpr size_t TrailLength = 25;
        if (std::getenv("MONKEY_TRACE"))
            fmt::print(stderr, "monkey: {}\n", input);
        ++m_inputs;
        m_trail.push_back(std::move(input));
        if (m_trail.size() > TrailLength)
            m_trail.pop_front();
    }

    bots::Player& m_player;
    std::mt19937 m_random;
    int32_t m_inputs = 0;
    std::map<std::string, int32_t> m_taps;
    std::deque<std::string> m_trail;
};
