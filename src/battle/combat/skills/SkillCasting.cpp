// The life of one cast of a skill.
#include "app/messages/MessageDispatcher.h"
#include "app/scenes/ContentGuideBase.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/sound/SoundManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/ISkillFrameUpdater.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/stats/DamagedComboManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/traits/Traits.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "core/text/ToolsIds.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/animation/AnimationClip.h"

void Skill::Casting(bool isLinked)
{
    Actor* owner = Owner();
    if (!owner || isCasting() || !CheckCastingCondition())
        return;

    TotalDamage = 0;
    if (!m_parentSkill)
        BeginRootCast();
    if (IsSpecialSkill())
        BeginSpecialSkill();
    const ActiveSkillType type = activeSkillType();
    if (HasAnimCamera && (type == ActiveSkillType::Finish || type == ActiveSkillType::Ultimate))
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::RemoveDamageText, false);

    Reset();
    if (m_isIgnoreCollision)
        owner->SwitchColliders(false, /*isIgnoreSkilCollider=*/true);
    if (isLinked)
        LinkSkillCooltime();
    else if (m_skillActions.size() <= 1)
        ResetCooltime();
    if (m_hasThrowProjectile)
        owner->LookAtTarget();
    if (m_state.EnablePlayAnimationState)
        PlayAnimation(isLinked);
    PlayEffect();
    ApplyAbility();

    owner->SetInvincible(m_bInvincible);
    owner->ResetSkillCasting();
    SetActionAnimationSpeed(0);
    if (m_offMovement && owner->movement)
        owner->movement->SetEnableMovement(false);
    m_state.isCasting = true;
    m_state.isHited = false;
    m_state.isHitedForLog = false;
}

void Skill::BeginRootCast()
{
    Actor* owner = Owner();
    if (activeSkillType() != ActiveSkillType::None)
        owner->LookAtAlwaysTarget();
    if (m_isPetSkill)
        return;

    Actor* target = owner->Target();
    if (activeSkillType() != ActiveSkillType::None && target && target->DamagedComboManager)
        target->DamagedComboManager->ResetLastSkill();

    if (IsEscapeSkill())
        NetCodeDebugger_BalanceQALog::AddEscapeSkillCount(owner->entityID());
    else if (IsFinishSkill())
        NetCodeDebugger_BalanceQALog::AddFinishSkillCount(owner->entityID());
    else if (IsUltimateSkill())
        NetCodeDebugger_BalanceQALog::AddUltimateSkillCount(owner->entityID());

    if (activeSkillType() == ActiveSkillType::MaxModeSkill)
        FreezeTarget();
}

void Skill::FreezeTarget()
{
    if (Actor* target = Owner()->Target())
        for (auto* trait : target->traits().WithInterface<IOnFreezeState>())
            trait->ApplyFreeze(target);
}

void Skill::ReleaseInputHold()
{
    Actor* target = Owner() && !m_isPetSkill ? Owner()->Target() : nullptr;
    if (!target || !(target->HasCondition(ActorConditions::Freeze) || target->HasCondition(ActorConditions::InputHold)))
        return;
    for (auto* trait : target->traits().WithInterface<IOnFreezeState>())
        trait->ReleaseInputHold(target);
}

static void AnnounceSpecialSkill(const Skill& skill, bool hasEnded)
{
    Telegram telegram(skill.Owner()->entityID(), 0, TelegramMessage::Scene::SpecialSkill, skill.m_tableIndexStringHash);
    telegram.dataBool = hasEnded;
    MessageDispatcher::DispatchMessageToScene(telegram);
    if (skill.HasAnimCamera)
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UI_CharacterFollow_Show, hasEnded);
}

void Skill::BeginSpecialSkill()
{
    if (!m_parentSkill) {
        FreezeTarget();
        if (IsUltimateSkill())
            ProjectileManager::Instance()->SetAllProjectileHold(true);
    }
    InGameManager* game = InGameManager::Instance();
    game->isUltimateSkill = true;
    m_skillSoundHashList.clear();
    const ContentGuideBase* guide = SceneManager::CurrentContentGuide();
    if (m_state.useIngameTime && (!guide || guide->IsSpecialSkillPauseTime()))
        game->PauseGameTime();
    AnnounceSpecialSkill(*this, false);
}

// The opponent and the projectiles stay held for a skill that follows in the chain.
void Skill::EndSpecialSkill(bool endsChain)
{
    InGameManager* game = InGameManager::Instance();
    game->isUltimateSkill = false;
    if (endsChain && IsUltimateSkill())
        ProjectileManager::Instance()->SetAllProjectileHold(false);
    if (m_state.useIngameTime)
        game->ResumeGameTime();
    if (endsChain)
        ReleaseInputHold();
    AnnounceSpecialSkill(*this, true);
}

