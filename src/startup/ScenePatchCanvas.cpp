#include "startup/ScenePatchCanvas.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/ProhibitedWordsManager.h"
#include "app/sound/SoundManager.h"
#include "app/sound/VideoHandler.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/text/FontManager.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "engine/audio/Audio.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Material.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "platform/DeviceInfo.h"
#include "platform/MarketingSDK.h"
#include "sdk/session/Util.h"

REGISTER(ScenePatchCanvas);

static void ChooseProhibitedWords()
{
    const LanguageManager::eLanguage language = LanguageManager::LanguageType();
    if (language == LanguageManager::eLanguage::ja || language == LanguageManager::eLanguage::ko)
        TableData::ProhibitedWordsTable::ApplyLanguage();
    else
        ProhibitedWordsManager::ApplyLanguage();
}

void ScenePatchCanvas::OnCreated()
{
    ChooseProhibitedWords();
    m_objInputPid->SetActive(false);
    DeviceInfo::SetMovieSkippable(true);
    m_sdDownloadBar->Set(0);

    s_this = this;
    s_uiroot = object->FindAbove<Canvas>()->object;
    World::KeepAcrossLoads(s_uiroot);
    Material::SetGlobal("_DPI", {Application::Machine().dotsPerInch, 0, 0, 0});

    const Then<VelquorS::IDFAPermissionState> answered{this, [this](VelquorS::IDFAPermissionState state) {
                                                           MarketingSDK::AuthorizedIDFA(
                                                               state == VelquorS::IDFAPermissionState::Authorized);
                                                           InitServices();
                                                       }};
    if (GameDefine::requestIDFA)
        VelquorS::Util::RequestIDFAPermission(answered);
    else
        answered(VelquorS::IDFAPermissionState::NotSupported);
}

void ScenePatchCanvas::OnStarted()
{
    SoundManager::Instance()->PlayBGM(m_preTitleBGM.Get(), /*loop=*/true, /*force=*/true, /*saveBGM=*/true);
    m_videoHandler = VideoHandler::Create(transform, VideoHandler::Depth::Behind);
    if (!m_videoHandler)
        return;
    m_videoHandler->SetClipOnSteamingAssetsPath(m_introMoviePath);
    m_videoHandler->Play({this, [this] { OnMovieEnd(); }}, {.loop = true, .skippable = true});
}

// --- The display ---

bool ScenePatchCanvas::SetProgress(float fraction)
{
    if (!s_this)
        return false;
    s_this->m_sdDownloadBar->Set(fraction);
    s_this->m_txtPercentText->text = core::FormatForPlayer("{0:n1}%", fraction * 100);
    return true;
}

void ScenePatchCanvas::HideRoot()
{
    if (s_uiroot)
        s_uiroot->SetActive(false);
}

void ScenePatchCanvas::ShowRoot()
{
    if (!s_uiroot)
        return;
    s_uiroot->SetActive(true);
    s_this->SetView(PatchView::WaitingView);
}

void ScenePatchCanvas::DestroyAndPurge()
{
    Destroy(std::exchange(s_uiroot, nullptr));
    s_this = nullptr;
}

void ScenePatchCanvas::SetView(PatchView view)
{
    if (view == PatchView::TermsOfServiceView)
        m_objTermsOfServiceView->SetActive(true);
    else
        m_objPleaseWait->SetActive(view == PatchView::WaitingView);
}

// --- The terms ---

void ScenePatchCanvas::InitServices()
{
    if (GameDefine::useEULA && !LocalPrefsManager::AgreedTermsOfService())
        CheckTermsOfService();
    else
        CheckTableUpdates();
}

void ScenePatchCanvas::CheckTermsOfService()
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::OpenTerms);
    TermsOfService::Show([self = Ref(this)](TermsOfService::UIViewState state, int32_t resultCode,
                                            const VelquorS::MaybeText&, const TermsOfService::ResultData& data) {
        if (self)
            self->OnTermsAnswer(state, resultCode, data);
    });
}

