#include "lobby/ranking/UIPage_UserRanking.h"

#include "app/scenes/SceneManager.h"
#include "app/widgets/ColorChanger.h"
#include "app/widgets/TierIcons.h"
#include "app/widgets/UIUnit_FighterSlot.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "lobby/profile/Controller_Profile.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "lobby/profile/UIUnit_AccountTitle.h"
#include "net/web/OutdatedContent.h"
#include "net/web/calls/RecordCalls.h"

REGISTER(UIUnit_UserRankingInfo);
REGISTER(UIUnit_UserRankingDetailInfo);
REGISTER(UIPage_UserRanking);

static void ShowRankedTitle(UIUnit_AccountTitle& unit, const GameData::RankingData& player)
{
    unit.SetData(player.AccountTitleIndex(), player.AccountTitleBGIndex(), player.AccountTitleColorBGIndex());
}

void UIUnit_UserRankingInfo::UpdateContent(const GameData::RankingData* player)
{
    const bool isOnPodium = player->Rank() >= 1 && player->Rank() <= 3;
    m_txtRank->text = std::to_string(player->Rank());
    m_imgRankBg->SetActive(isOnPodium);
    if (m_colorChanger)
        m_colorChanger->Change(isOnPodium ? player->Rank() : 0);
    m_txtName->text = player->Name();
    m_txtWinCount->text = std::to_string(player->WinCount());
    m_txtMMR->text = std::to_string(player->Mmr());
    m_objSelect->SetActive(player->IsSelect);
    ShowRankedTitle(*m_unitAccountTitle, *player);
    SetChangeRank(*player);
}

// The previous rank is -1 for a newcomer, and 0 when it is unknown.
void UIUnit_UserRankingInfo::SetChangeRank(const GameData::RankingData& player)
{
    const bool isNew = player.prevRank() == -1;
    m_objNewRank->SetActive(isNew);
    m_txtChangeRank->object->SetActive(!isNew && player.prevRank() != 0);

    const int64_t change = int64_t{player.Rank()} - player.prevRank();
    m_txtChangeRank->text = std::to_string(std::abs(change));
    m_flipImage->flipY = change < 0;
    if (m_rankColorChanger)
        m_rankColorChanger->Change(change < 0 ? 0 : 1);
}

void UIUnit_UserRankingDetailInfo::SetData(const GameData::RankingData& player, const FavoriteFighterResponse& reply)
{
    // Switching the panel on starts its tween.
    SetActive(false);
    SetActive(true);

    m_usn = player.Usn();
    m_unitTierIcon->SetTierIcon(player.TierIndex());
    m_txtName->text = player.Name();
    ShowRankedTitle(*m_unitAccountTitle, player);
    const profileInfo look = reply.profileInfo.value_or(profileInfo{});
    m_unitAccountIcon->SetAccountIcon(look.iconIndex, look.iconFrameIndex);
    const std::vector<int32_t> fighters = RecordCalls::ParseFavoriteFighter(reply);
    for (size_t slot = 0; slot < m_rawFighters.size(); ++slot)
        m_rawFighters[slot]->SetFighterSlot(slot < fighters.size() ? fighters[slot] : 0);
}

void UIUnit_UserRankingDetailInfo::OnClickDetail()
{
    SceneManager::ChangeCurrentScene(
        SceneType::Lobby_Profile, false, LoadingTipType::None,
        std::make_shared<SceneLobby_Profile::ProfileParam>(ProfileTabInfo::Summary, m_usn));
}

void UIPage_UserRanking::OnCreated()
{
    UIBase::OnCreated();
    const auto report = [this](Toggle& tab, Event<int32_t>& chosen, int32_t number) {
        tab.changed.Add(this, [&chosen, number](bool isOn) {
            if (isOn)
                chosen.Raise(number);
        });
    };
    for (int32_t tab = 0; tab < std::ssize(m_tabTier); ++tab)
        report(*m_tabTier[tab], tierChosen, tab + 1);
    const auto divisions = static_cast<int32_t>(m_tabDivision.size());
    for (int32_t tab = 0; tab < divisions; ++tab)
        report(*m_tabDivision[tab], divisionChosen, divisions - tab);
}

void UIPage_UserRanking::UpdateTab(int32_t tier, int32_t division)
{
    for (int32_t tab = 0; tab < std::ssize(m_tabTier); ++tab)
        m_tabTier[tab]->SetQuietly(tab + 1 == tier);
    for (int32_t tab = 0; tab < std::ssize(m_tabDivision); ++tab)
        m_tabDivision[tab]->SetQuietly(std::ssize(m_tabDivision) - tab == division);
    for (UIUnit_TierIcon* icon : m_tabDivisionTierIcon)
        icon->SetTierIcon(static_cast<AccountTierGrade>(tier));
}

void UIPage_UserRanking::SetUserRankingList(std::vector<GameData::RankingData> players,
                                            const GameData::RankingData* own)
{
    m_rankingDatas = std::move(players);

    // The grid points into the list, so it is refilled before anything can make it show a cell.
    UpdateList();
    m_objEmpty->SetActive(m_rankingDatas.empty());
    SetMyRanking(own);
    m_scrollView->Relayout();
    m_scrollView->JumpTo(0);
}

void UIPage_UserRanking::ClearUserRankingList()
{
    SetUserRankingList({}, nullptr);
    m_objEmpty->SetActive(false);
}

void UIPage_UserRanking::AwaitUserRankingList(const WebCall& call)
{
    OutdatedContent::FadeDuring(call, {m_scrollView->object, m_objEmpty, m_objMyRaking});
}

void UIPage_UserRanking::SetMyRanking(const GameData::RankingData* own)
{
    const bool isShown = own && !own->IsEmpty;
    m_objMyRaking->SetActive(isShown);
    if (isShown)
        m_unitMyRanking->UpdateContent(own);
    m_scrollView->object->Get<RectTransform>()->SetHeight(isShown ? MyRankingHeight : NoneMyRankingHeight);
}

void UIPage_UserRanking::UpdateList()
{
    std::vector<const GameData::RankingData*> rows;
    rows.reserve(m_rankingDatas.size());
    for (const GameData::RankingData& player : m_rankingDatas)
        rows.push_back(&player);
    m_scrollView->SetContents<UIUnit_UserRankingInfo>(std::move(rows));
}

void UIPage_UserRanking::OnClickSlot(int32_t entry)
{
    for (int32_t row = 0; row < std::ssize(m_rankingDatas); ++row)
        m_rankingDatas[row].SetSelect(row == entry);
    UpdateList();
    playerChosen.Raise(m_rankingDatas[entry]);
}

void UIPage_UserRanking::OpenDetailInfo(const GameData::RankingData& player, const FavoriteFighterResponse& reply)
{
    m_unitDetailInfo->SetData(player, reply);
}

void UIPage_UserRanking::HideDetailInfo()
{
    m_unitDetailInfo->SetActive(false);
}
