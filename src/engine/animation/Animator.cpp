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
// From here on a clip has run through: sums of steps hardly ever meet 1.
constexpr float End = 1 - 1e-5f;

// What one round takes, in seconds; one for a state without a clip and for a clip without length.
float RoundOf(const AnimationClip* clip)
{
    return clip && clip->length > 0 ? clip->length : 1;
}

float SecondsInto(const AnimationClip& clip, float time)
{
    return (clip.loop ? time - std::floor(time) : std::clamp(time, 0.0f, 1.0f)) * clip.length;
}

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

// Whether an event's moment lies between two places in a round of its clip. The very end belongs to the round.
bool IsPassed(float moment, float from, float to)
{
    return moment < 1 ? from <= moment && moment < to : from < End && End <= to;
}

// A number of a component, or of a record in it.
struct Number {
    Ref<Component> component;
    void* value = nullptr;
    TypeInfo::Kind kind{};

    static std::optional<Number> Find(Component& component, std::string_view path)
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
                return Number{&component, value, field->type->kind};
            if (field->type->kind != TypeInfo::Kind::Struct)
                return {};
            fields = field->type->fields();
            path.remove_prefix(name.size() + 1);
        }
    }

    void Put(float number) const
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

// What the clips of one animator move. Each is looked up by name when a clip is used for the first time.
struct Animator::Rig {
    using Track = AnimationClip::Track;

    struct Bone {
        std::string name;
        Ref<Transform> transform;
        internal::Pose home, pose;                           // in the template; by the current clips
        bool rotates = false, moves = false, scales = false; // what clips ever change
    };

    struct Binding {
        Ref<AnimationClip> clip;
        std::vector<int32_t> targets; // of its tracks: a bone or a number, -1 for a missing one

        bool IsOf(const AnimationClip& other) const { return clip == &other && targets.size() == other.tracks.size(); }
    };

    Transform* root = nullptr;
    std::vector<Bone> bones;
    std::vector<Number> numbers;
    std::vector<Binding> bindings;
    std::array<size_t, 4> playing{}; // a binding for each layer

    int32_t FindBone(const Track& track);
    int32_t FindNumber(const Track& track);
    const Binding& BindingOf(AnimationClip& clip, int32_t layer = 0);
    void Apply(AnimationClip& clip, int32_t layer, float time);
    void ToTemplate();
    void Write() const;

    void WriteTemplate() { ToTemplate(), Write(); }

    bool IsWhole() const;
};

int32_t Animator::Rig::FindBone(const Track& track)
{
    auto bone = std::find_if(bones.begin(), bones.end(), [&](const Bone& each) { return each.name == track.object; });
    if (bone == bones.end()) {
        Transform* found = root->FindBelow(track.object);
        bone = bones.insert(bones.end(), Bone{track.object, found});
        if (found)
            bone->home = internal::TemplatePose(*found);
        if (found && found->object->Get<RectTransform>())
            bone->home.position = found->LocalPosition(); // by its rectangle
    }
    (track.what == Track::What::Rotation   ? bone->rotates
     : track.what == Track::What::Position ? bone->moves
                                           : bone->scales) = true;
    return static_cast<int32_t>(bone - bones.begin());
}

int32_t Animator::Rig::FindNumber(const Track& track)
{
    const Transform* owner = root->FindBelow(track.object);
    const std::string_view path = track.number, type = path.substr(0, path.find('.'));
    for (Component* component : owner ? owner->object->Components() : std::vector<Component*>()) {
        if (ClassInfo::Of(*component).name != type)
            continue;
        const std::optional<Number> number = Number::Find(*component, path.substr(type.size() + 1));
        if (!number)
            return -1;
        numbers.push_back(*number);
        return static_cast<int32_t>(numbers.size()) - 1;
    }
    return -1;
}

const Animator::Rig::Binding& Animator::Rig::BindingOf(AnimationClip& clip, int32_t layer)
{
    size_t& at = playing[layer];
    if (at < bindings.size() && bindings[at].IsOf(clip))
        return bindings[at];
    for (at = 0; at < bindings.size(); ++at)
        if (bindings[at].IsOf(clip))
            return bindings[at];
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
        case Track::What::Number: numbers[target].Put(value.x); break;
        }
    }
}

