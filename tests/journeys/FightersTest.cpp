#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/ShortCutManager.h"
#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "bots/PracticeTour.h"
#include "bots/opponents/FighterPlan.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "engine/graphics/Camera.h"
#include "lobby/fighters/Controller_SkillPreview.h"
#include "lobby/fighters/PreviewSceneRoot.h"
#include "lobby/frame/SceneLobby_Screen.h"
#include "servers/web/Trade.h"
#include "tests/support/Journey.h"

namespace {
struct Fighters : Journey {
    static constexpr int32_t AshCartridge = 7001;
    static constexpr int32_t AshPoints = 7101;

    // The servers' clock stands still, so that no points recover.
    Fighters() : Journey({.clock = [] { return int64_t{1'741'176'000'000}; }}) {}

    // The back key is ignored while a call is under way.
    void GoBack()
    {
        Settle();
        Back();
    }

    void OpenAsh()
    {
        Tap("Fighters");
        WaitFor(eUIType::V_Fighter_canvas);
        Tap("Ash");
        WaitFor(eUIType::V_FighterInfo_canvas);
        Settle();
    }

    void OpenPreview(bots::Fighter fighter)
    {
        SceneManager::ChangeCurrentScene(SceneType::Lobby_SkillPreview, /*loadingImage=*/false, LoadingTipType::None,
                                         std::make_shared<SceneParamSkillPreview>(static_cast<int32_t>(fighter)));
        WaitFor(eUIType::V_SkillPreview_canvas);
    }

    // Ash has these levels in attack and in hit points.
    void StartWithMastery(int32_t level)
    {
        StartInLobby([=](servers::Call& call) {
            call.account.mastery = {
                {.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 2 * level, .maxLevel = 2 * level},
                 .masteryInfoDetail = {{.grade = 1, .skillLevel1 = level, .skillLevel3 = level}}}};
        });
    }
};

TEST_F(Fighters, ShowTheirSkillsAndProfileAndLeadToPractice)
{
    StartInLobby();
    OpenAsh();
    EXPECT_FALSE(PlaceOf("Exchange"));

    // Once the stamina is known, the countdowns ask the server for nothing more.
    WaitForText("100 / 100");
    const size_t renewals = backend.Seen("web player/renew").size();
    Wait(3);
    EXPECT_EQ(backend.Seen("web player/renew").size(), renewals);

    Tap("m_toggles1");
    EXPECT_TRUE(Sees("Combo"));
    Tap("m_objToolTipButton");
    Picture("FighterInfo_Skills");
    Back();
    EXPECT_FALSE(PlaceOf("m_objActionDescToolTip/Close"));
    Tap("m_toggles2");
    EXPECT_TRUE(Sees("178 cm"));
    Picture("FighterInfo_Profile");

    Tap("m_toggles0");
    Tap("m_btnDetail");
    WaitFor(eUIType::P_FighterMasteryOpenNoti_canvas);
    GoBack();
    GoBack();
    WaitFor(SceneType::Lobby_FighterList);
    Tap("Ash");

    // Another fighter stands in for a partner who has left the game.
    LocalPrefsManager::SetPracticeRightSelected(999);
    Tap("m_btnPractice");
    bots::WaitForFight(*this);
    EXPECT_TRUE(InGameManager::Instance()->currentOtherCharacter());
}

