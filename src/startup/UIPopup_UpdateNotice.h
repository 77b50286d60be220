#pragma once
#include "app/ui/PopupBase.h"

// Tells the player of a newer version of the application. It stands in the intro scene, outside of the UI stack.
class UIPopup_UpdateNotice : public PopupBase {
public:
    static constexpr std::string_view ForceUpdateTag = "BuildSystem.Client.Update.Text2.Name";
    static constexpr std::string_view RecommendUpdateTag = "BuildSystem.Client.Update.Text3.Name";
    static constexpr std::string_view VersionTag = "BuildSystem.Client.Update.Version.Name";

    // An empty message shows the standard text. A forced update can't be put off.
    void Open(bool isForce, const std::string& message, Then<> onUpdateLater);

    // The servers no longer know this version.
    void NotFoundConfig() { Open(/*isForce=*/true, "", {}); }

    // Opens the store. The popup stays.
    void ProcessNextOK();

    // Puts the update off or, when it is forced, restarts the game.
    void ProcessNextCancel();

    void OnClickClose() override { ProcessNextCancel(); }

private:
    Then<> m_onUpdateLater;
    bool m_isForceUpdate = false;

    Child<Text> m_txtUpdateMsgMid;
    Child<Text> m_txtCurrentVersion;
    Child<Button> m_objForceUpdateBtn;
    Child<Button> m_objUpdateLaterBtn;
    FIELDS_OF(UIPopup_UpdateNotice, PopupBase, m_txtUpdateMsgMid, m_txtCurrentVersion, m_objForceUpdateBtn,
              m_objUpdateLaterBtn)
    METHODS(UIPopup_UpdateNotice, (ProcessNextOK, m_objForceUpdateBtn), (ProcessNextCancel, m_objUpdateLaterBtn))
};
