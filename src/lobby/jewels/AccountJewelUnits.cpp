#include "lobby/jewels/AccountJewelUnits.h"

#include "app/widgets/RemotePicture.h"
#include "core/ids/account.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/ItemTable.h"
#include "engine/math/Palette.h"

REGISTER(UIUnit_AccountJewel);
REGISTER(UIUnit_AccountJewelMaterial);
REGISTER(UIUnit_AccountMainJewelEnchant);

std::string AccountJewelLevelText(int32_t level)
{
    return FormatTag("System.Corvane.Controller.Common.Value.01.Name", level);
}

void UIUnit_AccountJewel::SetData(AccountJewelStatType type, int32_t level, std::string description)
{
    m_type = type;
    if (m_iconChanger)
        m_iconChanger->Change(m_imgIcon, static_cast<int32_t>(type));
    m_txtLevel->text = AccountJewelLevelText(level);
    m_txtDesc->text = std::move(description);
}

void UIUnit_AccountJewelMaterial::SetData(const std::optional<AccountJewelMaterial>& material)
{
    const bool isShort = !material || material->IsShort();
    m_objCover->SetActive(isShort);
    m_txtCost->text = material ? StringDefine::IntToDispalyString(material->count) : "";
    m_txtCost->color = isShort ? palette::Red : Color{1, 1, 1, 1};

    const auto type = material ? material->type : AccountJewelEnchantCostType::None;
    const auto* currency =
        type == AccountJewelEnchantCostType::Currency ? TableData::CurrencyTable::Find(material->index) : nullptr;
    m_imgIcon->object->SetActive(currency != nullptr);
    if (currency)
        CanvasExts::SafeSetSprite(m_imgIcon, StringDefine::CanvasAtlas_Common, currency->currencyIconSmall);

    const auto* item =
        type == AccountJewelEnchantCostType::Item ? TableData::ItemTable::Find(material->index) : nullptr;
    RemotePicture(m_rawIcon, item ? item->szThumbNailPath() : "");
}

void UIUnit_AccountMainJewelEnchant::SetData(bool isMax, int32_t unlockMasteryLevel, int32_t countAtMainLevel)
{
    const AccountJewelManager& jewels = *AccountJewelManager::Instance();
    const bool isUnlocked = countAtMainLevel >= jewels.GetSubJewelCount() && jewels.MasteryLevel >= unlockMasteryLevel;
    m_canEnchant = isUnlocked && !isMax;
    m_txtMasteryLevel->text =
        FormatTag("System.AccountJewel_DefaultInfo01.Name", jewels.MasteryLevel, unlockMasteryLevel);
    m_txtMainLevel->text = FormatTag("System.AccountJewel_Info03.Name", jewels.AccountMainJewelLevel);
    m_txtSubJewelCount->text = FormatTag("System.AccountJewel_DefaultInfo02.Name", countAtMainLevel);
    m_objCover->SetActive(!m_canEnchant);
    m_objMaxLevel->SetActive(isMax);
}

void UIUnit_AccountMainJewelEnchant::OnClickEnchant()
{
    if (m_canEnchant)
        tapped();
}
