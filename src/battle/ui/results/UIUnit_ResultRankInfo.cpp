#include "battle/ui/results/UIUnit_ResultRankInfo.h"

#include "app/sound/SoundManager.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/battle/RankTable.h"
#include "engine/audio/Audio.h"
#include "engine/system/Clock.h"

REGISTER(UIUnit_ResultRankInfo);

void UIUnit_ResultRankInfo::SetExp(int64_t current, int64_t max, int64_t added)
{
    m_txtAddExp->text = FormatTag("System.Reward_Rank02.Name", added);
    m_txtRateExp->text = FormatTag("System.Reward_Rank03.Name", current, max);
    m_sliderExp->Set(max > 0 ? static_cast<float>(current) / static_cast<float>(max) : 1);
}

void UIUnit_ResultRankInfo::StartExpIncrement(int64_t from, int64_t to, Then<> onEnd)
{
    m_counting.Stop();
    if (to < from)
        ShowExperience(to, 0);
    if (to <= from)
        return onEnd();
    m_counting = StartRoutine(CountUp(from, to, std::move(onEnd)));
}

Routine UIUnit_ResultRankInfo::CountUp(int64_t from, int64_t to, Then<> onEnd)
{
    SoundManager::Instance()->PlaySound(StringDefine::ResultRewardExpSoundPath, 1, 0, m_audioSource, true);
    const int64_t gain = to - from;
    for (int64_t added = 0;;) {
        const int64_t step = std::max<int64_t>(ToInt64(Clock::UnscaledDelta() * static_cast<double>(gain)), 1);
        added += std::min(step, gain - added);
        ShowExperience(from + added, added);
        if (added == gain)
            break;
        co_await NextFrame();
    }

    // Playing the sound once more replaces its loop.
    SoundManager::Instance()->PlaySound(StringDefine::ResultRewardExpSoundPath, 1, 0, m_audioSource, false);
    onEnd();
}

void UIUnit_ResultRankInfo::ShowExperience(int64_t experience, int64_t added)
{
    int32_t rank = 0;
    int32_t before = 0;
    int32_t span = 0;
    TableData::RankTable::GetRank(experience, rank, before, span);
    SetRank(rank);
    SetExp(experience - before, span, added);
}
