#include "assets/AssetBundleManager.h"
#include "core/ids/settings.h"
#include "data/tables/system/UiSoundTable.h"
#include "engine/audio/Audio.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

// A player who looks away has five seconds to notice a match that was found.
TEST(MatchSounds, TheOfferAndItsCountdownAreHeard)
{
    StartWithContent();
    const auto first = static_cast<int32_t>(UISoundFileType::Match_Chllenger);
    const auto last = static_cast<int32_t>(UISoundFileType::Match_Countdown_10);
    for (int32_t sound = first; sound <= last; ++sound) {
        bool isLoaded = false;
        const auto keep = [&](AudioClip* clip) { isLoaded = clip; };
        AssetBundleManager::Instance()->ResourceLoadWithCallback<AudioClip>(
            TableData::UiSoundTable::GetPath(static_cast<UISoundFileType>(sound)), keep);
        for (int32_t frame = 0; frame < 100 && !isLoaded; ++frame)
            Application::Step();
        EXPECT_TRUE(isLoaded) << sound;
    }
}
