#include "engine/graphics/GraphicsInternal.h"
#include "engine/system/Application.h"
#include "engine/templates/PlainTemplate.h"
#include "engine/templates/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
// Classes like those of real screens, without a template file.
struct TestPopup : Component {
    std::string heard;

    void OnClickClose() { heard += "close "; }
    FIELDS_OF(TestPopup, Component)
    METHODS(TestPopup, OnClickClose)
};

REGISTER(TestPopup);

struct UIPopup_Seal : TestPopup {
    void OnClickSealing() { heard += "seal "; }

    Child<Text> m_txtTitle, m_txtDesc;
    FIELDS_OF(UIPopup_Seal, TestPopup, m_txtTitle, m_txtDesc)
    METHODS(UIPopup_Seal, OnClickSealing)
};

REGISTER(UIPopup_Seal);

struct UIUnit_Currency : Component {
    Child<RawImage> m_rawIcon;
    Child<Text> m_txtName, m_txtAmount;
    FIELDS_OF(UIUnit_Currency, Component, m_rawIcon, m_txtName, m_txtAmount)
};

REGISTER(UIUnit_Currency);

struct UIPopup_ControllerItemRepair : TestPopup {
    void OnClickMinus() { heard += "minus "; }

    void OnClickPlus() { heard += "plus "; }

    void OnClickOk() { heard += "ok "; }

    Child<RawImage> m_rawIcon;
    Child<Text> m_txtGrade, m_txtTokenID, m_txtRepair, m_txtTotalDurability;
    Child<SceneObject> m_objEquipIcon;
    Child<RectTransform> m_rectSliderBg, m_rectDurability;
    Child<Slider> m_sliderRepair;
    Child<Button> m_btnMinus, m_btnPlus;
    Child<UIUnit_Currency> m_unitCurrency;
    Child<SceneObject> m_objBtnCover;
    FIELDS_OF(UIPopup_ControllerItemRepair, TestPopup, m_rawIcon, m_txtGrade, m_txtTokenID, m_txtRepair,
              m_txtTotalDurability, m_objEquipIcon, m_rectSliderBg, m_rectDurability, m_sliderRepair, m_btnMinus,
              m_btnPlus, m_unitCurrency, m_objBtnCover)
    METHODS(UIPopup_ControllerItemRepair, OnClickMinus, OnClickPlus, OnClickOk)
};

REGISTER(UIPopup_ControllerItemRepair);

struct UIUnit_AddStat : Component {
    Child<Button> m_btnMinus, m_btnPlus;
    FIELDS_OF(UIUnit_AddStat, Component, m_btnMinus, m_btnPlus)
};

REGISTER(UIUnit_AddStat);

struct UIUnit_Stat : Component {
    Child<Text> m_txtName, m_txtStat;
    Child<UIUnit_AddStat> m_unitAddStat;
    FIELDS_OF(UIUnit_Stat, Component, m_txtName, m_txtStat, m_unitAddStat)
};

REGISTER(UIUnit_Stat);

struct UIView_ControllerItemInfo : Component {
    void OnClickSealing() {}

    void OnClickStatInfo() {}

    Child<RawImage> m_rawIcon;
    Child<Text> m_txtItemName, m_txtLevel, m_txtRemainStatPoint;
    std::vector<Child<UIUnit_Stat>> m_unitStats = Parts<UIUnit_Stat>(4);
    Child<SceneObject> m_objBtnGroup;
    Child<Button> m_btnLevelUp, m_btnRepair, m_btnMint, m_btnEquip;
    Child<SceneObject> m_objRepairBtnCover;
    FIELDS_OF(UIView_ControllerItemInfo, Component, m_rawIcon, m_txtItemName, m_txtLevel, m_txtRemainStatPoint,
              m_unitStats, m_objBtnGroup, (1, m_btnLevelUp), (1, m_btnRepair), (1, m_btnMint), (1, m_btnEquip),
              (1, m_objRepairBtnCover))
    METHODS(UIView_ControllerItemInfo, OnClickSealing, OnClickStatInfo)
};

REGISTER(UIView_ControllerItemInfo);

struct UIUnit_AccountIcon : Component {
    Child<RawImage> m_rawIcon, m_rawFrame, m_rawBg;
    FIELDS_OF(UIUnit_AccountIcon, Component, m_rawIcon, m_rawFrame, m_rawBg)
};

REGISTER(UIUnit_AccountIcon);

struct UIUnit_AccountIconSlot : GridCell {
    int32_t taps = 0;

