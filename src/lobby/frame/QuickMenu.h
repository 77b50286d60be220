#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "core/text/StringDefine.h"
#include "core/time/DateTime.h"
#include "engine/scene/Child.h"
#include "lobby/frame/QuickMenuInfo.h"

class UIUnit_NewMark;

// The entries of the quick menu that the player may see.
struct QuickmenuModel {
    void Init();

    std::vector<QuickMenuInfo> CollectedQuickMenuInfo;
};

// One entry of the quick menu. Its lock covers the button.
class UIUnit_QuickMenu : public UIBase {
public:
    static constexpr std::string_view ATLAS_NAME = StringDefine::CanvasAtlas_Quickmenu;

    void SetImage(std::string spriteName);
    void SetName(std::string name);
    void SetNewMark(NewMarkUIType type);
    void SetLockMsg(std::string message);

    void SetShortCutData(GameData::ShortCutData target) { m_shortcutData = std::move(target); }

    void SetOnClickCallback(Then<> clicked) { onClickCallback = std::move(clicked); }

    // Locks the entry while its row of the contents-unlock table is not open. The entry of the black-dia exchange
    // follows the exchange's week instead, and counts down to its opening.
    void TempLock(int32_t contentsUnlockIndex);

    void TempLock() { TempLock(m_contentsUnlockIndex); }

private:
    void LockByExchangeWeek();
    void LockUntil(DateTime end, std::string_view tag, Then<> over);
    void OnClickMenu();

    GameData::ShortCutData m_shortcutData;
    Then<> onClickCallback;
    int32_t m_contentsUnlockIndex = 0;

    Child<SceneObject> m_objLock;
    Child<Text> m_txtLockMsg;
    Child<Image> m_imgIcon;
    Child<Text> m_txtName;
    Child<UIUnit_NewMark> m_unitNewMark;
    FIELDS_OF(UIUnit_QuickMenu, UIBase, m_objLock, m_txtLockMsg, m_imgIcon, m_txtName, m_unitNewMark)
    METHODS(UIUnit_QuickMenu, OnClickMenu)
};

// The list of shortcuts that drops down from the top menu.
class UIPage_QuickMenuGroup : public UIBase {
public:
    // Fills the menu, and leaves it closed.
    void Initialize() override;

    void OnClickQuickMenu();
    void HideQuickMenu();
    void OnCreated() override;

    bool IsShow = false;

private:
    void OnChangedQuickMenu(const std::vector<QuickMenuInfo>& entries);

    std::vector<Ref<UIUnit_QuickMenu>> m_units;

    Ref<SceneObject> m_template;
    Child<SceneObject> m_objRoot;

    // Takes the taps beside the menu, which close it.
    Child<SceneObject> m_objShade;
    Child<Tween> m_twnShade;
    Child<Tween> m_twnOpen;
    FIELDS_OF(UIPage_QuickMenuGroup, UIBase, m_template, m_objRoot, m_objShade, m_twnShade, m_twnOpen)
    METHODS(UIPage_QuickMenuGroup, HideQuickMenu)
};