TEST_F(Fighters, ACartridgeOpensTheMasteryAndARaisedStatStays)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::Item, AshCartridge, 4); });
    constexpr int32_t CodeWithAMessage = 10086;
    backend.On("web mastery/info").Code(CodeWithAMessage);
    OpenAsh();
    Tap("P_SystemPopup/m_objOkBtn");
    EXPECT_FALSE(Sees("is unlocked!"));
    Back();
    Tap("Ash");
    Picture("FighterInfo_Unlocked");
    WaitForText("Owned: 3");
    Tap("m_objMasteryOpenNoti");
    Picture("FighterInfo_Open");

    Tap("m_btnExchange");
    WaitFor(eUIType::P_FighterMasteryExchangePoint_canvas);
    Tap("m_btnCountMax");
    Tap("m_btnCountPlus");
    Tap("m_btnCountMinus");
    EXPECT_TRUE(Sees("2 / 3"));
    Tap("m_inputExchangeCout");
    Type("20");
    Tap("m_btnConfirm");
    EXPECT_TRUE(Sees("3 / 3")) << "the tap was meant for another amount";
    Wait(0.5);
    Tap("m_btnCountMinus");
    Tap("m_btnConfirm");
    WaitFor(eUIType::P_CommonRewardAlarm_canvas);
    GoBack();
    EXPECT_EQ(ServerAccount().ItemCount(AshPoints), 120);

    Tap("m_btnDetail");
    WaitFor(eUIType::V_FighterMastery_canvas);
    const Vec2 board = PlaceOf("m_btnEnchant").value();
    TapAt(board);
    WaitFor(eUIType::V_FighterMasteryBoard_canvas);
    Wait(0.6);
    TapAt(board);
    Settle();
    EXPECT_TRUE(backend.Seen("web mastery/enchant").empty()) << "a slow double click must not raise a stat";
    Picture("MasteryBoard_Fresh");
    Tap("m_unitEnchantButton");
    WaitFor(eUIType::P_FighterMasteryEnchant_canvas);
    GoBack();
    Settle();
    EXPECT_EQ(ServerAccount().ItemCount(AshPoints), 110);

    Relaunch();
    ReturnToLobby();
    OpenAsh();
    EXPECT_TRUE(Sees("(+10)"));
    EXPECT_EQ(FighterMasteryManager::OwnMasteryOf(1)->EquipedPassive, 1);
}

TEST_F(Fighters, EquipAnUnlockedPassiveAndCannotPassACap)
{
    StartWithMastery(3);
    OpenAsh();
    Tap("m_btnDetail");
    WaitFor(eUIType::V_FighterMastery_canvas);
    Tap("HP +5%");
    Tap("m_objEquipButton");
    Settle();
    EXPECT_EQ(ServerAccount().mastery[0].masteryInfo->selectPassive, 2);
    EXPECT_FALSE(World::FindByName("m_objEquipLock"));

    // The combo's damage is capped by the defence, which is still at 0.
    Tap("m_btnEnchant");
    WaitFor(eUIType::V_FighterMasteryBoard_canvas);
    Tap("m_unitStatSlots6");
    Tap("m_unitEnchantButton");
    Settle();
    Picture("MasteryBoard_Capped");
    EXPECT_EQ(ServerAccount().ItemCount(AshPoints), 100);
}

// The fixture judges the layout. Bolt's passives have the longest texts.
TEST_F(Fighters, TheLongestPassiveIsLegible)
{
    constexpr auto Bolt = static_cast<int32_t>(bots::Fighter::Bolt);
    StartInLobby([](servers::Call& call) {
        call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = Bolt}}};
    });
    ShortCutManager::ShortCut(ShortCutType::FighterMastery, Bolt);
    WaitFor(eUIType::V_FighterMastery_canvas);
    Picture("Mastery_LongestPassive");
    EXPECT_TRUE(World::FindByName("m_objEquipLock")) << "a locked passive must not look like a bonus";
}

TEST_F(Fighters, ARefusedEnchantmentShowsNoOutcomeAndIsNotSentTwice)
{
    StartWithMastery(1);
    ShortCutManager::ShortCut(ShortCutType::FighterMasteryBoard, 1);
    WaitFor(eUIType::V_FighterMasteryBoard_canvas);
    backend.On("web mastery/enchant").Code(10006);
    Tap("m_unitEnchantButton");
    WaitForText("enough Fight Money");
    Tap("m_unitEnchantButton");
    Settle();
    EXPECT_EQ(backend.Seen("web mastery/enchant").size(), 1u);
    EXPECT_FALSE(IsOpen(eUIType::P_FighterMasteryEnchant_canvas));
    EXPECT_EQ(FighterMasteryManager::OwnMasteryOf(1)->TotalLevel, 2);
}

