// The set-up of a skill: its chain, its time source, and the normalised times of its windows.
#include "battle/combat/skills/Skill.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/CinemaSkillAnimation.h"
#include "battle/combat/skills/FrameToTime.h"
#include "battle/combat/skills/SkillAbility.h"
#include "battle/combat/skills/SkillAnimation.h"
#include "battle/combat/skills/SkillPath.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "battle/skillfx/projectile/SkillEffectProjectile.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/time/Time.h"
#include "core/time/ToolsWaits.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/animation/AnimationClip.h"
#include "engine/base/Log.h"

REGISTER(Skill);

namespace {
// The stamp of a skill that has never ended, so that its first cast continues no combo.
constexpr float NeverEnded = -1e6f;

Fixed64 CountDownCoolTime(Fixed64 remaining)
{
    return std::max(float(remaining - Time::deltaTime()), 0.0f);
}

// Returns the first of the effects that no other one comes before, or null.
template <class Effect>
Effect* FirstByStartFrame(const std::vector<Ref<Effect>>& effects, bool (*comesBefore)(float, float))
{
    Effect* first = nullptr;
    for (Effect* effect : effects)
        if (!first || comesBefore(effect->m_fStartFrame, first->m_fStartFrame))
            first = effect;
    return first;
}

float WindowEndTime(float endFrame, float totalFrame)
{
    return FloatCompare::LessOrEqualTo(endFrame, 0) ? 1 : FrameToTime(endFrame, totalFrame);
}
} // namespace

void Skill::Action::Initialize(float totalFrame)
{
    m_startTime = FrameToTime(m_startFrame, totalFrame);
    m_endTime = FrameToTime(m_endFrame, totalFrame);
    m_linkedStartTime = FrameToTime(m_linkedStartFrame, totalFrame);
    m_preInputStartTime = FrameToTime(m_preInputStartFrame, totalFrame);
    m_preInputEndTime = FrameToTime(m_preInputEndFrame, totalFrame);
}

Skill::Skill() : pastSkillTime(CountDownCoolTime)
{
    m_state.lastEndedTime = NeverEnded;
}

Skill::~Skill() = default;

void Skill::OnCreated()
{
    if (m_tableIndexStringHash == 0 && !m_tableIndexString.empty())
        m_tableIndexStringHash = Hash(m_tableIndexString);
}

void Skill::Initialize(IActorAnimation* animation, EndOfSkillCallback endOfSkill, HitCallback onHit,
                       const ISkillData* data, AnimationState rootState)
{
    m_rootAnimationState = rootState;
    m_isPetSkill = dynamic_cast<Pet*>(Owner());
    AdoptFollowUps();
    InitializeAnimation(animation, std::move(endOfSkill));
    if (!m_isInitialized)
        CreateAddons();

    // The effects take some of their settings from the table's row.
    InitializeData(data);
    InitializeAddons(std::move(onHit));
    InitializeValues();
    InitializeActions();
    SetLoopInfo(m_loopType, m_loopValue);
    InitializeChargingSkillType();
    ApplyMaxModeStateCancelFrameInFirstImpact();
    ReportBadData();

    m_isInitialized = true;
    m_skillSoundHashList.clear();
    m_skillSoundHashList.reserve(32);
    SkillDamageIncV = 0;
    SkillDamageIncR = 0;
}

void Skill::AdoptFollowUps()
{
    // A charging skill has no follow-ups but its steps.
    if (HasChargingSteps()) {
        for (const ChargingSkillInfo& step : m_chargingSkills)
            Adopt(step.m_skill);
        m_linkedSkill = nullptr;
        m_awakenLinkedSkill = nullptr;
        m_derivedSkill01 = nullptr;
    }
    Adopt(m_linkedSkill);
    Adopt(m_derivedSkill01);
    if (m_derivedSkill01)
        m_derivedSkill01->m_animationState = AnimationState::DerivedSkill;
}

// A link back to an earlier skill makes no parent, so every chain keeps a root.
void Skill::Adopt(Skill* followUp)
{
    if (!followUp)
        return;
    for (const Skill* ancestor = this; ancestor; ancestor = ancestor->m_parentSkill)
        if (ancestor == followUp)
            return Log::Warning("The chain of skill {} leads back to {}", object->name, followUp->object->name);
    followUp->m_parentSkill = this;
}