void Animator::Rig::ToTemplate()
{
    for (Bone& bone : bones)
        bone.pose = bone.home;
}

void Animator::Rig::Write() const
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

// Whether all that was looked up was found and still stands.
bool Animator::Rig::IsWhole() const
{
    const auto missesOne = [](const Binding& each) {
        return std::count(each.targets.begin(), each.targets.end(), -1) > 0;
    };
    return std::all_of(bones.begin(), bones.end(), [](const Bone& bone) { return bone.transform; }) &&
           std::all_of(numbers.begin(), numbers.end(), [](const Number& number) { return number.component; }) &&
           std::none_of(bindings.begin(), bindings.end(), missesOne);
}

// --- Controller and slots ---
const AnimatorController::Plan* Animator::Plan() const
{
    AnimatorController* shared = controller;
    if (!shared)
        return nullptr;
    if (!shared->m_plan)
        shared->MakePlan();
    return &*shared->m_plan;
}

const AnimatorController::Plan::State* Animator::StateOf(int32_t layer) const
{
    const AnimatorController::Plan* plan = Plan();
    if (!plan || layer < 0 || layer >= LayerCount())
        return nullptr;
    for (const auto& state : plan->layers[layer].states)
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
    const AnimatorController::Plan* plan = Plan();
    return plan ? static_cast<int32_t>(plan->layers.size()) : 0;
}

// The clips stay in the slots that both controllers have.
void Animator::SetController(AnimatorController* other)
{
    const auto before = now.clips;
    const std::vector<std::string> slots = Plan() ? Plan()->slots : std::vector<std::string>();
    controller = other;
    now.clips = {};
    for (size_t slot = 0; slot < slots.size(); ++slot)
        SetClip(slots[slot], before[slot]);
    Rebind();
}

int32_t Animator::SlotNumber(std::string_view slot) const
{
    if (!Plan())
        return -1;
    const std::vector<std::string>& slots = Plan()->slots;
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
    if (clip && m_rig)
        m_rig->BindingOf(*clip); // now rather than in the step that plays it
}

Ref<AnimationClip> Animator::CurrentClip(int32_t layer) const
{
    const auto* state = StateOf(layer);
    return state ? now.clips[state->slot] : nullptr;
}

const std::vector<AnimatorController::Parameter>& Animator::Parameters() const
{
    static const std::vector<AnimatorController::Parameter> none;
    return Plan() ? controller->parameters : none;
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
    const auto& states = Plan()->layers[layer].states;
    if (std::none_of(states.begin(), states.end(), [&](const auto& each) { return each.name == state; }))
        return;
    now.layers[layer].asked = state;
    now.layers[layer].askedTime = time;
}

static int64_t s_step = 0;

void Animator::Update(float dt)
{
    m_handStep = s_step;
    m_handFrame = Clock::FrameCount();
    Advance(dt);
}

void Animator::Advance(float dt)
{
    const AnimatorController::Plan* plan = Plan();
    if (!plan)
        return;

    struct Ran {
        AnimationClip* clip = nullptr;
        float from = 0, to = 0;
    };

    std::array<Ran, std::tuple_size_v<decltype(now.layers)>> ran;
    for (int32_t i = 0; i < LayerCount(); ++i) {
        Layer& layer = now.layers[i];
        if (layer.asked)
            layer = {.state = layer.asked, .time = layer.askedTime};
        if (const auto* state = StateOf(i)) {
            AnimationClip* clip = now.clips[state->slot];
            const float from = layer.time;
            layer.time += dt * now.speed * state->speed / RoundOf(clip);
            ran[i] = {clip, from, layer.time};
        }
        TakeTransition(plan->layers[i], layer);
    }
    Pose();
    const Ref<Animator> self = this; // what an event calls may destroy it
    for (const Ran& each : ran)
        if (each.clip && self)
            CallEvents(*each.clip, each.from, each.to);
}

