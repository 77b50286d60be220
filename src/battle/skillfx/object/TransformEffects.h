#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "engine/math/Math.h"

// Small effects that re-parent, move or scale an object for as long as they run.

// What an effect notes of a transform in order to put it back.
struct NotedPlacement {
    Vec3 position;
    Quat rotation;
    Vec3 localScale{1, 1, 1};

    static NotedPlacement InWorld(const Transform& transform);
    static NotedPlacement InParent(const Transform& transform);
    void RestoreInWorld(Transform& transform) const;
    void RestoreInParent(Transform& transform) const;
};

// Hangs an object on a node of the owner.
class SkillEffectAttachObject : public SkillEffectBase, public IMementoExeclude {
public:
    void OnCreated() override;

    // Makes room among the node's children.
    void PreLoad() override;

    void StartEffect() override;
    void EndEffect() override;

    Ref<Transform> m_attachObject;  // what is hung there
    std::string m_attachTargetName; // "root", "meshroot" or a node's name

    // The end hangs the object on its former parent again, but leaves it where it is in the world. So place it in each
    // cast with a SkillEffectOverlayTransform, or the next cast hangs it elsewhere on the node.
    bool m_bDetach = false;

    FIELDS_OF(SkillEffectAttachObject, SkillEffectBase, m_attachObject, m_attachTargetName, m_bDetach)

private:
    Ref<Transform> m_formerParent;
    Ref<Transform> m_attachTarget;
};

// Leaves its own object standing in the world while the owner moves on.
class SkillEffectDetachObject : public SkillEffectBase, public IMementoExeclude {
public:
    SkillBehaviour type() const override { return SkillBehaviour::Effect; }

    void OnCreated() override;
    void StartEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectDetachObject, SkillEffectBase)

private:
    Ref<Transform> m_formerParent;
    NotedPlacement m_formerPlacement;
};

// Makes its own object follow a node of the owner. The end gives it the position, rotation and scale that the node had
// at the start, also those that it didn't copy.
class SkillEffectLinkTransform : public SkillEffectBase, public IMementoExeclude {
public:
    void OnCreated() override;
    void Reset() override;

    using SkillEffectBase::UpdateEffect;
    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;

    std::string m_linkTargetName; // "root", "meshroot" or a node's name

    // These say what is copied from the node.
    bool m_position = false;
    bool m_rotation = false;
    bool m_scale = false;

    FIELDS_OF(SkillEffectLinkTransform, SkillEffectBase, m_linkTargetName, m_position, m_rotation, m_scale)

private:
    void NoteLinkTarget();

    Ref<Transform> m_linkTarget;
    NotedPlacement m_startPlacement;
};

// Gives another object a local position, rotation or scale. The end puts it back where it was in the world. So set the
// position and the rotation too when the object hangs on something that moves, or each cast leaves it further away.
class SkillEffectOverlayTransform : public SkillEffectBase, public IMementoExeclude {
public:
    void StartEffect() override;
    void EndEffect() override;

    Ref<Transform> m_target;
    bool m_isOverlapPosition = false; // sets m_position
    bool m_isOverlapRotation = false; // sets m_rotation
    bool m_isOverlapScale = false;    // sets m_scale
    Vec3 m_position;                  // metres, in the parent's space
    Vec3 m_rotation;                  // degrees
    Vec3 m_scale;

    FIELDS_OF(SkillEffectOverlayTransform, SkillEffectBase, m_target, m_isOverlapPosition, m_isOverlapRotation,
              m_isOverlapScale, m_position, m_rotation, m_scale)

private:
    // Is empty unless the effect has started.
    std::optional<NotedPlacement> m_formerPlacement;
};

// Takes over chosen axes of another object's scale, and with them its mirroring.
class SkillEffectInvertTransform : public SkillEffectBase, public IMementoExeclude {
public:
    void OnCreated() override;
    void StartEffect() override;
    void EndEffect() override;

    Ref<Transform> m_invertRoot; // the object whose scale is taken over
    bool m_axisX = false;
    bool m_axisY = false;
    bool m_axisZ = false;

    FIELDS_OF(SkillEffectInvertTransform, SkillEffectBase, m_invertRoot, m_axisX, m_axisY, m_axisZ)

private:
    Vec3 m_formerScale{1, 1, 1};
};

struct SkillEffectScaleSizeMemento {
    Vec3 originSize{1, 1, 1};
    FIELDS(SkillEffectScaleSizeMemento, originSize)
};

// Resizes the owner, and with it the owner's reach and body.
class SkillEffectScaleSize : public SkillEffectBase {
public:
    using SkillEffectBase::UpdateEffect;
    void Reset() override;
    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;

    Vec3 m_size{1, 1, 1}; // the owner's local scale

    // Sets the size at the start instead of growing towards it.
    bool m_directly = false;

    bool m_isKeepSize = false; // the size stays after the end

    FIELDS_OF(SkillEffectScaleSize, SkillEffectBase, m_size, m_directly, m_isKeepSize)

private:
    Saved<SkillEffectScaleSizeMemento> m_state{this};
};

// Puts the owner beside its target.
class SkillEffectSetPosition : public SkillEffectBase {
public:
    void StartEffect() override;

    // The owner keeps its own height.
    bool m_isIgnorePosY = false;

    // Only z counts: the metres from the target, on the side where the owner already is. A negative value leads to the
    // other side.
    Vec3 m_offset;

    bool lookAtTarget = false; // the owner then turns to the opponent

    FIELDS_OF(SkillEffectSetPosition, SkillEffectBase, m_isIgnorePosY, m_offset, lookAtTarget)
};
