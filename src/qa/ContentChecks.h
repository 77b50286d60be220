#pragma once
#include "engine/scene/Component.h"

// Components for developers' test scenes that look at the content. No scene of the game has them.

// Logs the fighters without thumbnails. It asks for names that this project's pictures don't have, so it logs them all.
class TestCheckThumbnail : public Component {
public:
    void OnStarted() override;

    // Bind the test scene's "Checking" button to this. A press during a check does nothing.
    void OnClickChecking();

    // Looks at one fighter in each frame.
    Routine CheckThumbnail();

    // The paths lie below the program's content folder, which OnStarted puts in front of them.
    std::string THUMBNAIL_ALPHA_FMT = "/Resources/Prefabs/UI_Data/UI_Texture/Thumbnail/{0}_Alpha.png";
    std::string THUMBNAIL_RGB_FMT = "/Resources/Prefabs/UI_Data/UI_Texture/Thumbnail/{0}_RGB.png";
    std::string BATTLECARD_ALPHA =
        "/Resources/Prefabs/UI_Data/UI_Texture/Thumbnail/BattleThumb_Common/BattleThumb_All_Big_Alpha.png";

    bool m_bCheaking = false;

    FIELDS_OF(TestCheckThumbnail, Component)
    METHODS(TestCheckThumbnail, OnClickChecking)
};

// Sends one table through the load queue.
class TestTable : public Component {
public:
    void OnStarted() override;

    FIELDS_OF(TestTable, Component)
};
