#include "engine/animation/Animator.h"

#include "engine/animation/AnimationClip.h"
#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"

namespace engine {
REGISTER(Animator);
RUNNING_LIST(Animator);

namespace {
// The normalised time from which on a clip has run through. It is a little below 1, because a sum of steps hardly ever
// meets 1 exactly.
constexpr float EndOfClip = 1 - 1e-5f;

// Returns the seconds that correspond to a normalised time of 1. A state without a clip, and a clip without length,
// take one second.
float DurationOf(const AnimationClip* clip)
{
    return clip && clip->length > 0 ? clip->length : 1;
}

// Converts a normalised time to the seconds since the clip, or its current round, began.
float SecondsInto(const AnimationClip& clip, float time)
{
    return (clip.loop ? time - std::floor(time) : std::clamp(time, 0.0f, 1.0f)) * clip.length;
}

// Returns the track's value at a time. The track has at least one key.
Vec3 Sample(const AnimationClip::Track& track, float seconds)
{
    size_t next = 0;
    while (next < track.keys.size() && track.keys[next].time <= seconds)
        ++next;
    if (next == 0)
        return track.keys.front().value;
    if (next == track.keys.size())
        return track.keys.back().value;
    const auto &from = track.keys[next - 1], &to = track.keys[next];
    return Mix(from.value, to.value, (seconds - from.time) / (to.time - from.time));
}

// Tells whether an event is called when its clip moves between two times of the same round. All times are normalised.
// An event at the very end still belongs to the round.
bool IsPassed(float eventTime, float from, float to)
{
    return eventTime < 1 ? from <= eventTime && eventTime < to : from < EndOfClip && EndOfClip <= to;
}

// A numeric field of a component, or of a record in it, that a clip changes.
struct AnimatedNumber {
    Ref<Component> component;

    // The address of the field, which is valid as long as the component lives.
    void* value = nullptr;
    TypeInfo::Kind kind{};

    // Follows a path such as "color.a" through the component's fields. Returns nothing when it leads nowhere.
    static std::optional<AnimatedNumber> Find(Component& component, std::string_view path)
    {
        auto* value = static_cast<char*>(dynamic_cast<void*>(&component));
        std::span<const Field> fields = ClassInfo::Of(component).fields;
        while (true) {
            const std::string_view name = path.substr(0, path.find('.'));
            const auto field =
                std::find_if(fields.begin(), fields.end(), [&](const Field& each) { return each.name == name; });
            if (field == fields.end())
                return {};
            value += field->offset;
            if (name.size() == path.size())
                return AnimatedNumber{&component, value, field->type->kind};
            if (field->type->kind != TypeInfo::Kind::Struct)
                return {};
            fields = field->type->fields();
            path.remove_prefix(name.size() + 1);
        }
    }

    // Converts the number to the field's type. Does nothing once the component is gone.
    void Set(float number) const
    {
        if (!component)
            return;
        switch (kind) {
        case TypeInfo::Kind::Bool: *static_cast<bool*>(value) = number >= 0.5f; break;
        case TypeInfo::Kind::Int32: *static_cast<int32_t*>(value) = static_cast<int32_t>(std::lround(number)); break;
        case TypeInfo::Kind::Int64: *static_cast<int64_t*>(value) = std::llround(number); break;
        case TypeInfo::Kind::Float: *static_cast<float*>(value) = number; break;
        case TypeInfo::Kind::Double: *static_cast<double*>(value) = number; break;
        default: break;
        }
    }
};
} // namespace

// The bones and numbers that the clips of one animator move. They are looked up by name when a clip is first used, so
// that no later update searches the tree. Only Rebind looks again, and only if something was missing.
struct Animator::Rig {
    using Track = AnimationClip::Track;

    struct Bone {
        std::string name;

        // Null when there is no such object.
        Ref<Transform> transform;

        // The pose in the template.
        internal::Pose templatePose;

        // The pose that the current clips give the bone.
        internal::Pose pose;

        // What any of the clips changes. The rest of the transform is left to other code.
        bool rotates = false;
        bool moves = false;
        bool scales = false;
    };

    // What the tracks of one clip move.
    struct Binding {
        Ref<AnimationClip> clip;

