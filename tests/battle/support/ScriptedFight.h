#pragma once
// A round between two fighters of the content, without HUD and server, whose inputs a test supplies frame by frame.
#include "assets/AssetBundleManager.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/TeamManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/base/CharacterInitializer.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/roles/PracticeRole.h"
#include "battle/netcode/roles/TeamPlayerRole.h"
#include "battle/netcode/snapshots/GameStateSync.h"
#include "battle/ui/cameras/InGameCameraVS.h"
#include "bots/duel/FightState.h"
#include "bots/opponents/FighterPlan.h"
#include "bots/opponents/PadInput.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/presentation/particles/InGameEffectList.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/match/InGameData.h"
#include "data/model/match/InGameFighterData.h"
#include "data/tables/battle/ResourceMapTable.h"
#include "engine/base/Log.h"
#include "tests/support/InstalledContent.h"

using bots::Fighter;
using bots::FightState;
using bots::PadInput;
using bots::StickTowards;

struct FrameInputs {
    PadInput left;
    PadInput right;
};

struct FightSetUp {
    Fighter left = Fighter::Ash;
    Fighter right = Fighter::Bolt;
    bool isLocalLeft = true;

    // The fighters can pay for their special skills from the start.
    bool hasFullRage = false;

    // Is given each fighter just before its skills are set up.
    std::function<void(Character&)> beforeSkills;

    // Step, Guess and Restore need the player role. `outcome` is set in the two online roles.
    SyncSimulation::NetCodeType role = SyncSimulation::NetCodeType::Player;

    // Is given the service before the battle is built.
    std::function<void(NetCodeBase&)> afterBinding;

    // Is given each fighter once its stats are set, before the first frame.
    std::function<void(Character&)> beforeRound;
};

// Only one fight exists at a time: making one starts the whole program afresh. It usually runs in the netcode's player
// role.
//
// Either script both sides with Step, Guess and Restore, or play the local side through the fighter's input
// controller, call Tick, and hand the opponent's inputs to the service as the connection would.
class ScriptedFight {
public:
    using InputData = SyncSimulation::InputData;

    // What the service would have told the server.
    struct Outcome {
        std::string loser; // "left", "right" or empty
        int32_t loseTeamSide = 0;
        bool isDraw = false;
        NetCodeBase::RoundEndReason reason{};
        int32_t endFrame = 0;
    };

    explicit ScriptedFight(FightSetUp setUp = {}) : m_setUp(std::move(setUp))
    {
        Application::Reset();
        m_logging = Log::written.Subscribe([this](LogLevel level, const std::string& text) {
            if (level >= LogLevel::Error)
                errors.push_back(text);
        });
        StartWithContent();
        BindService();
        RunToEnd(LoadAssets(this));
        BuildBattle();
        StartRound();
        if (m_setUp.beforeRound) {
            m_setUp.beforeRound(Left());
            m_setUp.beforeRound(Right());
        }
    }

    ScriptedFight(const ScriptedFight&) = delete;

    // The service's strategies point at this object.
    ~ScriptedFight() { Application::Reset(); }

    static NetCodeBase& Service() { return *NetCodeManager::GetService(); }

    static int32_t Frame() { return Service().m_currentFrame; }

    Character& Left() const { return *m_teams[0]->activeCharacter(); }

    Character& Right() const { return *m_teams[1]->activeCharacter(); }

    Character& Local() const { return m_setUp.isLocalLeft ? Left() : Right(); }

    Character& Remote() const { return m_setUp.isLocalLeft ? Right() : Left(); }

    MovingWallCenterPosition& Wall() const { return *m_wall.Get(); }

    bool IsOver() const { return outcome.has_value(); }

    // Runs one frame of the engine, with one fixed step.
    static void Tick() { Application::Step(); }

    static void TickTimes(int32_t count)
    {
        while (count-- > 0)
            Tick();
    }

    // Simulates and saves the next frame, with inputs that are certain. A frame that has run before runs as it does
    // after a rollback: at once, outside the engine's frame.
    void Step(const FrameInputs& inputs = {})
    {
        SetInputs(inputs);
        Advance();
    }

