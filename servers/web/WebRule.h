#pragma once
// What the files in rules/ are made of. Each source holds the rules of one family of calls, and registers them as
// below. Its header, if there is one, holds only what others need of them.
//
//     api::ShopGoodsBuyResponse Buy(Call& call, const api::ShopGoodsBuyRequest& request) { ... }
//     const bool s_registered = AddWebRules({{"shop/shopGoodsBuy", Buy}});
#include "data/messages/MessageBase.h"
#include "servers/web/Account.h"
#include "servers/web/ServerTables.h"

#include <functional>

namespace servers {
class Backend;

// Throw it from a rule to answer with this result code. The account then stays as it was.
struct Refusal {
    // The request makes no sense, or names something that doesn't exist. The log reports it as an error, because no
    // screen may offer such a thing. What a player may well ask for is refused with a code of its own.
    static constexpr int32_t BadRequest = 502;

    // The player can't pay.
    static constexpr int32_t TooPoor = 20001;

    // The client says so, and enters the lobby anew.
    static constexpr int32_t EventHasEnded = 580815;

    int32_t code = BadRequest;

    // The client shows this for a code that it doesn't know.
    std::string message;
};

// One call that is being answered, or a change by WebApi::Change. There is one at a time, on any thread, so rules may
// use nothing that belongs to the client.
struct Call {
    // The caller's account. Changes count once the rule has returned.
    Account& account;

    // All accounts but those of the computer's players, as they were before this call.
    const std::vector<Account>& accounts;

    ServerTables& tables;
    const Backend& backend;
    const int64_t now; // server milliseconds

    // The items whose quantity Pay and Give have changed, for the reply's item list.
    std::vector<api::Item> changedItems;
};

// Returns a text of the servers' own in the player's language, with its placeholders still in it. An account may hold
// the tag of a text that is gone, which gives the empty text.
std::string ServerText(const Call& call, const std::string& tag);

// Returns the table's first row that matches. Throws a Refusal when none does.
template <class Row, class Predicate>
const Row& RowOf(Call& call, const std::string& table, Predicate matches)
{
    if (const Row* row = call.tables.Find<Row>(table, matches))
        return *row;
    throw Refusal{Refusal::BadRequest, "The request fits no row of " + table + "."};
}

template <class Row>
const Row& RowWithIndex(Call& call, const std::string& table, int32_t index)
{
    return RowOf<Row>(call, table, [&](const Row& row) { return row.index() == index; });
}

// Reads a request. Throws a Refusal when a member has the wrong type.
template <class Request>
Request ReadWebRequest(const Json& body)
{
    // By default a request would take its common part from the client's account.
    Request request{WEBAPI::WEBRequestBase{CommonParam{}}};
    if (!ReadJson(request, body))
        throw Refusal{Refusal::BadRequest, "The request is malformed."};
    return request;
}

// Answers the calls of one path. A function of either form serves, with or without the request.
struct WebRule {
    template <class Reply>
    WebRule(std::string path, Reply (*rule)(Call&))
        : path(std::move(path)), answer([rule](Call& call, const Json&) { return WriteJson(rule(call)); })
    {}

    template <class Reply, class Request>
    WebRule(std::string path, Reply (*rule)(Call&, const Request&))
        : path(std::move(path)),
          answer([rule](Call& call, const Json& body) { return WriteJson(rule(call, ReadWebRequest<Request>(body))); })
    {}

    std::string path;
    std::function<Json(Call&, const Json& body)> answer;
};

// The reply of a call that answers only its code.
using BareReply = WEBAPI::WEBResponseBase;

// Throws std::logic_error when a path has a rule already.
bool AddWebRules(std::initializer_list<WebRule> rules);

// Returns null for a path without a rule.
const WebRule* FindWebRule(const std::string& path);
} // namespace servers
