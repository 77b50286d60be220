#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"

namespace engine {
namespace internal {
class JsonReader;
}

// States, and the few transitions that the content itself makes. Shared by all who play it.
struct AnimatorController : Asset {
    struct State {
        std::string name;
        float speed = 1;
        FIELDS(State, name, speed)
    }; // also names its clip slot

    // from: a state, or "any" but `to`. when: a parameter that is set (a trigger is used up), "!" and one that is not
    // set, or "end": the clip has run through.
    struct Transition {
        std::string from, to, when;
        FIELDS(Transition, from, to, when)
    };

    struct Layer {
        std::vector<State> states;           // the first is the start
        std::vector<Transition> transitions; // the first that holds is taken
        FIELDS(Layer, states, transitions)
    };

    struct Parameter {
        std::string name;
        float value = 0;
        bool trigger = false;
        FIELDS(Parameter, name, value, trigger)
    };

    std::vector<Layer> layers;
    std::vector<Parameter> parameters;

private:
    friend struct Animator;

    // The same in numbers: no step compares names.
    struct Plan {
        struct State {
            int32_t name = 0, slot = 0;
            float speed = 1;
        };

        struct Transition {
            int32_t from = 0, to = 0; // from 0: any but `to`
            int32_t parameter = -1;   // -1: the end of the clip
            bool wanted = true, usesUp = false;
        };

        struct Layer {
            std::vector<State> states;
            std::vector<Transition> transitions;
        };

        std::vector<Layer> layers;
        std::vector<std::string> slots;
    };

    static Asset* Read(internal::JsonReader& reader, const Json& json);
    static const bool s_isRead;
    void MakePlan(); // cuts what a snapshot can't hold
    std::optional<Plan::Transition> PlanOf(const Transition& transition, const Plan::Layer& layer) const;
    std::optional<Plan> m_plan;
    bool m_isOfClips = false; // made for an animator that has clips alone
};
} // namespace engine
