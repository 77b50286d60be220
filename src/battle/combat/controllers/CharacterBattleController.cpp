#include "battle/combat/controllers/CharacterBattleController.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/traits/Traits.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/core.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/text/Global.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/IGameRuleData.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/base/Assert.h"

#include <ranges>

const CharacterBattleController::SkillGauge CharacterBattleController::SkillGauge::Null;

namespace {
constexpr int32_t PowerGaugeCellCount = 5;

// What the special skills cost in max mode.
struct MaxModeCosts {
    float finish = 0;
    float ultimate = 0;
    float escape = 0;

    static MaxModeCosts FromSettings()
    {
        std::vector<float> values;
        for (const auto part : std::views::split(
                 TableData::GameInfoModeTable::GetString(GameInfoModeType::MaxModeUseRagePointValue), ','))
            Ombrine::Global::TryParseFloat(std::string_view(part.begin(), part.end()), values.emplace_back());
        return values.size() >= 3 ? MaxModeCosts{values[0], values[1], values[2]} : MaxModeCosts{};
    }

    Fixed64 Of(const Skill& skill) const
    {
        switch (skill.activeSkillType()) {
        case ActiveSkillType::Finish: return finish;
        case ActiveSkillType::Ultimate: return ultimate;
        case ActiveSkillType::EscapeSkill: return escape;
        default: return skill.RagePointUseValueTableData();
        }
    }
};

// A fighter without a card reads as a row of zeros.
const CharacterProto& FighterRowOf(const Character* fighter)
{
    static const CharacterProto none;
    const CharacterData::Character* card = fighter ? fighter->CharacterData() : nullptr;
    return card && card->CharacterTableData ? *card->CharacterTableData : none;
}

bool HasRoundEndBeenSent()
{
    return NetCodeManager::GetService()->m_sendRoundEnd;
}
} // namespace

void CharacterBattleController::Initialize(Actor* owner)
{
    Battle::Initialize(owner);
    if (m_character) {
        m_countPowerGauge = PowerGaugeCellCount;
        m_maxPowerGauge =
            Fixed64(TableData::GameInfoModeTable::GetFloat(GameInfoModeType::Stat_Max_PG, 5000)) * PowerGaugeCellCount;
    }
    m_state.lastRollTime = 0;
    m_state.lastGuardFrame = 0;
    SetGuardPointMaxIncValue(0, 0);
}

void CharacterBattleController::InitTimer(BaseEntity* entity)
{
    Battle::InitTimer(entity);
    m_timerList.Add(TimerType::GuardPointRecovery);
}

void CharacterBattleController::InitializeSkills()
{
    ASSERT(m_owner, "call Initialize before the skills are set up");
    const MaxModeCosts maxModeCosts = MaxModeCosts::FromSettings();
    const CharacterData::Character* card = m_character ? m_character->CharacterData() : nullptr;
    const int32_t year = card ? card->YearIndex() : -1;
    const SkillDataLookup common = [&](std::string_view key) {
        return TableData::SkillTable::FindByStringWithYear(key, year);
    };
    const SkillDataLookup own = [&](std::string_view key) {
        return m_character ? m_character->GetSkillData(key, year) : nullptr;
    };

    m_skillGauges.clear();
    for (Skill* skill : m_skills) {
        const AnimationState state = skill->state();
        if (state == AnimationState::MaxModeSkill && !InGameManager::Instance()->RuleData()->UseSkillMaxMode())
            continue;
        const bool isCommon = UsesCommonSkillTable(state) || state == AnimationState::CatchFailSkill;
        InitializeSkill(skill, isCommon ? common : own, state);
        InitializeSkillButtons({.state = skill->m_animationState});
        if (skill->skillData())
            skill->SetMaxModeRasePointUseValue(maxModeCosts.Of(*skill));
    }
    OptimizeSkills();

    // A restore passes the skills' records through this list, and must not allocate.
    m_state.skillBaseMemento.reserve(m_skills.size());
}

