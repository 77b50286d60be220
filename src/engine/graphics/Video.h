#pragma once
#include "engine/base/Event.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"

namespace engine {
struct VideoPlayer : Component {
    std::string url; // one of the packaged files
    bool loop = false;
    float volume = 1;
    void Prepare();
    bool IsPrepared() const;
    void Play();
    bool IsPlaying() const;
    void Stop(); // needs Prepare again
    Ref<Texture> Output() const;
    Event<> prepared, reachedEnd; // reachedEnd: of every loop
    Event<std::string> failed;

    FIELDS_OF(VideoPlayer, Component, url, loop, volume)

private:
    friend void AdvanceMovies();
    enum class State { Idle, Preparing, Prepared, Playing };
    void OnDisabled() override;
    void OnDestroyed() override;
    void Advance(double seconds);
    void Finish();
    State m_state = State::Idle;
    bool m_playsThen = false; // Play was called before it was prepared
    double m_time = 0;
    Ref<Texture> m_output;
};
} // namespace engine
