#pragma once
#include "core/math/Decimal.h"
#include "engine/base/Fields.h"

namespace TAV::Vyr::Api::Protocol {
// What the player can spend.
struct AccountMoney {
    int32_t actionPoint = 0, energy = 0, fatigue = 0;
    int64_t fm = 0;
    int32_t accountFm = 0;
    core::Decimal dia, freeDia, allDia, blackDia, freeBlackDia, allBlackDia;
    int64_t redDia = 0;
    int32_t actionPointMax = 0, energyMax = 0, fatigueMax = 0;
    int64_t actionPointUpdateTime = 0, energyUpdateTime = 0, fatigueUpdateTime = 0; // ms since 1970
    FIELDS(AccountMoney, actionPoint, energy, fatigue, fm, accountFm, dia, freeDia, allDia, blackDia, freeBlackDia,
           allBlackDia, redDia, actionPointMax, energyMax, fatigueMax, actionPointUpdateTime, energyUpdateTime,
           fatigueUpdateTime)
};

// How many of an item the player has now.
struct Item {
    int32_t ItemIndex = 0, Qty = 0;
    bool Lock = false;
    FIELDS(Item, ItemIndex, Qty, Lock)
};

// Goods that were given, or are offered.
struct RewardContents {
    int32_t No = 0, GoodsType = 0, Reason = 0, Count = 0, ContentsIndex = 0, ContentsGrade = 0, ContentsCount = 0;
    int32_t ContentsType = 0;
    std::string ContentsValue;
    int32_t ContentsLevel = 0;

    // Returns the numbers in ContentsValue, or nothing when that is empty.
    std::optional<std::vector<int32_t>> rewardContentsValue() const;

    // Nothing calls this yet.
    int32_t rewardContentsType() const { return ContentsType; }

    FIELDS(RewardContents, (1, No), (2, GoodsType), (3, Reason), (4, Count), (5, ContentsIndex), (6, ContentsGrade),
           (7, ContentsCount), ContentsType, ContentsValue, ContentsLevel)
};

// A named value: red dots, options, table versions.
struct KeyValueObject {
    std::string Key, Value;
    FIELDS(KeyValueObject, (1, Key), (2, Value))
};

// The state of a quest.
struct Quest {
    int32_t QuestIndex = 0, QuestType = 0, CompleteCount = 0, ProcessCount = 0, AccumulateCount = 0;
    int64_t UpdateTime = 0, CreateTime = 0, RewardGiveTime = 0, ExpireTime = 0;
    int32_t RepeatCycle = 0, RepeatCount = 0, FestivalEventIndex = 0, EpicOpenTermStageIndex = 0, EpicEpisodeIndex = 0;
    int32_t EpicChapterIndex = 0, QuestCountType = 0, RandomTermsType = 0, RandomTermsValue = 0;
    FIELDS(Quest, (1, QuestIndex), (2, QuestType), (3, CompleteCount), (4, ProcessCount), (5, AccumulateCount),
           (6, UpdateTime), (7, CreateTime), (8, RewardGiveTime), (9, ExpireTime), (10, RepeatCycle), (11, RepeatCount),
           (12, FestivalEventIndex), (13, EpicOpenTermStageIndex), (14, EpicEpisodeIndex), (15, EpicChapterIndex),
           (16, QuestCountType), (17, RandomTermsType), (18, RandomTermsValue))
};
} // namespace TAV::Vyr::Api::Protocol

// The stamina that a fighter has left.
struct FighterFatigueInfo {
    int32_t characterIndex = 0, point = 0, restPoint = 0;
    int64_t pointUpdateTime = 0; // ms since 1970
    FIELDS(FighterFatigueInfo, characterIndex, point, restPoint, pointUpdateTime)
};

// The state of an achievement.
struct AchievementInfo {
    int32_t AchievementIndex = 0, AchievementType = 0, CompleteCount = 0, ProcessCount = 0;
    int64_t RewardGiveTime = 0;
    int32_t AchievementGroupIndex = 0;
    FIELDS(AchievementInfo, AchievementIndex, AchievementType, CompleteCount, ProcessCount, RewardGiveTime,
           AchievementGroupIndex)
};

