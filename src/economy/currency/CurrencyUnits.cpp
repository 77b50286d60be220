#include "economy/currency/CurrencyUnits.h"

#include "core/ids/goods.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/goods/Goods.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/ItemTable.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

REGISTER(UIUnit_Currency_canvas);
REGISTER(UIUnit_CurrencyByType);
REGISTER(UIUnit_CurrencyListener);
REGISTER(UIUnit_CurrencyItem);

void UIUnit_Currency_canvas::SetAmount(std::string amount)
{
    if (m_txtAmount)
        m_txtAmount->text = std::move(amount);
}

void UIUnit_Currency_canvas::SetName(std::string name)
{
    if (m_txtName)
        m_txtName->text = std::move(name);
}

void UIUnit_Currency_canvas::SetIcon(std::string spriteName)
{
    m_icon->object->SetActive(false);
    CanvasExts::SafeSetSprite(m_icon, StringDefine::CanvasAtlas_Common, std::move(spriteName));
}

void UIUnit_Currency_canvas::SetIcon(int32_t currencyCode)
{
    if (const CurrencyProto* currency = TableData::CurrencyTable::Find(currencyCode))
        SetIcon(currency->currencyIconSmall);
    else
        m_icon->object->SetActive(false);
}

void CurrencyUnitController::SetCurrencyUnit(UIUnit_Currency_canvas* unit, int32_t code)
{
    const CurrencyProto* currency = TableData::CurrencyTable::Find(code);
    if (!unit || !currency)
        return;
    unit->SetIcon(currency->currencyIconSmall);
    unit->SetName(currency->Name());
    unit->SetAmount("");
}

// --- UIUnit_CurrencyByType ---

void UIUnit_CurrencyByType::OnCreated()
{
    UIBase::OnCreated();
    SetCurrency();
}

void UIUnit_CurrencyByType::SetCurrency()
{
    const CurrencyProto* currency = TableData::CurrencyTable::Find(m_type);
    if (!currency)
        return;
    m_currencyUnit->SetIcon(currency->currencyIconSmall);
    m_currencyUnit->SetName(currency->Name());
}

void UIUnit_CurrencyByType::SetAmount(std::string amount)
{
    m_currencyUnit->SetAmount(std::move(amount));
}

void UIUnit_CurrencyByType::SetCheckBox(CurrencyType chosen)
{
    if (m_objCheckBox)
        m_objCheckBox->SetActive(chosen == m_type);
}

void UIUnit_CurrencyByType::OnClickChangeType()
{
    if (onChangeType)
        onChangeType(m_type);
}

// --- UIUnit_CurrencyListener ---

// The currency manager drops a listener that has been destroyed.
void UIUnit_CurrencyListener::OnCreated()
{
    UIBase::OnCreated();
    CurrencyManager& money = *CurrencyManager::Instance();
    switch (m_unitCurrency->Type()) {
    case CurrencyType::FM: return money.RegistFMListener({this, &UIUnit_CurrencyListener::OnChangeWhole});
    case CurrencyType::ZRT: return money.RegistZRTListener({this, &UIUnit_CurrencyListener::OnChangeZRT});
    case CurrencyType::DIA: return money.RegistDiaListener({this, &UIUnit_CurrencyListener::OnChangeDecimal});
    case CurrencyType::BLACK_DIA:
        return money.RegistBlackDiaListener({this, &UIUnit_CurrencyListener::OnChangeDecimal});
    case CurrencyType::RED_DIA: return money.RegistRedDiaListener({this, &UIUnit_CurrencyListener::OnChangeWhole});
    default: return;
    }
}

void UIUnit_CurrencyListener::OnChangeWhole(int64_t balance)
{
    m_unitCurrency->SetAmount(StringDefine::LongToDispalyString(balance));
}

void UIUnit_CurrencyListener::OnChangeDecimal(core::Decimal balance)
{
    m_unitCurrency->SetAmount(QuilvexController::ZRTToString(balance));
}

void UIUnit_CurrencyListener::OnChangeZRT(const CurrencyManager::ZRT&)
{
    OnChangeDecimal(CurrencyManager::Instance()->OwnZRT());
}

// --- UIUnit_CurrencyItem ---

void UIUnit_CurrencyItem::SetData(int32_t itemIndex)
{
    m_unitCommonReward->SetData(&m_item.emplace(GoodsType::Item, itemIndex, 0));
    m_unitCommonReward->ShowBG(false);
    m_unitCommonReward->ShowCount(false);
    m_unitCommonReward->SetActiveDetailButton(false);
    m_unitCommonReward->EnableButton(false);
    SetCount(itemIndex);
}

void UIUnit_CurrencyItem::SetMasteryData(int32_t fighterIndex)
{
    SetData(TableData::ItemTable::GetMasteryItemIndex(fighterIndex));
}

void UIUnit_CurrencyItem::SetCount(int32_t itemIndex)
{
    m_txtAmount->text = StringDefine::IntToDispalyString(MyInfo::ItemInventory()->GetItemCount(itemIndex));
}

// --- Nothing calls these yet ---

std::string UIUnit_Currency_canvas::GetAmount() const
{
    return m_txtAmount ? m_txtAmount->text : std::string();
}
