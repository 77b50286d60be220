#include "servers/web/Trade.h"

#include "core/ids/goods.h"
#include "data/tables/account/AccountIconFrameProto.h"
#include "data/tables/account/AccountIconProto.h"
#include "data/tables/account/AccountTitleBGProto.h"
#include "data/tables/account/AccountTitleProto.h"
#include "data/tables/account/LobbyBGMProto.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/account/LobbyFighterVoiceProto.h"
#include "data/tables/items/ControllerBoxProto.h"
#include "data/tables/items/ControllerGradeProto.h"
#include "data/tables/items/CurrencyProto.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/items/JewelProto.h"
#include "data/tables/items/MysteryBoxProto.h"
#include "data/tables/items/RewardGroupProto.h"
#include "servers/web/Dice.h"
#include "servers/web/Settings.h"

namespace servers {
namespace trade {
using core::Decimal;

// No account gets more than this many single assets or cosmetics at once.
constexpr int32_t MostAtOnce = 1000;

void RefuseNegative(Decimal amount)
{
    if (amount < 0)
        throw Refusal{Refusal::BadRequest, "The amount is negative."};
}

void Change(Decimal& balance, Decimal change)
{
    if (balance + change < 0)
        throw Refusal{Refusal::TooPoor, "You can't afford this."};
    balance += change;
}

// A fraction is rounded against the player.
void Change(int64_t& balance, Decimal change)
{
    Decimal changed = balance;
    Change(changed, change.Floor());
    balance = static_cast<int64_t>(changed);
}

void ChangeFreeFirst(Decimal& free, Decimal& paid, Decimal change)
{
    const Decimal ofFree = std::max(change, -free);
    Change(free, ofFree);
    Change(paid, change - ofFree);
}

void ChangeCurrency(Account& account, CurrencyType currency, Decimal change)
{
    api::AccountMoney& money = account.money;
    switch (currency) {
    case CurrencyType::FM: Change(money.fm, change); break;
    case CurrencyType::ZRT: Change(account.zrt, change); break;
    case CurrencyType::RED_DIA: Change(money.redDia, change); break;
    case CurrencyType::DIA: ChangeFreeFirst(money.freeDia, money.dia, change); break;
    case CurrencyType::DIA_free: Change(money.freeDia, change); break;
    case CurrencyType::DIA_notFree: Change(money.dia, change); break;
    case CurrencyType::BLACK_DIA: ChangeFreeFirst(money.freeBlackDia, money.blackDia, change); break;
    case CurrencyType::BLACK_DIA_free: Change(money.freeBlackDia, change); break;
    case CurrencyType::BLACK_DIA_notFree: Change(money.blackDia, change); break;
    default: throw Refusal{Refusal::BadRequest, "There is no such currency."};
    }
    money.allDia = money.dia + money.freeDia;
    money.allBlackDia = money.blackDia + money.freeBlackDia;
}

void SetQuantity(std::vector<api::Item>& items, int32_t itemIndex, int32_t quantity)
{
    const auto item = std::ranges::find(items, itemIndex, &api::Item::ItemIndex);
    if (item == items.end())
        items.push_back({.ItemIndex = itemIndex, .Qty = quantity});
    else
        item->Qty = quantity;
}

void ChangeItem(Call& call, int32_t itemIndex, int32_t change)
{
    int64_t changed = call.account.ItemCount(itemIndex);
    Change(changed, change);
    const auto quantity = static_cast<int32_t>(std::min<int64_t>(changed, INT32_MAX));
    SetQuantity(call.account.items, itemIndex, quantity);
    SetQuantity(call.changedItems, itemIndex, quantity);
}

using TAV::Table::Protocol::ControllerGradeProto;

// Returns a controller whose stats and sockets rise with its grade. It has one closed socket of each type.
ControllerItem NewController(const Call& call, int32_t serial, const std::string& tokenId, int32_t grade)
{
    const auto* row = call.tables.Find<ControllerGradeProto>(
        "ControllerGradeTable", [&](const auto& each) { return static_cast<int32_t>(each.controllerGrade) == grade; });
    const ControllerGradeProto limits = row ? *row : ControllerGradeProto();
    const std::array lowest{limits.stat01Min, limits.stat02Min, limits.stat03Min, limits.stat04Min};
    const std::array highest{limits.stat01Max, limits.stat02Max, limits.stat03Max, limits.stat04Max};
    const auto stat = [&](int32_t position) {
        const int32_t range = std::max(highest[position] - lowest[position], 0);
        return lowest[position] + (serial + position * 3) % (range + 1);
    };
    ControllerItem item{.assetId = serial, .tokenId = tokenId, .grade = grade, .level = 1};
    item.socketGrade01 = item.socketGrade02 = item.socketGrade03 = item.socketGrade04 = grade;
    item.socketType01 = 1;
    item.socketType02 = 2;
    item.socketType03 = 3;
    item.socketType04 = 4;
    item.efficience = stat(0);
    item.luck = stat(1);
    item.comfort = stat(2);
    item.resilience = stat(3);
    item.durability = IntSetting(call.tables, ConfigType::ControllerItemDurabilityMax, 100);
    item.NotiFlag = 1;
    item.imageName = fmt::format("Grade{}", grade);
    return item;
}

// Gives one of the goods that don't stack, and returns its serial number.
int32_t GiveSingle(Call& call, GoodsType type, int32_t index, int32_t level)
{
    Account& account = call.account;
    const int32_t serial = account.NewSerial();
    const std::string tokenId = fmt::format("{}{:06}", account.usn, serial);
    switch (type) {
    case GoodsType::ControllerItem: account.controllers.push_back(NewController(call, serial, tokenId, index)); break;
    case GoodsType::ControllerBox:
        account.controllerBoxes.push_back(
            {.assetId = serial, .tokenId = tokenId, .controllerBoxIndex = index, .NotiFlag = 1});
        break;
    case GoodsType::Jewel:
        account.jewels.push_back(
            {.assetId = serial, .tokenId = tokenId, .jewelIndex = index, .level = level, .NotiFlag = 1});
        break;
    case GoodsType::MysteryBox: account.mysteryBoxes.push_back({serial, index}); break;
    case GoodsType::ProfileIcon: account.icons.push_back({index, serial}); break;
    case GoodsType::ProfileIconFrame: account.frames.push_back({index, serial}); break;
    case GoodsType::AccountTitle: account.titles.push_back({index, serial}); break;
    case GoodsType::AccountTitleBG: account.titleBackgrounds.push_back({index, serial}); break;
    case GoodsType::LobbyFighter:
    case GoodsType::LobbyFighterBG:
    case GoodsType::LobbyFighterVoice:
    case GoodsType::LobbyBGM: account.lobbyCosmetics.push_back({static_cast<int32_t>(type), index, serial}); break;
    default: throw Refusal{Refusal::BadRequest, "These goods can't be given."};
    }
    return serial;
}

using TAV::Table::Protocol::RewardGroupProto;

// Returns the winner of the draw that all these rows share, or null when nothing takes part.
const RewardGroupProto* Draw(const std::vector<const RewardGroupProto*>& rows)
{
    int32_t total = 0;
    for (const RewardGroupProto* row : rows)
        total += row->randomRewardProbability;
    int32_t rest = total > 0 ? Roll(1, total) : 0;
    for (const RewardGroupProto* row : rows) {
        rest -= row->randomRewardProbability;
        if (total > 0 && rest <= 0)
            return row;
    }
    return nullptr;
}

template <class Row>
bool HasRow(const Call& call, const std::string& table, int32_t index)
{
    return call.tables.Find<Row>(table, [&](const Row& row) { return row.index() == index; });
}
} // namespace trade

bool HasGoods(const Call& call, GoodsType type, int32_t index)
{
    using namespace TAV::Table::Protocol;
    using trade::HasRow;
    switch (type) {
    case GoodsType::Currency: return HasRow<CurrencyProto>(call, "CurrencyTable", index);
    case GoodsType::Item: return HasRow<ItemProto>(call, "ItemTable", index);
    case GoodsType::MysteryBox: return HasRow<MysteryBoxProto>(call, "MysteryBoxTable", index);
    case GoodsType::ControllerBox: return HasRow<ControllerBoxProto>(call, "ControllerBoxTable", index);
    case GoodsType::Jewel: return HasRow<JewelProto>(call, "JewelTable", index);
    case GoodsType::ProfileIcon: return HasRow<AccountIconProto>(call, "AccountIconTable", index);
    case GoodsType::ProfileIconFrame: return HasRow<AccountIconFrameProto>(call, "AccountIconFrameTable", index);
    case GoodsType::AccountTitle: return HasRow<AccountTitleProto>(call, "AccountTitleTable", index);
    case GoodsType::AccountTitleBG: return HasRow<AccountTitleBGProto>(call, "AccountTitleBGTable", index);
    case GoodsType::LobbyFighter: return HasRow<LobbyFighterProto>(call, "LobbyFighterTable", index);
    case GoodsType::LobbyFighterBG: return HasRow<LobbyFighterBGProto>(call, "LobbyFighterBGTable", index);
    case GoodsType::LobbyFighterVoice: return HasRow<LobbyFighterVoiceProto>(call, "LobbyFighterVoiceTable", index);
    case GoodsType::LobbyBGM: return HasRow<LobbyBGMProto>(call, "LobbyBGMTable", index);
    default: return true;
    }
}

void Pay(Call& call, CurrencyType currency, core::Decimal amount)
{
    trade::RefuseNegative(amount);
    if (amount != 0)
        trade::ChangeCurrency(call.account, currency, -amount);
}

void PayItem(Call& call, int32_t itemIndex, int32_t count)
{
    trade::RefuseNegative(count);
    trade::ChangeItem(call, itemIndex, -count);
}

void Pay(Call& call, GoodsType type, int32_t index, core::Decimal amount)
{
    if (type == GoodsType::Item)
        PayItem(call, index, static_cast<int32_t>(amount.Ceiling()));
    else if (type == GoodsType::Currency || amount == 0)
        Pay(call, static_cast<CurrencyType>(index), amount);
    else
        throw Refusal{Refusal::BadRequest, "These goods are no means of payment."};
}

void Give(Call& call, CurrencyType currency, core::Decimal amount)
{
    trade::RefuseNegative(amount);
    trade::ChangeCurrency(call.account, currency, amount);
}

api::RewardContents Give(Call& call, GoodsType type, int32_t index, int32_t count, int32_t level)
{
    trade::RefuseNegative(count);
    api::RewardContents reward{.GoodsType = static_cast<int32_t>(type),
                               .ContentsIndex = index,
                               .ContentsCount = count,
                               .ContentsLevel = level};
    if (type == GoodsType::Currency) {
        Give(call, static_cast<CurrencyType>(index), count);
    } else if (type == GoodsType::Item) {
        trade::ChangeItem(call, index, count);
    } else {
        if (count > trade::MostAtOnce)
            throw Refusal{Refusal::BadRequest, "These are too many at once."};
        for (int32_t given = 0; given < count; ++given)
            reward.No = trade::GiveSingle(call, type, index, level);
    }
    return reward;
}

std::vector<api::RewardContents> DrawGroup(const Call& call, int32_t rewardGroup)
{
    using trade::RewardGroupProto;
    constexpr int32_t SharesDraw = 1;
    std::vector<const RewardGroupProto*> won;
    std::vector<const RewardGroupProto*> drawn;
    for (const RewardGroupProto& row : call.tables.Rows<RewardGroupProto>("RewardGroupTable")) {
        if (row.rewardGroup != rewardGroup)
            continue;
        if (row.randomRewardType == SharesDraw)
            drawn.push_back(&row);
        else if (Succeeds(row.randomRewardProbability))
            won.push_back(&row);
    }
    if (const RewardGroupProto* row = trade::Draw(drawn))
        won.push_back(row);

    std::vector<api::RewardContents> rewards;
    for (const RewardGroupProto* row : won)
        rewards.push_back({.GoodsType = static_cast<int32_t>(row->goodsType),
                           .ContentsIndex = row->goodsTypeIndex,
                           .ContentsCount = Roll(row->contentsCountMin, row->contentsCountMax)});
    return rewards;
}

std::vector<api::RewardContents> GiveGroup(Call& call, int32_t rewardGroup)
{
    std::vector<api::RewardContents> rewards = DrawGroup(call, rewardGroup);
    const size_t lost = std::erase_if(rewards, [&](const api::RewardContents& reward) {
        return !HasGoods(call, static_cast<GoodsType>(reward.GoodsType), reward.ContentsIndex);
    });
    if (lost > 0 && rewards.empty())
        throw Refusal{Refusal::BadRequest, "The game no longer has what this would give."};
    for (api::RewardContents& reward : rewards)
        reward = Give(call, static_cast<GoodsType>(reward.GoodsType), reward.ContentsIndex, reward.ContentsCount);
    return rewards;
}
} // namespace servers
