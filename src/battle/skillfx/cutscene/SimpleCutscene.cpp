#include "battle/skillfx/cutscene/SimpleCutscene.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/LoadManager.h"
#include "battle/skillfx/cutscene/SimpleCutsceneBoard.h"
#include "battle/skillfx/cutscene/SimpleGroup.h"
#include "battle/skillfx/cutscene/items/SimpleGlobalEvents.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

#include <algorithm>

REGISTER(SimpleCutscene);

// --- Loading ---

void SimpleCutscene::OnCreated()
{
    Application::paused.Add(this, [this](bool isPaused) { OnApplicationPause(isPaused); });
    if (m_groupLoad)
        LoadTemplates();
    else
        PreLoadTemplates();
    PreAssetLoad();
}

void SimpleCutscene::LoadTemplates()
{
    for (SceneObject* groupTemplate : m_groupTemplates)
        if (groupTemplate)
            CacheSkipItems(*Instantiate(groupTemplate, transform));
}

void SimpleCutscene::PreLoadTemplates()
{
    for (SimpleGroup* group : object->FindAllBelow<SimpleGroup>())
        CacheSkipItems(*group->object);
}

void SimpleCutscene::CacheSkipItems(SceneObject& group)
{
    if (SimpleGroup* simpleGroup = group.Get<SimpleGroup>())
        std::ranges::copy(simpleGroup->GetSkipItems(), std::back_inserter(m_cachedSkipItems));
}

void SimpleCutscene::PreAssetLoad()
{
    // Every item is asked, because asking is what queues its assets.
    bool needsAssets = false;
    for (SceneObject* groupTemplate : m_groupTemplates)
        if (groupTemplate)
            for (TimelineItem* item : groupTemplate->FindAllBelow<TimelineItem>())
                needsAssets |= item->NeedsPreload();

    m_loadedPreAssets = !needsAssets;
    if (!needsAssets)
        return;
    LoadManager::Instance()->loadingEndCallBack = [self = Ref(this)] {
        if (self)
            self->PreAssetLoadEnd();
    };
    LoadManager::Instance()->AssetLoadStart();
}

void SimpleCutscene::PreAssetLoadEnd()
{
    m_loadedPreAssets = true;
    if (state != State::Playing)
        Play();
}

void SimpleCutscene::OnEnabled()
{
    CallGroups(&TrackGroup::Initialize);
    if (m_playOnEnable)
        Play();
}

// --- Groups ---

std::vector<Ref<TrackGroup>> SimpleCutscene::TrackGroups()
{
    std::vector<Ref<TrackGroup>> groups;

    // Cutscenes may name each other as children, so each is visited once.
    std::vector<const SimpleCutscene*> visited;
    for (const SimpleCutscene* each = this; each && !std::ranges::count(visited, each); each = each->m_child) {
        visited.push_back(each);
        for (const Transform* child : each->transform->Children())
            if (child->object->IsActive())
                std::ranges::copy(child->object->GetAll<TrackGroup>(), std::back_inserter(groups));
    }
    return groups;
}

void SimpleCutscene::CallGroups(void (TrackGroup::*call)())
{
    for (TrackGroup* group : TrackGroups())
        if (group)
            (group->*call)();
}

// --- Playing ---

void SimpleCutscene::Play()
{
    if (!m_loadedPreAssets)
        return;
    if (state == State::Paused) {
        state = State::Playing;
        m_firstFrame = true;
        return;
    }
    for (SimpleSkipItem* skipItem : m_cachedSkipItems)
        if (skipItem)
            skipItem->Init();
    Stop();
    NewPlay();
}

void SimpleCutscene::NewPlay()
{
    Cutscene::Play();
    m_firstFrame = true;
}

void SimpleCutscene::OnFrame()
{
    if (state == State::Playing)
        UpdateCutscene(std::exchange(m_firstFrame, false) ? 0 : Clock::UnscaledDelta());
}

void SimpleCutscene::SetClampedTime(float time)
{
    runningTime = std::clamp(time, 0.0f, std::max(duration, 0.0f));
}

void SimpleCutscene::UpdateCutscene(float deltaTime)
{
    constexpr float LongestStep = 1; // seconds
    float step = std::min(deltaTime, LongestStep) * playbackSpeed;
    if (m_nextRunningTime >= 0) {
        SetClampedTime(std::exchange(m_nextRunningTime, -1.0f));
        step = 0;
    }
    SetClampedTime(runningTime + step);

    for (TrackGroup* group : TrackGroups())
        if (group)
            group->Update(runningTime, step);

    if (state != State::Scrubbing && runningTime >= duration)
        PlayFinished();
}

