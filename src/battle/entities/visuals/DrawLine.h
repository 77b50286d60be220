#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/Part.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

// Grows a line from one object to another and keeps it between them. When either goes, the line thins away and its
// object is switched off. It needs a line renderer on that object, and advances by frames, not by time. No template has
// this component yet.
class DrawLine : public Component {
public:
    using State = ids::DrawLine_State;

    void OnEnabled() override { Init(); }

    void OnStarted() override { Init(); }

    void OnFrame() override;

    void Init();

    void SetDisappear() { m_state = State::Disapper; }

    Ref<const Transform> Origin;
    Vec3 OriginPosEdit; // metres from the origin

    // Without a destination the line goes to the chest of `m_Actor`.
    Ref<const Transform> Destination;
    Vec3 DestinationPosEdit; // metres from the destination
    Ref<const Actor> m_Actor;

    // The line is whole after ten times this many frames, so a larger value is slower.
    float LineDrawSpeed = 5;

    float LineWidth = 1; // metres
    FIELDS_OF(DrawLine, Component, Origin, OriginPosEdit, Destination, DestinationPosEdit, m_Actor, LineDrawSpeed,
              LineWidth)
    METHODS(DrawLine, SetDisappear)

private:
    Vec3 StartPoint() const { return Origin->Position() + OriginPosEdit; }

    Vec3 EndPoint() const { return Destination->Position() + DestinationPosEdit; }

    void Grow();
    void Hold();
    void Thin();
    void SetWidth(float width);

    State m_state = State::None;
    Ref<Renderer> m_lineRenderer;

    // The share of the line that is drawn. It counts on to `m_dist`, and only then does the line hold on to its ends.
    float m_counter = 0;

    // The distance between the ends when the line began.
    float m_dist = 0;

    float m_lineWidth = 0;
};
