/*
 * Copies an achievement out of its Java object, so that it can be kept after the Java buffer is
 * released. Progress is reported through the shared PlayGamesPlatform.
 */
#include "unused/platform/PlayGamesAchievement.h"

#include "unused/platform/PlayGamesPlatform.h"

namespace VelquorS::Support {
PlayGamesAchievement::PlayGamesAchievement(const JavaObject& achievement)
{
    // These numbers are the constants of the Play Games library's Achievement interface.
    constexpr int32_t IncrementalType = 1;
    constexpr int32_t UnlockedState = 0;
    constexpr int32_t HiddenState = 2;

    mId = CallJava<std::string>(achievement, "getAchievementId");
    mIsIncremental = CallJava<int32_t>(achievement, "getType") == IncrementalType;
    const auto state = CallJava<int32_t>(achievement, "getState");
    mCompleted = state == UnlockedState;
    mHidden = state == HiddenState;
    mTitle = CallJava<std::string>(achievement, "getName");
    mDescription = CallJava<std::string>(achievement, "getDescription");
    mPoints = CallJava<int64_t>(achievement, "getXpValue");
    // The library offers step counts only for incremental achievements, so a standard one must
    // return before they are asked for. Its progress is either 0 or 100.
    if (!mIsIncremental) {
        mPercentComplete = mCompleted ? 100 : 0;
        return;
    }
    mCurrentSteps = CallJava<int32_t>(achievement, "getCurrentSteps");
    mTotalSteps = CallJava<int32_t>(achievement, "getTotalSteps");
    // Multiplying by 100.0 first keeps the division in floating point: 3 of 8 steps give 37.5. A
    // total below 1 gives 0 instead of a division by zero.
    mPercentComplete = mTotalSteps < 1 ? 0 : mCurrentSteps * 100.0 / mTotalSteps;
}

void PlayGamesAchievement::ReportProgress(std::function<void(bool)> callback) const
{
    PlayGamesPlatform::Instance().ReportProgress(mId, mPercentComplete, std::move(callback));
}

DateTime PlayGamesAchievement::lastReportedDate() const
{
    Log::Error("lastReportedDate not implemented");
    return {};
}

Texture* PlayGamesAchievement::image() const
{
    Log::Error("image not implemented");
    return nullptr;
}
} // namespace VelquorS::Support
