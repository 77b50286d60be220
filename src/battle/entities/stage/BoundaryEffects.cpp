#include "battle/entities/stage/BoundaryEffects.h"

#include "app/services/GameDefine.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Renderer.h"

REGISTER(BoundaryFade);
REGISTER(BoundaryMarking);
REGISTER(BoundaryWallEffect);

void BoundaryFade::OnStarted()
{
    m_renderers = object->FindAllBelow<Renderer>(Which::All);
}

const Character* BoundaryFade::PlayingFighter()
{
    const InGameManager* battle = InGameManager::View();
    return battle->playStarted ? battle->currentControlCharacter() : nullptr;
}

static void SetMaterialOpacity(Material& material, float opacity)
{
    if (material.Has(StringDefine::Shader_TintColor)) {
        const Vec4 tint = material.Get(StringDefine::Shader_TintColor);
        material.Set(StringDefine::Shader_TintColor, Vec4{tint.x, tint.y, tint.z, opacity});
    }
    if (material.Has("_Opacity"))
        material.Set("_Opacity", opacity);
}

void BoundaryFade::SetOpacity(float opacityValue)
{
    for (Renderer* renderer : m_renderers)
        for (size_t i = 0; renderer && i < renderer->materials.size(); ++i)
            if (Material* material = renderer->Own(i))
                SetMaterialOpacity(*material, opacityValue);
    m_lastOpacityValue = opacityValue;
}

void BoundaryFade::FadeTo(float opacity)
{
    if (opacity != m_lastOpacityValue)
        SetOpacity(opacity);
}

void BoundaryMarking::OnFrame()
{
    const Character* fighter = PlayingFighter();
    const float opacity = fighter ? OpacityAt(fighter->position().x) : 0;
    if (opacity != 0)
        transform->SetPosition({fighter->position().x, transform->Position().y, transform->Position().z});
    FadeTo(opacity);
}

float BoundaryMarking::OpacityAt(float x) const
{
    using enum Movement_Direction;
    const float probe = m_direction == Left ? x + m_distance : m_direction == Right ? x - m_distance : x;
    const bool groundGoesOn = m_direction != None && Ombrine::Tools::IsPlayableArea(probe);
    const bool hasEdges = GameDefine::LeftWallPosition > GameDefine::RightWallPosition;
    if (groundGoesOn || !hasEdges)
        return 0;
    const float toEdge = std::min(GameDefine::LeftWallPosition - x, x - GameDefine::RightWallPosition);
    return Lerp(m_tintColorAlphaPathInvaild, m_tintColorAlphaPathComplete, toEdge / m_distance);
}

void BoundaryWallEffect::OnStarted()
{
    BoundaryFade::OnStarted();
    m_upperPosition = transform->Position().z;
    std::erase(m_wallEffectParts, nullptr);
    if (m_wallEffectParts.empty())
        return;
    const Vec3 first = m_wallEffectParts.front()->transform->Position();
    m_effectYpos = first.y;
    m_effectZpos = first.z;
}

void BoundaryWallEffect::OnLateFrame()
{
    const Character* fighter = PlayingFighter();
    if (!fighter)
        return FadeTo(0);
    const Vec3 place = fighter->position();
    const float distance = std::abs(m_upperPosition - place.z);
    const bool isNear = FloatCompare::LessOrEqualTo(distance, m_distance);
    if (isNear && !m_isReset)
        SetRearrange(place.x);
    m_isReset = isNear;
    CheckRearrange(place.x);
    SetAdjustmentScale(place.x);
    FadeTo(isNear ? 1 - std::min(0.3f * distance, 1.0f) : 0);
}

void BoundaryWallEffect::Place(SceneObject* piece, float x) const
{
    piece->transform->SetPosition({x, m_effectYpos, m_effectZpos});
}

void BoundaryWallEffect::SetRearrange(float fighterX)
{
    const auto count = static_cast<int32_t>(m_wallEffectParts.size());
    m_minXPos = fighterX - m_spaceEachOther * ((count - 1) / 2);
    m_maxXPos = m_minXPos + m_spaceEachOther * (count - 1);
    for (int32_t i = 0; i < count; ++i) {
        Place(m_wallEffectParts[i], m_minXPos + m_spaceEachOther * i);
        m_wallEffectParts[i]->transform->SetLocalScale({1, 1, 1});
    }
}

void BoundaryWallEffect::CheckRearrange(float fighterX)
{
    for (const Ref<SceneObject>& piece : m_wallEffectParts) {
        const float offset = piece->transform->Position().x - fighterX;
        if (FloatCompare::LessThan(std::abs(offset), m_rearrangeDistance))
            continue;
        const bool isAtHighEnd = FloatCompare::GreaterThan(offset, 0);
        const float shift = isAtHighEnd ? -m_spaceEachOther : m_spaceEachOther;
        m_minXPos += shift;
        m_maxXPos += shift;
        Place(piece, isAtHighEnd ? m_minXPos : m_maxXPos);
    }
}

void BoundaryWallEffect::SetAdjustmentScale(float fighterX)
{
    for (const Ref<SceneObject>& piece : m_wallEffectParts) {
        const float scale = Lerp(1, m_minScale, 0.5f * std::abs(piece->transform->Position().x - fighterX));
        piece->transform->SetLocalScale({scale, scale, scale});
    }
}
