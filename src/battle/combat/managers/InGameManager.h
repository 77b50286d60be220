#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/Part.h"
#include "core/ids/tables.h"
#include "core/patterns/ComponentSingleton.h"
#include "engine/base/Event.h"
#include "engine/math/Math.h"

#include <memory>

// The registry and clock of a battle: its actors and teams, its rules, and the flags that combat reads. Initialize sets
// it up for each battle, and ClearAll empties it. Getters for teams, fighters and views may return null.
class InGameManager : public ComponentSingleton<InGameManager> {
public:
    using Actors = std::vector<Ref<Actor>>;
    using Teams = std::vector<Ref<Team>>;

    // For whoever only shows the battle.
    static const InGameManager* View() { return Instance(); }

    InGameManager();
    ~InGameManager() override;

    void Initialize();
    void ClearAll();

    // Steps the time scaler and the scheduled callbacks, once per simulated frame.
    void LocalUpdate();

    void OnCreated() override;

    // Counts the rendered frames.
    void OnFrame() override;

    void OnApplicationPause(bool isPaused);

    // Never returns null: without rules the default ones are made.
    IGameRuleData* RuleData() { return WithoutConst(std::as_const(*this).RuleData()); }

    const IGameRuleData* RuleData() const;

    void SetRuleData(std::shared_ptr<IGameRuleData> rules) { m_ruleData = std::move(rules); }

    static void SetModeType(ids::ModeType type) { ModeType = type; }

    SimulationCallBackManager* SimulationCallback() const { return m_simulationCallback.get(); }

    // The round's clock, in seconds.

    // Takes the length from the rules.
    void SetGameTime();

    void SetGameTime(float total) { m_totalGameTime = total; }

    void StartGameTime();

    void PauseGameTime() { IsPauseGameTime = true; }

    void ResumeGameTime() { IsPauseGameTime = false; }

    void StopGameTime();
    float DuelGetRemainGameTime() const;
    float GetPlayTime(bool /*onlyTotal*/) const;

    bool gameEnd() const { return m_isGameEnded; }

    // True also clears playStarted and UsedPassiveBuff.
    void SetGameEnd(bool isEnded);

    // Scales time for `duration` real seconds, but only for half of that while a round runs: see TimeScaler.
    static Routine SetSlow(float scale, float duration);

    // Waits until both fighters have finished their skills.
    Routine PVPWaitSkillEnd();

    // Actors.

    void AddActivatedActor(Actor* actor);

    // A living actor whose mesh is hidden stays listed.
    void RemoveActivatedActor(Actor* actor);

    bool ContainActivatedActor(const Actor* actor) const;
    void SortActivatedActor();
    void RemoveNull();

    void ClearAllActors() { m_listActivatedActor.clear(); }

    const Actors& ActivatedActorIter() const { return m_listActivatedActor; }

    // These drop the entries that are gone first. The filtered forms allocate.
    const Actors& GetListOfActivatedActor();
    Actors GetListOfActivatedActor(int32_t layerMask);
    Actors GetListOfActivatedActor(const std::type_info& exactClass);
    Actors GetListOfActivatedActor(int64_t groupID);

    // Returns the actor who holds `catchTarget` in a grab, or null.
    static Actor* FindCatchTarget(const Actor* catchTarget);

    // Moves the actors' colliders into place, unless a hit test has done so since the last ExpireColliders.
    void RefreshCollider();

    // Lets the next hit test move the colliders again.
    void ExpireColliders() { m_initActorCollider = false; }

    // Teams. The control team is the local player's.

    void AddTeam(Team* team, bool bCurrentTeam);
    void ClearAllTeam();
    void ClearAllTeamIndex();

    Team* currentControlTeam() { return WithoutConst(std::as_const(*this).currentControlTeam()); }

    const Team* currentControlTeam() const;

    Team* currentOtherTeam() { return WithoutConst(std::as_const(*this).currentOtherTeam()); }

    const Team* currentOtherTeam() const;

    // Without a control team this is the first running fighter.
    Character* currentControlCharacter() { return WithoutConst(std::as_const(*this).currentControlCharacter()); }

    const Character* currentControlCharacter() const;

    Character* currentOtherCharacter() { return WithoutConst(std::as_const(*this).currentOtherCharacter()); }

    const Character* currentOtherCharacter() const;

    // Acting on everybody.

    void AllActorLock(bool bLock);
    void ShowAICharacterFollow(bool bShow, Actor* target = nullptr);
    void HideOtherActorShadows();
    void OtherActorVisible(Actor* owner, bool visible);
    void HideEscapeRollCoolTime();
    void CharacterInitCooltime();
    void InitCooltime(Character* character);
    void ResetStats();
    void ResetJoystick();

    // Assets and views.

    void InitializeShaderList();

    void ClearShaderList() { m_shaderList.clear(); }

    // Returns a new copy of the listed shader's material, or null.
    Ref<Material> GetMaterial(std::string_view name) const;

    // Returns the list's own material, or null. It is shared, so don't change it.
    Material* FindMaterial(std::string_view name) const;

