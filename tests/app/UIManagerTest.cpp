#include "app/popups/UIPopup_TimeNotice.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "engine/base/Log.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"

#include <sstream>

#include <gtest/gtest.h>

namespace {
struct Element : PopupBase {
    void OnTop(const std::any&) override
    {
        ++heardOfTop;
        if (closesOnTop)
            Close();
    }

    int32_t heardOfTop = 0;
    bool closesOnTop = false;
};

struct FocusElement : Element, IFocusPopup {};

// Built into the root, so nothing has to be loaded.
constexpr std::string_view Names[] = {"V_FighterList", "V_GachaLobby",  "V_Controller_canvas", "P_BuyWarning",
                                      "P_ShopWarning", "P_SystemPopup", "P_TimeNotice"};

struct UIManagerTest : testing::Test {
    UIManagerTest()
    {
        DefineLayers({{5, "UI"}, {13, "Popup"}}, {"Popup"});
        SceneObject* root = SceneObject::Create("Root");
        root->Add<Canvas>();
        for (const std::string_view name : Names)
            SceneObject::Create(std::string(name), root->transform)->Add<Element>();
        SceneObject::Create("P_GachaInfo", root->transform)->Add<FocusElement>();
        manager = root->Add<UIManager>();
        manager->m_rootCanvas = root->Get<Canvas>();
        manager->Initialize();
    }

    static eUIType Type(std::string_view name) { return *FromName<eUIType>(name); }

    Ref<Element> Find(std::string_view name) { return manager->FindComponent<Element>(Type(name)); }

    // "+V_Name" opens a view, "+P_Name" a popup, "-" closes the top, "-P_Name" that popup.
    void Do(const std::string& steps)
    {
        std::istringstream words(steps);
        for (std::string word; words >> word;) {
            const std::string name = word.substr(1);
            if (word == "-")
                manager->CloseCurrentUI();
            else if (word[0] == '-')
                manager->ClosePopupUI(Find(name));
            else if (name[0] == 'V')
                manager->OpenUI(Type(name));
            else
                manager->OpenPopupUI(Type(name));
        }
    }

    std::string Shown()
    {
        std::string shown;
        for (const Transform* child : manager->transform->Children())
            if (child->object->IsActive())
                shown += (shown.empty() ? "" : " ") + child->object->name;
        return shown;
    }

