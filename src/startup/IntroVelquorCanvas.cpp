#include "startup/IntroVelquorCanvas.h"

#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "app/sound/VideoHandler.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/scene/NativeScreen.h"
#include "core/scene/ToolsProgram.h"
#include "core/text/Global.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/RenewCalls.h"
#include "platform/AdvertisingIdentifier.h"
#include "platform/DeviceInfo.h"
#include "qa/agent/OruSDK.h"

REGISTER(IntroVelquorCanvas);

static void AddAccountFormatters()
{
    StringFormatter& formatter = StringFormatter::Instance();
    formatter.AddCustomFormatter("UserName", [](std::string_view) { return MyInfo::Account()->Nickname; });
    formatter.AddCustomFormatter("UserRank", [](std::string_view format) {
        return core::FormatForPlayer("{0:" + std::string(format) + "}", MyInfo::Account()->AccountLevel());
    });
}

void IntroVelquorCanvas::OnCreated()
{
    RenewCalls::EnableRenew = false;
    LanguageManager::SetLanguageType(LocalPrefsManager::GameLanguage());
    if (!m_serverSelect)
        m_serverSelect = object->FindBelow<ServerSelect>();
    OruSDK::Init();

    // The running time counts from its first reading.
    GameDefine::AppRunningTime();

    SoundManager::Instance()->LoadSoundList();

    // Only when the program starts, and not when the game restarts: the flag is true from here on.
    if (!std::exchange(GameDefine::isFirstRun, true))
        LocalPrefsManager::SetShortCutItemData(DeviceInfo::GetShortcutItemData());

    GameDefine::DeviceGraphicsFormat = GraphicsFormat::ASTC;
    OptionManager::Instance()->InitOnIntro();
    Ombrine::Tools::Init();
    Application::Machine().neverSleeps = true;
    OptionManager::Instance()->SetFramerate(OptionManager::Framerate::OutGame);
    KeySettingManager::Instance()->InitMappingType();
    AddAccountFormatters();

    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::AppLaunched);
    PrepareVideoPlayer();
    AdvertisingIdentifier::SetADID();
    Ombrine::Global::CheckCultureInfo();
}

void IntroVelquorCanvas::OnFrame()
{
    NativeScreen::CheckScreenOrientation();
}

void IntroVelquorCanvas::PrepareVideoPlayer()
{
    m_serverSelect->SetIntroEnd(false);
    m_videoHandler = VideoHandler::Create(object->FindAbove<Canvas>()->transform, VideoHandler::Depth::InFront);
    if (!m_videoHandler)
        return VideoEnd();
    m_videoHandler->SetClipOnSteamingAssetsPath(INTRO_MOVIE);
    m_videoHandler->Play({this, [this] { VideoEnd(); }}, {});
}

void IntroVelquorCanvas::VideoEnd()
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::CI_Played);
    if (m_videoHandler)
        m_videoHandler->object->SetActive(false);
    m_serverSelect->SetIntroEnd(true);
}
