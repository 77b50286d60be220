#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

namespace Ombrine {
// Opens the publisher's web views over the game.
struct ExternalViews {
    // An empty address opens nothing.
    static void CommonWebView(std::string_view url, std::function<void()> closeAction = {});

    static void VQSPromotionView(int32_t locType);
    static void VQSGameGuideView(std::string_view menuId);
};
} // namespace Ombrine
