#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "engine/math/Curve.h"

// Moves a property of the fighters' materials along a curve. It holds the start value before its span and the end value
// after it, and puts the start value back when the skill ends.
class SkillEffectTweenShaderParam : public SkillEffectBase, public IMementoExeclude {
public:
    using ParamType = ids::SkillEffectTweenShaderParam_ParamType;
    using TargetType = ids::SkillEffectTweenShaderParam_TargetType;
    using SkillEffectBase::UpdateEffect;

    void OnCreated() override;
    void Release() override;
    void Run() override;
    void UpdateEffect(float animationTime) override;
    void EndEffect() override;

    // Only the authoring tool reads these two.
    float m_playFrame = 0;
    std::string m_shaderName;

    std::string m_paramName;                  // the shader's property
    ParamType m_paramType = ParamType::Float; // says which of the pairs below counts
    TargetType m_targetType = TargetType::Owner;
    float m_startFloat = 0;
    float m_endFloat = 0;
    Vec4 m_startVector;
    Vec4 m_endVector;
    Color m_startColor{0, 0, 0, 0};
    Color m_endColor{0, 0, 0, 0};

    // Turns the progress into the blend factor. Only a vector follows a factor beyond 0 and 1.
    AnimationCurve m_curve{{{0, 0, 1, 1}, {1, 1, 1, 1}}};

    FIELDS_OF(SkillEffectTweenShaderParam, SkillEffectBase, m_playFrame, m_shaderName, m_paramName, m_paramType,
              m_targetType, m_startFloat, m_endFloat, m_startVector, m_endVector, m_startColor, m_endColor, m_curve)

private:
    Vec4 ValueAt(float factor) const;
    void Apply(float factor);

    std::vector<Ref<Actor>> m_targetActors;
};
