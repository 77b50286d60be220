#pragma once
#include "app/ui/Then.h"
#include "core/ids/purchase.h"
#include "economy/purchase/IVyrIAPManager.h"

#include <optional>
#include <span>

namespace TAV::Vyr::Api::Protocol {
struct BillingVerifyVqbillResponse;
}

namespace VelquorS {
struct IAPResult;
struct IAPSku;
struct Purchase;
} // namespace VelquorS

namespace VYRIAP {
class VyrIAPManager;

// The store backend on the publisher's purchase kit. A purchase goes from the store to the game server, which verifies
// it and gives the goods, and is consumed only then. So the store keeps one that is cut off, until it is settled.
class VyrIAPManagerGooglePlay : public IVyrIAPManager {
public:
    using GoogleIAPResCode = ids::VYRIAP_VyrIAPManagerGooglePlay_GoogleIAPResCode;

    // The server's verdict on a list of purchases.
    struct Verdict {
        bool error = false;
        int32_t count = 0;
    };

    explicit VyrIAPManagerGooglePlay(VyrIAPManager& manager) : m_manager(manager) {}

    void CreateIAP(std::function<void()> onEndSkuList) override;
    void RequestRemainTransactions(OnFinishedGetRemainTransactionDelegate callback) override;
    void RequestVerifyRM(OnRewardsReply ended, int32_t checkRepay) override;

    void RequestPromotedIAP() override {}

    void OnIAPResume() override;
    std::vector<Item> GetItemList() const override;
    void Finished() override;
    void CheckIAPPurchase(const ItemRegInfo& info, OnFinishedCheckIAPPurchase ready) override;
    bool ProcessIAPInitialize(const TAV::Vyr::Api::Protocol::BillingInitializeResponse& reply) override;
    void VQPWEBVerify(OnFinishedGetRemainTransactionDelegate onEndVerify) override;

    // A text that can't be read counts as an error without purchases, and goes to the crash reporter.
    static Verdict CheckVerifyResultData(const std::string& verifyResult);

private:
    using Waiter = OnFinishedGetRemainTransactionDelegate;

    void OnSkuList(const VelquorS::IAPResult& result, const std::optional<std::vector<VelquorS::IAPSku>>& list);
    void OnGetRemainTransactions(const VelquorS::IAPResult& result,
                                 const std::optional<std::vector<VelquorS::Purchase>>& purchases);
    void OnPurchase(const VelquorS::IAPResult& result, const std::optional<VelquorS::Purchase>& purchase);

    // `settled` runs once purchases that were still open are dealt with. It doesn't run after a failure, nor when the
    // player declines to go on, and never for a new purchase (VerifyType::Purchase).
    void SendVerify(std::string purchases, VerifyType verifyType, const std::string& storeType, Waiter settled);
    void RecvShopIAPVerify(const TAV::Vyr::Api::Protocol::BillingVerifyVqbillResponse& reply, VerifyType verifyType,
                           const Waiter& settled, const Then<>& leave);
    void ProcessConsumeItem(const std::string& verifyResult, VerifyType verifyType, const Waiter& settled);
    void OnConsumeItems(const VelquorS::IAPResult& result, VerifyType verifyType, const Waiter& settled);
    void ConsumeItemSuccess(VerifyType verifyType, const Waiter& settled);

    VyrIAPManager& m_manager;
    const std::string m_storeType = "googleplay";
    std::map<std::string, Item> m_skuList;

    // The store may answer late, twice or not at all. Its first answer serves everybody who has asked until then.
    std::vector<Waiter> m_getRemainTransactionCallback;
    int32_t m_askedForRemainTransactions = 0;
    int32_t m_answeredRemainTransactions = 0;

    std::function<void()> m_onEndSkuList;
};
} // namespace VYRIAP
