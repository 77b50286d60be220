#pragma once
#include "app/scenes/ContentGuideBase.h"
#include "core/ids/scenes.h"

// The guide of a crafting game, which shows nothing of a fight.
class ContentGuide_MakeGoods : public ContentGuideBase {
public:
    LoadingTipType GetLoadingTipType() const override { return LoadingTipType::MiniDungeon_MakeRiceCake; }

    bool IsUseDescentReadyUI() const override { return true; }

    bool IsShowControllerUI() const override { return false; }

    bool IsShowAutoBtnUI() const override { return false; }

    bool IsShowDamageText() const override { return false; }

    bool IsFixedControlType() const override { return true; }

    bool IsShowTagPannel() const override { return false; }

    bool IsShowSkillNameText() const override { return false; }

    bool IsIgnoreGimmickMovement() const override { return true; }

    bool IsCombinePlayCount() const override { return true; }
};