void Skill::Reset()
{
    const float sinceLastEnd = float(Time::realtimeSinceStartup()) - m_state.lastEndedTime;
    const bool continuesCombo = !m_skillActions.empty() && FloatCompare::LessThan(sinceLastEnd, m_marginTime);
    m_state.currentSkillAction = continuesCombo ? (m_state.lastAction + 1) % int32_t(m_skillActions.size()) : 0;

    m_state.normalizedTime = 0;
    m_state.prevNormalizedTime = 0;
    m_state.lastSkillImpactInfo = false;
    m_state.projectileV2IDList.clear();
    m_state.lastLocalPosXZ = {};
    SetHitDelay();
    if (m_skillAnimation)
        m_skillAnimation->Reset();
}

void Skill::PlayAnimation(bool isLinked)
{
    const Action* action = currentAction();
    if (!action || !m_skillAnimation)
        return;
    const Battle* battle = Owner() ? Owner()->battle.Get() : nullptr;
    m_skillAnimation->Play(isLinked ? action->m_linkedStartTime : action->m_startTime,
                           battle ? float(battle->AttackSpeed()) : 1);
}

void Skill::PlayEffect()
{
    for (size_t i = 0; i < m_castingEffects.size(); ++i) {
        SkillEffectBase* effect = m_castingEffects[i];
        if (!effect)
            continue;
        if (effect->IsRunning())
            effect->Cancel();
        effect->Run();
    }
}

void Skill::CancelEffects()
{
    for (size_t i = 0; i < m_castingEffects.size(); ++i)
        if (SkillEffectBase* effect = m_castingEffects[i])
            effect->Cancel();
}

void Skill::LocalUpdate()
{
    if (isCasting()) {
        const bool isAnimated = m_state.EnablePlayAnimationState && m_skillAnimation;
        m_state.normalizedTime = isAnimated ? m_skillAnimation->UpdateAnimation() : 1;

        // Everything waits for the animation to start, even the cool time.
        const float time = NormalizedTime();
        if (FloatCompare::LessThan(time, 0))
            return;
        UpdateCast(time);
        m_state.prevNormalizedTime = m_state.normalizedTime;
    }
    if (pastSkillTime)
        m_state.remainCoolTime = pastSkillTime(m_state.remainCoolTime);
}

void Skill::UpdateCast(float time)
{
    if (FloatCompare::GreaterOrEqualTo(time, PreInputStartTime())) {
        const int64_t owner = Owner()->entityID();
        MessageDispatcher::DispatchMessage(owner, owner, TelegramMessage::Actor::SkillPreinputStart, 0);
    }
    if (IsOverEndFrame())
        CheckPreInput();
    UpdateEffects(time);
    m_state.lastNormalized = time;

    // A skill that has just ended leaves the animator alone, which may be playing its follow-up by now.
    if (isCasting() && m_skillAnimation)
        m_skillAnimation->CheckAnimationEnd();
    if (isCasting() && HasRunOut(time))
        RunOut();
}

void Skill::UpdateEffects(float time)
{
    // An effect may end the skill. Those after it have been cancelled then, and must not start any more.
    for (size_t i = 0; i < m_castingEffects.size() && isCasting(); ++i) {
        SkillEffectBase* effect = m_castingEffects[i];
        if (!effect)
            continue;

        // The pass that only ends the skill is no loop.
        if (effect->PlaysInEachLoop() && m_isLoop && IsIncreasedLoopCount() && !IsEndLoop())
            effect->Reset();
        if (!m_state.stopCastingEffect || effect->RunsDuringStop())
            effect->UpdateEffect(time);
        if (effect->HoldsLaterEffects())
            return;
    }
}

// A skill that plays a clip ends with its action or through its time source instead.
bool Skill::HasRunOut(float time) const
{
    if (m_isLoop && IsEndLoop())
        return true;
    return FloatCompare::GreaterOrEqualTo(time, 1) && (!m_state.EnablePlayAnimationState || !IsClipDriven());
}

void Skill::CheckPreInput()
{
    Battle* battle = Owner()->battle;
    const int64_t owner = Owner()->entityID();
    const bool isPressedAgain = battle && battle->ReservedSkill() == state();

    if (isPressedAgain && m_state.currentSkillAction + 1 < int32_t(m_skillActions.size())) {
        const int32_t next = ++m_state.currentSkillAction;
        battle->SetReservedSkill(AnimationState::MAX);
        MessageDispatcher::DispatchMessage(owner, owner, TelegramMessage::Actor::SkillNextAction, next);
        SetActionAnimationSpeed(next);
        return;
    }
    if (isPressedAgain && HasNextBlow()) {
        CancelSkill(false, false);
        battle->CastingSkill(m_linkedSkill, true);
        MessageDispatcher::DispatchMessage(owner, owner, TelegramMessage::Actor::SkillLinkedSkill);
        return;
    }
    if (m_skillActions.size() < 2 && (m_isLoop || FloatCompare::LessThan(NormalizedTime(), 1)))
        return;
    RunOut();
}

