#pragma once
// The records of the publisher's log. Requests about purchases have room for one, but nothing fills it yet.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// A fight for the publisher's log: one deck of up to five fighters.
struct VelquorSLogSendRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, Dummy = 0;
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
    std::string Fighter3BattleCardIDXs, Fighter3SupporterInfo, Fighter3StoneIDXs, Fighter4Info, Fighter4Stat;
    std::string Fighter4BattleCardIDXs, Fighter4SupporterInfo, Fighter4StoneIDXs, Fighter5Info, Fighter5Stat;
    std::string Fighter5BattleCardIDXs, Fighter5SupporterInfo, Fighter5StoneIDXs, StrikerInfo, StrikerStat;
    std::string StrikerBattleCardIDXs, StrikerStoneIDXs;
    std::vector<KeyValueObject> ListBattleInfo;
    std::string GraphicQuality, ControlType, ControlHand, AutoTargeting, Market, CurrencyType;
    int32_t PayAmount = 0;
    std::string IAPItemID;
    int32_t IAPItemType = 0;
    std::string TID, MarketTID;
    int32_t MyBefGoodsItemCount = 0;
    std::string StageBuffList, inGameCollectData, abss, riruruza;
    FIELDS_OF(VelquorSLogSendRequest, WEBRequestBase, BattlePoint, Dummy, PcSeq, Id, DetailId, Log, TotalPlayTime, Type,
              AdditionalValue, ChannelType, SkipState, Compulsion, TutorialIDX, ShopType, StayTime, PvpMatchUser,
              PlayMode, StageIDX, FirstTry, CoopPlay, PartyType, PlayTime, ContinuePlayCount, Score, AutoPlay,
              StageBattlePoint, StageBattleLevel, BattlePointFriend1, BattlePointFriend2, TargetBattleCardIDX,
              FirstEquip, BattlePointDetail, MyBattlePoint, Fighter1Info, Fighter1Stat, Fighter1BattleCardIDXs,
              Fighter1SupporterInfo, Fighter1StoneIDXs, Fighter2Info, Fighter2Stat, Fighter2BattleCardIDXs,
              Fighter2SupporterInfo, Fighter2StoneIDXs, Fighter3Info, Fighter3Stat, Fighter3BattleCardIDXs,
              Fighter3SupporterInfo, Fighter3StoneIDXs, Fighter4Info, Fighter4Stat, Fighter4BattleCardIDXs,
              Fighter4SupporterInfo, Fighter4StoneIDXs, Fighter5Info, Fighter5Stat, Fighter5BattleCardIDXs,
              Fighter5SupporterInfo, Fighter5StoneIDXs, StrikerInfo, StrikerStat, StrikerBattleCardIDXs,
              StrikerStoneIDXs, ListBattleInfo, GraphicQuality, ControlType, ControlHand, AutoTargeting, Market,
              CurrencyType, PayAmount, IAPItemID, IAPItemType, TID, MarketTID, MyBefGoodsItemCount, StageBuffList,
              inGameCollectData, abss, riruruza)
};
} // namespace TAV::Vyr::Api::Protocol
