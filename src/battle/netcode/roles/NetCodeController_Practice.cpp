#include "battle/netcode/roles/NetCodeController_Practice.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/OptionManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/ids/account.h"
#include "core/ids/netcode.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/shortcuts.h"
#include "core/ids/tables.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/match/BaseRule.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/model/rewards/ShortCutData.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/battle/ResourceMapTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "economy/seasons/SeasonManager.h"
#include "engine/base/Reset.h"
#include "lobby/fighters/CharacterInfoShortcut.h"
#include "lobby/profile/AccountTitleManager.h"
#include "net/realtime/records.pb.h"

static constexpr int32_t LatestRevision = INT32_MAX;

static void ResetPracticeControls()
{
    NetCodeController_Practice::IsPauseUpdate = false;
    NetCodeController_Practice::ChangePracticeAI(NetCodePracticeType::None);
}

static const bool s_resetsPractice = OnReset(ResetPracticeControls);

static std::string PracticeOpponentName(int32_t fighterIndex)
{
    return FormatTag("Game.Practice.PartnerName", TableData::CharacterTable::GetName(fighterIndex));
}

static std::shared_ptr<GameData::OtherUser> MakePracticeUser(const std::string& accountID, std::string nickname,
                                                             int32_t fighterIndex, bool usesAutoGuard)
{
    auto user = std::make_shared<GameData::OtherUser>();
    user->AccountID = accountID;
    user->Nickname = std::move(nickname);
    user->AddCharacterCard(fighterIndex, accountID, usesAutoGuard, LatestRevision);

    DBData::TeamDeck deck;
    deck.m_deckType = TeamDeckType::Duel;
    deck.m_characterCardIndexs[0] = fighterIndex;
    deck.m_characterOwnerID.assign(CharacterData::TeamDeck::MaxSlotCount, accountID);
    user->AddTeamDeck(deck);
    return user;
}

static void SeatPracticeFighters(int32_t leftFighterIndex, int32_t rightFighterIndex)
{
    const DBData::Acount* account = MyInfo::Account();
    const bool usesAutoGuard = OptionManager::Instance()->GetBool(SettingType::AutoGuard);
    OtherInfo* users = OtherInfo::Instance();
    users->leftSideUser = MakePracticeUser(account->AccountID, account->Nickname, leftFighterIndex, usesAutoGuard);

    if (const CharacterData::DeckPtr deck = MyInfo::Instance()->GetSelectedTeamDeck()) {
        deck->SetEmpty();
        deck->SetCard(0, std::make_shared<CharacterData::Character>(leftFighterIndex, LatestRevision), true);
    }

    users->ClearAll();
    users->AddOtherInfo(MakePracticeUser(std::string(NetCodeController_Practice::OpponentAccountID),
                                         PracticeOpponentName(rightFighterIndex), rightFighterIndex, false));
}

void NetCodeController_Practice::OnEnterPracticeMode(int32_t leftFighterIndex, int32_t rightFighterIndex,
                                                     int32_t bgIndex, ExitSceneType exitSceneType)
{
    constexpr int32_t singleMatchMode = 10001;
    m_exitSceneType = exitSceneType;
    m_lastLeftFighter = leftFighterIndex;
    ResetPracticeControls();
    InGameManager::SetModeType(ModeType::Multi_SingleMatch);
    InGameManager::Instance()->SetRuleData(
        std::make_shared<SingleMatchRule>(TableData::ModeTable::Find(singleMatchMode)));

    const std::shared_ptr<Multi_DuelModeModel> model = MakeDuelModeModel(leftFighterIndex, rightFighterIndex);
    SeatPracticeFighters(leftFighterIndex, rightFighterIndex);
    const auto* defaultStage = TableData::ResourceMapTable::FindDefaultPractice();
    model->StageIndex = bgIndex == 0 && defaultStage ? defaultStage->resourceMapIndex : bgIndex;
    SceneManager::ChangeCurrentScene(SceneType::Multi_Duel, true, LoadingTipType::Mode_FriendlyMatch, model);
}

std::shared_ptr<Multi_DuelModeModel> NetCodeController_Practice::MakeDuelModeModel(int32_t, int32_t rigtherCharacter)
{
    auto model = std::make_shared<Multi_DuelModeModel>(ModeType::Multi_SingleMatch);
    model->MyTeamType = TAV::C2S::Protocol::TEAM_LEFT;
    model->m_myCharacterSequence = {1, 2, 3};
    model->m_otherCharacterSequence = {1, 2, 3};
    model->netCodeType = SyncSimulation_NetCodeType::Practice;
    model->m_replayRevisionIndex = LatestRevision;

    const SeasonInfo* season = SeasonManager::SeasonInfo();
    const AccountTitleManager* titles = AccountTitleManager::Instance();
    MatchUserData mine;
    mine.SetUserInfo(MyInfo::Account()->AccountID, MyInfo::Account()->Nickname,
                     season ? season->TierGrade : AccountTierGrade::None);
    mine.SetAccountTitleData(titles->ApplyTitleDataIndex(), titles->ApplyFrameDataIndex(), titles->ApplyColorIndex);

    MatchUserData other;
    other.SetUserInfo(std::string(OpponentAccountID), PracticeOpponentName(rigtherCharacter), AccountTierGrade::None);
    model->SetMatchUseData(mine, other);
    return model;
}

void NetCodeController_Practice::ExitScene()
{
    if (m_exitSceneType == ExitSceneType::Lobby)
        return SceneManager::ChangeCurrentScene(SceneType::Lobby, true, LoadingTipType::None, nullptr);
    SceneManager::SaveSceneStack({.sceneType = SceneType::Lobby_FighterList});
    CharacterInfoShortcut::ShortCut(GameData::ShortCutData(ShortCutType::FighterStatus, m_lastLeftFighter));
}
