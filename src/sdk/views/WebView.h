#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/views/Contents.h"

#include <map>

namespace VelquorS {
// The window of a web view. What is absent keeps the platform's default.
struct WebViewConfig {
    using ImmersiveMode = ids::VelquorS_WebViewConfig_ImmersiveMode;

    struct ControllerBarConfig {
        std::optional<bool> useBack;
        std::optional<bool> useForward;
        std::optional<bool> useRefresh;
        std::optional<bool> useBrowser;
        std::optional<bool> useShare;

        std::string ToString() const;
    };

    std::string ToJsonString() const;

    // Nothing calls these yet.
    WebViewConfig& AddData(const std::string& key, std::string value);
    WebViewConfig& AddData(const std::map<std::string, std::string>& data);
    WebViewConfig& AddUserAgent(std::string_view text);
    std::string ToString() const;

    std::optional<bool> useTitleBar;
    MaybeText strokeColor;
    std::optional<bool> useDim;
    std::optional<bool> useFloatingBackButton;
    std::optional<bool> useControllerBar;
    std::optional<ControllerBarConfig> controllerBarConfig;
    std::optional<bool> useProgressBar;
    std::optional<bool> useNotShowToday;
    std::optional<ImmersiveMode> useImmersiveSticky;
    std::map<std::string, std::string> userData;
    std::string extraUserAgent;
};

namespace Extension {
// The name of a page's variant, such as "Faq", or of the page itself when it has no named variant.
// Nothing calls this yet.
std::string Name(const Contents& page);
} // namespace Extension

// A request to open one page: `WebView::Contents(page).Delegate(callback).Show()`.
class WebView {
public:
    using UIViewState = ids::VelquorS_WebView_UIViewState;

    // Hears every report of the view until it has closed.
    using WebViewDelegate =
        std::function<void(UIViewState, int32_t resultCode, const MaybeText& message, const MaybeText& data)>;

    static constexpr const char* VERSION = "4.8.0.1.1";

    static WebView Contents(VelquorS::Contents page);
    static WebView Contents(std::string url);

    WebView& Delegate(WebViewDelegate callback);
    WebView& Config(WebViewConfig options);
    void Show() const;

    // Nothing calls these yet.

    static void Close();

    // Sets the default window of all variants of the page.
    static void SetConfig(const VelquorS::Contents& page, const std::optional<WebViewConfig>& options);

private:
    VelquorS::Contents contents;
    WebViewDelegate webViewDelegate;
    std::optional<WebViewConfig> config;
};
} // namespace VelquorS
