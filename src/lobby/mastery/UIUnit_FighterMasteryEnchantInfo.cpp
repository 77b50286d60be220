#include "lobby/mastery/UIUnit_FighterMasteryEnchantInfo.h"

#include "app/messages/MessageDispatcher.h"
#include "core/ids/fighters.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/goods/Goods.h"
#include "data/model/goods/Item.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/math/Palette.h"
#include "engine/scene/Transform.h"
#include "lobby/mastery/BareRewardCell.h"
#include "modes/matching/MatchingController.h"

REGISTER(UIUnit_FighterMasteryEnchantButton);
REGISTER(UIUnit_FighterMasteryEnchantInfo);

static Color RedIf(bool isWarning)
{
    return isWarning ? palette::Red : Color{1, 1, 1, 1};
}

void UIUnit_FighterMasteryEnchantButton::SetData(Offer offer)
{
    m_offer = std::move(offer);
    const GameData::Goods* cost = m_offer.goodsData.get();
    const bool isShort = !cost || m_offer.ownCount < static_cast<float>(cost->Count);
    SetDisable(isShort || m_offer.isLocked);
    m_unitRewardNeed->SetActive(cost != nullptr);
    if (cost)
        ShowBareReward(*m_unitRewardNeed, *cost);
    m_txNeedCount->text = cost ? StringDefine::LongToDispalyString(cost->Count) : "---";
    m_txNeedCount->color = RedIf(isShort);
}

void UIUnit_FighterMasteryEnchantButton::SetDisable(bool isDisable)
{
    m_isDisable = isDisable;
    m_objDisable->SetActive(isDisable);
}

void UIUnit_FighterMasteryEnchantButton::OnClickEnchant()
{
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    if (m_isDisable)
        return;
    SetDisable(true);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FighterMasteryEnchant, m_offer.seq);
}

void UIUnit_FighterMasteryEnchantInfo::SetData(const FighterMasteryData& mastery, const FighterMasteryStatData& stat)
{
    m_unitStatSlot->SetData(stat);
    m_txTitle->text = FormatTag("System.Mastery_StatLevelEnchanceInfo02.Name", stat.StatName());
    m_txLevel->text = std::to_string(stat.Level);
    m_txNextLevel->text = stat.NextLevelString();
    m_txStatName->text = stat.StatName();
    m_txStat->text = stat.StatString();
    m_txNextStat->text = stat.NextStatString();
    m_txSuccessRate->text = stat.SuccessRateString();
    SetLinkSlots(stat);
    SetEnchantButtons(mastery, stat);
}

void UIUnit_FighterMasteryEnchantInfo::SetLinkSlots(const FighterMasteryStatData& stat)
{
    const auto& links = stat.LinkDataList;
    for (size_t i = 0; i < m_unitLinkSlot.size(); ++i) {
        const auto link = i < links.size() ? links[i].lock() : nullptr;
        m_unitLinkSlot[i]->SetActive(link != nullptr);
        if (!link)
            continue;
        m_unitLinkSlot[i]->SetData(*link);
        m_unitLinkSlot[i]->SetNeedEnchantNoti(stat.Level >= link->Level);
    }
    m_objSlotRoot->transform->SetLocalPosition({0, links.size() < 3 ? 212.0f : 180.0f, 0});
}

void UIUnit_FighterMasteryEnchantInfo::SetEnchantButtons(const FighterMasteryData& mastery,
                                                         const FighterMasteryStatData& stat)
{
    const std::vector<FighterMasteryEnchantData> costs = stat.EnchantdataList();
    const bool isLocked = stat.IsLockEnchant();
    m_unitEnchantButton->SetActive(!costs.empty());
    for (size_t i = 0; i < m_unitEnchantButtons.size(); ++i) {
        UIUnit_FighterMasteryEnchantButton& option = *m_unitEnchantButtons[i];
        option.SetActive(i < costs.size());
        if (i >= costs.size())
            continue;
        const Offer offer{costs[i].GoodsData, GetOwnCount(mastery, costs[i]), isLocked, costs[i].Seq};
        option.SetData(offer);
        option.SetSelect(m_seq);
        option.m_selectCallback = {this, [this](const Offer& chosen) { SelectEnchantMaterial(chosen); }};
        if (offer.seq == m_seq)
            m_unitEnchantButton->SetData(offer);
    }
    m_txEnchantNoti->text =
        FormatTag(isLocked ? "System.Mastery_StatLevelMaxInfo02.Name" : "System.Mastery_MaterialSelection.Name");
    m_txEnchantNoti->color = RedIf(isLocked);
}

void UIUnit_FighterMasteryEnchantInfo::SelectEnchantMaterial(const Offer& offer)
{
    m_unitEnchantButton->SetData(offer);
    m_seq = offer.seq;
    for (UIUnit_FighterMasteryEnchantButton* option : m_unitEnchantButtons)
        option->SetSelect(m_seq);
}

float UIUnit_FighterMasteryEnchantInfo::GetOwnCount(const FighterMasteryData& mastery,
                                                    const FighterMasteryEnchantData& cost)
{
    if (cost.CostType == MasteryEnchantCostType::Currency)
        return CurrencyManager::Instance()->Get(cost.CurrencyType);
    const auto points = cost.CostType == MasteryEnchantCostType::MasteryPoint ? mastery.MasteryPoint() : nullptr;
    return points ? static_cast<float>(points->ItemCount()) : 0;
}
