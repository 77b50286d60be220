#pragma once
#include "core/ids.h"
#include "core/ids/purchase.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace TAV::Vyr::Api::Protocol {
struct BillingInitializeResponse;
}

namespace VYRIAP {
struct ItemRegInfo;

using VerifyType = ids::VYRIAP_VerifyType;
using OnFinishedGetRemainTransactionDelegate = std::function<void()>;
using OnFinishedCheckIAPPurchase = std::function<void(const std::string& storeType)>;
using OnRewardsVerified = std::function<void(bool isVerified)>;

// Gets the server's message, or nothing when the server has refused.
using OnRewardsReply = std::function<void(const std::optional<std::string>& message)>;

// A product of the store, with its price as the store writes it.
struct Item {
    std::string itemId;
    std::string dispAmount;
};

// What VyrIAPManager, which is no IVyrIAPManager itself, needs of a platform's store: VyrIAPManagerGooglePlay is one.
// Every callback may be empty.
class IVyrIAPManager {
public:
    virtual ~IVyrIAPManager() = default;

    // Asks for the product list. `onEndSkuList` runs after a failure too.
    virtual void CreateIAP(std::function<void()> onEndSkuList) = 0;

    // Settles the purchases that the store still holds open. `callback` runs afterwards, also when the store can't list
    // them, but not when settling fails or the player declines to go on.
    virtual void RequestRemainTransactions(OnFinishedGetRemainTransactionDelegate callback) = 0;

    // `checkRepay` is 1 for the first check after the sign-in, and otherwise 0.
    virtual void RequestVerifyRM(OnRewardsReply ended, int32_t checkRepay) = 0;

    virtual void RequestPromotedIAP() = 0;
    virtual void OnIAPResume() = 0;
    virtual std::vector<Item> GetItemList() const = 0;

    // Uncovers the screen. Runs at the end of every attempt, and already before when the player leaves the screen.
    virtual void Finished() = 0;

    // Calls `ready` when the purchase may go on.
    virtual void CheckIAPPurchase(const ItemRegInfo& info, OnFinishedCheckIAPPurchase ready) = 0;

    // Starts the store's purchase with the server's order. Returns false when the reply holds none.
    virtual bool ProcessIAPInitialize(const TAV::Vyr::Api::Protocol::BillingInitializeResponse& reply) = 0;

    // Settles the payments that were made on the web. `onEndVerify` runs afterwards, but not after a failure or when
    // the player declines to go on.
    virtual void VQPWEBVerify(OnFinishedGetRemainTransactionDelegate onEndVerify) = 0;

    // The steps of the first lobby entry have run.
    bool InitializeOnGameLobby = false;

    // The last request for the product list succeeded.
    bool SkuListSuccess = false;
};
} // namespace VYRIAP
