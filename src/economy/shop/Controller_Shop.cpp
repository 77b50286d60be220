#include "economy/shop/Controller_Shop.h"

#include "app/messages/Telegram.h"
#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/messages/ExchangeMessages.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/NeedCurrencyController.h"
#include "economy/shop/ShopManager.h"
#include "economy/shop/UIUnit_RedDiaBuy.h"
#include "economy/shop/UIView_Shop.h"
#include "economy/wallet/ExchangePopups.h"
#include "economy/wallet/QuilvexController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ItemCalls.h"
#include "platform/MarketingSDK.h"
#include "sdk/views/ExternalViews.h"

namespace shop_screen {
using CorvaneShop::GoodsListType;

constexpr int32_t PromotionLocation = 5;

bool GivesDia(const ShopGoodsProto& goods)
{
    return std::ranges::any_of(goods.Slots(), [](const ShopGoodsProto::Slot& slot) {
        return slot.type == GoodsType::Currency && slot.id == static_cast<int32_t>(CurrencyType::DIA);
    });
}

ExchangeAmounts DiaForRedDia(core::Decimal cost, int32_t count)
{
    return {.from = {CurrencyType::DIA, QuilvexController::ZRTToString(cost)},
            .to = {CurrencyType::RED_DIA, StringDefine::IntToDispalyString(count)}};
}
} // namespace shop_screen

bool Controller_Shop::Enter(const SceneParam* argument)
{
    const auto* param = dynamic_cast<const Param*>(argument);
    if (!param)
        return false;

    // The cards keep this action, and outlive the visit.
    m_model.emplace(param->SelectedShopIndex, Then<int32_t>{this, [this](int32_t goods) { OnGoodsBuy(goods); }});
    return true;
}

void Controller_Shop::OpenUI()
{
    m_view = OpenView<UIView_Shop>();
    if (!m_view)
        return;
    for (const auto& shop : m_model->shopDataList)
        m_view->AddShopMenu(*shop, {this, [this](int32_t shopIndex) { OnClickShopTab(shopIndex); }});
    ChangeTab(m_model->selectedShopIndex());

    MarketingSDK::SendAppEvent(MarketingSDK::Event::visit_shop);
    Ombrine::ExternalViews::VQSPromotionView(shop_screen::PromotionLocation);
}

void Controller_Shop::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::ChangeTab)
        ChangeTab(telegram.dataInt);
}

// --- Tabs and goods ---

const CorvaneShop::ShopData* Controller_Shop::FindTab(int32_t shopIndex) const
{
    for (const auto& shop : m_model->shopDataList)
        if (shop->Index == shopIndex)
            return shop.get();
    return nullptr;
}

void Controller_Shop::ChangeTab(int32_t shopIndex)
{
    if (m_view)
        m_view->OnToggleShopMenu(shopIndex);
}

void Controller_Shop::OnPrevShopTab()
{
    ChangeTab(m_model->prevSelectedShopIndex());
}

void Controller_Shop::OnClickShopTab(int32_t shopIndex)
{
    // A refused tab is switched off, so that it doesn't name the goods of another, and can be tapped again.
    const auto refused = [this, shopIndex](int32_t) { m_view->OnToggleShopMenu(shopIndex, false); };
    m_view->AwaitTab(ShopManager::Instance()
                         ->RequestShopGoodsQtyList(shopIndex, {this, [this](int32_t shop) { ChangeShopTab(shop); }})
                         .OnRefused({this, refused}));
}

void Controller_Shop::ChangeShopTab(int32_t shopIndex)
{
    m_view->HidePages();
    m_view->ShopType = shopIndex;
    UIManager::Instance->SetTopMenuCurrencyInfo();
    InitShopGoodsList(shopIndex);
}

void Controller_Shop::InitShopGoodsList(int32_t shopIndex)
{
    m_model->SetSelectedShopIndex(shopIndex);
    const CorvaneShop::ShopData* tab = FindTab(shopIndex);
    if (!tab)
        return;

    const bool isLocked = !DateTimeExts::IsTimePassed(tab->RefreshTime);
    if (isLocked && tab->GoodsListType != shop_screen::GoodsListType::REDDIA_STORAGE)
        return OnPrevShopTab();
    m_view->ShowPage(tab->GoodsListType);
    if (isLocked) {
        m_view->RedDiaPanel()->InitUI(BLACKDIAEXCHANGE_HELPINDEX);
        return TellRedDiaIsClosed(tab->RefreshTime);
    }

    // A player who comes back to the shop finds the same tab.
    SceneManager::ChangeParam(SceneType::Shop, std::make_shared<Param>(shopIndex));
    RefreshShopGoods(shopIndex);
}

