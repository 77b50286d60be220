#include "battle/entities/visuals/DrawLine.h"

#include "battle/entities/actor/Actor.h"
#include "engine/graphics/Renderer.h"

#include <algorithm>

REGISTER(DrawLine);

// Returns the mesh root when no model below it has that bone.
static const Transform* ChestOf(const Actor* actor)
{
    if (!actor || !actor->m_meshRoot)
        return nullptr;
    for (const Transform* model : actor->m_meshRoot->Children())
        if (const Transform* chest = model->Find("Translate/Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1"))
            return chest;
    return actor->m_meshRoot;
}

void DrawLine::Init()
{
    if (!m_lineRenderer)
        m_lineRenderer = object->Get<Renderer>();
    if (!m_lineRenderer || !Origin)
        return;
    if (!Destination)
        Destination = ChestOf(m_Actor);
    if (!Destination)
        return;
    m_lineRenderer->points.assign(2, StartPoint());
    SetWidth(LineWidth);
    m_counter = 0;
    m_dist = Length(EndPoint() - StartPoint());
    m_state = State::Cast;
}

void DrawLine::OnFrame()
{
    if (m_state == State::None || !m_lineRenderer)
        return;
    if (!Origin || !Destination)
        SetDisappear();
    if (m_state == State::Cast)
        Grow();
    else if (m_state == State::Connected)
        Hold();
    else
        Thin();
}

void DrawLine::Grow()
{
    if (m_counter >= m_dist) {
        m_state = State::Connected;
        return;
    }
    m_counter = LineDrawSpeed > 0 ? m_counter + 0.1f / LineDrawSpeed : std::max(m_dist, 1.0f);
    const Vec3 direction = Normalize(EndPoint() - StartPoint());
    m_lineRenderer->points[1] = StartPoint() + direction * (m_dist * std::min(m_counter, 1.0f));
}

void DrawLine::Hold()
{
    m_lineRenderer->points = {StartPoint(), EndPoint()};
    if (!Origin->object->IsActiveInHierarchy() || !Destination->object->IsActiveInHierarchy())
        SetDisappear();
}

void DrawLine::Thin()
{
    if (m_lineWidth > 0 && LineWidth > 0)
        return SetWidth(std::max(m_lineWidth - LineWidth * 0.1f, 0.0f));
    m_state = State::None;
    object->SetActive(false);
}

void DrawLine::SetWidth(float width)
{
    m_lineWidth = width;
    m_lineRenderer->startWidth = width;
    m_lineRenderer->endWidth = width;
}
