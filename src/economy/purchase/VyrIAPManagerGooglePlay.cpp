#include "economy/purchase/VyrIAPManagerGooglePlay.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/text/Global.h"
#include "core/text/StringFormatter.h"
#include "data/messages/BillingMessages.h"
#include "economy/purchase/VyrIAPManager.h"
#include "engine/services/Java.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ItemCalls.h"
#include "platform/JavaCalls.h"
#include "platform/VQCrash.h"
#include "sdk/purchase/IAP.h"
#include "startup/VelquorSLogic.h"

#include <nlohmann/json.hpp>

namespace VYRIAP {
using StoreCode = VyrIAPManagerGooglePlay::GoogleIAPResCode;
using Awaits = PurchaseAttempt::Awaits;

static std::string ToJsonArray(std::span<const VelquorS::Purchase> purchases)
{
    auto array = nlohmann::ordered_json::array();
    for (const VelquorS::Purchase& purchase : purchases)
        purchase.toJSONWriter(array);
    return array.dump();
}

static bool IsStoreError(const VelquorS::IAPResult& result, StoreCode code)
{
    return result.response == VelquorS::ResultCode::MARKET_ERROR && result.detailCode == static_cast<int32_t>(code);
}

static bool NeedsStoreSignIn(const VelquorS::IAPResult& result)
{
    return IsStoreError(result, StoreCode::BILLING_UNAVAILABLE) ||
           IsStoreError(result, StoreCode::FEATURE_NOT_SUPPORTED);
}

static std::string DescribeFailedPurchase(const VelquorS::IAPResult& result)
{
    const bool isOfStore = result.response == VelquorS::ResultCode::MARKET_ERROR;
    const std::string name(isOfStore ? NameOf(static_cast<StoreCode>(result.detailCode)) : "");
    return FormatTag("System.IAP.PurchaseFailed.Name", result.response,
                     name.empty() ? std::to_string(result.detailCode) : name, result.message);
}

// Throws when the entry has no result, or one that is no number.
static bool IsAccepted(const nlohmann::json& entry)
{
    const nlohmann::json& result = entry.at("result");
    const std::string text = result.is_string() ? result.get<std::string>() : result.dump();
    if (text.empty())
        return true;
    const int32_t code = Ombrine::Global::ParseInt(text);
    return code == 0 || code == 2;
}

// --- Products and rewards ---

void VyrIAPManagerGooglePlay::CreateIAP(std::function<void()> onEndSkuList)
{
    m_onEndSkuList = std::move(onEndSkuList);
    m_skuList.clear();
    VelquorS::IAP::skuList(m_manager.WhileAlive(std::bind_front(&VyrIAPManagerGooglePlay::OnSkuList, this)));
}

void VyrIAPManagerGooglePlay::OnSkuList(const VelquorS::IAPResult& result, const VelquorS::IAP::SkuList& list)
{
    SkuListSuccess = result.isSuccess();
    if (SkuListSuccess && list)
        for (const VelquorS::IAPSku& product : *list)
            m_skuList[product.itemId] = {product.itemId, product.dispAmount};

    // A repeated answer must not open the shop a second time.
    if (const auto ended = std::exchange(m_onEndSkuList, nullptr))
        ended();
}

std::vector<Item> VyrIAPManagerGooglePlay::GetItemList() const
{
    std::vector<Item> items;
    for (const auto& [itemId, item] : m_skuList)
        items.push_back(item);
    return items;
}

void VyrIAPManagerGooglePlay::RequestVerifyRM(OnRewardsReply ended, int32_t checkRepay)
{
    const auto end = m_manager.WhileAlive([ended = std::move(ended)](const std::optional<std::string>& message) {
        if (ended)
            ended(message);
    });
    NetworkManager::WEB<ItemCalls>()
        ->Send_ShopIAPRewardVerify(m_storeType, checkRepay != 0,
                                   {UIManager::Instance, [end](const std::string& message) { end(message); }})
        .OnRefused({UIManager::Instance, [end](int32_t) { end(std::nullopt); }});
}

// --- Settling what is open ---

void VyrIAPManagerGooglePlay::OnIAPResume()
{
    const auto activity = java::CurrentActivity();
    if (!java::As<bool>(activity->Read("mOnStartFlag")))
        return;
    activity->Call("setOnStartFlag", {false});
    VQPWEBVerify([this] { RequestRemainTransactions({}); });
}

void VyrIAPManagerGooglePlay::VQPWEBVerify(OnFinishedGetRemainTransactionDelegate onEndVerify)
{
    SendVerify("", VerifyType::RemainTransaction_VQPWEB, "vqpweb", std::move(onEndVerify));
}

void VyrIAPManagerGooglePlay::RequestRemainTransactions(OnFinishedGetRemainTransactionDelegate callback)
{
    if (callback)
        m_getRemainTransactionCallback.push_back(std::move(callback));
    const auto receive = [this, number = ++m_askedForRemainTransactions](const VelquorS::IAPResult& result,
                                                                         const VelquorS::IAP::PurchaseList& purchases) {
        if (number > m_answeredRemainTransactions)
            OnGetRemainTransactions(result, purchases);
    };
    VelquorS::IAP::getRemainTransactions(m_manager.WhileAlive(receive));
}

void VyrIAPManagerGooglePlay::OnGetRemainTransactions(const VelquorS::IAPResult& result,
                                                      const VelquorS::IAP::PurchaseList& purchases)
{
    m_answeredRemainTransactions = m_askedForRemainTransactions;
    const auto goOn = [waiters = std::exchange(m_getRemainTransactionCallback, {})] {
        for (const Waiter& waiter : waiters)
            waiter();
    };
    if (!result.isSuccess() || !purchases || purchases->empty())
        return goOn();
    SendVerify(ToJsonArray(*purchases), VerifyType::RemainTransantion, m_storeType, goOn);
}

// --- Buying ---

void VyrIAPManagerGooglePlay::CheckIAPPurchase(const ItemRegInfo&, OnFinishedCheckIAPPurchase ready)
{
    const auto goOn = [this, ready] { RequestRemainTransactions([this, ready] { ready(m_storeType); }); };
    if (VelquorSLogic::IsConnectedChannel() || m_manager.IsPCBillingProcess())
        return goOn();

    m_manager.Await(VerifyType::RemainTransantion, Awaits::Player);
    const auto confirm = [this, goOn] {
        m_manager.Await(VerifyType::RemainTransantion, Awaits::Store);
        goOn();
    };
    UIManager::Instance->ShowSystemMsg_CustomButton(
        FormatTag("System.PurchaseInfo.AccountLoginPopup.Title"),
        FormatTag("System.PurchaseInfo.AccountLoginPopup.Name"), FormatTag("System.PopUpUi.BtnConfirm.Name"),
        FormatTag("System.PopUpUi.BtnCancel.Name"), SystemMsgType::Type_OkCancel, m_manager.WhileBuying(confirm),
        m_manager.WhileBuying([this] { m_manager.Cancel(); }));
}

bool VyrIAPManagerGooglePlay::ProcessIAPInitialize(const api::BillingInitializeResponse& reply)
{
    if (reply.ResultCode != 0 || reply.InitializeResult.empty())
        return false;

    m_manager.Await(VerifyType::Purchase, Awaits::Payment);
    VelquorS::IAP::purchase(reply.InitializeResult,
                            m_manager.WhileBuying(std::bind_front(&VyrIAPManagerGooglePlay::OnPurchase, this)));
    return true;
}

void VyrIAPManagerGooglePlay::OnPurchase(const VelquorS::IAPResult& result,
                                         const std::optional<VelquorS::Purchase>& purchase)
{
    // The store may answer twice.
    if (!m_manager.RunningAttempt()->IsAwaiting(Awaits::Payment))
        return;
    if (result.isSuccess() && purchase)
        SendVerify(ToJsonArray({&*purchase, 1}), VerifyType::Purchase, m_storeType, {});
    else if (IsStoreError(result, StoreCode::USER_CANCELED))
        m_manager.Failed(FormatTag("System.ErrorMessage.DescPayCancel.Name"), SystemMsgType::Type_OKONLY);
    else if (NeedsStoreSignIn(result))
        m_manager.Failed(FormatTag("System.ErrorMessage.DescLoginGooglePlay.Name"), SystemMsgType::Type_OKONLY);
    else if (IsStoreError(result, StoreCode::ITEM_ALREADY_OWNED))
        m_manager.Failed(FormatTag("System.ErrorMessage.DescRestart.Name"), SystemMsgType::Type_OKONLY);
    else
        m_manager.Failed(DescribeFailedPurchase(result), SystemMsgType::Type_OkClose);
}

void VyrIAPManagerGooglePlay::Finished()
{
    if (UIManager::IsInstantiated())
        UIManager::Instance->ShowIndicator(false, IndicatorCall::Inapp);
}

// --- Verifying and consuming ---

void VyrIAPManagerGooglePlay::SendVerify(std::string purchases, VerifyType verifyType, const std::string& storeType,
                                         Waiter settled)
{
    m_manager.Await(verifyType, Awaits::Server);
    const Then<> leave = ThenIfHere{UIManager::Instance, SceneManager::GotoLobby};
    const auto receive = [this, verifyType, settled, leave](const api::BillingVerifyVqbillResponse& reply) {
        RecvShopIAPVerify(reply, verifyType, settled, leave);
    };
    NetworkManager::WEB<ItemCalls>()->Send_ShopIAPVerify(
        storeType, "PU", std::move(purchases),
        /*remainTransactions=*/verifyType != VerifyType::Purchase,
        {UIManager::Instance, m_manager.WhileExpected(verifyType, receive)});
}

void VyrIAPManagerGooglePlay::RecvShopIAPVerify(const api::BillingVerifyVqbillResponse& reply, VerifyType verifyType,
                                                const Waiter& settled, const Then<>& leave)
{
    if (reply.ResultCode != 0) {
        m_manager.StepFailed(verifyType, "", SystemMsgType::Type_OkClose);
        m_manager.ShowRefusal(reply.ResultCode, reply.ResultMessage, leave);
        return;
    }

    // The server has settled nothing, and what is open stays open.
    if (verifyType != VerifyType::Purchase && reply.VerifyResult.empty()) {
        if (settled)
            settled();
        return;
    }
    if (verifyType == VerifyType::RemainTransantion)
        return ProcessConsumeItem(reply.VerifyResult, verifyType, settled);

    // A verdict that doesn't name the purchase hasn't accepted it.
    const Verdict verdict = CheckVerifyResultData(reply.VerifyResult);
    if (verdict.error || (verifyType == VerifyType::Purchase && verdict.count == 0))
        m_manager.StepFailed(verifyType, FormatTag("System.IAP.VerifyFailed.Name"), SystemMsgType::Type_OkClose);
    else if (verifyType == VerifyType::Purchase)
        ProcessConsumeItem(reply.VerifyResult, verifyType, settled);
    else if (verdict.count != 0)
        ConsumeItemSuccess(verifyType, settled);
    else if (settled)
        settled();
}

auto VyrIAPManagerGooglePlay::CheckVerifyResultData(const std::string& verifyResult) -> Verdict
{
    try {
        const auto verdict = nlohmann::json::parse(verifyResult);
        const auto& results = verdict.at("results").get_ref<const nlohmann::json::array_t&>();
        return {.error = !std::ranges::all_of(results, IsAccepted), .count = static_cast<int32_t>(results.size())};
    } catch (const std::exception& exception) {
        TryJava("The crash reporter did not take an exception", [&] { VQCrash::LogHandledException(exception); });
        return {.error = true};
    }
}

void VyrIAPManagerGooglePlay::ProcessConsumeItem(const std::string& verifyResult, VerifyType verifyType,
                                                 const Waiter& settled)
{
    m_manager.Await(verifyType, Awaits::Store);
    const auto receive = [this, verifyType, settled](const VelquorS::IAPResult& result) {
        OnConsumeItems(result, verifyType, settled);
    };
    VelquorS::IAP::consumeItems(verifyType == VerifyType::Purchase, verifyResult,
                                m_manager.WhileExpected(verifyType, receive));
}

void VyrIAPManagerGooglePlay::OnConsumeItems(const VelquorS::IAPResult& result, VerifyType verifyType,
                                             const Waiter& settled)
{
    if (result.isSuccess())
        ConsumeItemSuccess(verifyType, settled);
    else if (NeedsStoreSignIn(result))
        m_manager.StepFailed(verifyType, FormatTag("System.ErrorMessage.DescLoginGooglePlay.Name"),
                             SystemMsgType::Type_OKONLY);
    else
        m_manager.StepFailed(verifyType, FormatTag("System.IAP.ConsumeFailed.Name"), SystemMsgType::Type_OkClose);
}

void VyrIAPManagerGooglePlay::ConsumeItemSuccess(VerifyType verifyType, const Waiter& settled)
{
    m_manager.Success(verifyType);
    if (verifyType == VerifyType::Purchase)
        return;

    m_manager.Await(verifyType, Awaits::Player);

    // The popup would cover a fight that has begun meanwhile. The goods have come all the same.
    if (SceneManager::IsInGameSceneCurrent())
        return m_manager.Cancel();
    const std::function<void()> goOn = m_manager.WhileAlive([settled] {
        if (settled)
            settled();
    });
    const std::function<void()> stop = m_manager.WhileAlive([this] { m_manager.Cancel(); });

    // In PC billing mode the purchase is the program's only way on.
    UIManager::Instance->ShowSystemMsg(FormatTag("System.IAP.GetRemainTransactionsPopup.Title.Name"),
                                       FormatTag("System.IAP.GetRemainTransactionsPopup.Text.Name"),
                                       SystemMsgType::Type_OkClose, goOn, m_manager.IsPCBillingProcess() ? goOn : stop);
}
} // namespace VYRIAP
