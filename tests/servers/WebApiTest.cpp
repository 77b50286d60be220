#include "core/ids/goods.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "engine/services/Http.h"
#include "net/web/WebBody.h"
#include "servers/web/Trade.h"
#include "servers/web/WebWire.h"
#include "tests/support/WebSession.h"

#include <set>

namespace {
const TestFolder s_accountsFolder;

struct WebApi : WebSession {
    WebApi()
        : WebSession({.built = &TestContent(),
                      .accountsFile = s_accountsFolder.path + "/accounts.json",
                      .setUpAccount = MakeRich})
    {}

    ~WebApi() override { Files::Delete(backend.options.accountsFile); }
};

// A client without screens, which can send whatever it likes.
class BareClient {
public:
    explicit BareClient(servers::Backend& backend) : m_backend(backend), m_cipher(backend.cipherSecret, Token)
    {
        Ask("session/start", "{}", "");
        Ask("session/create", "{}", "");
    }

    Json Ask(const std::string& path, const std::string& text, const std::string& key)
    {
        const std::string body = m_cipher.Encrypt(text);
        const auto call = Http::Send({.method = "POST",
                                      .url = m_backend.Web().Address() + "/" + path,
                                      .body = body,
                                      .headers = {{"Content-Type", "application/cipher"},
                                                  {"playerId", "somebody"},
                                                  {"gameToken", Token},
                                                  {"Session-Id", m_sessionId},
                                                  {"Idempotency-Key", key},
                                                  {"crc", WebBody{body, false}.Checksum()}}});
        while (!call->IsDone())
            std::this_thread::yield();
        if (call->HasHeader("Session-Id"))
            m_sessionId = call->Header("Session-Id");
        EXPECT_EQ(call->Header("Idempotency-Key"), key);
        return ParseJson(m_cipher.Decrypt(call->body).value());
    }

    // Buys an energy drink, and returns how many the player has paid for in all.
    int64_t Buy(const std::string& key)
    {
        constexpr int32_t EnergyDrink = 2;
        servers::ServerTables tables(m_backend.Content().tableRows);
        const auto* drink = tables.Find<TAV::Table::Protocol::ShopGoodsProto>(
            "ShopGoodsTable", [](const auto& goods) { return goods.index() == EnergyDrink; });
        const auto price = static_cast<int64_t>(drink->priceValue);
        const Json order = {{"shopIndex", 2},
                            {"shopGoodsIndex", EnergyDrink},
                            {"buyCount", 1},
                            {"priceType", 10001},
                            {"priceValue", price}};
        const int64_t left = Ask("shop/shopGoodsBuy", order.dump(), key)["AccountMoney"]["fm"];
        return (1'000'000 - left) / price;
    }

private:
    static constexpr const char* Token = "0011aabb";

    servers::Backend& m_backend;
    servers::WebCipher m_cipher;
    std::string m_sessionId;
};

TEST_F(WebApi, TradesAllOrNothingAndKeepsItsAccounts)
{
    LogIn();
    backend.Web().Change("P00001", [](servers::Call& call) {
        Give(call, CurrencyType::DIA_notFree, 50);
        Pay(call, CurrencyType::DIA, core::Decimal::Scaled(1205, 1));
        call.account.jewels.clear();
        Give(call, GoodsType::Jewel, 1, 2);
        PayItem(call, 21, 1);
        EXPECT_EQ(call.changedItems.at(0).Qty, 0);
    });
    const auto overspend = [](servers::Call& call) {
        Give(call, GoodsType::Item, 21, 5);
        Pay(call, CurrencyType::DIA, 30);
    };
    EXPECT_THROW(backend.Web().Change("P00001", overspend), servers::Refusal);
    EXPECT_THROW(backend.Web().Change("P00001", [](servers::Call& call) { Pay(call, CurrencyType::FM, -1); }),
                 servers::Refusal);

    Web()->Send_PlayerProfile({});
    Settle();
    EXPECT_EQ(CurrencyManager::Instance()->FreeDia, 0);
    EXPECT_EQ(CurrencyManager::Instance()->AllDia, core::Decimal::Scaled(295, 1));
    EXPECT_EQ(ControllerJewelManager::Instance()->ControllerJewelDatas().size(), 2u);
    EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(21), 0);