void Skill::InitializeAnimation(IActorAnimation* animation, EndOfSkillCallback endOfSkill)
{
    AnimationClip* clip = m_animationClip;
    if (!clip && animation)
        clip = animation->GetAnimationClip(m_animationState);

    if (!clip || FloatCompare::GreaterOrEqualTo(m_animationTime, 0))
        m_skillAnimation = std::make_unique<CinemaSkillAnimation>(m_animationTime);
    else
        m_skillAnimation = std::make_unique<SkillAnimation>(animation, m_playSkillAnimationState, clip);

    m_skillAnimation->endOfSkillCallBack.Add(std::move(endOfSkill));
    m_skillAnimation->endOfSkillCallBack.Add(
        [this](AnimationState ended, bool isLinked) { EndOfSkill(ended, isLinked); });
    m_animationDriver = dynamic_cast<ActorAnimationDriver*>(animation);
}

void Skill::InitializeValues()
{
    const float total = SkillAnimationTotalFrame();
    const auto impacts = object->FindAllBelow<SkillImpactInfo>(Which::All);
    if (SkillImpactInfo* latest = FirstByStartFrame(impacts, FloatCompare::GreaterThan)) {
        m_state.DelayAfterAttack = 1 - FrameToTime(latest->m_fStartFrame, total);
        latest->m_lastSkillImpactInfo = true;
    }
    m_state.firstSkillImpact = FirstByStartFrame(impacts, FloatCompare::LessThan);
    FirstSkillProjectile =
        FirstByStartFrame(object->FindAllBelow<SkillEffectProjectile>(Which::All), FloatCompare::LessThan);

    if (FloatCompare::LessOrEqualTo(m_extraAnimFrame, 0))
        m_extraAnimFrame = total;
    if (FloatCompare::LessOrEqualTo(m_guardCancelFrame, 0))
        m_guardCancelFrame = m_extraAnimFrame;
    m_state.extraAnimationTime = FrameToTime(m_extraAnimFrame, total);
    m_guardCancelAnimationTime = FrameToTime(m_guardCancelFrame, total);

    m_damageCancelStartNormalize = FrameToTime(m_damageCancelStartFrame, total);
    m_damageCancelEndNormalize = WindowEndTime(m_damageCancelEndFrame, total);
    m_ignoreDominantSkillCancelStartNormalize = FrameToTime(m_ignoreDominantSkillCancelStartFrame, total);
    m_ignoreDominantSkillCancelEndNormalize = WindowEndTime(m_ignoreDominantSkillCancelEndFrame, total);

    m_isCombo = object->name.find("Combo") != std::string::npos;
    m_state.cancelFrame = 0;
}

void Skill::InitializeActions()
{
    for (Action& action : m_skillActions)
        action.Initialize(SkillAnimationTotalFrame());
}

void Skill::InitializeData(const ISkillData* data)
{
    const auto* fighter = dynamic_cast<Character*>(Owner());
    const CharacterData::Character* card = fighter ? fighter->CharacterData() : nullptr;
    m_data = data;
    if (!m_data && card && m_animationState == AnimationState::LinkedAttack)
        m_data = TableData::SkillTable::FindByStringWithYear(m_tableIndexString, card->YearIndex());
    if (!m_data)
        return;

    SkillCooltimeReset();

    // Outside a battle scene CalcSkillDamage adds the linked skills, which deal their damage themselves.
    m_state.skillDamageRatio = SkillDataExts::GetSkillDamage(*m_data);
    if (card && card->SkillSet())
        SkillSetInfo = card->SkillSet()->Item(tableIndex());

    RasePointCheckUseValue = RasePointUseValue();
    if (state() != AnimationState::MaxModeSkill || !fighter || !fighter->BattleController())
        return;
    const float share = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::MaxModeCheckUseRagePoint, 0.2f);
    const Fixed64 least = fighter->BattleController()->RagePointMax() * share;
    if (FloatCompare::GreaterThan(float(least), float(RasePointCheckUseValue)))
        RasePointCheckUseValue = least;
}

