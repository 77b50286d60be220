#include "lobby/jewels/Controller_AccountJewel.h"

#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "data/model/equipment/AccountJewelStatData.h"
#include "lobby/jewels/UIPopup_AccountJewelEnchant.h"
#include "lobby/jewels/UIView_AccountJewel.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

void Controller_AccountJewel::OpenUI()
{
    m_view = OpenView<UIView_AccountJewel>();
    if (!m_view)
        return;
    m_view->SetCallbacks({
        .mainEnchant = {this, [this] { OnMainJewelEnchant(); }},
        .selectJewel = {this, [this](AccountJewelStatType type) { OnSelectAccountJewel(type); }},
        .subEnchant = {this, [this] { OnSubJewelEnchant(); }},
        .selectMaterial = {this, [this](int32_t option) { OnSelectMaterial(option); }},
    });
    UIManager::Instance->SetTopMenuCurrencyInfo();
    NetworkManager::WEB<AccountCalls>()->SendAccountJewelInfo({this, [this] { SetData(); }});
}

void Controller_AccountJewel::SetData()
{
    m_model.SetAccountJewelData();
    m_view->SetData(m_model.SubJewels, m_model.MainJewelLevel);
    UpdateJewelInfo();
}

void Controller_AccountJewel::UpdateJewelInfo()
{
    if (const GameData::AccountJewelStatData* jewel = m_model.GetSelectAccountSubJewel())
        m_view->SetSubJewelInfo(*jewel, jewel->Level >= m_model.MainJewelLevel, m_model.MaterialSlotIndex);
    else
        m_view->SetMainJewelInfo(m_model.IsMainJewelMaxLevel, m_model.UnLockMasteryLevel,
                                 m_model.GetSubJewelMaxLevelCount());
    m_view->UpdateSelectJewel(m_model.SelectType);
}

void Controller_AccountJewel::OnSelectAccountJewel(AccountJewelStatType type)
{
    m_model.SelectType = type;
    UpdateJewelInfo();
}

void Controller_AccountJewel::OnSelectMaterial(int32_t option)
{
    m_model.SetMaterialSlotIndex(option);
    m_view->SelectMaterialSlot(option);
}

void Controller_AccountJewel::OnMainJewelEnchant()
{
    UIPopup_AccountJewelEnchant::Open({.type = AccountJewelStatType::Main,
                                       .level = m_model.MainJewelLevel,
                                       .nextLevel = m_model.GetMainJewelNextLevel(),
                                       .enchanted = {this, [this] { SetData(); }}});
}

void Controller_AccountJewel::OnSubJewelEnchant()
{
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    const GameData::AccountJewelStatData* jewel = m_model.GetSelectAccountSubJewel();
    const auto material = jewel ? AccountJewelMaterial::Of(jewel->Level, m_model.MaterialSlotIndex) : std::nullopt;
    if (!material)
        return;

    // Whether any other kind of price can be paid is for the server to say.
    const bool isCountable =
        material->type == AccountJewelEnchantCostType::Item || material->type == AccountJewelEnchantCostType::Currency;
    if (isCountable && material->IsShort())
        return;
    UIPopup_AccountJewelEnchant::Open({.type = jewel->Type,
                                       .level = jewel->Level,
                                       .nextLevel = jewel->Level + 1,
                                       .moneyType = m_model.MaterialSlotIndex + 1,
                                       .enchanted = {this, [this] { SetData(); }}});
}
