#include "app/widgets/AmountField.h"
#include "core/text/NumberSeparators.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
constexpr Vec2 FieldPlace{50, 50};
constexpr Vec2 ButtonPlace{50, 250};
constexpr Vec2 NoPlace{500, 500};

// A field for up to 2000 tokens, and a button that spends them.
struct AmountFieldTest : testing::Test {
    AmountFieldTest()
    {
        Application::Reset();
        Application::Start({.headless = true});
        canvas = AddCanvas();
        field = AddAt<Image>(canvas->transform, {0, 0, 100, 100})->object->Add<AmountField>();
        field->format = "{0:N0}";
        const Ref<Button> spender = AddAt<Image>(canvas->transform, {0, 200, 100, 100})->object->Add<Button>();
        spender->clicked.Add(field, [this] { spent.push_back(chosen); });
        field->Connect(spender, {field, [this](int32_t amount) { Choose(amount); }});
        Choose(1500);
    }

    ~AmountFieldTest() override { Application::Reset(); }

    void Choose(int32_t amount)
    {
        chosen = std::clamp(amount, 0, 2000);
        field->Show(chosen);
    }

    // Taps the field and types letter by letter. '\b' is the Backspace key.
    static void Type(const std::string& text)
    {
        Tap(FieldPlace);
        for (const char letter : text) {
            if (letter == '\b') {
                Input::PutKey(Key::Backspace, true);
                Input::PutKey(Key::Backspace, false);
            } else {
                internal::PutText({letter});
            }
            Application::Step();
        }
    }

    Ref<Canvas> canvas;
    Ref<AmountField> field;
    int32_t chosen = 0;
    std::vector<int32_t> spent;
};

TEST_F(AmountFieldTest, ATapSpendsOnlyWhatThePlayerHasSeen)
{
    struct Case {
        const char* typed;
        std::vector<int32_t> spentAtOnce;
        const char* shown;
    };

    const Case cases[] = {
        {"700", {700}, "700"},  {"1234", {1234}, "1.234"}, {"1.234", {1234}, "1.234"},   {" 0300 ", {300}, "300"},
        {"9999", {}, "2.000"},  {"-5", {}, "0"},           {"", {1500}, "1.500"},        {"\b", {}, "1.500"},
        {"1,234", {}, "1.500"}, {"12a", {}, "1.500"},      {"99999999999", {}, "1.500"},
    };
    core::NumberSeparators::ForPlayer = core::NumberSeparators::Of("de");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.typed);
        Choose(1500);
        Type(c.typed);
        Tap(ButtonPlace);
        EXPECT_EQ(std::exchange(spent, {}), c.spentAtOnce);
        EXPECT_EQ(field->Current(), c.shown);
        Application::Step(0.5);
        Tap(ButtonPlace);
        EXPECT_EQ(std::exchange(spent, {}), std::vector{chosen});
    }
}

TEST_F(AmountFieldTest, AMouseButtonIsNotTakenForTyping)
{
    Type("700");
    Input::PutKey(Key::Mouse0, true);
    Tap(ButtonPlace);
    EXPECT_EQ(spent, std::vector{700});
}

TEST_F(AmountFieldTest, WhatTakesTheTextsPlaceIsSeenBeforeAnyTapCounts)
{
    struct Case {
        const char* what;
        std::function<void()> endTyping;
    };

    const Case cases[] = {
        {"a double click", [] { Tap(ButtonPlace); }},
        {"a tap beside the button", [] { Tap(NoPlace); }},
        {"the Return key",
         [] {
             Input::PutKey(Key::Return, true);
             Input::PutKey(Key::Return, false);
             Application::Step();
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Type("9999");
        EXPECT_EQ(field->Current(), "9999") << "the text stays while it is typed";
        c.endTyping();
        EXPECT_EQ(field->Current(), "2,000");
        Tap(ButtonPlace);
        EXPECT_TRUE(spent.empty());
        Application::Step(0.5);
    }

    // A slow frame brings the text and the tap at once.
    Tap(FieldPlace);
    internal::PutText("700");
    Tap(ButtonPlace);
    EXPECT_EQ(field->Current(), "700");
    EXPECT_TRUE(spent.empty());
    Application::Step(0.5);

    // The button is held while another finger leads to the field.
    Press(ButtonPlace, true, 1);
    Type("9999");
    Press(ButtonPlace, false, 1);
    EXPECT_TRUE(spent.empty());
}

TEST_F(AmountFieldTest, OtherButtonsWorkAtOnce)
{
    constexpr Vec2 MinPlace{250, 50};
    AddAt<Image>(canvas->transform, {200, 0, 100, 100})->object->Add<Button>()->clicked.Add(field, [this] {
        Choose(1);
    });
    Type("9999");
    Tap(MinPlace);
    EXPECT_EQ(field->Current(), "1");
}

TEST_F(AmountFieldTest, AnAmountThatChangesBehindTheTextIsNotSpentUnseen)
{
    Type("700");
    Choose(0); // a report of the server
    EXPECT_EQ(field->Current(), "700");
    Tap(ButtonPlace);
    EXPECT_TRUE(spent.empty());
    EXPECT_EQ(field->Current(), "0");
}
} // namespace
