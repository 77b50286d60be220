#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

class UIUnit_Energy;
class UIUnit_RemainTime;

// A controller's figures: level, mint count and durability, with the countdowns that belong to them.
class UIUnit_ControllerItemInfo : public UIBase {
public:
    // Shows the empty look for null. `finishMintCoolTime` runs when the controller can mint again.
    void SetData(const Equipment::Item& item, Then<> finishMintCoolTime = {});

    // The form for the cell of a list, which has marks but neither durability nor countdowns.
    void SetSlotData(const GameData::ControllerItemData& item);

    void SetEmpty();
    void SetEquip(bool isShown);
    void SetNewMark(bool isShown);
    void SetSealed(bool isUnSealed);
    void SetDim(bool isShown);
    void SetRepairIcon(bool isShown);

private:
    void ShowLevelAndMint(const GameData::ControllerItemData& item);

    // These three may be missing.
    Ref<UIUnit_Energy> m_unitEnergy;
    Ref<UIUnit_RemainTime> m_unitLevelUpRemainTime;
    Ref<UIUnit_RemainTime> m_unitMintRemainTime;

    Child<SceneObject> m_objInfo;
    Child<SceneObject> m_objEmpty;
    Child<SceneObject> m_objEquip;
    Child<SceneObject> m_objNewMark;
    Child<SceneObject> m_objSealed;
    Child<SceneObject> m_objDim;
    Child<SceneObject> m_objReapirIcon;
    Child<SceneObject> m_objLeveling;
    Child<Text> m_txtLevel;
    Child<Image> m_imgLevelProgress;
    Child<Text> m_txtMint;
    Child<Image> m_imgMintProgress;
    Child<Text> m_txtDurability;
    Child<Image> m_imgDurabilityProgress;
    FIELDS_OF(UIUnit_ControllerItemInfo, UIBase, m_unitEnergy, m_unitLevelUpRemainTime, m_unitMintRemainTime, m_objInfo,
              m_objEmpty, m_objEquip, m_objNewMark, m_objSealed, m_objDim, m_objReapirIcon, m_objLeveling, m_txtLevel,
              m_imgLevelProgress, m_txtMint, m_imgMintProgress, m_txtDurability, m_imgDurabilityProgress)
};
