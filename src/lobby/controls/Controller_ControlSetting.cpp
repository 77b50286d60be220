#include "lobby/controls/Controller_ControlSetting.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "battle/ui/layout/ControlSettingableButton.h"
#include "battle/ui/layout/UIView_ControlSetting.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/StorageData.h"
#include "engine/scene/SceneObject.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PlayerCalls.h"

namespace control_setting {
constexpr float NoticeSeconds = 3;
constexpr PlayerStorageType Category =
    ControlSettingStorage::UsePcStyle() ? PlayerStorageType::ControlSetting_PC : PlayerStorageType::ControlSetting;

// Reads the places that the controls have in the template of the battle's pad.
ControlSettingStorage DefaultLayout()
{
    UIBase* pad = UIManager::Instance->OpenUI(eUIType::V_Controller_canvas, /*push=*/false);
    if (!pad)
        return {};
    std::vector<IControlSettingable*> controls;
    for (ControlSettingableButton* control : pad->object->FindAllBelow<ControlSettingableButton>(Which::All))
        controls.push_back(control);
    ControlSettingStorage layout = ControlSettingStorage::Create(controls);
    pad->SetActive(false);
    return layout;
}

// An error popup may be open, which ChangeUI would close instead.
void Leave()
{
    UIManager::Instance->ChangeViewUI(SceneType::Lobby);
}
} // namespace control_setting

void Controller_ControlSetting::OpenUI()
{
    const auto received = [this](const GameData::StorageData& stored) { RecvStorageGet(stored); };
    const auto refused = [this](int32_t) { StartRoutine(LeaveAfterError(control_setting::Leave)); };
    NetworkManager::WEB<PlayerCalls>()
        ->SendPlayerStorageGetWithRetry(control_setting::Category, {this, received})
        .OnErrorOk([] {})
        .OnRefused({this, refused});
}

void Controller_ControlSetting::RecvStorageGet(const GameData::StorageData& stored)
{
    ControlSettingStorage layout;
    if (stored.Version == ControlSettingStorage::StorageVersion && !stored.Datas.empty())
        layout = ControlSettingStorage::Create(stored);
    if (layout.DataList.empty())
        layout = control_setting::DefaultLayout();
    InitializeUI();
    StartHistory(std::move(layout));
}

void Controller_ControlSetting::InitializeUI()
{
    m_view = OpenView<UIView_ControlSetting>();
    if (!m_view)
        return;

    // The view outlives the visit, and so do its callbacks.
    const auto action = [this](void (Controller_ControlSetting::*method)()) {
        return Then<>{this, [this, method] { (this->*method)(); }};
    };
    m_view->SetCallback(action(&Controller_ControlSetting::OnExit), action(&Controller_ControlSetting::OnReset),
                        action(&Controller_ControlSetting::OnSave), action(&Controller_ControlSetting::OnUndo),
                        action(&Controller_ControlSetting::OnRedo));
    m_view->StartEditing(action(&Controller_ControlSetting::CaptureSetting));
}

void Controller_ControlSetting::RefreshUI()
{
    if (!m_view)
        return;
    m_view->SetButtonPositionAll(m_model.GetCurrentHistory());
    m_view->SetDimUndo(!m_model.CanPrevHistoryIndex());
    m_view->SetDimRedo(!m_model.CanNextHistoryIndex());
    m_view->SetDimSave(!m_model.IsChanged());
    m_view->SetDimReset(m_model.IsEmptyHistroy());
    if (UIUnit_ControlSettingButton* selected = m_view->FindSelectedButton())
        selected->UpdateScaleText();
}

void Controller_ControlSetting::StartHistory(ControlSettingStorage layout)
{
    m_model.Initialize(std::move(layout));
    RefreshUI();
    if (m_view)
        m_view->ResetButtonUI();
}

void Controller_ControlSetting::CaptureSetting()
{
    m_model.AddHistory(m_view->CurrentLayout());
    m_model.LastHistoryIndex();
    RefreshUI();
}

void Controller_ControlSetting::OnUndo()
{
    m_model.PrevHistoryIndex();
    RefreshUI();
}

void Controller_ControlSetting::OnRedo()
{
    m_model.NextHistoryIndex();
    RefreshUI();
}

WebCall Controller_ControlSetting::SendStorageSet(std::string text, Then<> stored)
{
    m_saving = NetworkManager::WEB<PlayerCalls>()->Send_PlayerStorageSet(control_setting::Category, std::move(text),
                                                                         std::move(stored));
    return m_saving;
}

// The history starts again only when the server has the layout, so a save that failed can be repeated.
void Controller_ControlSetting::OnSave()
{
    using control_setting::NoticeSeconds;
    if (m_saving.IsPending())
        return;
    if (!m_model.IsChanged())
        return Notice("System.Corvane.EditButton.DisableBtn.Name", NoticeSeconds);

    ControlSettingStorage layout = m_view->CurrentLayout();
    std::string text = layout.Serialize();
    const auto saved = [this, layout] {
        StartHistory(layout);
        Notice("System.Corvane.EditButton.SuccessSave.Name", NoticeSeconds);
    };
    const auto refused = [this](int32_t) {
        if (m_view)
            m_view->ResetButtonUI();
        Notice("System.Corvane.EditButton.FailSave.Name", NoticeSeconds);
    };
    SendStorageSet(std::move(text), {this, saved}).OnRefused({this, refused});
}

void Controller_ControlSetting::OnReset()
{
    if (m_model.IsEmptyHistroy())
        return Notice("System.Corvane.EditButton.DisableBtn.Name", control_setting::NoticeSeconds);
    UIManager::Instance->ShowSystemMsg(FormatTag("System.Corvane.EditButton.ResetPopupTitle.Name"),
                                       FormatTag("System.Corvane.EditButton.ResetPopupText.Name"),
                                       SystemMsgType::Type_OkCancel, Then<>{this, [this] { SendReset(); }}, nullptr);
}

void Controller_ControlSetting::SendReset()
{
    const auto done = [this] {
        StartHistory(control_setting::DefaultLayout());
        Notice("System.Corvane.EditButton.ResetSuccessText.Name", control_setting::NoticeSeconds);
    };
    SendStorageSet("", {this, done});
}

void Controller_ControlSetting::OnExit()
{
    if (!m_model.IsChanged())
        return control_setting::Leave();
    UIManager::Instance->ShowSystemMsg_CustomButton(
        FormatTag("System.Corvane.EditButton.ExitPopupTitle.Name"),
        FormatTag("System.Corvane.EditButton.ExitPopupText.Name"),
        FormatTag("System.Corvane.EditButton.ExitPopupSaveBtn.Name"),
        FormatTag("System.Corvane.EditButton.ExitPopupExitBtn.Name"), SystemMsgType::Type_OkCloseAndHideBack,
        Then<>{this, [this] { SaveAndLeave(); }}, Then<>{this, control_setting::Leave});
}

// The player has asked to leave, and does so after a refusal too.
void Controller_ControlSetting::SaveAndLeave()
{
    SendStorageSet(m_view->CurrentLayout().Serialize(), {this, control_setting::Leave})
        .OnRefused({this, [](int32_t) { control_setting::Leave(); }});
}
