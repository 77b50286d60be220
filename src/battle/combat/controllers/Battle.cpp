// The battle component's skills: setting them up, finding them and casting them.
#include "battle/combat/controllers/Battle.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/skillfx/linked/SkillEffectInputKeyLinkedSkill.h"
#include "core/ids/core.h"
#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/time/SyncClock.h"
#include "data/model/fighters/BattleStats.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/InGameFighterData.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"
#include "engine/base/Assert.h"

template <class Matches>
static const Skill* FindSkillIn(const std::vector<Part<Skill>>& skills, Matches matches)
{
    for (const Skill* skill : skills)
        if (skill && matches(*skill))
            return skill;
    return nullptr;
}

void Battle::Initialize(Actor* owner)
{
    m_owner = owner;
    m_character = dynamic_cast<Character*>(owner);
    if (m_character) {
        SetSkillGrade(m_character);
        if (CharacterBattleController* controller = m_character->BattleController())
            controller->ResetGuardPoint();
    }
    LoseDuelMode = false;
    WinDuelMode = false;
    ClearReservedData();
    m_projectileList.reserve(64);
}

void Battle::InitTimer(BaseEntity*)
{
    m_timerList.Add(TimerType::GuardCrash);
    m_timerList.Add(TimerType::SuperArmorCrash);
    m_timerList.Add(TimerType::Guard);
}

void Battle::Release()
{
    ReleaseEffectObject();
    m_owner = nullptr;
    m_state.currentSKill = nullptr;
    m_state.attackStartSkill = nullptr;
    m_state.keepComboAttack = nullptr;
    for (Skill* skill : m_skills)
        if (skill)
            skill->Release();
    m_skills.clear();
    m_projectileList.clear();
}

void Battle::ReleaseEffectObject()
{
    for (Ref<SceneObject>* effect :
         {&m_guardCrashEffectGo, &m_emergencyRollEffectGo, &m_disableGuardEffectGo, &m_disableSuperArmorEffectGo})
        ObjectPoolManager::ReturnSceneObject(std::exchange(*effect, nullptr));
}

void Battle::SetSkillGrade(Character* character)
{
    const int32_t grade = character ? character->Grade() : 0;
    SkillSetGrade = grade == 6 ? SkillGrade::Skills_A : grade == 5 ? SkillGrade::Skills_B : SkillGrade::Skills_C;
    RefreshSkills();
}

void Battle::RefreshSkills()
{
    SceneObject* skillSet = m_owner ? m_owner->object.Get() : object;
    for (Transform* node : object->FindAllBelow<Transform>())
        if (node->object->name == NameOf(SkillSetGrade))
            skillSet = node->object;
    const auto skills = skillSet->FindAllBelow<Skill>();
    m_skills.assign(skills.begin(), skills.end());
}

bool Battle::UsesCommonSkillTable(AnimationState state)
{
    using enum AnimationState;
    constexpr AnimationState common[] = {
        Float_Bounce, Combo, Tag_In, Counter, StrikerSkill, SupportSkill_Active, SupportSkill_Buff, HoldSkill,
    };
    return std::ranges::count(common, state);
}

void Battle::BindSkill(Skill* skill, const SkillDataLookup& lookUp, AnimationState rootState)
{
    ASSERT(!skill->isCasting(), "a skill can't be set up while it is being cast");
    const Ref<Battle> self = this;
    const auto onEnd = [self](AnimationState state, bool isLinked) { self->EndOfSkill(state, isLinked); };
    const auto onHit = [self](Actor* target, Skill* used, SkillImpactInfo* impact) {
        if (self)
            self->OnHit(target, used, impact);
    };
    skill->Initialize(m_owner->animationDriver, onEnd, onHit, lookUp(skill->m_tableIndexString), rootState);
}

void Battle::OptimizeSkills()
{
    const auto isExcluded = [](const Skill* skill) { return !skill || !skill->IsInitialized(); };
    std::vector<Ref<Skill>> excluded;
    for (Skill* skill : m_skills)
        if (isExcluded(skill))
            excluded.push_back(skill);

    // The objects go at the end of the frame, and take the skills below them along.
    for (const Skill* skill : excluded) {
        if (!skill)
            continue;
        const std::vector<Ref<Skill>> below = skill->object->FindAllBelow<Skill>(Which::All);
        std::erase_if(m_skills, [&](const Skill* each) { return std::ranges::count(below, each, &Ref<Skill>::Get); });
        Destroy(skill->object);
    }
    std::erase_if(m_skills, isExcluded);
}

void Battle::ApplyAbility()
{
    for (Skill* skill : m_skills)
        skill->CreateAbility();
}

void Battle::InitSkillCoolTime()
{
    for (Skill* skill : m_skills)
        if (skill->IsInitialized())
            skill->InitCooltime();
}

