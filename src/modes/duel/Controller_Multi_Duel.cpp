// Setting up the battle, and its views.
#include "modes/duel/Controller_Multi_Duel.h"

#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/managers/TeamManager.h"
#include "battle/entities/base/CharacterInitializer.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/traits/Traits.h"
#include "battle/ui/cameras/InGameCameraVS.h"
#include "battle/ui/hud/CharacterMarker.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/hud/UIView_IngameInfoDisplay.h"
#include "battle/ui/input/ExternalInputAdapters.h"
#include "battle/ui/input/InputControllerIKS.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "battle/ui/results/CanvasUIView_Result.h"
#include "core/ids/battle.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "core/presentation/follow/TransformFollower.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/IGameRuleData.h"
#include "data/tables/system/BgmTable.h"
#include "data/tables/system/ConfigTable.h"
#include "modes/duel/DuelSceneAction.h"
#include "modes/duel/DuelSceneSocket.h"
#include "modes/duel/RoundHandOver.h"
#include "modes/practice/UIUnit_Practice.h"
#include "modes/tutorial/TutorialController.h"

template <class View>
static View* FindViewOnce(Ref<View>& kept, eUIType type)
{
    if (!kept)
        kept = UIManager::Instance->FindComponent<View>(type);
    return kept;
}

static Routine KeepingAlive([[maybe_unused]] std::shared_ptr<Controller_Multi_Duel> owner, Routine routine)
{
    co_await routine;
}

Controller_Multi_Duel::Controller_Multi_Duel() : m_handOver(std::make_unique<RoundHandOver>()) {}

Controller_Multi_Duel::~Controller_Multi_Duel() = default;

std::shared_ptr<DBData::User> Controller_Multi_Duel::LocalUser()
{
    return std::make_shared<DBData::User>(*MyInfo::Account());
}

Character* Controller_Multi_Duel::MyFighter()
{
    return InGameManager::Instance()->currentControlCharacter();
}

Character* Controller_Multi_Duel::OtherFighter()
{
    return InGameManager::Instance()->currentOtherCharacter();
}

RoutineHandle Controller_Multi_Duel::StartRoutine(Routine routine)
{
    SceneBase* scene = SceneManager::currentScene();
    if (!scene || IsTerminated())
        return {};
    return scene->StartRoutine(KeepingAlive(shared_from_this(), std::move(routine)));
}

Controller_Multi_Duel::Action Controller_Multi_Duel::WhileRunning(Action call)
{
    return [weak = weak_from_this(), call = std::move(call)] {
        const auto duel = weak.lock();
        if (duel && !duel->IsTerminated() && call)
            call();
    };
}

void Controller_Multi_Duel::WallInitialize()
{
    if (const SceneObject* wall = Instantiate(AssetBundleManager::Instance()->GetAsset(StringDefine::Moving_Wall)))
        m_movingWall = wall->Get<MovingWallCenterPosition>();
}

void Controller_Multi_Duel::ShowMarker()
{
    if (!m_marker)
        if (const SceneObject* marker = Instantiate(AssetBundleManager::Instance()->GetAsset(MarkerPath)))
            m_marker = marker->Get<CharacterMarker>();
    if (!m_marker)
        return;

    // Switching it on puts it in its place at once.
    m_marker->object->SetActive(false);
    m_marker->SetActor(MyFighter());
    m_marker->object->SetActive(true);
}

void Controller_Multi_Duel::CreateTeams()
{
    m_myDeadCharacterIndexes.clear();
    m_otherDeadCharacterIndexes.clear();

    Team* mine = TeamManager::CreateTeam("MyTeam", LocalUser());
    mine->SetGroup(1);
    InGameManager::Instance()->AddTeam(mine, true);
    MyInfo::Instance()->MyTeam = mine;

    Team* other = TeamManager::CreateTeam("OtherTeam", OtherInfo::Instance()->GetOtherUser());
    other->SetGroup(2);
    InGameManager::Instance()->AddTeam(other, false);

    CreateChracter();
}

void Controller_Multi_Duel::CreateChracter()
{
    InGameManager* battle = InGameManager::Instance();
    Team* mine = battle->currentControlTeam();
    Team* other = battle->currentOtherTeam();

    action->CreateCharacter();
    PrepareFighters(*mine);

    if (const OtherInfo::UserPtr opponent = OtherInfo::Instance()->GetOtherUser())
        TeamManager::Instance()->AddCharacters<CharacterInitializer_Remote_IKS>(
            other, opponent, opponent->GetTeamDeck(MyInfo::Instance()->SelectedTeamDeckType()), {}, action->Revision());
    battle->SortActivatedActor();
    PrepareFighters(*other);
    ApplyAwayTeamColor();

    SendIn(*mine, model->m_myCharacterSequence, 1);
    SendIn(*other, model->m_otherCharacterSequence, 1);
    ResetCharacter(mine, other);
    m_handOver->Save();
}

