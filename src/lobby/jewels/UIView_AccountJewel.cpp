#include "lobby/jewels/UIView_AccountJewel.h"

#include "core/ids/goods.h"
#include "core/text/StringEnum.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/AccountJewelStatData.h"
#include "data/tables/fighters/AccountJewelRateTable.h"
#include "data/tables/fighters/AccountJewelStatGroupProto.h"

#include <algorithm>
#include <cmath>

REGISTER(UIPage_AccountMainJewel);
REGISTER(UIPage_AccountSubJewel);
REGISTER(UIView_AccountJewel, "V_AccountJewel_canvas");

// Goes through the table's whole ten-thousandths, because 0.53f times 100 would be cut to 52.
static int32_t JewelSuccessPercent(int32_t level)
{
    return static_cast<int32_t>(std::lround(TableData::AccountJewelRateTable::GetEnchantRate(level) * 10000) / 100);
}

void UIPage_AccountSubJewel::SetData(const GameData::AccountJewelStatData& jewel, bool isMax, int32_t option)
{
    m_jewelLevel = jewel.Level;
    m_unitJewel->SetData(jewel.Type, jewel.Level);
    m_txtCurrentLevel->text = AccountJewelLevelText(jewel.Level);
    m_txtCurrentDesc->text = jewel.Desc;
    SetNextLevel(jewel, isMax);
    m_txtSuccessRate->text = FormatTag("System.AccountJewel_DefaultInfo03.Name", JewelSuccessPercent(jewel.Level));

    m_objMaxLevelPanel->SetActive(isMax);
    m_objEnchantPanel->SetActive(!isMax);
    for (int32_t i = 0; i < std::ssize(m_unitMaterials); ++i)
        m_unitMaterials[i]->SetData(AccountJewelMaterial::Of(jewel.Level, i));
    SelectMaterial(option);
}

void UIPage_AccountSubJewel::SetNextLevel(const GameData::AccountJewelStatData& jewel, bool isMax)
{
    if (isMax) {
        m_txtNextLevel->text = FormatTag("System.AccountJewel_EnchanceFail00.Name");
        m_txtNextDesc->text = FormatTag("System.AccountJewel_EnchanceFail01.Name");
        return;
    }
    m_txtNextLevel->text = AccountJewelLevelText(jewel.Level + 1);
    m_txtNextDesc->text = FormatTag("AccountJewelTable.MainStat_Default.Name",
                                    StringEnum::GetStringValue(jewel.Type, true), jewel.NextStatRateDisplay);
}

void UIPage_AccountSubJewel::SelectMaterial(int32_t option)
{
    m_unitEnchant->SetData(AccountJewelMaterial::Of(m_jewelLevel, option));
    for (int32_t i = 0; i < std::ssize(m_unitMaterials); ++i)
        m_unitMaterials[i]->SetSelect(i == option);
}

void UIPage_AccountSubJewel::SetCallbacks(Then<> enchant, const Then<int32_t>& selectMaterial)
{
    m_unitEnchant->tapped = std::move(enchant);
    for (int32_t i = 0; i < std::ssize(m_unitMaterials); ++i)
        m_unitMaterials[i]->tapped = {this, [selectMaterial, i] { selectMaterial(i); }};
}

void UIView_AccountJewel::Initialize()
{
    UIBase::Initialize();
    m_objJewels->SetActive(false);
    m_pageMainJewel->SetActive(false);
    m_pageSubJewel->SetActive(false);
}

void UIView_AccountJewel::SetCallbacks(const Callbacks& callbacks)
{
    m_pageMainJewel->m_unitMainEnchant->tapped = callbacks.mainEnchant;
    m_pageSubJewel->SetCallbacks(callbacks.subEnchant, callbacks.selectMaterial);
    m_unitMainJewel->chosen = callbacks.selectJewel;
    for (UIUnit_AccountJewel* unit : m_unitSubJewels)
        unit->chosen = callbacks.selectJewel;
}

void UIView_AccountJewel::SetData(const AccountJewelManager::SubJewelList& subJewels, int32_t mainLevel)
{
    m_objJewels->SetActive(true);
    m_unitMainJewel->SetData(AccountJewelStatType::Main, mainLevel);
    const auto& bonuses = m_pageMainJewel->m_unitBonuses;
    for (size_t i = 0; i < std::min({subJewels.size(), m_unitSubJewels.size(), bonuses.size()}); ++i) {
        const GameData::AccountJewelStatData& jewel = *subJewels[i];
        m_unitSubJewels[i]->SetData(jewel.Type, jewel.Level, StringEnum::GetStringValue(jewel.Type, true));
        bonuses[i]->SetData(jewel.Type, jewel.Level, jewel.Desc);
    }
}

void UIView_AccountJewel::UpdateSelectJewel(AccountJewelStatType type)
{
    m_unitMainJewel->SetSelect(type);
    for (UIUnit_AccountJewel* unit : m_unitSubJewels)
        unit->SetSelect(type);
}

void UIView_AccountJewel::SetMainJewelInfo(bool isMax, int32_t unlockMasteryLevel, int32_t countAtMainLevel)
{
    m_pageMainJewel->SetActive(true);
    m_pageSubJewel->SetActive(false);
    m_pageMainJewel->m_unitMainEnchant->SetData(isMax, unlockMasteryLevel, countAtMainLevel);
}

void UIView_AccountJewel::SetSubJewelInfo(const GameData::AccountJewelStatData& jewel, bool isMax, int32_t option)
{
    m_pageMainJewel->SetActive(false);
    m_pageSubJewel->SetActive(true);
    m_pageSubJewel->SetData(jewel, isMax, option);
}
