// The end of the battle: what the server grants, the last presentation, and the way back to the lobby.
#include "app/scenes/SceneManager.h"
#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/results/CanvasUIView_Result.h"
#include "battle/ui/results/UIView_ResultReward.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/account/MyInfo.h"
#include "data/model/achievements/AchievementData.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "data/model/match/InGameData.h"
#include "data/tables/battle/RankTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/seasons/SeasonManager.h"
#include "engine/system/Clock.h"
#include "lobby/account/AccountLevelController.h"
#include "lobby/achievements/AchievementManager.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/DuelSceneAction.h"
#include "modes/team/UIPopup_TeamInterview.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/realtime/responses.pb.h"
#include "net/web/calls/AccountCalls.h"
#include "platform/MarketingSDK.h"

static void TakeAchievements(const c2s::Response::SA_Battle_End& reply)
{
    for (const c2s::Achievement& progress : reply.achievement_list()) {
        AchievementManager::Instance()->UpdateData({.AchievementIndex = progress.achievement_index(),
                                                    .AchievementType = progress.achievement_type(),
                                                    .CompleteCount = progress.complete_count(),
                                                    .ProcessCount = progress.process_count(),
                                                    .RewardGiveTime = progress.reward_give_time(),
                                                    .AchievementGroupIndex = progress.achievement_group_index()});
    }
}

void Controller_Multi_Duel::ForceGameEnd(eGameResult eResult)
{
    // This comes first: in the new phase the scene takes the disconnect in silence.
    if (!model->Advance(DuelEvent::LossConfirmed))
        return;
    UIManager::Instance->CloseSystemTimeNotice();
    UIManager::Instance->ShowLoadingScreen(false);
    NetworkManager::DisconnectGameserver();

    // The fight waits for nobody any more.
    if (UIView_DuelInterface* hud = uiDuelInterface())
        hud->HideMessage(Priority::Low);

    model->Ending.EndByLeaving();
    model->Ending.Decide(eResult);

    // Time may have ended the round already, while the server's word about it is still missing.
    const NetCodeBase* service = NetCodeManager::GetService();
    action->RoundEndAction(service->RoundEnd && service->m_currentFrame >= service->maxSyncFrame);
}

void Controller_Multi_Duel::SetMatchResult()
{
    const eGameResult result = model->Ending.MatchResult();
    model->WinCharacter = WinnerOf(result);
    if (HasRole(NetCodeType::Replayer))
        model->FinalResult = model->ReplayResult;
    else
        model->FinalResult = result == eGameResult::Win ? eGameResult::Win : eGameResult::Lose;
}

// Clears away what belongs to a round that was about to begin.
void Controller_Multi_Duel::CallOffNextRound()
{
    UIManager* ui = UIManager::Instance;
    for (const eUIType cover : {eUIType::P_IntroCover_canvas, eUIType::P_NextRoundCover_canvas})
        ui->ClosePopupUI(ui->FindComponent<UIBase>(cover));
    ui->ShowLoadingScreen(false);
    ShowController(false);
    if (UIView_DuelInterface* hud = uiDuelInterface())
        hud->SetActive(true);

    // The record of that round would count as a draw, and only fighters who have been reset can cheer.
    std::vector<InGameRoundData>& rounds = InGameManager::Instance()->InGameData->RoundDataList;
    if (std::ssize(rounds) <= model->Ending.RoundCount())
        return;
    rounds.pop_back();
    ResetRound();
}

// Waits for the server's result, but not for ever: without it the player still gets back to the lobby.
Routine Controller_Multi_Duel::AwaitBattleEnd()
{
    constexpr double patience = 30; // seconds
    const double giveUpTime = Clock::RealTime() + patience;
    while (model->Phase() == DuelPhase::Decided && !model->BattleEndResponse()) {
        if (Clock::RealTime() > giveUpTime) {
            Log::Warning("The game server has sent no result of the battle");
            Controller_NetworkError::Close();
            co_return;
        }
        co_await NextFrame();
    }
}

