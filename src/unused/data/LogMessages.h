#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/LogMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// A fight of several decks for the publisher's log.
struct VelquorSLogTeamRelaySendRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    int64_t PcSeq = 0;
    int32_t Id = 0, DetailId = 0;
    std::string Log;
    int32_t TotalPlayTime = 0, Type = 0, AdditionalValue = 0;
    std::string ChannelType, SkipState;
    int32_t Compulsion = 0, TutorialIDX = 0, ShopType = 0, StayTime = 0;
    int64_t PvpMatchUser = 0;
    std::string PlayMode;
    int32_t StageIDX = 0;
    std::string FirstTry, CoopPlay, PartyType;
    int32_t PlayTime = 0, ContinuePlayCount = 0, Score = 0;
    std::string AutoPlay;
    int32_t StageBattlePoint = 0, StageBattleLevel = 0, BattlePointFriend1 = 0, BattlePointFriend2 = 0;
    std::vector<int32_t> TargetBattleCardIDX;
    std::vector<std::string> FirstEquip;
    std::string BattlePointDetail;
    int32_t MyBattlePoint = 0;
    std::string Fighter1Info, Fighter1Stat, Fighter1BattleCardIDXs, Fighter1SupporterInfo, Fighter1StoneIDXs,
        Fighter2Info;
    std::string Fighter2Stat, Fighter2BattleCardIDXs, Fighter2SupporterInfo, Fighter2StoneIDXs, Fighter3Info,
        Fighter3Stat;
    std::string Fighter3BattleCardIDXs, Fighter3SupporterInfo, Fighter3StoneIDXs, StrikerInfo, StrikerStat;
    std::string StrikerBattleCardIDXs, StrikerStoneIDXs;
    std::vector<KeyValueObject> ListBattleInfo;
    std::string GraphicQuality, ControlType, ControlHand, AutoTargeting, Market, CurrencyType;
    int32_t PayAmount = 0;
    std::string IAPItemID;
    int32_t IAPItemType = 0;
    std::string TID, MarketTID;
    int32_t MyBefGoodsItemCount = 0;
    std::string StageBuffList;
    int32_t MyBattlePoint2 = 0, MyBattlePoint3 = 0, MyBattlePoint4 = 0, MyBattlePoint5 = 0;
    std::string Fighter4Info, Fighter4Stat, Fighter4BattleCardIDXs, Fighter4SupporterInfo, Fighter4StoneIDXs,
        Fighter5Info;
    std::string Fighter5Stat, Fighter5BattleCardIDXs, Fighter5SupporterInfo, Fighter5StoneIDXs, Fighter6Info,
        Fighter6Stat;
    std::string Fighter6BattleCardIDXs, Fighter6SupporterInfo, Fighter6StoneIDXs, Fighter7Info, Fighter7Stat;
    std::string Fighter7BattleCardIDXs, Fighter7SupporterInfo, Fighter7StoneIDXs, Fighter8Info, Fighter8Stat;
    std::string Fighter8BattleCardIDXs, Fighter8SupporterInfo, Fighter8StoneIDXs, Fighter9Info, Fighter9Stat;
    std::string Fighter9BattleCardIDXs, Fighter9SupporterInfo, Fighter9StoneIDXs, Fighter10Info, Fighter10Stat;
    std::string Fighter10BattleCardIDXs, Fighter10SupporterInfo, Fighter10StoneIDXs, Fighter11Info, Fighter11Stat;
    std::string Fighter11BattleCardIDXs, Fighter11SupporterInfo, Fighter11StoneIDXs, Fighter12Info, Fighter12Stat;
    std::string Fighter12BattleCardIDXs, Fighter12SupporterInfo, Fighter12StoneIDXs, Fighter13Info, Fighter13Stat;
    std::string Fighter13BattleCardIDXs, Fighter13SupporterInfo, Fighter13StoneIDXs, Fighter14Info, Fighter14Stat;
    std::string Fighter14BattleCardIDXs, Fighter14SupporterInfo, Fighter14StoneIDXs, Fighter15Info, Fighter15Stat;
    std::string Fighter15BattleCardIDXs, Fighter15SupporterInfo, Fighter15StoneIDXs;
    int64_t Deck1Damage = 0, Deck2Damage = 0, Deck3Damage = 0, Deck4Damage = 0, Deck5Damage = 0;
    std::string MopUp;
    int32_t MopUpCount = 0;
    std::string inGameCollectData, abss;
    FIELDS_OF(VelquorSLogTeamRelaySendRequest, WEBRequestBase, BattlePoint, PcSeq, Id, DetailId, Log, TotalPlayTime,
              Type, AdditionalValue, ChannelType, SkipState, Compulsion, TutorialIDX, ShopType, StayTime, PvpMatchUser,
              PlayMode, StageIDX, FirstTry, CoopPlay, PartyType, PlayTime, ContinuePlayCount, Score, AutoPlay,
              StageBattlePoint, StageBattleLevel, BattlePointFriend1, BattlePointFriend2, TargetBattleCardIDX,
              FirstEquip, BattlePointDetail, MyBattlePoint, Fighter1Info, Fighter1Stat, Fighter1BattleCardIDXs,
              Fighter1SupporterInfo, Fighter1StoneIDXs, Fighter2Info, Fighter2Stat, Fighter2BattleCardIDXs,
              Fighter2SupporterInfo, Fighter2StoneIDXs, Fighter3Info, Fighter3Stat, Fighter3BattleCardIDXs,
              Fighter3SupporterInfo, Fighter3StoneIDXs, StrikerInfo, StrikerStat, StrikerBattleCardIDXs,
              StrikerStoneIDXs, ListBattleInfo, GraphicQuality, ControlType, ControlHand, AutoTargeting, Market,
              CurrencyType, PayAmount, IAPItemID, IAPItemType, TID, MarketTID, MyBefGoodsItemCount, StageBuffList,
              MyBattlePoint2, MyBattlePoint3, MyBattlePoint4, MyBattlePoint5, Fighter4Info, Fighter4Stat,
              Fighter4BattleCardIDXs, Fighter4SupporterInfo, Fighter4StoneIDXs, Fighter5Info, Fighter5Stat,
              Fighter5BattleCardIDXs, Fighter5SupporterInfo, Fighter5StoneIDXs, Fighter6Info, Fighter6Stat,
              Fighter6BattleCardIDXs, Fighter6SupporterInfo, Fighter6StoneIDXs, Fighter7Info, Fighter7Stat,
              Fighter7BattleCardIDXs, Fighter7SupporterInfo, Fighter7StoneIDXs, Fighter8Info, Fighter8Stat,
              Fighter8BattleCardIDXs, Fighter8SupporterInfo, Fighter8StoneIDXs, Fighter9Info, Fighter9Stat,
              Fighter9BattleCardIDXs, Fighter9SupporterInfo, Fighter9StoneIDXs, Fighter10Info, Fighter10Stat,
              Fighter10BattleCardIDXs, Fighter10SupporterInfo, Fighter10StoneIDXs, Fighter11Info, Fighter11Stat,
              Fighter11BattleCardIDXs, Fighter11SupporterInfo, Fighter11StoneIDXs, Fighter12Info, Fighter12Stat,
              Fighter12BattleCardIDXs, Fighter12SupporterInfo, Fighter12StoneIDXs, Fighter13Info, Fighter13Stat,
              Fighter13BattleCardIDXs, Fighter13SupporterInfo, Fighter13StoneIDXs, Fighter14Info, Fighter14Stat,
              Fighter14BattleCardIDXs, Fighter14SupporterInfo, Fighter14StoneIDXs, Fighter15Info, Fighter15Stat,
              Fighter15BattleCardIDXs, Fighter15SupporterInfo, Fighter15StoneIDXs, Deck1Damage, Deck2Damage,
              Deck3Damage, Deck4Damage, Deck5Damage, MopUp, MopUpCount, inGameCollectData, abss)
};
} // namespace TAV::Vyr::Api::Protocol
