#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/PlayerMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/LogMessages.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
struct BuyActivePointRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, UseCash = 0, AccountExp = 0, BuyActivePointType = 0;
    FIELDS_OF(BuyActivePointRequest, WEBRequestBase, BattlePoint, UseCash, AccountExp, BuyActivePointType)
};

struct PlayerStorageSetResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(PlayerStorageSetResponse, WEBResponseBase)
};

struct OptionUpdateRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<KeyValueObject> OptionInfoList;
    std::optional<VelquorSLogSendRequest> VelquorSlog;
    FIELDS_OF(OptionUpdateRequest, WEBRequestBase, BattlePoint, OptionInfoList, VelquorSlog)
};

struct OptionUpdateResponse : WEBAPI::WEBResponseBase {
    std::vector<KeyValueObject> OptionInfoList;
    FIELDS_OF(OptionUpdateResponse, WEBResponseBase, OptionInfoList)
};
} // namespace TAV::Vyr::Api::Protocol

struct PlayerPushRequest : WEBAPI::WEBRequestBase {
    std::string alert, title, url, gameToken, pcBillingData;
    FIELDS_OF(PlayerPushRequest, WEBRequestBase, alert, title, url, gameToken, pcBillingData)
};

struct PlayerPushResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(PlayerPushResponse, WEBResponseBase)
};

// A notification that the operators planned.
struct LocalPushWEBData {
    int64_t Seq = 0;
    std::string Title, Message;
    int32_t NotifyType = 0;
    int64_t StartTime = 0;
    int32_t EstimatedTime = 0;
    FIELDS(LocalPushWEBData, Seq, Title, Message, NotifyType, StartTime, EstimatedTime)
};

struct AllEmoticonInfoResponse : WEBAPI::WEBResponseBase {
    std::vector<usedEmoticon> emoticonList;
    FIELDS_OF(AllEmoticonInfoResponse, WEBResponseBase, emoticonList)
};

struct UsedEmoticonInfoResponse : WEBAPI::WEBResponseBase {
    std::vector<usedEmoticon> emoticonList;
    FIELDS_OF(UsedEmoticonInfoResponse, WEBResponseBase, emoticonList)
};

struct EmoticonUsedUpdateRequest : WEBAPI::WEBRequestBase {
    int32_t emoticonIndex = 0, usedValue = 0;
    FIELDS_OF(EmoticonUsedUpdateRequest, WEBRequestBase, emoticonIndex, usedValue)
};

struct EmoticonUsedUpdateResponse : WEBAPI::WEBResponseBase {
    int32_t emoticonIndex = 0;
    bool used = false;
    FIELDS_OF(EmoticonUsedUpdateResponse, WEBResponseBase, emoticonIndex, used)
};

namespace TAV::Vyr::Api::Protocol {
// A deck of fighters with its power.
struct TeamDeckVO {
    int32_t TeamPower = 0, LeaderPower = 0, DeckNo = 0, CharacterIndex1 = 0, CharacterIndex2 = 0, CharacterIndex3 = 0;
    int32_t SupportCharacterIndex1 = 0, SupportCharacterIndex2 = 0, SupportCharacterIndex3 = 0;
    std::string DeckName;

    // Travels as a plain number behind the tag of a text, which the minus sign in the list says.
    int32_t TeamRelationIndex = 0;

    int32_t GroupGrowthIndex = 0;
    FIELDS(TeamDeckVO, (1, TeamPower), (2, LeaderPower), (3, DeckNo), (4, CharacterIndex1), (5, CharacterIndex2),
           (6, CharacterIndex3), (7, SupportCharacterIndex1), (8, SupportCharacterIndex2), (9, SupportCharacterIndex3),
           (10, DeckName), (-11, TeamRelationIndex), GroupGrowthIndex)
};
} // namespace TAV::Vyr::Api::Protocol
