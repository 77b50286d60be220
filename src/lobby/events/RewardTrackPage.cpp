#include "lobby/events/RewardTrackPage.h"

#include "app/popups/Notice.h"
#include "app/sound/SoundManager.h"
#include "core/ids/lobby.h"
#include "core/text/StringFormatter.h"
#include "data/model/goods/Goods.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"

void RewardTrackPage::OnCreated()
{
    UIBase::OnCreated();
    EventPageManager::Instance()->OnChangedList.RegistListener({this, &RewardTrackPage::OnChangedList});
}

void RewardTrackPage::OnChangedList()
{
    if (CanClaim() && m_scrollView->object->IsActiveInHierarchy())
        SetRewardList();
}

void RewardTrackPage::OnGetReward(int32_t rewardIndex)
{
    if (!CanClaim() || m_claim.IsPending())
        return;
    if (HasEnded())
        return RefreshPage();
    m_visit = Visit();
    m_claim = SendClaim(rewardIndex).OnRefused({this, [this](int32_t) { UpdateNewMark(); }});
}

void RewardTrackPage::ShowClaimed(bool isEventShown, const std::optional<GameData::Goods>& goods,
                                  std::optional<int32_t> step)
{
    if (isEventShown)
        SetRewardList();
    UpdateNewMark();
    if (goods)
        NewMarkManager::Instance()->Register(NewMarkUIType::Post, true);
    if (!goods || !step || m_visit.IsOver() || !object->IsActiveInHierarchy())
        return;
    UIPopup_CommonRewardAlarm::Open(*goods, FormatTag(m_words.rewardTitle), FormatTag(m_words.rewardText, *step));
    SoundManager::Instance()->PlaySound(m_words.rewardSound);
}

void RewardTrackPage::RefreshPage()
{
    onRefreshPage();
    Notice(m_words.hasEnded);
}
