#include "lobby/pass/UIPopup_BattlePassUpgrade.h"

#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/tables/events/PassRewardGroupTable.h"
#include "data/tables/items/RewardGroupTable.h"
#include "data/tables/system/ConfigTable.h"
#include "lobby/events/EventWidgets.h"
#include "lobby/rewards/UIUnit_Reward.h"

REGISTER(UIPopup_BattlePassUpgrade, "P_BattlePassUpgrade_canvas");

void UIPopup_BattlePassUpgrade::SetRewardList(int32_t rewardGroup)
{
    std::vector<GameData::Goods> rewards;
    for (const PassRewardGroupProto* row : TableData::PassRewardGroupTable::GetUpgradeRewardList(rewardGroup))
        for (GameData::Goods& goods : TableData::RewardGroupTable::GetGoodsListByRewardGroup(row->rewardIndex))
            rewards.push_back(std::move(goods));
    m_scrollView->SetContents<UIUnit_Reward>(std::move(rewards));
    m_scrollView->JumpTo(0);
}

void UIPopup_BattlePassUpgrade::SetUpgradeBg(std::string_view path)
{
    EventWidgets::LoadBackground(m_rawBg, path);
}

void UIPopup_BattlePassUpgrade::OnClickUpgrade()
{
    const TimeSpan warning = TimeSpan::OfHours(TableData::ConfigTable::GetBattlePassUpgradeNotiTime());
    if (DateTimeExts::GetRemainTime(m_targetTime) > warning)
        return m_confirm();
    UIManager::Instance->ShowSystemMsg({.title = FormatTag("System.BattlePass_Upgrade_00.Name"),
                                        .text = FormatTag("System.BattlePass_Upgrade_Notice_Info.Name"),
                                        .type = SystemMsgType::Type_OkCancel,
                                        .ok = m_confirm});
}
