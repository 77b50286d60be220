#include "app/loading/LoadingScreen.h"

#include "app/ui/PictureHold.h"
#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "battle/ui/results/UIPage_InGameLoadingScreen.h"
#include "core/ids/scenes.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "net/web/WebPipeline.h"

REGISTER(LoadingIndicator);
REGISTER(LoadingScreen);

bool LoadingIndicator::bShowLoadingIndicator() const
{
    return m_isShown && m_objLoadingIndicator;
}

void LoadingIndicator::ShowIndicator(bool show)
{
    m_isShown = show;
    if (show)
        Update();
}

void LoadingIndicator::OnLateFrame()
{
    Update();
}

void LoadingIndicator::Update()
{
    constexpr double LongestPause = 0.05; // seconds
    const double now = Clock::UnscaledTime();
    if (m_isShown)
        m_signEnds = now + LongestPause;
    else if (PictureHold::IsKept())
        m_signEnds = 0; // Nobody has seen the sign, so it must not flash up now.
    if (!m_objLoadingIndicator)
        return;
    m_objLoadingIndicator->SetActive(now < m_signEnds);
    if (const Ref<Image> cover = m_objLoadingIndicator->Get<Image>())
        cover->SetEnabled(m_isShown);
}

void LoadingScreen::OnCreated()
{
    UIBase::OnCreated();
    EnableLoadingScreen(false);
}

void LoadingScreen::OnDestroyed()
{
    DropPicture();
    UIBase::OnDestroyed();
}

void LoadingScreen::ShowLoadingScreen(bool show, bool withPicture)
{
    if (bShowLoadingScreen() == show)
        return;
    LoadDoneLoadingTexture = false;
    if (m_loadingIndicator)
        m_loadingIndicator->ShowIndicator(false);
    if (m_UICamera)
        m_UICamera->depth = show ? 50 : 60;

    const bool isShown = show && withPicture;
    EnableLoadingScreen(isShown);
    if (m_pageInGameLoadingScreen)
        m_pageInGameLoadingScreen->SetActive(false);
    EngineExts::SafeSetActive(m_objLoadingBlackBG, isShown);
    EngineExts::SafeSetActive(m_objPatternLoading, false);
    EngineExts::SafeSetActive(m_objTip, false);
    EngineExts::SafeSetActive(m_texLoading, withPicture);
    DropPicture();
    if (isShown) {
        StartRoutine(AssetBundleManager::LoadStreamingTexture(std::string(StringDefine::DefaultLoadingFullPath),
                                                              [this](Texture* picture) { ShowPicture(picture); }));
        return;
    }
    ShowIndicator(false, IndicatorCall::None);
    LoadDoneLoadingTexture = true;
    DownloadManager::PurgeBannerCache(/*banners=*/false);
}

void LoadingScreen::ShowPicture(Texture* picture)
{
    if (!picture)
        return EngineExts::SafeSetActive(m_objPatternLoading, true);
    if (!m_rawLoadingImage || m_rawLoadingImage->texture)
        return Destroy(picture);
    m_rawLoadingImage->texture = picture;
    m_rawLoadingImage->SetEnabled(true);
}

void LoadingScreen::DropPicture()
{
    if (!m_rawLoadingImage)
        return;
    if (Texture* picture = std::exchange(m_rawLoadingImage->texture, nullptr))
        Destroy(picture);
    m_rawLoadingImage->SetEnabled(false);
}

void LoadingScreen::ShowIndicator(bool show, IndicatorCall)
{
    if (!m_loadingIndicator || (show && bShowLoadingScreen()))
        return;
    m_loadingIndicator->ShowIndicator(show || (WebPipeline::IsScreenCovered() && !bShowLoadingScreen()));
}

void LoadingScreen::EnableLoadingScreen(bool enable)
{
    EngineExts::SafeSetActive(m_objLoadingScreen, enable);
}

void LoadingScreen::SetUICamera(engine::Camera* camera)
{
    m_UICamera = camera;
}

bool LoadingScreen::bShowLoadingScreen() const
{
    return m_objLoadingScreen && m_objLoadingScreen->IsActive();
}

bool LoadingScreen::bShowLoadingIndicator() const
{
    return m_loadingIndicator && m_loadingIndicator->bShowLoadingIndicator();
}

void LoadingScreen::SetInGameLoadingScreenUI(UIPage_InGameLoadingScreen* page)
{
    m_pageInGameLoadingScreen = page;
    page->SetActive(false);
    page->transform->SetParent(m_inGameLoadingScreenRoot ? m_inGameLoadingScreenRoot->transform : transform,
                               Keep::Local);
}

void LoadingScreen::SetInGameLoadingScreenData(const std::string& title, const MatchUserData& left,
                                               const MatchUserData& right, bool isMySideLeft)
{
    if (!m_pageInGameLoadingScreen)
        return;
    m_pageInGameLoadingScreen->Initialize();
    m_pageInGameLoadingScreen->SetData(title, left, right, isMySideLeft);
}

void LoadingScreen::SetInGameLoadingScreenData(const std::string& title, const std::vector<const MatchUserData*>& left,
                                               const std::vector<const MatchUserData*>& right, bool isMySideLeft)
{
    if (!m_pageInGameLoadingScreen)
        return;
    m_pageInGameLoadingScreen->Initialize();
    m_pageInGameLoadingScreen->SetData(title, left, right, isMySideLeft);
}

// --- Nothing calls these yet ---

bool LoadingScreen::IsLoadedInGameLoadingScreenUI() const
{
    return m_pageInGameLoadingScreen;
}
