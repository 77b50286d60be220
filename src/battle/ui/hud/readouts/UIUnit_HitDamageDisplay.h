#pragma once
#include "app/ui/UIBase.h"
#include "battle/combat/hits/HitDamageRecorder.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

// One hit in the log.
class UIUnit_HitDamageDisplayCell : public GridCell {
public:
    void UpdateContent(const HitDamageRecorder::HitDamageInfo& info);

    Color m_hitColor;
    Color m_missColor;
    Child<Text> m_txtTitle;
    Child<Text> m_txtDamage;
    FIELDS_OF(UIUnit_HitDamageDisplayCell, GridCell, m_hitColor, m_missColor, m_txtTitle, m_txtDamage)
};

using UIUnit_HitDamageDisplayScrollView = ScrollGrid;

// A developer's log of the hits that the HitDamageRecorder holds. Nothing makes one yet.
class UIUnit_HitDamageDisplay : public UIBase {
public:
    void OnHitInfoChanged();

    void OnOpenDetail() { ShowDetail(true); }

    void OnCloseDetail() { ShowDetail(false); }

    void OnClickDataReset();

    void OnEnabled() override;
    void OnDisabled() override;

    // Acts on the first log in the loaded scenes, shown or not. Nothing calls this yet.
    static void ActiveByFindScene(bool active);

    bool m_isDetail = false;

    Color m_hitColor;
    Color m_missColor;
    Child<Text> m_txtHitCombo;
    Child<Text> m_txtTotalDamage;
    Child<Text> m_txtCurrentHitDamage;
    Child<SceneObject> m_objDetailOpenBtn;
    Child<SceneObject> m_objDetailGroup;
    Child<UIUnit_HitDamageDisplayScrollView> m_scrollView;
    FIELDS_OF(UIUnit_HitDamageDisplay, UIBase, m_hitColor, m_missColor, m_txtHitCombo, m_txtTotalDamage,
              m_txtCurrentHitDamage, m_objDetailOpenBtn, m_objDetailGroup, (1, m_scrollView))
    METHODS(UIUnit_HitDamageDisplay, OnOpenDetail, OnCloseDetail, OnClickDataReset)

private:
    void ShowDetail(bool isShown);
};
