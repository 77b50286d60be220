#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"

// The gauge of a skill that is being charged, or that waits for a second press.
class UIUnit_LinkSkillProgress : public UIBase {
public:
    void SetValue(float normalizeTime) { m_imgProgress->fillAmount = normalizeTime; }

    Child<Image> m_imgProgress;
    FIELDS_OF(UIUnit_LinkSkillProgress, UIBase, m_imgProgress)
};