void Controller_Multi_Duel::PrepareFighters(Team& team)
{
    for (Character* fighter : team.characterList()) {
        if (!fighter)
            continue;
        model->ApplyMasteryData(*fighter);
        model->ApplyJewelData(*fighter);
        fighter->ResetStats();
        fighter->SetCurrentHP(fighter->MaxHp());
        for (INotifyUIChangeHp* display : fighter->traits().WithInterface<INotifyUIChangeHp>())
            display->ChangeHP(fighter);
    }
}

// A fighter who stands on both sides wears the second look on the right.
void Controller_Multi_Duel::ApplyAwayTeamColor()
{
    Team* left = InGameManager::Instance()->currentControlTeam();
    Team* right = InGameManager::Instance()->currentOtherTeam();
    if (!model->m_isMyPosLeft())
        std::swap(left, right);
    for (Character* fighter : right->characterList())
        if (fighter && left->HasCharacter(fighter->Index()))
            fighter->ChangeModelPreset(1);
}

void Controller_Multi_Duel::CameraInitialize()
{
    m_vsCamera = dynamic_cast<InGameCameraVS*>(CameraManager::CreateCamera(StringDefine::SceneMultiDuelCamera));
    if (!m_vsCamera)
        return;
    m_vsCamera->SetMovingWall(m_movingWall);
    SetCameraTarget();
}

void Controller_Multi_Duel::GameInitialize()
{
    model->IncreaseRoundCount();
    InGameManager::Instance()->SetGameTime();
}

void Controller_Multi_Duel::Initialize_UI()
{
    UIManager* ui = UIManager::Instance;
    ui->OpenPopupUI(eUIType::P_IntroCover_canvas, UIManager::BlurOffParam);
    ui->OpenUI(eUIType::V_DuelInterface_canvas, false);
    ui->OpenUI(eUIType::V_IngameInfoDisplay_canvas, false);
    UIView_DuelInterface* hud = uiDuelInterface();
    if (hud)
        hud->HideComboCount();
    RefereshController();
    m_myDeadCharacterIndexes.clear();
    m_otherDeadCharacterIndexes.clear();

    if (hud) {
        hud->SetTeamData(InGameManager::Instance()->currentControlTeam(), model->m_isMyPosLeft(), true);
        hud->SetTeamData(InGameManager::Instance()->currentOtherTeam(), !model->m_isMyPosLeft(), false);
    }
    if (HasRole(NetCodeType::Player) && !ui->IsOpenUI(eUIType::P_SystemPopup))
        ShowUI(false);
    if (HasRole(NetCodeType::Practice)) {
        SetPracticeUI();
        if (TutorialController::Processing)
            TutorialController::Init();
    }
}

void Controller_Multi_Duel::SetPracticeUI()
{
    UIView_DuelInterface* hud = uiDuelInterface();
    if (!hud)
        return;
    hud->SetPracticeUI();
    if (!hud->m_practiceUnit)
        return;
    m_practicePanel = Instantiate(hud->m_practiceUnit, hud->transform);
    m_practicePanel->SetActive(true);
    m_practicePanel->transform->SetLocalScale({1, 1, 1});
}

void Controller_Multi_Duel::Initialize_BGM()
{
    if (const Character* fighter = HasRole(NetCodeType::Practice) ? MyFighter() : OtherFighter())
        PlayCharacterBGM(*fighter);
}

void Controller_Multi_Duel::PlayCharacterBGM(const Character& fighter)
{
    std::string music = fighter.BGM();
    if (music.empty())
        music = TableData::BgmTable::GetBGMFileName(BGMFileType::Stage_BattleMode);
    SoundManager::Instance()->StopBGM();
    SoundManager::Instance()->PlayBGM(music, true, false, true);
}

void Controller_Multi_Duel::InitController()
{
    Character* fighter = MyFighter();
    InputControllerIKS* input = fighter ? fighter->GetInputController<InputControllerIKS>() : nullptr;
    UIView_Controller* pad = uiController();
    if (!input || !pad || !pad->m_joystick)
        return;
    input->SetControllerUI(pad->m_joystick, pad);
    input->RefreshValue();
    input->SetExternalInput(std::make_unique<ExternalInputKeyboardAndJoystick>());
}

