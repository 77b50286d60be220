#include "economy/gacha/UIPopup_GachaIntro.h"

#include "app/messages/TelegramCenter.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"
#include "core/ids/scenes.h"
#include "economy/gacha/GachaParam.h"

REGISTER(UIPopup_GachaIntro, "P_gachaIntro_canvas");

void UIPopup_GachaIntro::Open(std::shared_ptr<GachaData> gacha)
{
    OpenPopup(&UIPopup_GachaIntro::Play, std::move(gacha));
}

void UIPopup_GachaIntro::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::SimpleCutscene::Event1);
}

void UIPopup_GachaIntro::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIPopup_GachaIntro::Play(std::shared_ptr<GachaData> gacha)
{
    m_gachaData = std::move(gacha);
    SoundManager::Instance()->StopFadeOutBGM(2);
    m_cutScene->Stop();
    m_cutScene->Play();
}

void UIPopup_GachaIntro::HandleMessage(const Telegram& telegram)
{
    if (m_gachaData && telegram.dataString == "gachaintroanimationend")
        IntroEnd();
}

void UIPopup_GachaIntro::IntroEnd()
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby_GachaFighter, /*loadingImage=*/false, LoadingTipType::None,
                                     std::make_shared<GachaParam>(std::exchange(m_gachaData, nullptr)));
}