    // Simulates several new frames within one frame of the engine, as happens on a device that draws slowly.
    void StepTogether(std::span<const FrameInputs> inputs)
    {
        const int32_t first = Frame() + 1;
        for (size_t i = 0; i < inputs.size(); ++i)
            WriteInputs(inputs[i], first + static_cast<int32_t>(i));
        Service().ConfirmFrame = Frame() + static_cast<int32_t>(inputs.size());
        Application::Step(static_cast<double>(inputs.size()) / 60);
        m_latestFrame = std::max(m_latestFrame, Frame());
    }

    // Like Step, but the frame counts as predicted. Returns false when the service waits instead, as it does after a
    // knock-out. Take guesses back with Restore before the next Step.
    bool Guess(const FrameInputs& inputs)
    {
        WriteInputs(inputs, Frame() + 1, true);
        return Advance();
    }

    // Goes back to the end of a frame. That frame lies at most MaxPrediction frames back, and not before the one that
    // was restored last.
    void Restore(int32_t frame)
    {
        if (!SyncSimulation::GameStateSync::Instance()->HasFrame(frame))
            throw std::logic_error(fmt::format("frame {} is not held", frame));
        Service().ConfirmFrame = frame;
        Service().m_predictionManager.RollBackTo(frame);
    }

    // Makes these the certain inputs of the next frame, without simulating it.
    void SetInputs(const FrameInputs& inputs)
    {
        WriteInputs(inputs, Frame() + 1);
        Service().ConfirmFrame = Frame() + 1;
    }

    // Needs a frame to have run.
    FightState State() const
    {
        SyncSimulation::GameStateSync* snapshots = SyncSimulation::GameStateSync::Instance();
        if (!snapshots->HasFrame(Frame()))
            snapshots->SaveCurrentGameState(Frame());
        return FightState(*snapshots->StateOf(Frame()), Left(), Right());
    }

    uint64_t Hash() const { return State().Hash(); }

    std::optional<Outcome> outcome;

    // These run at the end of each simulated frame, and in the moment in which `outcome` is set. They may be empty.
    std::function<void()> afterFrame;
    std::function<void()> whenOver;

    // The local inputs that the service would have sent. A scripted fight has none.
    std::vector<InputData> sentInputs;

    // The errors that have been logged since the program started. A sound fight has none.
    std::vector<std::string> errors;

private:
    // Steps the wall where the duel's scene does: after the fighters' late update and before the snapshot.
    template <class Base>
    struct Action : Base {
        Action(NetCodeBase* code, ScriptedFight* fight) : Base(code), fight(fight) {}

        void SaveCurrentState() override
        {
            fight->m_wall->LocalLateUpdate();
            Base::SaveCurrentState();
            if (fight->afterFrame)
                fight->afterFrame();
        }

        ScriptedFight* fight;
    };

    struct Inputs : NetCodeInput_Player {
        Inputs(NetCodeBase* code, ScriptedFight* fight) : NetCodeInput_Player(code), fight(fight) {}

        void EnqueueInputData() override
        {
            if (!fight->m_isScripted)
                NetCodeInput_Player::EnqueueInputData();
        }

        ScriptedFight* fight;
    };

    template <class Base>
    struct Socket : Base {
        Socket(NetCodeBase* code, ScriptedFight* fight) : Base(code), fight(fight) {}

        void SendInputKey(const InputData& input) override { fight->sentInputs.push_back(input); }

        void SendRoundEndImpl(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                              NetCodeBase::RoundEndReason reason, int32_t endFrame) override
        {
            this->netCode->m_sendRoundEnd = true;
            fight->outcome = {std::string(accountID), loseTeamSide, isDraw, reason, endFrame};
            if (fight->whenOver)
                fight->whenOver();
        }

        ScriptedFight* fight;
    };

    template <class Base>
    struct Builder : Base {
        void SetBattle(BaseEntity* entity) override
        {
            if (s_building->m_setUp.beforeSkills)
                s_building->m_setUp.beforeSkills(dynamic_cast<Character&>(*entity));
            Base::SetBattle(entity);
        }
    };

    size_t LocalSide() const { return m_setUp.isLocalLeft ? 0 : 1; }

