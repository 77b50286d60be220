#pragma once
#include "app/ui/PopupBase.h"
#include "economy/gacha/GachaLineUpModel.h"
#include "engine/ui/GridCell.h"
#include "net/web/WebCall.h"

class UIUnit_Currency_canvas;

// A fighter of the line-up popup: a cell of its grid, or a place in its strip of chosen fighters.
class UIUnit_GachaLineUp : public GridCell {
public:
    void UpdateContent(const GachaLineUpData& row);

    // A place of the strip shows only the picture.
    void SetSelectSlot(bool isSelectSlot) { m_isSelectSlot = isSelectSlot; }

private:
    void OnClickUnit();

    GachaLineUpData m_data;
    bool m_isSelectSlot = false;

    Child<SceneObject> m_objNameGroup;
    Child<Text> m_txtName;
    Child<RawImage> m_rawThumbnail;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objDim;
    Child<SceneObject> m_objEmpty;
    FIELDS_OF(UIUnit_GachaLineUp, GridCell, m_objNameGroup, m_txtName, m_rawThumbnail, m_objSelect, m_objDim,
              m_objEmpty)
    METHODS(UIUnit_GachaLineUp, OnClickUnit)
};

// Lets the player choose the fighters of a line-up gacha. A changed choice is stored on the server when the popup
// closes, and before the summon popup opens above it.
class UIPopup_GachaLineUpSelect : public PopupBase {
public:
    struct Task {
        // Its ButtonIndex names the price.
        std::shared_ptr<GachaData> gacha;

        std::shared_ptr<GachaChoice> choice;

        // Runs when the server has stored a changed choice.
        Then<> onChangeLineUp;
    };

    static void Open(Task task) { OpenPopup(&UIPopup_GachaLineUpSelect::SetData, std::move(task)); }

    void OnSelectGachaLineUp(int32_t index);
    void OnClickClose() override;

private:
    void SetData(Task task);
    void SetGachaPrice(std::string buttonName, int32_t price);
    void UpdateLineUpList();
    void SetSelectList(const std::vector<GachaLineUpData>& chosen);
    void OnClickOk();
    void StoreLineUp(Then<> stored);

    std::shared_ptr<GachaLineUpModel> m_model;
    Then<> onChangeLineUp;
    WebCall m_storing;

    Child<ScrollGrid> m_scrollView;
    std::vector<Child<UIUnit_GachaLineUp>> m_unitSelectLineUp;
    Child<Text> m_txtButtonName;
    Child<Text> m_txtPriceValue;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    Child<SceneObject> m_objBtnCover;
    FIELDS_OF(UIPopup_GachaLineUpSelect, PopupBase, m_scrollView, m_unitSelectLineUp, m_txtButtonName, m_txtPriceValue,
              m_unitCurrency, m_objBtnCover)
    METHODS(UIPopup_GachaLineUpSelect, OnClickOk)
};
