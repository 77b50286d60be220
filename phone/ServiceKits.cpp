// The SDK's other kits: configuration, terms, notifications, web views, events and logs.
#include "phone/HostState.h"

#include <filesystem>

namespace phone {
// The two reports of a view that opens and closes again.
static HostState::Json OpenedAndClosed(const char* stateKey, HostState::Json keys = HostState::Json::object())
{
    HostState::Json reports = HostState::Json::array({keys, keys});
    reports[0][stateKey] = 0;
    reports[1][stateKey] = 1;
    return reports;
}

// For example "Europe/Berlin". /etc/localtime is a link to the file of the system's zone.
static std::string SystemTimeZone()
{
    if (const char* zone = std::getenv("TZ"); zone && *zone)
        return zone;
    constexpr std::string_view folder = "zoneinfo/";
    std::error_code missing;
    const std::string file = std::filesystem::read_symlink("/etc/localtime", missing);
    const size_t found = file.find(folder);
    return found == file.npos ? "Etc/UTC" : file.substr(found + folder.size());
}

static void DefineConfiguration(HostState& host)
{
    const std::string none;
    const std::pair<std::string, java::Value> settings[] = {
        {"GameCode", host.options.gameCode},
        {"Zone", none},
        {"Market", std::string("googleplay")},
        {"UseLog", false},
        {"UsePush", true},
        {"HttpTimeOutSec", 15},
        {"Language", 3},
        {"CustomLanguage", none},
        {"OTPLength", 0},
        {"OTPLifeCycle", 0},
        {"OTPHistoryPeriod", 0},
        {"IsHiddenNoticeTitleBar", false},
        {"LocalizedLevel", none},
        {"KXB2Url", none},
        {"SDKType", std::string("Default")},
    };
    const HostState::Kit kit = host.Open("VQGConfigurationEngine", "configuration");
    for (const auto& [name, first] : settings)
        kit.Stores("get" + name, "set" + name, first);
    kit.Constant("getSDKVersion", "", std::string("4.8.1.1"));
    kit.Constant("getUseChannelConnectionModified", "", false);

    const HostState::Kit util = host.Open("VQGUtilEngine", "util");
    util.Constant("getTimeZone", "", SystemTimeZone());
    util.Constant("getVQDeviceKey", "", host.saved["deviceKey"].get<std::string>());
}

static void DefineTerms(HostState& host)
{
    using Request = HostState::Request;
    const HostState::Kit kit = host.Open("VQGTermsOfServiceEngine", "terms_of_service");
    int32_t location = 11001;
    for (const char* operation : {"get_terms_of_service", "get_location_info", "get_coppa", "get_buy_limit"})
        kit.Constant(operation, "", location++);
    kit.Listens("setTermsOfServiceListener");
    kit.Constant("removeTermsOfServiceListener", "", 0);
    kit.Constant("execute", "is", 0);
    kit.Constant("getCoppaStatus", "", 2);
    kit.AlwaysAnswers("getBuyLimitLevel", "i", {{"buyLimitLevel", 0}});
    kit.Answers("getSingleTermsStatus", "si", [](const Request& request) {
        return HostState::Json{{"resultCode", 0}, {"resultMessage", ""}, {"termsCode", request.Text(0)}, {"status", 1}};
    });

    const auto agree = [&host](const Request&) -> HostState::Json {
        if (host.saved["termsAgreed"] == true)
            return {{"state", 1}, {"resultCode", 1}, {"resultMessage", ""}};
        host.saved["termsAgreed"] = true;
        return OpenedAndClosed(
            "state",
            {{"resultCode", 0}, {"resultMessage", ""}, {"agreementMap", {{"game_news_and_offers_ko", false}}}});
    };
    kit.Answers("show", "i", agree);
    kit.Answers("show", "si", agree);
    kit.AlwaysAnswers("show", "ii", OpenedAndClosed("state"));

    // Here 1 allows, 0 refuses and 2 leaves as it is. The stored values are 1 for on and 2 for off.
    host.Open("VQGTermsOfServiceEngine", "tos").Does("set_initial_push_allow", "iii", [&host](const Request& request) {
        const char* kinds[] = {"Notice", "Game", "NightNotice"};
        for (size_t index = 0; index < std::size(kinds); ++index)
            if (request.Int(index) != 2)
                host.saved["pushAllowed"][kinds[index]] = request.Int(index) == 1 ? 1 : 2;
    });
}

static void DefineRemoteNotifications(HostState& host)
{
    using Request = HostState::Request;
    const HostState::Kit kit = host.Open("VQGPushNotificationEngine", "pushnotification");
    kit.Constant("disableAutoRegister", "");
    kit.Returns("isRegistered", "", [&host](const Request&) { return host.saved["pushRegistered"].get<bool>(); });
    kit.Answers("registerForRemoteNotification", "i", [&host](const Request&) {
        host.saved["pushRegistered"] = true;
        return HostState::Success();
    });
    kit.Answers("setAllowPushNotification", "si", [&host](const Request& request) {
        const auto allowed = HostState::Json::parse(request.Text(0), nullptr, false);
        if (!allowed.contains("toDictionary"))
            return HostState::Outcome(196610);
        host.saved["pushAllowed"] = allowed["toDictionary"];
        return HostState::Success();
    });
    kit.Answers("getAllowPushNotification", "i",
                [&host](const Request&) { return HostState::Success({{"AllowTypes", host.saved["pushAllowed"]}}); });
    kit.Constant("getCurrentNotificationPermissionCode", "", 0);
    kit.AlwaysAnswers("requestNotificationPermission", "i", {{"permissionResultCode", 0}});
    kit.Constant("openAppNotificationSettings", "");
    kit.Stores("enabledForegroundNoticeNotification", "setEnabledForegroundNoticeNotification", false);
    kit.Stores("enabledForegroundGameNotification", "setEnabledForegroundGameNotification", false);

    const std::pair<const char*, const char*> olderOperations[] = {
        {"sendPushNotification", "ssi"},          {"sendPushNotificationWithNotificationId", "sisi"},
        {"setUseLocalPushNotification", "bii"},   {"getUseLocalPushNotificationList", "i"},
        {"setAllowPushNotification", "iiii"},     {"getAllowPushNotification", "i"},
        {"setWorldsAllowPushNotification", "si"}, {"getWorldsAllowPushNotification", "i"},
    };
    const HostState::Kit older = host.Open("VQGPushEngine", "push");
    for (const auto& [operation, kinds] : olderOperations)
        older.AlwaysAnswers(operation, kinds, HostState::NotSupported());
    older.Constant("setLocalNotification", "isiss", 0);
    older.Constant("cancelLocalNotification", "i", false);
}

// The notifications are kept until they are cancelled. A desktop shows none of them.
static void DefineLocalNotifications(HostState& host)
{
    using Request = HostState::Request;
    const HostState::Kit kit = host.Open("VQGPushNotificationEngine", "localpushnotification");
    kit.Stores("enabledForegroundLocalNotification", "setEnabledForegroundLocalNotification", false);
    kit.Returns("setLocalNotification", "iis", [&host](const Request& request) {
        const uint32_t id = host.saved["lastNotification"].get<uint32_t>() + 1;
        host.saved["lastNotification"] = id;
        host.saved["notifications"][std::to_string(id)] = {{"seconds", request.Int(0)}, {"payload", request.Text(2)}};
        host.Save();
        return static_cast<int32_t>(id);
    });
    kit.Returns("cancelLocalNotification", "i", [&host](const Request& request) {
        const bool existed = host.saved["notifications"].erase(std::to_string(request.Int(0))) > 0;
        host.Save();
        return existed;
    });
    kit.Returns("cancelAllLocalNotifications", "", [&host](const Request&) {
        host.saved["notifications"].clear();
        host.Save();
        return true;
    });
}

// The wallet's payment page pays at once, and returns to the game by a deep link. Other pages do nothing.
static void PlayPaymentPage(HostState& host, const std::string& address)
{
    const std::string key = "&transactionID=";
    const size_t found = address.find(key);
    if (found == address.npos || address.find("/view/payment/password?") == address.npos)
        return;
    const size_t start = found + key.size();
    const std::string id = address.substr(start, address.find('&', start) - start);
    const bool isPaid = !host.paymentPage || host.paymentPage(id);
    const std::string result = isPaid ? "resultCode=0" + key + id : "resultCode=1";
    host.Raise("setDeepLinkDelegate", {{"uri", "vqzandolin://link/exchangezrt?" + result}});
}

static void DefineViews(HostState& host)
{
    const HostState::Kit web = host.Open("VQGWebViewEngine", "webView");
    web.Answers("show", "sssi", [&host](const HostState::Request& request) {
        PlayPaymentPage(host, request.Text(1));
        return OpenedAndClosed("webViewState", {{"resultCode", 0}, {"message", ""}, {"data", ""}});
    });
    web.Constant("setConfig", "ss");
    web.Constant("close", "");

    const HostState::Kit review = host.Open("VQGReviewEngine", "review");
    review.AlwaysAnswers("show", "i", OpenedAndClosed("state"));
    review.Constant("getLocation", "", 0);
    review.Constant("setViewConfiguration", "s");
    review.Constant("getDefaultValue", "", std::string());

    host.Open("VQGUIViewEngine", "uiview").AlwaysAnswers("show", "ii", OpenedAndClosed("uiviewState"));
}

static void DefineEventsAndLogs(HostState& host)
{
    const HostState::Kit events = host.Open("VQGAppEventsEngine", "appEvents");
    events.Listens("setDeepLinkDelegate");
    events.Listens("setRewardDelegate");

    const HostState::Kit log = host.Open("log.VQGLogEngine", "commonLog");
    log.Listens("setCommonLogUpdateEventDelegate");
    log.AlwaysAnswers("getElements", "i", {{"elements", R"({"deviceOS":"linux"})"}});
    log.Constant("sendGameLog", "iiss");
    host.Open("VQGLogEngine", "log").Constant("sendGameLog", "iiss");

    const HostState::Kit tcp = host.Open("VQGTCPSessionEngine", "tcpsession");
    for (const char* operation : {"setTCPSessionListener", "removeTCPSessionListener", "setTCPSessionExecuteListener",
                                  "removeTCPSessionExecuteListener"})
        tcp.Listens(operation, true);
    tcp.Constant("connectWithUserData", "s", 0);
    tcp.Constant("execute", "is", 0);
    tcp.Constant("disconnect", "", true);
    tcp.Constant("isConnected", "", false);
}

void DefineServiceKits(HostState& host)
{
    DefineConfiguration(host);
    DefineTerms(host);
    DefineRemoteNotifications(host);
    DefineLocalNotifications(host);
    DefineViews(host);
    DefineEventsAndLogs(host);
}
} // namespace phone
