/*
 * Builds a popup from its class alone and taps its parts, to check that a tap reaches the right
 * method. Template::Plain makes objects for the fields and methods that a class lists, Instantiate
 * copies them, and Tap touches a point of the screen. The methods note themselves in heard or in a
 * counter, so the order and the arguments of the calls can be compared.
 */
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
// Classes like those of real screens, without a template file.
struct UIUnit_Offer : Component {
    int32_t bought = 0;

    void OnClickBuy() { ++bought; }

    Child<Text> m_txtPrice;
    FIELDS_OF(UIUnit_Offer, Component, m_txtPrice)
    METHODS(UIUnit_Offer, OnClickBuy)
};

REGISTER(UIUnit_Offer);

struct UIUnit_Icon : GridCell {
    int32_t hints = 0;

    void UpdateContent(const int32_t&) {}

    void OnClickHint() { ++hints; }

    Child<RawImage> m_rawIcon;
    FIELDS_OF(UIUnit_Icon, GridCell, m_rawIcon)
    METHODS(UIUnit_Icon, OnClickHint)
};

REGISTER(UIUnit_Icon);

struct UIPopup_Offers : Component {
    std::string heard;

    void OnClickBuy() { heard += "buy "; }

    void OnClickClose() { heard += "close "; }

    void OnClickPicture(int32_t number) { heard += fmt::format("picture {} ", number); }

    void OnClickMark() { heard += "mark "; }

    void OnChoose(int32_t entry) { heard += fmt::format("icon {} ", entry); }

    Child<Text> m_txtTitle;
    Child<Button> m_btnClose;
    Child<Toggle> m_toggleNew;
    std::vector<Child<UIUnit_Offer>> m_unitOffers = Parts<UIUnit_Offer>(2);
    std::vector<Child<RawImage>> m_rawPictures = Parts<RawImage>(2);
    Child<SceneObject> m_objGroup;
    Child<SceneObject> m_objMark;
    Child<ScrollGrid> m_scrollIcons;
    // The 1 puts m_objMark one level below the part before it, m_objGroup. A method with a part
    // beside it answers that part's taps, with the index if it is a list; OnClickBuy has none and
    // gets a button of its own, m_btnBuy.
    FIELDS_OF(UIPopup_Offers, Component, m_txtTitle, m_btnClose, m_toggleNew, m_unitOffers, m_rawPictures, m_objGroup,
              (1, m_objMark), m_scrollIcons)
    METHODS(UIPopup_Offers, OnClickBuy, (OnClickClose, m_btnClose), (OnClickPicture, m_rawPictures),
            (OnClickMark, m_objMark), (OnChoose, m_scrollIcons))
};

REGISTER(UIPopup_Offers);

void TapOn(const SceneObject& object)
{
    const Vec3 middle = object.Get<RectTransform>()->WorldBounds().center;
    Tap({middle.x, middle.y});
}
} // namespace

TEST(PlainTemplate, EveryPartCanBeTapped)
{
    Application::Reset();
    const Ref<UIPopup_Offers> popup =
        Instantiate(Template::Plain(ClassOf<UIPopup_Offers>(), "Offers"))->Get<UIPopup_Offers>();
    // The contents matter only by their number, as UpdateContent ignores them. The frame that
    // follows comes before the taps, which need the cells and their places.
    popup->m_scrollIcons->SetContents<UIUnit_Icon>(std::vector<int32_t>(9));
    Application::Step();

    TapOn(*popup->m_btnClose->object);
    TapOn(*popup->m_rawPictures[1]->object);
    TapOn(*popup->m_objMark);
    TapOn(*popup->transform->Find("m_btnBuy")->object);
    const std::vector<Ref<UIUnit_Icon>> icons = popup->object->FindAllBelow<UIUnit_Icon>();
    ASSERT_GT(icons.size(), 1u);
    // The cell has no method for its icon, so the tap counts for the grid, which calls OnChoose
    // with 1.
    TapOn(*icons[1]->m_rawIcon->object);
    EXPECT_EQ(popup->heard, "close picture 1 mark buy icon 1 ");

    TapOn(*icons[0]->transform->Find("m_btnHint")->object);
    EXPECT_EQ(icons[0]->hints, 1);
    TapOn(*popup->m_toggleNew->object);
    EXPECT_TRUE(popup->m_toggleNew->Current());
    // Popup and offers each have an m_btnBuy; a tap counts only for the offer it lies in.
    TapOn(*popup->m_unitOffers[1]->transform->Find("m_btnBuy")->object);
    EXPECT_EQ(popup->m_unitOffers[1]->bought, 1);
    EXPECT_EQ(popup->m_unitOffers[0]->bought, 0);
}