void Controller_Shop::RefreshShopGoods(int32_t shopIndex)
{
    // The tabs share their lists, so a purchase that ends late must not fill the list of another.
    const CorvaneShop::ShopData* tab = FindTab(shopIndex);
    if (!tab || shopIndex != m_model->selectedShopIndex())
        return;
    if (tab->GoodsListType == shop_screen::GoodsListType::REDDIA_STORAGE)
        OpenRedDiaPanel();
    else
        m_view->SetGoodsList(tab->GoodsListType, m_model->MakeShopGoods(shopIndex));
}

void Controller_Shop::OnGoodsBuy(int32_t shopGoodsIndex)
{
    ShopManager::Instance()->BuyGoods(shopGoodsIndex, {this, [this](int32_t goods) { OnGoodsBought(goods); }});
}

void Controller_Shop::OnGoodsBought(int32_t shopGoodsIndex)
{
    const ShopGoodsProto* goods = TableData::ShopGoodsTable::Find(shopGoodsIndex);
    if (!goods)
        return;
    if (shop_screen::GivesDia(*goods))
        MarketingSDK::SendAppEvent(MarketingSDK::Event::dia_buying);
    RefreshShopGoods(goods->shopIndex);
}

// --- Red dia ---

void Controller_Shop::OpenRedDiaPanel()
{
    UIUnit_RedDiaBuy* panel = m_view->RedDiaPanel();
    panel->InitUI(BLACKDIAEXCHANGE_HELPINDEX);
    panel->SetActions({
        .setMin = {this, [this] { SetRedDiaCount(0); }},
        .subOne = {this, [this] { SetRedDiaCount(int64_t{m_model->selectRedDiaCount} - 1); }},
        .onAmountChanged = {this, [this](int32_t typed) { SetRedDiaCountAmount(typed); }},
        .addOne = {this, [this] { SetRedDiaCount(int64_t{m_model->selectRedDiaCount} + 1); }},
        .setMax = {this, [this] { SetRedDiaCount(INT32_MAX); }},
        .tryRefresh = {this, [this] { OnRedDiaBuyInfoRefresh(); }},
        .tryExchange = {this, [this] { OnRedDiaExchange(); }},
    });
    OnRedDiaBuyInfo();
}

void Controller_Shop::TellRedDiaIsClosed(DateTime opening)
{
    // A server without a storage names no opening to come.
    const TimeSpan left = DateTimeExts::GetRemainTime(opening);
    const std::string text = left > TimeSpan{}
                                 ? FormatTag("System.Corvane.CurrencyExchange.TimeNotice.Closed.02.Name") + " " +
                                       DateTimeExts::GetRemainTime(left)
                                 : FormatTag("System.Corvane.CurrencyExchange.TimeNotice.Closed.01.Name");
    const auto goBack = [this, closedTab = m_model->selectedShopIndex()] {
        if (m_model->selectedShopIndex() == closedTab)
            OnPrevShopTab();
    };
    UIManager::Instance->OpenSystemTimeNotice(text, 2, Then<>{this, goBack});
}

bool Controller_Shop::IsRedDiaOnSale() const
{
    return DateTimeExts::IsOpenTime(m_model->redDiaOpenTime) && !DateTimeExts::IsTimePassed(m_model->redDiaCloseTime);
}

void Controller_Shop::OnRedDiaBuyInfo()
{
    const auto receive = [this](const RedDiaBuyInfoResponse& reply) {
        m_model->redDiaPerCount = reply.buyRate;
        if (ShowRedDiaStorage(reply.redDiaStorage))
            SetRedDiaCount(0);
    };
    NetworkManager::WEB<ItemCalls>()->Send_RedDiaBuyInfo({this, receive}).OnRefused({this, [this](int32_t) {
                                                                                         causedError = true;
                                                                                     }});
}

void Controller_Shop::OnRedDiaBuyInfoRefresh()
{
    if (causedError)
        return;
    const auto receive = [this](const RedDiaBuyInfoRefreshResponse& reply) {
        if (ShowRedDiaStorage(reply.redDiaStorage) && m_model->selectRedDiaCount > m_model->redDiaStock)
            SetRedDiaCount(m_model->selectRedDiaCount);
    };
    NetworkManager::WEB<ItemCalls>()->Send_RedDiaBuyInfoRefresh({this, receive}).OnRefused({this, [this](int32_t) {
                                                                                                causedError = true;
                                                                                            }});
}

