#pragma once
#include "battle/combat/controllers/Battle.h"

// A fighter's battle component. It adds the rage points that special skills spend, the guard points that blocking
// wears down, and the snapshot. Neither kind of points changes once the round's end has been sent.
class CharacterBattleController : public Battle {
public:
    // What a skill button would do to the extra gauge. Nothing runs the updaters yet.
    struct SkillGauge {
        AnimationState state = AnimationState::None;
        std::function<void()> updater = [] {};

        // Nothing calls this yet.
        AnimationState getState() const { return state; }

        static const SkillGauge Null;
    };

    void Initialize(Actor* owner) override;

    // Sets up the skills from their table rows and destroys those that the rules exclude. Call it after Initialize.
    void InitializeSkills();

    void InitTimer(BaseEntity* entity) override;

    void Reset() override { m_state.lastGuardFrame = 0; }

    bool isEndOfCooltimeRoll() const override;

    Character* character() { return m_character; }

    const Character* character() const { return m_character; }

    // Rage points.

    Fixed64 CurrentRagePoint() const { return m_state.ragePoint; }

    Fixed64 RagePointMax() const;
    Fixed64 RagePointIncValue() const;
    Fixed64 RagePointGuardIncValue() const;
    Fixed64 RagePointNormalize() const;

    // Clamps the value and tells the HUD.
    void UpdateRagePoint(Fixed64 value);

    void AddRagePoint(Fixed64 delta);
    void SetRagePointRatio(float ratio); // multiplies the present points
    void ResetRagePoint();

    // Guard points. Delays are in seconds.

    Fixed64 CurrentGuardPoint() const { return m_state.guardPoint; }

    Fixed64 GuardPointMaxTableData() const;
    Fixed64 GuardPointMax() const;
    Fixed64 GuardPointRecoveryValue() const;
    Fixed64 GuardPointRecoveryDelay() const;
    Fixed64 GuardPointRecoveryStartDelay() const;
    float GuardPointNormalize() const;
    bool UseGuardPoint() const;
    bool IsGuardPointMax() const;

    // Clamps the value and tells the HUD. At zero the guard breaks.
    void UpdateGuardPoint(Fixed64 value);

    void ResetGuardPoint();

    // Raises the maximum by the sum of both, as a share of the table's value, and refills the points.
    void SetGuardPointMaxIncValue(Fixed64 value, Fixed64 ratio);

    void StartGuardPointRecovery(Fixed64 delay) override;
    void EndGuardPointRecovery();
    void StartGuardCrashDamaged(Vec3 offset) override;

    // Takes over the server's values without clamping them or telling anybody.
    void SyncBattleControllerValue(int32_t rage, int32_t guard);

    // Tells the HUD the points that it shows wrongly, because a rollback has taken their change back.
    void CorrectShownPoints();

    // Rollback.

    void CreateMemento(BattleMemento& memento);
    void SetMemento(const BattleMemento& memento);

    // Restores the reserved input once more, after the fighter and its animation have been restored.
    void SetMementoPost(const BattleMemento& memento);

    void ReturnRingBuffer();

    // Nothing calls this yet.
    Fixed64 MaxPowerGauge() const { return m_maxPowerGauge; }

    Fixed64 m_maxPowerGauge;       // the game doesn't read this
    int32_t m_countPowerGauge = 0; // the game doesn't read this

protected:
    void OnTimerEnd(TimerType type) override;

private:
    void InitializeSkill(Skill* skill, const SkillDataLookup& lookUp, AnimationState state);
    void InitializeSkillButtons(SkillGauge gauge);
    void ShowRagePoint();
    void ShowGuardPoint();

    std::vector<SkillGauge> m_skillGauges;
    int32_t m_exSkillGauge = 0;
    Fixed64 GuardPointMaxIncValue;
    Fixed64 GuardPointMaxIncRatio;

    // What the HUD was told last.
    Fixed64 m_shownRagePoint;
    Fixed64 m_shownGuardPoint;
};