void Animator::TakeTransition(const AnimatorController::Plan::Layer& plan, Layer& layer)
{
    for (const auto& each : plan.transitions) {
        if (each.from ? each.from != layer.state : each.to == layer.state)
            continue;
        if (each.parameter < 0 ? layer.time < End : (now.parameters[each.parameter] != 0) != each.wanted)
            continue;
        if (each.consumesTrigger)
            now.parameters[each.parameter] = 0;
        layer.state = each.to;
        layer.time = 0;
        return;
    }
}

void Animator::FindBones()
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
        FindBones();
    m_rig->ToTemplate();
    for (int32_t i = 0; i < LayerCount(); ++i)
        if (AnimationClip* clip = CurrentClip(i))
            m_rig->Apply(*clip, i, now.layers[i].time);
    m_rig->Write();
}

void Animator::CallEvents(const AnimationClip& clip, float from, float to)
{
    if (clip.events.empty() || !(from < to))
        return;
    const Ref<Animator> self = this;
    const double first = clip.loop ? std::floor(from) : 0, last = clip.loop ? std::floor(to) : 0;
    for (double round = first; round <= last; ++round) {
        const float start = static_cast<float>(from - round), end = static_cast<float>(to - round);
        for (size_t i = 0; i < clip.events.size(); ++i) {
            const AnimationClip::Event& event = clip.events[i];
            if (!IsPassed(event.time / RoundOf(&clip), start, end))
                continue;
            try {
                object->Call(event.call, event.argument);
            } catch (...) {
                LogException("an event of " + clip.name);
            }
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
    if (const AnimatorController::Plan* plan = Plan()) {
        for (size_t i = 0; i < plan->layers.size(); ++i)
            if (!plan->layers[i].states.empty())
                now.layers[i].state = plan->layers[i].states.front().name;
        for (size_t i = 0; i < controller->parameters.size(); ++i)
            now.parameters[i] = controller->parameters[i].value;
    }
    if (internal::IsTemplate(*object))
        return;
    if (m_rig)
        m_rig->WriteTemplate();
    if (m_rig && m_rig->IsWhole())
        return;
    FindBones(); // another look for what was missing
    m_rig->WriteTemplate();
}

// --- Life ---
static std::map<std::vector<std::string>, Ref<AnimatorController>> s_ofSlots;
static const bool s_resetsAnimator = OnReset([] { s_ofSlots.clear(); }, true);

// For animators that have clips alone: one state per clip. Those with the same slots share it.
AnimatorController* Animator::ControllerOfClips() const
{
    std::vector<std::string> slots;
    for (const Slot& each : clips)
        slots.push_back(each.slot);
    Ref<AnimatorController>& made = s_ofSlots[slots];
    if (made)
        return made;
    made = new AnimatorController;
    made->name = object->name;
    made->m_isOfClips = true;
    AnimatorController::Layer& layer = made->layers.emplace_back();
    for (const std::string& slot : slots)
        layer.states.push_back({slot});
    return made;
}

void Animator::OnTemplateRead()
{
    if (!clips.empty() && (!controller || controller->m_isOfClips))
        controller = ControllerOfClips();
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

void Animator::AdvanceAll(bool inFixedStep)
{
    static std::vector<Ref<Animator>> all; // events may switch animators on and off
    all.clear();
    for (Animator* each : internal::Running<Animator>())
        all.push_back(each);
    for (const Ref<Animator>& each : all) {
        if (!each || !each->IsRunning() || each->mode == Mode::ByHand || (each->mode == Mode::FixedStep) != inFixedStep)
            continue;
        if (inFixedStep ? each->m_handStep == s_step : each->m_handFrame == Clock::FrameCount())
            continue;
        each->Advance(each->mode == Mode::Unscaled ? Clock::UnscaledDelta() : Clock::Delta());
    }
    if (inFixedStep)
        ++s_step;
}

void AdvanceFixedStepAnimators()
{
    Animator::AdvanceAll(true);
}

void AdvanceAnimators()
{
    Animator::AdvanceAll(false);
}

// An animator that code steps after one frame's fixed steps and before the next frame's was stepped in neither.
void BeginAnimatorFrame()
{
    ++s_step;
}
} // namespace engine
