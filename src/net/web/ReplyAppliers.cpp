#include "net/web/ReplyAppliers.h"

#include "core/ids/account.h"
#include "core/ids/lobby.h"
#include "core/ids/net.h"
#include "core/text/StringExts.h"
#include "data/messages/ControllerRecords.h"
#include "data/messages/LobbyMessages.h"
#include "data/messages/PlayerMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/goods/Goods.h"
#include "data/tables/items/ItemTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FatigueUpdater.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/ItemInventory.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/notices/NoticeController.h"
#include "lobby/profile/AccountTitleManager.h"
#include "modes/tutorial/TutorialController.h"

namespace {

constexpr std::pair<std::string_view, NewMarkUIType> RedDotKeys[] = {
    {"isNewPostGet", NewMarkUIType::Post},
    {"isNewSystemMessage", NewMarkUIType::SystemMessage},
    {"isControllerNew", NewMarkUIType::ControllerItem},
    {"isBoxNew", NewMarkUIType::ControllerBox},
    {"isJewelNew", NewMarkUIType::ControllerJewel},
    {"isMasteryReward", NewMarkUIType::EventMasteryAchievement},
};

template <class Data, class Record>
std::shared_ptr<Data> WrapRecord(const std::optional<Record>& record)
{
    return record ? std::make_shared<Data>(*record) : nullptr;
}

template <class Data, class Record>
ReplyAppliers::DataList<Data> WrapRecords(std::span<const Record> records)
{
    ReplyAppliers::DataList<Data> list;
    list.reserve(records.size());
    for (const Record& record : records)
        list.push_back(std::make_shared<Data>(record));
    return list;
}
} // namespace

void ReplyAppliers::TakeAccountMoney(const std::optional<api::AccountMoney>& money)
{
    CurrencyManager::Instance()->UpdateAccountMoney(money);
}

void ReplyAppliers::TakeItemList(std::span<const api::Item> items)
{
    MyInfo::ItemInventory()->SetItem(items);
}

GameData::Goods ReplyAppliers::TakeGoodsReward(const api::RewardContents& reward)
{
    GameData::Goods goods(static_cast<GoodsType>(reward.GoodsType), reward.ContentsIndex, reward.ContentsCount);
    goods.No = reward.No;
    return goods;
}

std::vector<GameData::Goods> ReplyAppliers::TakeGoodsRewardList(std::span<const api::RewardContents> rewards)
{
    std::vector<GameData::Goods> list;
    for (const api::RewardContents& reward : rewards)
        list.push_back(TakeGoodsReward(reward));
    return list;
}

std::optional<GameData::Goods> ReplyAppliers::TakeFirstGoodsReward(std::span<const api::RewardContents> rewards)
{
    if (rewards.empty())
        return {};
    return TakeGoodsReward(rewards.front());
}

std::shared_ptr<GameData::ControllerItemData> ReplyAppliers::TakeControllerItemData(
    const std::optional<ControllerItem>& item)
{
    return WrapRecord<GameData::ControllerItemData>(item);
}

std::shared_ptr<GameData::ControllerJewelData> ReplyAppliers::TakeControllerJewelData(
    const std::optional<ControllerJewel>& jewel)
{
    return WrapRecord<GameData::ControllerJewelData>(jewel);
}

std::shared_ptr<GameData::ControllerBoxData> ReplyAppliers::TakeControllerBoxData(
    const std::optional<ControllerBox>& box)
{
    return WrapRecord<GameData::ControllerBoxData>(box);
}

ReplyAppliers::DataList<GameData::ControllerItemData> ReplyAppliers::TakeControllerItemDatas(
    std::span<const ControllerItem> items)
{
    return WrapRecords<GameData::ControllerItemData>(items);
}

ReplyAppliers::DataList<GameData::ControllerJewelData> ReplyAppliers::TakeControllerJewelDatas(
    std::span<const ControllerJewel> jewels)
{
    return WrapRecords<GameData::ControllerJewelData>(jewels);
}

ReplyAppliers::DataList<GameData::ControllerBoxData> ReplyAppliers::TakeControllerBoxDatas(
    std::span<const ControllerBox> boxes)
{
    return WrapRecords<GameData::ControllerBoxData>(boxes);
}

ReplyAppliers::DataList<GameData::MysteryBoxData> ReplyAppliers::TakeMysteryBoxDatas(std::span<const MysteryBox> boxes)
{
    return WrapRecords<GameData::MysteryBoxData>(boxes);
}

