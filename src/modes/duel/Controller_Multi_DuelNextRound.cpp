// Between two rounds: who fights next, where they stand, and what they take along.
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/traits/CharacterOnDamageBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "battle/ui/cameras/InGameCameraVS.h"
#include "battle/ui/hud/CharacterMarker.h"
#include "battle/ui/hud/UIUnit_BattleCharInfo.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/presentation/follow/TransformFollower.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/match/IGameRuleData.h"
#include "data/model/match/InGameData.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/DuelSceneSocket.h"
#include "modes/duel/RoundHandOver.h"

static Vec3 StartMark(std::string_view name, float fallbackX)
{
    if (const SceneObject* mark = World::FindByName(name))
        return EngineExts::SetY(mark->transform->Position(), 0);
    Log::Warning("the stage has no {}", name);
    return {fallbackX, 0, 0};
}

static void FaceOpponent(Character& fighter, Character& opponent)
{
    fighter.SetTarget(&opponent);
    fighter.LookAt(&opponent);
    fighter.SetTargetToLookAlways(&opponent);
    fighter.animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    EngineExts::SafeSetEnable(fighter.movement, false);
}

static void FillSidePanel(UIUnit_BattleCharInfo* panel, Team* team, const Multi_DuelModeModel::Sequence& sequence,
                          const MatchUserData* owner, bool isMyTeam)
{
    if (!panel || !team)
        return;
    panel->UpdateTeamData(team, sequence, isMyTeam);
    panel->SetName(owner ? owner->Name : "");
    panel->SetTierIcon(owner ? owner->TierGrade : AccountTierGrade::Bronze);
    if (owner)
        panel->SetAccountTitle(owner->AccountTitleData.get(), owner->AccountTitleFrameData.get(),
                               owner->AccountTitleColor);
}

bool Controller_Multi_Duel::SendIn(Team& team, FighterOrder sequence, int32_t turn)
{
    const int32_t slot = GetSequenceIndex(sequence, turn);
    if (slot < 0 || slot >= std::ssize(team.characterList()))
        return false;
    team.SetNextCharacter(slot);
    return true;
}

void Controller_Multi_Duel::ReadyNextCharacter()
{
    model->Advance(DuelEvent::FightersReady);
    NetCodeBase* service = NetCodeManager::GetService();
    const int32_t recordedExtraRound = service->model ? service->model->extraRound : 0;
    if (recordedExtraRound != 0 && (HasRole(NetCodeType::Replayer) || HasRole(NetCodeType::Judge)))
        model->IsExtraRound = model->RoundCount + 1 >= recordedExtraRound;

    // While this flag is set, fighters ignore changes of their hit points and rage.
    service->m_sendRoundEnd = false;
    m_handOver->RestorePoints();

    InGameManager* battle = InGameManager::Instance();
    ProjectileManager::Instance()->RemoveAllProjectiles();
    battle->ShowAICharacterFollow(false, OtherFighter());
    ChooseNextFighters();
    GameInitialize();
    ResetCharacter(battle->currentControlTeam(), battle->currentOtherTeam());

    if (UIView_DuelInterface* hud = uiDuelInterface())
        hud->SetCollaborationUI();
    SetCameraTarget();
    ReadyNextGameUI();
    InitCharacter();
    ResetProperty();

    // Cool times run on while the server waits for the other client.
    m_handOver->Save();
    socket->NotifyRoundReady();
}

void Controller_Multi_Duel::ChooseNextFighters()
{
    InGameManager* battle = InGameManager::Instance();
    const IGameRuleData* rule = battle->RuleData();
    const bool changesBoth = rule->IsChangeFighterAtNextRound();

    // A side that has nobody left to send in keeps its fighter.
    const auto change = [&](Team& team, std::span<const int32_t> sequence, int32_t& entry, std::vector<int32_t>& out) {
        if (changesBoth || !model->IsExtraRound)
            out.push_back(entry);
        const int32_t done = changesBoth ? model->RoundCount : static_cast<int32_t>(out.size());
        const int32_t position = std::min(rule->GameEndWinCount(), done);
        if (position >= 0 && position < std::ssize(sequence) && SendIn(team, sequence, position + 1))
            entry = sequence[position];
    };

    const bool isDraw = model->Result == eGameResult::Draw;
    if (changesBoth || isDraw || model->Result == eGameResult::Win)
        change(*battle->currentOtherTeam(), model->m_otherCharacterSequence, model->currentOtherCharacterIndex,
               m_otherDeadCharacterIndexes);
    if (changesBoth || isDraw || model->Result == eGameResult::Lose)
        change(*battle->currentControlTeam(), model->m_myCharacterSequence, model->currentMyCharacterIndex,
               m_myDeadCharacterIndexes);
}

