#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"

class MatchUserData;
class UIPage_InGameLoadingScreen;

// The small sign that a request is under way. While it shows, it keeps taps from all but the system's popups.
class LoadingIndicator : public UIBase {
public:
    bool bShowLoadingIndicator() const;
    void ShowIndicator(bool show);
    void OnLateFrame() override;

private:
    void Update();

    // The image that keeps taps off, with the sign below it.
    Ref<SceneObject> m_objLoadingIndicator;

    bool m_isShown = false;

    // In unscaled time. One request often leads to the next, at once or a few frames later. The player waits for all of
    // them, so the sign stays for a moment, while taps already get through.
    double m_signEnds = 0;

    FIELDS_OF(LoadingIndicator, UIBase, m_objLoadingIndicator)
};

// Covers changes of scene and long loads. It is a part of the UI root, and is driven through the UIManager.
class LoadingScreen : public UIBase {
public:
    // The screen shows only when both flags are set.
    void ShowLoadingScreen(bool show, bool withPicture);

    // Callers are not counted: one of them hides the indicator for all. But nobody can hide it while a web request
    // covers the screen (WebPipeline::CoversScreen). It never shows over the loading screen.
    void ShowIndicator(bool show, IndicatorCall caller);

    // Switches the screen on or off, and does nothing else.
    void EnableLoadingScreen(bool enable);

    void SetUICamera(engine::Camera* camera);

    bool bShowLoadingScreen() const;
    bool bShowLoadingIndicator() const;

    void SetInGameLoadingScreenUI(UIPage_InGameLoadingScreen* page);

    // These do nothing without the page.
    void SetInGameLoadingScreenData(const std::string& title, const MatchUserData& left, const MatchUserData& right,
                                    bool isMySideLeft);
    void SetInGameLoadingScreenData(const std::string& title, const std::vector<const MatchUserData*>& left,
                                    const std::vector<const MatchUserData*>& right, bool isMySideLeft);

    void OnCreated() override;
    void OnDestroyed() override;

    // Nothing calls this yet.
    bool IsLoadedInGameLoadingScreenUI() const;

    // ShowLoadingScreen clears this when it shows the screen, and sets it when it hides the screen.
    bool LoadDoneLoadingTexture = false;

private:
    void ShowPicture(Texture* picture);
    void DropPicture();

    Ref<UIPage_InGameLoadingScreen> m_pageInGameLoadingScreen;
    Ref<engine::Camera> m_UICamera;

    Ref<SceneObject> m_objLoadingScreen;
    Ref<SceneObject> m_texLoading;
    Ref<RawImage> m_rawLoadingImage;
    Ref<SceneObject> m_objLoadingBlackBG;

    // Shows when the picture can't be loaded.
    Ref<SceneObject> m_objPatternLoading;
    Ref<SceneObject> m_objTip;
    Ref<LoadingIndicator> m_loadingIndicator;
    Ref<SceneObject> m_inGameLoadingScreenRoot;
    FIELDS_OF(LoadingScreen, UIBase, m_objLoadingScreen, m_texLoading, m_rawLoadingImage, m_objLoadingBlackBG,
              m_objPatternLoading, m_objTip, m_loadingIndicator, m_inGameLoadingScreenRoot)
};
