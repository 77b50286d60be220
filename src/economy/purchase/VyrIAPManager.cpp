#include "economy/purchase/VyrIAPManager.h"

#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/messages/BillingMessages.h"
#include "economy/purchase/ItemRegInfo.h"
#include "economy/purchase/VyrIAPManagerGooglePlay.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "net/web/WebResults.h"
#include "net/web/calls/ItemCalls.h"
#include "net/web/calls/PlayerCalls.h"
#include "sdk/purchase/IAPResult.h"

namespace VYRIAP {
// Returns an empty tag for a code that is left to the common handling.
static std::string_view TagOfRefusedOrder(int32_t resultCode)
{
    switch (resultCode) {
    case 120105: return "System.IAP.Maintenance.Name";
    case 120104: return "System.IAP.ExceedBillingLimit.Name";
    case 120100:
    case 0: return "System.Network.ErrMsg01.Name";
    default: return {};
    }
}

IVyrIAPManager& VyrIAPManager::Backend()
{
    if (!iap)
        iap = std::make_unique<VyrIAPManagerGooglePlay>(*this);
    return *iap;
}

void VyrIAPManager::VyrCreateIAP()
{
    if (!std::exchange(bStart, true))
        Backend().CreateIAP({});
}

void VyrIAPManager::RequestSkuList(std::function<void()> onEndSkuList)
{
    if (!Backend().SkuListSuccess)
        Backend().CreateIAP(std::move(onEndSkuList));
    else if (onEndSkuList)
        onEndSkuList();
}

void VyrIAPManager::InitializeOnGameLobby()
{
    if (!std::exchange(Backend().InitializeOnGameLobby, true)) {
        OnIAPResume();
        RequestVerifyRM({}, /*checkRepay=*/1);
    }
    RequestPromotedIAP();
}

void VyrIAPManager::RequestVerifyRM(OnRewardsVerified ended, int32_t checkRepay)
{
    const auto receive = [ended = std::move(ended)](const std::optional<std::string>& message) {
        if (ended)
            ended(message.has_value());
    };
    Backend().RequestVerifyRM(receive, checkRepay);
}

void VyrIAPManager::RequestVerifyRMWithMessage(std::function<void(const std::string& message)> verified)
{
    const auto receive = [verified = std::move(verified)](const std::optional<std::string>& message) {
        if (message)
            verified(*message);
    };
    Backend().RequestVerifyRM(receive, /*checkRepay=*/0);
}

void VyrIAPManager::RequestRemainTransactions(OnFinishedGetRemainTransactionDelegate callback)
{
    Backend().VQPWEBVerify([this, callback] { Backend().RequestRemainTransactions(callback); });
}

// --- An attempt ---

void VyrIAPManager::CheckIAPPurchase(const ItemRegInfo& info, std::function<void()> onPurchaseComplete)
{
    if (info.itemId.empty() || (m_buyProcess && !m_buyProcess->IsAwaiting(PurchaseAttempt::Awaits::Player)))
        return;
    m_buyProcess.reset();
    m_buyProcess = std::make_shared<PurchaseAttempt>(Backend(), std::move(onPurchaseComplete),
                                                     WhileAlive([this] { GiveUpOnStore(); }));
    Backend().CheckIAPPurchase(info, WhileBuying([this, info](const std::string& storeType) { Buy(storeType, info); }));
}

void VyrIAPManager::Buy(const std::string& storeType, const ItemRegInfo& info)
{
    if (!m_buyProcess->IsPlayerStillThere())
        return m_buyProcess.reset();
    m_buyProcess->step = VerifyType::Purchase;
    m_buyProcess->Await(PurchaseAttempt::Awaits::Server);
    SendIAPInitialize(storeType, info);
}

void VyrIAPManager::SendIAPInitialize(const std::string& storeType, const ItemRegInfo& info)
{
    const auto receive = [this](const api::BillingInitializeResponse& reply) { RecvShopIAPInitialize(reply); };
    NetworkManager::WEB<ItemCalls>()->Send_ShopIAPInitialize(info.shopIndex, info.shopGoodsIndex, info.itemId,
                                                             storeType, {UIManager::Instance, WhileBuying(receive)});
}

void VyrIAPManager::RecvShopIAPInitialize(const api::BillingInitializeResponse& reply)
{
    // The store's window must not open over a fight.
    if (!m_buyProcess->IsPlayerStillThere())
        return m_buyProcess.reset();
    if (Backend().ProcessIAPInitialize(reply))
        return;
    if (const std::string_view tag = TagOfRefusedOrder(reply.ResultCode); !tag.empty())
        return Failed(FormatTag(tag), SystemMsgType::Type_OkClose);

    Failed("", SystemMsgType::Type_OkClose);
    ShowRefusal(reply.ResultCode, reply.ResultMessage, {});
}

void VyrIAPManager::ShowRefusal(int32_t code, const std::string& message, std::function<void()> ok) const
{
    // Many codes have a notice of their own. It would leave the player at a title without a way on.
    if (IsPCBillingProcess())
        WebResults::ShowWebResultErrorPopup(code, message, Application::Quit);
    else
        WebResults::HandleResponse(code, message, std::move(ok));
}

void VyrIAPManager::Await(VerifyType step, PurchaseAttempt::Awaits next)
{
    if (m_buyProcess && m_buyProcess->step == step)
        m_buyProcess->Await(next);
}

void VyrIAPManager::Success(VerifyType verifyType)
{
    if (verifyType != VerifyType::Purchase || !m_buyProcess)
        return;
    const std::function<void()> complete = std::move(m_buyProcess->m_onInAppPurchaseComplete);
    m_buyProcess.reset();
    if (IsPCBillingProcess()) {
        PCBillingCompleted(PCBillingStatus::Success);
        EndPCBilling(FormatTag("BuildSystem.PC_Shop.Push.Text3.Name"),
                     FormatTag("BuildSystem.PC_Shop.Push.Text4.Name"));
    }
    if (complete)
        complete();
}

void VyrIAPManager::Failed(std::string title, std::string message, SystemMsgType type)
{
    m_buyProcess.reset();
    if (IsPCBillingProcess())
        PCBillingCompleted(PCBillingStatus::Failed);
    ShowFailure(std::move(title), std::move(message), type);
}

void VyrIAPManager::StepFailed(VerifyType step, std::string message, SystemMsgType type)
{
    if (m_buyProcess && m_buyProcess->step != step)
        ShowFailure({}, std::move(message), type);
    else
        Failed(std::move(message), type);
}

void VyrIAPManager::Cancel()
{
    if (m_buyProcess && m_buyProcess->IsAwaiting(PurchaseAttempt::Awaits::Player))
        m_buyProcess.reset();
}

void VyrIAPManager::GiveUpOnStore()
{
    // By then the server has given the goods, and only the receipt is left.
    if (m_buyProcess->step == VerifyType::Purchase)
        return Failed(FormatTag("System.IAP.ConsumeFailed.Name"), SystemMsgType::Type_OkClose);
    if (!m_buyProcess->IsPlayerStillThere())
        return m_buyProcess.reset();
    const std::string_view reason = NameOf(VyrIAPManagerGooglePlay::GoogleIAPResCode::SERVICE_TIMEOUT);
    Failed(FormatTag("System.IAP.PurchaseFailed.Name", VelquorS::ResultCode::MARKET_ERROR, reason, ""),
           SystemMsgType::Type_OkClose);
}

void VyrIAPManager::ShowFailure(std::string title, std::string message, SystemMsgType type)
{
    if (message.empty())
        return;
    if (title.empty())
        title = StringDefine::SystemWarning08();
    if (IsPCBillingProcess())
        return EndPCBilling(std::move(title), std::move(message));
    UIManager::Instance->ShowSystemMsg(
        {.title = std::move(title), .text = std::move(message), .type = type, .duration = 3});
}

// --- PC billing ---

void VyrIAPManager::SetPCBillingData(const std::string& data)
{
    if (!data.empty())
        m_PCBillingData = data;
}

void VyrIAPManager::PCBillingStart()
{
    const ItemRegInfo info = ItemRegInfo::FromPCBillingData(m_PCBillingData);
    if (info.itemId.empty())
        return Failed(FormatTag("System.IAP.VerifyFailed.Name"), SystemMsgType::Type_OkClose);
    CheckIAPPurchase(info, {});
    PCBillingCompleted(PCBillingStatus::Start);
}

void VyrIAPManager::PCBillingCompleted(PCBillingStatus status)
{
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerStorageSet(PlayerStorageType::PCBillingStatus,
                                                              static_cast<int32_t>(status));
}

void VyrIAPManager::EndPCBilling(std::string title, std::string text)
{
    UIManager::Instance->ShowSystemMsg(std::move(title), std::move(text), SystemMsgType::Type_OkClose,
                                       Application::Quit, Application::Quit);
    m_PCBillingData.clear();
}
} // namespace VYRIAP