// A fighter, background, voice or music for the lobby.
struct LobbyFighterInfo {
    int32_t ItemType = 0, ItemIndex = 0, ItemNo = 0, EquipItem = 0;
    FIELDS(LobbyFighterInfo, ItemType, ItemIndex, ItemNo, EquipItem)
};

// The icon and frame that a player shows.
struct profileInfo {
    int32_t iconIndex = 0, iconItemNo = 0, iconFrameIndex = 0, iconFrameItemNo = 0;
    FIELDS(profileInfo, iconIndex, iconItemNo, iconFrameIndex, iconFrameItemNo)
};

// An icon that the player has.
struct profileIcon {
    int32_t iconIndex = 0, itemNo = 0;
    bool limited = false;
    FIELDS(profileIcon, iconIndex, itemNo, limited)
};

// An icon frame that the player has.
struct profileIconFrame {
    int32_t iconFrameIndex = 0, itemNo = 0;
    bool limited = false;
    FIELDS(profileIconFrame, iconFrameIndex, itemNo, limited)
};

// An emoticon that the player has.
struct usedEmoticon {
    int32_t emoticonIndex = 0;
    bool used = false;
    FIELDS(usedEmoticon, emoticonIndex, used)
};

// The title that a player shows.
struct AccountTitleInfo {
    int32_t AccountTitleIndex = 0, AccountTitleItemNo = 0, AccountTitleBGIndex = 0, AccountTitleBGItemNo = 0;
    int32_t AccountTitleColorIndex = 0;
    FIELDS(AccountTitleInfo, AccountTitleIndex, AccountTitleItemNo, AccountTitleBGIndex, AccountTitleBGItemNo,
           AccountTitleColorIndex)
};

// A title that the player has.
struct AccountTitleIndexInfo {
    int32_t AccountTitleIndex = 0, ItemNo = 0;
    FIELDS(AccountTitleIndexInfo, AccountTitleIndex, ItemNo)
};

// A title background that the player has.
struct AccountTitleBGIndexInfo {
    int32_t AccountTitleBGIndex = 0, ItemNo = 0;
    FIELDS(AccountTitleBGIndexInfo, AccountTitleBGIndex, ItemNo)
};

// A player's result in a season.
struct seasonInfo {
    int32_t season = 0, tier = 0, winCount = 0;
    float winRate = 0;
    int32_t playCount = 0;
    bool currentSeason = false;
    int32_t mmr = 0;
    FIELDS(seasonInfo, season, tier, winCount, winRate, playCount, currentSeason, mmr)
};

namespace TAV::Vyr::Api::Protocol {
// Who a player is and how far.
struct PlayerAccount {
    int64_t Usn = 0;
    int32_t Exp = 0;
    FIELDS(PlayerAccount, (1, Usn), (2, Exp))
};

// A deck of fighters.
struct TeamDeck {
    int32_t DeckNo = 0, CharacterIndex1 = 0, CharacterIndex2 = 0, CharacterIndex3 = 0, SupportCharacterIndex1 = 0;
    int32_t SupportCharacterIndex2 = 0, SupportCharacterIndex3 = 0;
    std::string DeckName;

    // Travels as a plain number behind the tag of a text, which the minus sign in the list says.
    int32_t TeamRelationIndex = 0;

