#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "sdk/bridge/Result.h"

class WebPacket;

// The login form of a PC edition. No screen of this edition opens it, and it signs nobody in.
class UIPopup_LoginPC_canvas : public UIBase {
public:
    // The publisher's website, without a "/" at its end. It is empty unless the program sets it.
    static inline std::string guideHost;

    static std::string GuideUrl() { return guideHost + "/en/pcplay"; }

    // An international domain counts in its ASCII form.
    static bool IsVaildEmail(std::string_view text);

    void Initialize() override;

    bool EscapeEvent() override { return true; }

    void OnChangeValueID(std::string text);
    void OnClickViewPW();
    void ShowPW(bool show);

    // The input method composes no characters while the password is typed.
    void OnSelectPW();
    void OnDeselectPW();

    void OnClickConnectGuide();
    void OnClickCloseGuide();
    void OnClickCancel();

    // A PC edition has to supply these.
    void SetData(VelquorS::ResultDelegate /*ended*/) {}

    void OnClickLogin() {}

    void OnClickRememberMe(bool) {}

    void CreateSession(std::string_view /*signIn*/, std::string_view /*country*/, std::string_view /*commonLog*/) {}

    void OnCreated() override;

    void OnDisabled() override { OnDeselectPW(); }

    // Nothing calls these yet.
    void OnSubmitPW(std::string_view) {}

    void Recv_SessionPcAuth(const WebPacket&) {}

private:
    Child<SceneObject> m_PageInput;
    Child<SceneObject> m_PageGuide;
    Child<TextField> m_inputID;
    Child<TextField> m_inputPW;
    Child<RawImage> m_texGuide;
    Child<Button> m_btnLogin;
    Child<SceneObject> m_objPWShow;
    Child<SceneObject> m_objPWHide;
    Child<Toggle> m_toggleSaveID;
    FIELDS_OF(UIPopup_LoginPC_canvas, UIBase, m_PageInput, m_PageGuide, m_inputID, m_inputPW, m_texGuide, m_btnLogin,
              m_objPWShow, m_objPWHide, m_toggleSaveID)
    METHODS(UIPopup_LoginPC_canvas, (OnChangeValueID, m_inputID), (OnClickLogin, m_btnLogin),
            (OnClickRememberMe, m_toggleSaveID), OnClickViewPW, OnClickConnectGuide, OnClickCloseGuide, OnClickCancel)
};