    void UpdateContent(const int32_t&) {}

    void OnClickIcon() { ++taps; }

    Child<RawImage> m_rawIcon;
    Child<SceneObject> m_objSelect;
    FIELDS_OF(UIUnit_AccountIconSlot, GridCell, m_rawIcon, m_objSelect)
    METHODS(UIUnit_AccountIconSlot, OnClickIcon)
};

REGISTER(UIUnit_AccountIconSlot);

struct UIPopup_AccountIconSelect : TestPopup {
    int32_t chosen = -1;

    void OnClickOk() { heard += "ok "; }

    void OnChoose(int32_t entry) { chosen = entry; }

    Child<UIUnit_AccountIcon> m_unitAccountIcon;
    Child<Text> m_txtName;
    Child<ToggleGroup> m_tabs;
    Child<Toggle> m_toggleIcon, m_toggleFrame;
    Child<ScrollGrid> m_scrollIcons;
    FIELDS_OF(UIPopup_AccountIconSelect, TestPopup, m_unitAccountIcon, m_txtName, m_tabs, m_toggleIcon, m_toggleFrame,
              m_scrollIcons)
    METHODS(UIPopup_AccountIconSelect, OnClickOk, (OnChoose, m_scrollIcons))
};

REGISTER(UIPopup_AccountIconSelect);

// No part of an interface.
struct Muzzle : Component {
    Child<SceneObject> m_flash;
    FIELDS_OF(Muzzle, Component, m_flash)
};

REGISTER(Muzzle);

struct PlainTemplateTest : testing::Test {
    void SetUp() override
    {
        Application::Reset();
        Application::Machine().width = 1920; // one unit is one pixel
        Application::Machine().height = 1080;
    }

    void TearDown() override { Application::Machine() = {}; }
};

template <class T>
Ref<T> Open()
{
    return Instantiate(Template::Plain(ClassOf<T>(), ClassOf<T>().name))->template Get<T>();
}

// From the top left, as designers count.
Rect PlaceOf(const SceneObject& object)
{
    const std::array<Vec3, 4> corners = object.Get<RectTransform>()->WorldCorners();
    return {corners[1].x, 1080 - corners[1].y, corners[2].x - corners[1].x, corners[1].y - corners[0].y};
}

std::string Say(const Rect& area)
{
    return fmt::format("{:.0f} {:.0f} {:.0f} {:.0f}", area.x, area.y, area.width, area.height);
}

void TapOn(const SceneObject& object)
{
    const Rect area = PlaceOf(object);
    Tap({area.x + area.width / 2, 1080 - area.y - area.height / 2});
}

SceneObject& Find(const Component& screen, std::string_view name)
{
    return *screen.transform->FindBelow(name)->object;
}

// As many texts as the test asks for.
struct UIView_Texts : Component {
    static inline size_t count = 1;
    std::vector<Child<Text>> m_txtLines = Parts<Text>(count);
    FIELDS_OF(UIView_Texts, Component, m_txtLines)
};

REGISTER(UIView_Texts);

// Two components, each with a click of the same name that no part is tied to.
struct UIUnit_Offer : Component {
    int32_t bought = 0;

    void OnClickBuy() { ++bought; }

    Child<Text> m_txtPrice;
    FIELDS_OF(UIUnit_Offer, Component, m_txtPrice)
    METHODS(UIUnit_Offer, OnClickBuy)
};

REGISTER(UIUnit_Offer);

struct UIView_Offers : Component {
    std::string heard;

    void OnClickBuy() { heard += "buy "; }

    void OnClickPicture(int32_t number) { heard += fmt::format("picture {} ", number); }

    void OnClickMark() { heard += "mark "; }

    std::vector<Child<UIUnit_Offer>> m_unitOffers = Parts<UIUnit_Offer>(2);
    std::vector<Child<RawImage>> m_rawPictures = Parts<RawImage>(2);
    Child<SceneObject> m_objMark;
    FIELDS_OF(UIView_Offers, Component, m_unitOffers, m_rawPictures, m_objMark)
    METHODS(UIView_Offers, OnClickBuy, (OnClickPicture, m_rawPictures), (OnClickMark, m_objMark))
};

REGISTER(UIView_Offers);

