#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// An item: what it is, and what using it gives. Nothing reads the columns that hide it, limit it, or lead to other
// screens, such as displayInventory, stackAble, useCondition, timeLimitType and moveTargetListUse.
struct ItemProto {
    int32_t itemIndex = 0;
    std::string itemIndexString;
    int32_t itemGroupType = 0;
    ItemType itemType{};
    int32_t itemSubType = 0;
    int32_t itemGrade = 0;
    std::string itemNameTag;
    int32_t onUseGetValue = 0; // a gacha line-up for tickets, a reward group for boxes, action points for refills
    ItemUseType useImmediately{};
    ItemViewType itemNoneView{};
    std::string itemUseLink;
    int32_t selectableGroupIndex = 0;
    int32_t applyTargetIndex = 0;
    int32_t duration = 0;
    std::string atlasName;
    std::string thumbnail;
    std::string itemDescriptionTag;
    std::string itemEffectMsgTag;
    std::string itemTypeTag;
    int32_t dropSettingGroup = 0;
    int32_t needItemtoUse = 0;
    int32_t needItemCount = 0;
    int32_t instantBuyGoods1 = 0;
    int32_t instantBuyGoods2 = 0;
    std::string moveTargetList;
    int32_t inventoryCategoryIndex = 0;
    std::string moveTargetListUse;
    int32_t useLinkIndex = 0;
    ItemUseType chargeImmediately{};
    std::string moveTargetListCharge;
    int32_t chargeLinkIndex = 0;
    ItemUseType craftImmediately{};
    std::string moveTargetListCraft;
    int32_t craftLinkIndex = 0;
    int32_t itemRequestUse = 0;
    int32_t itemRequestCount = 0;
    int32_t characterIndex = 0; // 0 = of no fighter
    int32_t timeLimitType = 0;
    int32_t isAbleDonation = 0;
    int32_t donationExp = 0;
    int32_t getContributeValue = 0;
    int32_t ticketCount = 0;
    int32_t frameGrade = 0;
    int32_t memoryIndex = 0;
    int32_t tradeGrade = 0;
    int32_t battleCardIndex = 0;
    std::string useCondition;
    int32_t durationType = 0;
    std::string alertString;
    int32_t displayInventory = 0;
    int32_t stackAble = 0;

    int32_t index() const { return itemIndex; }

    std::string szThumbNailPath() const;

    // The name and the description may mention the item's fighter.
    std::string name() const;

    std::string description() const;

    // Nothing calls these yet.

    std::string typeName() const;

    // Returns the frame grade of the item's fighter, or `tradeGrade` for an item without one.
    int32_t TradeGrade() const;

    FIELDS(ItemProto, (2, itemIndex), (3, itemIndexString), (4, itemGroupType), (5, itemType), (6, itemSubType),
           (7, itemGrade), (8, itemNameTag), (9, onUseGetValue), (10, useImmediately), (11, itemNoneView),
           (12, itemUseLink), (13, selectableGroupIndex), (14, applyTargetIndex), (15, duration), (16, atlasName),
           (17, thumbnail), (18, itemDescriptionTag), (19, itemEffectMsgTag), (20, itemTypeTag), (21, dropSettingGroup),
           (22, needItemtoUse), (23, needItemCount), (24, instantBuyGoods1), (25, instantBuyGoods2),
           (26, moveTargetList), (27, inventoryCategoryIndex), (28, moveTargetListUse), (29, useLinkIndex),
           (30, chargeImmediately), (31, moveTargetListCharge), (32, chargeLinkIndex), (33, craftImmediately),
           (34, moveTargetListCraft), (35, craftLinkIndex), (36, itemRequestUse), (37, itemRequestCount),
           (38, characterIndex), (40, timeLimitType), (41, isAbleDonation), (42, donationExp), (43, getContributeValue),
           (44, ticketCount), (45, frameGrade), (46, memoryIndex), (47, tradeGrade), (48, battleCardIndex),
           (49, useCondition), (50, durationType), (55, alertString), (56, displayInventory), (57, stackAble))
};
} // namespace TAV::Table::Protocol
