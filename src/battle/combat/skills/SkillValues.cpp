// The numbers, the kind and the cool time of a skill.
#include "app/scenes/ContentGuideBase.h"
#include "app/scenes/SceneManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/ISkillFrameUpdater.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/skills/SkillPath.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/traits/Traits.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "data/model/fighters/BattleStats.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/fighters/SkillProto.h"

namespace {
// The skill preview puts its fighters a little closer together than the table row says.
constexpr float SkillRangeFactor = 0.9f;

bool IsFinishState(AnimationState state)
{
    using enum AnimationState;
    return state == FinishSkill01 || state == FinishSkill02 || (state >= FinishSkill03 && state <= FinishSkill10);
}

bool IsUltimateState(AnimationState state)
{
    using enum AnimationState;
    return state == UltimateSkill || (state >= UltimateSkill01 && state <= UltimateSkill09);
}
} // namespace

Fixed64 Skill::DamageRatio() const
{
    const Fixed64 base = m_state.skillDamageRatio;
    return base + SkillDamageIncV + base * SkillDamageIncR;
}

void Skill::AddDamageValue(Fixed64 value, Fixed64 ratio)
{
    SkillPath path;
    AddDamageAlong(value, ratio, path);
}

void Skill::AddDamageAlong(Fixed64 value, Fixed64 ratio, SkillPath& path)
{
    if (!path.Enter(this))
        return;
    if (!m_isCombo && !m_isCharging && (m_linkedSkill || m_derivedSkill01)) {
        value *= 0.5f;
        ratio *= 0.5f;
    }
    SkillDamageIncV += value;
    SkillDamageIncR += ratio;

    for (Skill* followUp : {m_linkedSkill.Get(), m_awakenLinkedSkill.Get(), m_derivedSkill01.Get()})
        if (followUp)
            followUp->AddDamageAlong(value, ratio, path);
    for (const ChargingSkillInfo& step : m_chargingSkills)
        if (m_isCharging && step.m_skill)
            step.m_skill->AddDamageAlong(value, ratio, path);
    path.Leave();
}

Fixed64 Skill::RagePointUseValueTableData() const
{
    return m_data ? m_data->RasePointUseValue() : 0;
}

Fixed64 Skill::RasePointUseValue() const
{
    const Fixed64 base = IsOwnerInMaxMode() ? MaxModeRasePointUseValue : RagePointUseValueTableData();
    return base + UseRagePointValue - base * UseRagePointRatio;
}

void Skill::SetUseRagePointValue(Fixed64 value, Fixed64 ratio)
{
    UseRagePointValue = RasePointCheckUseValue * value;
    UseRagePointRatio = ratio;
}

Fixed64 Skill::RagePointIncValue() const
{
    return m_data ? m_data->RasePointIncValue() : 0;
}

Fixed64 Skill::RagePointGuardIncValue() const
{
    return m_data ? m_data->RasePointGuardIncValue() : 0;
}

Fixed64 Skill::RagePointAttackerIncValue() const
{
    return m_data ? m_data->RasePointAttackerIncValue() : 0;
}

Fixed64 Skill::RagePointGuardAttackerIncValue() const
{
    return m_data ? m_data->RasePointGuardAttackerIncValue() : 0;
}

Fixed64 Skill::GuardPointDecValue() const
{
    const Fixed64 value = m_data ? m_data->GuardPointDecValue() : 0;
    if (!IsOwnerInMaxMode())
        return value;
    return value * TableData::GameInfoModeTable::GetFloat(GameInfoModeType::MaxModeDecGuardGaugeValue, 1);
}

// Unlike the cost itself, the amount that is asked for takes the reduction off the extra cost too.
bool Skill::CheckUseGauge() const
{
    using enum ActiveSkillType;
    const ActiveSkillType type = activeSkillType();
    const bool hasMaxModeCost = IsOwnerInMaxMode() && (type == Finish || type == Ultimate || type == EscapeSkill);
    const Fixed64 cost = (hasMaxModeCost ? MaxModeRasePointUseValue : RasePointCheckUseValue) + UseRagePointValue;
    return checkRagePoint && checkRagePoint(cost - cost * UseRagePointRatio);
}

bool Skill::CheckCastingCondition() const
{
    const int32_t percent = SkillSetInfo.castingHpCondition;
    if (percent == 0 || !Owner())
        return true;

    // Dividing last keeps the limit exact. A rounded hundredth would miss it at a large maximum.
    return Owner()->currentHp() <= Owner()->MaxHp() * percent / 100;
}

int32_t Skill::ActiveSkillPriority() const
{
    return m_data ? m_data->activeSkillPriority : 0;
}

float Skill::maxRange() const
{
    return (m_data ? m_data->maxRange : m_skillRangeMax) * SkillRangeFactor;
}

int32_t Skill::tableIndex() const
{
    return m_data ? m_data->skillIndex : 0;
}

