#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/scene/Component.h"

#include <array>
#include <memory>

namespace engine {
// Plays a controller's states, with clips of its own in the controller's slots.
struct Animator : Component {
    enum class Mode { Frame, FixedStep, Unscaled, ByHand };

    struct Layer {
        int32_t state = 0, asked = 0;  // Hash of the state's name; asked: what Play asked for
        float time = 0, askedTime = 0; // in clip lengths; goes on past 1, looping or not
        FIELDS(Layer, state, asked, time, askedTime)
    };

    // All that playing changes, and nothing else: a rollback keeps a copy and hands it to Restore.
    struct Snapshot {
        std::array<Layer, 4> layers;
        std::array<float, 48> parameters{};       // in the controller's order
        std::array<Ref<AnimationClip>, 96> clips; // by slot
        float speed = 1;
        FIELDS(Snapshot, layers, parameters, clips, speed)
    };

    Mode mode = Mode::Frame;
    Snapshot now; // read and write it freely between two updates

    void SetController(AnimatorController* controller);
    AnimatorController* Controller() const;
    void Play(std::string_view state, int32_t layer = 0, float time = 0); // an unknown state changes nothing
    void Play(int32_t state, int32_t layer = 0, float time = 0);
    void Update(float dt);
    void Restore(const Snapshot& snapshot); // poses the bones, calls no event
    void Rebind();                          // first states and values, and the pose of the template
    int32_t LayerCount() const;
    Ref<AnimationClip> CurrentClip(int32_t layer = 0) const;
    // Places in `now`, -1 for an unknown name: looked up at set-up, used in the steps.
    int32_t SlotNumber(std::string_view slot) const;
    int32_t ParameterNumber(std::string_view parameter) const;
    Ref<AnimationClip> Clip(std::string_view slot) const;
    void SetClip(std::string_view slot, AnimationClip* clip); // an unknown slot changes nothing
    const std::vector<AnimatorController::Parameter>& Parameters() const;
    float Get(std::string_view parameter) const; // bools and triggers: 0 or 1; unknown: 0
    void Set(std::string_view parameter, float value);

    void OnTemplateRead() override;
    FIELDS_OF(Animator, Component, mode, controller, clips, now)

private:
    struct Slot {
        std::string slot;
        Ref<AnimationClip> clip;
        FIELDS(Slot, slot, clip)
    };
    struct Rig;
    const AnimatorController::Plan* Plan() const;
    const AnimatorController::Plan::State* StateOf(int32_t layer) const;
    void Advance(float dt);
    void TakeTransition(const AnimatorController::Plan::Layer& plan, Layer& layer);
    AnimatorController* ControllerOfClips() const;
    void FindBones();
    void Pose();
    void CallEvents(const AnimationClip& clip, float from, float to);
    void OnActivated() override;
    static void AdvanceAll(bool inFixedStep);
    friend void AdvanceAnimators();
    friend void AdvanceFixedStepAnimators();

    Ref<AnimatorController> controller;
    std::vector<Slot> clips;                   // as authored; what plays is in `now`
    std::shared_ptr<Rig> m_rig;                // what the clips move; no part of the state
    int64_t m_handStep = -1, m_handFrame = -1; // when code last called Update
};
NAMES(Animator::Mode, Frame, FixedStep, Unscaled, ByHand)
} // namespace engine