void SimpleCutscene::PlayFinished()
{
    if (m_disableWhenFinished)
        object->SetActive(false);
    if (m_pauseWhenFinished)
        Pause();
    else
        Stop();
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::SimpleCutscene::Finished, this);
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::SimpleCutscene::Finished, this);
}

void SimpleCutscene::Pause()
{
    if (state == State::Playing)
        StopRoutines();
    Cutscene::Pause();
    state = State::Paused;
}

void SimpleCutscene::Stop()
{
    runningTime = 0;
    if (m_child)
        m_child->runningTime = 0;
    CallGroups(&TrackGroup::Stop);

    const bool wasPlaying = std::exchange(state, State::Inactive) == State::Playing;
    if (wasPlaying)
        StopRoutines();
    if (wasPlaying && loop)
        Play();
    finished.Raise();
}

void SimpleCutscene::Terminate()
{
    CallGroups(&TrackGroup::Terminate);
}

void SimpleCutscene::OnApplicationPause(bool isPaused)
{
    // Where the program runs on in the background, so does this: a round begins only after its announcement.
    if (isPaused && state == State::Playing && !Application::Machine().runsInBackground) {
        m_isPlaying = true;
        Pause();
    } else if (!isPaused && std::exchange(m_isPlaying, false)) {
        Play();
    }
}

// --- Jumps ---

void SimpleCutscene::SetRunningTime(float time)
{
    for (TrackGroup* group : TrackGroups())
        if (group)
            group->SetTime(time);
    SetClampedTime(time);
    if (m_child)
        m_child->SetClampedTime(time);
}

void SimpleCutscene::Skip()
{
    SetRunningTime(duration);
    Stop();
    Terminate();
    CutsceneSkipped.Raise();
}

void SimpleCutscene::PartSkip()
{
    if (m_cachedSkipItems.empty()) {
        Skip();
        return;
    }
    if (state == State::Inactive || state == State::Paused)
        Play();
    for (SimpleSkipItem* skipItem : m_cachedSkipItems) {
        if (!skipItem || skipItem->m_isSkipped || skipItem->fireTime <= runningTime)
            continue;
        skipItem->m_isSkipped = true;
        SetRunningTime(skipItem->fireTime);
        return;
    }
}

// --- Layers ---

int32_t SimpleCutscene::GetLayerMask(const LayerNames& names) const
{
    uint32_t mask = 0;
    for (const std::string& name : names) {
        const auto layer = std::ranges::find(m_layers, name);
        if (layer != m_layers.end())
            mask |= 1u << ((layer - m_layers.begin()) % 32);
    }
    return static_cast<int32_t>(mask);
}

void SimpleCutscene::SetLayers(const LayerNames& names)
{
    m_currentLayer = m_layers.empty() ? -1 : GetLayerMask(names);
}

// --- The board ---

Ref<SceneObject> SimpleCutscene::GetPreloadedSceneObject(std::string_view key) const
{
    return m_board ? m_board->GetLoadedTemplate(key) : nullptr;
}

Ref<SceneObject> SimpleCutscene::AddLoadTemplateOnBoard(SceneObject* original, std::string_view rootKey,
                                                        std::string templateName)
{
    if (!m_board || !original)
        return nullptr;
    if (templateName.empty())
        templateName = original->name;
    if (const Ref<SceneObject> known = m_board->GetLoadedTemplate(templateName))
        return known;

    Transform* root = m_board->GetRoot(rootKey);
    SceneObject* spawned = Instantiate(original, root ? root : transform);
    spawned->transform->ResetLocal();
    m_board->AddLoadedTemplate(templateName, spawned);
    return spawned;
}

// --- Nothing calls these yet ---

void SimpleCutscene::SetChild(SimpleCutscene* child)
{
    if (child != this)
        m_child = child;
}

void SimpleCutscene::Delay(float value)
{
    for (TrackGroup* group : TrackGroups())
        if (dynamic_cast<SimpleSoundGroup*>(group) || dynamic_cast<SimpleObjectGroup*>(group))
            group->Delay(value);
}

void SimpleCutscene::SetLayersToChild(const LayerNames& names)
{
    if (m_child)
        m_child->SetLayers(names);
}
