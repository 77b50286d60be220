#pragma once
#include "engine/base/Event.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"

namespace engine {
// Plays a movie. Movies are not decoded: each shows a placeholder and lasts Application::Options::movieSeconds of
// unscaled time. Switching off the player or its object stops it. No template has this component yet.
struct VideoPlayer : Component {
    // The movie's file, one of those that the program ships with.
    std::string url;

    bool loop = false;
    float volume = 1;

    // Starts loading the movie. In the next frame either `prepared` or `failed` is raised.
    // Does nothing when the player is not running, or is already preparing or prepared.
    void Prepare();
    bool IsPrepared() const;

    // Plays from the beginning. A player that is not prepared prepares first, and starts in the next frame.
    // Does nothing while the movie is playing.
    void Play();

    // Nothing calls this yet.
    bool IsPlaying() const;

    // Stops without raising `reachedEnd`. The player is no longer prepared afterwards.
    void Stop();

    // Returns the texture that shows the movie, or null while the player is not prepared. The player owns the texture.
    Ref<Texture> Output() const;

    Event<> prepared;

    // Raised at the end of the movie, and of every loop. The player stays prepared.
    Event<> reachedEnd;

    // Raised with the reason when preparing fails, which happens only when `url` is empty.
    Event<std::string> failed;

    FIELDS_OF(VideoPlayer, Component, url, loop, volume)

private:
    friend void AdvanceMovies();

    enum class State { Idle, Preparing, Prepared, Playing };

    void OnDisabled() override;
    void OnDestroyed() override;
    void Advance(double seconds);
    void FinishPreparing();

    State m_state = State::Idle;
    bool m_playsWhenPrepared = false;
    double m_time = 0; // seconds
    Ref<Texture> m_output;
};
} // namespace engine
