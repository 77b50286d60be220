#pragma once
#include "core/ids.h"
#include "core/ids/scenes.h"
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"
#include "sdk/views/TermsOfService.h"

class VideoHandler;

// The screen of the last steps before the scenes take over: the terms of service, the update of the tables, and the
// start of the bundles and fonts. Its canvas outlives its engine scene, until the title has something to show.
class ScenePatchCanvas : public Component {
public:
    using PatchView = ids::ScenePatchCanvas_PatchView;

    // The result of a request for the terms. Nothing uses it: the publisher's SDK shows them.
    struct Terms {
        struct Term {
            std::string url;
            std::string termsCode;
            FIELDS(Term, url, termsCode)
        };

        struct ResultData {
            std::vector<Term> terms;
            FIELDS(ResultData, terms)
        };

        int32_t resultCode = 0;
        ResultData resultData;
        FIELDS(Terms, resultCode, resultData)
    };

    // Returns false when the screen does not exist.
    static bool SetProgress(float fraction);

    // These act on the kept canvas, and do nothing without it.
    static void HideRoot();
    static void ShowRoot();
    static void DestroyAndPurge();

    void SetView(PatchView view);

    void OnClickCancelTerms() { OfferTermsAgain(/*wasRefused=*/true); }

    void OnCreated() override;
    void OnStarted() override;

    // Nothing calls these yet.

    void ShowInputPidUI();

    void GoTitleOrShowInputPidUI() { GoTitle(); }

    // Takes the answer of "session/agree". The publisher's SDK asks for the agreement instead.
    void RecvAgreement(bool hasAgreed);

private:
    using TermsOfService = VelquorS::TermsOfService;

    void InitServices();
    void CheckTermsOfService();
    void OnTermsAnswer(TermsOfService::UIViewState state, int32_t resultCode, const TermsOfService::ResultData& data);
    void OfferTermsAgain(bool wasRefused);
    void AcceptTerms();
    void CheckTableUpdates();
    void CheckVersionDone();
    Routine InitBundlesAndFonts();
    void OnMovieEnd();
    static void GoTitle();

    static inline Ref<ScenePatchCanvas> s_this;
    static inline Ref<SceneObject> s_uiroot;

    Ref<VideoHandler> m_videoHandler;
    bool m_hasAcceptedTerms = false;
    bool m_completeAssetBundleInit = false;

    std::string m_introMoviePath; // below the program's content
    Ref<AudioClip> m_preTitleBGM;
    Child<SceneObject> m_objPleaseWait;
    Child<Slider> m_sdDownloadBar;
    Child<Text> m_txtProgressText;
    Child<Text> m_txtPercentText;
    Child<SceneObject> m_objInputPid;
    Child<TextField> m_ifPid;
    Child<SceneObject> m_objTermsOfServiceView;
    FIELDS_OF(ScenePatchCanvas, Component, m_introMoviePath, m_preTitleBGM, m_objPleaseWait, m_sdDownloadBar,
              m_txtProgressText, m_txtPercentText, m_objInputPid, m_ifPid, m_objTermsOfServiceView)
    METHODS(ScenePatchCanvas, OnClickCancelTerms)
};
