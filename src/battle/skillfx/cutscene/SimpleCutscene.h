#pragma once
#include "engine/animation/Timeline.h"

#include <string>
#include <vector>

class SimpleCutsceneBoard;
class SimpleSkipItem;

// Plays an authored cutscene of the interface, by the engine's unscaled time. At its end it sends
// TelegramMessage::SimpleCutscene::Finished to the current scene and then to the telegram centre.
//
// Layers choose which tracks and items take part: each of those has a mask, whose bits are places in `m_layers`.
// A cutscene without layers plays everything.
class SimpleCutscene : public Cutscene {
public:
    using LayerNames = std::vector<std::string>;

    // Resumes a paused cutscene, and starts any other from the beginning, for which it calls Stop: so `finished` is
    // raised at the start too. Does nothing while assets are still loading: the cutscene then plays by itself.
    void Play() override;
    void Pause() override;

    // Returns to time 0 and raises `finished`. A looping cutscene that was playing starts over.
    void Stop() override;

    // Jumps to the end, stops and terminates the items, and raises CutsceneSkipped. It sends no Finished message.
    void Skip() override;

    // Jumps to the next skip point that this play has not used. A cutscene without skip points is skipped whole.
    void PartSkip();

    void SetRunningTime(float time) override;
    void UpdateCutscene(float deltaTime) override;

    // Ends the play as the fields `m_pauseWhenFinished` and `m_disableWhenFinished` say, and announces the end.
    virtual void PlayFinished();

    void Terminate();

    // The next update goes to this time instead of advancing.
    void SetNextRunningTime(float time) { m_nextRunningTime = std::max(time, 0.0f); }

    // The active groups directly below this object, followed by those of the child cutscene.
    std::vector<Ref<TrackGroup>> TrackGroups() override;

    // Names that are no layer add nothing to the mask.
    int32_t GetLayerMask(const LayerNames& names) const;
    void SetLayers(const LayerNames& names);

    void AddLayers(const LayerNames& names) { m_currentLayer |= GetLayerMask(names); }

    void ClearLayer() { m_currentLayer = 0; }

    bool IsValidLayer(int32_t layer) const { return m_layers.empty() || (layer & m_currentLayer) != 0; }

    bool IsValidLayer(const LayerNames& names) const { return IsValidLayer(GetLayerMask(names)); }

    // Null without a board, or when the board has no such object.
    Ref<SceneObject> GetPreloadedSceneObject(std::string_view key) const;

    // Answers the board's object called `templateName`, by default like the template. If there is none yet, it is made
    // from the template, below the board's root `rootKey` or else below the cutscene. Null without a board.
    Ref<SceneObject> AddLoadTemplateOnBoard(SceneObject* original, std::string_view rootKey, std::string templateName);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    // Nothing calls these yet.

    // Makes the object and sound items that still lie ahead fire this many seconds later.
    void Delay(float value);

    // The child's groups play along with this cutscene's own. A cutscene can't be its own child.
    void SetChild(SimpleCutscene* child);

    void SetLayersToChild(const LayerNames& names);

    void ClearNextRunningTime() { m_nextRunningTime = -1; }

    void RemoveLayers(const LayerNames& names) { m_currentLayer &= ~GetLayerMask(names); }

    Event<> CutsceneSkipped;

    bool m_playOnEnable = false; // plays as soon as the cutscene is active

    // With this set, the groups are made from `m_groupTemplates`. Otherwise they stand below the cutscene already.
    bool m_groupLoad = true;

    bool m_pauseWhenFinished = false;               // the cutscene stays at its end instead of returning to its start
    bool m_disableWhenFinished = false;             // the end switches the cutscene's object off
    std::vector<Ref<SceneObject>> m_groupTemplates; // see m_groupLoad
    Ref<SimpleCutsceneBoard> m_board;
    LayerNames m_layers;        // the names of the layers, 32 at most
    int32_t m_currentLayer = 0; // the mask of the layers that play

    FIELDS_OF(SimpleCutscene, Cutscene, m_playOnEnable, m_groupLoad, m_pauseWhenFinished, m_disableWhenFinished,
              m_groupTemplates, m_board, m_layers, m_currentLayer)
    METHODS(SimpleCutscene, Play, Pause, Stop, Skip, PartSkip)

private:
    void LoadTemplates();
    void PreLoadTemplates();
    void CacheSkipItems(SceneObject& group);
    void PreAssetLoad();
    void PreAssetLoadEnd();
    void NewPlay();
    void OnApplicationPause(bool isPaused);
    void SetClampedTime(float time);
    void CallGroups(void (TrackGroup::*call)());

    bool m_loadedPreAssets = false;

    // Negative while no jump is pending.
    float m_nextRunningTime = -1;

    Ref<SimpleCutscene> m_child;
    std::vector<Ref<SimpleSkipItem>> m_cachedSkipItems;

    // The cutscene was playing when the program went to the background.
    bool m_isPlaying = false;

    // The first update after Play lets no time pass, because the frame before may have been a long one.
    bool m_firstFrame = false;
};
