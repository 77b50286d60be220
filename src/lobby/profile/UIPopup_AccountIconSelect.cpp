#include "lobby/profile/UIPopup_AccountIconSelect.h"

#include "app/widgets/RemotePicture.h"
#include "core/ids/lobby.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/account/AccountIconFrameTable.h"
#include "data/tables/account/AccountIconTable.h"
#include "economy/inventory/AccountIconManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PlayerCalls.h"

REGISTER(UIUnit_AccountIconSlot);
REGISTER(UIPopup_AccountIconSelect, "P_AccountIconSelect_canvas");

void UIUnit_AccountIconSlot::UpdateContent(const AccountIconViewData& cell)
{
    m_objFrameGroup->SetActive(!cell.IsEmpty && cell.Type == AccountIconType::Icon);
    m_objSelect->SetActive(cell.IsSelect);
    RemotePicture(m_rawIcon, cell.ThumbnailPath);
    RemotePicture(m_rawIconBg, cell.ThumbnailBgPath);
}

void UIPopup_AccountIconSelect::SetData(Then<> confirm)
{
    const profileInfo& look = MyInfo::Instance()->GetAccountIconInfo();
    m_confirm = std::move(confirm);
    m_icons = {.chosen = {AccountIconType::Icon, look.iconIndex, look.iconItemNo}};
    m_frames = {.chosen = {AccountIconType::Frame, look.iconFrameIndex, look.iconFrameItemNo}};
    m_toggleIcon->SetQuietly(true);
    ShowTab(AccountIconType::Icon);
}

void UIPopup_AccountIconSelect::ShowTab(AccountIconType type)
{
    m_type = type;
    Refresh();
    m_scrollView->JumpTo(0);
    if (TabOf(type).cells)
        return;
    const Then<> received = ThenIfHere{this, [this, type] { TakeOwnedList(type); }};
    if (type == AccountIconType::Icon)
        NetworkManager::WEB<PlayerCalls>()->SendProfileIconInfo(received);
    else
        NetworkManager::WEB<PlayerCalls>()->SendProfileIconFrameInfo(received);
}

template <class Table, class Owned>
static std::vector<AccountIconViewData> ListIconCells(AccountIconType type, const Owned& owned)
{
    std::vector<AccountIconViewData> cells;
    for (const auto* row : Table::GetDefaultIconList())
        cells.emplace_back(type, row->index(), 0);
    for (const auto& item : owned)
        cells.emplace_back(type, item->Index, item->No);
    return cells;
}

void UIPopup_AccountIconSelect::TakeOwnedList(AccountIconType type)
{
    const AccountIconManager& owned = *AccountIconManager::Instance();
    if (type == AccountIconType::Icon)
        m_icons.cells = ListIconCells<TableData::AccountIconTable>(type, owned.OwnIconDataList);
    else
        m_frames.cells = ListIconCells<TableData::AccountIconFrameTable>(type, owned.OwnFrameDataList);
    Refresh();
}

void UIPopup_AccountIconSelect::Refresh()
{
    constexpr size_t LeastCells = 24;
    const Tab& tab = TabOf(m_type);
    std::vector<AccountIconViewData> cells = tab.cells.value_or(std::vector<AccountIconViewData>());
    for (AccountIconViewData& cell : cells)
        cell.IsSelect = cell.Index == tab.chosen.Index && cell.No == tab.chosen.No;
    if (tab.cells && cells.size() < LeastCells)
        cells.resize(LeastCells);
    m_scrollView->SetContents<UIUnit_AccountIconSlot>(std::move(cells));
    m_unitPreview->SetAccountIcon(&m_icons.chosen, &m_frames.chosen);
    m_txtName->text = m_type == AccountIconType::Icon ? tab.chosen.IconName : tab.chosen.FrameName;
}

void UIPopup_AccountIconSelect::OnClickIcon(bool isOn)
{
    if (isOn)
        ShowTab(AccountIconType::Icon);
}

void UIPopup_AccountIconSelect::OnClickFrame(bool isOn)
{
    if (isOn)
        ShowTab(AccountIconType::Frame);
}

void UIPopup_AccountIconSelect::OnSelectAccountIcon(int32_t entry)
{
    Tab& tab = TabOf(m_type);
    if (!tab.cells || entry < 0 || entry >= std::ssize(*tab.cells))
        return;
    tab.chosen = (*tab.cells)[entry];
    Refresh();
}

void UIPopup_AccountIconSelect::OnConfirmApply()
{
    const profileInfo look{m_icons.chosen.Index, m_icons.chosen.No, m_frames.chosen.Index, m_frames.chosen.No};
    const auto accepted = [this] {
        m_confirm();
        Close();
    };
    NetworkManager::WEB<PlayerCalls>()->SendProfileInfoUpdate(look, ThenIfHere{this, accepted});
}
