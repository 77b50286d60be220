// The rules of controllers: equipping, levels, stats, repair, minting, sockets and seals.
#include "servers/web/rules/ControllerRules.h"

#include "core/ids/goods.h"
#include "data/messages/ControllerMessages.h"
#include "data/messages/WalletMessages.h"
#include "data/tables/Fwd.h"
#include "data/tables/items/ControllerBoxProto.h"
#include "data/tables/items/ControllerGradeProto.h"
#include "data/tables/items/ControllerLevelProto.h"
#include "data/tables/items/ControllerSocketGradeProto.h"
#include "data/tables/items/JewelLevelProto.h"
#include "data/tables/items/JewelProto.h"
#include "data/tables/items/MintingCostProto.h"
#include "data/tables/items/MysteryBoxProto.h"
#include "data/tables/items/RepairCostRateProto.h"
#include "economy/controllers/MatchWear.h"
#include "economy/controllers/RepairPrice.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/InventoryRules.h"

namespace servers::controller_rules {
const ControllerGradeProto& GradeOf(Call& call, const ControllerItem& item)
{
    return RowOf<ControllerGradeProto>(call, "ControllerGradeTable", [&](const ControllerGradeProto& row) {
        return static_cast<int32_t>(row.controllerGrade) == item.grade;
    });
}

const ControllerLevelProto* FindLevel(Call& call, const ControllerItem& item, int32_t level)
{
    return call.tables.Find<ControllerLevelProto>("ControllerLevelTable", [&](const ControllerLevelProto& row) {
        return static_cast<int32_t>(row.controllerGrade) == item.grade && row.level == level;
    });
}

// A level that has left the table since the controller has reached it costs nothing and takes no time, as the client
// shows it.
ControllerLevelProto LevelOf(Call& call, const ControllerItem& item)
{
    const ControllerLevelProto* row = FindLevel(call, item, item.level);
    return row ? *row : ControllerLevelProto();
}

// The members of a controller's record that make up one socket.
struct Socket {
    int64_t& jewel;
    int32_t& isOpen;
    int32_t grade;
    int32_t type;
};

Socket SocketOf(ControllerItem& item, int32_t number)
{
    switch (number) {
    case 1: return {item.socket01, item.socketLock01, item.socketGrade01, item.socketType01};
    case 2: return {item.socket02, item.socketLock02, item.socketGrade02, item.socketType02};
    case 3: return {item.socket03, item.socketLock03, item.socketGrade03, item.socketType03};
    case 4: return {item.socket04, item.socketLock04, item.socketGrade04, item.socketType04};
    default: throw Refusal{Refusal::BadRequest, "There is no such socket."};
    }
}

JewelType TypeOfJewel(Call& call, const ControllerJewel& jewel)
{
    const auto matches = [&](const JewelProto& row) { return row.jewelIndex == jewel.jewelIndex; };
    return RowOf<JewelProto>(call, "JewelTable", matches).jewelType;
}

// Returns what the socket's jewel adds to a stat with this base value, to one decimal place.
float AddedByJewel(Call& call, const Socket& socket, int32_t baseStat)
{
    const auto& jewels = call.account.jewels;
    const auto jewel = std::ranges::find(jewels, socket.jewel, &ControllerJewel::assetId);
    if (socket.jewel == 0 || jewel == jewels.end())
        return 0;
    const auto* level = call.tables.Find<JewelLevelProto>("JewelLevelTable", [&](const JewelLevelProto& row) {
        return static_cast<int32_t>(row.jewelType) == socket.type && row.level == jewel->level;
    });
    const auto* grade = call.tables.Find<ControllerSocketGradeProto>(
        "ControllerSocketGradeTable", [&](const auto& row) { return row.socketGrade == socket.grade; });
    if (!level || !grade)
        return 0;
    const float added = (grade->AddBonusStatRate() + 1) * static_cast<float>(level->addStatValue) +
                        static_cast<float>(level->addBaseStatRate) / 10000 * static_cast<float>(baseStat);
    return static_cast<float>(std::nearbyint(added * 10.0) / 10);
}

Stats TotalStats(Call& call, ControllerItem item)
{
    const std::array base{item.efficience, item.luck, item.comfort, item.resilience};
    const std::array added{item.addEfficience, item.addLuck, item.addComfort, item.addResilience};
    std::array<float, 4> total{};
    for (size_t stat = 0; stat < total.size(); ++stat)
        total[stat] = static_cast<float>(base[stat] + added[stat]);
    for (const int32_t number : {1, 2, 3, 4}) {
        const Socket socket = SocketOf(item, number);
        if (socket.type >= 1 && socket.type <= std::ssize(total))
            total[socket.type - 1] += AddedByJewel(call, socket, base[socket.type - 1]);
    }
    return {.efficiency = total[0], .luck = total[1], .comfort = total[2], .resilience = total[3]};
}

ControllerItem* FindEquipped(Account& account)
{
    const auto equipped = std::ranges::find(account.controllers, 1, &ControllerItem::status);
    return equipped == account.controllers.end() ? nullptr : &*equipped;
}

int32_t WearOfMatch(Call& call, float resilience)
{
    const MatchWear wear{.least = FloatSetting(call.tables, ConfigType::ControllerItemDurabilityDecreaseMin),
                         .exponent = FloatSetting(call.tables, ConfigType::ControllerItemDurabilityDecrease1),
                         .base = FloatSetting(call.tables, ConfigType::ControllerItemDurabilityDecrease2),
                         .factor = FloatSetting(call.tables, ConfigType::ControllerItemDurabilityDecrease3),
                         .scale = FloatSetting(call.tables, ConfigType::ControllerItemDurabilityDecrease4)};
    return static_cast<int32_t>(wear.For(resilience));
}

ControllerItemEquipInfoResponse EquipInfo(Call& call)
{
    Account& account = call.account;
    auto mining = account.Load<Mining>(Mining::Feature);
    ControllerItemEquipInfoResponse reply{
        .miningInfo = MiningInfo{.miningTier = account.season.tier, .miningFmCount = mining.fm.At(call.now)},
        .mysteryBoxList = KnownMysteryBoxes(call)};
    if (const ControllerItem* equipped = FindEquipped(account))
        reply.controllerInfo = *equipped;
    return reply;
}

ControllerItemEquipResponse Equip(Call& call, const ControllerItemEquipRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    if (request.equipType == 1)
        for (ControllerItem& other : call.account.controllers)
            other.status = 0;
    item.status = request.equipType == 1;
    item.NotiFlag = 0;
    return {.controllerInfoList = call.account.controllers};
}

ControllerItemLevelUpResponse GrantLevel(Call& call, ControllerItem& item)
{
    item.remainPoint += LevelOf(call, item).giveStatPoint;
    item.levelUpTime = 0;
    ++item.level;
    return {.AccountMoney = call.account.money, .controllerInfo = item};
}

ControllerItemLevelUpResponse LevelUp(Call& call, const ControllerItemLevelUpRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    Require(request.nextLevel == item.level + 1, "This is not the next level.");
    Require(std::ranges::none_of(call.account.controllers,
                                 [&](const ControllerItem& each) { return each.levelUpTime > call.now; }),
            "A level-up is running already.");
    Require(item.levelUpTime == 0, "The last level-up has not been completed.");
    Require(FindLevel(call, item, request.nextLevel), "There is no such level.");
    const ControllerLevelProto step = LevelOf(call, item);
    Pay(call, static_cast<CurrencyType>(step.lvUpCurrencyIndex), core::Decimal(step.lvUpCurrencyValue));

    // The client reports only an end that lies ahead.
    if (step.lvUpNeedTimeMinute <= 0)
        return GrantLevel(call, item);
    item.levelUpTime = call.now + step.lvUpNeedTimeMinute * Minute;
    return {.AccountMoney = call.account.money, .controllerInfo = item};
}

// Takes a step that needs a row of the content, or leaves it out when there is no such row any more. Nobody may be kept
// from signing in by that.
template <class Step>
void TryTo(const Step& step)
{
    try {
        step();
    } catch (const Refusal&) {
    }
}

void SettleLevelUps(Call& call)
{
    for (ControllerItem& item : call.account.controllers)
        if (item.levelUpTime != 0 && item.levelUpTime <= call.now)
            GrantLevel(call, item);
}

void ShortenWaits(Call& call)
{
    const auto shorten = [&](int64_t& end, int32_t minutes) { end = std::min(end, call.now + minutes * Minute); };
    Account& account = call.account;
    for (ControllerItem& item : account.controllers) {
        if (item.levelUpTime != 0)
            shorten(item.levelUpTime, LevelOf(call, item).lvUpNeedTimeMinute);
        TryTo([&] { shorten(item.mintCoolTime, GradeOf(call, item).mintingCoolTimeMinute); });
        shorten(item.sealCoolTime, SealMinutes);
        shorten(item.firstSealCoolTime, SealMinutes);
    }
    for (ControllerJewel& jewel : account.jewels)
        shorten(jewel.sealCoolTime, SealMinutes);
    for (ControllerBox& box : account.controllerBoxes) {
        shorten(box.sealCoolTime, SealMinutes);
        shorten(box.firstSealCoolTime, SealMinutes);
    }
    for (MysteryBox& box : account.mysteryBoxes)
        if (box.status != 0)
            TryTo([&] {
                const auto& kind = RowWithIndex<MysteryBoxProto>(call, "MysteryBoxTable", box.mysteryBoxIndex);
                shorten(box.boxOpenTime, kind.unlockNeedTimeMinute);
            });
}

// The client's clock may be a little ahead, so the end is accepted some seconds early.
ControllerItemLevelUpResponse LevelUpEnd(Call& call, const ControllerItemLevelUpEndRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    if (item.levelUpTime != 0 && item.levelUpTime <= call.now + 5'000)
        return GrantLevel(call, item);
    return {.AccountMoney = call.account.money, .controllerInfo = item};
}

ControllerItemLevelUpResponse LevelUpEndNow(Call& call, const ControllerItemLevelUpEndNowRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    Require(item.levelUpTime != 0, "No level-up is running.");
    const ControllerLevelProto step = LevelOf(call, item);
    const int64_t secondsLeft = std::max<int64_t>(0, item.levelUpTime - call.now) / 1000;
    Pay(call, static_cast<CurrencyType>(step.lvUpForceCompleteCurrencyIndex),
        core::Decimal(step.lvUpForceCompleteCurrencyValue) * ((secondsLeft + 59) / 60));
    return GrantLevel(call, item);
}

ControllerItemAddStatResponse AddStat(Call& call, const ControllerItemAddStatRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    const auto place = [&](int32_t points, int32_t& stat) {
        Require(points >= 0 && points <= item.remainPoint, "You don't have these points.");
        item.remainPoint -= points;
        stat += points;
    };
    place(request.efficience, item.addEfficience);
    place(request.luck, item.addLuck);
    place(request.comfort, item.addComfort);
    place(request.resilience, item.addResilience);
    return {.AccountMoney = call.account.money, .controllerInfo = item};
}

ControllerItemRepairResponse Repair(Call& call, const ControllerItemRepairRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    const int32_t missing = IntSetting(call.tables, ConfigType::ControllerItemDurabilityMax) - item.durability;
    Require(request.repairPoint > 0 && request.repairPoint <= missing, "There is not that much to repair.");
    const auto points = static_cast<int32_t>(request.repairPoint);
    const auto& rates = RowOf<RepairCostRateProto>(call, "RepairCostRateTable",
                                                   [&](const auto& row) { return row.level == item.level; });
    const float rate =
        rates.TypeCost().at(item.grade - 1) * FloatSetting(call.tables, ConfigType::ControllerItemRepairValue);
    const int32_t currency = IntSetting(call.tables, ConfigType::ControllerItemRepairPriceIndex);
    Pay(call, static_cast<CurrencyType>(currency), RepairPrice(rate, points, TotalStats(call, item).resilience));
    item.durability += points;
    item.repairPoint += points;
    return {.AccountMoney = call.account.money, .controllerInfo = item};
}

void CountMint(Call& call, ControllerItem& item)
{
    Require(item.mint < IntSetting(call.tables, ConfigType::ControllerItemMintMaxCount) &&
                item.level >= IntSetting(call.tables, ConfigType::ControllerItemMintableLevel) &&
                item.durability >= IntSetting(call.tables, ConfigType::ControllerItemDurabilityMax) &&
                item.mintCoolTime <= call.now,
            "This controller can't mint now.");
    ++item.mint;
    item.mintCoolTime = call.now + GradeOf(call, item).mintingCoolTimeMinute * Minute;
}

// The box has the lower of the two grades. Two controllers of one grade make twins.
ControllerItemMintingResponse Mint(Call& call, const ControllerItemMintingRequest& request)
{
    Require(request.assetId1 != request.assetId2, "Minting takes two controllers.");
    ControllerItem& target = Unsealed(call.account.controllers, request.assetId1);
    ControllerItem& material = Unsealed(call.account.controllers, request.assetId2);
    const auto& price = RowOf<MintingCostProto>(call, "MintingCostTable", [&](const MintingCostProto& row) {
        return static_cast<int32_t>(row.controller1Grade) == target.grade &&
               static_cast<int32_t>(row.controller2Grade) == material.grade && row.controller01 == target.mint &&
               row.controller02 == material.mint;
    });
    Pay(call, static_cast<CurrencyType>(price.priceType1), core::Decimal(price.priceType1Value));
    Pay(call, static_cast<CurrencyType>(price.priceType2), core::Decimal(price.priceType2Value));
    CountMint(call, target);
    CountMint(call, material);

    const int32_t grade = std::min(target.grade, material.grade);
    const auto& kind = RowOf<ControllerBoxProto>(call, "ControllerBoxTable", [&](const ControllerBoxProto& row) {
        return static_cast<int32_t>(row.boxGrade) == grade;
    });
    const auto newBox = [&] {
        Give(call, GoodsType::ControllerBox, kind.index(), 1);
        ControllerBox& box = call.account.controllerBoxes.back();
        DelayFirstSeal(call, box);
        inventory_rules::RememberParents(call, box.assetId, target, material);
        return box;
    };
    ControllerItemMintingResponse reply{.AccountMoney = call.account.money,
                                        .controllerInfo1 = target,
                                        .controllerInfo2 = material,
                                        .controllerBox1 = newBox(),
                                        .twin = target.grade == material.grade};
    if (reply.twin == 1)
        reply.controllerBox2 = newBox();
    return reply;
}

ControllerJewelSocketOpenResponse OpenSocket(Call& call, const ControllerJewelewelSocketOpenRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.assetId);
    const Socket socket = SocketOf(item, request.socketNumber);
    const ControllerGradeProto& grade = GradeOf(call, item);
    const size_t position = request.socketNumber - 1;
    Require(socket.isOpen == 0 && item.level >= grade.socketOpenLevel()[position], "This socket can't be opened.");
    Pay(call, static_cast<CurrencyType>(grade.socketOpenCurrencyIndex()[position]),
        grade.socketOpenCurrencyValue()[position]);
    socket.isOpen = 1;
    return {.AccountMoney = call.account.money, .controllerInfo = item};
}

ControllerJewelEquipResponse EquipJewel(Call& call, const ControllerJewelEquipRequest& request)
{
    ControllerItem& item = Unsealed(call.account.controllers, request.controllerAssetId);
    ControllerJewel& jewel = Unsealed(call.account.jewels, request.jewelAssetId);
    const Socket socket = SocketOf(item, request.socketNumber);
    const bool equips = request.equipType == 1;
    const bool fits = socket.isOpen == 1 && socket.jewel == 0 && jewel.controllerAssetId == 0 &&
                      static_cast<int32_t>(TypeOfJewel(call, jewel)) == socket.type;
    Require(equips ? fits : socket.jewel == jewel.assetId, "The jewel doesn't belong to this socket.");
    socket.jewel = equips ? jewel.assetId : 0;
    jewel.controllerAssetId = equips ? item.assetId : 0;
    return {.AccountMoney = call.account.money, .controllerInfo = item, .controllerJewelInfo = jewel};
}

template <class Asset>
VYRQuilvex::SealResponse SetSeal(Call& call, std::vector<Asset>& assets, const std::string& tokenId, bool seals,
                                 int32_t waitMinutes = SealMinutes)
{
    const auto asset = std::ranges::find(assets, tokenId, &Asset::tokenId);
    Require(asset != assets.end() && (asset->SealFlag == 0) == seals, "You don't have this token.");
    Require(!seals || asset->sealCoolTime <= call.now, "It can't be sealed again yet.");
    asset->SealFlag = seals;
    asset->nftFlag = 1;
    asset->sealCoolTime = seals ? 0 : call.now + waitMinutes * Minute;
    return {.sealCoolTime = asset->sealCoolTime};
}

template <bool Seals>
VYRQuilvex::SealResponse ChangeSeal(Call& call, const VYRQuilvex::SealRequest& request)
{
    switch (request.type) {
    case 1: return SetSeal(call, call.account.controllers, request.tokenId, Seals);
    case 2: return SetSeal(call, call.account.jewels, request.tokenId, Seals);
    case 3: return SetSeal(call, call.account.controllerBoxes, request.tokenId, Seals, 0);
    default: throw Refusal{Refusal::BadRequest, "This kind of asset can't be sealed."};
    }
}

const bool s_registered = AddWebRules({
    {"controller/equipInfo", EquipInfo},
    {"controller/equip", Equip},
    {"controller/levelUp", LevelUp},
    {"controller/levelUpEnd", LevelUpEnd},
    {"controller/levelUpEndNow", LevelUpEndNow},
    {"controller/addStat", AddStat},
    {"controller/repair", Repair},
    {"controller/minting", Mint},
    {"controller/jewelSocketOpen", OpenSocket},
    {"controller/jewelEquip", EquipJewel},
    {"quilvex/seal", &ChangeSeal<true>},
    {"quilvex/unseal", &ChangeSeal<false>},
});
} // namespace servers::controller_rules
