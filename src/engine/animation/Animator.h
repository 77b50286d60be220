#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/scene/Component.h"

#include <array>
#include <memory>

namespace engine {
// Plays the states of an AnimatorController, with its own clips in the controller's slots.
//
// The pose follows from `now` alone, so a restored pose is the same to the bit. A bone that an earlier clip moved and
// the current clips don't name returns to its place in the template; an animated number keeps its last value.
// Root motion is not applied, and an animator is never culled.
//
// An enabled animator starts over (see Rebind) whenever its object becomes active. A disabled animator, or one in
// Mode::ByHand, keeps its state and moves only by Update, whether its object is active or not.
//
// A template gives the animator a `controller` and `clips`. Given only clips, the animator gets one state for each
// and starts with the first.
struct Animator : Component {
    // When the engine advances the animator.
    enum class Mode {
        Frame,     // by scaled time, between OnFrame and OnLateFrame
        FixedStep, // by scaled time, after OnFixedStep
        Unscaled,  // like Frame, but ignoring the time scale
        ByHand,    // never
    };

    // Where one layer of the controller stands.
    struct Layer {
        // The Hash of the current state's name.
        int32_t state = 0;

        // The state that Play asked for and the next update enters, or 0.
        int32_t asked = 0;

        // The normalised time: 1 is the clip's length. It counts on past 1, whether the clip loops or not.
        float time = 0;

        // The normalised time at which `asked` starts.
        float askedTime = 0;
        FIELDS(Layer, state, asked, time, askedTime)
    };

    // Everything that playing changes. A rollback keeps a copy and hands it to Restore.
    struct Snapshot {
        std::array<Layer, 4> layers;
        std::array<float, 48> parameters{};       // by ParameterNumber
        std::array<Ref<AnimationClip>, 96> clips; // by SlotNumber
        float speed = 1;
        FIELDS(Snapshot, layers, parameters, clips, speed)
    };

    Mode mode = Mode::Frame;

    // May be read and written freely between updates. The bones follow at the next update.
    Snapshot now;

    // Starts over with another controller. Clips stay in the slots that both controllers have.
    void SetController(AnimatorController* controller);
    AnimatorController* Controller() const;

    // Enters a state, given by its name or the name's Hash, at a normalised time. This takes effect at the next
    // update; follow it with Update(0) to see it at once. An unknown state or layer changes nothing.
    void Play(std::string_view state, int32_t layer = 0, float time = 0);
    void Play(int32_t state, int32_t layer = 0, float time = 0);

    // Advances by `dt` seconds. The engine then doesn't advance the animator again in the same step or frame.
    //
    // 1. In each layer, the state that Play asked for becomes current.
    // 2. The layer's time grows by dt * animator speed * state speed / clip length. A missing clip counts as 1 s.
    // 3. The layer's first transition that holds enters its state at time 0. An update takes at most one.
    // 4. The clips pose the bones, later layers over earlier ones.
    // 5. The clips that ran in 2 call their events with old time <= event < new time, in every round of a loop.
    //    An event at the very end of a clip is called when the end is reached.
    //
    // With a `dt` of 0, no time passes and no event is called, but the rest happens.
    void Update(float dt);

    // Takes over the snapshot and poses the bones. Calls no event.
    void Restore(const Snapshot& snapshot);

    // Returns to the first states, the initial parameters and the template's pose. Clips and speed stay.
    void Rebind();

    int32_t LayerCount() const;

    // Null when the layer is unknown or its state's slot is empty.
    Ref<AnimationClip> CurrentClip(int32_t layer = 0) const;

    // These give indices into `now`, or -1 for an unknown name. Look them up once and use them in every step.
    int32_t SlotNumber(std::string_view slot) const;
    int32_t ParameterNumber(std::string_view parameter) const;

    // An unknown slot reads as null, and setting it changes nothing.
    Ref<AnimationClip> Clip(std::string_view slot) const;
    void SetClip(std::string_view slot, AnimationClip* clip);

    // The controller's parameters, with their initial values.
    const std::vector<AnimatorController::Parameter>& Parameters() const;

    // Bools and triggers are 0 or 1. An unknown parameter reads as 0, and setting it changes nothing.
    float Get(std::string_view parameter) const;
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
    using CompiledController = AnimatorController::Compiled;

    // Where in a frame the engine advances animators.
    enum class Pass { FixedStep, Frame };

    // Is null without a controller.
    const CompiledController* Compiled() const;

    // Returns the layer's current state, or null when the layer is unknown or in no state.
    const CompiledController::State* CurrentState(int32_t layer) const;

    // Does the work of Update.
    void Advance(float dt);

    // Enters the state of the first transition that holds, if there is any.
    void TakeTransition(const CompiledController::Layer& compiled, Layer& layer);

    AnimatorController* GenerateController() const;

    // Looks up anew what the clips move.
    void CreateRig();

    // Poses the bones by the current clips.
    void Pose();

    // Calls the clip's events between two normalised times.
    void CallEvents(const AnimationClip& clip, float from, float to);

    void OnActivated() override;

    static void AdvanceAll(Pass pass);
    friend void AdvanceAnimators();
    friend void AdvanceFixedStepAnimators();

    Ref<AnimatorController> controller;

    // The clips as the template gives them. Those that play are in `now`.
    std::vector<Slot> clips;

    // A cache of the bones and numbers that the clips move, or null until they are first needed. It is no part of a
    // snapshot.
    std::shared_ptr<Rig> m_rig;

    // The fixed step and the frame in which code last called Update, or -1.
    int64_t m_stepOfUpdate = -1;
    int64_t m_frameOfUpdate = -1;
};
NAMES(Animator::Mode, Frame, FixedStep, Unscaled, ByHand)
} // namespace engine