    int32_t GroupGrowthIndex = 0;
    FIELDS(TeamDeck, (1, DeckNo), (2, CharacterIndex1), (3, CharacterIndex2), (4, CharacterIndex3),
           (5, SupportCharacterIndex1), (6, SupportCharacterIndex2), (7, SupportCharacterIndex3), (8, DeckName),
           (-9, TeamRelationIndex), GroupGrowthIndex)
};

// The key of a group of design tables.
struct TableSecurity {
    std::string EncryptionKey, Iv;
    FIELDS(TableSecurity, (1, EncryptionKey), (2, Iv))
};

// How often the player drew from a gacha, and when again for free.
struct Gacha {
    int32_t GachaTypeIndex = 0, GachaDefaultIndex = 0, GachaDiscountBuyCount = 0, GachaBuyCount = 0;
    int64_t GachaFreeTime = 0, GachaDiscountBuyTime = 0;
    FIELDS(Gacha, (1, GachaTypeIndex), (2, GachaDefaultIndex), (3, GachaDiscountBuyCount), (4, GachaBuyCount),
           (5, GachaFreeTime), (6, GachaDiscountBuyTime))
};

// The team that a player shows.
struct ProfileCharacter {
    int32_t CharacterIndex = 0;
    std::string Message;
    int32_t TeamDeck = 0;
    std::vector<KeyValueObject> ListBuff;
    int32_t CharacterIndex2 = 0, CharacterIndex3 = 0;
    FIELDS(ProfileCharacter, (1, CharacterIndex), (2, Message), (3, TeamDeck), (4, ListBuff), CharacterIndex2,
           CharacterIndex3)
};

// The age that the player gave.
struct AgeInfo {
    int32_t AgeLevel = 0;
    int64_t AgeLevelUpdateTime = 0; // ms since 1970
    FIELDS(AgeInfo, (1, AgeLevel), (2, AgeLevelUpdateTime))
};

// A daily gift that was bought for a month.
struct InAppPackageMonthReward {
    int32_t InAppPackageIndex = 0, InAppPackageGroup = 0;
    std::string InAppPackageNameTag;
    int32_t GiveDay = 0;
    bool Repurchase = false;
    std::vector<RewardContents> RewardList;
    std::string InAppPackageIcon;
    FIELDS(InAppPackageMonthReward, (1, InAppPackageIndex), (2, InAppPackageGroup), (3, InAppPackageNameTag),
           (4, GiveDay), (5, Repurchase), (6, RewardList), (7, InAppPackageIcon))
};

// The player's result in a season so far.
struct CorvaneSeasonInfo {
    int32_t season = 0, tier = 0, mmr = 0, winCount = 0, loseCount = 0, playCount = 0, recentWinCount = 0;
    FIELDS(CorvaneSeasonInfo, season, tier, mmr, winCount, loseCount, playCount, recentWinCount)
};
} // namespace TAV::Vyr::Api::Protocol

// A named value of the account.
struct AccountExtra {
    std::string Key, Value;
    FIELDS(AccountExtra, Key, Value)
};

// The levels of the account's jewels.
struct AccountJewelInfo {
    int32_t limitStat = 0, stat1 = 0, stat2 = 0, stat3 = 0;
    FIELDS(AccountJewelInfo, limitStat, stat1, stat2, stat3)
};

// How far a fighter's mastery is.
struct FighterMasteryInfo {
    int32_t selectPassive = 0, characterIndex = 0, totalLevel = 0, maxLevel = 0;
    FIELDS(FighterMasteryInfo, selectPassive, characterIndex, totalLevel, maxLevel)
};

// The stat levels of one grade of a fighter's mastery.
struct FighterMasteryInfoDetail {
    int32_t grade = 0, skillLevel1 = 0, skillLevel2 = 0, skillLevel3 = 0, skillLevel4 = 0, skillLevel5 = 0,
            skillLevel6 = 0;
    int32_t skillLevel7 = 0;
    FIELDS(FighterMasteryInfoDetail, grade, skillLevel1, skillLevel2, skillLevel3, skillLevel4, skillLevel5,
           skillLevel6, skillLevel7)
};

// All of a fighter's mastery.
struct FighterMasteryInfoProfile {
    std::optional<FighterMasteryInfo> masteryInfo;
    std::vector<FighterMasteryInfoDetail> masteryInfoDetail;
    FIELDS(FighterMasteryInfoProfile, masteryInfo, masteryInfoDetail)
};

// When the account will be deleted; createTime is negative when it won't.
struct PlayerWithdrawWEBData {
    int64_t usn = 0;
    int64_t createTime = 0, expireTime = 0; // ms since 1970
    FIELDS(PlayerWithdrawWEBData, usn, createTime, expireTime)
};

// For whoever holds these records: the game has classes of the same names.
namespace api = TAV::Vyr::Api::Protocol;