Routine Controller_Multi_Duel::ShowBattleEndUI()
{
    CallOffNextRound();
    if (!HasRole(NetCodeType::Replayer))
        co_await AwaitBattleEnd();

    // A forced loss may get here while the last round's presentation is on its way here too.
    if (!model->Advance(DuelEvent::ResultShown))
        co_return;
    SetMatchResult();
    if (model->Ending.RoundCause() == DuelEnding::Cause::PlayerLeft)
        SetRoundResult();
    TakeResultData();
    NetworkManager::DisconnectGameserver();
    InGameManager::Instance()->HideEscapeRollCoolTime();
    SendWebBattleEnd();
}

void Controller_Multi_Duel::TakeResultData()
{
    const BattleEndMessage* reply = model->BattleEndResponse();
    if (!reply)
        return;
    RefreshAccountMoney(*reply);
    RefreshAccountExp(*reply);
    MyInfo::ItemInventory()->SetItem(reply->item_list());
    TakeRewards(*reply);
    TakeAchievements(*reply);
    if (reply->is_use_controller())
        ControllerItemManager::Instance()->UpdateEquipControllerItemDurability(reply->controller_durability());
    if (const SeasonInfo* season = SeasonManager::SeasonInfo())
        model->CheckTierUpgrade(season->Tier, reply->tier_index_new());
}

void Controller_Multi_Duel::RefreshAccountMoney(const BattleEndMessage& reply)
{
    CurrencyManager* money = CurrencyManager::Instance();
    AccountLevelController::Instance()->SetPrevActionPoint(money->AP());
    AccountLevelController::Instance()->SetActionPoint(reply.action_point());
    money->SetFM(reply.fm(), true);
    money->SetActionPoint(reply.action_point(), reply.action_point_max(), reply.action_point_update_time());
}

void Controller_Multi_Duel::RefreshAccountExp(const BattleEndMessage& reply)
{
    MyInfo::Account()->SetExp(reply.post_exp());
    AccountLevelController::Instance()->SetExp(reply.pre_exp(), reply.post_exp());
}

void Controller_Multi_Duel::TakeRewards(const BattleEndMessage& reply)
{
    for (const c2s::RewardContents& reward : reply.reward_contents_list())
        model->AddReward(
            {static_cast<GoodsType>(reward.goods_type()), reward.contents_index(), reward.contents_count()});

    ControllerItemManager::MysteryBoxList boxes;
    for (const c2s::MysteryBox& box : reply.mystery_box_list()) {
        model->AddReward({GoodsType::MysteryBox, box.mystery_box_index(), 1});
        boxes.push_back(std::make_shared<GameData::MysteryBoxData>(box));
    }
    if (!boxes.empty())
        ControllerItemManager::Instance()->AddMysteryBox(boxes);
}

void Controller_Multi_Duel::SendWebBattleEnd()
{
    if (HasRole(NetCodeType::Player))
        MarketingSDK::SendAppEvent(MarketingSDK::Event::play_finish_1vs1);
    if (HasRole(NetCodeType::TeamPlayer))
        MarketingSDK::SendAppEvent(MarketingSDK::Event::play_finish_3vs3);

    if (NetCodeManager::GetService()->IsPlayerRole() || HasRole(NetCodeType::Practice))
        CheckAchievementUpdate([this] { GameEndProgress(); });
    else
        GameEndProgress();
}

void Controller_Multi_Duel::CheckAchievementUpdate(Action callback)
{
    const Action done = WhileRunning(std::move(callback));
    InGameData& battle = *InGameManager::Instance()->InGameData;
    battle.SetResult(model->FinalResult);
    const auto progress = AchievementManager::Instance()->GetUpdateDataList(battle);
    if (progress.empty())
        done();
    else
        NetworkManager::WEB<AccountCalls>()->SendAchievementUpdate(progress, {InGameManager::Instance(), done});
}

void Controller_Multi_Duel::GameEndProgress()
{
    StartRoutine(GameEndAction());
}