    Ref<UIManager> manager;
};

TEST_F(UIManagerTest, OneStackOfViewsAndPopups)
{
    struct Case {
        const char *what, *steps, *shown;
    };

    const Case cases[] = {
        {"a popup opens on top", "+V_FighterList +P_BuyWarning", "V_FighterList P_BuyWarning"},
        {"a view hides what lies below", "+V_FighterList +P_BuyWarning +P_ShopWarning +V_GachaLobby", "V_GachaLobby"},
        {"closing it brings that view back", "+V_FighterList +P_BuyWarning +V_GachaLobby -", "V_FighterList"},
        {"a view that is on top is not pushed again", "+V_FighterList +V_GachaLobby +V_GachaLobby -", "V_FighterList"},
        {"a popup below the system popup waits", "+P_SystemPopup +P_BuyWarning", "P_SystemPopup"},
        {"and comes when that closes", "+P_SystemPopup +P_BuyWarning -", "P_BuyWarning"},
        {"a view leaves the system popup open", "+V_FighterList +P_BuyWarning +P_SystemPopup +V_GachaLobby",
         "V_GachaLobby P_SystemPopup"},
        {"a new system message takes the old one's place", "+P_SystemPopup +P_SystemPopup -", ""},
        {"a popup opened again while on top closes at once", "+V_FighterList +P_BuyWarning +P_BuyWarning -",
         "V_FighterList"},
        {"a popup closes from below another", "+P_BuyWarning +P_ShopWarning -P_BuyWarning", "P_ShopWarning"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        manager->CloseAllUI();
        Do(c.steps);
        EXPECT_EQ(Shown(), c.shown);
    }
}

TEST_F(UIManagerTest, WhatComesToTheTopAgainHearsOfIt)
{
    Do("+V_FighterList +P_BuyWarning -");
    EXPECT_EQ(Find("V_FighterList")->heardOfTop, 1);
    Do("+P_TimeNotice -");
    EXPECT_EQ(Find("V_FighterList")->heardOfTop, 1) << "a timed notice disturbs nobody";

    Do("+P_BuyWarning +P_ShopWarning");
    Find("P_BuyWarning")->closesOnTop = true;
    Do("-");
    EXPECT_EQ(Shown(), "V_FighterList") << "it may close itself then";
}

// Its data starts routines, which end when it is hidden.
TEST_F(UIManagerTest, APopupThatWaitsGetsItsDataWhenItIsShown)
{
    std::string shown;
    Do("+P_SystemPopup");
    UIManager::OpenPopupUIAsync(Type("P_BuyWarning"),
                                [&](UIBase* popup) { shown += popup->isActive() ? "shown" : "hidden"; });
    EXPECT_EQ(shown, "");
    Do("-");
    EXPECT_EQ(shown, "shown");
    Do("+P_SystemPopup - -");
    EXPECT_EQ(shown, "shown");
}

TEST_F(UIManagerTest, OnlyTheTopmostPopupIsDrawnInFront)
{
    Do("+P_BuyWarning +P_ShopWarning");
    EXPECT_EQ(LayerName(Find("P_BuyWarning")->object->layer), "UI");
    EXPECT_EQ(LayerName(Find("P_ShopWarning")->object->layer), "Popup");
    Do("-P_ShopWarning");
    EXPECT_EQ(LayerName(Find("P_BuyWarning")->object->layer), "Popup");
}

TEST_F(UIManagerTest, AFocusPopupStandsOnTheStackOnce)
{
    Do("+P_GachaInfo +P_BuyWarning +P_GachaInfo -");
    EXPECT_EQ(manager->GetCurrentStackedUI(), Type("P_BuyWarning"));
    EXPECT_FALSE(manager->ContainsAtStack(Type("P_GachaInfo")));
}

TEST_F(UIManagerTest, HidingThePadLeavesTheStackAlone)
{
    Do("+V_FighterList +P_BuyWarning");
    manager->OpenUI(Type("V_Controller_canvas"), /*push=*/false);
    manager->HideAllControllers();
    EXPECT_EQ(Shown(), "V_FighterList P_BuyWarning");
}

TEST_F(UIManagerTest, QuestionsOutsideOfTheTypes)
{
    EXPECT_FALSE(manager->IsOpenUI(eUIType::None));
    EXPECT_FALSE(manager->IsOpenUI(eUIType::UI_COUNT_MAX));
    EXPECT_EQ(manager->OpenUI(Type("V_Shop_canvas")), nullptr);
    EXPECT_FALSE(manager->SendEscapeKeyEvent());
}

TEST_F(UIManagerTest, AWrongTemplateNameIsTold)
{
    std::string told;
    const Subscription listener = Log::written.Subscribe([&](LogLevel, std::string line) { told += line; });
    ClassInfo misnamed = ClassOf<UIPopup_TimeNotice>();
    misnamed.templates = {"P_Misspelt"};
    bool hasFailed = false;
    OpenPopup(misnamed, [&](UIBase* popup) { hasFailed = !popup; });
    EXPECT_TRUE(hasFailed);
    EXPECT_EQ(told, R"(UIPopup_TimeNotice can't be opened: "P_Misspelt" in its REGISTER is no eUIType)");
}

// The compiler can't check the name in a REGISTER, so this test does, before a player opens the popup.
TEST(Popups, AreRegisteredUnderTheNameOfAnElement)
{
    const auto isElement = [](std::string_view name) { return FromName<eUIType>(name).has_value(); };
    for (const ClassInfo* type : ClassInfo::All()) {
        if (!type->create || type->templates.empty() || std::ranges::any_of(type->templates, isElement))
            continue;
        EXPECT_FALSE(Template::Plain(*type, "Plain")->Get<PopupBase>())
            << type->name << ": " << type->templates.front() << " is no eUIType";
    }
}

TEST(Popups, DoWithoutAManager)
{
    ASSERT_FALSE(UIManager::Instance);
    const Ref<Element> popup = SceneObject::Create("Alone")->Add<Element>();
    popup->Close();
    EXPECT_FALSE(popup->isActive());

    bool hasFailed = false;
    OpenPopup(ClassOf<UIPopup_TimeNotice>(), [&](UIBase* opened) { hasFailed = !opened; });
    EXPECT_TRUE(hasFailed);
    EXPECT_FALSE(OpenView<UIPopup_TimeNotice>());
    EXPECT_NO_THROW(UIPopup_TimeNotice::Open("Nobody sees this", 1, {}));
}
} // namespace
