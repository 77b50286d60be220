#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "data/tables/Fwd.h"

#include <optional>

// The count of the local player's hits in a row, with the look and the sound of the tier that it has reached.
class UIUnit_Combo : public UIBase, public IHandleMessage2 {
public:
    // Chooses the tiers of the controlled fighter's event set.
    void SetData();

    // A tier's sound plays when the count enters that tier.
    void Show(int32_t comboCount, bool ignoreSound);
    void Hide();

    const std::vector<Ref<ParticleSystem>>& Particles();
    const std::vector<Ref<Tween>>& TweenPlayers();

    bool HandleMessage(const Telegram& telegram) override;
    void OnCreated() override;
    void OnEnabled() override;

    Ref<SceneObject> m_comboObject;
    Ref<Text> m_txtCombo;
    Ref<Text> m_txtHits; // the word behind the count
    Ref<Image> m_imgComboState;
    Ref<SceneObject> m_comboNormal;
    Ref<SceneObject> m_comboGood;
    Ref<SceneObject> m_comboGreat;
    Ref<SceneObject> m_comboExcellent;
    FIELDS_OF(UIUnit_Combo, UIBase, m_comboObject, m_txtCombo, m_txtHits, m_imgComboState, m_comboNormal, m_comboGood,
              m_comboGreat, m_comboExcellent)

private:
    void ShowTier(const ComboSettingProto* row, bool ignoreSound);
    float SelectEffect();

    Ref<SceneObject> m_comboEffect;
    const ComboSettingProto* m_currentComboSettingProto = nullptr;

    // Is -1 until SetData has run.
    int32_t m_currentCharacterEventIndex = -1;
    std::optional<std::vector<Ref<ParticleSystem>>> m_particles;
    std::optional<std::vector<Ref<Tween>>> m_tweenPlayers;
};
