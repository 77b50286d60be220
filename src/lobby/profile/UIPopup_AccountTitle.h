#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/account/AccountTitleData.h"
#include "engine/ui/GridCell.h"
#include "lobby/profile/UIUnit_AccountTitle.h"

#include <span>

// A title in the chooser's list.
class UIUnit_AccountTitleSlot : public GridCell {
public:
    void UpdateContent(const AccountTitleData& title);

private:
    void OnClickSlot();

    AccountTitleData m_title;

    Child<SceneObject> m_objInfoGroup;
    Child<Text> m_txtTitle;
    Child<SceneObject> m_objSelect;
    FIELDS_OF(UIUnit_AccountTitleSlot, GridCell, m_objInfoGroup, m_txtTitle, m_objSelect)
    METHODS(UIUnit_AccountTitleSlot, OnClickSlot)
};

// A title frame in the chooser's list.
class UIUnit_AccountTitleFrameSlot : public GridCell {
public:
    void UpdateContent(const AccountTitleFrameData& frame);

private:
    void OnClickSlot();

    AccountTitleFrameData m_frame;

    Child<SceneObject> m_objInfoGroup;
    Child<RawImage> m_rawFrame;
    Child<SceneObject> m_objSelect;
    FIELDS_OF(UIUnit_AccountTitleFrameSlot, GridCell, m_objInfoGroup, m_rawFrame, m_objSelect)
    METHODS(UIUnit_AccountTitleFrameSlot, OnClickSlot)
};

// One of the colours that a title can have.
class UIUnit_AccountTitleColorSelector : public UIBase {
public:
    void SetData(int32_t colorIndex, Color color);

private:
    void OnClickSlot(bool isOn);

    int32_t m_colorIndex = 0;

    Child<Image> m_imgColor;
    Child<Toggle> m_toggle;
    FIELDS_OF(UIUnit_AccountTitleColorSelector, UIBase, m_imgColor, m_toggle)
    METHODS(UIUnit_AccountTitleColorSelector, (OnClickSlot, m_toggle))
};

// Lets the player choose a title, its frame and its colour. The AccountTitleManager opens it and keeps the choice.
class UIPopup_AccountTitle : public PopupBase {
public:
    // Shows the preview. The choice can be applied only when both are given.
    void SetData(const AccountTitleData* title, const AccountTitleFrameData* frame);

    void SetColor(Color color) { m_unitPreview->SetColor(color); }

    void SetList(const std::vector<std::shared_ptr<AccountTitleFrameData>>& frames,
                 const std::vector<std::shared_ptr<AccountTitleData>>& titles, std::span<const Color> colors);

    void OnClickClose() override;

private:
    void OnClickApply();

    Child<UIUnit_AccountTitle> m_unitPreview;
    Child<ScrollGrid> m_frameList;
    Child<ScrollGrid> m_titleList;
    Child<SceneObject> m_objNoFrames;
    Child<SceneObject> m_objNoTitles;
    std::vector<Child<UIUnit_AccountTitleColorSelector>> m_colorSelectors = Parts<UIUnit_AccountTitleColorSelector>(5);
    Child<Button> m_btnApply;
    FIELDS_OF(UIPopup_AccountTitle, PopupBase, m_unitPreview, m_frameList, m_titleList, m_objNoFrames, m_objNoTitles,
              m_colorSelectors, m_btnApply)
    METHODS(UIPopup_AccountTitle, (OnClickApply, m_btnApply))
};