// A view that closes counts as accepted whatever its code: a refusal arrives as a failure.
void ScenePatchCanvas::OnTermsAnswer(TermsOfService::UIViewState state, int32_t resultCode,
                                     const TermsOfService::ResultData& data)
{
    using Code = TermsOfService::ResultCode;
    if (state == TermsOfService::UIViewState::FAILED) {
        const int32_t code = Code::ConvertCommonErrorCode(resultCode);
        if (code != Code::RESULT_COMMON_ERR_API_ALREADY_CALLED && code != Code::RESULT_COMMON_ERR_ALREADY_SHOWING)
            OfferTermsAgain(/*wasRefused=*/code == Code::RESULT_CANCELED);
        return;
    }
    if (state != TermsOfService::UIViewState::CLOSED)
        return;

    const auto* agreements = std::get_if<TermsOfService::AgreementMap>(&data);
    if (agreements && resultCode == Code::RESULT_SUCCESS) {
        if (const auto offers = agreements->find("game_news_and_offers_ko"); offers != agreements->end())
            TermsOfService::SetInitialPushAllow(offers->second, offers->second, std::nullopt);
    }
    AcceptTerms();
}

void ScenePatchCanvas::OfferTermsAgain(bool wasRefused)
{
    using Error = Controller_NetworkError;
    const auto state =
        wasRefused ? Error::NetworkErrorState::TermsOfServiceError : Error::NetworkErrorState::VelquorSDKIsNotOnService;
    const auto detail = wasRefused ? Error::DetailReason::UserCanceled : Error::DetailReason::NetworkNoReachable;
    const Then<> again{this, [this] { CheckTermsOfService(); }};
    Error::ShowNetworkErrorMessage(state, {Error::ServerType::None, detail}, again, SceneManager::RestartGame);
}

void ScenePatchCanvas::AcceptTerms()
{
    if (std::exchange(m_hasAcceptedTerms, true))
        return;
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::TermsAgree);
    LocalPrefsManager::SetAgreedTermsOfService(true);
    m_objTermsOfServiceView->SetActive(false);
    CheckTableUpdates();
}

// --- Tables, bundles and fonts ---

void ScenePatchCanvas::CheckTableUpdates()
{
    SetView(PatchView::MovieView);
    DownloadManager::Instance()->CheckTableUpdates(m_txtProgressText, m_sdDownloadBar, m_txtPercentText,
                                                   Then<>{this, [this] { CheckVersionDone(); }});
}

void ScenePatchCanvas::CheckVersionDone()
{
    m_txtProgressText->text = FormatTag("BuildSystem.Maintenance.Text5.Name");
    AssetBundleManager::BaseDownloadingURL =
        engine::internal::LowerCase(fmt::format("{}/assets/aos/r{}/{}/", DownloadManager::m_szBaseURL,
                                                GameDefine::cdnVersion, NameOf(GameDefine::DeviceGraphicsFormat)));
    StartRoutine(InitBundlesAndFonts());
}

Routine ScenePatchCanvas::InitBundlesAndFonts()
{
    AssetBundleManager::Initialize();
    co_await AssetBundleManager::WaitForInitialize();

    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const std::string path(StringDefine::FontManagerPath);
    co_await assets->ResourceLoad(path);
    const SceneObject* fonts = assets->GetAsset(path);
    if (fonts && fonts->Get<VYRFont::FontManager>()) {
        VYRFont::FontManager::Instance()->Initialize(fonts->Get<VYRFont::FontManager>());
        VYRFont::FontManager::Instance()->SetCurrentLanguage(std::string(NameOf(LocalPrefsManager::GameLanguage())));
    }

    m_completeAssetBundleInit = true;
    m_txtProgressText->text = FormatTag("BuildSystem.Maintenance.Text6.Name");
    SetProgress(1);

    // A movie that has begun is played to the end of its pass.
    if (m_videoHandler && m_videoHandler->Status != VideoHandler::VideoPlayerStatus::ERROR)
        m_videoHandler->SetLoop(false);
    else
        GoTitle();
}

void ScenePatchCanvas::OnMovieEnd()
{
    if (!m_completeAssetBundleInit)
        return;
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::Opening_Played);
    m_videoHandler->object->SetActive(false);
    GoTitle();
}

void ScenePatchCanvas::GoTitle()
{
    SceneManager::ChangeCurrentScene(SceneType::TitleAnimation, /*loadingImage=*/true);
}

// --- Nothing calls these yet ---

void ScenePatchCanvas::ShowInputPidUI()
{
    m_ifPid->Set(LocalPrefsManager::PidOverride());
    m_objInputPid->SetActive(true);
}

void ScenePatchCanvas::RecvAgreement(bool hasAgreed)
{
    if (hasAgreed)
        AcceptTerms();
    else
        SetView(PatchView::TermsOfServiceView);
}