void ReplyAppliers::TakeCharacterFatigueInfo(std::span<const FighterFatigueInfo> fighters)
{
    FatigueUpdater::UpdateFighterFatigue(fighters);
}

void ReplyAppliers::TakeProfileIconList(std::span<const profileIcon> icons)
{
    AccountIconManager::Instance()->UpdateData(icons, DataRefreshType::Take);
}

void ReplyAppliers::TakeProfileIconFrameList(std::span<const profileIconFrame> frames)
{
    AccountIconManager::Instance()->UpdateData(frames, DataRefreshType::Take);
}

void ReplyAppliers::TakeAccountTitleList(std::span<const AccountTitleIndexInfo> titles)
{
    AccountTitleManager::Instance()->UpdateAccountTitleList(titles, DataRefreshType::Take);
}

void ReplyAppliers::TakeAccountTitleBGList(std::span<const AccountTitleBGIndexInfo> backgrounds)
{
    AccountTitleManager::Instance()->UpdateAccountTitleBGList(backgrounds, DataRefreshType::Take);
}

void ReplyAppliers::TakeAndSetReddotList(std::span<const api::KeyValueObject> dots)
{
    for (const api::KeyValueObject& dot : dots)
        for (const auto& [key, type] : RedDotKeys)
            if (dot.Key == key)
                NewMarkManager::Instance()->Register(type, StringExts::EqualsIgnoreCase(dot.Value, "True"));
}

void ReplyAppliers::TakeNotice(std::span<const api::SimplicityNotice> notices)
{
    NoticeController::Instance()->SetNotice(notices);
}

void ReplyAppliers::TakeProfileCharacter(const std::optional<api::ProfileCharacter>& profile)
{
    if (!profile)
        return;
    DBData::Acount* account = MyInfo::Account();
    account->Message = profile->Message;
    account->ProfileCharacterIndex = profile->CharacterIndex;
    account->ProfileTeamDeck = TeamDeckType::RepresentativeTeamDeck;
    MyInfo::Instance()->AddOrUpdateTeamDeck(TakeTeamDeck(
        {profile->CharacterIndex, profile->CharacterIndex2, profile->CharacterIndex3}, account->ProfileTeamDeck));
}

void ReplyAppliers::TakePlayerAccount(const std::optional<api::PlayerAccount>& account)
{
    if (account)
        MyInfo::Account()->SetExp(account->Exp);
}

DBData::TeamDeck ReplyAppliers::TakeTeamDeck(std::array<int32_t, 3> fighters, TeamDeckType type)
{
    DBData::TeamDeck deck;
    deck.m_deckType = type;
    deck.m_characterCardIndexs.assign(fighters.begin(), fighters.end());
    return deck;
}

DBData::TeamDeck ReplyAppliers::TakeTeamDeck(const api::TeamDeck& record)
{
    DBData::TeamDeck deck = TakeTeamDeck({record.CharacterIndex1, record.CharacterIndex2, record.CharacterIndex3},
                                         static_cast<TeamDeckType>(record.DeckNo));
    deck.m_teamDeckName = record.DeckName;
    deck.m_teamRelationIndex = record.TeamRelationIndex;
    deck.m_groupGrowthIndex = record.GroupGrowthIndex;
    return deck;
}

void ReplyAppliers::TakeTutorial(int32_t step)
{
    TutorialController::IsSkipped = step == TutorialController::SkippedProgress;
    TutorialController::m_isCompleted = step > 0;
}

void ReplyAppliers::RefreshCharactersFirstTime()
{
    MyInfo::CharacterCardManager()->RefreshingCharacterCardAll();
}

// --- Nothing calls these yet ---

DBData::Goods ReplyAppliers::TakeGoods(const api::Item& item)
{
    DBData::Goods goods(DBData::Item{.m_itemIndex = item.ItemIndex, .m_count = item.Qty});
    const ItemProto* row = TableData::ItemTable::Find(item.ItemIndex);
    goods.m_goodsGrade = row ? static_cast<int32_t>(row->itemGrade) : 0;
    return goods;
}

std::shared_ptr<GameData::MysteryBoxData> ReplyAppliers::TakeMysteryBoxData(const std::optional<MysteryBox>& box)
{
    return WrapRecord<GameData::MysteryBoxData>(box);
}
