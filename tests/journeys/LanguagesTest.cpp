#include "app/settings/LanguageManager.h"
#include "app/ui/ShortCutManager.h"
#include "battle/ui/options/OptionSettingController.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/shortcuts.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "economy/fighters/CharacterCardManager.h"
#include "lobby/fighters/UIUnit_SkillScrollView.h"
#include "lobby/mastery/SceneLobby_FighterMastery.h"
#include "servers/web/rules/PostRules.h"
#include "tests/support/Journey.h"

namespace {
struct Languages : Journey, testing::WithParamInterface<std::string> {
    ~Languages() override { language = m_usual; }

private:
    const std::string m_usual = std::exchange(language, GetParam());
};

// The fixture judges the layout of each picture. Words differ most in their length on buttons and captions.
TEST_P(Languages, FitTheirScreens)
{
    StartInLobby();
    Picture("V_Lobby_canvas");
    const std::pair<std::string, eUIType> doors[] = {
        {"Fighters", eUIType::V_Fighter_canvas},
        {"Controllers", eUIType::V_ControllerItem_canvas},
        {"Inventory", eUIType::V_Inventory_canvas},
        {"Summon", eUIType::V_Gacha_canvas},
        {"Shop", eUIType::V_Shop_canvas},
        {"Mail", eUIType::V_PostBox_canvas},
        {"Achievements", eUIType::V_Achievement_canvas},
        {"Ranking", eUIType::V_Ranking_canvas},
    };
    for (const auto& [door, view] : doors) {
        Tap("V_Lobby_canvas/" + door);
        WaitFor(view);
        Settle();
        Wait(0.5);
        Picture(NameOf(view));
        SceneManager::GotoLobby();
        WaitFor(SceneType::Lobby);
    }

    // Bolt's passive has the longest description.
    const auto bolt = std::make_shared<SceneLobby_FighterMastery::FighterMasteryParam>(
        MyInfo::CharacterCardManager()->FindCharacterCard(2));
    SceneManager::ChangeCurrentScene(SceneType::Lobby_FighterMastery, false, LoadingTipType::None, bolt);
    WaitFor(eUIType::V_FighterMastery_canvas);
    Settle();
    Wait(0.5);
    Picture("V_FighterMastery_canvas");

    // A passive, at the end of a fighter's skills, has the longest name for its kind.
    MyInfo::CharacterCardManager()->FindCharacterCard(1)->MasteryData->UpdateData(1, 1, 1);
    ShortCutManager::ShortCut(ShortCutType::FighterSkill, 1);
    WaitFor(eUIType::V_FighterInfo_canvas);
    Settle();
    const Ref<UIUnit_SkillScrollView> skills = World::Find<UIUnit_SkillScrollView>();
    skills->object->FindBelow<ScrollGrid>()->JumpTo(INT32_MAX);
    Wait(0.5);
    Picture("V_FighterInfo_canvas");

    SceneManager::GotoLobby();
    WaitFor(SceneType::Lobby);
    OptionSettingController::OpenOptionPopup();
    WaitFor(eUIType::P_OptionSetting_canvas);
    for (const char* page : {"Keys", "System", "Notifications", "Profile"})
        Tap(page);
}

struct LanguageChange : Journey {};

TEST_F(LanguageChange, ReachesNumbersAndTheMailsThatWaitAlready)
{
    // A mail may be older than the texts, and its own text gone.
    StartInLobby([](servers::Call& call) {
        servers::SendPost(call, {.postType = static_cast<int32_t>(PostData::PostType::CustomMsg),
                                 .contentsType = 1,
                                 .contentsIndex = 10001,
                                 .contentsCount = 1,
                                 .adminMsg = "Server.Old"});
    });
    EXPECT_TRUE(Sees("1,000,000"));
    const auto openMails = [this] {
        SceneManager::ChangeCurrentScene(SceneType::PostBox);
        WaitFor(SceneType::PostBox);
    };
    openMails();
    WaitForText("Welcome to the arena!");
    EXPECT_FALSE(Sees("Server.Old"));
    LanguageManager::RestartWithNewLangauge(LanguageManager_eLanguage::de);
    ReturnToLobby();
    EXPECT_TRUE(Sees("1.000.000"));
    openMails();
    WaitForText("Willkommen in der Arena!");
}

INSTANTIATE_TEST_SUITE_P(All, Languages,
                         testing::Values("ja", "ko", "zh_tw", "th", "id", "fr", "de", "es", "pt", "ru", "it"));
} // namespace
