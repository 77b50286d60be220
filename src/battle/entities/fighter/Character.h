#pragma once
#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"
#include "core/patterns/StateMachine.h"

// A playable fighter: an actor with a card, an owner, a team and a state machine. Call SetUserInfo and SetCharacterData
// before Initialize.
class Character : public Actor {
public:
    Character();
    ~Character() override;

    // Set-up, frame step and teardown.

    void SetUserInfo(std::shared_ptr<DBData::User> cTargetUserInfo) { UserInfo = std::move(cTargetUserInfo); }

    void SetCharacterData(std::shared_ptr<::CharacterData::Character> charData);

    // `uid` is the card's index.
    void Initialize(int32_t uid) override;

    void Initialize(EntityID id);
    void InitializeOptionValues();
    void InitializeMastery(AccountTierGrade applyGrade);
    void ApplyMasteryStat();
    void ApplyMasteryProperty();
    void ApplyJewelStat();

    // Computes the stats anew from card, jewels and mastery.
    void RefreshingProperty();

    void ResetStats() override;
    void RefreshNodeEffect();
    void SetTeam(::Team* team);

    // Hands the animator over to the simulation, which steps it from then on.
    void InitializeInputKeySync();

    void LocalUpdate() override;
    bool HandleMessage(const Telegram& msg) override;
    void Release(bool excludeMesh) override;
    void OnDestroyed() override;

    // Rollback.

    void CreateMemento(CharacterMemento& memento);
    void SetMemento(const CharacterMemento& remember);

    // Brings back the body that the fighter wore, and what the effects of their animations show. Call this for both
    // fighters before the rest of a restore: an effect may write to either of them.
    void RestoreLooks(const CharacterMemento& remember);
    void ReturnRingBuffer();

    // What the card says. A fighter without a card gives neutral values.

    ::CharacterData::Character* CharacterData() const override { return m_characterData.get(); }

    GameData::BattleData* BattleData() const override;
    BattleStats* Stats() const override;
    Fixed64 MaxHp() const override;
    float RunSpeed() const override;
    float WalkSpeed() const override;
    std::string ActorName() const override;
    std::string IndexString() const override;
    std::string BGM() const override;
    std::string TeamBGM() const override;
    std::string ThumbnailMiddle() const;
    std::string ThumbnailBig() const;
    std::string_view GetHitSoundGroupType() const override;
    int32_t Index() const override;
    int32_t CharacterCardIndex() const;
    int32_t Level() const;
    int32_t Grade() const;
    ids::CharacterType CharacterType() const override;
    ids::CharacterSize CharacterSize() const;
    bool EnableReaction() const override;
    bool EnablePush() const override;
    bool EnableKnockBackDead() const override;

    bool ReactionProjectileEnable() const override { return m_reactionProjectileEnable; }

    float DownKeepTime() const override;
    float GuardTime() const override;
    int32_t GuardProbability() const override;
    int32_t RollProbability() const override;
    int32_t RollPG() const;
    AccountTierGrade MasteryApplyGrade() const;

    using Actor::CheckAttribute;
    bool CheckAttribute(std::string_view attribute) const override;

    ModelPreset* GetModelPreset() override;

    SceneObject* GetOriginModelPreset() const override { return m_modelPreset; }

    // Is null until the initializer has added it.
    CharacterBattleController* BattleController() { return WithoutConst(std::as_const(*this).BattleController()); }

    const CharacterBattleController* BattleController() const;

    // Facing and motion.

    using Actor::SetDirection;

    // Left shows the mirrored mesh.
    void SetDirection(Movement_Direction dir) override;

    // With a look-always target this is the way towards it, which may differ from currentDir.
    Movement_Direction GetDirection() const override;

    bool IsHorizontalDirection() const override { return true; }

    void LookAt(BaseEntity* target) override;
    void LookAt(Vec3 dir) override;
    void Run() override;
    void StopRun() override;
    void SetPositionY(float y);
    bool Bounce(Vec3 velocity) override;
    void ChangeAnimationCameraSpeed(float speed) override;

    // Plays a motion before or after a round, such as the intro, and returns its length in seconds. With `introOnly`,
    // only its skill effects of the types Sound and Effect take part.
    float CharacterMotion(AnimationState state, bool introOnly);

    // State tests.

    bool IsGameWaitState() const override;
    bool IsGalleryState() const override;
    bool IsTagOut() const;
    bool IsTagIn() const;
    bool IsTagState() const override;
    bool IsGuard() const override;
    bool IsAlive() const override;
    bool IsDefense() const override;
    bool IsDamaged() const override;
    bool IsRoll() const override;
    bool IsDodge() const override;
    bool IsBackStep() const override;
    bool IsMoving() const override;
    bool IsBackMoving() const override;
    bool IsIdle() const override;
    bool IsDown() const override;
    bool IsAttacking() const override;

