#pragma once
#include "core/ids/purchase.h"
#include "economy/purchase/IVyrIAPManager.h"

#include <memory>
#include <utility>

namespace VYRIAP {
// Runs the purchases for real money, one at a time, and settles those that were cut off. An attempt ends in Success
// or Failed, unless it stays suspended. MyInfo owns the manager, and answers that come after its end are dropped.
//
// In PC billing mode the program has been started only to pay for goods that were chosen on a PC, and quits afterwards.
class VyrIAPManager {
public:
    using PCBillingStatus = ids::VYRIAP_VyrIAPManager_PCBillingStatus;

    // Keeps what the session start says about purchases on a PC. An empty text is ignored.
    void SetPCBillingData(const std::string& data);

    bool IsPCBillingProcess() const { return !m_PCBillingData.empty(); }

    void PCBillingStart();
    void PCBillingCompleted(PCBillingStatus status);

    // Starts the store's backend after the sign-in. Only the first call counts.
    void VyrCreateIAP();

    // Fetches the store's products unless they are known. `onEndSkuList` runs after a failure too.
    void RequestSkuList(std::function<void()> onEndSkuList);

    std::vector<Item> GetItemList() { return Backend().GetItemList(); }

    void InitializeOnGameLobby();

    void OnIAPResume() { Backend().OnIAPResume(); }

    void RequestPromotedIAP() { Backend().RequestPromotedIAP(); }

    // Has the server deliver the store's rewards. `ended` hears whether its result was 0.
    void RequestVerifyRM(OnRewardsVerified ended = {}, int32_t checkRepay = 0);

    // Settles open web payments, and then the store's open purchases. After a failure `callback` is not called.
    void RequestRemainTransactions(OnFinishedGetRemainTransactionDelegate callback);

    // Starts an attempt, unless one is running or `info` names no product. `onPurchaseComplete` runs once the goods
    // have been given and the receipt is consumed.
    void CheckIAPPurchase(const ItemRegInfo& info, std::function<void()> onPurchaseComplete);

    // --- For the backend ---

    void Success(VerifyType verifyType);

    // An empty message shows nothing, and an empty title stands for the usual warning.
    void Failed(std::string title, std::string message, SystemMsgType type);

    void Failed(std::string message, SystemMsgType type) { Failed({}, std::move(message), type); }

    // Releases the guard while the player is asked whether to go on. The question may never be answered: another
    // message can replace it, and a found match closes it.
    void SuspendAttempt() { m_buyProcess = false; }

    // Returns false when another attempt has begun meanwhile.
    bool ResumeAttempt() { return !std::exchange(m_buyProcess, true); }

    // Wraps a callback for the store or the server, so that it does nothing once this manager is gone.
    template <class Callback>
    auto WhileAlive(Callback callback) const
    {
        return [alive = std::weak_ptr(m_alive), callback = std::move(callback)](const auto&... arguments) {
            if (!alive.expired())
                callback(arguments...);
        };
    }

private:
    IVyrIAPManager& Backend();
    void Buy(const std::string& storeType, const ItemRegInfo& info);
    void SendIAPInitialize(const std::string& storeType, const ItemRegInfo& info);
    void RecvShopIAPInitialize(const TAV::Vyr::Api::Protocol::BillingInitializeResponse& reply);
    void EndPCBilling(std::string title, std::string text);

    std::string m_PCBillingData;

    // The product list has been asked for after the sign-in.
    bool bStart = false;

    // An attempt is running.
    bool m_buyProcess = false;

    std::unique_ptr<IVyrIAPManager> iap;
    std::shared_ptr<bool> m_alive = std::make_shared<bool>(true);
};
} // namespace VYRIAP
