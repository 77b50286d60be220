#include "engine/animation/AnimatorController.h"

#include "engine/animation/Animator.h"
#include "engine/assets/AssetReaders.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Log.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {
constexpr size_t MostLayers = std::tuple_size_v<decltype(Animator::Snapshot::layers)>;
constexpr size_t MostParameters = std::tuple_size_v<decltype(Animator::Snapshot::parameters)>;
constexpr size_t MostSlots = std::tuple_size_v<decltype(Animator::Snapshot::clips)>;

template <class List>
void Cut(List& list, size_t most, const std::string& controller, std::string_view what)
{
    if (list.size() <= most)
        return;
    Log::Error("{}: an animator plays {} {}, not {}", controller, most, what, list.size());
    list.resize(most);
}
} // namespace

void AnimatorController::MakePlan()
{
    Cut(layers, MostLayers, name, "layers");
    Cut(parameters, MostParameters, name, "parameters");
    Plan plan;
    for (const Layer& layer : layers) {
        Plan::Layer& planned = plan.layers.emplace_back();
        for (const State& state : layer.states) {
            const auto slot = std::find(plan.slots.begin(), plan.slots.end(), state.name) - plan.slots.begin();
            if (slot < static_cast<ptrdiff_t>(MostSlots))
                planned.states.push_back({Hash(state.name), static_cast<int32_t>(slot), state.speed});
            if (slot == static_cast<ptrdiff_t>(plan.slots.size()))
                plan.slots.push_back(state.name);
        }
        for (const Transition& transition : layer.transitions) {
            if (const auto way = PlanOf(transition, planned))
                planned.transitions.push_back(*way);
            else
                Log::Warning("{}: no transition from {} to {} when {}", name, transition.from, transition.to,
                             transition.when);
        }
    }
    Cut(plan.slots, MostSlots, name, "slots");
    m_plan = std::move(plan);
}

// None when it names a state or a parameter that is not there.
std::optional<AnimatorController::Plan::Transition> AnimatorController::PlanOf(const Transition& transition,
                                                                               const Plan::Layer& layer) const
{
    const auto has = [&](int32_t state) {
        return std::any_of(layer.states.begin(), layer.states.end(),
                           [&](const auto& each) { return each.name == state; });
    };
    const bool fromAny = transition.from == "any";
    Plan::Transition way{.from = fromAny ? 0 : Hash(transition.from), .to = Hash(transition.to)};
    if (!has(way.to) || !(fromAny || has(way.from)))
        return {};
    if (transition.when == "end")
        return way;

    way.wanted = !transition.when.starts_with('!');
    const std::string_view parameter = std::string_view(transition.when).substr(way.wanted ? 0 : 1);
    const auto found =
        std::find_if(parameters.begin(), parameters.end(), [&](const auto& each) { return each.name == parameter; });
    if (found == parameters.end())
        return {};
    way.parameter = static_cast<int32_t>(found - parameters.begin());
    way.consumesTrigger = found->trigger && way.wanted;
    return way;
}

namespace {
enum class ParameterKind : int32_t { Bool, Trigger, Float };
NAMES(ParameterKind, Bool, Trigger, Float)

// The first layer stands in the file itself.
struct ControllerFile : AnimatorController::Layer {
    std::vector<internal::Named<ParameterKind>> parameters;
    std::vector<AnimatorController::Layer> layers;
    FIELDS_OF(ControllerFile, AnimatorController::Layer, parameters, layers)
};

// "Idle" is short for {"name": "Idle"}.
void SpellOutStates(Json& layer)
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
    SpellOutStates(whole);
    if (whole.contains("layers"))
        for (Json& layer : whole["layers"])
            SpellOutStates(layer);
    ControllerFile file;
    reader.Read(file, whole);

    auto* controller = new AnimatorController;
    controller->name = reader.File();
    controller->layers = {file};
    controller->layers.insert(controller->layers.end(), file.layers.begin(), file.layers.end());
    for (const auto& [name, kind] : file.parameters)
        controller->parameters.push_back({name, 0, kind == ParameterKind::Trigger});
    controller->MakePlan(); // which tells what leads nowhere
    return controller;
}
} // namespace engine
