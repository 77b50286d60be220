#pragma once
#include "core/ids.h"
#include "core/ids/core.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Plays a flipbook: shows the cells of a material's texture one after another. Disabling the component stops it. No
// template has this component yet.
class MaterialUVAnimation : public Component {
public:
    using eLoopType = ids::MaterialUVAnimation_eLoopType;

    // Starts, or restarts, the animation from m_nStartIndex.
    void StartAnimation();

    // Returns the UV offset of a cell. Cells count from 0, row by row, or from the end while m_bInverse is set.
    Vec2 GetTextureOffset(int32_t index) const;

    void OnCreated() override;
    void OnEnabled() override;

    void OnDisabled() override { m_playing.Stop(); }

    // The material to animate. When none is set, the renderer's own copy of its material is used.
    Ref<Material> m_Mat;

    int32_t m_nMaxCols = 0;      // cells of a row
    int32_t m_nMaxRows = 0;      // cells of a column
    int32_t m_nStartIndex = 1;   // the first cell that StartAnimation shows, counted from 0
    float m_fFramePerSecond = 1; // cells a second; with 0 the first cell stays
    eLoopType m_loopStyle = eLoopType::Linear;
    bool m_bRepeat = true; // starts over, or turns, after the last cell

    // When true, the animation starts each time the component is enabled.
    bool m_bImmediateStart = true;

    FIELDS_OF(MaterialUVAnimation, Component, m_Mat, m_nMaxCols, m_nMaxRows, m_nStartIndex, m_fFramePerSecond,
              m_loopStyle, m_bRepeat, m_bImmediateStart)

    int32_t m_nCurrentIndex = 0;

    // True while a ping-pong animation runs backwards.
    bool m_bInverse = false;

private:
    Routine Play();
    void Show(int32_t index);

    RoutineHandle m_playing;
};
