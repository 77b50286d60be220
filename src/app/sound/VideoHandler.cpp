#include "app/sound/VideoHandler.h"

#include "app/settings/OptionManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "core/ids/settings.h"
#include "core/text/StringDefine.h"
#include "engine/assets/Assets.h"
#include "engine/graphics/Video.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

REGISTER(VideoHandler);

Ref<VideoHandler> VideoHandler::Create(Transform* parent, Depth depth)
{
    SceneObject* original = Resources::Load<SceneObject>(StringDefine::VideoPlayerPath);
    if (!original || !original->Get<VideoHandler>())
        return nullptr;

    SceneObject* player = Instantiate(original, parent);
    player->name = StringDefine::VideoPlayerPath;
    player->transform->ResetLocal();
    if (depth == Depth::Behind)
        player->transform->SetSiblingIndex(0);
    player->SetActive(true);
    return player->Get<VideoHandler>();
}

Vec2 VideoHandler::CoveringSize(Vec2 canvas, float screenRatio)
{
    if (screenRatio > 1.7777778f)
        return {canvas.x, canvas.x / 1920 * canvas.y};
    return {canvas.y / 1080 * canvas.x, canvas.y};
}

void VideoHandler::OnCreated()
{
    if (const Ref<Canvas> canvas = m_videoOutput->object->FindAbove<Canvas>())
        m_canvasRect = canvas->object->Get<RectTransform>();
    OnFrame();

    m_videoPlayer->prepared.Add(this, [this] { OnPrepared(); });
    m_videoPlayer->reachedEnd.Add(this, [this] { OnLoopPointReached(); });
    m_videoPlayer->failed.Add(this, [this](const std::string&) { End(VideoPlayerStatus::ERROR); });
    Application::paused.Add(this, [this](bool isPaused) { OnPaused(isPaused); });
}

void VideoHandler::OnFrame()
{
    if (!m_canvasRect || m_canvasRect->LaidOutSize() == m_canvasSize)
        return;
    m_canvasSize = m_canvasRect->LaidOutSize();
    const Device& screen = Application::Machine();
    const float ratio = static_cast<float>(screen.width) / static_cast<float>(screen.height);
    m_videoOutput->object->Get<RectTransform>()->size = CoveringSize(m_canvasSize, ratio);
}

void VideoHandler::SetClipOnSteamingAssetsPath(std::string_view path)
{
    if (!path.empty())
        m_videoPlayer->url = ResourcesAssetsLoader::GetSteamingAssetsPath(path);
}

void VideoHandler::Play(Then<> ended, Options options)
{
    m_videoOutput->SetEnabled(false);
    if (m_videoPlayer->url.empty())
        return;
    Skippable = options.skippable;
    SetLoop(options.loop);
    Status = VideoPlayerStatus::PREPARE;
    m_hasReportedEnd = false;
    std::erase_if(m_onPlayEnd, [&](const Then<>& held) { return held.screen == ended.screen; });
    m_onPlayEnd.push_back(std::move(ended));
    m_videoPlayer->Stop();
    m_videoPlayer->Prepare();
}

void VideoHandler::SetLoop(bool loop)
{
    m_videoPlayer->loop = loop;
}

void VideoHandler::SetVolume(float volume)
{
    m_videoPlayer->volume = volume;
}

void VideoHandler::OnPrepared()
{
    m_videoOutput->SetEnabled(true);
    m_videoOutput->texture = m_videoPlayer->Output();
    SetVolume(OptionManager::Instance()->GetValue(SettingType::BGM));
    Status = VideoPlayerStatus::PLAYING;
    m_videoPlayer->Play();
}

void VideoHandler::OnLoopPointReached()
{
    if (!m_videoPlayer->loop)
        End(VideoPlayerStatus::DONE);
}

void VideoHandler::OnClickSkip()
{
    if (Skippable)
        Done();
}

void VideoHandler::Done()
{
    End(VideoPlayerStatus::DONE);
}

void VideoHandler::End(VideoPlayerStatus status)
{
    Status = status;
    if (std::exchange(m_hasReportedEnd, !m_videoPlayer->loop))
        return;
    for (const Then<>& ended : std::vector(m_onPlayEnd))
        ended();
}

// After a pause the movie begins again.
void VideoHandler::OnPaused(bool isPaused)
{
    if (isPaused && m_videoPlayer->IsPrepared()) {
        m_videoPlayer->Stop();
        m_resumesAfterPause = true;
    } else if (!isPaused && std::exchange(m_resumesAfterPause, false)) {
        m_videoPlayer->Prepare();
    }
}

// --- Nothing calls these yet ---

bool VideoHandler::IsPlaying() const
{
    return m_videoPlayer->IsPlaying();
}
