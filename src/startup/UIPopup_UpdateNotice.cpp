#include "startup/UIPopup_UpdateNotice.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "core/text/StringFormatter.h"
#include "engine/system/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "net/web/ServerConfig.h"

REGISTER(UIPopup_UpdateNotice);

void UIPopup_UpdateNotice::Open(bool isForce, const std::string& message, Then<> onUpdateLater)
{
    m_isForceUpdate = isForce;
    m_onUpdateLater = std::move(onUpdateLater);
    m_objForceUpdateBtn->object->SetActive(true);
    m_objUpdateLaterBtn->object->SetActive(!isForce);
    m_txtUpdateMsgMid->text = message.empty() ? FormatTag(isForce ? ForceUpdateTag : RecommendUpdateTag) : message;
    m_txtCurrentVersion->text = FormatTag(VersionTag, ServerConfig::AppVersion());
    SetActive(true);
}

void UIPopup_UpdateNotice::ProcessNextOK()
{
    Application::OpenAddress(GameDefine::marketURL);
}

void UIPopup_UpdateNotice::ProcessNextCancel()
{
    if (m_isForceUpdate)
        return SceneManager::RestartGame();
    SetActive(false);
    m_onUpdateLater();
}
