#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/GachaMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"
#include "unused/data/CommonRecords.h"

namespace TAV::Vyr::Api::Protocol {
// A gacha and when it is open.
struct GachaType {
    int32_t GachaTypeIndex = 0, GachaType_ = 0, GachaContentType = 0, GachaListSortOrder = 0;
    std::string AttributeType;
    int64_t GachaStart = 0, GachaEnd = 0;
    int32_t IsChanceGacha = 0;
    FIELDS(GachaType, (1, GachaTypeIndex), (2, GachaType_), (3, GachaContentType), (4, GachaListSortOrder),
           (5, AttributeType), (6, GachaStart), (7, GachaEnd), (8, IsChanceGacha))
};

// How far the player is in a gacha with steps.
struct GachaStepUp {
    int32_t GachaTypeIndex = 0, GachaStepUpIndex = 0, GachaBuyCount = 0;
    int64_t EndDate = 0;
    FIELDS(GachaStepUp, (1, GachaTypeIndex), (2, GachaStepUpIndex), (3, GachaBuyCount), (4, EndDate))
};

// The points that a gacha gave.
struct GachaMileage {
    int32_t GachaTypeIndex = 0, Mileage = 0;
    std::string RewardList;
    int64_t ResetTime = 0;
    FIELDS(GachaMileage, (1, GachaTypeIndex), (2, Mileage), (3, RewardList), (4, ResetTime))
};

// What the player picked for a gacha.
struct GachaSelectPickup {
    int32_t gachaTypeIndex = 0;
    std::string selectPickUpList;
    int32_t forcePickUp = 0;
    FIELDS(GachaSelectPickup, gachaTypeIndex, selectPickUpList, forcePickUp)
};

// What the player chose in a gacha.
struct GachaChoicePickup {
    int32_t gachaTypeIndex = 0, choiceIndex = 0;
    FIELDS(GachaChoicePickup, gachaTypeIndex, choiceIndex)
};

struct GachaInfoRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<GachaType> GachaTypeList;
    FIELDS_OF(GachaInfoRequest, WEBRequestBase, BattlePoint, GachaTypeList)
};

struct GachaInfoResponse : WEBAPI::WEBResponseBase {
    std::vector<OperateSchedule> GachaScheduleList;
    std::vector<GachaType> GachaTypeList;
    std::vector<GachaStepUp> GachaStepUpList;
    std::vector<Gacha> GachaDefaultList;
    std::vector<GachaMileage> GachaMileageList;
    std::vector<GachaSelectPickup> gachaSelectPickUpList;
    std::vector<GachaRateUpSchedule> gachaRateUpScheduleList;
    std::vector<GachaChoicePickup> gachaChoiceList;
    FIELDS_OF(GachaInfoResponse, WEBResponseBase, GachaScheduleList, GachaTypeList, GachaStepUpList, GachaDefaultList,
              GachaMileageList, gachaSelectPickUpList, gachaRateUpScheduleList, gachaChoiceList)
};

// A fighter that was given.
struct CharacterReward {
    int32_t CharacterIndex = 0, Grade = 0, Exp = 0, ExCharacterSoul = 0, ExCharacterSoulQty = 0, fighterMemoryIndex = 0;
    int32_t fighterMemoryIndexQty = 0;
    FIELDS(CharacterReward, CharacterIndex, Grade, Exp, ExCharacterSoul, ExCharacterSoulQty, fighterMemoryIndex,
           fighterMemoryIndexQty)
};

struct GachaDefaultPlayRequest : WEBAPI::WEBRequestBase {
    int32_t GachaTypeIndex = 0, normalCategory = 0, GachaFree = 0;
    std::optional<Protocol::Item> Item;
    int32_t GachaReset = 0, PersonalBuyType = 0;
    FIELDS_OF(GachaDefaultPlayRequest, WEBRequestBase, GachaTypeIndex, normalCategory, GachaFree, Item, GachaReset,
              PersonalBuyType)
};