Routine Controller_Multi_Duel::GameEndAction()
{
    InGameManager::Instance()->SetGameEnd(true);
    if (!model->Ending.IsDecidedByKnockOut())
        co_await ShowDecision();
    if (IsTerminated())
        co_return;

    HideBattleUI();
    const auto interview = UIManager::Instance->FindComponent<UIPopup_TeamInterview>(eUIType::P_TeamInterview_canvas);
    while (m_hasInterview && interview && interview->IsRunning() && !interview->InterviewEnd)
        co_await NextFrame();
    if (interview)
        interview->SetActive(false);

    // Without a reply the reward view would show what the last battle gained.
    if (model->BattleEndResponse())
        ShowResult([this] { OnResultReward(); });
    else
        ShowResult([this] { OnChangeLobby(); });
}

// Presents the end of a battle that no knock-out has decided.
Routine Controller_Multi_Duel::ShowDecision()
{
    co_await ShowOutcome(model->FinalResult);
    InGameManager::Instance()->HideOtherActorShadows();
    if (model->WinCharacter)
        model->WinCharacter->animationDriver->SetSpeed(1);
    HideBattleUI();

    if (MyFighter())
        MyFighter()->SetActiveObject(true);
    float delay = 1;
    for (Character* fighter : {MyFighter(), OtherFighter()}) {
        if (!fighter || fighter->IsBeaten())
            continue;
        const bool hasWon = fighter == model->WinCharacter.Get();
        const float length =
            fighter->CharacterMotion(hasWon ? AnimationState::Win_Action : AnimationState::Fail_Action, true);
        if (fighter == MyFighter())
            delay += length;
    }
    co_await ShowWinner();
    co_await Seconds(delay);

    if (!HasRole(NetCodeType::Replayer)) {
        co_await ShowInterview();
    } else if (model->WinCharacter) {
        StartRoutine(ShowInterview());
        co_await Seconds(2);
        OnChangeLobby();
    }
}

void Controller_Multi_Duel::HideBattleUI()
{
    ShowUI(false);
    UIManager::Instance->HideAllControllers();
}

void Controller_Multi_Duel::ShowResult(Action callback)
{
    const Action show = WhileRunning([this, next = WhileRunning(std::move(callback))] {
        if (CanvasUIView_Result* view = ViewResult()) {
            view->SetCallback({view, next});
            view->SetData(model.get());
        } else {
            next();
        }
    });
    UIManager::OpenUIAsync(eUIType::V_Result_canvas, [show](UIBase*) { show(); });
}

void Controller_Multi_Duel::OnResultReward()
{
    const Action show = WhileRunning([this] { ShowRewards(); });
    UIManager::OpenUIAsync(eUIType::V_ResultReward_canvas, [show](UIBase*) { show(); });
}

void Controller_Multi_Duel::ShowRewards()
{
    const auto view = UIManager::Instance->FindComponent<UIView_ResultReward>(eUIType::V_ResultReward_canvas);
    if (!view) {
        OnChangeLobby();
        return;
    }

    const AccountLevelController* level = AccountLevelController::Instance();
    int32_t rank = 0;
    int32_t rankStart = 0;
    int32_t rankSpan = 0;
    TableData::RankTable::GetRank(level->PrevExp(), rank, rankStart, rankSpan);
    view->SetRank(rank);
    view->SetExp(level->PrevExp() - rankStart, rankSpan, 0);
    view->StartExpIncrement(level->PrevExp(), level->Exp(), {view, WhileRunning([this] { OnEndIncrement(); })});

    // Whoever goes on before the bar has filled still sees the level-up.
    const Action leave = WhileRunning([this] { OnChangeLobby(); });
    view->SetCallback({view, [leave] { AccountLevelController::Instance()->OpenLevelUpPopup(leave); }});
    view->SetData(model->GetRewardList(), model->FinalResult == eGameResult::Win);
    view->OpenTierUpgrade(model->IsTierUpgrade, model->TierIndex);
}

void Controller_Multi_Duel::OnEndIncrement()
{
    AccountLevelController::Instance()->OpenLevelUpPopup({});
}

void Controller_Multi_Duel::GoToLobby(Controller_Lobby::LobbyParam::EnterCause enterCause)
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby, false, LoadingTipType::None,
                                     std::make_shared<Controller_Lobby::LobbyParam>(enterCause));
}
