#include "battle/ui/hud/UIUnit_Combo.h"

#include "app/messages/Telegram.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "assets/SpriteAtlasController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/text/NumericStringPool.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/battle/ComboSettingTable.h"
#include "data/tables/fighters/CharacterEventTable.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Tween.h"

REGISTER(UIUnit_Combo);

void UIUnit_Combo::OnCreated()
{
    UIBase::OnCreated();
    EngineExts::SafeSetActive(m_comboObject, false);
}

// The counter stays among the scene's handlers while it is hidden.
void UIUnit_Combo::OnEnabled()
{
    SceneBase* scene = SceneManager::currentScene();
    if (scene && !scene->ConatainsMessageHanlders(this))
        scene->AddHandler(this);
}

bool UIUnit_Combo::HandleMessage(const Telegram& telegram)
{
    if (telegram.message != TelegramMessage::Scene::Character_Tag)
        return false;
    if (UIView_DuelInterface* hud = InGameManager::View()->DuelInterface())
        hud->SetCollaborationUI();
    return false;
}

void UIUnit_Combo::SetData()
{
    m_currentCharacterEventIndex = 0;
    const Character* fighter = InGameManager::View()->currentControlCharacter();
    if (!fighter || !fighter->CharacterData())
        return;
    const auto rows =
        TableData::CharacterEventTable::FindByGroupIndex(fighter->CharacterData()->CharacterEventGroupIndex());
    if (!rows.empty())
        m_currentCharacterEventIndex = rows.front()->characterEventSetIndex;
}

void UIUnit_Combo::Show(int32_t comboCount, bool ignoreSound)
{
    const bool isNewCombo = !isActive();
    SetActive(true);
    EngineExts::SafeSetActive(m_comboObject, true);
    EngineExts::SafeSetActive(m_comboEffect, false);
    CanvasExts::SafeSetText(m_txtCombo, NumericStringPool::GetNumber(comboCount));
    CanvasExts::SafeSetText(m_txtHits, FormatTag(comboCount == 1 ? "Game.Battle.Combo.Hit" : "Game.Battle.Combo.Hits"));
    if (m_currentCharacterEventIndex == -1)
        SetData();
    const auto* row = TableData::ComboSettingTable::FindByComboCount(comboCount, m_currentCharacterEventIndex);

    // A new combo may begin in a lower tier than the last one has reached.
    if (isNewCombo && row != m_currentComboSettingProto)
        m_currentComboSettingProto = nullptr;
    ShowTier(row, ignoreSound);

    const float scale = SelectEffect();
    EngineExts::SafeSetActive(m_comboEffect, true);
    for (Tween* tween : TweenPlayers()) {
        tween->ToStart();
        tween->Play();
    }
    for (ParticleSystem* particles : Particles())
        particles->Play();
    transform->SetLocalScale({scale, scale, 1});
}

void UIUnit_Combo::ShowTier(const ComboSettingProto* row, bool ignoreSound)
{
    // A rollback may take back the blow that reached a grade.
    const ComboSettingProto* last = std::exchange(m_currentComboSettingProto, row);
    const bool isNewTier = row && (!last || last->comboCount < row->comboCount);
    if (!row)
        return EngineExts::SafeSetActive(m_imgComboState, false);
    const SpriteAtlas* atlas = SpriteAtlasController::TryGetSpriteAtlas(row->atlasName);
    if (atlas && m_imgComboState) {
        m_imgComboState->object->SetActive(true);
        m_imgComboState->sprite = atlas->Find(row->spriteName());
        m_imgComboState->SetNativeSize();
    }
    if (isNewTier && !ignoreSound && !row->soundFileName().empty() &&
        !ShownEffects::IsShownAgain(*this, ShownEffects::Kind::Start))
        SoundManager::Instance()->PlaySound(row->soundFileName());
}

// Returns the scale that goes with the effect. A tier without an effect of its own keeps the last one.
float UIUnit_Combo::SelectEffect()
{
    constexpr int32_t good = 101;
    constexpr int32_t great = 102;
    constexpr int32_t excellent = 103;

    if (!m_currentComboSettingProto) {
        m_comboEffect = m_comboNormal;
        return 0.9f;
    }
    switch (m_currentComboSettingProto->comboSettingIndex) {
    case good: m_comboEffect = m_comboGood; return 0.95f;
    case great: m_comboEffect = m_comboGreat; return 1.05f;
    case excellent: m_comboEffect = m_comboExcellent; return 1.1f;
    default: return 1;
    }
}

void UIUnit_Combo::Hide()
{
    SetActive(false);
    EngineExts::SafeSetActive(m_comboObject, false);
    EngineExts::SafeSetActive(m_comboEffect, false);
}

const std::vector<Ref<ParticleSystem>>& UIUnit_Combo::Particles()
{
    if (!m_particles)
        m_particles = object->FindAllBelow<ParticleSystem>(Which::All);
    return *m_particles;
}

const std::vector<Ref<Tween>>& UIUnit_Combo::TweenPlayers()
{
    if (!m_tweenPlayers)
        m_tweenPlayers = object->FindAllBelow<Tween>(Which::All);
    return *m_tweenPlayers;
}
