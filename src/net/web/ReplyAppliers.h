#pragma once
#include "data/messages/MessageFwd.h"

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

// Turns the records that many replies share into the client's own objects, or hands them to the manager that owns them.
// An absent record changes nothing, or gives null.
class ReplyAppliers {
public:
    template <class Data>
    using DataList = std::vector<std::shared_ptr<Data>>;

    static void TakeAccountMoney(const std::optional<api::AccountMoney>& money);

    // Sets the quantities, and notifies the inventory's listeners once.
    static void TakeItemList(std::span<const api::Item> items);

    static GameData::Goods TakeGoodsReward(const api::RewardContents& reward);
    static std::vector<GameData::Goods> TakeGoodsRewardList(std::span<const api::RewardContents> rewards);
    static std::optional<GameData::Goods> TakeFirstGoodsReward(std::span<const api::RewardContents> rewards);

    static std::shared_ptr<GameData::ControllerItemData> TakeControllerItemData(const std::optional<ControllerItem>&);
    static std::shared_ptr<GameData::ControllerJewelData> TakeControllerJewelData(
        const std::optional<ControllerJewel>&);
    static std::shared_ptr<GameData::ControllerBoxData> TakeControllerBoxData(const std::optional<ControllerBox>&);
    static DataList<GameData::ControllerItemData> TakeControllerItemDatas(std::span<const ControllerItem> items);
    static DataList<GameData::ControllerJewelData> TakeControllerJewelDatas(std::span<const ControllerJewel> jewels);
    static DataList<GameData::ControllerBoxData> TakeControllerBoxDatas(std::span<const ControllerBox> boxes);
    static DataList<GameData::MysteryBoxData> TakeMysteryBoxDatas(std::span<const MysteryBox> boxes);

    static void TakeCharacterFatigueInfo(std::span<const FighterFatigueInfo> fighters);

    // These add to what the player owns, and remove nothing.
    static void TakeProfileIconList(std::span<const profileIcon> icons);
    static void TakeProfileIconFrameList(std::span<const profileIconFrame> frames);
    static void TakeAccountTitleList(std::span<const AccountTitleIndexInfo> titles);
    static void TakeAccountTitleBGList(std::span<const AccountTitleBGIndexInfo> backgrounds);

    // Applies the items and cosmetics of a reply that grants goods.
    template <class Reply>
    static void TakeGrantedGoods(const Reply& reply)
    {
        TakeItemList(reply.itemList);
        TakeProfileIconList(reply.profileIconList);
        TakeProfileIconFrameList(reply.profileIconFrameList);
        TakeAccountTitleList(reply.accountTitleList);
        TakeAccountTitleBGList(reply.accountTitleBGList);
    }

    // Unknown keys are ignored. Any value but "true", in whatever case, clears the dot.
    static void TakeAndSetReddotList(std::span<const api::KeyValueObject> dots);

    static void TakeNotice(std::span<const api::SimplicityNotice> notices);
    static void TakeProfileCharacter(const std::optional<api::ProfileCharacter>& profile);
    static void TakePlayerAccount(const std::optional<api::PlayerAccount>& account);
    static DBData::TeamDeck TakeTeamDeck(std::array<int32_t, 3> fighters, TeamDeckType type);
    static DBData::TeamDeck TakeTeamDeck(const api::TeamDeck& deck);

    // `step` is 0 before the tutorial, and 99 when it was skipped.
    static void TakeTutorial(int32_t step);

    static void RefreshCharactersFirstTime();

    // Nothing calls these yet.

    static std::shared_ptr<GameData::MysteryBoxData> TakeMysteryBoxData(const std::optional<MysteryBox>&);

    // An item that the table lacks has the grade 0.
    static DBData::Goods TakeGoods(const api::Item& item);
};
