#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/bridge/Result.h"

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// The look of the review view.
// Only functions of Review that nothing calls yet use this.
struct ReviewViewConfiguration {
    using ImmersiveMode = ids::VelquorS_ReviewViewConfiguration_ImmersiveMode;

    struct ControllerBarConfiguration {
        bool useBack = true;
        bool useForward = true;
        bool useRefresh = true;
        bool useBrowser = true;
        bool useShare = true;

        nlohmann::ordered_json ToDictionary() const;
        std::string ToString() const;
    };

    // Takes the platform's defaults where it has any.
    ReviewViewConfiguration();

    nlohmann::ordered_json ToDictionary() const;
    std::string ToJsonString() const;
    std::string ToString() const;

    bool useTitleBar = true;
    bool useDetailTitleBar = true;
    MaybeText strokeColor = "#FFCC00";
    bool useDim = false;
    bool useControllerBar = false;
    ControllerBarConfiguration controllerBarConfiguration;
    bool useRotation = false;
    bool useProgressBar = true;
    bool useNotShowToday = false;
    bool useLocalData = false;
    ImmersiveMode useImmersiveSticky{};
};

// Invites the player to review the game in the store.
struct Review {
    using UIViewState = ids::VelquorS_Review_UIViewState;
    using UIViewDelegate = std::function<void(UIViewState)>;

    static constexpr const char* VERSION = "4.8.0.1.1";

    static void Show(UIViewDelegate callback);

    // Nothing calls these yet.

    static void SetViewConfiguration(const ReviewViewConfiguration& configuration);

    // The location of the view.
    static int32_t REVIEW();
};
} // namespace VelquorS
