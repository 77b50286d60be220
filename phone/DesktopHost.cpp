#include "phone/DesktopHost.h"

#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"
#include "phone/DeviceHost.h"
#include "phone/HostState.h"
#include "servers/Backend.h"
#include "servers/TestRules.h"
#include "servers/web/WebApi.h"
#include "servers/web/rules/ExchangeRules.h"

namespace phone {
static void RaiseHostEvent(HostState& host, const std::string& name, const std::string& message)
{
    if (name == "reward")
        host.Raise("setRewardDelegate", HostState::Json::object());
    else if (name == "deepLink")
        host.Raise("setDeepLinkDelegate", {{"uri", message}});
    else if (name == "channelSignIn")
        host.Raise("setChannelSignIn", HostState::Success({{"channelCode", std::stoi(message)}}));
    else
        throw std::invalid_argument("the desktop host has no event " + name);
}

DesktopHost::DesktopHost(DesktopHostOptions options) : m_state(std::make_shared<HostState>(std::move(options)))
{
    JavaHost::SetReceiver("VQSceneObject", "Callback");
    JavaHost::Method("com.velquor.engine.VQGEnginePlayer", "containsKit", "s",
                     [](java::Object*, const java::Arguments& arguments) {
                         return java::Value(java::HasClass(java::As<std::string>(arguments[0])));
                     });
    DefineAccountKits(*m_state);
    DefineServiceKits(*m_state);
    DefineStoreKit(*m_state);
    for (const char* method :
         {"vqg_session_requestOTPInfo", "vqg_session_copyPlayerIdWithOTP", "vqg_cipher_encrypt", "vqg_cipher_decrypt",
          "vqg_iap_purchase", "vqg_iap_consumeItems", "vqg_webView_show", "vqg_emailauth_execute",
          "vqg_iap_replaceSubscriptions", "vqg_iap_skuListCustom", "vqg_auth_fetchLinkedStateWithCredential",
          "vqg_auth_linkWithCredential", "vqg_auth_loadWithCredential"})
        JavaHost::Mask(method);

    if (servers::TestRules* rules = m_state->options.rules) {
        rules->SetSender("host",
                         [state = m_state->weak_from_this()](const std::string& name, const std::string& message) {
                             if (const auto host = state.lock())
                                 RaiseHostEvent(*host, name, message);
                         });
    }
}

void DesktopHost::SetPaymentPage(PaymentPage page)
{
    m_state->paymentPage = std::move(page);
}

void DesktopHost::RaiseDeepLink(const std::string& uri)
{
    RaiseHostEvent(*m_state, "deepLink", uri);
}

std::unique_ptr<DesktopHost> StartDesktopHost(const ProgramSettings& settings, servers::TestRules* rules)
{
    ProgramSettings::Current() = settings;
    const std::string& culture = Application::Machine().culture;
    InstallDeviceHost(
        {.city = settings.city, .language = culture.substr(0, culture.find('-')), .country = settings.country});
    return std::make_unique<DesktopHost>(DesktopHostOptions{
        .cipherSecret = settings.cipherSecret,
        .gameCode = settings.gameCode,
        .country = settings.country,
        .region = settings.region,
        .linkedChannel = settings.linkedChannel,
        .file = settings.hostFile,
        .storeProducts = settings.storeProducts,
        .rules = rules,
    });
}

std::unique_ptr<DesktopHost> StartDesktopHost(servers::Backend& backend, std::string_view client)
{
    std::unique_ptr<DesktopHost> host = StartDesktopHost(backend.SettingsFor(client), &backend.rules);
    host->SetPaymentPage([&backend](const std::string& transactionId) {
        bool isPaid = false;
        backend.Web().Change(servers::AccountOfTransaction(transactionId),
                             [&](servers::Call& call) { isPaid = servers::PayForExchange(call, transactionId); });
        return isPaid;
    });
    return host;
}
} // namespace phone
