#include "lobby/fighters/Controller_SkillPreview.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/sound/AudioSourcePoolGroup.h"
#include "app/sound/SoundManager.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/PetMovement.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/battle/ResourceMapTable.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/scene/World.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/fighters/UIView_SkillPreview.h"

static Vec3 PreviewMark(std::string_view name)
{
    const SceneObject* mark = World::FindByName(name);
    return mark ? mark->transform->Position() : Vec3{};
}

static bool StandsReady(const Character& fighter)
{
    return fighter.animationDriver && fighter.animationDriver->IsPlaying(AnimationState::Idle_Battle);
}

// Nobody is seen on the way there, and neither are the pets.
static void PutInPlace(Character& fighter, Vec3 place)
{
    place.y = 0;
    fighter.ResetPosition(place);
    for (Pet* pet : fighter.m_petList)
        if (PetMovement* follow = pet ? pet->PetMovement() : nullptr)
            follow->SetPositionForce(follow->TargetPosition());
}

static void ForgetPreviewedSkill(Character& fighter)
{
    fighter.battle->SetAttackStartSkill(nullptr);
    fighter.SetInvincible(false);
    fighter.ActiveCollider(true);
}

bool Controller_SkillPreview::Enter(const SceneParam* argument)
{
    if (const auto* param = dynamic_cast<const SceneParamSkillPreview*>(argument))
        Model.emplace(param->CharacterIndex);
    return true;
}

void Controller_SkillPreview::QueueLoads()
{
    if (!Model)
        return;
    LoadManager* loader = LoadManager::Instance();
    loader->AddLoadTopMenuAsset();
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::ShaderListPath,
                         {.callback = [] { InGameManager::Instance()->InitializeShaderList(); }});
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::SkillPreviewCamera);
    for (std::string_view name : {StringDefine::AnimationCameraController, StringDefine::CatchSkillController,
                                  StringDefine::VYRPetController, StringDefine::VYRCharacterController})
        loader->AddLoadAsset(LoadAssetType::Controller, name, StringDefine::VYRControllerPath);
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::SkillCameraFullPath);
    loader->AddLoadAsset(LoadAssetType::Object, StringDefine::Camera_Root);
    if (const auto* stage = TableData::ResourceMapTable::FindDefaultPractice())
        loader->AddLoadAssetScene(stage->resourceMapScene);
    CharacterManager::Instance()->LoadCharacter(Model->CharacterIndex, false);
    CharacterManager::Instance()->LoadCharacter(Model->OtherCharacterIndex(), false);
    InGameManager::Instance()->LoadInGameEffect();
}

void Controller_SkillPreview::OpenUI()
{
    if (!Model)
        return;
    InitializeCharacters();
    if (!HasFighters())
        return;
    InitializeCamera();
    InitializeCharacterPositions();
    InitializeBGM();
    InitializeWall();
    InitializeNetCode();
    InitializeInGame();
    InitializeUI();
}

void Controller_SkillPreview::OnTransitionEnd()
{
    // The change of scene that led here has to end first.
    if (!HasFighters())
        After(0, [] { SceneManager::ChangePreviousScene(SceneType::Lobby); });
}

bool Controller_SkillPreview::HasFighters() const
{
    return Model && Model->MyCharacter && Model->OtherCharacter;
}

void Controller_SkillPreview::InitializeCharacters()
{
    // The lobby switches it off. The pets hang under it.
    CharacterManager::Instance()->object->SetActive(true);
    Model->CreateMyCharacter(Model->CharacterIndex);
    Model->CreateOtherCharacter(Model->OtherCharacterIndex());
    if (Model->MyCharacter)
        Model->MakeSkillDataList(*Model->MyCharacter->CharacterData());
}

void Controller_SkillPreview::InitializeCamera()
{
    CameraManager& cameras = *CameraManager::Instance();
    CameraManager::CreateCamera("Camera_Skill_Preview");
    cameras.SetInGameCamera(static_cast<int32_t>(ids::InGameCamera_CameraSet::Start));
    cameras.SetTarget(Model->MyCharacter);
    cameras.SetOtherTarget(Model->OtherCharacter);
}

void Controller_SkillPreview::InitializeCharacterPositions()
{
    SetCharacterPosition(*Model->MyCharacter, Side::Left);
    SetCharacterPosition(*Model->OtherCharacter, Side::Right);
    CameraManager::Instance()->CutToFighters();
}

void Controller_SkillPreview::InitializeBGM()
{
    std::string music = Model->MyCharacter->BGM();
    if (music.empty())
        music = Model->MyCharacter->TeamBGM();
    if (!music.empty())
        SoundManager::Instance()->PlayBGM(music, /*loop=*/true, /*force=*/false, /*saveBGM=*/true);
}

void Controller_SkillPreview::InitializeWall()
{
    GameDefine::LeftRestrictPosition = LeftWallPos;
    GameDefine::LeftWallPosition = LeftWallPos;
    GameDefine::RightRestrictPosition = RightWallPos;
    GameDefine::RightWallPosition = RightWallPos;
}