        // For each track, an index into `bones`, or into `numbers` when the track moves a number. A number that doesn't
        // exist is -1.
        std::vector<int32_t> targets;

        bool IsOf(const AnimationClip& other) const { return clip == &other && targets.size() == other.tracks.size(); }
    };

    Transform* root = nullptr;
    std::vector<Bone> bones;
    std::vector<AnimatedNumber> numbers;
    std::vector<Binding> bindings;

    // The binding that each layer used last, as an index into `bindings`. It is tried first.
    std::array<size_t, std::tuple_size_v<decltype(Snapshot::layers)>> lastBinding{};

    // These return the target of a track.
    int32_t FindBone(const Track& track);
    int32_t FindNumber(const Track& track);

    // Returns the clip's binding, and creates it at the first call.
    const Binding& BindingOf(AnimationClip& clip, int32_t layer = 0);

    // Sets the poses to those of the template.
    void ResetPoses();

    // Sets the poses, and the numbers themselves, to the clip's values at a normalised time.
    void Apply(AnimationClip& clip, int32_t layer, float time);

    // Gives the poses to the transforms.
    void WritePoses() const;

    // Tells whether everything that the clips move was found and still exists.
    bool IsComplete() const;
};

int32_t Animator::Rig::FindBone(const Track& track)
{
    auto bone = std::find_if(bones.begin(), bones.end(), [&](const Bone& each) { return each.name == track.object; });
    if (bone == bones.end()) {
        Transform* found = root->FindBelow(track.object);
        bone = bones.insert(bones.end(), Bone{track.object, found});
        if (found)
            bone->templatePose = internal::TemplatePose(*found);

        // The position of an object with a rectangle follows from the rectangle.
        if (found && found->object->Get<RectTransform>())
            bone->templatePose.position = found->LocalPosition();
    }
    switch (track.what) {
    case Track::What::Rotation: bone->rotates = true; break;
    case Track::What::Position: bone->moves = true; break;
    default: bone->scales = true; break;
    }
    return static_cast<int32_t>(bone - bones.begin());
}

int32_t Animator::Rig::FindNumber(const Track& track)
{
    const Transform* owner = root->FindBelow(track.object);
    const std::string_view path = track.number, type = path.substr(0, path.find('.'));
    for (Component* component : owner ? owner->object->Components() : std::vector<Component*>()) {
        if (ClassInfo::Of(*component).name != type)
            continue;
        const std::optional<AnimatedNumber> number = AnimatedNumber::Find(*component, path.substr(type.size() + 1));
        if (!number)
            return -1;
        numbers.push_back(*number);
        return static_cast<int32_t>(numbers.size()) - 1;
    }
    return -1;
}

const Animator::Rig::Binding& Animator::Rig::BindingOf(AnimationClip& clip, int32_t layer)
{
    size_t& index = lastBinding[layer];
    if (index < bindings.size() && bindings[index].IsOf(clip))
        return bindings[index];
    for (index = 0; index < bindings.size(); ++index)
        if (bindings[index].IsOf(clip))
            return bindings[index];

    // The new binding gets the index at which the loop has ended.
    Binding& binding = bindings.emplace_back(Binding{&clip, {}});
    binding.targets.reserve(clip.tracks.size());
    for (const Track& track : clip.tracks)
        binding.targets.push_back(track.what == Track::What::Number ? FindNumber(track) : FindBone(track));
    return binding;
}

void Animator::Rig::Apply(AnimationClip& clip, int32_t layer, float time)
{
    const Binding& binding = BindingOf(clip, layer);
    const float seconds = SecondsInto(clip, time);
    for (size_t i = 0; i < binding.targets.size(); ++i) {
        const int32_t target = binding.targets[i];
        const Track& track = clip.tracks[i];
        if (target < 0 || track.keys.empty())
            continue;
        const Vec3 value = Sample(track, seconds);
        switch (track.what) {
        case Track::What::Rotation: bones[target].pose.rotation = Quat::Euler(value.x, value.y, value.z); break;
        case Track::What::Position: bones[target].pose.position = value; break;
        case Track::What::Scale: bones[target].pose.scale = value; break;
        case Track::What::Number: numbers[target].Set(value.x); break;
        }
    }
}

void Animator::Rig::ResetPoses()
{
    for (Bone& bone : bones)
        bone.pose = bone.templatePose;
}

void Animator::Rig::WritePoses() const
{
    for (const Bone& bone : bones) {
        Transform* transform = bone.transform;
        if (!transform)
            continue;
        if (bone.rotates)
            transform->SetLocalRotation(bone.pose.rotation);
        if (bone.moves)
            transform->SetLocalPosition(bone.pose.position);
        if (bone.scales)
            transform->SetLocalScale(bone.pose.scale);
    }
}

bool Animator::Rig::IsComplete() const
{
    const auto lacksTarget = [](const Binding& binding) {
        return std::count(binding.targets.begin(), binding.targets.end(), -1) > 0;
    };
    return std::all_of(bones.begin(), bones.end(), [](const Bone& bone) { return bone.transform; }) &&
           std::all_of(numbers.begin(), numbers.end(), [](const auto& number) { return number.component; }) &&
           std::none_of(bindings.begin(), bindings.end(), lacksTarget);
}

// --- Controller and slots ---
const AnimatorController::Compiled* Animator::Compiled() const
{
    AnimatorController* shared = controller;
    if (!shared)
        return nullptr;
    if (!shared->m_compiled)
        shared->Compile();
    return &*shared->m_compiled;
}

const AnimatorController::Compiled::State* Animator::CurrentState(int32_t layer) const
{
    const CompiledController* compiled = Compiled();
    if (!compiled || layer < 0 || layer >= LayerCount())
        return nullptr;
    for (const auto& state : compiled->layers[layer].states)
        if (state.name == now.layers[layer].state)
            return &state;
    return nullptr;
}

AnimatorController* Animator::Controller() const
{
    return controller;
}

int32_t Animator::LayerCount() const
{
    const CompiledController* compiled = Compiled();
    return compiled ? static_cast<int32_t>(compiled->layers.size()) : 0;
}

void Animator::SetController(AnimatorController* other)
{
    const auto oldClips = now.clips;
    const std::vector<std::string> oldSlots = Compiled() ? Compiled()->slots : std::vector<std::string>();
    controller = other;
    now.clips = {};
    for (size_t slot = 0; slot < oldSlots.size(); ++slot)
        SetClip(oldSlots[slot], oldClips[slot]);
    Rebind();
}

int32_t Animator::SlotNumber(std::string_view slot) const
{
    if (!Compiled())
        return -1;
    const std::vector<std::string>& slots = Compiled()->slots;
    const auto found = std::find(slots.begin(), slots.end(), slot);
    return found == slots.end() ? -1 : static_cast<int32_t>(found - slots.begin());
}

Ref<AnimationClip> Animator::Clip(std::string_view slot) const
{
    const int32_t number = SlotNumber(slot);
    return number < 0 ? nullptr : now.clips[number];
}

void Animator::SetClip(std::string_view slot, AnimationClip* clip)
{
    const int32_t number = SlotNumber(slot);
    if (number < 0)
        return;
    now.clips[number] = clip;

    // Look up now what the clip moves, so that the step that first plays it takes no longer than others.
    if (clip && m_rig)
        m_rig->BindingOf(*clip);
}

Ref<AnimationClip> Animator::CurrentClip(int32_t layer) const
{
    const auto* state = CurrentState(layer);
    return state ? now.clips[state->slot] : nullptr;
}

const std::vector<AnimatorController::Parameter>& Animator::Parameters() const
{
    static const std::vector<AnimatorController::Parameter> none;
    return Compiled() ? controller->parameters : none;
}

int32_t Animator::ParameterNumber(std::string_view parameter) const
{
    const auto& all = Parameters();
    const auto found = std::find_if(all.begin(), all.end(), [&](const auto& each) { return each.name == parameter; });
    return found == all.end() ? -1 : static_cast<int32_t>(found - all.begin());
}

float Animator::Get(std::string_view parameter) const
{
    const int32_t number = ParameterNumber(parameter);
    return number < 0 ? 0 : now.parameters[number];
}

void Animator::Set(std::string_view parameter, float value)
{
    const int32_t number = ParameterNumber(parameter);
    if (number >= 0)
        now.parameters[number] = value;
}

// --- Playing ---
void Animator::Play(std::string_view state, int32_t layer, float time)
{
    Play(Hash(state), layer, time);
}

void Animator::Play(int32_t state, int32_t layer, float time)
{
    if (layer < 0 || layer >= LayerCount())
        return;
    const auto& states = Compiled()->layers[layer].states;
    if (std::none_of(states.begin(), states.end(), [&](const auto& each) { return each.name == state; }))
        return;
    now.layers[layer].asked = state;
    now.layers[layer].askedTime = time;
}

// Grows after every fixed step and at the start of every frame. Update notes this number in the animator. If it is
// still the same in the next fixed step, code has already updated the animator for that step.
static int64_t s_step = 0;

void Animator::Update(float dt)
{
    m_stepOfUpdate = s_step;
    m_frameOfUpdate = Clock::FrameCount();
    Advance(dt);
}

void Animator::Advance(float dt)
{
    const CompiledController* compiled = Compiled();
    if (!compiled)
        return;

    // What a layer played in this update, by normalised time.
    struct Played {
        AnimationClip* clip = nullptr;
        float from = 0;
        float to = 0;
    };

    std::array<Played, std::tuple_size_v<decltype(now.layers)>> played;
    for (int32_t i = 0; i < LayerCount(); ++i) {
        Layer& layer = now.layers[i];
        if (layer.asked)
            layer = {.state = layer.asked, .time = layer.askedTime};
        if (const auto* state = CurrentState(i)) {
            AnimationClip* clip = now.clips[state->slot];
            const float from = layer.time;
            layer.time += dt * now.speed * state->speed / DurationOf(clip);
            played[i] = {clip, from, layer.time};
        }
        TakeTransition(compiled->layers[i], layer);
    }
    Pose();

    // The events come last, because what they call may destroy this animator.
    const Ref<Animator> self = this;
    for (const Played& each : played)
        if (each.clip && self)
            CallEvents(*each.clip, each.from, each.to);
}

void Animator::TakeTransition(const CompiledController::Layer& compiled, Layer& layer)
{
    for (const auto& transition : compiled.transitions) {
        // A transition from "any" doesn't lead from a state to itself.
        const bool startsHere = transition.from ? transition.from == layer.state : transition.to != layer.state;
        if (!startsHere)
            continue;
        const bool holds = transition.parameter < 0 ? layer.time >= EndOfClip
                                                    : (now.parameters[transition.parameter] != 0) == transition.wanted;
        if (!holds)
            continue;
        if (transition.consumesTrigger)
            now.parameters[transition.parameter] = 0;
        layer.state = transition.to;
        layer.time = 0;
        return;
    }
}

void Animator::CreateRig()
{
    m_rig = std::make_shared<Rig>();
    m_rig->root = transform;
    for (AnimationClip* clip : now.clips)
        if (clip)
            m_rig->BindingOf(*clip);
}

void Animator::Pose()
{
    if (!m_rig)
        CreateRig();
    m_rig->ResetPoses();
    for (int32_t i = 0; i < LayerCount(); ++i)
        if (AnimationClip* clip = CurrentClip(i))
            m_rig->Apply(*clip, i, now.layers[i].time);
    m_rig->WritePoses();
}

void Animator::CallEvents(const AnimationClip& clip, float from, float to)
{
    if (clip.events.empty() || !(from < to))
        return;

    // A looping clip may begin several rounds in one update. Each round calls its events anew.
    const double firstRound = clip.loop ? std::floor(from) : 0;
    const double lastRound = clip.loop ? std::floor(to) : 0;
    const Ref<Animator> self = this;
    for (double round = firstRound; round <= lastRound; ++round) {
        const float start = static_cast<float>(from - round), end = static_cast<float>(to - round);
        for (size_t i = 0; i < clip.events.size(); ++i) {
            const AnimationClip::Event& event = clip.events[i];
            if (!IsPassed(event.time / DurationOf(&clip), start, end))
                continue;
            try {
                object->Call(event.call, event.argument);
            } catch (...) {
                LogException("an event of " + clip.name);
            }

            // The event may have destroyed this animator.
            if (!self)
                return;
        }
    }
}

void Animator::Restore(const Snapshot& snapshot)
{
    now = snapshot;
    Pose();
}

void Animator::Rebind()
{
    now.layers = {};
    now.parameters = {};
    if (const CompiledController* compiled = Compiled()) {
        for (size_t i = 0; i < compiled->layers.size(); ++i)
            if (!compiled->layers[i].states.empty())
                now.layers[i].state = compiled->layers[i].states.front().name;
        for (size_t i = 0; i < controller->parameters.size(); ++i)
            now.parameters[i] = controller->parameters[i].value;
    }

    // Nothing moves the bones of a template, so they need no reset.
    if (internal::IsTemplate(*object))
        return;
    if (m_rig) {
        m_rig->ResetPoses();
        m_rig->WritePoses();
        if (m_rig->IsComplete())
            return;
    }

    // Objects that were missing may have been added since, so look for all of them again.
    CreateRig();
    m_rig->ResetPoses();
    m_rig->WritePoses();
}

// --- Creation and activation ---
// The generated controllers, by the names of their slots.
static std::map<std::vector<std::string>, Ref<AnimatorController>> s_generatedControllers;
static const bool s_resetsAnimator = OnReset([] { s_generatedControllers.clear(); }, true);

// Returns a controller for an animator that was given clips but no controller. It has one state for each clip.
// Animators with the same slots share it.
AnimatorController* Animator::GenerateController() const
{
    std::vector<std::string> slots;
    for (const Slot& each : clips)
        slots.push_back(each.slot);
    Ref<AnimatorController>& generated = s_generatedControllers[slots];
    if (generated)
        return generated;
    generated = new AnimatorController;
    generated->name = object->name;
    generated->m_isGenerated = true;
    AnimatorController::Layer& layer = generated->layers.emplace_back();
    for (const std::string& slot : slots)
        layer.states.push_back({slot});
    return generated;
}

void Animator::OnTemplateRead()
{
    // A controller that was generated for the template that this one is based on may have other slots.
    if (!clips.empty() && (!controller || controller->m_isGenerated))
        controller = GenerateController();
    now.clips = {};
    for (const Slot& each : clips) {
        if (SlotNumber(each.slot) < 0)
            Log::Warning("{}: its animator has no slot {}", object->name, each.slot);
        SetClip(each.slot, each.clip);
    }
    Rebind();
}

void Animator::OnActivated()
{
    if (IsEnabled() && mode != Mode::ByHand)
        Rebind();
}

// --- Advancing all animators ---
void Animator::AdvanceAll(Pass pass)
{
    const bool inFixedStep = pass == Pass::FixedStep;

    // Events may switch animators on and off, which changes the engine's list. The copy is static to keep its memory.
    static std::vector<Ref<Animator>> animators;
    animators.clear();
    for (Animator* animator : internal::Running<Animator>())
        animators.push_back(animator);
    for (const Ref<Animator>& animator : animators) {
        if (!animator || !animator->IsRunning() || animator->mode == Mode::ByHand)
            continue;
        if ((animator->mode == Mode::FixedStep) != inFixedStep)
            continue;
        const bool isUpdatedByCode =
            inFixedStep ? animator->m_stepOfUpdate == s_step : animator->m_frameOfUpdate == Clock::FrameCount();
        if (isUpdatedByCode)
            continue;
        animator->Advance(animator->mode == Mode::Unscaled ? Clock::UnscaledDelta() : Clock::Delta());
    }
    if (inFixedStep)
        ++s_step;
}

void AdvanceFixedStepAnimators()
{
    Animator::AdvanceAll(Animator::Pass::FixedStep);
}

void AdvanceAnimators()
{
    Animator::AdvanceAll(Animator::Pass::Frame);
}

// Runs at the start of every frame. An update by code that came after the fixed steps of the last frame belongs to none
// of this frame's, so the engine still advances the animator in them.
void BeginAnimatorFrame()
{
    ++s_step;
}
} // namespace engine
