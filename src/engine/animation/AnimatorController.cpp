#include "engine/animation/AnimatorController.h"

#include "engine/animation/Animator.h"
#include "engine/assets/AssetReaders.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Log.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {
constexpr size_t MaxLayers = std::tuple_size_v<decltype(Animator::Snapshot::layers)>;
constexpr size_t MaxParameters = std::tuple_size_v<decltype(Animator::Snapshot::parameters)>;
constexpr size_t MaxSlots = std::tuple_size_v<decltype(Animator::Snapshot::clips)>;

// Shortens a list that is longer than an animator can play, and logs that.
template <class List>
void Truncate(List& list, size_t most, const std::string& controller, std::string_view what)
{
    if (list.size() <= most)
        return;
    Log::Error("{}: an animator plays {} {}, not {}", controller, most, what, list.size());
    list.resize(most);
}
} // namespace

void AnimatorController::Compile()
{
    Truncate(layers, MaxLayers, name, "layers");
    Truncate(parameters, MaxParameters, name, "parameters");
    Compiled compiled;
    for (const Layer& layer : layers) {
        Compiled::Layer& compiledLayer = compiled.layers.emplace_back();
        for (const State& state : layer.states) {
            // A name that has no slot yet gets the next one. States whose slot a snapshot can't hold are left out.
            const auto slot =
                std::find(compiled.slots.begin(), compiled.slots.end(), state.name) - compiled.slots.begin();
            if (slot < static_cast<ptrdiff_t>(MaxSlots))
                compiledLayer.states.push_back({Hash(state.name), static_cast<int32_t>(slot), state.speed});
            if (slot == static_cast<ptrdiff_t>(compiled.slots.size()))
                compiled.slots.push_back(state.name);
        }
        for (const Transition& transition : layer.transitions) {
            if (const auto compiledTransition = Compile(transition, compiledLayer))
                compiledLayer.transitions.push_back(*compiledTransition);
            else
                Log::Warning("{}: no transition from {} to {} when {}", name, transition.from, transition.to,
                             transition.when);
        }
    }
    Truncate(compiled.slots, MaxSlots, name, "slots");
    m_compiled = std::move(compiled);
}

std::optional<AnimatorController::Compiled::Transition> AnimatorController::Compile(const Transition& transition,
                                                                                    const Compiled::Layer& layer) const
{
    const auto hasState = [&](int32_t state) {
        return std::any_of(layer.states.begin(), layer.states.end(),
                           [&](const auto& each) { return each.name == state; });
    };
    const bool fromAny = transition.from == "any";
    Compiled::Transition compiled{.from = fromAny ? 0 : Hash(transition.from), .to = Hash(transition.to)};
    if (!hasState(compiled.to) || !(fromAny || hasState(compiled.from)))
        return {};
    if (transition.when == "end")
        return compiled;

    compiled.wanted = !transition.when.starts_with('!');
    const std::string_view parameter = std::string_view(transition.when).substr(compiled.wanted ? 0 : 1);
    const auto found =
        std::find_if(parameters.begin(), parameters.end(), [&](const auto& each) { return each.name == parameter; });
    if (found == parameters.end())
        return {};
    compiled.parameter = static_cast<int32_t>(found - parameters.begin());
    compiled.consumesTrigger = found->trigger && compiled.wanted;
    return compiled;
}

namespace {
enum class ParameterKind : int32_t { Bool, Trigger, Float };
NAMES(ParameterKind, Bool, Trigger, Float)

// The members of a controller's file. Those of the first layer stand beside them, at the top.
struct ControllerFile : AnimatorController::Layer {
    std::vector<internal::Named<ParameterKind>> parameters;
    std::vector<AnimatorController::Layer> layers;
    FIELDS_OF(ControllerFile, AnimatorController::Layer, parameters, layers)
};

// Replaces states that are given by name alone: "Idle" is short for {"name": "Idle"}.
void ExpandStates(Json& layer)
{
    const auto states = layer.is_object() ? layer.find("states") : layer.end();
    if (states == layer.end() || !states->is_array())
        return;
    for (Json& state : *states)
        if (state.is_string())
            state = Json::object({{"name", state}});
}
} // namespace

const bool AnimatorController::s_isRead = internal::ReadsJson("states", Read);

Asset* AnimatorController::Read(internal::JsonReader& reader, const Json& json)
{
    Json whole = json;
    ExpandStates(whole);
    if (whole.contains("layers"))
        for (Json& layer : whole["layers"])
            ExpandStates(layer);
    ControllerFile file;
    reader.Read(file, whole);

    auto* controller = new AnimatorController;
    controller->name = reader.File();
    controller->layers = {file};
    controller->layers.insert(controller->layers.end(), file.layers.begin(), file.layers.end());
    for (const auto& [name, kind] : file.parameters)
        controller->parameters.push_back({name, 0, kind == ParameterKind::Trigger});

    // Compiling now rather than at the first use logs faulty transitions while the file is read.
    controller->Compile();
    return controller;
}
} // namespace engine