void Skill::SetLoopInfo(SkillLoopType type, float value)
{
    m_loopType = type;
    m_state.loopValue = value;
    CalculateLoopInfo();
}

void Skill::CalculateLoopInfo()
{
    if (m_loopType == SkillLoopType::None) {
        m_state.totalLoopCount = -1;
    } else if (m_loopType == SkillLoopType::Count) {
        m_state.totalLoopCount = std::max(FloatConvert::FloorToInt(m_state.loopValue), 0);
    } else if (m_loopType == SkillLoopType::Time) {
        const float length = m_skillAnimation ? m_skillAnimation->Length() : 0;
        m_state.totalLoopCount = length > 0 ? std::max(FloatConvert::FloorToInt(m_state.loopValue / length), 0) : 0;
    }
}

void Skill::InitializeChargingSkillType()
{
    if (!IsRootChargingSkill())
        return;
    SkillPath path;
    AssignChargingTypes(nullptr, path);
}

void Skill::AssignChargingTypes(const Skill* parent, SkillPath& path)
{
    using enum ids::ChargingSkillType;
    if (!path.Enter(this))
        return;

    if (!parent)
        ChargingSkillType = Start;
    else if (HasChargingSteps())
        ChargingSkillType = parent->ChargingSkillType == Start ? Loop1 : Loop2;
    else
        ChargingSkillType = parent->ChargingSkillType == Loop2 ? End2 : End1;

    if (HasChargingSteps()) {
        for (const ChargingSkillInfo& step : m_chargingSkills)
            if (step.m_skill)
                step.m_skill->AssignChargingTypes(this, path);
    } else if (m_linkedSkill) {
        m_linkedSkill->AssignChargingTypes(this, path);
    }
    path.Leave();
}

// In max mode a skill can be cancelled shortly after its first hit.
void Skill::ApplyMaxModeStateCancelFrameInFirstImpact()
{
    const Skill* root = RootSkill();
    if (root->IsCombo() || root->IsFinishSkill() || root->IsUltimateSkill())
        return;
    const int32_t impactFrame = FloatConvert::RoundToInt(FirstImpactFrame());
    if (impactFrame < 0)
        return;

    const float preInputFrame =
        float(impactFrame) + TableData::GameInfoModeTable::GetInt(GameInfoModeType::MaxModeFirstImpactCancelDelay);
    int32_t recoveryFrames = 0;
    if (!m_skillActions.empty())
        recoveryFrames =
            FloatConvert::RoundToInt(std::max(0.0f, m_extraAnimFrame - m_skillActions.front().m_preInputStartFrame));

    const float total = SkillAnimationTotalFrame();
    m_maxModePreInputTime = FrameToTime(preInputFrame, total);
    m_maxModeExtraAnimationTime = FrameToTime(preInputFrame + recoveryFrames, total);
    m_maxModeGuardCancelTime = m_maxModeExtraAnimationTime;
}

void Skill::ReportBadData() const
{
    if (m_isInitialized)
        return;
    if (m_skillAnimation->Length() <= 0)
        Log::Warning("Skill {} has no length, and ends as soon as it is cast", object->name);
    else if (m_skillActions.empty() && IsClipDriven())
        Log::Warning("Skill {} has a clip but no action to play it", object->name);
}

void Skill::Release()
{
    m_isReleased = true;
    m_animationClip = nullptr;
    m_linkedSkill = nullptr;
    m_derivedSkill01 = nullptr;
    m_awakenLinkedSkill = nullptr;
    m_chargingSkills.clear();
    for (Transform* node : object->FindAllBelow<Transform>(Which::All))
        node->object->SetActive(false);
    m_skillActions.clear();
    m_addons.clear();
    ReleaseEffects();

    m_state.isCasting = false;
    m_state.SkillTargetPosition = nullptr;
    m_state.projectileV2IDList.clear();
    checkRagePoint = nullptr;
    usingRagePoint = nullptr;
    pastSkillTime = nullptr;
    hitCallback = nullptr;
    m_owner = nullptr;

    if (m_skillAnimation)
        m_skillAnimation->Release();
    m_skillAnimation.reset();
    m_animationDriver = nullptr;
    m_skillSoundHashList.clear();
    if (m_skillAbility)
        m_skillAbility->Release();
    m_skillAbility.reset();
}

