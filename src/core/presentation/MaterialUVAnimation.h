#pragma once
#include "core/ids.h"
#include "engine/Component.h"
#include "engine/Math.h"

// Shows the cells of a texture one after the other.
class MaterialUVAnimation : public Component {
public:
    using eLoopType = ids::MaterialUVAnimation_eLoopType;

    void StartAnimation();
    Vec2 GetTextureOffset(int32_t index) const;
    void OnCreated() override;
    void OnEnabled() override;

    void OnDisabled() override { m_playing.Stop(); }

    Ref<Material> m_Mat; // none: a copy of its renderer's
    int32_t m_nMaxCols = 0, m_nMaxRows = 0;
    int32_t m_nStartIndex = 1;
    float m_fFramePerSecond = 1;
    eLoopType m_loopStyle = eLoopType::Linear;
    bool m_bRepeat = true, m_bImmediateStart = true;
    FIELDS_OF(MaterialUVAnimation, Component, m_Mat, m_nMaxCols, m_nMaxRows, m_nStartIndex, m_fFramePerSecond,
              m_loopStyle, m_bRepeat, m_bImmediateStart)

    int32_t m_nCurrentIndex = 0;
    bool m_bInverse = false; // counts the cells from the end

private:
    Routine Play();
    void Show(int32_t index);

    RoutineHandle m_playing;
};