    void ActiveCharacterPreloadEffect();
    void LoadInGameEffect();
    void LoadMyTeamSkillIcon();
    void LoadMyTeamThumbnail_Small();
    void LoadSpineAll();
    void SetDirectionalLight();
    void CreateEffectOnPosition(std::string_view path, Vec3 position, Actor* target);

    void RestoreResoulution() {}

    UIView_DuelInterface* DuelInterface() const;

    // Nothing calls these yet.

    void OnGameOut(SceneType scene);
    void ProcessGameOut();
    Actors GetListOfActorOfAnotherTeam(int64_t groupID);

    Character* GetActivatedCharacterByID(int64_t entityID)
    {
        return WithoutConst(std::as_const(*this).GetActivatedCharacterByID(entityID));
    }

    const Character* GetActivatedCharacterByID(int64_t entityID) const;

    Actor* GetActivatedActorByID(int64_t entityID)
    {
        return WithoutConst(std::as_const(*this).GetActivatedActorByID(entityID));
    }

    const Actor* GetActivatedActorByID(int64_t entityID) const;

    Actor* GetActivatedCharacterByIdentifier(int32_t hash)
    {
        return WithoutConst(std::as_const(*this).GetActivatedCharacterByIdentifier(hash));
    }

    const Actor* GetActivatedCharacterByIdentifier(int32_t hash) const;

    void RemoveTeam(Team* team);
    void RemoveTeamCharacter(Character* character);
    void ClearCurrentTeam();
    Teams GetMyTeams() const;
    Teams GetOtherTeams() const;

    Team* GetBossTeam() { return WithoutConst(std::as_const(*this).GetBossTeam()); }

    const Team* GetBossTeam() const;

    void AllActorShow(bool bShow);
    UIView_Controller* controllerView() const;
    UIView_ProgressiveInterface* ProgressiveInterface() const;
    UIPopup_FinaleEffect* finaleEffectPopup() const;

    const Teams& TeamIter() const { return m_cAllTeamList; }

    // A snapshot keeps these two: a special skill has paused the round's clock, and a finish or ultimate is running.
    bool IsPauseGameTime = false;
    bool isUltimateSkill = false;

    // Set when a round's clock starts, and cleared by StopGameTime once the round's result has been noted.
    bool gameStart = false;

    // Set when the clock of the first round starts. Stays set between rounds and after the battle, until the next
    // Initialize.
    bool gameInProgress = false;

    // Set together with gameStart, and cleared earlier: when a practice or a replay decides the round, or when the
    // match has ended.
    bool playStarted = false;

    // The game doesn't read these two.
    bool UsedPassiveBuff = false;
    bool FinaleEffectInProgress = false;

    // A hit of an ultimate starts the victim's count of received moves over.
    bool ResetHitReduceCountUltimateSkill = false;

    // The mode of the current battle, which picks the column of the mode settings.
    static inline ids::ModeType ModeType = ids::ModeType::None;

    int32_t ControlTeamIndex = 0;
    int32_t OtherTeamIndex = 0;
    int32_t nScore = 0; // nothing sets this yet
    int32_t m_reConnectCount = 0;

    // The frames that were rendered in the last full second.
    int32_t averageFrame = 0;

    // Is raised once, when the round's clock starts. Anyone may listen.
    mutable Event<> InitTime;

    std::shared_ptr<::InGameData> InGameData;
    Ref<Light> DirectionalLight;

    // The veil registers itself.
    mutable Ref<::MapTextureCanvas> MapTextureCanvas;

    // The paths of the effects to load before a battle.
    std::vector<std::string> InGameEffects;

    Ref<SceneObject> m_objFinaleEffect; // the game doesn't read this
    Vec3 m_finaleEffectPos{0, 1, -1};   // the game doesn't read this
    bool m_ignoreTimeScaler = false;
    FIELDS_OF(InGameManager, Component, m_objFinaleEffect, m_finaleEffectPos, m_ignoreTimeScaler)

private:
    void NoteLayersOf(const Actor& actor);
    void RestoreLayers();

    Actors m_listActivatedActor;
    Teams m_cAllTeamList;
    mutable std::shared_ptr<IGameRuleData> m_ruleData;
    std::unique_ptr<SimulationCallBackManager> m_simulationCallback;

    // What OtherActorVisible has hidden, with the layers to return to.
    std::vector<std::pair<Ref<SceneObject>, int32_t>> m_hiddenLayers;

    // Shader names with their materials.
    std::vector<std::pair<std::string, Ref<Material>>> m_shaderList;

    float m_totalGameTime = 0;
    int32_t frameCount = 0;
    float accumTimeForFrame = 0;
    bool m_initActorCollider = false;
    bool m_isGameEnded = true;

    // All actors are locked. The game doesn't read this.
    bool m_bPause = false;

    mutable Ref<UIView_DuelInterface> m_duelInterfaceView;
    mutable Ref<UIView_Controller> m_controllerView;
    mutable Ref<UIView_ProgressiveInterface> m_progressiveInterface;
};