void Skill::LocalLateUpdate()
{
    if (!isCasting() || !m_isApplyAnimationTransform)
        return;
    Actor* owner = Owner();
    Transform* rootBone = owner->biped;
    if (!rootBone || rootBone == owner->transform)
        return;

    const float time = NormalizedTime();
    const Vec3 offset = rootBone->LocalPosition();
    const bool isUnderWay = FloatCompare::GreaterThan(time, 0) && FloatCompare::LessThan(time, 1);
    if (isUnderWay && SquaredLength(offset) >= 1e-10f && owner->movement) {
        owner->movement->AddTranslate(owner->TransformVector(offset - m_state.lastLocalPosXZ));
        m_state.lastLocalPosXZ = offset;
    }
    rootBone->SetLocalPosition({});
}

void Skill::PlayEndAnimation()
{
    const Action* action = currentAction();
    if (m_state.EnablePlayAnimationState && action && m_animationDriver)
        m_animationDriver->PlayAnimation(action->m_endAnimation);
    m_state.EnablePlayAnimationState = true;
}

void Skill::CancelSkill(bool /*isEnd*/, bool isLinked)
{
    if (!isCasting())
        return;
    End(isLinked);
    PlayEndAnimation();
}

// A cast that skipped its own animation plays the one for its end all the same. It plays before the effects end, since
// some of them ask whether the owner's animation has moved on.
void Skill::RunOut()
{
    m_state.EnablePlayAnimationState = true;
    PlayEndAnimation();
    End(false);
}

void Skill::End(bool isLinked)
{
    m_isEndedByUs = true;
    if (m_skillAnimation) {
        m_skillAnimation->IsStartedAnimation = false;
        m_skillAnimation->endOfSkillCallBack(m_animationState, isLinked);
    } else {
        EndOfSkill(m_animationState, isLinked);
    }
    m_isEndedByUs = false;
    if (Battle* battle = Owner()->battle)
        battle->SetAttackStartSkill(this);
}

// Every cast ends here, once, whether it is cancelled, has run out, or its clip no longer plays.
void Skill::EndOfSkill(AnimationState /*state*/, bool isLinkedCasting)
{
    if (!isCasting())
        return;
    if (IsFinishOrUlitimateStart())
        CheckForceCancel();

    // A clip that ends by itself leaves the chain open for the skill that its hit is about to cast.
    const bool awaitsLink = !m_isEndedByUs && m_linkedSkill && isHited();
    const bool endsChain = !isLinkedCasting && !awaitsLink;
    if (endsChain && activeSkillType() == ActiveSkillType::MaxModeSkill)
        ReleaseInputHold();
    if (IsSpecialSkill())
        EndSpecialSkill(endsChain);

    m_state.isCasting = false;
    m_state.cancelFrame = SyncClock::current->m_currentFrame;
    m_state.lastEndedTime = float(Time::realtimeSinceStartup());
    m_state.lastAction = m_state.currentSkillAction;

    // The speed of the skill's action ends here, but not that of a hit stop.
    if (m_animationDriver)
        m_animationDriver->RefreshSpeed();
    RevertHitDelay();
    CancelEffects();
    RestoreOwner();
    AnnounceEnd();
}

// Takes back what the cast did to the owner.
void Skill::RestoreOwner()
{
    Actor* owner = Owner();
    owner->SetInvincible(false);
    if (m_offMovement && owner->movement)
        owner->movement->SetEnableMovement(true);
    if (m_isIgnoreCollision)
        owner->SwitchColliders(true, /*isIgnoreSkilCollider=*/true);

    owner->RestoreDirection();
    if (auto* fighter = dynamic_cast<Character*>(owner); fighter && isHited())
        fighter->ResetComboCountTimer();
}

void Skill::AnnounceEnd() const
{
    using Dispatcher = MessageDispatcher;
    const int64_t owner = Owner()->entityID();
    Dispatcher::DispatchMessageToCenter(0, TelegramMessage::Buff::SkillPartEnd, TelegramArgs(owner, tableIndex()));
    if (!m_linkedSkill)
        Dispatcher::DispatchMessageToCenter(0, TelegramMessage::Buff::SkillEnd,
                                            TelegramArgs(owner, RootSkill()->tableIndex()));
    Dispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIChange_SwapDerivedSkillButton,
                                        TelegramArgs(RootSkill()->state(), false, owner));
}

