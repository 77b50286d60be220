#include "lobby/profile/UIPopup_AccountTitle.h"

#include "app/widgets/PadToFullRows.h"
#include "app/widgets/RemotePicture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "lobby/profile/AccountTitleManager.h"

REGISTER(UIUnit_AccountTitleSlot);
REGISTER(UIUnit_AccountTitleFrameSlot);
REGISTER(UIUnit_AccountTitleColorSelector);
REGISTER(UIPopup_AccountTitle, "P_AccountTitle_canvas");

void UIUnit_AccountTitleSlot::UpdateContent(const AccountTitleData& title)
{
    m_title = title;
    m_objInfoGroup->SetActive(!title.IsEmpty());
    m_txtTitle->text = title.Title();
    m_objSelect->SetActive(AccountTitleManager::Instance()->IsSelectData(title));
}

void UIUnit_AccountTitleSlot::OnClickSlot()
{
    AccountTitleManager::Instance()->SetSelectTitle(m_title);
}

void UIUnit_AccountTitleFrameSlot::UpdateContent(const AccountTitleFrameData& frame)
{
    m_frame = frame;
    m_objInfoGroup->SetActive(!frame.IsEmpty());
    RemotePicture(m_rawFrame, frame.Frame());
    m_objSelect->SetActive(AccountTitleManager::Instance()->IsSelectData(frame));
}

void UIUnit_AccountTitleFrameSlot::OnClickSlot()
{
    AccountTitleManager::Instance()->SetSelectFrame(m_frame);
}

void UIUnit_AccountTitleColorSelector::SetData(int32_t colorIndex, Color color)
{
    m_colorIndex = colorIndex;
    m_imgColor->color = color;
    m_toggle->SetQuietly(AccountTitleManager::Instance()->SelectColorDataIndex == colorIndex);
}

void UIUnit_AccountTitleColorSelector::OnClickSlot(bool isOn)
{
    if (isOn)
        AccountTitleManager::Instance()->SetSelectColor(m_colorIndex);
}

void UIPopup_AccountTitle::SetData(const AccountTitleData* title, const AccountTitleFrameData* frame)
{
    m_unitPreview->SetData(title, frame);
    m_btnApply->interactable = title && frame;
}

// Fills the grid up with empty cells to at least seven whole rows of two. Without any entry, `none` shows instead.
template <class Cell, class Data>
static void FillTitleGrid(ScrollGrid& grid, SceneObject& none, const std::vector<std::shared_ptr<Data>>& owned)
{
    std::vector<Data> cells;
    for (const auto& entry : owned)
        cells.push_back(*entry);
    none.SetActive(cells.empty());
    if (!cells.empty())
        PadToFullRows(cells, 2, 7);
    grid.SetContents<Cell>(std::move(cells));
}

void UIPopup_AccountTitle::SetList(const std::vector<std::shared_ptr<AccountTitleFrameData>>& frames,
                                   const std::vector<std::shared_ptr<AccountTitleData>>& titles,
                                   std::span<const Color> colors)
{
    FillTitleGrid<UIUnit_AccountTitleFrameSlot>(*m_frameList, *m_objNoFrames, frames);
    FillTitleGrid<UIUnit_AccountTitleSlot>(*m_titleList, *m_objNoTitles, titles);
    for (size_t i = 0; i < m_colorSelectors.size(); ++i) {
        m_colorSelectors[i]->SetActive(i < colors.size());
        if (i < colors.size())
            m_colorSelectors[i]->SetData(static_cast<int32_t>(i), colors[i]);
    }
}

void UIPopup_AccountTitle::OnClickClose()
{
    AccountTitleManager::Instance()->Close();
}

void UIPopup_AccountTitle::OnClickApply()
{
    AccountTitleManager::Instance()->Apply();
}
