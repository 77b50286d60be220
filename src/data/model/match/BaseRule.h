#pragma once
#include "data/model/match/IGameRuleData.h"
#include "data/tables/Fwd.h"

// The rule that holds when no match has installed its own. Rules read the tables anew at every call, and the mode
// settings are those of the battle's current mode.
class BaseRule : public IGameRuleData {
public:
    BaseRule() = default;

    const std::string& ModeName() const override { return m_modeName; }

    bool IsChangeFighterAtNextRound() const override { return m_isChangeFighterAtNextRound; }

    int32_t GameEndWinCount() const override { return 3; }

    bool HasExtraRound() const override { return false; }

    Fixed64 ExtraRoundHpRatio() const override { return 0; }

    bool IsNextRoundGuardPointReset() const override { return false; }

    bool IsNextRoundSkillCoolTimeReset() const override { return true; }

    bool IsNextRoundRollCoolTimeReset() const override { return true; }

    int32_t PlayTime() const override;
    bool UseSkillMaxMode() const override;
    float NextRoundRagePointRatio() const override;
    Fixed64 NextRoundChargeHpRatio() const override;

    // Nothing calls these yet.
    void SetModeName(std::string name) { m_modeName = std::move(name); }

    void SetIsChangeFighterAtNextRound(bool isChange) { m_isChangeFighterAtNextRound = isChange; }

    // Without effect: NextRoundRagePointRatio decides.
    virtual bool IsNextRoundRagePointReset() const { return false; }

protected:
    // Takes the name and the change of fighters from a mode row, unless that is null.
    explicit BaseRule(const ModeProto* modeTable);

private:
    std::string m_modeName;
    bool m_isChangeFighterAtNextRound = false;
};

// The rule of one player against another.
class SingleMatchRule : public BaseRule {
public:
    explicit SingleMatchRule(const ModeProto* modeTable) : BaseRule(modeTable) {}

    int32_t GameEndWinCount() const override { return 2; }

    int32_t PlayTime() const override;
    Fixed64 ExtraRoundHpRatio() const override;
};

// The rule of three players against three.
class TeamMatchRule : public BaseRule {
public:
    explicit TeamMatchRule(const ModeProto* modeTable) : BaseRule(modeTable) {}

    int32_t PlayTime() const override;
    Fixed64 ExtraRoundHpRatio() const override;
    bool IsNextRoundGuardPointReset() const override;
    bool IsNextRoundSkillCoolTimeReset() const override;
    bool IsNextRoundRollCoolTimeReset() const override;
};
