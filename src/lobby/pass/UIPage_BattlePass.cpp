#include "lobby/pass/UIPage_BattlePass.h"

#include "app/popups/Notice.h"
#include "app/sound/SoundManager.h"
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
#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

REGISTER(UIPage_BattlePass);

static void UpdateBattlePassNewMark()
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
    m_txtWeeklyPoint->text =
        FormatTag("System.BattlePass_WeeklyLimiteExpValue.Name", pass.WeeklyPoint, pass.WeeklyMaxPoint());
    m_objUpgradeCover->SetActive(pass.IsUpgrade);
    m_objBuyPoint->SetActive(pass.IsUpgrade && pass.ShopPointBuyIndex() != 0);
    m_objBuyPointCover->SetActive(pass.IsAllComplete());
    SetRewardList();
    m_scrollView->JumpTo(static_cast<float>(pass.PassLevel - 1));
    UpdateBattlePassNewMark();
}

void UIPage_BattlePass::SetRewardList()
{
    m_passData->SetRewardCallback(Then<int32_t>{this, [this](int32_t rewardIndex) { OnGetReward(rewardIndex); }});
    m_scrollView->SetContents<UIUnit_EventReward>(m_passData->GetRewardList());
}

// --- Rewards ---

void UIPage_BattlePass::OnGetReward(int32_t rewardIndex)
{
    if (!m_passData || m_claim.IsPending())
        return;
    if (DateTimeExts::IsTimePassed(m_passData->CloseTime))
        return RefreshPage();
    const auto received = [this, pass = m_passData, rewardIndex, visit = Visit()](const PassRewardResponse& reply) {
        ReceiveReward(*pass, rewardIndex, reply, visit);
    };
    m_claim = NetworkManager::WEB<AccountCalls>()
                  ->SendPassReward(m_passData->PassIndex(), rewardIndex, {this, received})
                  .OnRefused({this, [](int32_t) { UpdateBattlePassNewMark(); }});
}

// The page may show another pass by now, or be closed.
void UIPage_BattlePass::ReceiveReward(BattlePassData& pass, int32_t rewardIndex, const PassRewardResponse& reply,
                                      Visit visit)
{
    if (reply.passInfo && reply.passInfo->passMainIndex == pass.PassIndex())
        pass.SetPassInfo(*reply.passInfo);
    if (&pass == m_passData.get())
        SetRewardList();
    UpdateBattlePassNewMark();

    const std::optional<GameData::Goods> goods = AccountCalls::ParsePassReward(reply);
    const PassRewardGroupProto* row = TableData::PassRewardGroupTable::Find(rewardIndex);
    if (!goods || !row || visit.IsOver())
        return;
    UIPopup_CommonRewardAlarm::Open(*goods, FormatTag("System.BattlePass_RewardIMain.Name"),
                                    FormatTag("System.BattlePass_RewardInfo.Name", row->rewardLv));
    SoundManager::Instance()->PlaySound(StringDefine::GetBattlePassRewardSoundPath);
}

// --- Purchases and missions ---

void UIPage_BattlePass::OnClickUpgradePass()
{
    if (!m_passData || m_passData->IsUpgrade)
        return;
    if (DateTimeExts::IsTimePassed(m_passData->CloseTime))
        return RefreshPage();
    ShopManager::Instance()->OpenPopupPassUpgrade({this, [this] { CompletePassUpgrade(); }},
                                                  {this, [this] { RefreshPage(); }}, *m_passData);
}

void UIPage_BattlePass::OnClickBuyPoint()
{
    if (!m_passData || !m_passData->IsUpgrade || m_passData->IsAllComplete())
        return;
    if (DateTimeExts::IsTimePassed(m_passData->CloseTime))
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

void UIPage_BattlePass::RefreshPage()
{
    onRefreshPage();
    Notice("System.BattlePass_Upgrade_Notice_AlreadyEnd.Name");
}
