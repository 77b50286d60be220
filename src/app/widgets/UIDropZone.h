#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/controls.h"

// Marks a place onto which a card can be dropped. No template has this component yet.
class UIDropZone : public UIBase {
public:
    UIDropZoneType m_dropZoneType = UIDropZoneType::BattleCard_Base;
    FIELDS_OF(UIDropZone, UIBase, m_dropZoneType)
};
