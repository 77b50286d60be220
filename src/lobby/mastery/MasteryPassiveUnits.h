#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

#include <memory>
#include <vector>

class FighterMasteryPassiveData;

// The picture and the description of a mastery passive.
class UIUnit_FighterMasteryPassive : public UIBase {
public:
    // Null shows nothing.
    void SetData(const FighterMasteryPassiveData* passive);

private:
    Child<RawImage> m_rawThumbnail;
    Child<Text> m_txDesc;
    FIELDS_OF(UIUnit_FighterMasteryPassive, UIBase, m_rawThumbnail, m_txDesc)
};

// One passive of the list. Its taps go to the scene, and it follows the mastery manager's announcements.
class UIUnit_FighterMasteryPassiveSlot : public GridCell, public IHandleMessage {
public:
    void UpdateContent(const std::shared_ptr<FighterMasteryPassiveData>& data);
    void OnClickSlot();
    void OnClickEquip();

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowMarks();

    std::shared_ptr<FighterMasteryPassiveData> m_data;

    Child<UIUnit_FighterMasteryPassive> m_unitPassive;
    Child<SceneObject> m_objEquiped;
    Child<SceneObject> m_objLock;
    Child<Text> m_txUnlockLevel;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objEquipButton;
    FIELDS_OF(UIUnit_FighterMasteryPassiveSlot, GridCell, m_unitPassive, m_objEquiped, m_objLock, m_txUnlockLevel,
              m_objSelect, m_objEquipButton)
    METHODS(UIUnit_FighterMasteryPassiveSlot, OnClickSlot, OnClickEquip)
};

// A fighter's passives, below the one that is selected.
class UIUnit_FighterMasteryEquipPassive : public UIBase {
public:
    void SetList(std::vector<std::shared_ptr<FighterMasteryPassiveData>> passives);

    void SetSelected(const FighterMasteryPassiveData* passive);

private:
    Child<UIUnit_FighterMasteryPassive> m_unitEquip;

    // Lies over the selected passive. Without it, a locked one would look like a bonus that the fighter has.
    Child<SceneObject> m_objEquipLock;

    Child<ScrollGrid> m_scrollView;
    FIELDS_OF(UIUnit_FighterMasteryEquipPassive, UIBase, m_unitEquip, m_objEquipLock, m_scrollView)
};