void CharacterBattleController::InitializeSkill(Skill* skill, const SkillDataLookup& lookUp, AnimationState state)
{
    BindSkill(skill, lookUp, state);
    const Ref<CharacterBattleController> self = this;
    skill->usingRagePoint = [self](Fixed64 cost) { self->AddRagePoint(-cost); };
    skill->checkRagePoint = [self](Fixed64 cost) { return self->CurrentRagePoint() >= cost; };

    const auto initializeFollowUp = [&](Skill* followUp) {
        if (followUp && !followUp->IsInitialized())
            InitializeSkill(followUp, lookUp, skill->state());
    };
    initializeFollowUp(skill->m_linkedSkill);
    initializeFollowUp(skill->m_derivedSkill01);
    if (skill->m_isCharging)
        for (const Skill::ChargingSkillInfo& step : skill->m_chargingSkills)
            initializeFollowUp(step.m_skill);
}

void CharacterBattleController::InitializeSkillButtons(SkillGauge gauge)
{
    using enum AnimationState;
    const auto isAmong = [state = gauge.state](AnimationState first, AnimationState last) {
        return state >= first && state <= last;
    };
    const auto changeBy = [this](int32_t change) {
        return [this, change] { m_exSkillGauge = std::max(m_exSkillGauge + change, 0); };
    };

    if (isAmong(Skill01, Skill04) || isAmong(Skill05, Skill09))
        gauge.updater = changeBy(12);
    else if (gauge.state == Skill10)
        gauge.updater = changeBy(-20);
    else if (isAmong(FinishSkill01, FinishSkill02) || isAmong(FinishSkill03, FinishSkill10))
        gauge.updater = changeBy(-50);
    else if (gauge.state == UltimateSkill || isAmong(UltimateSkill01, UltimateSkill09))
        gauge.updater = [this] { m_exSkillGauge = 0; };
    m_skillGauges.push_back(std::move(gauge));
}

bool CharacterBattleController::isEndOfCooltimeRoll() const
{
    return FloatCompare::GreaterThan(GetEmergencyRollTime(), m_owner->EmergencyRollCooltime);
}

Fixed64 CharacterBattleController::RagePointMax() const
{
    return FighterRowOf(m_character).maxRP;
}

Fixed64 CharacterBattleController::RagePointIncValue() const
{
    return FighterRowOf(m_character).fighterIncreaseRP;
}

Fixed64 CharacterBattleController::RagePointGuardIncValue() const
{
    return FighterRowOf(m_character).fighterIncreaseGuardRP;
}

Fixed64 CharacterBattleController::RagePointNormalize() const
{
    return DivideOr(CurrentRagePoint(), RagePointMax(), 0);
}

void CharacterBattleController::UpdateRagePoint(Fixed64 value)
{
    if (!m_owner || HasRoundEndBeenSent())
        return;
    const Fixed64 before = m_state.ragePoint;
    const Fixed64 after = Fixed64::Clamp(value, 0, RagePointMax());
    m_state.ragePoint = after;

    const int64_t fighter = m_owner->entityID();
    if (InGameManager::Instance()->playStarted) {
        if (after < before)
            NetCodeDebugger_BalanceQALog::UseRpValue(fighter, float(before - after));
        else if (after > before)
            NetCodeDebugger_BalanceQALog::AddRpValue(fighter, float(after - before));
    }
    ShowRagePoint();
}

void CharacterBattleController::ShowRagePoint()
{
    m_shownRagePoint = m_state.ragePoint;
    for (auto* trait : m_owner->traits().WithInterface<INotifyUISkillGauge>())
        trait->SetSkillGauge(m_owner->entityID(), m_state.ragePoint);
}

void CharacterBattleController::AddRagePoint(Fixed64 delta)
{
    UpdateRagePoint(CurrentRagePoint() + delta);
}

void CharacterBattleController::SetRagePointRatio(float ratio)
{
    UpdateRagePoint(CurrentRagePoint() * ratio);
}

void CharacterBattleController::ResetRagePoint()
{
    UpdateRagePoint(0);
}

Fixed64 CharacterBattleController::GuardPointMaxTableData() const
{
    return FighterRowOf(m_character).baseGP;
}

Fixed64 CharacterBattleController::GuardPointMax() const
{
    const Fixed64 base = GuardPointMaxTableData();
    return base + GuardPointMaxIncValue + base * GuardPointMaxIncRatio;
}

Fixed64 CharacterBattleController::GuardPointRecoveryValue() const
{
    return FighterRowOf(m_character).recoveryGP;
}

Fixed64 CharacterBattleController::GuardPointRecoveryDelay() const
{
    return FighterRowOf(m_character).recoveryTimeGP;
}

Fixed64 CharacterBattleController::GuardPointRecoveryStartDelay() const
{
    return FighterRowOf(m_character).delayGP;
}

