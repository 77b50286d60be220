#pragma once
#include "core/time/DateTime.h"
#include "platform/JavaCalls.h"

namespace VelquorS::Support {
// One achievement of the games service, together with its description.
struct PlayGamesAchievement {
    // Reads the service's Java object.
    explicit PlayGamesAchievement(const JavaObject& achievement);

    // Reports `mPercentComplete` to the service.
    void ReportProgress(std::function<void(bool)> callback) const;

    int32_t points() const { return static_cast<int32_t>(mPoints); }

    // The service tells neither here: both log an error, and give the earliest date and null.
    DateTime lastReportedDate() const;
    Texture* image() const;

    std::string mId;
    bool mIsIncremental = false;
    int32_t mCurrentSteps = 0;
    int32_t mTotalSteps = 0;
    double mPercentComplete = 0; // 0 to 100
    bool mCompleted = false;
    bool mHidden = false;
    std::string mTitle;
    std::string mDescription;
    int64_t mPoints = 0;
};
} // namespace VelquorS::Support