// Parts of every kind, some inside of others, more than the screen can hold.
struct UIView_Everything : Component {
    Child<Text> m_txtDesc;
    Child<ToggleGroup> m_tabs;
    std::vector<Child<Toggle>> m_tglTabs = Parts<Toggle>(3);
    Child<Dropdown> m_dropServer;
    Child<TextField> m_inputName;
    Child<SceneObject> m_objPage;
    Child<Text> m_txtPage;
    Child<Slider> m_sliderPage;
    Child<UIUnit_Stat> m_unitPage;
    Child<ScrollGrid> m_pageList;
    Child<UIUnit_Offer> m_unitOffer;
    std::vector<Child<UIUnit_Stat>> m_unitStats = Parts<UIUnit_Stat>(9);
    Child<SceneObject> m_objNew;
    Child<Image> m_imgBadge;
    std::vector<Child<Button>> m_btnMenu = Parts<Button>(9);
    FIELDS_OF(UIView_Everything, Component, m_txtDesc, m_tabs, m_tglTabs, m_dropServer, m_inputName, m_objPage,
              (1, m_txtPage), (1, m_sliderPage), (1, m_unitPage), (1, m_pageList), m_unitOffer, m_unitStats, m_objNew,
              m_imgBadge, m_btnMenu)
};

REGISTER(UIView_Everything);
} // namespace

