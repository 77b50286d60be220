#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "bots/PracticeTour.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/time/DateTimeExts.h"
#include "core/time/SyncClock.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/controllers/ControllerItemManager.h"
#include "engine/graphics/Camera.h"
#include "modes/practice/CanvasPopup_PracticeMatchLobby.h"
#include "modes/practice/UIUnit_Practice.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"
#include "tests/support/Journey.h"

namespace {
struct Practice : Journey {
    void StartAtSetUp()
    {
        StartInLobby();
        bots::OpenPractice(*this);
    }

    // The grid lists the fighters in the order of their indexes.
    void MarkFighter(int32_t index)
    {
        for (const auto& cell : World::FindAll<CanvasUnit_SingleMatchFighter>())
            if (cell->index == index - 1)
                return Tap(cell->object);
        FAIL() << "the grid has no fighter " << index;
    }

    bool IsFightRunning()
    {
        const int32_t before = SyncClock::current->m_currentFrame;
        Frames(3);
        return SyncClock::current->m_currentFrame != before;
    }

    static Character& Mine() { return *InGameManager::Instance()->currentControlCharacter(); }

    static Character& Partner() { return *InGameManager::Instance()->currentOtherCharacter(); }
};

TEST_F(Practice, FightersArePickedFightPauseAndLeave)
{
    StartAtSetUp();
    Tap("Left/Change");
    MarkFighter(4);
    Wait(0.2);
    Picture("PracticeFighters");
    Tap("m_objFighterList/Confirm");
    Tap("Right/Change");
    MarkFighter(3);
    Tap("m_objFighterList/Confirm");
    Tap("Body/Stage");
    Wait(0.2);
    Picture("PracticeStages");
    Tap("m_objMapGroup/Confirm");

    Tap("START");
    bots::WaitForFight(*this);
    EXPECT_EQ(Mine().Index(), 4);
    EXPECT_EQ(Partner().Index(), 3);
    EXPECT_TRUE(IsOpen(eUIType::V_DuelInterface_canvas));
    EXPECT_TRUE(IsOpen(eUIType::V_Controller_canvas));
    bots::LandAHit(*this);
    Frames(4);
    Picture("PracticeHit");

    // A level-up ends now. Its report waits for the end of the fight.
    backend.Web().Change(ServerAccount().accountId,
                         [](servers::Call& call) { call.account.controllers[0].levelUpTime = call.now; });
    ControllerItem leveling = ServerAccount().controllers[0];
    leveling.levelUpTime = (DateTimeExts::ServerTimeToLocalSeconds(DateTimeExts::ServerTimeNow()) + 1) * 1000;
    ControllerItemManager::Instance()->UpdateControllerItemData(
        std::make_shared<GameData::ControllerItemData>(leveling), /*checkLevelUp=*/true);
    EXPECT_TRUE(ControllerItemManager::Instance()->IsLevelingItem());
    Wait(3);
    EXPECT_TRUE(backend.Seen("web controller/levelUpEnd").empty());

    Tap("Full rage");
    EXPECT_EQ(Mine().BattleController()->RagePointNormalize(), 1);
    Tap("Partner");
    EXPECT_FALSE(IsFightRunning());
    Picture("PracticePartner");
    Back();
    EXPECT_TRUE(IsFightRunning()) << "the back key closes the choice";
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
    Tap("Partner");
    Tap("Fight back");
    WaitUntil("the partner to strike", [] { return Mine().normalizedHp() < 1; }, 20);

    Back();
    WaitFor(eUIType::P_SystemPopup);
    EXPECT_FALSE(IsFightRunning());
    Tap("P_SystemPopup/m_objCancelBtn");
    EXPECT_TRUE(IsFightRunning());
    Back();
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);
    WaitUntil("the report", [&] { return backend.Seen("web controller/levelUpEnd").size() == 1; });
    bots::OpenPractice(*this);
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
    EXPECT_TRUE(World::FindAll<Character>().empty());

    // The choices are remembered, and nothing of the first duel disturbs a second one.
    WaitForText("Wren");
    Back();
    Back();
    bots::PlayPractice(*this);
    EXPECT_TRUE(World::FindAll<UIUnit_Practice>().empty());
}

// An ultimate hides the interface, and waits with the fight.
TEST_F(Practice, APauseInTheMiddleOfAnUltimateShowsTheInterface)
{
    StartAtSetUp();
    Tap("START");
    bots::WaitForFight(*this);
    const auto isInterfaceShown = [] { return UIManager::Instance->UICamera()->IsEnabled(); };
    const auto waitUntilHidden = [&] { WaitUntil("the interface to hide", [&] { return !isInterfaceShown(); }); };
    const auto beginUltimate = [&] {
        Tap("Skills ready");
        Tap("Full rage");
        Press(Key('f'));
        waitUntilHidden();
    };
    beginUltimate();
    Tap("Partner");
    EXPECT_TRUE(isInterfaceShown());
    Back();
    waitUntilHidden();
    WaitUntil("the end of the ultimate", [] { return !Mine().currentSkill(); });

    beginUltimate();
    Back();
    WaitFor(eUIType::P_SystemPopup);
    EXPECT_TRUE(isInterfaceShown());
    Tap("P_SystemPopup/m_objCancelBtn");
    waitUntilHidden();
}

// The pad's stored layout comes late.
TEST_F(Practice, ASlowAnswerLeavesThePadFree)
{
    StartAtSetUp();
    backend.On("web player/storageGet").Hold();
    const size_t before = backend.Seen("web player/storageGet").size();
    Tap("START");
    bots::WaitForFight(*this);
    EXPECT_TRUE(PlaceOf("V_Controller_canvas/Roll"));
    bots::LandAHit(*this);
    backend.rules.Release();
    Settle();
    EXPECT_EQ(backend.Seen("web player/storageGet").size(), before + 1);
}

// The question about the lost request waits while the fight runs, and the report of the achievements behind it.
TEST_F(Practice, CanBeLeftWhenARequestHasFailed)
{
    StartAtSetUp();
    Tap("START");
    bots::WaitForFight(*this);
    backend.On("web player/profile").Cut();
    NetworkManager::WEB()->Send_PlayerProfile({});
    Wait(1);
    EXPECT_FALSE(IsOpen(eUIType::P_NetworkError_canvas));
    Back();
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(eUIType::P_NetworkError_canvas);
    Tap("Retry");
    WaitFor(SceneType::Lobby);
}

TEST_F(Practice, TheSetUpKeepsOnlyWhatWasConfirmed)
{
    StartAtSetUp();
    Tap("Left/Change");
    MarkFighter(5);
    Back();
    EXPECT_TRUE(IsOpen(eUIType::P_PracticeSelect_canvas)) << "the back key closes the chooser first";
    EXPECT_EQ(LocalPrefsManager::PracticeLeftSelected(), 0);
    Back();
    EXPECT_FALSE(IsOpen(eUIType::P_PracticeSelect_canvas));
    Back();
    Tap("V_TopMenu_canvas/Menu");
    Wait(0.3);
    Tap("m_quickMenuGroup/Options");
    WaitFor(eUIType::P_OptionSetting_canvas);
    Back();

    // A stored fighter that the table doesn't have starts no duel.
    LocalPrefsManager::SetPracticeRightSelected(999);
    bots::OpenPractice(*this);
    Tap("START");
    WaitForText("Choose both fighters first.");
    EXPECT_TRUE(IsOpen(eUIType::P_PracticeSelect_canvas));
}
} // namespace
