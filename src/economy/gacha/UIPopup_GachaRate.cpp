#include "economy/gacha/UIPopup_GachaRate.h"

#include "app/widgets/RemotePicture.h"
#include "core/text/StringFormatter.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_GachaRate);
REGISTER(UIPopup_GachaRate, "P_GachaRate_canvas");

void UIUnit_GachaRate::UpdateContent(const GachaRateData& row)
{
    m_objSlotInfo->SetActive(!row.IsEmpty);
    m_objPickUp->SetActive(!row.IsEmpty && row.IsPickup);
    if (row.IsEmpty)
        return;
    m_txtName->text = row.Name;
    m_txtRate->text = FormatTag("System.Summons_Default_01.Name", core::Decimal(row.Rate).Truncate(3));
    RemotePicture(m_rawThumbnail, row.Thumbnail);
}

void UIPopup_GachaRate::Open(std::vector<GachaRateData> rates)
{
    OpenPopup(&UIPopup_GachaRate::SetData, std::move(rates));
}

void UIPopup_GachaRate::SetData(std::vector<GachaRateData> rates)
{
    // A placeholder completes the last line of the two columns.
    if (rates.size() % 2 != 0)
        rates.emplace_back();
    m_scrollView->SetContents<UIUnit_GachaRate>(std::move(rates));
    m_scrollView->JumpTo(0);
}
