#include "economy/gacha/UIPopup_GachaLineUpSelect.h"

#include "app/popups/Notice.h"
#include "app/widgets/RemotePicture.h"
#include "core/text/StringFormatter.h"
#include "data/model/shop/GachaData.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/gacha/UIPopup_GachaSummon.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ItemCalls.h"

REGISTER(UIUnit_GachaLineUp);
REGISTER(UIPopup_GachaLineUpSelect, "P_GachaLineUpSelect_canvas");

void UIUnit_GachaLineUp::UpdateContent(const GachaLineUpData& row)
{
    m_data = row;
    const bool showsMarks = !row.IsEmpty && !m_isSelectSlot;
    m_txtName->text = row.Name;
    m_objNameGroup->SetActive(showsMarks);
    m_objSelect->SetActive(showsMarks && row.IsSelect);
    m_objDim->SetActive(showsMarks && row.IsDim);
    m_objEmpty->SetActive(row.IsEmpty);
    if (row.Thumbnail.empty())
        m_rawThumbnail->object->SetActive(false);
    else
        RemotePicture(m_rawThumbnail, row.Thumbnail);
}

void UIUnit_GachaLineUp::OnClickUnit()
{
    UIPopup_GachaLineUpSelect* popup = object->FindAbove<UIPopup_GachaLineUpSelect>();
    if (popup && !m_data.IsEmpty)
        popup->OnSelectGachaLineUp(m_data.Index);
}

void UIPopup_GachaLineUpSelect::SetData(Task task)
{
    const GachaData& gacha = *task.gacha;
    m_model = std::make_shared<GachaLineUpModel>(task.gacha, task.choice);
    onChangeLineUp = std::move(task.onChangeLineUp);
    SetGachaPrice(gacha.ButtonName(), gacha.PriceValue[gacha.ButtonIndex]);
    m_unitCurrency->SetIcon(gacha.PriceIndex[gacha.ButtonIndex]);
    UpdateLineUpList();
    m_scrollView->JumpTo(0);
}

void UIPopup_GachaLineUpSelect::SetGachaPrice(std::string buttonName, int32_t price)
{
    m_txtButtonName->text = std::move(buttonName);
    m_txtPriceValue->text = FormatTag("System.Summons_Default_00.Name", price);
}

void UIPopup_GachaLineUpSelect::UpdateLineUpList()
{
    m_scrollView->SetContents<UIUnit_GachaLineUp>(m_model->GetLineUpList());
    SetSelectList(m_model->GetSelectLineUpList());
    m_objBtnCover->SetActive(!m_model->IsMaxSelect());
}

void UIPopup_GachaLineUpSelect::SetSelectList(const std::vector<GachaLineUpData>& chosen)
{
    for (size_t place = 0; place < m_unitSelectLineUp.size(); ++place) {
        m_unitSelectLineUp[place]->SetSelectSlot(true);
        m_unitSelectLineUp[place]->UpdateContent(place < chosen.size() ? chosen[place] : GachaLineUpData());
    }
}

void UIPopup_GachaLineUpSelect::OnSelectGachaLineUp(int32_t index)
{
    if (m_model && !m_storing.IsPending() && m_model->SelectLineUp(index))
        UpdateLineUpList();
}

void UIPopup_GachaLineUpSelect::OnClickOk()
{
    if (!m_model || m_storing.IsPending())
        return;
    if (!m_model->IsMaxSelect())
        return Notice("System.Summons_Custom_02.Name");
    if (!m_model->IsUpdateLineUp())
        return UIPopup_GachaSummon::Open(m_model->GetGachaData());

    StoreLineUp(ThenIfHere{this, [gacha = m_model->GetGachaData()] { UIPopup_GachaSummon::Open(gacha); }});
}

void UIPopup_GachaLineUpSelect::OnClickClose()
{
    if (m_model && m_model->IsUpdateLineUp() && !m_storing.IsPending())
        StoreLineUp({});
    Close();
}

// After a refusal nothing runs and the choice stays unsaved, so the player never pays for another line-up than the one
// on the screen.
void UIPopup_GachaLineUpSelect::StoreLineUp(Then<> stored)
{
    const std::vector<int32_t> indexes = m_model->GetSelectLineUpIndexes();
    const auto onStored = [model = m_model, indexes, changed = onChangeLineUp, stored] {
        model->OnStored(indexes);
        changed();
        stored();
    };
    m_storing =
        NetworkManager::WEB<ItemCalls>()->SendGachaCustom(m_model->GetGachaData()->Index(), indexes, {this, onStored});
}
