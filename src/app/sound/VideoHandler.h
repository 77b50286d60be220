#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/base/Event.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {
struct VideoPlayer;
}

// Plays one of the application's movies over the whole screen, and reports its end, a skip or an error alike. No
// template has this component yet.
class VideoHandler : public Component {
public:
    using VideoPlayerStatus = ids::VideoHandler_VideoPlayerStatus;

    enum class Depth { InFront, Behind };

    struct Options {
        bool loop = false;
        bool skippable = false;
    };

    // Makes a player below `parent`. Returns null when the application ships without the template, or when that has no
    // handler: the caller then goes on without a movie.
    static Ref<VideoHandler> Create(Transform* parent, Depth depth);

    // The size at which a movie of 16:9 covers the canvas.
    static Vec2 CoveringSize(Vec2 canvas, float screenRatio);

    // Does nothing for an empty path.
    void SetClipOnSteamingAssetsPath(std::string_view path);

    // Without a clip nothing happens, and `ended` never runs. An earlier action of the same owner is replaced.
    void Play(Then<> ended, Options options);

    void SetLoop(bool loop);
    void SetVolume(float volume);
    void OnClickSkip();

    // Reports the end now. The movie goes on, and only a looping one reports its real end too.
    void Done();

    void OnCreated() override;
    void OnFrame() override;

    // Nothing calls this yet.
    bool IsPlaying() const;

    VideoPlayerStatus Status = VideoPlayerStatus::ERROR;
    bool Skippable = false;

    Ref<RawImage> m_videoOutput;
    Ref<engine::VideoPlayer> m_videoPlayer;
    FIELDS_OF(VideoHandler, Component, m_videoOutput, m_videoPlayer)
    METHODS(VideoHandler, OnClickSkip)

private:
    void OnPrepared();
    void OnLoopPointReached();
    void OnPaused(bool isPaused);
    void End(VideoPlayerStatus status);

    std::vector<Then<>> m_onPlayEnd;
    bool m_hasReportedEnd = false;
    bool m_resumesAfterPause = false;
    Vec2 m_canvasSize;
    Ref<RectTransform> m_canvasRect;
};