    void BindService()
    {
        InGameManager::SetModeType(ModeType::Multi_SingleMatch);
        NetCodeManager::Instance()->SetBinding(m_setUp.role);
        NetCodeBase* service = &Service();
        service->IsMyPosLeft = m_setUp.isLocalLeft;
        service->UpdateOrder = true;
        switch (m_setUp.role) {
        case SyncSimulation::NetCodeType::Player:
            service->action = std::make_unique<Action<NetCodeAction_Player>>(service, this);
            service->input = std::make_unique<Inputs>(service, this);
            service->socket = std::make_unique<Socket<NetCodeTCP_Player>>(service, this);
            break;
        case SyncSimulation::NetCodeType::TeamPlayer:
            service->action = std::make_unique<Action<NetCodeAction_TeamPlayer>>(service, this);
            service->socket = std::make_unique<Socket<NetCodeTCP_TeamPlayer>>(service, this);
            break;
        case SyncSimulation::NetCodeType::Practice:
            service->action = std::make_unique<Action<NetCodeAction_Practice>>(service, this);
            break;
        default: service->action = std::make_unique<Action<NetCodeAction_Base>>(service, this);
        }
        if (m_setUp.afterBinding)
            m_setUp.afterBinding(*service);
    }

    static Routine LoadAssets(ScriptedFight* fight)
    {
        LoadManager* loader = LoadManager::Instance();
        loader->AddLoadAsset(LoadAssetType::Object, StringDefine::InGameEffectListFullPath);
        loader->AssetLoadStart();
        while (loader->IsLoadingInProgress())
            co_await NextFrame();
        const Ref<SceneObject> effects =
            AssetBundleManager::Instance()->GetAsset(StringDefine::InGameEffectListFullPath);
        InGameManager::Instance()->InGameEffects = effects->Get<InGameEffectList>()->m_effectList;

        for (Fighter fighter : {fight->m_setUp.left, fight->m_setUp.right})
            CharacterManager::Instance()->LoadCharacter(static_cast<int32_t>(fighter), false);
        loader->AddLoadAsset(LoadAssetType::Object, "Prefabs/ShaderList/ShaderList",
                             {.callback = [] { InGameManager::Instance()->InitializeShaderList(); }});
        loader->AddLoadAssetScene(TableData::ResourceMapTable::FindResourceMap(1));
        for (std::string_view path : {WallPath, "Prefabs/Camera/Camera_InGame_VS_2", "Prefabs/Camera/SkillCamera",
                                      "Prefabs/Effect/Common/MapTextureCanvas"})
            loader->AddLoadAsset(LoadAssetType::Object, path);
        for (std::string_view name : {"AnimationCamera", "CatchSkill", "VYRPetController", "VYRCharacterController",
                                      "VYRCharacterControllerManually"})
            loader->AddLoadAsset(LoadAssetType::Controller, name, "Prefabs/Controller");
        InGameManager::Instance()->LoadInGameEffect();
        loader->AssetLoadStart();
        while (loader->IsLoadingInProgress())
            co_await NextFrame();
    }

    void BuildBattle()
    {
        InGameManager* battle = InGameManager::Instance();
        battle->Initialize();
        SceneObject* wall = Instantiate(AssetBundleManager::Instance()->GetAsset<SceneObject>(WallPath));
        if (!wall)
            throw std::runtime_error("the content has no moving wall");
        m_wall = wall->Get<MovingWallCenterPosition>();

        s_building = this;
        MyInfo::SetAccountInfo(1, m_setUp.isLocalLeft ? "left" : "right");
        CreateTeam<Builder<CharacterInitializer_My_Duel_IKS>>(LocalSide());
        CreateTeam<Builder<CharacterInitializer_Remote_IKS>>(1 - LocalSide());
        battle->SortActivatedActor();
        if (m_setUp.left == m_setUp.right)
            Right().ChangeModelPreset(1);
        PlaceFighters();
        CreateCamera();
        battle->SetGameTime();
    }

    template <class Initializer>
    void CreateTeam(size_t side)
    {
        const bool isLocal = side == LocalSide();
        const auto fighter = static_cast<int32_t>(side == 0 ? m_setUp.left : m_setUp.right);
        const auto user = std::make_shared<GameData::OtherUser>();
        user->AccountID = side == 0 ? "left" : "right";
        user->AddCharacterCard(fighter, user->AccountID, false, INT32_MAX);
        user->AddTeamDeck({TeamDeckType::Duel, {fighter}, {user->AccountID}});

        Team* team = TeamManager::CreateTeam(isLocal ? "MyTeam" : "OtherTeam", user);
        m_teams[side] = team;
        team->SetGroup(isLocal ? 1 : 2);
        InGameManager::Instance()->AddTeam(team, isLocal);
        if (isLocal)
            MyInfo::Instance()->MyTeam = team;
        TeamManager::Instance()->AddCharacters<Initializer>(team, user, user->GetTeamDeck(TeamDeckType::Duel), {},
                                                            INT32_MAX);
        Character* member = team->activeCharacter();
        if (!member)
            throw std::runtime_error(fmt::format("the content has no template of fighter {}", fighter));
        member->ResetStats();
        member->SetCurrentHP(member->MaxHp());
        if (m_setUp.hasFullRage)
            member->BattleController()->UpdateRagePoint(member->BattleController()->RagePointMax());
    }

