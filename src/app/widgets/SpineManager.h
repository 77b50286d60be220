#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// Shows a fighter or a reward as a 2D character, in front of an optional picture.
class SpineManager : public UIBase {
public:
    // Loads the character `assetName` from `folder` and plays the animation. Without either, only the picture shows. A
    // later call replaces one that is still loading. The element may be switched off meanwhile.
    void SetCharacterAsync(std::string folder, std::string assetName, std::string background = {},
                           std::string animation = "animation", bool loop = true, bool useAspect = true);

    void SetAnimation(std::string_view animation, bool loop);

    // The picture is hidden until it has loaded, and for an empty name.
    void SetTextureBG(std::string_view picture);

    // Enlarges the element on screens that are higher than the design resolution, so that it fills as much of them.
    void UseAspectScale();

    void OnEnabled() override;
    void OnFrame() override;

    // The design resolution.
    int32_t GameWidth = 1920;
    int32_t Gameheight = 1080;

private:
    struct Request {
        std::string path;
        std::string background;
        std::string animation;
        bool loop = false;
        bool useAspect = false;
    };

    Routine LoadCharacter(Request request);

    // The character that is still to be shown.
    std::optional<Request> m_request;
    RoutineHandle m_loading;

    // The scale follows the window, which the player may resize.
    bool m_usesAspect = false;

    Child<SkeletonGraphic> m_skeletonGraphic;
    Child<RawImage> m_rawBG;
    FIELDS_OF(SpineManager, UIBase, GameWidth, Gameheight, m_skeletonGraphic, m_rawBG)
};
