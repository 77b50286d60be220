#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "economy/controllers/ControllerItemAddStatModel.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

// One stat of a controller. Its bar has three layers: the base value, the points, and the jewels.
class UIUnit_ControllerItemStat : public UIBase {
public:
    // Both get the stat's type.
    void SetCallback(Then<int32_t> plus, Then<int32_t> minus);

    void SetData(int32_t type, float totalStat, bool isAddStat);

    // A stat of `maxSize` fills the bar.
    void SetStat(float maxSize, float baseStat, float addStat, float totalStat);

    // Shows or hides plus and minus.
    void SetAddStat(bool isAddStat);

private:
    // How far the row moves to the right while it has no buttons.
    static constexpr float AddStatPosition = 70;

    void OnClickPlus() { onStatPlus(m_statType); }

    void OnClickMinus() { onStatMinus(m_statType); }

    Then<int32_t> onStatPlus;
    Then<int32_t> onStatMinus;
    int32_t m_statType = 0;

    Child<SceneObject> m_objStatButton;
    Child<RectTransform> m_objAddStatGroup;
    Child<Text> m_txtName;
    Child<Text> m_txtStat;
    Child<RectTransform> m_rectBarSize;
    Child<RectTransform> m_rectJewelStatBar;
    Child<RectTransform> m_rectPointStatBar;
    Child<RectTransform> m_rectBaseStatBar;
    FIELDS_OF(UIUnit_ControllerItemStat, UIBase, m_objStatButton, m_objAddStatGroup, m_txtName, m_txtStat,
              m_rectBarSize, m_rectJewelStatBar, m_rectPointStatBar, m_rectBaseStatBar)
    METHODS(UIUnit_ControllerItemStat, OnClickPlus, OnClickMinus)
};

// The four stats of a controller, on one scale.
class UIPage_ControllerItemStat : public UIBase {
public:
    void SetCallBack(const Then<int32_t>& plus, const Then<int32_t>& minus);

    // The `pending` points are shown as if the controller had them already.
    void SetData(const GameData::ControllerItemData& item, bool isAddStat,
                 const ControllerItemAddStatModel::Points& pending = {});

private:
    std::vector<Child<UIUnit_ControllerItemStat>> m_unitStats = Parts<UIUnit_ControllerItemStat>(4);
    FIELDS_OF(UIPage_ControllerItemStat, UIBase, m_unitStats)
};