void Controller_SkillPreview::InitializeNetCode()
{
    NetCodeManager::Instance()->SetBinding(SyncSimulation::NetCodeType::SinglePlay);
    NetCodeManager::GetService()->SetEnableSync(true);

    // No round begins here, so the fighters are entered by hand into the list of those that are simulated.
    CharacterManager::Instance()->characterLocalUpdateList() = {Model->MyCharacter, Model->OtherCharacter};
    Model->MyCharacter->animationDriver->EnableAniamtor(false);
    Model->OtherCharacter->animationDriver->EnableAniamtor(false);
}

void Controller_SkillPreview::InitializeInGame()
{
    InGameManager::Instance()->Initialize();
    InGameManager::Instance()->StartGameTime();
}

void Controller_SkillPreview::InitializeUI()
{
    View = OpenView<UIView_SkillPreview>();
    if (!View)
        return;
    View->SetSkillList(Model->SkillDataList);
    View->SetPreviewCallback({this, [this](int32_t skillIndex) { PlayPreview(skillIndex); }});
    View->SetActiveSkillList(true);
    View->HideSkillName();
    AchievementManager::Instance()->RefreshCompleteNotiTime();
}

void Controller_SkillPreview::SetCharacterPosition(Character& fighter, Side side)
{
    const bool isLeft = side == Side::Left;
    Vec3 place = PreviewMark(isLeft ? StringDefine::InGameStartPositionLeft : StringDefine::InGameStartPositionRight);
    place.x += isLeft ? -StartPosOffset : StartPosOffset;
    fighter.SetDirection(isLeft ? Movement_Direction::Right : Movement_Direction::Left);
    PutInPlace(fighter, place);
}

void Controller_SkillPreview::PlayPreview(int32_t skillIndex)
{
    const SkillProto* row = TableData::SkillTable::Find(skillIndex);
    if (!row || !View || !HasFighters() || Model->MyCharacter->battle->currentSkill())
        return;
    Character& fighter = *Model->MyCharacter;
    Skill* skill = fighter.battle->GetSkillByTableIndex(row->IndexStringOnly());
    if (!skill)
        return;

    View->ShowSkillName(row->NameData());
    View->SetActiveSkillList(false);
    fighter.SetTargetToLookAlways(Model->OtherCharacter);
    fighter.SetTarget(Model->OtherCharacter);
    SetPosition_SkillMaxRange(skill->maxRange());
    fighter.battle->CastingSkill(skill, false);
    m_isCastingSkill = true;

    const float seconds = skill->m_animationClip ? skill->m_animationClip->length : 1.0f;
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::Animation::StartAnimation, seconds);
}

void Controller_SkillPreview::SetPosition_SkillMaxRange(float range)
{
    if (range <= 0)
        return;
    const Vec3 left = PreviewMark(StringDefine::InGameStartPositionLeft);
    const Vec3 right = PreviewMark(StringDefine::InGameStartPositionRight);
    const Vec3 middle = (left + right) * 0.5f;
    const Vec3 half{range / 2, 0, 0};
    PutInPlace(*Model->MyCharacter, middle + half);
    PutInPlace(*Model->OtherCharacter, middle - half);
    CameraManager::Instance()->CutToFighters();
}

void Controller_SkillPreview::OnFrame()
{
    if (!m_isCastingSkill || !HasFighters())
        return;
    const bool areReady = StandsReady(*Model->MyCharacter) && StandsReady(*Model->OtherCharacter);
    m_readySeconds = areReady ? m_readySeconds + Time::deltaTime() : 0;

    // What is thrown may land after its thrower stands ready again. A trap lies too long to wait for.
    constexpr float patience = 1;
    if (areReady && (ProjectileManager::Instance()->projectiles().empty() || m_readySeconds >= patience))
        OnAnimationEnd();
}

void Controller_SkillPreview::OnAnimationEnd()
{
    if (SimulationCallBackManager* callbacks = InGameManager::Instance()->SimulationCallback())
        callbacks->ClearCallBack();
    InitializeCharacterPositions();
    ForgetPreviewedSkill(*Model->MyCharacter);
    Model->MyCharacter->battle->CancelCurrentSkill();
    ForgetPreviewedSkill(*Model->OtherCharacter);

    // A trap that still lies there would go off in a later preview.
    ProjectileManager::Instance()->RemoveAllProjectiles();
    m_isCastingSkill = false;
    View->SetActiveSkillList(true);
    View->HideSkillName();
}

// The object pools are emptied by the change of scene, as after any battle.
void Controller_SkillPreview::Terminate()
{
    if (!Model)
        return;
    NetCodeManager::Instance()->ReleaaseBinding();
    InGameManager::Instance()->SetGameEnd(true);
    AudioSourcePoolGroup::instance()->Reset();
    InGameManager::Instance()->ClearAll();
    CharacterManager::Instance()->RemoveAll();
    CharacterManager::Instance()->object->SetActive(false);
}
