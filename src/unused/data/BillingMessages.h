#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/BillingMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// A purchase as the platform's store tells it.
struct Purchase {
    std::string TransactionId, MarketTID, PurchaseData, Signature, ReceiptData;
    FIELDS(Purchase, (1, TransactionId), (2, MarketTID), (3, PurchaseData), (4, Signature), (5, ReceiptData))
};
} // namespace TAV::Vyr::Api::Protocol

struct PaymentEventRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(PaymentEventRequest, WEBRequestBase)
};

struct PaymentEventResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(PaymentEventResponse, WEBResponseBase)
};

// The state of an event for purchases.
struct PaymentEventInfo {
    int32_t paymentEventIndex = 0;
    int64_t endTime = 0;
    std::string rewardArray;
    int32_t processValue = 0;
    FIELDS(PaymentEventInfo, paymentEventIndex, endTime, rewardArray, processValue)
};

struct PaymentEventInfoRequest : WEBAPI::WEBRequestBase {
    int32_t paymentEventindex = 0;
    FIELDS_OF(PaymentEventInfoRequest, WEBRequestBase, paymentEventindex)
};

struct PaymentEventInfoResponse : WEBAPI::WEBResponseBase {
    std::optional<PaymentEventInfo> paymentEventInfo;
    FIELDS_OF(PaymentEventInfoResponse, WEBResponseBase, paymentEventInfo)
};

struct PaymentEventRewardRequest : WEBAPI::WEBRequestBase {
    int32_t paymentEventindex = 0, paymentEventGroupIndex = 0;
    FIELDS_OF(PaymentEventRewardRequest, WEBRequestBase, paymentEventindex, paymentEventGroupIndex)
};

struct PaymentEventRewardResponse : WEBAPI::WEBResponseBase {
    std::optional<PaymentEventInfo> paymentEventInfo;
    std::vector<api::RewardContents> rewardPostList;
    FIELDS_OF(PaymentEventRewardResponse, WEBResponseBase, paymentEventInfo, rewardPostList)
};

struct PCBillStatusRequest : WEBAPI::WEBRequestBase {
    int32_t category = 0;
    FIELDS_OF(PCBillStatusRequest, WEBRequestBase, category)
};

struct PCBillStatusResponse : WEBAPI::WEBResponseBase {
    int32_t category = 0, version = 0;
    std::string datas;
    int64_t updateTime = 0;
    int32_t billDataExist = 0;
    FIELDS_OF(PCBillStatusResponse, WEBResponseBase, category, version, datas, updateTime, billDataExist)
};

struct PCBillResetRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(PCBillResetRequest, WEBRequestBase)
};

struct PCBillResetResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(PCBillResetResponse, WEBResponseBase)
};

struct PCBillResultRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(PCBillResultRequest, WEBRequestBase)
};

struct PCBillResultResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(PCBillResultResponse, WEBResponseBase)
};
