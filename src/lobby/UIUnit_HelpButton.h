#pragma once
#include "app/ui/UIBase.h"

// Opens a page of the guide.
class UIUnit_HelpButton : public UIBase {
public:
    // Names the row of the help table, and shows the button only when that row exists.
    void SetData(int32_t helpIndex);

    int32_t m_index = 0; // the row of HelpTable

private:
    void OnClickHelp();

    FIELDS_OF(UIUnit_HelpButton, UIBase, m_index)
    METHODS(UIUnit_HelpButton, OnClickHelp)
};
