#include "economy/gacha/Controller_GachaFighter.h"

#include "app/messages/Telegram.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "data/model/shop/GachaData.h"
#include "economy/gacha/GachaParam.h"
#include "economy/gacha/UIPopup_GetFighterAction.h"
#include "economy/gacha/UIView_GachaFighter.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Camera.h"

static constexpr std::string_view GachaPerformanceMusic = StringDefine::GachaBGM2;

bool Controller_GachaFighter::Enter(const SceneParam* argument)
{
    m_gachaData = GachaParam::GachaOf(argument);
    return m_gachaData != nullptr;
}

void Controller_GachaFighter::OpenUI()
{
    m_viewGachaFighter = OpenView<UIView_GachaFighter>();
    if (!m_viewGachaFighter)
        return;
    m_viewGachaFighter->SetCallback({this, [this] { OnGachaResult(); }});
    m_viewGachaFighter->SetData(m_gachaData->GetRewardCount());
}

void Controller_GachaFighter::HandleMessage(const Telegram& telegram)
{
    if (telegram.message != TelegramMessage::SimpleCutscene::Event1)
        return;
    if (telegram.dataString == "fadeoutbgm")
        SoundManager::Instance()->StopFadeOutBGM(2);
    else if (telegram.dataString == "playbgm")
        SoundManager::Instance()->PlayBGM(GachaPerformanceMusic, /*loop=*/true, /*force=*/true, /*saveBGM=*/true);
    else if (telegram.dataString == "end")
        OnGachaFighterInfo();
}

bool Controller_GachaFighter::LeaveMode()
{
    OnGachaResult();
    return true;
}

void Controller_GachaFighter::Terminate()
{
    if (UIManager::Instance && UIManager::Instance->UICamera())
        UIManager::Instance->UICamera()->stack.clear();
}

void Controller_GachaFighter::OnGachaFighterInfo()
{
    if (m_viewGachaFighter)
        m_viewGachaFighter->SetActive(false);
    UIPopup_GetFighterAction::Open({this, [this] { OnGachaResult(); }}, m_gachaData->GetRewardList());
}

// Starts the performance's music, also if it is the current music already but has been faded out.
static void ResumeGachaPerformanceMusic()
{
    SoundManager& sound = *SoundManager::Instance();
    sound.StopRoutineBGM();
    const AudioSource* music = sound.audioBGM();
    const bool hasFadedOut = music && music->clip && !music->IsPlaying() &&
                             GachaPerformanceMusic.find(music->clip->name) != std::string_view::npos;
    sound.PlayBGM(GachaPerformanceMusic, /*loop=*/true, /*force=*/hasFadedOut, /*saveBGM=*/true);
}

void Controller_GachaFighter::OnGachaResult()
{
    // A second call would drop another scene from the stack.
    if (!SceneManager::IsCurrentScene(SceneType::Lobby_GachaFighter))
        return;
    ResumeGachaPerformanceMusic();
    UIManager& ui = *UIManager::Instance;
    ui.BringToTop(eUIType::V_GachaFighter_canvas);
    if (ui.IsCurrentUI(eUIType::V_GachaFighter_canvas))
        ui.CloseCurrentUI();
    SoundManager::Instance()->StopCurrentSFXSound();

    // The way back from the results skips this scene.
    SceneManager::RemovePreviousPop();
    SceneManager::ChangeCurrentScene(SceneType::Lobby_GachaResult, /*loadingImage=*/false, LoadingTipType::None,
                                     std::make_shared<GachaParam>(m_gachaData));
}