std::string Skill::SkillName() const
{
    return m_data ? m_data->NameData() : std::string();
}

ActiveSkillType Skill::activeSkillType() const
{
    return m_data ? m_data->activeSkillType : ActiveSkillType::None;
}

SkillKindType Skill::SkillKindType() const
{
    return m_data ? ids::SkillKindType(m_data->activeSkillKind) : ids::SkillKindType::None;
}

AchievementInGameAction Skill::AchievementActionType() const
{
    switch (activeSkillType()) {
    case ActiveSkillType::Normal: return AchievementInGameAction::Skill;
    case ActiveSkillType::Finish: return AchievementInGameAction::FinishSkill;
    case ActiveSkillType::Ultimate: return AchievementInGameAction::UltimateSkill;
    case ActiveSkillType::EscapeSkill: return AchievementInGameAction::EscapeSkill;
    case ActiveSkillType::MaxModeSkill: return AchievementInGameAction::MaxModeSkill;
    default: return AchievementInGameAction::None;
    }
}

bool Skill::IsNormalSkill() const
{
    return activeSkillType() == ActiveSkillType::Normal || activeSkillType() == ActiveSkillType::Derived;
}

bool Skill::IsFinishSkill() const
{
    return IsFinishState(state());
}

bool Skill::IsUltimateSkill() const
{
    return IsUltimateState(state()) || activeSkillType() == ActiveSkillType::Ultimate;
}

bool Skill::IsSpecialSkill() const
{
    return !m_isPetSkill && (IsFinishSkill() || IsUltimateSkill() || activeSkillType() == ActiveSkillType::Finish);
}

bool Skill::IsFinishOrUlitimateStart() const
{
    return IsFinishState(m_animationState) || IsUltimateState(m_animationState);
}

bool Skill::IsEscapeSkill() const
{
    return m_data && !m_data->EnableEnforceTypeList().empty();
}

bool Skill::IsIgnoreCCSkill() const
{
    return m_data && !m_data->EnableCCTypeList().empty();
}

Fixed64 Skill::SkillCoolTime() const
{
    const BattleStats* stats = IsNormalSkill() && Owner() ? Owner()->Stats() : nullptr;
    const Fixed64 factor = stats ? stats->Item(BattleStat::SkillCooltimeDecrease) : Fixed64::One;
    return std::max(float(m_state.coolTime * factor), 0.0f);
}

bool Skill::IsEndOfCoolTime() const
{
    return m_state.remainCoolTime <= 0;
}

void Skill::SetRemainCooltime(Fixed64 value)
{
    m_state.remainCoolTime = value;
    if (Actor* owner = Owner())
        for (auto* trait : owner->traits().WithInterface<INotifyUISkillCooltime>())
            trait->SetCooltime(owner->entityID(), state());
}

void Skill::InitCooltime()
{
    SetRemainCooltime(0);
}

void Skill::ResetCooltime()
{
    if (m_state.coolTime > 0)
        SetRemainCooltime(SkillCoolTime());
}

// A chain shares one cool time, which a charging step may lengthen.
void Skill::LinkSkillCooltime()
{
    Battle* battle = Owner() ? Owner()->battle.Get() : nullptr;
    Skill* base = battle ? battle->GetLinkedBaseSkill(this) : nullptr;
    if (!base)
        return ResetCooltime();
    if (IsLeafChargingSkill() && base->remainCoolTime() < SkillCoolTime())
        base->SetRemainCooltime(SkillCoolTime());
    SetRemainCooltime(base->remainCoolTime());
}

void Skill::SkillCooltimeReset()
{
    if (m_data)
        m_state.coolTime = SkillDataExts::GetCoolTime(*m_data);
}

// --- Nothing calls these yet ---

float Skill::minRange() const
{
    return m_data ? m_data->minRange * SkillRangeFactor : 0;
}

float Skill::rightRange() const
{
    return m_data ? m_data->skillRangeZ : 0.5f;
}

std::string Skill::SkillIndexString() const
{
    return m_data ? m_data->skillIndexString : std::string();
}

bool Skill::IsIgnoreStuck() const
{
    return m_data && m_data->ignoreStuck != 0;
}

bool Skill::IsShowSkillNameText() const
{
    using enum AnimationState;
    if (m_showSkillName)
        return true;
    if (m_animationState == LinkedAttack && !RootSkill()->m_derivedSkill01)
        return false;
    if (m_animationState == Float_Bounce || m_animationState == Combo || m_animationState == CatchFailSkill)
        return false;
    const ContentGuideBase* guide = SceneManager::CurrentContentGuide();
    return !IsFinishSkill() && !IsUltimateSkill() && (!guide || guide->IsShowSkillNameText());
}

float Skill::remainTime() const
{
    const float end = m_isLoop ? TotalLoopCount() : 1;
    return m_skillAnimation ? (end - m_skillAnimation->CurrentTime()) * SkillAnimationTime() : 0;
}