    void PlaceFighters()
    {
        std::array<Vec3, 2> marks = {World::FindByName("StartPositionLeft")->transform->Position(),
                                     World::FindByName("StartPositionRight")->transform->Position()};
        marks[0].y = marks[1].y = 0;
        m_teams[0]->ResetActiveCharacter(BattlePosition::Left, marks[0]);
        m_teams[1]->ResetActiveCharacter(BattlePosition::Right, marks[1]);
        for (auto [fighter, opponent] : {std::pair(&Local(), &Remote()), std::pair(&Remote(), &Local())}) {
            fighter->SetTarget(opponent);
            fighter->LookAt(opponent);
            fighter->SetTargetToLookAlways(opponent);
            fighter->animationDriver->PlayAnimation(AnimationState::Idle_Battle);
            fighter->movement->SetEnabled(false);
        }

        InGameRoundData record(1);
        record.MyFighterData = InGameFighterData::Create(Local());
        record.OtherFighterData = InGameFighterData::Create(Remote());
        InGameManager::Instance()->InGameData->AddRoundData(std::move(record));

        Service().m_myActiveCharacter = &Local();
        Service().m_otherActiveCharacter = &Remote();
        Service().m_myActiveCharacterPosition = marks[LocalSide()];
        Service().m_otherActiveCharacterPosition = marks[1 - LocalSide()];
        m_wall->SetTarget(Local().transform, Remote().transform);
    }

    void CreateCamera()
    {
        auto* camera = dynamic_cast<InGameCameraVS*>(CameraManager::Instance()->CreateCamera("Camera_InGame_VS_2"));
        if (!camera)
            throw std::runtime_error("the content has no versus camera");
        camera->m_centerWall = m_wall;
        camera->SetTarget(&Local());
        camera->SetOtherTarget(&Remote());
        camera->MoveToTarget();
    }

    void StartRound()
    {
        InGameManager* battle = InGameManager::Instance();
        Service().Reset();
        battle->ActiveCharacterPreloadEffect();
        battle->AllActorLock(true);

        // A duel shows its intro here. Meanwhile the wall and the camera start.
        Tick();
        m_wall->LocalLateUpdate();

        Left().movement->SetEnabled(true);
        Right().movement->SetEnabled(true);
        battle->AllActorLock(false);
        battle->StartGameTime();
        Service().SetEnableSync(true);
        SyncSimulation::GameStateSync::Instance()->StartRecord(&Local(), &Remote(), m_wall);
    }

    void WriteInputs(const FrameInputs& inputs, int32_t frame, bool isGuess = false)
    {
        m_isScripted = true;
        const PadInput& mine = m_setUp.isLocalLeft ? inputs.left : inputs.right;
        const PadInput& other = m_setUp.isLocalLeft ? inputs.right : inputs.left;
        Service().MyInputs().Set({{mine.stick, 0}, mine.action, frame});
        Service().OtherInputs().Set({{other.stick, 0}, other.action, frame, isGuess});
    }

    bool Advance()
    {
        const int32_t next = Frame() + 1;
        if (next <= m_latestFrame)
            Service().updater->SimulationSync(next);
        else
            Tick();
        m_latestFrame = std::max(m_latestFrame, Frame());
        return Frame() == next;
    }

    static constexpr const char* WallPath = "Prefabs/Wall/MovingWall";
    static inline ScriptedFight* s_building = nullptr;

    FightSetUp m_setUp;
    Subscription m_logging;

    // The left side and the right side.
    std::array<Ref<Team>, 2> m_teams;

    Ref<MovingWallCenterPosition> m_wall;
    bool m_isScripted = false;

    // The furthest frame that has been simulated.
    int32_t m_latestFrame = 0;
};
