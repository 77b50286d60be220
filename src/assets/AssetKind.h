#pragma once
#include "engine/assets/Assets.h"

// How assets of one class are loaded. It lets the loading routines be written once for all classes.
struct AssetKind {
    // A component class stands for the template that carries it.
    template <class T>
    static constexpr AssetKind Of()
    {
        using Loaded = std::conditional_t<std::is_base_of_v<Component, T>, SceneObject, T>;
        return {
            .loadAsync = [](Bundle& bundle, std::string_view name) { return bundle.LoadAsync<Loaded>(name); },
            .loadPackaged = [](std::string_view path) -> Object* { return Resources::Load<Loaded>(path).Get(); },
            .isTexture = std::is_same_v<T, Texture>,
            .isSound = std::is_same_v<T, AudioClip>,
        };
    }

    // Returns the asset as a T, or the T on the root of a template. Returns null for an asset of another class.
    template <class T>
    static T* As(Object* asset)
    {
        if constexpr (std::is_base_of_v<Component, T>)
            if (const auto* root = dynamic_cast<SceneObject*>(asset))
                return root->Get<T>();
        return dynamic_cast<T*>(asset);
    }

    std::shared_ptr<Operation> (*loadAsync)(Bundle& bundle, std::string_view name);
    Object* (*loadPackaged)(std::string_view path);
    bool isTexture;
    bool isSound;
};
