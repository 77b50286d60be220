#include "core/presentation/materials/MaterialUVAnimation.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

REGISTER(MaterialUVAnimation);

// With this many columns and rows the number of cells still fits 32 bits.
static constexpr int32_t MostCellsPerSide = 32768;

// A cell stays at least this long. A wait too short for the clock would never let the frame go on.
static constexpr float ShortestCellTime = 0.001f; // seconds

void MaterialUVAnimation::OnCreated()
{
    m_nMaxCols = std::clamp(m_nMaxCols, 1, MostCellsPerSide);
    m_nMaxRows = std::clamp(m_nMaxRows, 1, MostCellsPerSide);
    const Ref<Renderer> renderer = object->Get<Renderer>();
    if (!m_Mat && renderer)
        m_Mat = renderer->Own();
    if (m_Mat)
        m_Mat->textureScale = {1.0f / m_nMaxCols, 1.0f / m_nMaxRows};
}

void MaterialUVAnimation::OnEnabled()
{
    if (m_bImmediateStart)
        StartAnimation();
}

void MaterialUVAnimation::StartAnimation()
{
    m_nCurrentIndex = std::max(m_nStartIndex, 0) - 1;
    Show(m_nCurrentIndex);
    m_playing.Stop();
    m_playing = StartRoutine(Play());
}

Routine MaterialUVAnimation::Play()
{
    const int32_t last = m_nMaxCols * m_nMaxRows - 1;
    do {
        if (++m_nCurrentIndex > last) {
            if (!m_bRepeat) {
                m_nCurrentIndex = m_nStartIndex;
                co_return;
            }
            const bool turns = m_loopStyle == eLoopType::PingPong;
            m_bInverse ^= turns;
            m_nCurrentIndex = turns ? std::min(1, last) : 0; // the cell at which it turns isn't shown twice
        }
        Show(m_nCurrentIndex);
        co_await Seconds(std::max(ShortestCellTime, 1 / m_fFramePerSecond));
    } while (m_fFramePerSecond > 0);
}

Vec2 MaterialUVAnimation::GetTextureOffset(int32_t index) const
{
    if (m_bInverse)
        index = m_nMaxCols * m_nMaxRows - 1 - index;
    const float column = index % m_nMaxCols, row = index / m_nMaxCols;
    return {column / m_nMaxCols, row / m_nMaxRows};
}

void MaterialUVAnimation::Show(int32_t index)
{
    if (m_Mat)
        m_Mat->textureOffset = GetTextureOffset(index);
}
