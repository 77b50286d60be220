#pragma once
#include "core/ids.h"

// A scene's switches for what its kind of battle shows, and for a few of its rules.
class ContentGuideBase {
public:
    virtual ~ContentGuideBase() = default;

    virtual bool IsShowControllerUI() const { return true; }

    virtual bool IsShowDamageText() const { return true; }

    virtual bool IsShowSkillNameText() const { return true; }

    virtual bool IsGraphPauseInTimeCameraAnimation() const { return true; }

    // The fighters stay on the fighting line.
    virtual bool IsFixedAxisZ() const { return false; }

    // A finish or an ultimate pauses the round's clock.
    virtual bool IsSpecialSkillPauseTime() const { return true; }
};
