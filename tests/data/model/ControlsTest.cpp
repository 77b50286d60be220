#include "core/ids/account.h"
#include "core/ids/controls.h"
#include "core/text/NumberSeparators.h"
#include "data/model/account/StorageData.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "data/model/controls/IControlSettingable.h"
#include "data/model/controls/Model_QwertyKeyboard.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"

#include <gtest/gtest.h>

namespace {
ControlSettingStorage ReadLayout(std::string text)
{
    return ControlSettingStorage::Create(
        GameData::StorageData{PlayerStorageType::ControlSetting, 2, std::move(text), {}});
}

TEST(ControlLayout, IsWrittenInOrderAndCountsItsChanges)
{
    ControlSettingStorage layout;
    EXPECT_EQ(layout.Serialize(), "");
    layout.DataList = {{ControlSettingType::Guard, AnchorType::BottomRight, {-210.5f, 10.006f}, 15},
                       {ControlSettingType::Joystick, AnchorType::BottomLeft, {180, 150}, 0}};
    core::NumberSeparators::ForPlayer = core::NumberSeparators::Of("de");
    const std::string text = layout.Serialize();
    EXPECT_EQ(text, R"({"ChangeCount":"1","9":"9;2;-210.50;10.01;15","1":"1;1;180.00;150.00;0"})");

    ControlSettingStorage again = ReadLayout(text);
    EXPECT_EQ(again.Serialize(), R"({"ChangeCount":"2","9":"9;2;-210.50;10.01;15","1":"1;1;180.00;150.00;0"})");
}

TEST(ControlLayout, ReadsADecimalCommaAndGoesByTheRecordsOwnType)
{
    const ControlSettingStorage layout = ReadLayout(R"({"abc":"x","2":"","5":"6;1;-120,25;180,00;-10;more"})");
    const ControlSettingData finish = layout.Find(ControlSettingType::Finish);
    EXPECT_EQ(finish.anchorPosition.x, -120.25f);
    EXPECT_EQ(finish.anchorPosition.y, 180);
    EXPECT_EQ(finish.scalePercent, -10);
    EXPECT_TRUE(layout.Find(ControlSettingType::SkillC).IsNone());
}

TEST(ControlLayout, AMalformedTextCountsAsNoLayout)
{
    for (std::string rest :
         {R"("3":"3;1;0;0"})", R"("3":"3;1;x;0;0"})", R"("3":"3;1;NaN;0;0"})", R"("3":"3;1;0;1e99;0"})",
          R"("3":"3;1;0;0;4294967296"})", R"("3":3})", R"("ChangeCount":"many"})", R"("3":)"}) {
        SCOPED_TRACE(rest);
        EXPECT_TRUE(ReadLayout(R"({"1":"1;1;5.00;5.00;0",)" + rest).DataList.empty());
    }
    EXPECT_TRUE(ReadLayout(R"(["1;1;5.00;5.00;0"])").DataList.empty());
}

struct GuardButton : IControlSettingable {
    RectTransform* ThisRectTransform() const override { return rect; }

    RectTransform* TargetRectTransform() const override { return rect; }

    ControlSettingType ControlType() const override { return ControlSettingType::Guard; }

    Ref<RectTransform> rect = SceneObject::Create("Guard")->Add<RectTransform>();
};

TEST(ControlLayout, GoesToAControlAndBack)
{
    Transform* left = SceneObject::Create("Left")->Add<RectTransform>()->transform;
    Transform* right = SceneObject::Create("Right")->Add<RectTransform>()->transform;
    GuardButton button;
    IControlSettingable* const controls[] = {&button};
    ControlSettingableExtension::SetPosition(controls, ReadLayout(R"({"9":"9;1;30.00;40.00;15"})"), left, right);
    EXPECT_EQ(button.rect->transform->Parent(), left);

    const ControlSettingData read = ControlSettingStorage::Create(controls).DataList[0];
    EXPECT_EQ(read.anchorPosition.y, 40);
    EXPECT_EQ(read.scalePercent, 15);

    button.rect->transform->SetLocalScale({1.125f, 1, 1});
    EXPECT_EQ(ControlSettingableExtension::ToData(button).scalePercent, 12);
}

TEST(KeyboardLayout, TheBlocksLineUp)
{
    using Keyboard = Model_QwertyKeyboard;
    std::map<KeyCode, float> leftEdges;
    for (int32_t row = 0; row < Keyboard::RowCount; ++row) {
        float x = 0;
        for (KeyCode key : Keyboard::GetKeyCodeList(row)) {
            leftEdges[key] = x + Keyboard::GetSpacingArea(key).x;
            x = leftEdges[key] + Keyboard::GetFlexibleSize(key).x;
        }
    }
    EXPECT_EQ(leftEdges.size(), 103u);
    for (KeyCode key : {KeyCode::Numlock, KeyCode::Keypad7, KeyCode::Keypad4, KeyCode::Keypad1, KeyCode::Keypad0})
        EXPECT_EQ(leftEdges[key], 19) << NameOf(key);
    for (KeyCode key : {KeyCode::Print, KeyCode::Insert, KeyCode::Delete, KeyCode::LeftArrow})
        EXPECT_EQ(leftEdges[key], 15.5f) << NameOf(key);
    EXPECT_TRUE(Keyboard::GetKeyCodeList(6).empty());
}
} // namespace