void Skill::CreateAbility()
{
    if (!m_skillAbility)
        m_skillAbility = std::make_unique<SkillAbility>();
    m_skillAbility->Initialize(this);
}

void Skill::ApplyAbility()
{
    if (m_skillAbility)
        m_skillAbility->Apply();
}

const Actor* Skill::Owner() const
{
    if (!m_owner)
        m_owner = object->FindAbove<Actor>();
    return m_owner;
}

const Skill* Skill::RootSkill() const
{
    auto* root = const_cast<Skill*>(this);
    while (root->m_parentSkill)
        root = root->m_parentSkill;
    return root;
}

AnimationState Skill::state() const
{
    return m_animationState == AnimationState::LinkedAttack ? m_rootAnimationState : m_animationState;
}

bool Skill::IsClipDriven() const
{
    return dynamic_cast<const SkillAnimation*>(m_skillAnimation.get());
}

// The clip that gives the timeline its frames: the skill's own, or else the fighter's that plays in its place.
const AnimationClip* Skill::TimelineClip() const
{
    if (m_animationClip)
        return m_animationClip;
    const auto* source = dynamic_cast<const SkillAnimation*>(m_skillAnimation.get());
    return source ? source->clip() : nullptr;
}

float Skill::SkillAnimationTime() const
{
    const AnimationClip* clip = TimelineClip();
    return clip ? clip->length : std::max(m_animationTime, 0.0f);
}

float Skill::SkillAnimationTotalFrame() const
{
    return SkillAnimationTime() * SkillAnimationFrameRate();
}

float Skill::SkillAnimationFrameRate() const
{
    const AnimationClip* clip = TimelineClip();
    return clip ? clip->frameRate : Ombrine::Tools::FrameRate;
}

float Skill::ImpactTotalRatio() const
{
    return FloatCompare::GreaterThan(m_ImpactTotalRatioFactor, 0) ? m_ImpactTotalRatioFactor : m_impactTotalRatio;
}

float Skill::FirstImpactFrame() const
{
    if (m_state.firstSkillImpact)
        return m_state.firstSkillImpact->m_fStartFrame;
    return FirstSkillProjectile ? FirstSkillProjectile->m_fStartFrame : -1;
}

void Skill::SetSkillTargetPosition(::SetTargetPosition* effect)
{
    m_state.SkillTargetPosition = effect;
}

bool Skill::ExistImpactOrProjectile() const
{
    return FloatCompare::GreaterOrEqualTo(FirstImpactFrame(), 0);
}

bool Skill::IsRootChargingSkill() const
{
    return !m_parentSkill && (HasChargingSteps() || (m_linkedSkill && m_linkedSkill->HasChargingSteps()));
}

bool Skill::IsLeafChargingSkill() const
{
    return m_parentSkill && RootSkill()->IsRootChargingSkill();
}

bool Skill::IsChargingLoop() const
{
    return ChargingSkillType == ids::ChargingSkillType::Loop1 || ChargingSkillType == ids::ChargingSkillType::Loop2;
}

// --- Nothing calls these yet ---

void Skill::StageBalanceTableValue(int32_t monsterType, int32_t skillOrder)
{
    m_monsterType = monsterType;
    m_skillOrder = skillOrder;
}

SkillDirectorType Skill::SkillDirectorType() const
{
    return m_animationClip ? ids::SkillDirectorType::NORMAL : ids::SkillDirectorType::CINEMA;
}

float Skill::FirstImpactTime() const
{
    if (!m_state.firstSkillImpact && !FirstSkillProjectile)
        return -1;
    return FrameToTime(FirstImpactFrame(), SkillAnimationFrameRate());
}

bool Skill::IsChargingSkill() const
{
    return ChargingSkillType != ids::ChargingSkillType::None;
}

bool Skill::IsDerivedSkill() const
{
    return m_parentSkill && state() == AnimationState::DerivedSkill;
}
