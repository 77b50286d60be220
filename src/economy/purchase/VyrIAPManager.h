#pragma once
#include "economy/purchase/PurchaseAttempt.h"

#include <memory>

namespace VYRIAP {
// Runs the purchases for real money, one at a time, and settles those that were cut off. MyInfo owns the manager, and
// answers that come after its end are dropped.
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

    // The same for a caller that shows the server's message. `verified` does not run after a refusal.
    void RequestVerifyRMWithMessage(std::function<void(const std::string& message)> verified);

    // Settles open web payments, and then the store's open purchases. Either can end without calling `callback`: after
    // a failure, or when the player declines to go on.
    void RequestRemainTransactions(OnFinishedGetRemainTransactionDelegate callback);

    // Starts an attempt, unless one is running or `info` names no product. `onPurchaseComplete` runs once the goods
    // have been given and the receipt is consumed.
    void CheckIAPPurchase(const ItemRegInfo& info, std::function<void()> onPurchaseComplete);

    // Returns null while no attempt is running.
    PurchaseAttempt* RunningAttempt() const { return m_buyProcess.get(); }

    // --- For the backend ---

    // Tells the running attempt who has to act next, if this step is a part of it.
    void Await(VerifyType step, PurchaseAttempt::Awaits next);

    // The goods have been given and the receipt is consumed. Ends an attempt whose own purchase that was.
    void Success(VerifyType verifyType);

    // Ends the attempt. An empty message shows nothing, and an empty title stands for the usual warning.
    void Failed(std::string title, std::string message, SystemMsgType type);

    void Failed(std::string message, SystemMsgType type) { Failed({}, std::move(message), type); }

    // Like Failed, but spares an attempt that is at another step.
    void StepFailed(VerifyType step, std::string message, SystemMsgType type);

    // Shows why the server has refused. `ok` runs behind the message, if it has a button. In PC billing mode it has
    // one, which quits.
    void ShowRefusal(int32_t code, const std::string& message, std::function<void()> ok) const;

    // The player has declined to go on.
    void Cancel();

    // Wraps a callback for the store or the server, so that it does nothing once this manager is gone.
    template <class Callback>
    auto WhileAlive(Callback callback) const
    {
        return WhileExists(m_alive, std::move(callback));
    }

    // The callback does nothing once the attempt that runs now has ended.
    template <class Callback>
    auto WhileBuying(Callback callback) const
    {
        return WhileExists(m_buyProcess, std::move(callback));
    }

    // An answer about a purchase is for its own attempt. What was settled is credited whoever waits for it.
    template <class Callback>
    auto WhileExpected(VerifyType step, Callback callback) const
    {
        return step == VerifyType::Purchase ? WhileBuying(std::move(callback)) : WhileAlive(std::move(callback));
    }

private:
    template <class Callback>
    static auto WhileExists(std::weak_ptr<const void> owner, Callback callback)
    {
        return [owner = std::move(owner), callback = std::move(callback)](const auto&... arguments) {
            if (!owner.expired())
                callback(arguments...);
        };
    }

    IVyrIAPManager& Backend();
    void Buy(const std::string& storeType, const ItemRegInfo& info);
    void SendIAPInitialize(const std::string& storeType, const ItemRegInfo& info);
    void RecvShopIAPInitialize(const TAV::Vyr::Api::Protocol::BillingInitializeResponse& reply);
    void GiveUpOnStore();
    void ShowFailure(std::string title, std::string message, SystemMsgType type);
    void EndPCBilling(std::string title, std::string text);

    std::string m_PCBillingData;

    // The product list has been asked for after the sign-in.
    bool bStart = false;

    std::unique_ptr<IVyrIAPManager> iap;

    // The running attempt. Dropping it is its end.
    std::shared_ptr<PurchaseAttempt> m_buyProcess;

    std::shared_ptr<bool> m_alive = std::make_shared<bool>(true);
};
} // namespace VYRIAP
