#include "economy/currency/ActionPointManager.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/goods/Item.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/UIPopup_ApRecover.h"
#include "economy/inventory/ItemInventory.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PlayerCalls.h"

void ActionPointManager::OpenAPRecoverPopup()
{
    OpenPopup(&UIPopup_ApRecover::UpdateContents, MakeApRecoverItem());
}

std::vector<ApRecoverData> ActionPointManager::MakeApRecoverItem()
{
    std::vector<ApRecoverData> options = MakeApRecoverDataFromItem();
    if (const std::optional<ApRecoverData> dia = MakeApRecoverDataFromCurrency())
        options.insert(options.begin(), *dia);
    return options;
}

std::optional<ApRecoverData> ActionPointManager::MakeApRecoverDataFromCurrency()
{
    const CurrencyProto* dia = TableData::CurrencyTable::Find(CurrencyType::DIA);
    if (!dia)
        return std::nullopt;
    int32_t cost = 0;
    int32_t gain = 0;
    TableData::ConfigTable::APRecoverInfo(cost, gain);
    const int64_t held = static_cast<int64_t>(CurrencyManager::Instance()->AllDia);
    return ApRecoverData{.Goods = {GoodsType::Currency, dia->index(), held},
                         .Desc = FormatTag(DiaDescFormat, cost, gain),
                         .ActiveUseButton = held >= cost,
                         .OnClickUse = OnClickAPRecoverUse};
}

std::vector<ApRecoverData> ActionPointManager::MakeApRecoverDataFromItem()
{
    std::vector<ApRecoverData> options;
    for (const auto& item : MyInfo::ItemInventory()->GetItemListByType(ItemType::APRecover))
        if (item->ItemCount() != 0)
            options.push_back({.Goods = {GoodsType::Item, item->ItemIndex(), item->ItemCount()},
                               .Desc = FormatTag(ItemDescFormat, item->UseGetValue()),
                               .OnClickUse = OnClickAPRecoverUse});
    return options;
}

void ActionPointManager::OnClickAPRecoverUse(const ApRecoverData& option)
{
    constexpr int32_t WithItem = 1;
    constexpr int32_t WithDia = 2;
    int32_t cost = 0;
    int32_t gain = 0;
    TableData::ConfigTable::APRecoverInfo(cost, gain);

    PlayerCalls* web = NetworkManager::WEB<PlayerCalls>();
    const Then<int32_t> show = ThenIfHere{UIManager::Instance, OnActionPoint};
    const WebCall call = option.Type() == GoodsType::Currency ? web->SendActionPoint(WithDia, 0, cost, show)
                                                              : web->SendActionPoint(WithItem, option.Index(), 1, show);
    call.OnErrorOk(SceneManager::GotoLobby);
}

void ActionPointManager::OnActionPoint(int32_t pointsBefore)
{
    UIPopup_ApRecoverResult::Open(pointsBefore, CurrencyManager::Instance()->AP(), 2);
    if (UIManager::Instance->IsOpenUI(eUIType::P_ApRecover_canvas))
        UIManager::Instance->FindComponent<UIPopup_ApRecover>(eUIType::P_ApRecover_canvas)
            ->UpdateContents(MakeApRecoverItem());
}
