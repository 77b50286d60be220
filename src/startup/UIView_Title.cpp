#include "startup/UIView_Title.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/netcode/loop/SimulationFrameAssistant.h"
#include "core/ids/account.h"
#include "core/ids/purchase.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PlayerCalls.h"
#include "platform/SNSManager.h"
#include "startup/SceneLogin.h"

REGISTER(UIView_TitleAnimation, "V_TitleAnimation_canvas");
REGISTER(UIView_Title, "V_Title_canvas");

void UIView_Title::Initialize()
{
    m_bClickedStartButton = false;
    ChangeStep(eTitleStep::Idle);
    m_txtAppVersion->text = LocalPrefsManager::DisplayServerLabel;
    UIBase::Initialize();
    SyncSimulation::SimulationFrameAssistant::ResetFrameAssist();
}

void UIView_Title::StartTitleView()
{
    if (!std::exchange(m_bClickedStartButton, true))
        StartGetSession();
}

void UIView_Title::StartGetSession()
{
    ChangeStep(eTitleStep::SessionStart);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_StartButton, std::string_view());
}

void UIView_Title::OfferAnotherSession()
{
    m_bClickedStartButton = false;
    m_userAlreadyTapped = false;
    m_objTabToStart->SetActive(true);
    m_objConnecting->SetActive(false);
}

void UIView_Title::StartTableLoading()
{
    ChangeStep(eTitleStep::LoadTables);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::Request_LoadingTableData);
}

void UIView_Title::SetProgressValue(float fraction)
{
    if (fraction >= 1 && m_eTitleStep == eTitleStep::LoadTables)
        After(0.01, [this] { OnFinishedProgress(); });
}

void UIView_Title::OnFinishedProgress()
{
    if (m_eTitleStep == eTitleStep::LoadTables)
        OpenTabToStartPage(/*errorFallback=*/false);
}

void UIView_Title::OpenTabToStartPage(bool errorFallback)
{
    // The program was started for this purchase alone, and quits after it.
    if (MyInfo::IAPManager()->IsPCBillingProcess())
        return MyInfo::IAPManager()->PCBillingStart();

    if (MyInfo::Instance()->HasCharacter) {
        NetworkManager::WEB<PlayerCalls>()->Send_PlayerStorageSet(
            PlayerStorageType::PCBillingStatus, static_cast<int32_t>(VYRIAP_VyrIAPManager_PCBillingStatus::Unknown));
    }
    m_wasRefused = errorFallback;
    ChangeStep(eTitleStep::TabToStart);
    if (std::exchange(m_userAlreadyTapped, false) && !errorFallback)
        OnClickPage();
}

void UIView_Title::OnClickPage()
{
    if (m_eTitleStep == eTitleStep::SessionStart)
        StartTitleView();
    if (m_eTitleStep == eTitleStep::SessionStart || m_eTitleStep == eTitleStep::LoadTables) {
        UIManager::Instance->ShowIndicator(true, IndicatorCall::WEB);
        m_userAlreadyTapped = true;
    }
    if (m_eTitleStep != eTitleStep::TabToStart)
        return;

    const Then<> enter{this, [this] { ChangeStep(eTitleStep::EnterTheGame); }};
    const bool playsAsGuest = GameDefine::guestChannel && !LocalPrefsManager::NeedGuestConnect();
    if (SNSManager::IsConnectedAccount() || playsAsGuest)
        enter();
    else
        SNSManager::OpenSignInChannelPopup(enter);
}

void UIView_Title::ChangeStep(eTitleStep step)
{
    m_eTitleStep = step;
    if (step == eTitleStep::TabToStart)
        return ShowTapToStart();
    if (step == eTitleStep::EnterTheGame)
        return EnterTheGame();
    if (step == eTitleStep::InputSecurityCodes)
        return;
    m_objTabToStart->SetActive(false);
    m_objConnecting->SetActive(true);
}

void UIView_Title::ShowTapToStart()
{
    SoundManager::ReadyForUISound = true;

    // A start through one of the launcher's shortcuts needs no tap.
    const auto* login = dynamic_cast<const SceneLogin*>(SceneManager::currentScene());
    const bool entersByItself =
        !m_wasRefused && login && login->UserDataExists && LocalPrefsManager::HasShortcutItemData();
    m_objTabToStart->SetActive(!entersByItself);
    m_objConnecting->SetActive(entersByItself);
    if (entersByItself)
        MessageDispatcher::DispatchDelayedMessageToScene(0, TelegramMessage::UI::Request_EnterTheGame, 0, 1);
    else
        m_txtCompany->text = FormatTag(GameDefine::titleStringTag);
}

void UIView_Title::EnterTheGame()
{
    LocalPrefsManager::SetNeedGuestConnect(false);
    SoundManager::ReadyForUISound = true;
    SoundManager::Instance()->PlayUISound(UISoundFileType::TouchTitle);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::Request_EnterTheGame);
}
