#include "battle/combat/skills/Skill.h"
#include "battle/combat/timers/Timer.h"
#include "battle/ui/pad/UIUnit_KeyCap.h"
#include "core/ids/fighters.h"
#include "core/ids/views.h"
#include "data/model/account/StorageData.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "data/model/controls/IControlSettingable.h"
#include "engine/ui/RectTransform.h"
#include "modes/tutorial/TutorialController.h"
#include "tests/battle/ui/FightWithHud.h"
#include "tests/support/Keyboards.h"

namespace {
struct Pad : FightWithHud {
    void Touch(const Component& control, bool isDown)
    {
        const Vec3 place = control.transform->Position();
        Input::PutTouch(0, {place.x, place.y}, isDown);
        Play(1);
    }

    bool TakesTouch(const UIUnit_SkillButton& button)
    {
        Touch(button, true);
        const bool isPressed = button.m_uiActionButton->Pressed();
        Touch(button, false);
        return isPressed;
    }
};

TEST_F(Pad, ACastSkillCountsDownAndFlashesWhenItIsReady)
{
    const UIUnit_SkillButton& button = *pad->GetSkillButton(SkillSlotType::ActiveSkill_2);
    ASSERT_EQ(button.Skill.Get(), fight.Local().battle->GetSkillBySlotType(SkillSlotType::ActiveSkill_2));
    EXPECT_FALSE(button.m_objDisableCover->IsActive());

    Play(2, {{0, button.State()}});
    Play(100);
    const float remaining = float(button.Skill->remainCoolTime());
    ASSERT_GT(remaining, 1);
    EXPECT_TRUE(button.m_objDisableCover->IsActive());
    EXPECT_EQ(button.m_lblCoolTime->text, std::to_string(int32_t(remaining)));
    EXPECT_NEAR(button.m_rawCoolTime->fillAmount, 1 - remaining / float(button.Skill->SkillCoolTime()), 0.01f);

    Play(int32_t(remaining * 60) + 3);
    EXPECT_FALSE(button.m_objDisableCover->IsActive());
    EXPECT_EQ(button.m_lblCoolTime->text, "");
    EXPECT_TRUE(button.m_objTouchEffect->IsActive());
}

TEST_F(Pad, KeysAreCalledWhatIsPrintedOnThem)
{
    const auto skillKey = [&] {
        Play(1);
        for (const UIUnit_KeyCap* cap : World::FindAll<UIUnit_KeyCap>())
            if (cap->m_action == KeySettingType::SkillA)
                return cap->m_txtKey->text;
        return std::string();
    };
    EXPECT_EQ(skillKey(), "Q");
    KeyboardLayout::Put(FrenchKeyboard);
    EXPECT_EQ(skillKey(), "A");
}

TEST_F(Pad, TheLongerOfTwoOutsideCooldownsHolds)
{
    Timer roll;
    Timer other;
    const auto report = [](Timer& timer, float seconds) {
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UISkllButtonDisable,
                                                   TelegramArgs(&timer, int32_t(AnimationState::Roll), seconds));
    };
    report(roll, 3);
    report(other, 2);
    EXPECT_EQ(pad->m_rollButton->GetRemainCooltime(), 3);
    EXPECT_TRUE(pad->m_rollButton->m_objDisableCover->IsActive());
    EXPECT_FALSE(pad->m_guardButton->m_objDisableCover->IsActive());

    pad->m_rollButton->SetActive(false);
    report(roll, 0);
    EXPECT_FALSE(pad->m_rollButton->m_objDisableCover->IsActive()) << "a hidden button hears of the end";
}

TEST_F(Pad, OnlyTheTutorialAndLocksKeepTouchesAway)
{
    const UIUnit_SkillButton& guard = *pad->m_guardButton;
    pad->EnableGuardButton(false);
    EXPECT_TRUE(TakesTouch(guard));

    TutorialController::Processing = true;
    pad->EnableGuardButton(false);
    EXPECT_FALSE(TakesTouch(guard));
    pad->EnableGuardButton(true);
    TutorialController::Processing = false;

    const AnimationState allowed[] = {AnimationState::Guard};
    pad->LockButtonIgnoreList(allowed);
    EXPECT_TRUE(TakesTouch(guard));
    EXPECT_FALSE(TakesTouch(*pad->m_rollButton));
}