void Controller_Multi_Duel::RefereshController()
{
    if (UIView_Controller* pad = uiController(); pad && MyFighter())
        pad->SetSkillButtonData(MyFighter());
    ShowController(true);
}

void Controller_Multi_Duel::ShowController(bool isShow)
{
    UIView_Controller* pad = uiController();
    const bool isPlayed = HasRole(NetCodeType::Player) || HasRole(NetCodeType::TeamPlayer) ||
                          HasRole(NetCodeType::Practice) || HasRole(NetCodeType::Tessivar);
    if (!isPlayed) {
        if (pad)
            pad->SetActive(false);
        if (UIView_DuelInterface* hud = uiDuelInterface())
            hud->ShowWatchingMark(true);
        return;
    }

    const Character* fighter = MyFighter();
    if (!pad || !fighter || !fighter->CharacterData())
        return;
    const bool isShown = isShow && OwnerOf(fighter) == MyInfo::Account()->AccountID;
    pad->SetActive(isShown);
    if (isShown)
        pad->UpdateStorageSetting();
}

std::string Controller_Multi_Duel::OwnerOf(const Character* fighter)
{
    return fighter && fighter->CharacterData() ? fighter->CharacterData()->OwnerAccountID : std::string();
}

void Controller_Multi_Duel::ShowUI(bool isShow)
{
    ShowController(isShow);
    if (UIView_DuelInterface* hud = uiDuelInterface())
        hud->SetActive(isShow);
}

void Controller_Multi_Duel::ReadyNextGameUI()
{
    UpdateDuelInterface();
    RefereshController();
}

void Controller_Multi_Duel::UpdateActorHP(Character* fighter)
{
    if (UIView_DuelInterface* hud = uiDuelInterface(); hud && fighter)
        hud->SetCharacterHp(fighter, true);
}

void Controller_Multi_Duel::UpdateUserDisconnect(const std::string& accountID)
{
    model->UserDisconnect(accountID);
    UncoverWait();
    UIView_DuelInterface* hud = uiDuelInterface();
    if (!hud)
        return;
    const MatchUserPtr member = model->GetMatchUserData(accountID);
    const std::string name = member ? member->Name : "";
    hud->ShowMessage(FormatTag("System.Corvane.Matching.TimeNotice.PlayerLeave.01.Name", name),
                     TableData::ConfigTable::GetFloat(TableData::ConfigType::InGameMessageDurationTime, 5),
                     Priority::Highest);

    // A single match waits for nobody any more. In a team match the next input takes the notice away.
    if (HasRole(NetCodeType::Player))
        hud->HideMessage(Priority::Low);
}

UIView_DuelInterface* Controller_Multi_Duel::uiDuelInterface()
{
    return FindViewOnce(m_uiDuelInterface, eUIType::V_DuelInterface_canvas);
}

UIView_Controller* Controller_Multi_Duel::uiController()
{
    if (!m_uiController && FindViewOnce(m_uiController, eUIType::V_Controller_canvas))
        m_uiController->SetActive(true);
    return m_uiController;
}

CanvasUIView_Result* Controller_Multi_Duel::ViewResult()
{
    return FindViewOnce(m_resultView, eUIType::V_Result_canvas);
}

void Controller_Multi_Duel::OnUpdate()
{
    if (model)
        model->UpdateDisconnectUserState();
}

void Controller_Multi_Duel::LocalLateUpdate()
{
    if (m_movingWall)
        m_movingWall->LocalLateUpdate();
}

void Controller_Multi_Duel::Terminate()
{
    model->Advance(DuelEvent::SceneLeft);

    // The HUD may serve the next duel too.
    if (m_practicePanel)
        Destroy(m_practicePanel);

    m_uiDuelInterface = nullptr;
    m_uiController = nullptr;
    m_uiInfoDisplay = nullptr;
    m_resultView = nullptr;
    m_vsCamera = nullptr;
    m_movingWall = nullptr;
    m_marker = nullptr;
    m_currentCharacterEffect = nullptr;
    InGameManager::Instance()->SetGameEnd(true);
}

// --- Nothing calls these yet ---

UIView_IngameInfoDisplay* Controller_Multi_Duel::UiInfoDisplay()
{
    return FindViewOnce(m_uiInfoDisplay, eUIType::V_IngameInfoDisplay_canvas);
}

MovingWallCenterPosition* Controller_Multi_Duel::MovingWall() const
{
    return m_movingWall;
}
