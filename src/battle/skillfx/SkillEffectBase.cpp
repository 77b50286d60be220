#include "battle/skillfx/SkillEffectBase.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/skillfx/director/SkillEffectPatchData.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"

REGISTER(SkillEffectBase);

// On a timeline without length a set frame lies at infinity, and so is never reached.
static float EffectFrameToTime(float frame, float totalFrame, float unset)
{
    if (FloatCompare::LessOrEqualTo(frame, 0))
        return unset;
    const float time = totalFrame == 0 ? INFINITY : frame / totalFrame;
    return std::isnan(time) ? 0 : time;
}

void SkillEffectBase::Initialize(float animationFrame)
{
    m_startNormalizedTime = EffectFrameToTime(m_fStartFrame, animationFrame, 0);
    m_timeline.endNormalizedTime = EffectFrameToTime(m_fEndFrame, animationFrame, 1);
    m_timeline.bIsDirty = false;
}

void SkillEffectBase::Release()
{
    m_owner = nullptr;
    m_skill = nullptr;
    m_animationEffect = nullptr;
    ReturnRings();
}

void SkillEffectBase::Run()
{
    if (IsSkip) {
        m_timeline.previousTime = -1;
        return;
    }
    Reset();
    object->SetActive(true);
    m_timeline.isRunning = true;
    m_runFrame = SyncClock::current->m_currentFrame;
    m_cancelFrame = -1;
}

void SkillEffectBase::UpdateEffect(float animationTime)
{
    if (IsDirty())
        return;
    const float start = StartNormalizedTime();
    const bool isBeforeEnd = FloatCompare::LessThan(animationTime, EndNormalizedTime());

    // An effect that loops with its skill has started in the first pass, and goes on until its end in the last.
    const bool isInLaterPass = m_isLoop && IsLoopSkill() && !m_isSkillStart();

    if (FloatCompare::LessOrEqualTo(start, animationTime) && FloatCompare::LessThan(m_timeline.previousTime, start)) {
        if (!isInLaterPass)
            StartEffect();
    } else if (isInLaterPass ? isBeforeEnd || !isLastLoopSkill()
                             : isBeforeEnd && FloatCompare::LessThan(start, animationTime)) {
        UpdateEffect();
    } else if (!isBeforeEnd) {
        EndEffect();
    }
    m_timeline.previousTime = animationTime;
}

void SkillEffectBase::Cancel()
{
    if (IsDirty())
        return;
    m_cancelFrame = SyncClock::current->m_currentFrame;
    EndEffect();
}

void SkillEffectBase::Reset()
{
    m_timeline.previousTime = -1;
    m_timeline.bIsDirty = false;
    m_timeline.isRunning = false;
}

void SkillEffectBase::EndEffect()
{
    SkillEffectBase::EndEffectEmpty();
}

void SkillEffectBase::EndEffectEmpty()
{
    m_timeline.bIsDirty = true;
    m_timeline.isRunning = false;
}

bool SkillEffectBase::IsSaved() const
{
    return !dynamic_cast<const IMementoExeclude*>(this);
}

void SkillEffectBase::DropUndoneRun()
{
    const int32_t frame = SyncClock::current->m_currentFrame;
    if (m_runFrame > frame) {
        if (IsSaved())
            EndEffectEmpty();
        else if (IsRunning())
            Cancel();
        m_runFrame = -1;
        m_cancelFrame = -1;
    } else if (m_cancelFrame > frame && !IsSaved()) {
        GoOnAfterUndoneCancel();
    }
}

// What the cancel has put away comes back with a new start. A one-shot has had its start.
void SkillEffectBase::GoOnAfterUndoneCancel()
{
    const int32_t runFrame = m_runFrame;
    const float time = m_timeline.previousTime;
    Run();
    m_runFrame = runFrame;
    if (IsOneShot())
        m_timeline.previousTime = time;
}

// A run that still goes on ends with the state that the new round starts from.
void SkillEffectBase::KeepRunOfLastRound()
{
    m_cancelFrame = -1;
    if (!IsRunning())
        m_runFrame = -1;
}

void SkillEffectBase::SkillEffectPatchExport(SkillEffectPatchData& data) const
{
    data.AddColumn("startFrame", m_fStartFrame);
    data.AddColumn("endFrame", m_fEndFrame);
}

SkillEffectPatchData SkillEffectBase::SkillEffectPatchExport(std::string_view skillIndex,
                                                             const SkillEffectBase* skillEffect, int32_t orderIndex,
                                                             SkillEffectPatchData_EditMode editMode)
{
    SkillEffectPatchData data(skillIndex, skillEffect, orderIndex, editMode);
    if (skillEffect && editMode != SkillEffectPatchData_EditMode::Remove)
        skillEffect->SkillEffectPatchExport(data);
    return data;
}

template <class T>
static T* CachedAbove(Ref<T>& cache, const SceneObject* object)
{
    if (!cache)
        cache = object->FindAbove<T>();
    return cache;
}

Actor* SkillEffectBase::Owner() const
{
    return CachedAbove(m_owner, object);
}

Skill* SkillEffectBase::GetSkill() const
{
    return CachedAbove(m_skill, object);
}

AnimationEffect* SkillEffectBase::animationEffect() const
{
    return CachedAbove(m_animationEffect, object);
}

void SkillEffectBase::SetOwner(Actor* owner)
{
    m_owner = owner;
}

void SkillEffectBase::SetSkill(Skill* skill)
{
    m_skill = skill;
}

Transform* SkillEffectBase::GetTargetByName(std::string_view name, Actor* target) const
{
    if (!target)
        target = Owner();
    if (name.empty() || !target)
        return nullptr;
    if (name == StringDefine::Root)
        return target->transform;
    if (name == StringDefine::MeshRoot)
        return target->m_meshMain ? target->m_meshMain->transform : nullptr;
    return target->transform->FindBelow(name);
}

bool SkillEffectBase::IsNodeLost(const Transform* node)
{
    return !node || !node->object->IsActiveInHierarchy();
}

bool SkillEffectBase::IsLoopSkill() const
{
    const Skill* skill = GetSkill();
    return skill && skill->m_isLoop;
}

bool SkillEffectBase::m_isSkillStart() const
{
    const Skill* skill = GetSkill();
    return !skill || skill->CurrentLoopCount() == 0;
}

bool SkillEffectBase::isLastLoopSkill() const
{
    const Skill* skill = GetSkill();
    return skill && skill->IsLastLoopSkill();
}

bool SkillEffectBase::IsNewPass(float animationTime) const
{
    return IsLoopSkill() && FloatCompare::LessThan(animationTime, m_timeline.previousTime);
}

// --- Nothing calls these yet ---

bool SkillEffectBase::IsSkillLoopEnd() const
{
    const Skill* skill = GetSkill();
    return !skill || skill->IsEndLoop();
}
