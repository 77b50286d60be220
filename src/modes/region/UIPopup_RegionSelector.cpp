#include "modes/region/UIPopup_RegionSelector.h"

#include "lobby/UIUnit_HelpButton.h"
#include "modes/region/UIUnit_Region.h"
#include "platform/RegionSelectorManager.h"

REGISTER(UIPopup_RegionSelector, "P_RegionSelector_canvas");

void UIPopup_RegionSelector::SetData(Task task)
{
    m_onClickConfirm = std::move(task.confirmed);
    m_helpBtn->SetData(task.helpIndex);
    UpdateContents(std::move(task.regions));
}

void UIPopup_RegionSelector::UpdateContents(RegionSelector::RegionList regions)
{
    m_regions = std::move(regions);
    m_scrollView->SetContents<UIUnit_Region>(m_regions);
}

void UIPopup_RegionSelector::OnSelectRegion(int32_t entry)
{
    RegionSelectorManager::Instance()->OnClickRegion(m_regions[entry]->RegionID());
}

void UIPopup_RegionSelector::OnClickConfirm()
{
    Close();
    m_onClickConfirm();
}

void UIPopup_RegionSelector::OnClickClose()
{
    RegionSelectorManager::Instance()->KeepRegion();
    Close();
}
