#include "servers/web/WebApi.h"

#include "core/io/SecureRandom.h"
#include "data/messages/LobbyMessages.h"
#include "data/messages/SessionMessages.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "servers/Backend.h"
#include "servers/HttpServer.h"
#include "servers/web/NewAccount.h"
#include "servers/web/Points.h"
#include "servers/web/Seasons.h"
#include "servers/web/WebWire.h"
#include "servers/web/rules/AchievementRules.h"
#include "servers/web/rules/ProfileRules.h"

#include <deque>

namespace servers {
namespace web_api {
constexpr int32_t NoSession = -50;
constexpr int32_t NoAccount = 1001;
constexpr int32_t DuplicateLogin = 1610;
constexpr int32_t AccountWithdrawn = 140104;

constexpr const char* PlainType = "application/json";
constexpr const char* CipherType = "application/cipher";

// These paths need no rule. With the first the client only reports something, and with the second it asks for gifts of
// the store, which has none here.
constexpr std::string_view PathsWithoutRule[] = {"player/commonLogUpdate", "billing/billrewardVerify"};

constexpr const char* IdempotencyKey = "Idempotency-Key";
constexpr size_t MostReplies = 32;

// A match asks for its guests' accounts until it is loading, up to 200 seconds after they were called. In that time 330
// others can be called.
constexpr size_t MostGuests = 512;

// The session of one game token.
struct Session {
    std::string playerId;
    std::string id;
    std::string certKey;

    // The player has started another session since.
    bool isReplaced = false;
};

// Returns the request's JSON text, or nothing when a layer is damaged.
std::optional<std::string> Unwrap(const HttpServer::Request& request, const WebCipher& cipher)
{
    if (!IsChecksumOf(request.Header("crc"), request.body))
        return {};
    std::optional<std::string> text =
        request.Header("Content-Type") == PlainType ? request.body : cipher.Decrypt(request.body);
    return text && request.Header("encoding") == "gzip" ? Gunzip(*text) : text;
}

Json ResultOf(int32_t code, const std::string& message = {})
{
    return {{"ResultCode", code}, {"ResultMessage", message}};
}

std::string LayOver(Json answer, const std::string& content)
{
    const Json members = Json::parse(content, nullptr, /*allow_exceptions=*/false);
    if (!members.is_object())
        return content;
    answer.merge_patch(members);
    return answer.dump();
}

// Returns null for a request that hasn't changed the account before.
const GivenReply* FindReply(const Account& account, const std::string& key)
{
    const auto found = std::ranges::find(account.replies, key, &GivenReply::key);
    return key.empty() || found == account.replies.end() ? nullptr : &*found;
}

void RememberReply(Account& account, const std::string& key, const Json& answer)
{
    if (key.empty())
        return;
    account.replies.push_back({key, answer.dump()});
    if (account.replies.size() > MostReplies)
        account.replies.erase(account.replies.begin());
}

api::Route RouteOf(const Account& account, const Session& session)
{
    return {.Pid = account.playerId,
            .Usn = account.usn,
            .GameDb = 1,
            .CertKey = session.certKey,
            .NickName = account.nickname,
            .FirstConnectDatetime = account.firstConnectTime,
            .LastConnectDatetime = account.lastConnectTime,
            .AccountId = account.accountId};
}

api::CdnVersionResponse VersionsOf(const builder::BuiltContent& content)
{
    const std::string version = std::to_string(content.version);
    return {.VersionList = {{"table", version}, {"lang_global", version}}};
}

// The user numbers of the rivals who were invited for an account, the latest first. They pause, so that nobody meets
// the same one again and again.
struct LatestRivals {
    static constexpr const char* Feature = "latestRivals";

    // A tier has twelve rivals.
    static constexpr size_t MostKept = 8;

    std::vector<int64_t> usns;
    FIELDS(LatestRivals, usns)
};

api::TableSecurity SecurityOf(const SecureKey& key)
{
    return {key.encryptionKey, key.iv};
}
} // namespace web_api

class WebApi::Server {
public:
    explicit Server(Backend& backend)
        : m_backend(backend), m_tables(backend.Content().tableRows),
          m_accounts(LoadAccounts(backend.options.accountsFile)),
          m_http(backend.options.webPort, [this](const HttpServer::Request& request) { return Serve(request); })
    {}

private:
    friend class WebApi;
    using Session = web_api::Session;

    static std::vector<Account> LoadAccounts(const std::string& file);
    void SaveAccounts() const;
    Account* FindPlayer(const std::string& playerId);
    Account& FindAccount(const std::string& accountId);
    void Change(Account& account, const std::function<void(Call&)>& change);

