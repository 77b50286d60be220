#pragma once
// Only functions of IAP that nothing calls yet use these.
#include "sdk/purchase/Purchase.h"

#include <vector>

namespace VelquorS {
// The `result` of a record whose server response could not be read.
constexpr int32_t UnreadableResponse = -999;

// The game server's verdict on purchases, and those of them that are to be consumed.
struct ConsumeData {
    // After a new purchase (`isPurchase`) only what the server accepted is selected; after a recovery, all it names.
    ConsumeData(bool isPurchase, std::string serverResponse);

    std::string toJSONString() const;

    // These carry nothing but their transaction ids.
    std::vector<Purchase> mPurchases;

    bool isPurchase;
    std::string serverResponse;
    int32_t result = -1;

private:
    void parseResponse();
};

// The game server's order for a purchase, with the buyer's identity. It holds a token, so never write it to a log.
struct PurchaseData {
    PurchaseData(std::string platformId, std::string_view platformCode, std::string serverResponse);

    // Returns nothing unless the result is 0.
    MaybeText toJSONString() const;

    std::string applicationId;
    std::string applicationKey;
    std::string productId;
    std::string accessToken;
    std::string platformId;
    std::string platformCode;
    std::string accountSeq;
    std::string countryCode = "KR";
    std::string urlInfo;
    std::string serverResponse;
    std::string productTypeCd;
    int64_t transactionId = 0;
    int32_t amount = 0;
    int32_t result = -1;

private:
    void parseResponse();
};

// A purchase that the store asks the game to begin.
struct PurchaseStartData {
    explicit PurchaseStartData(std::string_view json);

    std::string toJSONString() const;

    std::string itemId;
    std::string reserved;
};

// The unfinished purchases of one store: that of the first purchase, or the kit's own when that names none.
struct RemainData {
    explicit RemainData(const std::vector<Purchase>& purchases);

    std::vector<Purchase> mPurchases;
    std::string storeType;
    std::string applicationId;
};
} // namespace VelquorS
