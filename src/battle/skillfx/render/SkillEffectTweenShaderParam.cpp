#include "battle/skillfx/render/SkillEffectTweenShaderParam.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/actor/Actor.h"
#include "core/math/FloatCompare.h"
#include "engine/graphics/Renderer.h"

#include <algorithm>

REGISTER(SkillEffectTweenShaderParam);

// Two teams of three, each fighter with a pet.
static constexpr size_t MostActors = 12;

void SkillEffectTweenShaderParam::OnCreated()
{
    SkillEffectBase::OnCreated();

    // No step of the fight has to make room then.
    m_targetActors.reserve(MostActors);
}

void SkillEffectTweenShaderParam::Release()
{
    SkillEffectBase::Release();
    m_targetActors.clear();
}

void SkillEffectTweenShaderParam::Run()
{
    SkillEffectBase::Run();
    if (!Owner())
        return;
    m_targetActors.clear();
    if (m_targetType != TargetType::AllCharacter)
        return m_targetActors.push_back(Owner());
    for (Actor* actor : InGameManager::Instance()->ActivatedActorIter())
        m_targetActors.push_back(actor);
}

void SkillEffectTweenShaderParam::UpdateEffect(float animationTime)
{
    const float start = StartNormalizedTime();
    const float length = EndNormalizedTime() - start;
    const float passed = std::min(animationTime - start, length);
    const bool hasBegun = length > 0 && FloatCompare::GreaterThan(passed, 0);
    Apply(m_curve.Evaluate(hasBegun ? passed / length : 0));
}

void SkillEffectTweenShaderParam::EndEffect()
{
    SkillEffectBase::EndEffect();
    for (const Actor* actor : m_targetActors)
        if (actor)
            actor->materials.ResetValue(m_paramName, ValueAt(0));
    m_targetActors.clear();
}

Vec4 SkillEffectTweenShaderParam::ValueAt(float factor) const
{
    if (m_paramType == ParamType::Vector)
        return m_startVector * (1 - factor) + m_endVector * factor;
    if (m_paramType == ParamType::Color)
        return {Lerp(m_startColor.r, m_endColor.r, factor), Lerp(m_startColor.g, m_endColor.g, factor),
                Lerp(m_startColor.b, m_endColor.b, factor), Lerp(m_startColor.a, m_endColor.a, factor)};
    return {Lerp(m_startFloat, m_endFloat, factor)};
}

void SkillEffectTweenShaderParam::Apply(float factor)
{
    const Vec4 value = ValueAt(factor);
    for (const Actor* actor : m_targetActors)
        if (actor)
            actor->materials.SetValue(m_paramName, value);
}