void Controller_Multi_Duel::ResetCharacter(Team* myTeam, Team* otherTeam)
{
    if (!myTeam || !otherTeam)
        return;
    NetCodeBase* service = NetCodeManager::GetService();
    const bool isLeft = model->m_isMyPosLeft();
    service->IsMyPosLeft = isLeft;

    // The left side has the larger x.
    const Vec3 left = StartMark(StringDefine::InGameStartPositionLeft, 2);
    const Vec3 right = StartMark(StringDefine::InGameStartPositionRight, -2);
    (isLeft ? myTeam : otherTeam)->ResetActiveCharacter(BattlePosition::Left, left);
    (isLeft ? otherTeam : myTeam)->ResetActiveCharacter(BattlePosition::Right, right);

    Character* mine = myTeam->activeCharacter();
    Character* other = otherTeam->activeCharacter();
    service->m_myActiveCharacter = mine;
    service->m_otherActiveCharacter = other;
    service->m_myActiveCharacterPosition = isLeft ? left : right;
    service->m_otherActiveCharacterPosition = isLeft ? right : left;
    if (!mine || !other)
        return;

    FaceOpponent(*mine, *other);
    FaceOpponent(*other, *mine);
    CreateRoundData(*mine, *other);

    if (m_movingWall)
        m_movingWall->SetTarget(mine->transform, other->transform);
    if (m_vsCamera)
        m_vsCamera->SetMovingWall(m_movingWall);
    EngineExts::SafeSetActive(m_marker, false);
    if (m_currentCharacterEffect) {
        m_currentCharacterEffect->SetTarget(mine->transform, false);
        m_currentCharacterEffect->object->SetActive(true);
    }
}

void Controller_Multi_Duel::CreateRoundData(Character& mine, Character& other)
{
    InGameData& records = *InGameManager::Instance()->InGameData;
    InGameRoundData round(records.Count() + 1);
    round.MyFighterData = InGameFighterData::Create(mine);
    round.OtherFighterData = InGameFighterData::Create(other);
    records.AddRoundData(std::move(round));
}

void Controller_Multi_Duel::SetCameraTarget()
{
    if (!m_vsCamera)
        return;
    m_vsCamera->SetTarget(MyFighter());
    m_vsCamera->ClearOtherTarget();
    m_vsCamera->SetOtherTarget(OtherFighter());
    m_vsCamera->MoveToTarget();
}

void Controller_Multi_Duel::UpdateDuelInterface()
{
    const std::string myOwner = OwnerOf(MyFighter());
    const std::string otherOwner = OwnerOf(OtherFighter());
    model->ClearMultiplayUserInfo();
    model->AddMultiplayUserInfo(myOwner);
    model->AddMultiplayUserInfo(otherOwner);

    UIView_DuelInterface* hud = uiDuelInterface();
    if (!hud)
        return;
    hud->TopUIReverse(model->m_isMyPosLeft());
    UIUnit_BattleCharInfo* myPanel = hud->m_leftCharInfo;
    UIUnit_BattleCharInfo* otherPanel = hud->m_rightCharInfo;
    if (!model->m_isMyPosLeft())
        std::swap(myPanel, otherPanel);
    FillSidePanel(myPanel, InGameManager::Instance()->currentControlTeam(), model->m_myCharacterSequence,
                  model->GetMatchUserData(myOwner).get(), true);
    FillSidePanel(otherPanel, InGameManager::Instance()->currentOtherTeam(), model->m_otherCharacterSequence,
                  model->GetMatchUserData(otherOwner).get(), false);

    const std::string& player = MyInfo::Account()->AccountID;
    hud->ShowWatchingMark(myOwner != player && otherOwner != player);
}

void Controller_Multi_Duel::InitCharacter()
{
    for (Character* fighter : {MyFighter(), OtherFighter()}) {
        if (!fighter)
            continue;
        if (model->IsExtraRound)
            fighter->Revival();
        if (fighter->traits().Contains<CharacterOnDamageZero>()) {
            fighter->traits().RemoveByType<CharacterOnDamageZero>();
            fighter->traits().Add<CharacterOnDamageBase>();
        }
        fighter->ResetCombo();
        fighter->ResetTimer();
    }
    if (InGameManager::Instance()->RuleData()->IsNextRoundSkillCoolTimeReset())
        InGameManager::Instance()->CharacterInitCooltime();
    if (model->IsExtraRound)
        UpdateDuelInterface();
}

void Controller_Multi_Duel::ResetProperty()
{
    const IGameRuleData* rule = InGameManager::Instance()->RuleData();
    for (Character* fighter : {MyFighter(), OtherFighter()}) {
        if (!fighter)
            continue;
        fighter->RefreshingProperty();
        if (model->IsExtraRound) {
            ApplyHp(*fighter, fighter->MaxHp() * rule->ExtraRoundHpRatio());
            ApplyRoundCharacterRuleData(*fighter);
        }
    }

    Character* winner = model->WinCharacter;
    if (model->IsExtraRound || !winner)
        return;
    if (rule->NextRoundChargeHpRatio() != 0)
        ApplyHp(*winner, winner->currentHp() + winner->MaxHp() * rule->NextRoundChargeHpRatio());
    ApplyRoundCharacterRuleData(*winner);
}

// The fighter can't be hurt until the round starts.
void Controller_Multi_Duel::ApplyHp(Character& fighter, Fixed64 hp)
{
    fighter.Immotal = false;
    fighter.SetCurrentHP(hp);
    fighter.Immotal = true;
    if (UIView_DuelInterface* hud = uiDuelInterface())
        hud->SetCharacterHp(&fighter, false);
}

void Controller_Multi_Duel::ApplyRoundCharacterRuleData(Character& fighter)
{
    CharacterBattleController* battle = fighter.BattleController();
    if (!battle)
        return;
    const IGameRuleData* rule = InGameManager::Instance()->RuleData();
    if (rule->IsNextRoundGuardPointReset())
        battle->ResetGuardPoint();
    if (rule->IsNextRoundRollCoolTimeReset()) {
        fighter.EndRollCoolTime();
        battle->ResetEscapeRollCoolTime();
    }
    battle->SetRagePointRatio(rule->NextRoundRagePointRatio());
}
