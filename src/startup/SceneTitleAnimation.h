#pragma once
#include "app/scenes/SceneBase.h"

class VideoHandler;

// The first of the scenes. It loads the interface and the title's scenery, plays the title movie, and has the player
// confirm the download of whatever content is missing.
class SceneTitleAnimation : public SceneBase {
public:
    // Names an object that is destroyed once the scene has been entered. No caller passes one.
    using Param = SceneValueParam<Ref<SceneObject>>;

    void Enter(SceneParamPtr args) override;
    void UpdateScene() override;
    void OnTransitionEnd() override;
    void Exit() override;

    void EscapeEvent() override {}

    // Creates the root of the user interface, whose template must be loaded, and initialises its UIManager.
    static void OnLoadUIRoot();

private:
    void LoadingProcess() override;

    void Initialize() override { PrepareVideoPlayer(); }

    void PrepareVideoPlayer();
    void VideoEnd();
    Routine ShowTitleIntro();
    static void PrepareFullDownloadCdnData();
    static void StartCDNDownload();
    static void GoToTitle();

    Ref<SceneObject> m_objPatch;
    Ref<VideoHandler> m_videoHandler;

    // The title shows, so the next frame removes what is left of the patch scene.
    bool m_deleteCamera = false;
};
