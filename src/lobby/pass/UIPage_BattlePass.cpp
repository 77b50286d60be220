#include "lobby/pass/UIPage_BattlePass.h"

#include "app/popups/Notice.h"
#include "core/ids/lobby.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/messages/PassMessages.h"
#include "data/model/events/BattlePassData.h"
#include "data/tables/events/PassBenefitTable.h"
#include "data/tables/events/PassRewardGroupTable.h"
#include "economy/shop/ShopManager.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/events/EventWidgets.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/pass/UIPopup_BattlePassMission.h"
#include "lobby/pass/UIUnit_EventReward.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

REGISTER(UIPage_BattlePass);

UIPage_BattlePass::UIPage_BattlePass()
    : RewardTrackPage({.hasEnded = "System.BattlePass_Upgrade_Notice_AlreadyEnd.Name",
                       .rewardTitle = "System.BattlePass_RewardIMain.Name",
                       .rewardText = "System.BattlePass_RewardInfo.Name",
                       .rewardSound = StringDefine::GetBattlePassRewardSoundPath})
{}

bool UIPage_BattlePass::HasEnded() const
{
    return DateTimeExts::IsTimePassed(m_passData->CloseTime);
}

void UIPage_BattlePass::UpdateNewMark()
{
    NewMarkManager::Instance()->Register(NewMarkUIType::BattlePass,
                                         EventPageManager::Instance()->IsBattlePassNewMark());
}

void UIPage_BattlePass::SetData(int32_t passIndex)
{
    m_passData = EventPageManager::Instance()->GetBattlePassData(passIndex);
    m_objPassData->SetActive(false);
    EventWidgets::LoadBackground(m_rawBg, m_passData ? m_passData->PassBg() : "");
    m_txtPassName->text = m_passData ? m_passData->PassName() : "";
    m_txtPassSubName->text = m_passData ? m_passData->PassSubName() : "";
    ShowBenefits();
    if (!m_passData)
        return;
    m_rawBg->uv = {0, m_passData->PassBgPosition() ? 0.5f : 0, 1, 0.5f};

    // The purchase popups read how often the goods of passes have been bought.
    constexpr int32_t PassShop = 0;
    const auto counted = [this, pass = m_passData](int32_t) {
        if (pass == m_passData)
            SetPassData();
    };
    ShopManager::Instance()->RequestShopGoodsQtyList(PassShop, {this, counted});
}

void UIPage_BattlePass::ShowBenefits()
{
    std::vector<const PassBenefitProto*> benefits;
    if (m_passData)
        benefits = TableData::PassBenefitTable::GetPassBenefitList(m_passData->BenefitGroup());
    m_objBenefitGroup->SetActive(!benefits.empty());
    for (size_t i = 0; i < m_txtBenefitDesc.size(); ++i) {
        m_txtBenefitDesc[i]->object->SetActive(i < benefits.size());
        if (i < benefits.size())
            m_txtBenefitDesc[i]->text = benefits[i]->BenefitName();
    }
}

void UIPage_BattlePass::SetPassData()
{
    const BattlePassData& pass = *m_passData;
    m_objPassData->SetActive(true);
    SetRewardList();
    m_scrollView->JumpTo(static_cast<float>(pass.PassLevel - 1));
    UpdateNewMark();
}

void UIPage_BattlePass::SetRewardList()
{
    const BattlePassData& pass = *m_passData;
    m_txtWeeklyPoint->text =
        FormatTag("System.BattlePass_WeeklyLimiteExpValue.Name", pass.WeeklyPoint, pass.WeeklyMaxPoint());
    m_objUpgradeCover->SetActive(pass.IsUpgrade);
    m_objBuyPoint->SetActive(pass.IsUpgrade && pass.ShopPointBuyIndex() != 0);
    m_objBuyPointCover->SetActive(pass.IsAllComplete());
    m_passData->SetRewardCallback(Then<int32_t>{this, [this](int32_t rewardIndex) { OnGetReward(rewardIndex); }});
    m_scrollView->SetContents<UIUnit_EventReward>(m_passData->GetRewardList());
}

// --- Rewards ---

WebCall UIPage_BattlePass::SendClaim(int32_t rewardIndex)
{
    const auto received = [this, pass = m_passData, rewardIndex](const PassRewardResponse& reply) {
        if (reply.passInfo && IsAbout(reply.passInfo->passMainIndex, pass->PassIndex()))
            pass->SetPassInfo(*reply.passInfo);
        const PassRewardGroupProto* row = TableData::PassRewardGroupTable::Find(rewardIndex);
        ShowClaimed(pass == m_passData, AccountCalls::ParsePassReward(reply),
                    row ? std::optional(row->rewardLv) : std::nullopt);
    };
    return NetworkManager::WEB<AccountCalls>()->SendPassReward(m_passData->PassIndex(), rewardIndex, {this, received});
}

// --- Purchases and missions ---

void UIPage_BattlePass::OnClickUpgradePass()
{
    if (!m_passData || m_passData->IsUpgrade)
        return;
    if (HasEnded())
        return RefreshPage();
    ShopManager::Instance()->OpenPopupPassUpgrade({this, [this] { CompletePassUpgrade(); }},
                                                  {this, [this] { RefreshPage(); }}, *m_passData);
}

void UIPage_BattlePass::OnClickBuyPoint()
{
    if (!m_passData || !m_passData->IsUpgrade || m_passData->IsAllComplete())
        return;
    if (HasEnded())
        return RefreshPage();
    ShopManager::Instance()->OpenPopupPassPoint({this, [this] { CompletePassPoint(); }},
                                                {this, [this] { RefreshPage(); }}, *m_passData);
}

void UIPage_BattlePass::OnClickMissionBoard()
{
    if (m_passData)
        UIPopup_BattlePassMission::Open(m_passData->MissionGroup());
}

void UIPage_BattlePass::CompletePassUpgrade()
{
    if (!m_passData)
        return;
    m_passData->CheckPassUpgrade();
    m_passData->SetEventRewardData();
    SetPassData();
    Notice("System.BattlePass_Upgrade_Complete.Name");
}

void UIPage_BattlePass::CompletePassPoint()
{
    if (!m_passData)
        return;
    m_passData->SetPassLevelData();
    m_passData->SetEventRewardData();
    SetPassData();
    Notice("System.BattlePass_Exp_Complete.Name");
}