    servers::Backend later(backend.options);
    EXPECT_EQ(Difference(later.Web().AccountOf("P00001"), backend.Web().AccountOf("P00001")), "");
}

TEST_F(WebApi, CarriesOutARepeatedOrderOnce)
{
    BareClient client(backend);
    EXPECT_EQ(client.Buy("first"), 1);
    EXPECT_EQ(client.Buy("second"), 2);
    EXPECT_EQ(client.Buy("first"), 1) << "the first reply is repeated";
    EXPECT_EQ(client.Buy(""), 3);
    EXPECT_EQ(client.Buy(""), 4);

    // What is only read, or refused, is done again.
    const std::string goods = R"({"shopGoodsIndex": 2, "buyCount": 1})";
    for (const char* path : {"player/renew", "shop/shopGoodsBuy"})
        client.Ask(path, goods, "third");
    EXPECT_EQ(client.Buy("third"), 5);
    const servers::Account before = backend.Web().AccountOf("P00001");
    client.Ask("player/renew", "{}", "fourth");
    EXPECT_EQ(Difference(before, backend.Web().AccountOf("P00001")), "") << "a read is remembered";

    // The replies outlive the servers, but only the last 32.
    servers::Backend later(backend.options);
    BareClient laterClient(later);
    EXPECT_EQ(laterClient.Buy("first"), 1);
    for (int32_t order = 0; order < 30; ++order)
        laterClient.Buy(std::to_string(order));
    EXPECT_EQ(laterClient.Buy("second"), 2);
    EXPECT_EQ(laterClient.Buy("first"), 36);
}

TEST_F(WebApi, InvitesTheNearestRivalsAndKeepsNoneOfThem)
{
    BareClient client(backend);
    backend.Web().Change("P00001", [](servers::Call& call) { call.account.season.mmr = 530; });
    std::vector<int64_t> usns;
    for (int32_t i = 0; i < 3; ++i) {
        const servers::WebApi::Guest guest = backend.Web().InviteRival("P00001", usns);
        const servers::Account account = backend.Web().AccountOf(guest.accountId);
        EXPECT_NEAR(account.season.mmr, 530, 10);
        EXPECT_EQ(account.accountId.size(), 6u);
        EXPECT_EQ(std::ranges::count(usns, guest.usn), 0) << "two guests are the same rival";
        usns.push_back(guest.usn);

        const Json profile = client.Ask("player/detail", fmt::format(R"({{"targetUsn": {}}})", guest.usn), "");
        EXPECT_EQ(profile["nickName"], account.nickname);
        backend.Web().Change(guest.accountId, [](servers::Call& call) { Give(call, CurrencyType::FM, 5); });
    }
    servers::Backend later(backend.options);
    EXPECT_NO_THROW(later.Web().AccountOf("P00001"));
    EXPECT_THROW(later.Web().AccountOf("C00001"), std::out_of_range);
}

// A player at a rating of 0 stays there with each defeat.
TEST_F(WebApi, InvitesOtherRivalsForTheNextMatches)
{
    BareClient client(backend);
    std::set<int64_t> usns;
    for (int32_t match = 0; match < 9; ++match) {
        const servers::WebApi::Guest guest = backend.Web().InviteRival("P00001", {});
        EXPECT_LE(backend.Web().AccountOf(guest.accountId).season.mmr, 100);
        usns.insert(guest.usn);
    }
    EXPECT_EQ(usns.size(), 9u);
}

TEST_F(WebApi, ChangesNothingForAFailedRequestOrWithoutTheSession)
{
    LogIn();
    backend.On("web player/tutorialComplete").Code(1106);
    Web()->SendTutorialComplete(99);
    Settle();
    Web()->SetSessionID(nullptr);
    Web()->SendTutorialComplete(99);
    Settle();
    EXPECT_EQ(backend.Web().AccountOf("P00001").tutorial, 1);

    StartSession();
    Web()->SendTutorialComplete(99);
    Settle();
    EXPECT_EQ(backend.Web().AccountOf("P00001").tutorial, 99);
}

TEST_F(WebApi, RefusesAPathThatNobodyAnswers)
{
    BareClient client(backend);
    EXPECT_EQ(client.Ask("player/renew", "{}", "")["ResultCode"], 0);
    EXPECT_EQ(client.Ask("player/renw", "{}", "")["ResultCode"], servers::Refusal::BadRequest);
}
} // namespace
