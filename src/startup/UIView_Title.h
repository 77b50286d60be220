#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "engine/scene/Child.h"

// The logo over the title's scenery.
class UIView_TitleAnimation : public UIBase {
    FIELDS_OF(UIView_TitleAnimation, UIBase)
};

// The title screen. It leads the login scene through its steps by telegrams, and waits for the player's tap.
class UIView_Title : public UIBase {
public:
    using eTitleStep = ids::UIView_Title_eTitleStep;

    void Initialize() override;

    // The first of these three to run asks for the web session.
    void StartTitleView();

    void OnStartButtonClick() { StartTitleView(); }

    void StartAfterAnimation() { StartTitleView(); }

    void StartGetSession();

    // After a refused session, the next tap asks for one again.
    void OfferAnotherSession();

    void StartTableLoading();

    // Receives how far the deletion of bundles is, not the loading of tables, and nothing starts that deletion yet. A
    // moment after the fraction has reached 1, it calls OnFinishedProgress.
    void SetProgressValue(float fraction);

    // The login scene calls this once everything is loaded.
    void OnFinishedProgress();

    // A tap that came too early acts now, unless the page comes back after an error.
    void OpenTabToStartPage(bool errorFallback);

    void OnClickPage();
    void ChangeStep(eTitleStep step);

    eTitleStep CurrentStep() const { return m_eTitleStep; }

    // The web session has been asked for.
    bool m_bClickedStartButton = false;

private:
    void ShowTapToStart();
    void EnterTheGame();

    bool m_userAlreadyTapped = false;

    // The server has refused to let the player in, so only a tap tries again.
    bool m_wasRefused = false;
    eTitleStep m_eTitleStep = eTitleStep::Idle;

    Child<SceneObject> m_objTabToStart;
    Child<SceneObject> m_objConnecting;
    Child<Text> m_txtAppVersion;
    Child<Text> m_txtCompany;
    FIELDS_OF(UIView_Title, UIBase, m_objTabToStart, m_objConnecting, m_txtAppVersion, m_txtCompany)
    METHODS(UIView_Title, OnClickPage, OnStartButtonClick, StartAfterAnimation)
};