float CharacterBattleController::GuardPointNormalize() const
{
    return UseGuardPoint() ? float(CurrentGuardPoint()) / float(GuardPointMax()) : 0;
}

bool CharacterBattleController::UseGuardPoint() const
{
    return GuardPointMax() > 0;
}

bool CharacterBattleController::IsGuardPointMax() const
{
    return CurrentGuardPoint() >= GuardPointMax();
}

void CharacterBattleController::UpdateGuardPoint(Fixed64 value)
{
    if (!m_owner || !UseGuardPoint() || HasRoundEndBeenSent())
        return;
    m_state.guardPoint = Fixed64::Clamp(value, 0, GuardPointMax());
    ShowGuardPoint();
    if (CurrentGuardPoint() <= 0)
        StartGuardCrashDamaged({});
}

void CharacterBattleController::ShowGuardPoint()
{
    m_shownGuardPoint = m_state.guardPoint;
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIUpdateGuardPoint,
                                               TelegramArgs(m_owner->entityID(), GuardPointNormalize()));
}

void CharacterBattleController::CorrectShownPoints()
{
    if (!m_owner)
        return;
    if (m_shownRagePoint != m_state.ragePoint)
        ShowRagePoint();
    if (m_shownGuardPoint != m_state.guardPoint)
        ShowGuardPoint();
}

void CharacterBattleController::ResetGuardPoint()
{
    UpdateGuardPoint(GuardPointMax());
}

void CharacterBattleController::SetGuardPointMaxIncValue(Fixed64 value, Fixed64 ratio)
{
    GuardPointMaxIncValue = GuardPointMaxTableData() * value;
    GuardPointMaxIncRatio = ratio;
    ResetGuardPoint();
}

void CharacterBattleController::StartGuardPointRecovery(Fixed64 delay)
{
    if (delay > 0 && GuardPointRecoveryValue() > 0)
        m_timerList.Start(TimerType::GuardPointRecovery, float(delay));
}

void CharacterBattleController::OnTimerEnd(TimerType type)
{
    if (type == TimerType::GuardPointRecovery)
        EndGuardPointRecovery();
    else
        Battle::OnTimerEnd(type);
}

void CharacterBattleController::EndGuardPointRecovery()
{
    if (Timer* timer = GuardPointRecoveryTimer())
        timer->Stop();
    if (!m_character)
        return;
    UpdateGuardPoint(CurrentGuardPoint() + GuardPointRecoveryValue());
    if (!m_character->IsGuard() && !IsGuardPointMax())
        StartGuardPointRecovery(GuardPointRecoveryDelay());
}

void CharacterBattleController::SyncBattleControllerValue(int32_t rage, int32_t guard)
{
    m_state.ragePoint = rage;
    m_state.guardPoint = guard;
}

void CharacterBattleController::CreateMemento(BattleMemento& memento)
{
    // The record keeps its list of skills from save to save, so that saving allocates nothing.
    std::vector<SkillBaseInfoMemento> skills = std::move(memento.skillBaseMemento);
    skills.resize(m_skills.size());
    for (size_t i = 0; i < skills.size(); ++i)
        m_skills[i]->SetBaseMementoInfo(skills[i]);

    memento = m_state;
    memento.skillBaseMemento = std::move(skills);
    m_timerList.Save(memento.timers);
}

void CharacterBattleController::SetMemento(const BattleMemento& memento)
{
    m_state.currentSKill = memento.currentSKill;
    const size_t skillCount = std::min(m_skills.size(), memento.skillBaseMemento.size());
    for (size_t i = 0; i < skillCount; ++i)
        m_skills[i]->DeSerializeBaseInfoPre(memento.skillBaseMemento[i].isCasting);
    for (size_t i = 0; i < skillCount; ++i)
        m_skills[i]->DeSerializeBaseInfo(memento.skillBaseMemento[i]);

    m_state = memento;
    m_state.skillBaseMemento.clear();
    m_timerList.Restore(memento.timers);
}

void CharacterBattleController::SetMementoPost(const BattleMemento& memento)
{
    m_state.reservedSkill = memento.reservedSkill;
    m_state.reservedActionState = memento.reservedActionState;
    m_state.reservedActionDir = memento.reservedActionDir;
}

void CharacterBattleController::ReturnRingBuffer()
{
    for (Skill* skill : m_skills)
        if (skill)
            skill->ReturnRingBuffer();
}
