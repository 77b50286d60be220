#pragma once
#include "battle/Fwd.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

// The base of the components that collect their camera's pictures as fading after-images of a fighter. No template has
// any of them yet.
class GhostTrail : public Component {
public:
    float period = 0; // seconds between two captures

    // The share of an after-image that fades in a second.
    float disappearSpeed = 0;

    // Without a shader nothing is collected.
    std::string shader;

    FIELDS_OF(GhostTrail, Component, period, disappearSpeed, shader)

protected:
    // Makes the material and the empty trail where they are missing. Returns false without a shader.
    bool Prepare(Ref<Material>& material, Ref<Texture>& trail, const Texture& frame) const;

    // Fades the trail by one frame. Before that it adds `frame`, if `mayCapture` is set and the period is over.
    void Advance(Material& material, Texture& trail, const Texture& frame, bool mayCapture);

    void OnDestroyed() override;

    Ref<const Actor> actor;

private:
    float shotElapsed = 0;

    // A texture can't be drawn into itself, so the fade goes through this one.
    Ref<Texture> m_faded;
};

// Collects the after-images of the local player's fighter, for all GhostDrawTargets.
class GhostGenerator : public GhostTrail {
public:
    void OnImage(Texture& source, Texture& target) override;

    static inline Ref<Texture> rt;
    static inline Ref<Material> mat;
    FIELDS_OF(GhostGenerator, GhostTrail)
};

// Draws the after-images of GhostGenerator over its camera's picture.
class GhostDrawTarget : public Component {
public:
    void OnImage(Texture& source, Texture& target) override;

    FIELDS_OF(GhostDrawTarget, Component)
};

// A trail for trying out settings. It follows the scene's first fighter, while they move or use a skill.
class ghosttest : public GhostTrail {
public:
    void OnImage(Texture& source, Texture& result) override;

    // This component draws the trail instead of collecting it.
    bool target = false;

    FIELDS_OF(ghosttest, GhostTrail, target)

private:
    void OnDestroyed() override;

    static inline Ref<Texture> rt;
    Ref<Material> mat;
};
