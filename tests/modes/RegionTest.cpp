#include "engine/scene/Transform.h"
#include "engine/templates/Template.h"
#include "engine/ui/Text.h"
#include "modes/region/UIUnit_LatencyListener.h"
#include "modes/region/UIUnit_Region.h"
#include "platform/RegionSelectorManager.h"

#include <gtest/gtest.h>

using RegionSelector::RegionServerInfo;

TEST(Latency, OfTheLastTwentySamples)
{
    struct Case {
        const char* what;
        std::vector<double> seconds;
        int32_t average;
    };

    const Case cases[] = {
        {"none yet", {}, 0},
        {"the mean", {0.040, 0.060}, 50},
        {"older ones fall away",
         [] {
             std::vector<double> all(25, 0.1);
             std::fill_n(all.begin(), 5, 9.0);
             return all;
         }(),
         100},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        RegionServerInfo region({});
        for (const double sample : c.seconds)
            region.AddLatencyValue(sample);
        EXPECT_EQ(region.LatencyAverage(), c.average);
    }
}

TEST(Latency, TheWidgetFollowsTheRegionInUse)
{
    RegionSelectorManager& manager = *RegionSelectorManager::Instance();
    const auto near = std::make_shared<RegionServerInfo>(RegionSelector::RegionEntry{.serverID = 1});
    const auto far = std::make_shared<RegionServerInfo>(RegionSelector::RegionEntry{.serverID = 2});
    manager.SetRegionServerInfos({near, far});

    SceneObject* widget = Instantiate(Template::Plain(ClassOf<UIUnit_Region>(), "Latency"));
    widget->Add<UIUnit_LatencyListener>();
    const Ref<Text> shown = widget->transform->FindBelow("m_txtLatency")->object->Get<Text>();
    EXPECT_EQ(shown->text, "0ms") << "no region was chosen yet";

    manager.SetSavedRegion(1);
    manager.regionChanged.Raise();
    near->AddLatencyValue(0.03);
    EXPECT_EQ(shown->text, "30ms");

    manager.SetSavedRegion(2);
    manager.regionChanged.Raise();
    near->AddLatencyValue(0.05);
    EXPECT_EQ(shown->text, "30ms") << "the old region is heard no more, the new one not yet";
    far->AddLatencyValue(0.12);
    EXPECT_EQ(shown->text, "120ms");

    widget->SetActive(false);
    far->AddLatencyValue(0.2);
    EXPECT_EQ(shown->text, "120ms");
}
