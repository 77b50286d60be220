#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

// A part of the stage that fades in when the player's fighter comes near a boundary. It only draws.
class BoundaryFade : public Component {
public:
    void OnStarted() override;

    // Sets the tint's alpha and the opacity of all materials below that have them.
    void SetOpacity(float opacityValue);

    FIELDS_OF(BoundaryFade, Component)

protected:
    // Returns null unless a round is running.
    static const Character* PlayingFighter();

    // Touches the materials only when the value has changed.
    void FadeTo(float opacity);

private:
    std::vector<Ref<Renderer>> m_renderers;
    float m_lastOpacityValue = -1;
};

// A marking that shows the edge of the walkable ground, which reaches from one outer wall to the other.
class BoundaryMarking : public BoundaryFade {
public:
    void OnFrame() override;

    // The marking stays invisible while the ground goes on this way. With None it always shows the nearest edge.
    Movement_Direction m_direction = Movement_Direction::None;

    // The marking looks this far ahead, and fades over this distance.
    float m_distance = 1; // metres

    // The opacity at that distance from the edge, and at the edge.
    float m_tintColorAlphaPathComplete = 0.2f;
    float m_tintColorAlphaPathInvaild = 0.8f;

    FIELDS_OF(BoundaryMarking, BoundaryFade, m_direction, m_distance, m_tintColorAlphaPathComplete,
              m_tintColorAlphaPathInvaild)

private:
    float OpacityAt(float x) const;
};

// A short row of wall pieces that follows the fighter along a wall line, and so stands for a long wall. No template has
// this component yet.
class BoundaryWallEffect : public BoundaryFade {
public:
    void OnStarted() override;
    void OnLateFrame() override;

    // Lays the row out around the fighter's x.
    void SetRearrange(float fighterX);

    // Moves the pieces that have fallen behind to the other end of the row.
    void CheckRearrange(float fighterX);

    // Shrinks the pieces with their distance from the fighter.
    void SetAdjustmentScale(float fighterX);

    void SetUpperPosition(float value) { m_upperPosition = value; }

    std::vector<Ref<SceneObject>> m_wallEffectParts; // the pieces, in order

    // The pieces show within this distance of the wall line.
    float m_distance = 2;

    float m_spaceEachOther = 1.2f; // metres from one piece to the next
    float m_rearrangeDistance = 4; // metres from the fighter at which a piece moves to the other end
    float m_minScale = 0.4f;       // of a piece two metres away or more
    FIELDS_OF(BoundaryWallEffect, BoundaryFade, m_wallEffectParts, m_distance, m_spaceEachOther, m_rearrangeDistance,
              m_minScale)
    METHODS(BoundaryWallEffect, SetUpperPosition)

private:
    void Place(SceneObject* piece, float x) const;

    float m_effectYpos = 0;
    float m_effectZpos = 0;

    // The z of the wall line.
    float m_upperPosition = 0;

    // The row has been laid out since the fighter came near.
    bool m_isReset = false;

    // The x of the row's two ends.
    float m_minXPos = 0;
    float m_maxXPos = 0;
};