Fixed64 Battle::AttackSpeed() const
{
    const BattleStats* stats = m_owner ? m_owner->Stats() : nullptr;
    if (!stats)
        return 1;
    return Fixed64::One + stats->Item(BattleStat::AttackSpeedR) + stats->Item(BattleStat::AttackSpeedV);
}

const Skill* Battle::GetSkill(AnimationState state) const
{
    return FindSkillIn(m_skills, [&](const Skill& skill) { return skill.m_animationState == state; });
}

const Skill* Battle::GetSkill(std::string_view skillIndexString) const
{
    return FindSkillIn(m_skills, [&](const Skill& skill) { return skill.m_tableIndexString == skillIndexString; });
}

const Skill* Battle::GetSkill(int32_t skillIndex) const
{
    return FindSkillIn(m_skills, [&](const Skill& skill) { return skill.tableIndex() == skillIndex; });
}

const Skill* Battle::GetSkillByTableIndex(std::string_view skillIndexString) const
{
    return GetSkill(skillIndexString);
}

const Skill* Battle::GetComboSkill() const
{
    return FindSkillIn(m_skills, [](const Skill& skill) { return skill.IsCombo() && skill.RootSkill() == &skill; });
}

// An empty slot has the index 0, which must not find the skills that have no table row.
const Skill* Battle::GetSkillBySlotType(SkillSlotType slot) const
{
    const CharacterData::Character* card = m_owner ? m_owner->CharacterData() : nullptr;
    const int32_t skillIndex = card ? card->GetSkillIndex(slot) : 0;
    return skillIndex != 0 ? GetSkill(skillIndex) : nullptr;
}

const Skill* Battle::GetChargingSkill(const Skill* rootSkill, ChargingSkillType type) const
{
    if (!rootSkill || !rootSkill->IsRootChargingSkill())
        return nullptr;
    return FindSkillIn(m_skills, [&](const Skill& skill) {
        return skill.RootSkill() == rootSkill && skill.ChargingSkillType == type;
    });
}

const Skill* Battle::GetLinkedBaseSkill(const Skill* linkedSkill) const
{
    if (!linkedSkill || linkedSkill->activeSkillType() != ActiveSkillType::Linked)
        return nullptr;
    const Skill* base = FindSkillIn(m_skills, [&](const Skill& skill) {
        return (skill.m_linkedSkill && skill.m_linkedSkill->m_tableIndexString == linkedSkill->m_tableIndexString) ||
               (skill.m_awakenLinkedSkill && skill.m_awakenLinkedSkill->tableIndex() == linkedSkill->tableIndex());
    });
    return !base && linkedSkill->IsLeafChargingSkill() ? linkedSkill->RootSkill() : base;
}

static bool IsReadyToCast(const Skill* skill)
{
    return skill && skill->IsInitialized() && skill->CheckCastingCondition();
}

void Battle::CastingSkill(Skill* skill, bool isLinked)
{
    if (!IsReadyToCast(skill))
        return;
    CheckKeepComboAttack(skill);
    InnerCasting(skill, isLinked);
}

bool Battle::CastingSkill(AnimationState state, bool isLinked)
{
    CastingSkill(GetSkill(state), isLinked);
    return currentSkill();
}

void Battle::InnerCasting(Skill* skill, bool isLinked)
{
    m_state.reservedSkill = AnimationState::MAX;
    if (!IsReadyToCast(skill) || CheckPVPIgnoreCastingState(skill))
        return;
    if (skill->IsUltimateSkill() && !dynamic_cast<Pet*>(owner()) && InGameManager::Instance()->isUltimateSkill)
        return;

    if (!isLinked || !skill->HasNextBlow())
        ForgetComboTaps();
    skill->Casting(isLinked);
    if (skill->usingRagePoint)
        skill->usingRagePoint(skill->RasePointUseValue());

    const ActiveSkillType type = skill->activeSkillType();
    m_state.currentSKill = skill;
    m_state.isCastingNewSkill = type != ActiveSkillType::Linked;

    // Other skills are counted when they hit.
    if (type == ActiveSkillType::EscapeSkill || type == ActiveSkillType::MaxModeSkill)
        SetInGameData(skill);
}

// In a round, no finish or ultimate starts while another one holds the clock.
bool Battle::CheckPVPIgnoreCastingState(Skill* skill) const
{
    if (!skill || !SyncClock::current->m_enableSync || dynamic_cast<const Pet*>(owner()))
        return false;
    return InGameManager::Instance()->IsPauseGameTime &&
           (skill->IsFinishSkill() || skill->IsUltimateSkill() || skill->activeSkillType() == ActiveSkillType::Finish);
}

void Battle::EndOfSkill(AnimationState, bool)
{
    m_state.currentSKill = nullptr;
    if (m_owner && m_owner->movement)
        m_owner->movement->ActiveCollider(true);
}

