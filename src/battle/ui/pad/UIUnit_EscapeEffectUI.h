#pragma once
#include "app/ui/UIBase.h"

// Draws attention to the escape button while the player's fighter is being hit and could break free.
class UIUnit_EscapeEffectUI : public UIBase {
public:
    void OnFrame() override;

    Ref<SceneObject> m_objEffect;
    Ref<Tween> m_tweenPlayer;
    FIELDS_OF(UIUnit_EscapeEffectUI, UIBase, m_objEffect, m_tweenPlayer)
};
