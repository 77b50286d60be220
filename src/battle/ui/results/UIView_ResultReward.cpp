#include "battle/ui/results/UIView_ResultReward.h"

#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/sound/SoundManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/ui/results/UIPopup_TierChange.h"
#include "battle/ui/results/UIUnit_ResultReward.h"
#include "core/ids/account.h"
#include "core/scene/EngineExts.h"
#include "core/text/Global.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTime.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/goods/Goods.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/seasons/SeasonInfo.h"
#include "economy/seasons/SeasonManager.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "lobby/rewards/UIUnit_Reward.h"

REGISTER(UIView_ResultReward, "V_ResultReward_canvas");

void UIView_ResultReward::SetData(const std::vector<GameData::Goods>& rewards, bool isWin)
{
    ShowRewards(rewards);
    if (m_unitAccountIcon)
        m_unitAccountIcon->SetAccountIcon();
    m_objTitleResultWin->SetActive(isWin);
    m_objTitleResultLose->SetActive(!isWin);
    SoundManager::Instance()->PlaySound(isWin ? StringDefine::ResultRewardWinSoundPath
                                              : StringDefine::ResultRewardLoseSoundPath);
    SetToolTipInfo(isWin);
    m_unitResultSound->Play(isWin ? eGameResult::Win : eGameResult::Lose);
}

void UIView_ResultReward::ShowRewards(std::vector<GameData::Goods> rewards)
{
    if (const std::optional<GameData::Goods> money = CurrencyManager::Instance()->GetRewardFm())
        rewards.insert(rewards.begin(), *money);
    m_objRewardGroup->SetActive(!rewards.empty());
    if (rewards.empty())
        return;
    const bool fitsRow = m_unitSmallRewardList && std::ssize(rewards) <= m_unitSmallRewardList->GetMaxCount();
    EngineExts::SafeSetActive(m_unitSmallRewardList, fitsRow);
    m_scrollViewReward->object->SetActive(!fitsRow);
    if (fitsRow)
        return m_unitSmallRewardList->SetRewardList(rewards);
    m_scrollViewReward->Relayout();
    m_scrollViewReward->SetContents<UIUnit_ResultReward>(std::move(rewards));
}

void UIView_ResultReward::StartExpIncrement(int64_t from, int64_t to, Then<> onEnd)
{
    m_unitRankInfo->StartExpIncrement(from, to, std::move(onEnd));
}

void UIView_ResultReward::OpenTierUpgrade(bool upgraded, int32_t tierIndex)
{
    if (upgraded)
        UIPopup_TierChange::Open(tierIndex);
}

bool UIView_ResultReward::EscapeEvent()
{
    OnClickNext();
    return true;
}

// --- The hint ---

static bool HasFighterWithMastery(const Team* team)
{
    return team && std::ranges::any_of(team->characterList(), [](const Character* fighter) {
               const auto* card = fighter ? fighter->CharacterData() : nullptr;
               return card && card->MasteryData && card->MasteryData->IsOpen;
           });
}

// A time is stored in a form whose order as a text is its order in time.
static std::string RewardHintTimeText(DateTime time)
{
    return Ombrine::Global::DateTime::ToString(time, "yyyy-MM-dd HH:mm:ss");
}

static bool HasRewardHintCooledDown()
{
    const std::string now = RewardHintTimeText(GameDefine::dtServerTimeNow());
    if (LocalPrefsManager::GetInGameResultShowRewardToolTipCoolTime().empty())
        LocalPrefsManager::SetInGameResultShowRewardToolTipCoolTime(now);
    return LocalPrefsManager::GetInGameResultShowRewardToolTipCoolTime() <= now;
}

// The season's counts don't include the present win yet.
static bool IsRewardHintDueForWin()
{
    constexpr auto key = TableData::ConfigType::InGameResultShowRewardToolTIpWinCount;
    const auto isMultiple = [](int64_t count, int32_t of) { return of != 0 && count % of == 0; };
    const SeasonInfo* season = SeasonManager::SeasonInfo();
    const int64_t wins = season ? season->WinCount : 0;
    const int64_t streak = season ? season->ConsecutivelyWinValue : 0;
    return isMultiple(wins + 1, TableData::ConfigTable::GetInt(key)) ||
           isMultiple(streak + 1, TableData::ConfigTable::GetInt2(key));
}

void UIView_ResultReward::SetToolTipInfo(bool isWin)
{
    ShowToolTip(false);
    m_objToolTipGroup->SetActive(false);
    const bool hasController = ControllerItemManager::Instance()->GetEquipControllerItemData() != nullptr;
    const bool hasMastery = HasFighterWithMastery(InGameManager::View()->currentControlTeam());
    if ((hasController && hasMastery) || !HasRewardHintCooledDown() || !isWin || !IsRewardHintDueForWin())
        return;

    std::string hint = hasController ? "" : FormatTag("System.Reward_AcquisitionGuide_Controller.Name");
    if (!hasMastery)
        hint += (hasController ? "" : "\n") + FormatTag("System.Reward_AcquisitionGuide_Mastery.Name");
    m_txtToolTipInfo->text = std::move(hint);
    m_objToolTipGroup->SetActive(true);

    const int32_t minutes =
        TableData::ConfigTable::GetInt(TableData::ConfigType::InGameResultShowRewardToolTIpCoolTime);
    LocalPrefsManager::SetInGameResultShowRewardToolTipCoolTime(
        RewardHintTimeText(GameDefine::dtServerTimeNow() + TimeSpan::OfMinutes(minutes)));
}

void UIView_ResultReward::ShowToolTip(bool isShown)
{
    m_isShowToolTip = isShown;
    m_objToolTip->SetActive(isShown);
    m_objToolTipButton->SetActive(!isShown);
}
