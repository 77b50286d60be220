#include "sdk/views/TermsOfService.h"

#include "engine/base/Reset.h"
#include "engine/scene/World.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
static void StartTermsKit();

static constexpr Kit TermsKit{.name = "TermsOfService",
                              .word = "terms_of_service",
                              .version = TermsOfService::VERSION,
                              .fallbackVersion = "0.0.0.0000.0",
                              .started = StartTermsKit};

// The codes of the views, which are read when the kit starts.
struct TermsLocations {
    int32_t termsOfService = 0;
    int32_t locationInfo = 0;
    int32_t coppa = 0;
    int32_t buyLimit = 0;
};

static TermsLocations s_termsLocations;
static TermsOfService::TermsOfServiceDelegate s_termsDelegate;
static const bool s_resetsTermsDelegate = OnReset([] { s_termsDelegate = {}; }, true);

static TermsOfService::Info ReadTermsInfo(int32_t type, const Json& dic)
{
    using Response = TermsOfService::Response;

    struct Key {
        int32_t type;
        const char* name;
        bool isNumber;
    };

    static constexpr Key keys[] = {
        {Response::GET_SINGLE_TERMS_STATUS, "resultCode", true},
        {Response::GET_SINGLE_TERMS_STATUS, "resultMessage", false},
        {Response::GET_SINGLE_TERMS_STATUS, "termsCode", false},
        {Response::GET_SINGLE_TERMS_STATUS, "status", true},
        {Response::GET_COPPA_STATUS, "coppaStatus", true},
        {Response::BUY_LIMIT_LEVEL, "buyLimitLevel", true},
    };

    TermsOfService::Info info;
    if (const MaybeResult result = DicExtension::GetResult(dic))
        info["result"] = *result;
    for (const Key& key : keys) {
        if (key.type != type || !dic.contains(key.name))
            continue;
        if (key.isNumber)
            info[key.name] = DicExtension::GetInt(dic, key.name);
        else
            info[key.name] = DicExtension::GetText(dic, key.name);
    }
    return info;
}

static void OnTermsResponse(const CallbackMessage& message)
{
    const int32_t type = message.GetInt("responseType");
    const Json* dic = message.GetDictionary("responseDictionary");
    if (type < TermsOfService::Response::BUY_LIMIT_LEVEL || type > TermsOfService::Response::GET_SINGLE_TERMS_STATUS)
        return Log::Debug(fmt::format("[TermsOfServiceCallback] TODO:Impl{}", type));
    Log::Debug(fmt::format("[TermsOfServiceCallback] responseType({})", type));

    // The delegate runs from a copy, because it may replace itself.
    const TermsOfService::ReceivedDelegate received = s_termsDelegate.Received;
    if (!received)
        return Log::Debug("Received is null");
    received(type, dic ? ReadTermsInfo(type, *dic) : TermsOfService::Info());
}

static void StartTermsKit()
{
    s_termsLocations = {TermsKit.Get<int32_t>("get_terms_of_service", {}, 11001),
                        TermsKit.Get<int32_t>("get_location_info"), TermsKit.Get<int32_t>("get_coppa"),
                        TermsKit.Get<int32_t>("get_buy_limit")};
    TermsKit.Call("setTermsOfServiceListener", {TermsKit.Listen(true, "", OnTermsResponse)});
}

static const TermsLocations& StartedLocations()
{
    TermsKit.Impl();
    return s_termsLocations;
}

static TermsOfService::ResultData ReadTermsData(TermsOfService::UIViewState state, const CallbackMessage& message)
{
    if (state == TermsOfService::UIViewState::CLOSED) {
        TermsOfService::AgreementMap agreed;
        if (const Json* map = message.GetDictionary("agreementMap"))
            for (const auto& entry : map->items())
                agreed[entry.key()] = Utils::ToBool(Utils::TextOf(entry.value()));
        return agreed;
    }
    if (state == TermsOfService::UIViewState::FAILED)
        if (const MaybeText text = message.GetString("resultData"))
            return *text;
    return {};
}

static int32_t ListenToTermsView(TermsOfService::UITermsViewDelegate callback)
{
    using State = TermsOfService::UIViewState;

    // The start waits for this view, so the fallback says that there are no terms.
    if (!TermsKit.IsAndroid() && callback)
        World::Post([callback] {
            callback(State::CLOSED, TermsOfService::ResultCode::RESULT_TERMS_EMPTY, {}, TermsOfService::AgreementMap());
        });
    return TermsKit.Listen(bool(callback), "[TermsOfService.UITermsViewDelegate] UITermsViewCallback: ",
                           [callback](const CallbackMessage& message) {
                               const auto state = State(message.GetInt("state"));
                               callback(state, message.GetInt("resultCode"), message.GetString("resultMessage"),
                                        ReadTermsData(state, message));
                               if (state == State::CLOSED || state == State::FAILED)
                                   CallbackManager::RemoveHandler(message.GetHandlerNum());
                           });
}

