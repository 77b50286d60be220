#include "sdk/views/Review.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static void StartReviewKit();

static constexpr Kit ReviewKit{
    .name = "Review", .word = "review", .version = Review::VERSION, .started = StartReviewKit};

using ReviewBar = ReviewViewConfiguration::ControllerBarConfiguration;
static constexpr std::pair<const char*, bool ReviewBar::*> ReviewButtons[] = {
    {"useBack", &ReviewBar::useBack},       {"useForward", &ReviewBar::useForward},
    {"useRefresh", &ReviewBar::useRefresh}, {"useBrowser", &ReviewBar::useBrowser},
    {"useShare", &ReviewBar::useShare},
};

static int32_t s_reviewLocation = 0;

static void StartReviewKit()
{
    s_reviewLocation = ReviewKit.Get<int32_t>("getLocation");
}

void Review::Show(UIViewDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        const int32_t handler = message.GetHandlerNum();
        const auto state = UIViewState(message.GetInt("state"));
        Log::Debug("[Review.UIViewDelegate] UIViewCallback: " +
                   Utils::ToJson({{"handlerNum", handler}, {"UIViewState", state}}));
        callback(state);
        if (state == UIViewState::CLOSED)
            CallbackManager::RemoveHandler(handler);
    };
    ReviewKit.Call("show", {ReviewKit.Listen(bool(callback), "", read)});
}

// --- Nothing calls these yet ---

Json ReviewBar::ToDictionary() const
{
    Json dic;
    for (const auto& [key, member] : ReviewButtons)
        dic[key] = this->*member;
    return dic;
}

std::string ReviewBar::ToString() const
{
    using Utils::BoolText;
    return fmt::format(
        "[ControllerBarConfiguration] UseBack({}), useForward({}), useRefresh({}), useBrowser{}), useShare({})",
        BoolText(useBack), BoolText(useForward), BoolText(useRefresh), BoolText(useBrowser), BoolText(useShare));
}

ReviewViewConfiguration::ReviewViewConfiguration()
{
    Log::Debug("[ReviewViewConfiguration] GetDefaultValue");
    const std::string text = ReviewKit.Get<std::string>("getDefaultValue");
    Log::Debug("[ReviewViewConfiguration] DefaultValuie : " + text);
    if (text.empty())
        return;

    const CallbackMessage defaults(text);
    useTitleBar = defaults.GetBool("useTitleBar");
    useDetailTitleBar = defaults.GetBool("useDetailTitleBar");
    strokeColor = defaults.GetString("strokeColor");
    useDim = defaults.GetBool("useDim");
    useControllerBar = defaults.GetBool("useControllerBar");
    const Json* bar = defaults.GetDictionary("controllerBarConfiguration");
    for (const auto& [key, member] : ReviewButtons)
        if (bar && bar->contains(key))
            controllerBarConfiguration.*member = DicExtension::GetBool(*bar, key);
    useRotation = defaults.GetBool("useRotation");
    useProgressBar = defaults.GetBool("useProgressBar");
    useNotShowToday = defaults.GetBool("useNotShowToday");
    useLocalData = defaults.GetBool("useLocalData");
    useImmersiveSticky = ImmersiveMode(defaults.GetInt("useImmersiveSticky"));
}

Json ReviewViewConfiguration::ToDictionary() const
{
    return {
        {"useTitleBar", useTitleBar},
        {"useDetailTitleBar", useDetailTitleBar},
        {"strokeColor", Utils::OrNull(strokeColor)},
        {"useDim", useDim},
        {"useControllerBar", useControllerBar},
        {"controllerBarConfiguration", controllerBarConfiguration.ToDictionary()},
        {"useRotation", useRotation},
        {"useProgressBar", useProgressBar},
        {"useNotShowToday", useNotShowToday},
        {"useLocalData", useLocalData},
        {"useImmersiveSticky", useImmersiveSticky},
    };
}

std::string ReviewViewConfiguration::ToJsonString() const
{
    return Utils::ToJson(ToDictionary());
}

std::string ReviewViewConfiguration::ToString() const
{
    using Utils::BoolText;
    return fmt::format("[ReviewViewConfiguration] useTitleBar({}), useDetailTitleBar({}), strokeColor({}), useDim({}), "
                       "useControllerBar{}), ControllerBarConfiguration({}), useRotation({}), useProgressBar({}), "
                       "useNotShowToday({}), useLocalData({})",
                       BoolText(useTitleBar), BoolText(useDetailTitleBar), strokeColor.value_or(""), BoolText(useDim),
                       BoolText(useControllerBar), controllerBarConfiguration.ToString(), BoolText(useRotation),
                       BoolText(useProgressBar), BoolText(useNotShowToday), BoolText(useLocalData));
}

int32_t Review::REVIEW()
{
    return ReviewKit.IsAndroid() ? s_reviewLocation : 0;
}

void Review::SetViewConfiguration(const ReviewViewConfiguration& configuration)
{
    ReviewKit.Run("SetViewConfiguration", {configuration.ToJsonString()});
}
} // namespace VelquorS
