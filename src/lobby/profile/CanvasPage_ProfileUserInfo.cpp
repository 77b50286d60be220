#include "lobby/profile/CanvasPage_ProfileUserInfo.h"

#include "app/popups/Notice.h"
#include "app/widgets/UIUnit_AccountExp.h"
#include "data/model/account/MyInfo.h"
#include "data/model/profile/ProfileData.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Text.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "lobby/profile/UIUnit_AccountTitle.h"

REGISTER(CanvasPage_ProfileUserInfo);
REGISTER(UIUnit_AccountExpInfo);

void CanvasPage_ProfileUserInfo::SetUserData(bool isMine, const GameData::ProfileData& profile)
{
    m_btnEdit->SetActive(isMine);
    m_objPID->SetActive(isMine);
    if (isMine)
        return ShowOwnAccount();
    m_unitExp->SetExp(profile.Exp);
    m_txtNickName->text = profile.NickName;
    m_unitAccountIcon->SetAccountIcon(profile.IconIndex, profile.IconFrameIndex);
    m_unitAccountTitle->SetData(profile.AccountTitleIndex, profile.AccountTitleBGIndex, profile.AccountTitleColorIndex);
}

void CanvasPage_ProfileUserInfo::ShowOwnAccount()
{
    m_unitExp->Initialize();
    m_txtNickName->text = MyInfo::Account()->Nickname;
    m_txtPID->text = MyInfo::Account()->PID;
    m_unitAccountIcon->SetAccountIcon();
    const AccountTitleManager* titles = AccountTitleManager::Instance();
    m_unitAccountTitle->SetData(titles->ApplyTitleData.get(), titles->ApplyFrameData.get());
    m_unitAccountTitle->SetColor(titles->ApplyColor);
}

void CanvasPage_ProfileUserInfo::SetSeasonInfo(const SeasonSlots& seasons)
{
    for (size_t card = 0; card < std::min(seasons.size(), m_unitSeasonInfoList.size()); ++card)
        m_unitSeasonInfoList[card]->SetSeasonData(seasons[card]);
}

void CanvasPage_ProfileUserInfo::OnClickCopyPID()
{
    Application::SetClipboard(m_txtPID->text);
    Notice("System.Corvane.AccountProfile.TimeNotice.Copy.Name");
}
