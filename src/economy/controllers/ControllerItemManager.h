#pragma once
#include "app/ui/Then.h"
#include "core/patterns/CallbackListener.h"
#include "core/patterns/ComponentSingleton.h"

#include <memory>
#include <optional>

namespace GameData {
class ControllerItemData;
class MysteryBoxData;
} // namespace GameData

// Holds the account's controllers and mystery boxes, and tells the server when a timed level-up has run out.
class ControllerItemManager : public ComponentSingleton<ControllerItemManager> {
public:
    using Item = std::shared_ptr<GameData::ControllerItemData>;
    using ItemList = std::vector<Item>;
    using MysteryBoxList = std::vector<std::shared_ptr<GameData::MysteryBoxData>>;
    using ItemListeners = CallbackListener<const ItemList&>;
    using MysteryBoxListeners = CallbackListener<const MysteryBoxList&>;

    // These listeners get whether a level-up is running, and its item or null.
    using LevelUpListeners = CallbackListener<bool, Item>;

    const ItemList& ControllerItemDatas() const { return m_controllerItemDatas; }

    // These two first clear the marks that a list on screen left on the items. An unknown id gives null.
    const ItemList& GetControllerItemDatas();
    Item GetControllerItemData(int64_t assetId);

    // Returns the equipped item's record in the list, or null.
    Item GetEquipControllerItemData() const;

    Item LevelUpControllerItemData() const { return m_levelUpControllerItemData; }

    bool IsLevelingItem() const { return m_isLevlingItem; }

    bool IsLevelingOtherControllerItem(int64_t assetId) const;

    // Tells whether a controller has points from a level that the player hasn't placed yet.
    bool HasStatPoints() const;

    // These four tell the item listeners. With `checkLevelUp`, as in the last one, the watch moves to a running
    // level-up among the given items, or ends when there is none. A whole list does the same without it, unless the
    // watched level-up is over and its end still has to be reported.
    void SetControllerItemDatas(ItemList items, bool checkLevelUp);
    void AddControllerItemData(Item item);
    void UpdateControllerItemData(Item item, bool checkLevelUp);
    void UpdateLevelUpControllerItemData(Item item);

    // These three tell no listener. The first also puts the item into the list; null means that nothing is equipped.
    void SetEquipControllerItemData(Item item);
    void UpdateEquipControllerItemData();
    void UpdateEquipControllerItemDurability(int32_t value);

    // Tells whether the equipped item can stand another battle. Is true when nothing is equipped.
    bool CheckEquipItemDurability() const;

    // Reports the end of the watched level-up. Sends nothing when none is watched.
    void SendControllerLevelUpEnd();

    const MysteryBoxList& MysteryBoxDatas() const { return m_mysteryBoxDatas; }

    const MysteryBoxList& GetMysteryBoxDatas() const { return m_mysteryBoxDatas; }

    void SetMysetryBoxDatas(MysteryBoxList boxes);
    void AddMysteryBox(const MysteryBoxList& boxes);

    // Tells whether the player is to be told that all places for mystery boxes are taken.
    bool IsOepnMysterBoxNoti() const;

    void OpenMysterBoxNoti();

    // Replaces what runs after the server has confirmed the end of a level-up.
    void SetActionLevelUpEnd(Then<> action) { onLevelUpEnd = std::move(action); }

    // These three add a listener without calling it. It can't be removed, so it has to be an engine object or last
    // until the game restarts.
    void SetActionItemDataChanged(const ItemListeners::Callback& callback)
    {
        m_itemDataChagned.RegistListener(callback);
    }

    void SetActionLevelUpItemChanged(const LevelUpListeners::Callback& callback)
    {
        m_levelUpItemChanged.RegistListener(callback);
    }

    void SetActionMysteryBoxDataChanged(const MysteryBoxListeners::Callback& callback)
    {
        m_mysteryBoxDataChagned.RegistListener(callback);
    }

    void OnFrame() override;

    FIELDS_OF(ControllerItemManager, Component)

private:
    ItemList m_controllerItemDatas;
    std::optional<int64_t> m_equippedAssetId;
    Item m_levelUpControllerItemData;
    MysteryBoxList m_mysteryBoxDatas;
    bool m_isLevlingItem = false;

    // The seconds since the watched level-up was last looked at.
    float m_fTime = 0;

    Then<> onLevelUpEnd;
    ItemListeners m_itemDataChagned;
    LevelUpListeners m_levelUpItemChanged;
    MysteryBoxListeners m_mysteryBoxDataChagned;
};