void Battle::CancelCurrentSkill()
{
    if (Skill* skill = currentSkill())
        skill->CancelSkill(false, false);
}

void Battle::CheckCancelSkillInFloatBounce()
{
    if (currentSkill() && currentSkill()->state() == AnimationState::Float_Bounce)
        CancelCurrentSkill();
}

void Battle::CheckCastingInputKeyLinkedSkill(AnimationState state)
{
    const Skill* skill = currentSkill();
    if (state != AnimationState::DerivedSkill || !skill || !skill->m_derivedSkill01 || !skill->InputKeyLinkedSkill)
        return;
    SkillEffectInputKeyLinkedSkill* window = skill->InputKeyLinkedSkill;
    if (window->IsInWindow(skill->NormalizedTime()))
        window->SetFlag(true);
}

void Battle::WatchAttackButton(bool isHeld)
{
    const bool wasHeld = std::exchange(m_state.isAttackHeld, isHeld);
    if (isHeld && !wasHeld && currentSkill() && currentSkill()->HasNextBlow())
        ++m_state.comboTaps;
}

void Battle::SetInGameData(Skill* skill)
{
    if (m_character && m_character->InGameData)
        m_character->InGameData->AddSkillData(skill);
}

// Within the window after a step, the combo button casts the next step. After the window or the last step, the combo
// starts over.
void Battle::CheckKeepComboAttack(Skill*& skill)
{
    if (!skill || !m_owner || !m_owner->ComboLinkedKeepTimer())
        return;
    if (!skill->m_isCombo) {
        if (IsKeepingComboAttack())
            ResetKeepComboAttack();
        return;
    }
    if (IsKeepingComboAttack() || skill->activeSkillType() != ActiveSkillType::Combo) {
        if (!m_state.keepComboAttack)
            return ResetKeepComboAttack();
        skill = m_state.keepComboAttack;
    }
    SetKeepComboAttack(skill);
}

void Battle::SetCurrentSkill(Skill* skill)
{
    m_state.currentSKill = skill;
}

void Battle::SetAttackStartSkill(Skill* skill)
{
    m_state.attackStartSkill = skill;
}

bool Battle::IsKeepingComboAttack() const
{
    const Timer* timer = m_owner ? m_owner->ComboLinkedKeepTimer() : nullptr;
    return m_state.keepComboAttack && timer && timer->IsStarted();
}

void Battle::SetKeepComboAttack(Skill* skill)
{
    m_state.keepComboAttack = skill->m_linkedSkill.Get();
    m_owner->StartTimer(TimerType::ComboLinkedKeep, skill->m_marginTime);
}

void Battle::ResetKeepComboAttack()
{
    m_state.keepComboAttack = nullptr;
    if (Timer* timer = m_owner ? m_owner->ComboLinkedKeepTimer() : nullptr)
        timer->Stop();
}

static auto FindProjectileLike(std::vector<Ref<Projectile>>& projectiles, const Projectile& wanted)
{
    return std::ranges::find_if(projectiles,
                                [&](const Projectile* listed) { return listed && listed->ID() == wanted.ID(); });
}

void Battle::AddProjectile(Projectile* projectile)
{
    if (projectile && FindProjectileLike(m_projectileList, *projectile) == m_projectileList.end())
        m_projectileList.push_back(projectile);
}

void Battle::RemoveProjectile(Projectile* projectile)
{
    if (!projectile)
        return;
    if (const auto found = FindProjectileLike(m_projectileList, *projectile); found != m_projectileList.end())
        m_projectileList.erase(found);
}

// --- Nothing calls these yet ---

void Battle::UpdateAttachEffectPosition()
{
    if (!m_owner || !m_owner->HeadNode)
        return;
    for (SceneObject* effect : {m_disableGuardEffectGo, m_disableSuperArmorEffectGo})
        if (effect)
            effect->transform->SetPosition(m_owner->HeadNode->Position());
}

void Battle::SkillUseIngameTime(bool enable)
{
    for (Skill* skill : m_skills)
        if (skill->IsFinishSkill() || skill->IsUltimateSkill())
            skill->SetUseIngameTime(enable);
}

const Skill* Battle::GetSkillByTableIndexHash(int32_t hash) const
{
    return FindSkillIn(m_skills, [&](const Skill& skill) { return skill.m_tableIndexStringHash == hash; });
}

void Battle::ResetGuardTime(float additiveTime)
{
    m_state.GuardTime = m_owner->GuardTime() + additiveTime;
    m_timerList.Start(TimerType::Guard, m_state.GuardTime);
}

void Battle::EnqueuePatternSkill(Skill* skill)
{
    if (skill)
        m_patternSkills.push_back(skill);
}

Skill* Battle::DequeuePatternSkill()
{
    if (m_patternSkills.empty())
        return nullptr;
    Skill* skill = m_patternSkills.front();
    m_patternSkills.pop_front();
    return skill;
}
