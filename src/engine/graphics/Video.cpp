#include "engine/graphics/Video.h"

#include "engine/base/Strings.h"
#include "engine/base/Systems.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/system/SystemInternal.h"

namespace engine {
REGISTER(VideoPlayer);
RUNNING_LIST(VideoPlayer);

// Movies are not decoded: each lasts as long as the program's options say, and shows a stand-in.
void VideoPlayer::Prepare()
{
    if (m_state != State::Idle || !IsRunning())
        return;
    m_state = State::Preparing;
    m_playsWhenPrepared = false;
}

bool VideoPlayer::IsPrepared() const
{
    return m_state == State::Prepared || m_state == State::Playing;
}

void VideoPlayer::Play()
{
    Prepare();
    if (m_state == State::Preparing)
        m_playsWhenPrepared = true;
    if (m_state != State::Prepared)
        return;
    m_state = State::Playing;
    m_time = 0;
}

void VideoPlayer::Stop()
{
    m_state = State::Idle;
    m_time = 0;
}

Ref<Texture> VideoPlayer::Output() const
{
    return IsPrepared() ? m_output : nullptr;
}

void VideoPlayer::OnDisabled()
{
    Stop();
}

void VideoPlayer::OnDestroyed()
{
    Destroy(m_output);
}

void VideoPlayer::FinishPreparing()
{
    if (url.empty()) {
        Stop();
        failed.Raise("no movie is named");
        return;
    }
    if (!m_output)
        m_output = new Texture;
    m_output->name = internal::LastPart(url);
    m_output->width = 1920;
    m_output->height = 1080;
    m_state = State::Prepared;
    const bool plays = m_playsWhenPrepared;
    prepared.Raise();
    if (plays)
        Play();
}

void VideoPlayer::Advance(double seconds)
{
    if (m_state == State::Preparing)
        return FinishPreparing();
    if (m_state != State::Playing)
        return;
    m_time += seconds;
    if (m_time < internal::StartOptions().movieSeconds - 1e-6)
        return;
    m_time = 0;
    if (!loop)
        m_state = State::Prepared;
    reachedEnd.Raise();
}

// By index: a listener may switch players.
void AdvanceMovies()
{
    const internal::Running<VideoPlayer> players;
    for (size_t i = 0; i < players.size(); ++i)
        players[i]->Advance(Clock::UnscaledDelta());
}

// --- Nothing calls these yet ---

bool VideoPlayer::IsPlaying() const
{
    return m_state == State::Playing;
}
} // namespace engine