TEST_F(Pad, LosingTheFocusReleasesSkillsButNotTheGuard)
{
    UIActionButton& skill = *pad->GetSkillButton(SkillSlotType::ActiveSkill_1)->m_uiActionButton;
    skill.OnPress(true);
    pad->GuardActionButton()->OnPress(true);
    Application::focusLost.Raise();
    EXPECT_FALSE(skill.Pressed());
    EXPECT_TRUE(pad->GuardActionButton()->Pressed());
}

TEST_F(Pad, OnlyItsOwnFighterSwapsAButtonAndMovesTheGauge)
{
    using enum TelegramMessage::UI;
    const UIUnit_SkillButton& button = *pad->GetSkillButton(SkillSlotType::ActiveSkill_1);
    const auto tell = [&](TelegramMessage::UI message, auto value, const Character& owner) {
        MessageDispatcher::DispatchMessageToCenter(0, message, TelegramArgs(button.State(), value, owner.entityID()));
    };
    tell(UIChange_SwapDerivedSkillButton, true, fight.Remote());
    EXPECT_FALSE(button.IsSwapDerivedSkill);
    tell(UIChange_SwapDerivedSkillButton, true, fight.Local());
    tell(UIChange_LinkSkillProgress, 0.25f, fight.Local());
    tell(UIChange_LinkSkillProgress, 0.75f, fight.Remote());
    tell(UIChange_LinkSkillProgress, "no number", fight.Local());
    EXPECT_TRUE(button.IsSwapDerivedSkill);
    EXPECT_TRUE(pad->m_unitDerivedSkillProgress->isActive());
    EXPECT_EQ(pad->m_unitDerivedSkillProgress->m_imgProgress->fillAmount, 0.25f);
}

// Ash's first skill has two, one after the other.
TEST_F(Pad, EachFollowUpTakesTheButtonOfItsSkill)
{
    const UIUnit_SkillButton& button = *pad->GetSkillButton(SkillSlotType::ActiveSkill_1);
    const auto playUntilSwapped = [&](bool isSwapped) {
        for (int32_t frame = 0; frame < 100 && button.IsSwapDerivedSkill != isSwapped; ++frame)
            Play(1);
        EXPECT_EQ(button.IsSwapDerivedSkill, isSwapped);
    };
    Play(1, {.left = {0, AnimationState::Skill01}});
    for (const char* followUp : {"the second blow", "the third blow"}) {
        SCOPED_TRACE(followUp);
        playUntilSwapped(true);
        Play(4);
        fight.Restore(fight.Frame() - 2);
        EXPECT_TRUE(button.IsSwapDerivedSkill);
        Play(1, {.left = {0, AnimationState::DerivedSkill}});
        playUntilSwapped(false);
    }
}

TEST_F(Pad, StartsWithTheLayoutEditorsPlacesAndTakesAStoredLayout)
{
    const auto layoutOf = [](const SceneObject& view) {
        const std::vector<Ref<IControlSettingable>> found = view.FindAllBelow<IControlSettingable>(Which::All);
        std::vector<IControlSettingable*> controls(found.begin(), found.end());
        std::ranges::sort(controls, {}, &IControlSettingable::ControlType);
        return ControlSettingStorage::Create(controls).Serialize();
    };
    const eUIType editor = eUIType::V_ControlSetting_canvas;
    RunToEnd(UIManager::Instance->LoadUI(editor));
    const std::string standard = layoutOf(*pad->object);
    EXPECT_EQ(standard, layoutOf(*UIManager::Instance->FindComponent<UIBase>(editor)->object));

    pad->m_comboButton->transform->Parent()->object->Get<RectTransform>()->position.y += 90;
    pad->RecvStorageSetting({.Version = 1, .Datas = standard});
    EXPECT_NE(layoutOf(*pad->object), standard) << "an old version is ignored";
    pad->RecvStorageSetting({.Version = ControlSettingStorage::StorageVersion, .Datas = standard});
    EXPECT_EQ(layoutOf(*pad->object), standard);
}
} // namespace