// A special skill that is cut short before its pre-input point snaps to the stance and falls silent.
void Skill::CheckForceCancel()
{
    const Action* action = currentAction();
    if (!GameDefine::IsForceCancelFinishUltimateSkill || !action || !(IsFinishSkill() || IsUltimateSkill()))
        return;
    if (FloatConvert::FloorToInt(NormalizedTime() * 1000) >=
        FloatConvert::FloorToInt(action->m_preInputStartTime * 1000))
        return;
    if (m_animationDriver)
        m_animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    StopSkillSoundAll();
}

void Skill::OnHit(BaseEntity* /*target*/, Skill* skill, SkillImpactInfo* /*impact*/)
{
    Actor* owner = Owner();
    if (!isHited()) {
        if (IsCombo() && owner->battle)
            owner->battle->SetInGameData(skill);
        using enum ActiveSkillType;
        if (const ActiveSkillType type = activeSkillType(); type == Normal || type == Finish || type == Ultimate)
            MessageDispatcher::DispatchMessageToScene(owner->entityID(), TelegramMessage::Scene::SkillHit);
    }
    m_state.isHited = true;
    m_state.isHitedForLog = true;
    if (auto* fighter = dynamic_cast<Character*>(owner))
        fighter->ResetComboCountTimer();
}

DominantSkillType Skill::CheckDominantSkill(Actor* target) const
{
    return CheckDominantSkill(target ? target->currentSkill() : nullptr);
}

DominantSkillType Skill::CheckDominantSkill(const Skill* targetSkill) const
{
    if (!targetSkill)
        return DominantSkillType::Up;

    // A move that has gone on to a later part counts with the priority of that part.
    const Skill* current = targetSkill->Owner() ? targetSkill->Owner()->currentSkill() : nullptr;
    const bool hasGoneOn = !targetSkill->isCasting() && current && current->state() == targetSkill->state();
    const int32_t other = (hasGoneOn ? current : targetSkill)->ActiveSkillPriority();
    if (other == ActiveSkillPriority())
        return DominantSkillType::Equal;
    return other < ActiveSkillPriority() ? DominantSkillType::Up : DominantSkillType::Down;
}

void Skill::AddSkillSoundHash(int32_t hash)
{
    if (IsFinishSkill() || IsUltimateSkill())
        m_skillSoundHashList.push_back(hash);
}

void Skill::StopSkillSoundAll()
{
    for (const int32_t hash : m_skillSoundHashList)
        SoundManager::Instance()->StopSound(hash);
    m_skillSoundHashList.clear();
}

void Skill::AddProjectile(int32_t id)
{
    if (!m_state.projectileV2IDList.Contains(id))
        m_state.projectileV2IDList.push_back(id);
}

void Skill::RemoveProjectile(int32_t id)
{
    m_state.projectileV2IDList.Remove(id);
}

void Skill::SetActionAnimationSpeed(int32_t actionIndex)
{
    if (m_animationDriver && size_t(actionIndex) < m_skillActions.size())
        m_animationDriver->SetSpeedDirectly(m_skillActions[actionIndex].m_animationSpeed);
}

// The earlier in its window the next step is pressed, the more the rest of this one hurries: by up to a fifth.
void Skill::SetSpeedAtTime()
{
    const Action* action = currentAction();
    if (!action || !m_animationDriver)
        return;
    const float start = PreInputStartTime();
    const float window = action->m_endTime - start;
    if (FloatCompare::Equal(window, 0))
        return;
    const float base = action->m_animationSpeed;
    const float speed = base + std::max(0.0f, (1 - (NormalizedTime() - start) / window) * base * 0.2f);
    m_animationDriver->SetSpeedDirectly(std::max(speed, m_animationDriver->GetAnimationSpeed()));
}

void Skill::SetHitDelay()
{
    if (m_bHideHitDelay && !m_isPetSkill)
        m_state.oldHideHitDelay = std::exchange(IActorAnimation::HideHitDelay, true);
}

void Skill::RevertHitDelay()
{
    if (m_bHideHitDelay && !m_isPetSkill)
        IActorAnimation::HideHitDelay = m_state.oldHideHitDelay;
}

// --- Nothing calls these yet ---

Routine Skill::StrikerAttack()
{
    const Ref<Actor> striker = Owner();
    if (!striker || !m_animationDriver)
        co_return;
    striker->Attack(m_animationState, false);
    do
        co_await NextFrame();
    while (m_animationDriver->IsPlaying(AnimationState::Attack));

    m_animationDriver->ChangeState(AnimationState::Tag_Out);
    const AnimationClip* leaving = m_animationDriver->GetAnimationClip(AnimationState::Tag_Out);
    co_await Seconds(leaving ? leaving->length - 0.1f : 0);

    const auto& actors = InGameManager::Instance()->GetListOfActivatedActor();
    const auto aiming = std::ranges::find(actors, striker.Get(), [](const Actor* actor) { return actor->Target(); });
    if (aiming != actors.end())
        (*aiming)->SetTarget(nullptr);
    Destroy(striker->object);
}
