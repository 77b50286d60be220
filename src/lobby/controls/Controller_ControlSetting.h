#pragma once
#include "app/scenes/ScreenController.h"
#include "lobby/controls/Model_ControlSetting.h"
#include "net/web/WebCall.h"

class UIView_ControlSetting;

// Runs the editor of the on-screen controls: loads the layout from the server, keeps the history of its changes, and
// saves or resets it. The editor opens only when the stored layout has arrived.
class Controller_ControlSetting : public ScreenController {
public:
    void OpenUI() override;

private:
    void RecvStorageGet(const GameData::StorageData& stored);
    void InitializeUI();
    void RefreshUI();
    void StartHistory(ControlSettingStorage layout);
    void CaptureSetting();

    void OnUndo();
    void OnRedo();
    void OnSave();
    void OnReset();
    void OnExit();
    void SendReset();
    void SaveAndLeave();
    WebCall SendStorageSet(std::string text, Then<> stored);

    Model_ControlSetting m_model;
    WebCall m_saving;
    Ref<UIView_ControlSetting> m_view;
};