int32_t TermsOfService::ResultCode::ConvertCommonErrorCode(int32_t resultCode)
{
    for (const int64_t base : {-5101000, -5102000, -5105000})
        if (const int64_t below = resultCode - base; below >= -99 && below <= 0)
            return static_cast<int32_t>(below);
    return resultCode;
}

void TermsOfService::Show(int32_t location, UIViewDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        const auto state = UIViewState(message.GetInt("state"));
        callback(state);
        if (state == UIViewState::CLOSED)
            CallbackManager::RemoveHandler(message.GetHandlerNum());
    };
    TermsKit.Call(
        "show", {location, TermsKit.Listen(bool(callback), "[TermsOfService.UIViewDelegate] UIViewCallback: ", read)});
}

void TermsOfService::Show(UITermsViewDelegate callback)
{
    TermsKit.Run("Show", {ListenToTermsView(std::move(callback))});
}

void TermsOfService::Show(const std::string& termsCode, UITermsViewDelegate callback)
{
    TermsKit.Run("Show", {termsCode, ListenToTermsView(std::move(callback))}, " (termsCode = " + termsCode + ")");
}

void TermsOfService::SetInitialPushAllow(std::optional<bool> noticeAllow, std::optional<bool> gameAllow,
                                         std::optional<bool> nightNoticeAllow)
{
    const auto text = [](std::optional<bool> allow) { return allow ? Utils::BoolText(*allow) : ""; };
    const auto code = [](std::optional<bool> allow) { return allow ? int32_t(*allow) : 2; };
    TermsKit.Trace(fmt::format("SetInitialPushAllow (noticeAllow = {}, gameAllow = {}, nightNoticeAllow = {})",
                               text(noticeAllow), text(gameAllow), text(nightNoticeAllow)));
    if (TermsKit.IsAndroid())
        java::CallStatic(TermsKit.JavaClass(), "vqg_tos_set_initial_push_allow",
                         {code(noticeAllow), code(gameAllow), code(nightNoticeAllow)});
}

// --- Nothing calls these yet ---

TermsOfService::TermsOfServiceDelegate& TermsOfService::TermsOfServiceDelegate::GetInstance()
{
    TermsKit.Impl();
    return s_termsDelegate;
}

int32_t TermsOfService::TERMS_OF_SERVICE()
{
    return StartedLocations().termsOfService;
}

int32_t TermsOfService::LOCATION_INFO()
{
    return StartedLocations().locationInfo;
}

int32_t TermsOfService::COPPA()
{
    return StartedLocations().coppa;
}

int32_t TermsOfService::BUY_LIMIT()
{
    return StartedLocations().buyLimit;
}

void TermsOfService::GetBuyLimitLevel(GetBuyLimitLevelDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetInt("buyLimitLevel"));
        CallbackManager::RemoveHandler(message.GetHandlerNum());
    };
    const int32_t handler =
        TermsKit.Listen(bool(callback), "[TermsOfService.GetBuyLimitLevelDelegate] GetBuyLimitLevelCallback: ", read);
    TermsKit.Run("GetBuyLimitLevel", {handler});
}

int32_t TermsOfService::GetCoppaStatus()
{
    TermsKit.Trace("GetCoppaStatus");
    return TermsKit.Get<int32_t>("getCoppaStatus", {}, 2);
}

void TermsOfService::GetSingleTermsStatus(const std::string& termsCode, GetSingleTermsStatusDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetInt("resultCode"), message.GetString("resultMessage"), message.GetString("termsCode"),
                 message.GetInt("status"));
        CallbackManager::RemoveHandler(message.GetHandlerNum());
    };
    const int32_t handler = TermsKit.Listen(
        bool(callback), "[TermsOfService.GetSingleTermsStatusDelegate] GetSingleTermsStatusCallback: ", read);
    TermsKit.Run("GetSingleTermsStatus", {termsCode, handler}, " (termsCode = " + termsCode + ")");
}

int32_t TermsOfService::Execute(int32_t action, const Json& dictionary)
{
    return TermsKit.Get<int32_t>("execute", {action, JsonArgument(dictionary)}, -999);
}

void TermsOfService::RemoveTermsOfServiceDelegate()
{
    TermsKit.Call("removeTermsOfServiceListener");
}
} // namespace VelquorS
