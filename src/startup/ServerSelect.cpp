#include "startup/ServerSelect.h"

#include "app/scenes/LoadManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/TableUpdateManager.h"
#include "engine/system/Input.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/web/WebPipeline.h"
#include "platform/MarketingSDK.h"
#include "startup/VelquorSLogic.h"

#include <nlohmann/json.hpp>

REGISTER(ServerSelect);

static void StartSDKs()
{
    VelquorSLogic::InitializeSDK();
    MarketingSDK::Initialize();
}

static std::string DescribeServer(const Json& entry, const std::string& name)
{
    const auto label = entry.find("label");
    return fmt::format("{} ({})\nGooglePlay\n{}", ServerConfig::AppVersion(), NameOf(GameDefine::DeviceGraphicsFormat),
                       label != entry.end() && label->is_string() ? label->get<std::string>() : name);
}

void ServerSelect::OnCreated()
{
    LocalPrefsManager::DisplayServerLabel.clear();
    m_objPleaseWait->SetActive(false);
}

void ServerSelect::OnStarted()
{
    StartRoutine(SelectServer());
}

void ServerSelect::OnFrame()
{
    if (!Input::WentDown(Key::Escape))
        return;
    if (Controller_NetworkError::IsOpenUI() || LoadManager::Instance()->IsLoadingInProgress() ||
        NetworkManager::WEB<WebPipeline>()->IsRequestLock() || NetworkManager::IsResponseWaiting())
        return;
    if (m_popupServerNotice->isActive())
        m_popupServerNotice->OnClickClose();
    else if (m_popupUpdateNotice->isActive())
        m_popupUpdateNotice->ProcessNextCancel();
}

Routine ServerSelect::SelectServer()
{
    co_await ResourcesAssetsLoader::Init();
    co_await ResourcesAssetsLoader::LoadBuiltinTables();
    m_objPleaseWait->SetActive(true);
    ServerConfig::FetchServerConfig({this, [this](const ServerConfig::Fetched& fetched) {
                                         m_fetched = fetched;
                                         if (m_isIntroEnd)
                                             CheckResultServerConfig();
                                     }});
}

void ServerSelect::SetIntroEnd(bool hasEnded)
{
    const bool hadEnded = std::exchange(m_isIntroEnd, hasEnded);
    if (!hasEnded || hadEnded)
        return;
    if (HasOutcome())
        CheckResultServerConfig();
    else
        m_objPleaseWait->SetActive(true);
}

void ServerSelect::CheckResultServerConfig()
{
    using enum ServerConfig::CheckVersionUp;
    m_objPleaseWait->SetActive(false);
    const Then<> selectTarget{this, [this] { DoSelectServer(m_fetched.Target()); }};
    switch (m_fetched.result) {
    case CheckVersion_Done: return selectTarget();
    case CheckVersion_RecommendUp:
        return m_popupUpdateNotice->Open(/*isForce=*/false, GameDefine::appVersionUpMessage, selectTarget);
    case CheckVersion_ForceUp: return m_popupUpdateNotice->Open(/*isForce=*/true, GameDefine::appVersionUpMessage, {});
    case CheckVersion_Maintenance: return ShowMaintenance();
    case CheckVersion_NotFoundConfig: return m_popupUpdateNotice->NotFoundConfig();
    case CheckVersion_Error: return VelquorSLogic::OnErrorServerConfigLoadFailed();
    default: return m_popupServerNotice->Open("An error occurred while reading CDN Config.");
    }
}

// The popup opens one of the publisher's pages, which needs the entry's settings and the SDK.
void ServerSelect::ShowMaintenance()
{
    if (const Json* entry = m_fetched.Entry(m_fetched.Target()))
        ServerConfig::ParseConfigServerInfo(entry);
    StartSDKs();
    m_popupServerNotice->Open(GameDefine::serverCheckMessage);
}

void ServerSelect::DoSelectServer(const std::string& name)
{
    if (m_isSelectedServer)
        return;
    const Json* entry = m_fetched.Entry(name);
    if (!entry)
        return m_popupServerNotice->Open(GameDefine::serverCheckMessage);
    ServerConfig::ParseConfigServerInfo(entry);
    m_isSelectedServer = true;

    // Another server has other tables, even under the same version.
    if (LocalPrefsManager::SelectedServerName() != name)
        TableUpdateManager::ResetTablePackInfo(/*resetVersion=*/true);
    LocalPrefsManager::SetSelectedServerName(name);

    StartSDKs();
    LocalPrefsManager::DisplayServerLabel = DescribeServer(*entry, name);
    World::Load("3.PatchScene");
}
