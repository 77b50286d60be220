#pragma once
#include "startup/ServerSelect.h"

class VideoHandler;

// The first component of the program. It sets up the services that every screen needs, and plays the publisher's movie.
class IntroVelquorCanvas : public Component {
public:
    static constexpr std::string_view INTRO_MOVIE = "movies/velquor-intro.mp4";

    void OnCreated() override;
    void OnFrame() override;

    // Nothing calls this yet.
    void LoginPlatform() {}

private:
    void PrepareVideoPlayer();
    void VideoEnd();

    Ref<VideoHandler> m_videoHandler;

    Ref<ServerSelect> m_serverSelect;
    FIELDS_OF(IntroVelquorCanvas, Component, m_serverSelect)
};
