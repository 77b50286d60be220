#pragma once
#include "battle/skillfx/cutscene/CutsceneLayers.h"
#include "engine/animation/Timeline.h"

// A track whose events act on one object of the cutscene's board: a spawned copy of a template, or one placed there
// in advance. The object is kept from play to play. Items that are no ActorEvents don't run on this track.
class SimpleObjectTrack : public ActorTrack {
public:
    void Initialize() override;
    void UpdateTrack(float time, float deltaTime) override;
    void SetTime(float time) override;
    void Stop() override;
    std::vector<Ref<SceneObject>> Actors() override;
    void OnStarted() override;

    bool IsValidLayer() const { return m_process && IsInPlayingLayer(*this, m_applyLayer); }

    bool UsePreloadTarget() const { return !m_targetTemplate && !m_preloadedTargetName.empty(); }

    Ref<SceneObject> m_targetTemplate; // is spawned once and then acts in the track

    // The name of the board's root below which the template is spawned.
    std::string m_targetTemplateRoot;

    // The name of the placed object that acts when there is no template.
    std::string m_preloadedTargetName;

    // Whether the actor is active while the track is idle.
    bool m_awakeState = false;

    // When false, the track ignores updates and jumps.
    bool m_process = true;

    // Tracks with the same template share one copy unless this is set.
    bool m_forceInstance = false;

    int32_t m_applyLayer = AllCutsceneLayers; // a mask

    FIELDS_OF(SimpleObjectTrack, Track, m_targetTemplate, m_targetTemplateRoot, m_preloadedTargetName, m_awakeState,
              m_process, m_forceInstance, m_applyLayer)

private:
    void PrepareTarget();
    void RestoreAwakeState();
    void MoveEvents(float time, MoveKind kind);

    Ref<SceneObject> m_loadedTarget;
};
