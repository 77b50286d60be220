#include "economy/jewels/JewelUpgrade.h"

#include "app/widgets/UITextureLoader.h"
#include "core/ids/goods.h"
#include "core/text/StringFormatter.h"
#include "data/tables/items/JewelLevelTable.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_ControllerJewelUpgrade);
REGISTER(UIPopup_ControllerJewelUpgradeResult, "P_ControllerJewelUpgradeResult_canvas");

void UIUnit_ControllerJewelUpgrade::SetData(JewelType type, int32_t level)
{
    SetEmpty();
    const auto* material = level != 0 ? TableData::JewelLevelTable::GetJewelLevelTable(type, level) : nullptr;
    if (!material)
        return;
    SetMaterialIcon(material->jewelThumbnail);
    const auto* result = TableData::JewelLevelTable::GetJewelLevelTable(type, level + 1);
    if (!result)
        return;
    UITextureLoader::StartLoad(m_rawResultIcon, result->jewelThumbnail);
    SetCost(result->lvUpCurrencyIndex, result->lvUpCurrencyValue);
    SetRate(result->lvUpSuccessRate);
}

void UIUnit_ControllerJewelUpgrade::SetEmpty()
{
    UITextureLoader::StartLoad(m_rawResultIcon, "");
    SetMaterialIcon("");
    SetCost(static_cast<int32_t>(CurrencyType::FM), 0);
    m_objBtnCover->SetActive(true);
    SetRate(0);
}

void UIUnit_ControllerJewelUpgrade::SetMaterialIcon(std::string_view path)
{
    for (const auto& image : m_rawMaterialIcon)
        UITextureLoader::StartLoad(image, path);
}

void UIUnit_ControllerJewelUpgrade::SetCost(int32_t currency, int32_t amount)
{
    m_objBtnCover->SetActive(!Equipment::CanPay(currency, amount));
    Equipment::ShowPrice(*m_unitCurrency, currency, amount);
}

void UIUnit_ControllerJewelUpgrade::SetRate(int32_t tenThousandths)
{
    m_txtUpgradeRate->text =
        FormatTag("System.Corvane.Controller.Element.UpgradeSuccessRate.Name", tenThousandths / 100);
}

void UIPopup_ControllerJewelUpgradeResult::Open(Equipment::Jewel result, bool isSuccess, std::string materialPath)
{
    OpenPopup(&UIPopup_ControllerJewelUpgradeResult::SetData, std::move(result), isSuccess, std::move(materialPath));
}

void UIPopup_ControllerJewelUpgradeResult::Initialize()
{
    PopupBase::Initialize();
    m_objJewel->SetActive(false);
    m_objBottom->SetActive(false);
    m_objSuccessEffect->SetActive(false);
    m_objFailEffect->SetActive(false);
}

void UIPopup_ControllerJewelUpgradeResult::SetData(Equipment::Jewel result, bool isSuccess, std::string materialPath)
{
    for (const auto& image : m_rawMaterialIcons)
        UITextureLoader::StartLoad(image, materialPath);
    m_unitJewel->UpdateContent(result);
    m_txtResultMsg->text = FormatTag(isSuccess ? "System.Corvane.Controller.Result.JewelUpgrade.Desc.01.Name"
                                               : "System.Corvane.Controller.Result.JewelUpgrade.Desc.02.Name");
    StopRoutines();
    StartRoutine(SetResult(isSuccess));
}

Routine UIPopup_ControllerJewelUpgradeResult::SetResult(bool isSuccess)
{
    co_await Seconds(1);
    m_objSuccessEffect->SetActive(isSuccess);
    m_objFailEffect->SetActive(!isSuccess);
    m_objJewel->SetActive(isSuccess);
    m_objBottom->SetActive(true);
}
