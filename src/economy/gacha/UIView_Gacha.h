#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

#include <memory>

class GachaData;
class UIUnit_Currency_canvas;

// A gacha's name and description.
class UIUnit_GachaTitle : public UIBase {
public:
    void SetData(std::string name, std::string description);

private:
    Child<Text> m_txtName;
    Child<Text> m_txtDesc;
    FIELDS_OF(UIUnit_GachaTitle, UIBase, m_txtName, m_txtDesc)
};

// The marker of one page.
class UIUnit_GachaNaviBar : public UIBase {
public:
    void IsOn(bool isOn) { m_objNaviBarOn->SetActive(isOn); }

private:
    Child<SceneObject> m_objNaviBarOn;
    FIELDS_OF(UIUnit_GachaNaviBar, UIBase, m_objNaviBarOn)
};

// A cell of the pick-up strip.
class UIUnit_GachaPickUp : public GridCell {
public:
    // Takes a row of GachaNormalGoodsGroupTable.
    void UpdateContent(int32_t goodsIndex);

private:
    Child<RawImage> m_rawCatridge;
    FIELDS_OF(UIUnit_GachaPickUp, GridCell, m_rawCatridge)
};

// Shows one gacha at a time, with its pick-ups and its prices.
class UIView_Gacha : public UIBase {
public:
    struct Callbacks {
        // Gets the price slot of the button, 0 or 1.
        Then<int32_t> onGachaPlay;

        Then<> onGachaRate;
        Then<> onGachaNext;
        Then<> onGachaPrev;
    };

    // The page stays empty until SetData.
    void Initialize() override;

    void SetCallback(Callbacks callbacks) { m_callbacks = std::move(callbacks); }

    // Adds page markers until there are `count`. None is ever removed.
    void SetGachaNaviBar(int32_t count);
    void ActiveGachaNavi(int32_t index);

    void SetData(std::shared_ptr<GachaData> gacha);
    void SetPickupList(std::vector<int32_t> goodsIndexes);

private:
    void SetTitle();
    void SetButton();
    void SetGachaBg();
    void SetGachaRateTip();

    void OnClickGachaPlay(bool isFirst) { m_callbacks.onGachaPlay(isFirst ? 0 : 1); }

    void OnClickGachaRate() { m_callbacks.onGachaRate(); }

    void OnClickNext() { m_callbacks.onGachaNext(); }

    void OnClickPrev() { m_callbacks.onGachaPrev(); }

    Callbacks m_callbacks;
    std::shared_ptr<GachaData> m_gachaData;

    Child<SceneObject> m_objBody;
    Child<UIUnit_GachaTitle> m_unitNormalTitle;
    Child<UIUnit_GachaTitle> m_unitLineupTitle;
    Child<Text> m_txtButtonName1;
    Child<UIUnit_Currency_canvas> m_unitCurrency1;
    Child<Text> m_txtButtonName2;
    Child<UIUnit_Currency_canvas> m_unitCurrency2;
    Child<SceneObject> m_objGachaBtn2;
    Child<RawImage> m_rawGachaBg;
    Child<ScrollGrid> m_scrollView;
    Child<SceneObject> m_objScorllEmpty;
    Child<SceneObject> m_objPickUpList;
    Child<SceneObject> m_rootNavi;
    Child<UIUnit_GachaNaviBar> m_unitNaviClone;
    Child<SceneObject> m_objPrevBtn;
    Child<SceneObject> m_objNextBtn;
    Child<SceneObject> m_objGachaRateTip;
    FIELDS_OF(UIView_Gacha, UIBase, m_objBody, m_unitNormalTitle, m_unitLineupTitle, m_txtButtonName1, m_unitCurrency1,
              m_txtButtonName2, m_unitCurrency2, m_objGachaBtn2, m_rawGachaBg, m_scrollView, m_objScorllEmpty,
              m_objPickUpList, m_rootNavi, m_unitNaviClone, m_objPrevBtn, m_objNextBtn, m_objGachaRateTip)
    METHODS(UIView_Gacha, OnClickGachaPlay, OnClickGachaRate, OnClickNext, OnClickPrev)
};
