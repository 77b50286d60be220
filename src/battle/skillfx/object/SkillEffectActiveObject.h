#pragma once
#include "battle/entities/traits/Traits.h"
#include "battle/skillfx/SkillEffectBase.h"

// Switches nodes of the owner's model on or off, and gives them their former state back at its end.
class SkillEffectActiveObject : public SkillEffectBase, public IOnListenPresetChange {
public:
    SkillBehaviour type() const override { return SkillBehaviour::Effect; }

    void Initialize(float animationFrame) override;
    void Release() override;

    using SkillEffectBase::UpdateEffect;

    void Reset() override;

    void StartEffect() override { Apply(); }

    void UpdateEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;

    // Also gives back what the end frame has left switched because the animation was still playing.
    void Cancel() override { EndEffect(); }

    void DeSerialize() override;

    // These look the nodes up again if the fighter is the effect's owner.
    void OnChangedPreset(Actor* owner, int32_t prevIndex, int32_t curIndex) override;
    void RefreshTargets(int64_t entityID);

    void SetLayer(int32_t layer);
    void RestoreLayer();

    bool m_isActive = false; // on or off

    // "meshroot" stands for every renderer of the model except the shadows.
    std::vector<std::string> m_targetNodeName;

    // The end gives the states back only if the owner's animation has moved on.
    bool m_endEffectChangeAnimation = false;

    // The end never gives the states back.
    bool m_isKeepState = false;

    bool m_isApplyRenderer = true; // also switches the nodes' renderers

    // Switches the nodes again in every frame.
    bool m_isApplyUpdate = false;

    FIELDS_OF(SkillEffectActiveObject, SkillEffectBase, m_isActive, m_targetNodeName, m_endEffectChangeAnimation,
              m_isKeepState, m_isApplyRenderer, m_isApplyUpdate)
    METHODS(SkillEffectActiveObject, SetLayer, RestoreLayer)

private:
    struct Target {
        Ref<SceneObject> node;
        bool wasActive = false;

        // The node's layer before SetLayer.
        std::optional<int32_t> layer;
    };

    // The nodes are as this effect has switched them. The timeline's general variable holds this.
    bool& IsSwitched() { return m_timeline.boolVariable; }

    void ResetTargets();
    void AddTarget(SceneObject* node);
    void Switch(const Target& target, bool active) const;
    void Apply();
    void EndEffectImpl();
    bool HasAnimationMovedOn() const;

    std::vector<Target> m_targets;
};
