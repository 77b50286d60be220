#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <array>
#include <vector>

struct ControllerBoxDetailResponse;
struct ControllerItemEquipInfoResponse;

namespace VYRQuilvex {
struct SealResponse;
} // namespace VYRQuilvex

// The calls about controllers, their jewels and their boxes.
class ControllerCalls {
public:
    using Jewel = std::shared_ptr<GameData::ControllerJewelData>;
    using BoxList = std::vector<std::shared_ptr<GameData::ControllerBoxData>>;

    struct JewelUpgrade {
        bool isSuccess = false;

        // Is only for display, and may be null. The jewel itself is in the manager's list.
        Jewel reward;
    };

    WebCall SendControllerItemEquipInfo(Then<const ControllerItemEquipInfoResponse&> then);

    // The equip type 1 equips.
    WebCall SendControllerItemEquip(int64_t assetId, int32_t equipType, Then<> then);

    WebCall SendControllerLevelUp(int64_t assetId, int32_t nextLevel, Then<> then);
    WebCall SendControllerLevelUpEnd(int64_t assetId, Then<> then);
    WebCall SendControllerLevelUpEndNow(int64_t assetId, Then<> then);

    // The points go to efficiency, luck, comfort and resilience, in that order.
    WebCall SendControllerAddStat(int64_t assetId, std::array<int32_t, 4> points, Then<> then);

    // The three jewels are used up, also when the upgrade fails.
    WebCall SendControllerItemJewelUpgrade(std::array<int64_t, 3> assetIds, Then<JewelUpgrade> then);

    WebCall SendControllerItemJewelSocketOpen(int64_t controllerAssetId, int32_t socketNumber, Then<> then);
    WebCall SendControllerItemJewelEquip(int64_t controllerAssetId, int64_t jewelAssetId, int32_t socketNumber,
                                         int32_t equipType, Then<> then);

    // Starts opening a mystery box. The two calls that end the opening hand over the jewels that were won.
    WebCall SendControllerMysteryBoxOpen(int32_t boxNo, int32_t boxIndex, int32_t openType, Then<> then);

    WebCall SendControllerMysteryBoxOpenEnd(int32_t boxNo, int32_t boxIndex, Then<std::vector<Jewel>> then);
    WebCall SendControllerMysteryBoxOpenEndNow(int32_t boxNo, int32_t boxIndex, Then<std::vector<Jewel>> then);

    // Hands over the new controller, which is null when the reply lacks it.
    WebCall SendControllerBoxOpen(int64_t assetId, Then<std::shared_ptr<GameData::ControllerItemData>> then);

    WebCall SendControllerBoxDetail(int64_t assetId, Then<const ControllerBoxDetailResponse&> then);

    // Hands over the new box, or two for twins.
    WebCall SendControllerItemMinting(int64_t assetId1, int64_t assetId2, Then<BoxList> then);

    WebCall SendControllerItemRepair(int64_t assetId, int64_t repairPoint, Then<> then);

    // The seal type is 1 for a controller, 2 for a jewel and 3 for a box. The caller applies the reply.
    WebCall SendSealing(std::string tokenId, int32_t sealType, Then<const VYRQuilvex::SealResponse&> then);

    WebCall SendUnsealing(std::string tokenId, int32_t sealType, Then<const VYRQuilvex::SealResponse&> then);
};
