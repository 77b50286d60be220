#include "lobby/UIUnit_HelpButton.h"

#include "data/tables/system/HelpTable.h"

REGISTER(UIUnit_HelpButton);

void UIUnit_HelpButton::SetData(int32_t helpIndex)
{
    m_index = helpIndex;
    SetActive(TableData::HelpTable::Find(helpIndex));
}

void UIUnit_HelpButton::OnClickHelp()
{
    TableData::HelpTable::ShowWebView(m_index, AskedBy::Player);
}
