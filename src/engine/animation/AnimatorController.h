#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"

namespace engine {
namespace internal {
class JsonReader;
}

// The state machine that an Animator plays. Animators share a controller, and each fills its slots with its own clips.
//
// A controller may have 4 layers, 48 parameters and 96 state names; more are dropped with an error in the log.
// Don't change a controller once it has been read or played: it is compiled only once.
//
// Its file is JSON. The first layer stands at the top, and further ones in a list under "layers":
//
//     { "states": ["Idle", { "name": "Dodge", "speed": 0.5 }],
//       "parameters": { "Dodge": "trigger", "Run": "bool", "Pace": "float" },
//       "transitions": [{ "from": "any", "to": "Dodge", "when": "Dodge" },
//                       { "from": "Dodge", "to": "Idle", "when": "end" }] }
struct AnimatorController : Asset {
    struct State {
        // Also names the slot that holds the state's clip.
        std::string name;
        float speed = 1;
        FIELDS(State, name, speed)
    };

    // A transition takes no time and blends nothing. One that names an unknown state or parameter is logged and
    // ignored.
    struct Transition {
        // A state's name, or "any" for every state except `to`.
        std::string from;
        std::string to;

        // "Run" holds while that parameter is set, "!Run" while it is not, and "end" once the clip has run through.
        std::string when;
        FIELDS(Transition, from, to, when)
    };

    struct Layer {
        // The layer starts in the first state.
        std::vector<State> states;

        // The first transition that holds is taken.
        std::vector<Transition> transitions;
        FIELDS(Layer, states, transitions)
    };

    struct Parameter {
        std::string name;

        // The initial value. Anything but 0 counts as set.
        float value = 0;

        // A trigger stays set until a transition consumes it or code clears it.
        bool trigger = false;
        FIELDS(Parameter, name, value, trigger)
    };

    std::vector<Layer> layers;
    std::vector<Parameter> parameters;

private:
    friend struct Animator;

    // The same states and transitions as hashes and indices, so that no update compares strings.
    struct Compiled {
        struct State {
            int32_t name = 0; // hash

            // The index into `slots`.
            int32_t slot = 0;
            float speed = 1;
        };

        struct Transition {
            int32_t from = 0; // hash; 0 for "any"
            int32_t to = 0;   // hash

            // The parameter's index, or -1 for the end of the clip.
            int32_t parameter = -1;

            // Whether the parameter has to be set or clear.
            bool wanted = true;

            // Whether taking the transition clears the parameter.
            bool consumesTrigger = false;
        };

        struct Layer {
            std::vector<State> states;
            std::vector<Transition> transitions;
        };

        std::vector<Layer> layers;

        // The names of all states. States of the same name share a slot, also across layers.
        std::vector<std::string> slots;
    };

    static Asset* Read(internal::JsonReader& reader, const Json& json);
    static const bool s_isRead;

    // Sets `m_compiled`, and drops what an Animator::Snapshot can't hold.
    void Compile();

    // Returns nothing when the transition names a state or a parameter that doesn't exist.
    std::optional<Compiled::Transition> Compile(const Transition& transition, const Compiled::Layer& layer) const;

    // Set when the controller has been read from its file, or else when an animator first uses it.
    std::optional<Compiled> m_compiled;

    // Set when the controller was generated for an animator that was given clips but no controller.
    bool m_isGenerated = false;
};
} // namespace engine
