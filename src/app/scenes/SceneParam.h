#pragma once
#include <memory>
#include <utility>

// The base of the arguments that a scene is entered with. The scene stack keeps them, so that going back enters a scene
// with the same arguments again.
struct SceneParam {
    virtual ~SceneParam() = default;
};

using SceneParamPtr = std::shared_ptr<SceneParam>;

// The arguments of a scene that needs only one value.
template <class T>
struct SceneValueParam : SceneParam {
    explicit SceneValueParam(T value) : value(std::move(value)) {}

    T value;
};