struct GachaDefaultPlayResponse : WEBAPI::WEBResponseBase {
    std::optional<Gacha> GachaDefault;
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<CharacterReward> RewardCharacterList;
    std::vector<BattleCard> RewardBattleCardList;
    std::vector<Protocol::Item> RewardItemList;
    std::vector<RewardContents> RewardCurrencyList;
    std::optional<Protocol::Item> Item;
    int32_t Mileage = 0;
    bool PostSendFlag = false;
    std::vector<GachaStepUp> GachaStepUpList;
    int32_t GachaReset = 0;
    std::vector<RewardContents> RewardBonusContentsList;
    FIELDS_OF(GachaDefaultPlayResponse, WEBResponseBase, GachaDefault, AccountMoney, RewardCharacterList,
              RewardBattleCardList, RewardItemList, RewardCurrencyList, Item, Mileage, PostSendFlag, GachaStepUpList,
              GachaReset, RewardBonusContentsList)
};

struct GachaStepUpPlayRequest : WEBAPI::WEBRequestBase {
    int32_t GachaTypeIndex = 0, GachaStepUpIndex = 0;
    std::optional<Protocol::Item> Item;
    int32_t PersonalBuyType = 0;
    FIELDS_OF(GachaStepUpPlayRequest, WEBRequestBase, GachaTypeIndex, GachaStepUpIndex, Item, PersonalBuyType)
};

struct GachaStepUpPlayResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::GachaStepUp> GachaStepUp;
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<CharacterReward> RewardCharacterList;
    std::vector<Protocol::Item> RewardItemList;
    std::vector<RewardContents> RewardCurrencyList;
    std::optional<Protocol::Item> Item;
    int32_t Mileage = 0;
    bool PostSendFlag = false;
    FIELDS_OF(GachaStepUpPlayResponse, WEBResponseBase, GachaStepUp, AccountMoney, RewardCharacterList, RewardItemList,
              RewardCurrencyList, Item, Mileage, PostSendFlag)
};

struct GachaTicketRandomRequest : WEBAPI::WEBRequestBase {
    std::optional<Protocol::Item> Item;
    FIELDS_OF(GachaTicketRandomRequest, WEBRequestBase, Item)
};

struct GachaTicketRandomResponse : WEBAPI::WEBResponseBase {
    std::vector<CharacterReward> RewardCharacterList;
    std::vector<Protocol::Item> RewardItemList;
    std::vector<RewardContents> RewardCurrencyList;
    std::optional<Protocol::Item> Item;
    bool PostSendFlag = false;
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<RewardContents> RewardBonusContentsList;
    FIELDS_OF(GachaTicketRandomResponse, WEBResponseBase, RewardCharacterList, RewardItemList, RewardCurrencyList, Item,
              PostSendFlag, AccountMoney, RewardBonusContentsList)
};

struct GachaMileageRewardRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, GachaTypeIndex = 0, RewardMileage = 0, MileageGoodsGroupIndex = 0;
    FIELDS_OF(GachaMileageRewardRequest, WEBRequestBase, BattlePoint, GachaTypeIndex, RewardMileage,
              MileageGoodsGroupIndex)
};

struct GachaMileageRewardResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<CharacterReward> RewardCharacterList;
    std::vector<BattleCard> RewardBattleCardList;
    std::vector<Item> RewardItemList;
    std::vector<RewardContents> RewardCurrencyList;
    std::optional<Protocol::GachaMileage> GachaMileage;
    std::vector<RewardContents> RewardList;
    bool PostSendFlag = false, mileageSelectReward = false;
    FIELDS_OF(GachaMileageRewardResponse, WEBResponseBase, AccountMoney, RewardCharacterList, RewardBattleCardList,
              RewardItemList, RewardCurrencyList, GachaMileage, RewardList, PostSendFlag, mileageSelectReward)
};
} // namespace TAV::Vyr::Api::Protocol