TEST_F(Fighters, TheMainJewelRisesOnceTheOthersHaveReachedIt)
{
    StartWithMastery(3);
    ShortCutManager::ShortCut(ShortCutType::AccountJewel);
    WaitFor(eUIType::V_AccountJewel_canvas);
    Tap("m_btnEnchant");
    EXPECT_FALSE(IsOpen(eUIType::P_AccountJewelEnchant_canvas));

    for (const char* jewel : {"m_unitSubJewels0", "m_unitSubJewels1", "m_unitSubJewels2"}) {
        Tap(jewel);
        Tap("m_unitMaterials2");
        Picture("AccountJewel_Sub");
        Tap("m_unitEnchant");
        WaitFor(eUIType::P_AccountJewelEnchant_canvas);
        Tap("m_btnOk");
        WaitFor(eUIType::P_AccountJewelEnchantResult_canvas);
        Tap("OK");
        EXPECT_FALSE(PlaceOf("m_unitEnchant"));
    }
    Tap("m_unitMainJewel");
    Tap("m_btnEnchant");
    Tap("m_btnOk");
    WaitForText("Main Jewel Lv.2");
    EXPECT_EQ(ServerAccount().accountJewel->stat3, 1);
    EXPECT_EQ(LocalPrefsManager::GetAccountJewelMaterial(), 2);
}

TEST_F(Fighters, ThePreviewPerformsASkillAndReturnsToItsList)
{
    StartInLobby();
    OpenAsh();
    Tap("m_toggles1");
    Tap("m_skill/Preview");
    WaitFor(eUIType::V_SkillPreview_canvas);
    EXPECT_TRUE(PreviewSceneRoot::Current);
    const Ref<Character> dummy = SceneLobby_Screen::Current<Controller_SkillPreview>()->Model->OtherCharacter;
    const auto placeOnScreen = [&] { return GameDefine::gameCamera->WorldToViewport(dummy->position()).x; };
    const float place = placeOnScreen();
    Tap("Drive");
    WaitUntil("the hit", [&] { return !dummy->IsIdle(); });
    EXPECT_FALSE(PlaceOf("One-Two"));
    Picture("SkillPreview_Hit");
    WaitUntil("the list", [] { return PlaceOf("One-Two").has_value(); });
    EXPECT_NEAR(placeOnScreen(), place, 0.01f) << "the camera must not lag behind the fighters' return";
    for (const char* skill : {"One-Two", "Rise", "Ember", "Wildfire", "Drive"}) {
        SCOPED_TRACE(skill);
        Tap(skill);
        WaitUntil("the hit", [&] { return !dummy->IsIdle(); });
        WaitUntil("the list", [] { return PlaceOf("One-Two").has_value(); });
    }

    // The ultimate hides the interface, and is left before it ends.
    const auto isInterfaceShown = [] { return UIManager::Instance->UICamera()->IsEnabled(); };
    Tap("Wildfire");
    WaitUntil("the interface to hide", [&] { return !isInterfaceShown(); });
    Tap("m_btnBack");
    WaitFor(eUIType::V_FighterInfo_canvas);
    EXPECT_TRUE(isInterfaceShown());

    SceneManager::GotoLobby();
    WaitFor(SceneType::Lobby);

    // Without a fighter there is nothing to show.
    SceneManager::ChangeCurrentScene(SceneType::Lobby_SkillPreview);
    WaitFor(SceneType::Lobby);
}

TEST_F(Fighters, ATrapDoesNotOutlastItsPreview)
{
    StartInLobby();
    OpenPreview(bots::Fighter::Moss);
    const auto& projectiles = ProjectileManager::Instance()->projectiles();
    Tap("Seed");
    WaitUntil("the seed", [&] { return !projectiles.empty(); });
    WaitUntil("the list", [] { return PlaceOf("Briar").has_value(); });
    EXPECT_TRUE(projectiles.empty());
}

TEST_F(Fighters, APetTakesPartInThePreview)
{
    StartInLobby();
    OpenPreview(bots::Fighter::Wren);
    const Ref<Pet> bird = World::Find<Pet>();
    ASSERT_TRUE(bird);
    const auto distanceToItsPlace = [&] { return bird->movement->Distance(nullptr); };
    EXPECT_LT(distanceToItsPlace(), 0.3f);
    Tap("Hop");
    WaitUntil("the bird's dive", [&] { return !bird->IsIdle(); });
    Wait(0.3);
    Picture("SkillPreview_Pet");
    WaitUntil("the list", [] { return PlaceOf("Hop").has_value(); });
    EXPECT_LT(distanceToItsPlace(), 0.3f);
}
} // namespace
