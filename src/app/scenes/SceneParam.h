#pragma once

// The base of the arguments that a scene is entered with.
struct SceneParam {
    virtual ~SceneParam() = default;
};
