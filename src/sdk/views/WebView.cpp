#include "sdk/views/WebView.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit WebViewKit{.name = "WebView", .word = "webView", .version = WebView::VERSION};

std::string WebViewConfig::ToJsonString() const
{
    using Utils::OrNull;
    Json buttons;
    if (const auto& bar = controllerBarConfig)
        buttons = {{"useBack", OrNull(bar->useBack)},
                   {"useForward", OrNull(bar->useForward)},
                   {"useRefresh", OrNull(bar->useRefresh)},
                   {"useBrowser", OrNull(bar->useBrowser)},
                   {"useShare", OrNull(bar->useShare)}};
    return Utils::ToJson({
        {"useTitleBar", OrNull(useTitleBar)},
        {"strokeColor", OrNull(strokeColor)},
        {"useDim", OrNull(useDim)},
        {"useFloatingBackButton", OrNull(useFloatingBackButton)},
        {"useControllerBar", OrNull(useControllerBar)},
        {"controllerBarConfiguration", buttons},
        {"useProgressBar", OrNull(useProgressBar)},
        {"useNotShowToday", OrNull(useNotShowToday)},
        {"useImmersiveSticky", OrNull(useImmersiveSticky)},
        {"userData", userData},
        {"extraUserAgent", extraUserAgent},
    });
}

static const char* OptionText(std::optional<bool> option)
{
    return option ? Utils::BoolText(*option) : "";
}

WebView WebView::Contents(VelquorS::Contents page)
{
    WebView request;
    request.contents = std::move(page);
    return request;
}

WebView WebView::Contents(std::string url)
{
    return Contents(VelquorS::Contents::CommonWebView(std::move(url)));
}

WebView& WebView::Delegate(WebViewDelegate callback)
{
    webViewDelegate = std::move(callback);
    return *this;
}

WebView& WebView::Config(WebViewConfig options)
{
    config = std::move(options);
    return *this;
}

void WebView::Show() const
{
    Json data = Json::object();
    for (const auto& [key, value] : contents.data)
        data[key] = Utils::OrNull(value);
    const auto read = [callback = webViewDelegate](const CallbackMessage& message) {
        const auto state = UIViewState(message.GetInt("webViewState"));
        callback(state, message.GetInt("resultCode"), message.GetString("message"), message.GetString("data"));
        if (state == UIViewState::CLOSED)
            CallbackManager::RemoveHandler(message.GetHandlerNum());
    };
    const int32_t handler = WebViewKit.Listen(bool(webViewDelegate), "[WebViewDelegate] UIViewCallback: ", read);
    WebViewKit.Run("Show", {contents.Name, JsonArgument(data), config ? config->ToJsonString() : "", handler},
                   "(" + contents.Name + ")");
}

// --- Nothing calls these yet ---

WebViewConfig& WebViewConfig::AddData(const std::string& key, std::string value)
{
    userData[key] = std::move(value);
    return *this;
}

WebViewConfig& WebViewConfig::AddData(const std::map<std::string, std::string>& data)
{
    for (const auto& [key, value] : data)
        userData[key] = value;
    return *this;
}

WebViewConfig& WebViewConfig::AddUserAgent(std::string_view text)
{
    extraUserAgent += text;
    return *this;
}

std::string WebViewConfig::ControllerBarConfig::ToString() const
{
    return fmt::format(
        "[ControllerBarConfiguration] useBack({}), useForward({}), useRefresh({}), useBrowser({}), useShare({})",
        OptionText(useBack), OptionText(useForward), OptionText(useRefresh), OptionText(useBrowser),
        OptionText(useShare));
}

std::string WebViewConfig::ToString() const
{
    return fmt::format("[WebViewConfig] useTitleBar({}), strokeColor({}), useDim({}), useFloatingBackButton({}), "
                       "useControllerBar({}), controllerBarConfiguration({}), useProgressBar({}), useNotShowToday({}), "
                       "useImmersiveSticky({}), userData({}), extraUserAgent({})",
                       OptionText(useTitleBar), strokeColor.value_or(""), OptionText(useDim),
                       OptionText(useFloatingBackButton), OptionText(useControllerBar),
                       controllerBarConfig ? controllerBarConfig->ToString() : "", OptionText(useProgressBar),
                       OptionText(useNotShowToday), useImmersiveSticky ? Utils::EnumText(*useImmersiveSticky) : "null",
                       Utils::ToJson(userData), extraUserAgent);
}

std::string Extension::Name(const Contents& page)
{
    if (page.data.empty() || page.data.front().first != Contents::KEY_TYPE)
        return page.Name;
    std::string type = page.data.front().second.value_or("");
    if (type.empty() || type == "location")
        return page.Name;
    type[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(type[0])));
    return type == "Ingame" ? "InGame" : type;
}

void WebView::SetConfig(const VelquorS::Contents& page, const std::optional<WebViewConfig>& options)
{
    if (page.Name.empty())
        return Log::Error("typeOfContents is null");
    if (!page.data.empty() && page.data.front().first == VelquorS::Contents::KEY_TYPE)
        Log::Warning("SubContents not support");
    WebViewKit.Call("setConfig", {page.Name, options ? options->ToJsonString() : ""});
}

void WebView::Close()
{
    WebViewKit.Call("close");
}
} // namespace VelquorS
