#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// Shows how far the download before play has come, and reports its milestones.
class UIView_Download : public UIBase {
public:
    // Without `overwrite`, a picture that is there already stays.
    void SetDefaultTexture(bool overwrite);

    // An empty text changes nothing.
    void SetText(std::string text);

    void SetProgressValue(float value);

    void OnStarted() override { SetDefaultTexture(/*overwrite=*/true); }

    void OnDestroyed() override;
    bool EscapeEvent() override;

private:
    void SetPicture(Texture* picture);
    void ReportMilestone(float value);

    int32_t m_lastSendPercent = 0;
    bool m_sendedFunnelLog_25 = false;
    bool m_sendedFunnelLog_50 = false;
    bool m_sendedFunnelLog_75 = false;

    // The view destroys the picture that it has loaded.
    Ref<Texture> m_picture;

    Child<RawImage> m_texBG;
    Child<Image> m_prgDownloadBar;
    Child<Text> m_txtText;
    Child<Text> m_txtProgress;
    FIELDS_OF(UIView_Download, UIBase, m_texBG, m_prgDownloadBar, m_txtText, m_txtProgress)
};
