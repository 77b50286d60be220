#pragma once
#include "core/ids.h"
#include "core/ids/scenes.h"

// A scene's switches for what its kind of battle shows, and for a few of its rules.
class ContentGuideBase {
public:
    virtual ~ContentGuideBase() = default;

    virtual bool IsShowSkillNameText() const { return true; }

    // The fighters stay on the fighting line.
    virtual bool IsFixedAxisZ() const { return false; }

    // A finish or an ultimate may pause the round's clock.
    virtual bool IsSpecialSkillPauseTime() const { return true; }

    // --- Nothing heeds the switches from here on. ---

    virtual LoadingTipType GetLoadingTipType() const { return LoadingTipType::None; }

    virtual bool IsUseDescentReadyUI() const { return false; }

    virtual bool IsGraphPauseInTimeCameraAnimation() const { return true; }

    virtual bool IsShowControllerUI() const { return true; }

    virtual bool IsShowAutoBtnUI() const { return true; }

    virtual bool IsShowDamageText() const { return true; }

    virtual bool IsFixedControlType() const { return false; }

    virtual bool IsShowTagPannel() const { return true; }

    virtual bool IsIgnoreGimmickMovement() const { return false; }

    virtual bool IsCombinePlayCount() const { return false; }
};

// The guide of every scene that sets none.
class ContentGuide_Default : public ContentGuideBase {};
