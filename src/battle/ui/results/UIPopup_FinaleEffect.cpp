#include "battle/ui/results/UIPopup_FinaleEffect.h"

#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Camera.h"
#include "engine/system/Clock.h"

REGISTER(UIPopup_FinaleEffect);

// The object is switched off, because it lasts until the end of the frame and its clock would destroy a successor.
void UIPopup_FinaleEffect::Destroy()
{
    if (Instance) {
        Instance->SetActive(false);
        engine::Destroy(Instance->object);
    }
    Instance = nullptr;
}

void UIPopup_FinaleEffect::Initialize()
{
    UIBase::Initialize();
    EngineExts::SafeSetActive(m_gameClear, false);
    LiveFor(2);
}

void UIPopup_FinaleEffect::LiveFor(float seconds)
{
    m_elapsedTime = 0;
    m_durationTime = seconds;
}

void UIPopup_FinaleEffect::OnFrame()
{
    m_elapsedTime += Clock::Delta();
    if (m_elapsedTime >= m_durationTime)
        Destroy();
}

void UIPopup_FinaleEffect::SetTimeOver(bool active)
{
    EngineExts::SafeSetActive(m_gameClear, false);
    EngineExts::SafeSetActive(m_finalEffect, false);
    EngineExts::SafeSetActive(m_objTimeOver, active);
    if (!active)
        return;
    if (m_timeOverAudio)
        SoundManager::Instance()->PlayUISound(m_timeOverAudio);
    LiveFor(4);
}

// --- Nothing calls these yet ---

static std::string_view FinaleTemplateOf(UIPopup_FinaleEffect::FinaleType type)
{
    using enum UIPopup_FinaleEffect::FinaleType;
    switch (type) {
    case Normal: return StringDefine::UIKOFinaleEffectTemplatePath;
    case AllKill: return StringDefine::UIAllKillEffectPaefabPath;
    case Bonus: return StringDefine::UIMissionClearEffectPaefabPath;
    default: return "";
    }
}

Routine UIPopup_FinaleEffect::Open(FinaleType type)
{
    const std::string path(FinaleTemplateOf(type));
    if (path.empty())
        co_return;
    Routine load = AssetBundleManager::Instance()->ResourceLoad(path);
    co_await load;
    const bool hasPanel = type != FinaleType::Bonus;
    if (hasPanel) {
        Routine loadPanel =
            AssetBundleManager::Instance()->ResourceLoad(std::string(StringDefine::UIFinalEffectPanelTemplatePsth));
        co_await loadPanel;
    }
    Create(path, hasPanel);
}

// Copies a loaded template, and releases it again. Returns null when it did not load.
static SceneObject* InstantiateFinalePart(std::string_view path, Transform* parent)
{
    SceneObject* copy = Instantiate(AssetBundleManager::Instance()->GetAsset(path), parent);
    if (!copy)
        return nullptr;
    copy->name = path.substr(path.rfind('/') + 1);
    copy->transform->ResetLocal();
    AssetBundleManager::Instance()->DeleteObject(path);
    return copy;
}

void UIPopup_FinaleEffect::Create(std::string_view path, bool hasPanel)
{
    SceneObject* copy = InstantiateFinalePart(path, UIManager::Instance->root());
    if (!copy)
        return;
    Destroy();
    Instance = copy->GetOrAdd<UIPopup_FinaleEffect>();
    if (hasPanel && Instance->m_effectPanel)
        InstantiateFinalePart(StringDefine::UIFinalEffectPanelTemplatePsth, Instance->m_effectPanel->transform);
    Instance->Initialize();
}

void UIPopup_FinaleEffect::SetData(FinaleType type, const Camera* camera)
{
    if (camera && m_camera) {
        m_camera->transform->SetPosition(camera->transform->Position());
        m_camera->transform->SetRotation(camera->transform->Rotation());
        m_camera->transform->SetLocalScale(camera->transform->LocalScale());
        m_camera->fieldOfView = camera->fieldOfView;
        m_camera->leastAspect = camera->leastAspect;
    }
    EngineExts::SafeSetActive(m_finalEffect, type != FinaleType::None);
}

void UIPopup_FinaleEffect::ShowGameClear(bool active)
{
    EngineExts::SafeSetActive(m_finalEffect, active);
    EngineExts::SafeSetActive(m_gameClear, active);
    if (!active)
        return;
    if (m_gameClear && m_gameClearAudio)
        SoundManager::Instance()->PlayUISound(m_gameClearAudio, nullptr, 1, 1, m_clearSoundDelayTime);
    LiveFor(5);
}

void UIPopup_FinaleEffect::ParticleOff(float delay)
{
    if (delay > 0)
        StartRoutine(HidePanelAfter(delay));
}

Routine UIPopup_FinaleEffect::HidePanelAfter(float delay)
{
    co_await Seconds(delay);
    EngineExts::SafeSetActive(m_effectPanel, false);
}
