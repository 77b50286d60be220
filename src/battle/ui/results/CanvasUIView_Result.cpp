#include "battle/ui/results/CanvasUIView_Result.h"

#include "app/messages/MessageDispatcher.h"
#include "app/sound/SoundManager.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/ui/results/SidePanel.h"
#include "core/ids/account.h"
#include "core/ids/netcode.h"
#include "core/ids/tables.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/audio/Audio.h"

REGISTER(CanvasUIView_Result, "V_Result_canvas");

void CanvasUIView_Result::SetData(const Multi_DuelModeModel* model)
{
    if (!model)
        return;
    ShowTitle(*model);
    ShowUsers(*model);
    ShowRounds(*model);
    m_unitResultSound->Play(model->FinalResult);
    CameraManager::Instance()->SetBlur(true);
}

bool CanvasUIView_Result::EscapeEvent()
{
    OnClickNext();
    return true;
}

void CanvasUIView_Result::OnClickRewardMore()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_ShowReward);
}

static const Character* FighterOfSide(bool isMine, int32_t index, std::string_view accountId)
{
    const InGameManager* battle = InGameManager::View();
    const Team* team = isMine ? battle->currentControlTeam() : battle->currentOtherTeam();
    return team ? team->GetCharacter(index, accountId) : nullptr;
}

static bool HasLevelExtraRound(const Multi_DuelModeModel& model)
{
    const std::vector<RoundResult>& rounds = model.RoundResultList();
    return !rounds.empty() && rounds.back().IsExtraRound && rounds.back().GameResult == eGameResult::Draw;
}

void CanvasUIView_Result::ShowTitle(const Multi_DuelModeModel& model)
{
    const bool isWin = model.FinalResult == eGameResult::Win;
    m_objTitleResultWin->SetActive(isWin);
    m_objTitleResultLose->SetActive(!isWin);
    m_extraRoundResult->object->SetActive(HasLevelExtraRound(model));
    m_extraRoundResult->text = FormatTag("System.Corvane.BattleResult.ExtraRound.ForceJudgment.01.Name");
    SoundManager::Instance()->PlaySound(isWin ? StringDefine::ResultWinSoundPath : StringDefine::ResultLoseSoundPath, 1,
                                        0, m_audioSource);
}

// In a replay the match data are ordered by who recorded it, so a side's user is found by its fighters' account.
static MatchUserPtr UserOfSide(const Multi_DuelModeModel& model, bool isMine)
{
    if (model.netCodeType != SyncSimulation_NetCodeType::Replayer)
        return model.GetMatchData(isMine);
    const InGameManager* battle = InGameManager::View();
    const Character* fighter = isMine ? battle->currentControlCharacter() : battle->currentOtherCharacter();
    const auto* card = fighter ? fighter->CharacterData() : nullptr;
    return card ? model.GetMatchUserData(card->OwnerAccountID) : nullptr;
}

void CanvasUIView_Result::ShowUsers(const Multi_DuelModeModel& model)
{
    for (const bool isLeft : {true, false}) {
        CanvasUIUnit_ResultUserInfo* unit = isLeft ? m_unitUserInfoLeft : m_unitUserInfoRight;
        const bool isMine = isLeft == model.m_isMyPosLeft();
        ColorSidePanel(*unit->object, isMine);
        const bool hasWon = model.Ending.MatchResult() == (isMine ? eGameResult::Win : eGameResult::Lose);
        if (model.ModeType == ModeType::Multi_TeamMatch) {
            const char* tag = isLeft ? "System.FigherSelect.Teamname.Blue_1P" : "System.FigherSelect.Teamname.Red_2P";
            unit->SetData(FormatTag(tag), hasWon, AccountTierGrade::None);
        } else if (model.ModeType == ModeType::Multi_SingleMatch) {
            const MatchUserPtr user = UserOfSide(model, isMine);
            unit->SetData(user ? user->Name : "", hasWon, user ? user->TierGrade : AccountTierGrade::Bronze);
        }
    }
}

static ResultFighterData ResultOfSide(const Multi_DuelModeModel& model, const RoundResult& round, bool isMine)
{
    const int32_t index = isMine ? round.MyIndex : round.TargetIndex;
    const std::string& accountId = isMine ? round.MyAccountId : round.TargetAccountId;
    const Character* fighter = FighterOfSide(isMine, index, accountId);
    ResultFighterData side{.Fighter = FighterData(fighter ? fighter->CharacterCardIndex() : index),
                           .RoundResult = isMine ? round.GameResult : round.TargetGameResult};
    side.Fighter.ModelPresetIndex = fighter ? fighter->GetModelPresetIndex() : 0;

    const MatchUserPtr user = model.ModeType == ModeType::Multi_TeamMatch ? model.GetMatchUserData(accountId) : nullptr;
    if (user) {
        side.UserNickname = user->Name;
        side.TierGrade = user->TierGrade;
    }
    return side;
}

void CanvasUIView_Result::ShowRounds(const Multi_DuelModeModel& model)
{
    const bool isMineLeft = model.m_isMyPosLeft();
    m_resultDataList.clear();
    for (const RoundResult& round : model.RoundResultList())
        m_resultDataList.push_back({.LeftData = ResultOfSide(model, round, isMineLeft),
                                    .RightData = ResultOfSide(model, round, !isMineLeft),
                                    .Round = round.Round,
                                    .IsExtra = round.IsExtraRound});
    m_unitResultScrollView->Relayout();
    m_unitResultScrollView->SetContents<CanvasUIUnit_ResultRound>(m_resultDataList);
}
