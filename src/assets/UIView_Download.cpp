#include "assets/UIView_Download.h"

#include "app/popups/ToolsQuit.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/net.h"
#include "core/text/Format.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "platform/MarketingSDK.h"

REGISTER(UIView_Download, "V_DownloadCDN_canvas");

void UIView_Download::SetDefaultTexture(bool overwrite)
{
    if (m_texBG->texture && !overwrite)
        return;
    m_texBG->SetEnabled(m_texBG->texture);
    StartRoutine(AssetBundleManager::LoadStreamingTexture(std::string(StringDefine::DefaultLoadingFullPath),
                                                          [this](Texture* picture) { SetPicture(picture); }));
}

void UIView_Download::SetPicture(Texture* picture)
{
    if (Texture* earlier = std::exchange(m_picture, picture))
        Destroy(earlier);
    m_texBG->texture = picture;
    m_texBG->SetEnabled(picture);
}

void UIView_Download::OnDestroyed()
{
    if (Texture* picture = m_picture)
        Destroy(picture);
    UIBase::OnDestroyed();
}

void UIView_Download::SetText(std::string text)
{
    if (!text.empty())
        m_txtText->text = std::move(text);
}

void UIView_Download::SetProgressValue(float value)
{
    m_prgDownloadBar->fillAmount = value;
    m_txtProgress->text = core::FormatForPlayer("{0:F02}%", value * 100);
    const auto percent = static_cast<int32_t>(std::clamp(value, 0.0f, 1.0f) * 100);
    if (m_lastSendPercent / 10 >= percent / 10)
        return;
    m_lastSendPercent = percent;
    ReportMilestone(value);
}

void UIView_Download::ReportMilestone(float value)
{
    if (value > 0.25f && !m_sendedFunnelLog_25) {
        m_sendedFunnelLog_25 = true;
        MarketingSDK::SendAppEvent(MarketingSDK::Event::cdn_download_25p);
    } else if (value > 0.5f && !m_sendedFunnelLog_50) {
        m_sendedFunnelLog_50 = true;
        NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::CDNDownload50);
        MarketingSDK::SendAppEvent(MarketingSDK::Event::cdn_download_50p);
    } else if (value > 0.75f && !m_sendedFunnelLog_75) {
        m_sendedFunnelLog_75 = true;
        MarketingSDK::SendAppEvent(MarketingSDK::Event::cdn_download_75p);
    }
}

bool UIView_Download::EscapeEvent()
{
    Ombrine::Tools::ShowGameQuit();
    return true;
}
