#pragma once
// The controllers, their boxes and jewels, as several families of messages report them.
#include "engine/base/Fields.h"

// A controller that the player owns.
struct ControllerItem {
    int64_t assetId = 0;
    std::string tokenId;
    int32_t status = 0;
    int32_t grade = 0;
    int32_t level = 0;
    int64_t levelUpTime = 0; // ms since 1970
    int32_t remainPoint = 0;
    int64_t socket01 = 0;
    int32_t socketLock01 = 0;
    int32_t socketGrade01 = 0;
    int32_t socketType01 = 0;
    int64_t socket02 = 0;
    int32_t socketLock02 = 0;
    int32_t socketGrade02 = 0;
    int32_t socketType02 = 0;
    int64_t socket03 = 0;
    int32_t socketLock03 = 0;
    int32_t socketGrade03 = 0;
    int32_t socketType03 = 0;
    int64_t socket04 = 0;
    int32_t socketLock04 = 0;
    int32_t socketGrade04 = 0;
    int32_t socketType04 = 0;
    int32_t efficience = 0;
    int32_t luck = 0;
    int32_t comfort = 0;
    int32_t resilience = 0;
    int32_t addEfficience = 0;
    int32_t addLuck = 0;
    int32_t addComfort = 0;
    int32_t addResilience = 0;
    int32_t mint = 0;
    int64_t mintCoolTime = 0; // ms since 1970
    int32_t durability = 0;
    int32_t repairPoint = 0;
    int32_t NotiFlag = 0;
    int32_t SealFlag = 0;
    int64_t sealCoolTime = 0;      // ms since 1970
    int64_t firstSealCoolTime = 0; // ms since 1970
    std::string imageName;
    int32_t nftFlag = 0;
    FIELDS(ControllerItem, assetId, tokenId, status, grade, level, levelUpTime, remainPoint, socket01, socketLock01,
           socketGrade01, socketType01, socket02, socketLock02, socketGrade02, socketType02, socket03, socketLock03,
           socketGrade03, socketType03, socket04, socketLock04, socketGrade04, socketType04, efficience, luck, comfort,
           resilience, addEfficience, addLuck, addComfort, addResilience, mint, mintCoolTime, durability, repairPoint,
           NotiFlag, SealFlag, sealCoolTime, firstSealCoolTime, imageName, nftFlag)
};

// A controller box that the player owns.
struct ControllerBox {
    int64_t assetId = 0;
    std::string tokenId;
    int32_t controllerBoxIndex = 0;
    int32_t NotiFlag = 0;
    int32_t SealFlag = 0;
    int64_t sealCoolTime = 0;      // ms since 1970
    int64_t firstSealCoolTime = 0; // ms since 1970
    int32_t nftFlag = 0;
    FIELDS(ControllerBox, assetId, tokenId, controllerBoxIndex, NotiFlag, SealFlag, sealCoolTime, firstSealCoolTime,
           nftFlag)
};

// A jewel that the player owns.
struct ControllerJewel {
    int64_t assetId = 0;
    std::string tokenId;
    int32_t jewelIndex = 0;
    int32_t level = 0;
    int64_t controllerAssetId = 0;
    int32_t NotiFlag = 0;
    int32_t SealFlag = 0;
    int64_t sealCoolTime = 0; // ms since 1970
    int32_t nftFlag = 0;
    FIELDS(ControllerJewel, assetId, tokenId, jewelIndex, level, controllerAssetId, NotiFlag, SealFlag, sealCoolTime,
           nftFlag)
};

// A mystery box that the player owns.
struct MysteryBox {
    int32_t mysteryBoxNo = 0;
    int32_t mysteryBoxIndex = 0;
    int32_t status = 0;
    int64_t boxOpenTime = 0; // ms since 1970
    FIELDS(MysteryBox, mysteryBoxNo, mysteryBoxIndex, status, boxOpenTime)
};
