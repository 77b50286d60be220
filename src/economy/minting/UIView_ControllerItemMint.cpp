#include "economy/minting/UIView_ControllerItemMint.h"

#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "app/widgets/ColorChanger.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"
#include "core/ids/goods.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/items/MintingCostTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/minting/UIPopup_ControllerItemMintMaterial.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Tween.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIUnit_ControllerItemMintSlot);
REGISTER(UIView_ControllerItemMint, "V_ControllerItemMint_canvas");

// Returns null for a pair that the table has no price for.
static const MintingCostProto* MintPrice(const GameData::ControllerItemData& target,
                                         const GameData::ControllerItemData& material)
{
    return TableData::MintingCostTable::GetMintingCost(target.Grade(), material.Grade(), target.Mint(),
                                                       material.Mint());
}

void UIUnit_ControllerItemMintSlot::SetData(const Equipment::Item& item)
{
    m_objAddBtn->SetActive(!item);
    m_rawController->object->SetActive(item != nullptr);
    m_objEquipIcon->SetActive(item && item->IsEquip());
    if (!item)
        return m_changerIconBgColor->Empty();
    Equipment::ShowPicture(m_rawController, *item);
    Equipment::ShowPreset(*m_changerIconBgColor, static_cast<int32_t>(item->Grade()));
}

void UIView_ControllerItemMint::Open(Then<> minted, Equipment::Item target)
{
    UIManager::OpenUIAsync(eUIType::V_ControllerItemMint_canvas, [=](UIBase* element) {
        if (auto* view = dynamic_cast<UIView_ControllerItemMint*>(element))
            view->SetData(minted, target);
    });
}

void UIView_ControllerItemMint::SetData(Then<> minted, Equipment::Item target)
{
    onConfirm = std::move(minted);
    m_targetItemData = std::move(target);
    m_materialItemData = nullptr;
    m_twnBoxOpen->ToStart();
    SetResultInfo(false);
    m_unitTargetItem->SetData(m_targetItemData);
    m_unitMaterialtItem->SetData(nullptr);
    SetMintCurrency(static_cast<int32_t>(CurrencyType::FM), static_cast<int32_t>(CurrencyType::BLACK_DIA), 0, 0);
    OnTop({});
}

void UIView_ControllerItemMint::OnTop(const std::any&)
{
    UIManager::Instance->SetTopmenuContentsName(FormatTag("System.TopMenuText.CorvaneControllerMint.Name"));
}

void UIView_ControllerItemMint::Close()
{
    UIManager::Instance->BringToTop(eUIType::V_ControllerItemMint_canvas);
    UIManager::Instance->CloseUI(eUIType::V_ControllerItemMint_canvas);
}

bool UIView_ControllerItemMint::EscapeEvent()
{
    Close();
    return true;
}

void UIView_ControllerItemMint::OnOpenMaterialPopup()
{
    if (m_isResult)
        return;
    UIPopup_ControllerItemMintMaterial::Open({
        .targetID = m_targetItemData->AssetID(),
        .selectID = m_materialItemData ? m_materialItemData->AssetID() : 0,
        .chosen = {this, [this](int64_t assetId) { OnConfirmSelectMaterial(assetId); }},
    });
}

void UIView_ControllerItemMint::OnConfirmSelectMaterial(int64_t assetId)
{
    m_materialItemData = ControllerItemManager::Instance()->GetControllerItemData(assetId);
    m_unitMaterialtItem->SetData(m_materialItemData);
    if (const auto* price = m_materialItemData ? MintPrice(*m_targetItemData, *m_materialItemData) : nullptr)
        SetMintCurrency(price->priceType1, price->priceType2, price->priceType1Value, price->priceType2Value);
}

void UIView_ControllerItemMint::SetMintCurrency(int32_t currency1, int32_t currency2, float amount1, float amount2)
{
    m_objBtnCover->SetActive(!m_materialItemData || !Equipment::CanPay(currency1, amount1) ||
                             !Equipment::CanPay(currency2, amount2));

    // There is no price before both controllers are chosen.
    m_unitCurrency1->SetActive(amount1 != 0);
    m_unitCurrency2->SetActive(amount2 != 0);
    Equipment::ShowDecimalPrice(*m_unitCurrency1, currency1, amount1);
    Equipment::ShowDecimalPrice(*m_unitCurrency2, currency2, amount2);
}

void UIView_ControllerItemMint::OnConfirmMint()
{
    if (m_isResult)
        return;
    if (!m_materialItemData)
        return Notice("System.Corvane.Controller.TimeNotice.Mint.05.Name");
    constexpr std::string_view TooPoor = "System.Corvane.Controller.TimeNotice.Mint.06.Name";
    const auto* price = MintPrice(*m_targetItemData, *m_materialItemData);
    if (price && !(Equipment::CheckPrice(price->priceType1, price->priceType1Value, TooPoor) &&
                   Equipment::CheckPrice(price->priceType2, price->priceType2Value, TooPoor)))
        return;
    const auto minted = [this](const std::vector<Equipment::Box>& boxes) {
        onConfirm();
        SetResultData(boxes);
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemMinting(
        m_targetItemData->AssetID(), m_materialItemData->AssetID(), ThenIfHere{this, minted});
}

void UIView_ControllerItemMint::SetResultData(const std::vector<Equipment::Box>& boxes)
{
    const bool isTwin = boxes.size() > 1;
    SetResultInfo(true);
    m_unitResultBox1->UpdateContent(boxes.empty() ? nullptr : boxes[0]);
    m_unitResultBox2->UpdateContent(isTwin ? boxes[1] : nullptr);
    PlayCutscene(isTwin);
}

void UIView_ControllerItemMint::SetResultInfo(bool isResult)
{
    m_isResult = isResult;
    m_objMintInfo->SetActive(!isResult);
    m_objResultInfo->SetActive(isResult);
    m_unitResultBox1->object->SetActive(false);
    m_unitResultBox2->object->SetActive(false);
}

void UIView_ControllerItemMint::PlayCutscene(bool isTwin)
{
    if (!m_cutscene) {
        m_unitResultBox1->object->SetActive(true);
        m_unitResultBox2->object->SetActive(isTwin);
        m_twnBoxOpen->Play();
        return;
    }
    m_cutscene->ClearLayer();
    m_cutscene->AddLayers({isTwin ? "twin" : "default"});
    m_cutscene->Stop();
    m_cutscene->Play();
}