bool Controller_Shop::ShowRedDiaStorage(const std::optional<RedDiaStorage>& reported)
{
    causedError = false;
    const RedDiaStorage storage = reported.value_or(RedDiaStorage{});
    Model_Shop& model = *m_model;
    model.redDiaStock = std::clamp<int64_t>(storage.amount, 0, INT32_MAX);
    model.reDiaAbleRatio = storage.accAmount != 0 ? core::Decimal(storage.amount) / storage.accAmount * 100 : 0;
    model.redDiaOpenTime = DateTimeExts::ToDateTime(storage.sellTime);
    model.redDiaCloseTime = DateTimeExts::ToDateTime(storage.endTime);
    const bool hasBegun = DateTimeExts::IsOpenTime(model.redDiaOpenTime);
    model.redDiaNextOpenTime = model.redDiaOpenTime + TimeSpan::OfDays(hasBegun ? 7 : 0);
    if (!IsRedDiaOnSale()) {
        TellRedDiaIsClosed(model.redDiaNextOpenTime);
        return false;
    }
    m_view->RedDiaPanel()->RefreshUI(model.reDiaAbleRatio, model.redDiaPerCount, model.redDiaCloseTime,
                                     model.redDiaNextOpenTime);
    return true;
}

void Controller_Shop::SetRedDiaCount(int64_t count)
{
    m_model->SetSelectRedDiaCount(static_cast<int32_t>(std::clamp<int64_t>(count, 0, m_model->redDiaStock)));
    m_view->RedDiaPanel()->RefreshSelectCount(m_model->selectRedDiaCount, m_model->selectDiaCount);
}

void Controller_Shop::OnRedDiaExchange()
{
    if (m_model->reDiaAbleRatio <= 0)
        return Notice("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeMystciCube.04.Name");
    if (!IsRedDiaOnSale())
        return Notice("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeRedDia.02.Name");
    const RedDiaOrder order{m_model->selectRedDiaCount, m_model->selectDiaCount};
    if (order.count < 1 || m_redDiaPurchase.IsPending())
        return;
    if (order.cost > CurrencyManager::Instance()->AllDia)
        return NeedCurrencyController::OpenNeedCurrencyPopup(
            CurrencyType::DIA, FormatTag("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeRedDia.03.Name"));

    UIPopup_TokenExchangeConfirm::Open({
        .title = FormatTag("System.Corvane.CurrencyExchange.PopUp.Buy.Title.Name"),
        .message = FormatTag("System.Corvane.CurrencyExchange.PopUp.Buy.Desc.Name"),
        .okText = FormatTag("System.Corvane.CurrencyExchange.Button.Buy.Name"),
        .cancelText = FormatTag("System.Corvane.CurrencyExchange.Button.Cancel.Name"),
        .amounts = shop_screen::DiaForRedDia(order.cost, order.count),
        .ok = {this, [this, order] { SendRedDiaBuy(order); }},
    });
}

void Controller_Shop::SendRedDiaBuy(RedDiaOrder order)
{
    if (m_redDiaPurchase.IsPending())
        return;
    if (m_model->reDiaAbleRatio <= 0)
        return Notice("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeRedDia.01.Name");
    if (!IsRedDiaOnSale())
        return Notice("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeRedDia.02.Name");
    const auto receive = [this, order](const auto&) { RecvRedDiaBuy(order); };
    m_redDiaPurchase = NetworkManager::WEB<ItemCalls>()->Send_RedDiaBuyExecute(order.count, {this, receive});
    m_redDiaPurchase.OnRefused({this, [this](int32_t) { causedError = true; }});
}

void Controller_Shop::RecvRedDiaBuy(RedDiaOrder order)
{
    causedError = false;
    OnRedDiaBuyInfoRefresh();

    // The chosen count drops to what the remaining dia can pay for.
    SetRedDiaCount(m_model->selectRedDiaCount);
    UIPopup_TokenExchangeConfirm::CloseIfOpen();
    UIPopup_RedDiaStorageResult::Open(FormatTag("System.Corvane.CurrencyExchange.Result.Title.Type02.Name"),
                                      shop_screen::DiaForRedDia(order.cost, order.count));
}