    std::string KeyOf(const HttpServer::Request& request) const;
    bool HasCarriedOut(const HttpServer::Request& request);
    HttpServer::Reply Serve(const HttpServer::Request& request);
    Json Answer(const HttpServer::Request& request, const std::string& text, HttpServer::Reply& reply);
    Json Dispatch(const HttpServer::Request& request, const Json& body, HttpServer::Reply& reply);
    const Session& SessionOf(const HttpServer::Request& request) const;
    const Session& OpenSession(const std::string& playerId, const std::string& token);
    api::SessionStartResponse StartSession(const Session& session);
    api::SessionCreateResponse CreateAccount(const Session& session, const std::string& language);
    api::SessionInfoResponse DescribePlayer(const std::string& playerId);
    Guest InviteRival(Account& player, std::vector<int64_t> others);

    Backend& m_backend;

    // Guards the tables, the accounts and the sessions.
    std::mutex m_mutex;
    ServerTables m_tables;
    std::vector<Account> m_accounts;

    // The accounts of the computer's players, the latest last.
    std::deque<Account> m_guests;
    int32_t m_guestCount = 0;

    std::map<std::string, Session> m_sessionByToken;

    // This comes last, so that its threads end before the rest is destroyed.
    HttpServer m_http;
};

std::vector<Account> WebApi::Server::LoadAccounts(const std::string& file)
{
    std::vector<Account> accounts;
    if (file.empty() || !engine::Files::Exists(file))
        return accounts;
    std::string text;
    engine::Files::Read(file, text);
    try {
        if (ReadJson(accounts, ParseJson(text)))
            return accounts;
    } catch (const std::runtime_error&) {
        // The parser's reason doesn't name the file.
    }
    throw std::runtime_error("the accounts in " + file + " are damaged");
}

void WebApi::Server::SaveAccounts() const
{
    const std::string& file = m_backend.options.accountsFile;
    if (!file.empty() && engine::Files::Write(file, WriteJson(m_accounts).dump(1)) != engine::FileError::None)
        engine::Log::Error("web API: the accounts could not be saved in {}", file);
}

Account* WebApi::Server::FindPlayer(const std::string& playerId)
{
    if (const auto found = std::ranges::find(m_accounts, playerId, &Account::playerId); found != m_accounts.end())
        return &*found;
    const auto guest = std::ranges::find(m_guests, playerId, &Account::playerId);
    return guest == m_guests.end() ? nullptr : &*guest;
}

Account& WebApi::Server::FindAccount(const std::string& accountId)
{
    if (const auto found = std::ranges::find(m_accounts, accountId, &Account::accountId); found != m_accounts.end())
        return *found;
    const auto guest = std::ranges::find(m_guests, accountId, &Account::accountId);
    if (guest == m_guests.end())
        throw std::out_of_range("the web API has no account " + accountId);
    return *guest;
}

void WebApi::Server::Change(Account& account, const std::function<void(Call&)>& change)
{
    Account changed = account;
    Call call{changed, m_accounts, m_tables, m_backend, m_backend.Now()};
    RecoverPoints(call);
    if (!account.IsComputerPlayer()) {
        EnterSeason(call);
        EnterMonth(call);
    }
    change(call);
    if (Difference(account, changed).empty())
        return;
    account = std::move(changed);
    if (!account.IsComputerPlayer())
        SaveAccounts();
}

// Is empty when the request has no key, or the backend ignores it.
std::string WebApi::Server::KeyOf(const HttpServer::Request& request) const
{
    return m_backend.options.ignoresIdempotencyKeys ? "" : request.Header(web_api::IdempotencyKey);
}

// Tells whether the request comes again, after it has changed the account.
bool WebApi::Server::HasCarriedOut(const HttpServer::Request& request)
{
    const std::lock_guard lock(m_mutex);
    const Account* account = FindPlayer(request.Header("playerId"));
    return account && web_api::FindReply(*account, KeyOf(request));
}

HttpServer::Reply WebApi::Server::Serve(const HttpServer::Request& request)
{
    using Action = Misbehaviour::Action;
    if (request.method != "POST")
        return {.status = 405};
    const WebCipher cipher(m_backend.cipherSecret, request.Header("gameToken"));
    const std::optional<std::string> text = web_api::Unwrap(request, cipher);
    if (!text)
        return {.status = 400};

    const Misbehaviour rule = m_backend.rules.TakeAndWait("web " + request.path, *text);
    const bool isLost = rule.action == Action::Cut || rule.action == Action::Never;
    const bool isRefused = rule.action == Action::Code && !HasCarriedOut(request);
    const bool isAnswered = !isRefused && !isLost;
    HttpServer::Reply reply{.cut = isLost || rule.action == Action::LoseReply};
    if (const std::string key = KeyOf(request); !key.empty())
        reply.headers[web_api::IdempotencyKey] = key;
    const Json answer = isAnswered ? Answer(request, *text, reply) : web_api::ResultOf(rule.code);
    reply.body = rule.action == Action::Body ? web_api::LayOver(answer, rule.body) : answer.dump();
    reply.contentType = web_api::PlainType;
    if (request.Header("Content-Type") != web_api::PlainType) {
        reply.body = cipher.Encrypt(reply.body);
        reply.contentType = web_api::CipherType;
    }
    return reply;
}

Json WebApi::Server::Answer(const HttpServer::Request& request, const std::string& text, HttpServer::Reply& reply)
{
    const std::lock_guard lock(m_mutex);
    try {
        return Dispatch(request, ParseJson(text), reply);
    } catch (const Refusal& refusal) {
        // Without keys, a retry asks for what the first attempt has done already. No screen has offered that.
        if (refusal.code == Refusal::BadRequest && !m_backend.options.ignoresIdempotencyKeys)
            engine::Log::Error("web API: {} makes no sense: {}", request.path, refusal.message);
        return web_api::ResultOf(refusal.code, refusal.message);
    } catch (const std::exception&) {
        // The exception's text might quote the request.
        engine::Log::Error("web API: {} could not be answered", request.path);
        return web_api::ResultOf(Refusal::BadRequest);
    }
}

Json WebApi::Server::Dispatch(const HttpServer::Request& request, const Json& body, HttpServer::Reply& reply)
{
    const std::string& path = request.path;
    if (path == "torvask/send")
        return web_api::ResultOf(0);
    if (path == "session/agree")
        return WriteJson(api::AgreeResponse{.Agree = 1});

    // Only the cipher proves that the sender holds the game token.
    if (request.Header("Content-Type") != web_api::CipherType)
        throw Refusal{web_api::NoSession};
    if (path == "session/info" || path == "session/channelInfo")
        return WriteJson(DescribePlayer(ReadWebRequest<api::SessionInfoRequest>(body).Userpid));
    if (path == "session/start") {
        const Session& session = OpenSession(request.Header("playerId"), request.Header("gameToken"));
        reply.headers["Session-Id"] = session.id;
        return WriteJson(StartSession(session));
    }

    const Session& session = SessionOf(request);

    // A new player makes these two calls before the account exists.
    if (path == "player/cdnVersion")
        return WriteJson(web_api::VersionsOf(m_backend.Content()));
    if (path == "session/create")
        return WriteJson(CreateAccount(session, ReadWebRequest<api::SessionCreateRequest>(body).Lang));
    const WebRule* rule = FindWebRule(path);
    if (!rule && std::ranges::count(web_api::PathsWithoutRule, path) > 0)
        return web_api::ResultOf(0);
    if (!rule)
        throw Refusal{Refusal::BadRequest, "No rule answers this path."};
    Account* account = FindPlayer(session.playerId);
    if (!account)
        throw Refusal{web_api::NoAccount};
    const std::string key = KeyOf(request);
    if (const GivenReply* given = web_api::FindReply(*account, key))
        return ParseJson(given->json);
    Json answer;
    Change(*account, [&](Call& call) {
        answer = rule->answer(call, body);
        if (const auto news = AchievementNews(call, path == "player/profile"); !news.empty())
            answer["AchievementList"] = WriteJson(news);
        if (!Difference(*account, call.account).empty())
            web_api::RememberReply(call.account, key, answer);
    });
    return answer;
}

const web_api::Session& WebApi::Server::SessionOf(const HttpServer::Request& request) const
{
    const auto found = m_sessionByToken.find(request.Header("gameToken"));
    if (found == m_sessionByToken.end() || found->second.id != request.Header("Session-Id"))
        throw Refusal{web_api::NoSession};
    if (found->second.isReplaced)
        throw Refusal{web_api::DuplicateLogin};
    return found->second;
}

const web_api::Session& WebApi::Server::OpenSession(const std::string& playerId, const std::string& token)
{
    if (playerId.empty() || token.empty())
        throw Refusal{web_api::NoSession};
    for (auto& [otherToken, other] : m_sessionByToken)
        other.isReplaced |= other.playerId == playerId;
    return m_sessionByToken[token] = {playerId, SecureRandom::Hex(12), SecureRandom::Hex(12)};
}

api::SessionStartResponse WebApi::Server::StartSession(const Session& session)
{
    api::SessionStartResponse reply{.ServerUtcTime = m_backend.Now(),
                                    .SecurityDataTable = web_api::SecurityOf(builder::DataTableKey()),
                                    .SecurityLocalizing = web_api::SecurityOf(builder::LocalizingKey()),
                                    .tokenCode = "ZRT",
                                    .nftTokenCode = "VYRA"};
    Account* account = FindPlayer(session.playerId);
    if (!account) {
        reply.PcSeq = UsnOf(static_cast<int32_t>(m_accounts.size()) + 1);
        return reply;
    }
    if (account->withdrawal && account->withdrawal->expireTime <= m_backend.Now())
        throw Refusal{web_api::AccountWithdrawn};
    reply.Withdraw = account->withdrawal;
    reply.Route = web_api::RouteOf(*account, session);
    Change(*account, [](Call& call) {
        call.account.lastConnectTime = call.now;
        ++call.account.loginCount;
    });
    return reply;
}

// A request that is sent again finds the account that the first one made.
api::SessionCreateResponse WebApi::Server::CreateAccount(const Session& session, const std::string& language)
{
    if (!FindPlayer(session.playerId)) {
        Account created{.language = language};
        Call call{created, m_accounts, m_tables, m_backend, m_backend.Now()};
        SetUpNewAccount(call, session.playerId, static_cast<int32_t>(m_accounts.size()) + 1);
        m_accounts.push_back(std::move(created));
        SaveAccounts();
    }
    const Account& account = *FindPlayer(session.playerId);
    return {.Route = web_api::RouteOf(account, session),
            .ProfileCharacter = api::ProfileCharacter{.CharacterIndex = 1},
            .PlayerAccount = api::PlayerAccount{account.usn, ReportedExp(m_tables, account.exp)},
            .AccountMoney = account.money,
            .LobbyFighterInfoList = account.lobbyCosmetics,
            .tutorial = account.tutorial};
}

api::SessionInfoResponse WebApi::Server::DescribePlayer(const std::string& playerId)
{
    const Account* account = FindPlayer(playerId);
    if (!account)
        throw Refusal{web_api::NoAccount};
    return {.NickName = account->nickname,
            .LastConnectDatetime = account->lastConnectTime,
            .AccountLevel = LevelOf(m_tables, account->exp),
            .CharacterIndex = 1,
            .profileInfo = account->look};
}

WebApi::Guest WebApi::Server::InviteRival(Account& player, std::vector<int64_t> others)
{
    auto latest = player.Load<web_api::LatestRivals>(web_api::LatestRivals::Feature);
    std::ranges::copy(latest.usns, std::back_inserter(others));

    Account guest;
    Call call{guest, m_accounts, m_tables, m_backend, m_backend.Now()};
    SetUpNewAccount(call, SecureRandom::Hex(12), 0);
    BecomeRival(call, player.season.mmr, others);
    guest.accountId = fmt::format("C{:05}", ++m_guestCount % 100'000);
    guest.tutorial = 1;

    latest.usns.insert(latest.usns.begin(), guest.usn);
    latest.usns.resize(std::min(latest.usns.size(), web_api::LatestRivals::MostKept));
    Change(player, [&](Call& own) { own.account.Store(web_api::LatestRivals::Feature, latest); });

    m_guests.push_back(std::move(guest));
    if (m_guests.size() > web_api::MostGuests)
        m_guests.pop_front();
    return {m_guests.back().accountId, m_guests.back().usn, m_guests.back().playerId};
}

WebApi::WebApi(Backend& backend) : m_server(std::make_unique<Server>(backend)) {}

WebApi::~WebApi() = default;

std::string WebApi::Address() const
{
    return m_server->m_http.Address();
}

bool WebApi::IsCertKeyOf(const std::string& accountId, const std::string& certKey) const
{
    const std::lock_guard lock(m_server->m_mutex);
    for (const auto& [token, session] : m_server->m_sessionByToken) {
        const Account* account = m_server->FindPlayer(session.playerId);
        if (account && account->accountId == accountId && !session.isReplaced)
            return session.certKey == certKey;
    }
    return false;
}

WebApi::Credentials WebApi::SignIn(const std::string& playerId)
{
    const std::lock_guard lock(m_server->m_mutex);
    const web_api::Session& session = m_server->OpenSession(playerId, SecureRandom::Hex(12));
    return {m_server->CreateAccount(session, "en").Route->AccountId, session.certKey};
}

WebApi::Guest WebApi::InviteRival(const std::string& forAccountId, const std::vector<int64_t>& others)
{
    const std::lock_guard lock(m_server->m_mutex);
    return m_server->InviteRival(m_server->FindAccount(forAccountId), others);
}

std::vector<Account> WebApi::Accounts() const
{
    const std::lock_guard lock(m_server->m_mutex);
    return m_server->m_accounts;
}

Account WebApi::AccountOf(const std::string& accountId) const
{
    const std::lock_guard lock(m_server->m_mutex);
    return m_server->FindAccount(accountId);
}

void WebApi::Change(const std::string& accountId, const std::function<void(Call&)>& change)
{
    const std::lock_guard lock(m_server->m_mutex);
    m_server->Change(m_server->FindAccount(accountId), change);
}
} // namespace servers
