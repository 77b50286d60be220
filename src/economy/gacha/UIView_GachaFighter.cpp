#include "economy/gacha/UIView_GachaFighter.h"

#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"
#include "core/text/StringDefine.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Camera.h"
#include "engine/system/Application.h"

#include <algorithm>

REGISTER(UIView_GachaFighter, "V_GachaFighter_canvas");

void UIView_GachaFighter::SetData(int32_t resultCount)
{
    SetCameara();
    SetEffectScale();
    Play(resultCount);
}

void UIView_GachaFighter::SetCameara()
{
    engine::Camera* base = UIManager::Instance->UICamera();
    if (base && m_camearaEffect && std::ranges::count(base->stack, m_camearaEffect) == 0)
        base->stack.push_back(m_camearaEffect);
}

// A screen that is narrower than 16:9 shrinks the effects.
void UIView_GachaFighter::SetEffectScale()
{
    const auto& screen = Application::Machine();
    if (screen.height <= 0)
        return;
    const float aspect = static_cast<float>(screen.width) / static_cast<float>(screen.height);
    const float scale = std::min(1.0f, aspect / (16.0f / 9));
    m_transEffect->transform->SetLocalScale({scale, scale, 1});
}

void UIView_GachaFighter::Play(int32_t resultCount)
{
    m_isPause = true;

    // Tickets bring any number of results. Without a layer the cutscene would send no message, so the last one serves.
    std::string layer = std::to_string(resultCount);
    if (!m_cutScene->m_layers.empty() && m_cutScene->GetLayerMask({layer}) == 0)
        layer = m_cutScene->m_layers.back();
    m_cutScene->SetLayers({layer});
    m_cutScene->Stop();
    m_cutScene->Play();
    SoundManager::Instance()->PlaySound(StringDefine::GachaLoop, /*volume=*/1, /*delay=*/0, m_audioLoop,
                                        /*loop=*/true);
}

void UIView_GachaFighter::OnClickScreen()
{
    if (m_isPause && m_cutScene->state != Cutscene::State::Paused)
        return;
    m_isPause = false;
    m_cutScene->PartSkip();
    if (!m_audioLoop->IsPlaying())
        return;
    m_audioLoop->Stop();
    SoundManager::Instance()->PlayBGM(StringDefine::GachaBGM1);
}

bool UIView_GachaFighter::EscapeEvent()
{
    OnClickSkip();
    return true;
}