TEST(Captions, AreNamesInWords)
{
    struct Case {
        const char *name, *caption;
    };

    const Case cases[] = {
        {"m_txtGrade", "Grade"},
        {"m_txtTokenID", "Token ID"},
        {"m_ok", "Ok"},
        {"m_btn", "Btn"},
        {"m_objButton", "Button"},
        {"m_objRepairBtnCover", "Repair blocked"},
        {"m_objBtnCover", "Blocked"},
        {"m_txtLevelUpButton", "Level Up"},
        {"OnClickStatInfo", "Stat Info"},
        {"OnClickOK", "OK"},
        {"OnClickZRTPlus", "ZRT Plus"},
        {"OnClick", "On Click"},
        {"UIPopup_ControllerItemRepair", "Controller Item Repair"},
        {"P_Guests_canvas", "Guests"},
        {"GuestList", "Guest List"},
        {"m_imgStep2Effect", "Step 2 Effect"},
        {"m_objMap3D", "Map 3D"},
        {"m_frame_img", "Frame Img"},
        {"", ""},
        {"_", ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(internal::CaptionOf(c.name), c.caption) << c.name;
}

// Where the parts of four typical screens stand: left, top, width and height.
TEST_F(PlainTemplateTest, PartsStandInAGrid)
{
    struct Place {
        const char *part, *area;
    };

    const auto check = [](const Component& screen, std::initializer_list<Place> places) {
        SCOPED_TRACE(ClassInfo::Of(screen).name);
        for (const Place& each : places)
            EXPECT_EQ(Say(PlaceOf(Find(screen, each.part))), each.area) << each.part;
        DestroyNow(screen.object);
    };
    const Ref<UIPopup_Seal> seal = Open<UIPopup_Seal>();
    seal->m_txtDesc->text = "The item is handed over to your wallet. You can't use it in the game until you unseal it.";
    check(*seal, {{"Panel", "672 370 576 340"},
                  {"m_txtTitle", "696 394 464 48"},
                  {"m_btnClose", "1176 386 56 56"},
                  {"m_txtDesc", "696 462 528 105"},
                  {"m_btnSealing", "832 622 256 64"}});
    check(*Open<UIPopup_ControllerItemRepair>(), {{"Panel", "400 256 1120 568"},
                                                  {"m_rawIcon", "424 348 120 140"},
                                                  {"m_txtTokenID", "832 348 256 64"},
                                                  {"m_txtTotalDurability", "560 424 256 64"},
                                                  {"m_objEquipIcon", "832 424 120 26"},
                                                  {"m_rectSliderBg", "968 424 528 26"},
                                                  {"m_rectDurability", "832 462 528 26"},
                                                  {"m_sliderRepair", "424 500 528 64"},
                                                  {"m_btnPlus", "1104 500 120 64"},
                                                  {"m_unitCurrency", "424 576 528 134"},
                                                  {"m_txtAmount", "781 630 155 64"},
                                                  {"m_objBtnCover", "764 755 120 26"},
                                                  {"m_btnOk", "900 736 256 64"}});
    check(*Open<UIView_ControllerItemInfo>(), {{"Panel", "400 47 1120 986"},
                                               {"m_txtRemainStatPoint", "1104 139 256 64"},
                                               {"m_unitStats1", "968 291 528 248"},
                                               {"m_unitStats3", "968 557 528 248"},
                                               {"m_btnLevelUp", "424 831 256 64"},
                                               {"m_objRepairBtnCover", "895 907 129 26"},
                                               {"m_btnStatInfo", "968 945 256 64"}});
    check(*Open<UIPopup_AccountIconSelect>(), {{"Panel", "268 120 1384 840"},
                                               {"m_unitAccountIcon", "292 212 528 134"},
                                               {"m_txtName", "292 364 256 64"},
                                               {"m_toggleFrame", "564 440 256 64"},
                                               {"m_scrollIcons", "844 212 784 640"},
                                               {"m_btnOk", "832 872 256 64"}});
}

TEST_F(PlainTemplateTest, ThePanelIsAsWideAsItsPartsNeed)
{
    struct Case {
        size_t texts;
        float width;
        bool scrolls;
    };

    const Case cases[] = {{1, 576, false},   {10, 576, false},  {11, 1120, false}, {36, 1120, false},
                          {37, 1664, false}, {54, 1664, false}, {55, 1664, true},  {200, 1664, true}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.texts);
        UIView_Texts::count = c.texts;
        const Ref<UIView_Texts> view = Open<UIView_Texts>();
        const Rect panel = PlaceOf(Find(*view, "Panel"));
        EXPECT_EQ(panel.width, c.width);
        EXPECT_GE(panel.y, 0);
        const Ref<ScrollArea> area = view->object->FindBelow<ScrollArea>();
        area->SetPosition({0, 1});
        EXPECT_EQ(area->Position().y > 0, c.scrolls);
        const Rect last = PlaceOf(*view->m_txtLines.back()->object);
        EXPECT_LE(last.y + last.height, panel.y + panel.height - 24);
        DestroyNow(view->object);
    }
    UIView_Texts::count = 1;
}

TEST_F(PlainTemplateTest, ThePanelFitsOnEveryScreen)
{
    for (const Vec2 size : {Vec2{2340, 1080}, {1024, 768}, {720, 1280}}) {
        SCOPED_TRACE(size.x);
        Application::Machine().width = int32_t(size.x);
        Application::Machine().height = int32_t(size.y);
        for (const bool isAlone : {true, false}) { // or below a canvas that is as wide as the screen
            const Ref<Canvas> root = SceneObject::Create("Root")->Add<Canvas>();
            SceneObject* view =
                Instantiate(Template::Plain(ClassOf<UIView_Everything>(), "View"), isAlone ? nullptr : root->transform);
            const Bounds panel = view->transform->FindBelow("Panel")->object->Get<RectTransform>()->WorldBounds();
            EXPECT_GT(panel.Min().x, 0);
            EXPECT_GT(panel.Min().y, 0);
            EXPECT_LT(panel.Max().x, size.x);
            EXPECT_LT(panel.Max().y, size.y);
            DestroyNow(view);
        }
    }
}

// Whatever code writes, the buttons stay on the screen.
TEST_F(PlainTemplateTest, ALongTextScrolls)
{
    const Ref<UIPopup_Seal> popup = Open<UIPopup_Seal>();
    popup->m_txtDesc->text = std::string(5000, 'x');
    Application::Step();
    TapOn(Find(*popup, "m_btnSealing"));
    EXPECT_EQ(popup->heard, "seal ");
    popup->object->FindBelow<ScrollArea>()->SetPosition({0, 1});
    EXPECT_EQ(popup->object->FindBelow<ScrollArea>()->Position().y, 1);
    popup->m_txtDesc->text = "x";
    Application::Step();
    EXPECT_EQ(Say(PlaceOf(Find(*popup, "Panel"))), "672 408 576 264");
}

// Calm is what lies within the panel and covers nothing else.
TEST_F(PlainTemplateTest, NothingOverlapsOrSticksOut)
{
    for (const ClassInfo* type : {&ClassOf<UIView_Everything>(), &ClassOf<UIView_Offers>(),
                                  &ClassOf<UIPopup_ControllerItemRepair>(), &ClassOf<UIView_ControllerItemInfo>()}) {
        SCOPED_TRACE(type->name);
        SceneObject* screen = Instantiate(Template::Plain(*type, "Screen"));
        const std::function<void(const SceneObject&)> check = [&](const SceneObject& object) {
            const Rect outer = PlaceOf(object);
            std::vector<Rect> areas;
            for (const Transform* child : object.transform->Children()) {
                if (!child->object->Get<RectTransform>())
                    continue;
                const Rect area = PlaceOf(*child->object);
                if (area.width <= 0 || area.height <= 0)
                    continue;
                if (object.Get<Layout>()) {
                    EXPECT_TRUE(area.x > outer.x - 0.1f && area.x + area.width < outer.x + outer.width + 0.1f &&
                                area.y > outer.y - 0.1f && area.y + area.height < outer.y + outer.height + 0.1f)
                        << child->object->name << " sticks out of " << object.name;
                    for (const Rect& other : areas)
                        EXPECT_FALSE(area.x < other.x + other.width - 0.1f && other.x < area.x + area.width - 0.1f &&
                                     area.y < other.y + other.height - 0.1f && other.y < area.y + area.height - 0.1f)
                            << child->object->name << " covers another part";
                    areas.push_back(area);
                }
                check(*child->object);
            }
        };
        check(*screen->transform->FindBelow("Panel")->object);
        DestroyNow(screen);
    }
}

TEST_F(PlainTemplateTest, EveryClickCanBeTapped)
{
    const Ref<UIPopup_ControllerItemRepair> popup = Open<UIPopup_ControllerItemRepair>();
    for (const char* button : {"m_btnOk", "m_btnMinus", "m_btnPlus", "m_btnClose"})
        TapOn(Find(*popup, button));
    EXPECT_EQ(popup->heard, "ok minus plus close ");

    const Ref<UIView_Offers> view = Open<UIView_Offers>();
    TapOn(*view->m_rawPictures[1]->object);
    TapOn(*view->m_objMark);
    TapOn(*view->m_unitOffers[1]->transform->FindBelow("m_btnBuy")->object);
    EXPECT_EQ(view->heard, "picture 1 mark ") << "a click of the same name belongs to the unit";
    EXPECT_EQ(view->m_unitOffers[1]->bought, 1);
    TapOn(*view->transform->Find("Panel/Inside/Bottom/Row 1/m_btnBuy")->object);
    EXPECT_EQ(view->heard, "picture 1 mark buy ");
    EXPECT_EQ(view->m_unitOffers[1]->bought, 1);
}

TEST_F(PlainTemplateTest, TogglesJoinTheGroupBeforeThem)
{
    const Ref<UIPopup_AccountIconSelect> popup = Open<UIPopup_AccountIconSelect>();
    TapOn(*popup->m_toggleIcon->object);
    TapOn(*popup->m_toggleFrame->object);
    EXPECT_FALSE(popup->m_toggleIcon->Current());
    EXPECT_TRUE(popup->m_toggleFrame->Current());
}

TEST_F(PlainTemplateTest, CellsAreTappedAndShowTheirParts)
{
    const Ref<UIPopup_AccountIconSelect> popup = Open<UIPopup_AccountIconSelect>();
    popup->m_scrollIcons->SetContents<UIUnit_AccountIconSlot>(std::vector<int32_t>(30, 7));
    Application::Step();
    const std::vector<Ref<UIUnit_AccountIconSlot>> cells = popup->object->FindAllBelow<UIUnit_AccountIconSlot>();
    ASSERT_EQ(cells.size(), 12u);
    EXPECT_EQ(Say(PlaceOf(*cells[5]->object)), "1046 438 178 202");
    EXPECT_EQ(Say(PlaceOf(*cells[5]->m_rawIcon->object)), "1058 450 154 140");
    EXPECT_EQ(Say(PlaceOf(*cells[5]->m_objSelect)), "1058 602 120 26");
    EXPECT_FALSE(cells[5]->object->Get<Canvas>());
    TapOn(*cells[5]->object);
    EXPECT_EQ(cells[5]->taps, 1);
    EXPECT_EQ(popup->chosen, 5);

    for (const Ref<UIUnit_AccountIconSlot>& cell : cells)
        cell->m_objSelect->SetActive(false);
    popup->m_scrollIcons->SetContents<UIUnit_AccountIconSlot>(std::vector<int32_t>(30, 7));
    EXPECT_EQ(Say(PlaceOf(*cells[5]->object)), "1046 438 178 202") << "there is still room for the mark";
}

TEST_F(PlainTemplateTest, OnlyInterfacesGetAPanel)
{
    EXPECT_FALSE(Template::Plain(ClassOf<Muzzle>(), "Muzzle")->Get<RectTransform>());
    EXPECT_FALSE(Template::Plain(ClassOf<Button>(), "Buy")->Get<Canvas>());
    EXPECT_EQ(Template::Plain(ClassOf<Button>(), "Buy")->FindBelow<Text>(Which::All)->text, "Buy");
}