    bool CheckMaxMode() const { return HasCondition(ActorConditions::MaxMode); }

    // Damage and death.

    // Does nothing once the round's end has been sent.
    void SetCurrentHP(Fixed64 value) override;

    void OnDamage(Actor* attacker, SkillImpactInfo* impactInfo, Fixed64 damage, bool isCritical, bool isGuard) override;
    void OnDeadCheck(Actor* attacker, Skill* skill) override;

    // Does nothing in a predicted frame.
    void OnDead() override;

    void Revival();
    void StopGuardPointRecoveryTimer();

    // Takes over the server's hit, rage and guard points at the end of a round. Null changes nothing.
    void SyncBattleData(const TAV::C2S::Protocol::User_Check_Data* data);

    static Fixed64 CalculateGuardPenetrate(Actor* attacker);
    static Fixed64 CalculateGuardDefenceRate(Actor* attacker, Actor* target);
    void CalculateGuardDamage(Actor* attacker, Actor* target, Fixed64& damage) override;

    // Skills, combos and rolls.

    bool Attack(AnimationState state, bool isLinked) override;

    // Is null for the steps of a chain, such as Combo, and for a state that isn't a skill button's.
    Skill* GetRootSkill(AnimationState state) { return WithoutConst(std::as_const(*this).GetRootSkill(state)); }

    const Skill* GetRootSkill(AnimationState state) const;

    int32_t GetSkillIndex(SkillSlotType slotType) const;

    // `yearIndex` may be -1. Returns null without a card or a matching row.
    const ISkillData* GetSkillData(std::string_view indexStringOnly, int32_t yearIndex) const;

    bool DoSkillOrCombo(const Telegram& msg);
    void CheckCastingEscapeSkill(AnimationState state);
    void CastingEscapeSkill(EscapeSkillType type);
    bool IsAbleIgnoreCC(Skill* skill) const;
    void CheckInputControllerAtStun();
    void CheckInputControllerAtDamaged();
    bool CheckDamagedSkillCancel() const;
    void EnterStunOrHold();
    void EnterDodge(Movement_Direction dir);
    void ProcessCombo();
    void ResetCombo();
    void ResetComboCountTimer();

    // Pushes the opponent along when a skill's movement would run into them.
    void MoveAColliderActor(Vec3 distance);

    // `totalFrame` is the length of the roll's animation.
    void InitializeRollData(float totalFrame);

    void SetRollActionData();

    // Nothing calls these yet.

    std::shared_ptr<::CharacterData::TeamDeck> TeamDeck() const;

    // Tells whether the card lies in its deck's first slot.
    bool IsLeader() const;

    void InitializeJewel(std::shared_ptr<JewelIngameData> data);
    std::string Speach() const;
    std::string ThumbnailSmall() const;
    void DieEffect();
    bool UICheckCanUseSkill(SkillSlotType slotType) const;

    Fixed64 HealHp() const { return m_healHp; }

    Fixed64 HelperSkillValue() const { return m_characterHelperAttack; }

    std::shared_ptr<::CharacterData::Character> m_characterData;
    std::shared_ptr<DBData::User> UserInfo;
    std::shared_ptr<ControllerOptionData> m_controllerOptionData;
    std::shared_ptr<FighterMasteryIngameData> m_masteryIngameData;
    std::shared_ptr<JewelIngameData> m_jewelIngameData;

    // The fighter's record for the results, or null.
    std::shared_ptr<InGameFighterData> InGameData;

    Part<::Team> Team;
    Part<CharacterAnimationController> AnimationController;
    std::unique_ptr<StateMachine<Character>> FSM;

    // The fighter's input comes from the netcode's lists. Nothing reads this yet.
    bool IsInputKeySyncCharacter = false;

    Ref<SceneObject> m_modelPreset;
    FIELDS_OF(Character, Actor, m_modelPreset)

protected:
    void OnTimerEnd(TimerType type) override;

private:
    // Returns an empty row for a fighter without a card.
    const CharacterProto& TableRow() const;

    void InitializeLook(int32_t presetIndex);

    // Takes the roll's movement from its animation effect, once, and tells whether there is one.
    bool FindRollSkillMove();

    void SaveBody(CharacterMemento& memento) const;
    void RestoreBody(const CharacterMemento& remember);
    void RestoreColliders(const CharacterMemento& remember);

    mutable Ref<const CharacterBattleController> m_battleController;
    Fixed64 m_healHp;
    Fixed64 m_characterHelperAttack;
};
