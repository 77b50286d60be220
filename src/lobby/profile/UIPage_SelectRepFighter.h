#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/base/Event.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

#include <optional>

// What a cell of the lobby's decorations shows.
struct LobbyCosmeticEntry {
    std::string name;
    std::string thumbnail;
    bool isSelect = false;
    bool isReddot = false;

    // The entry stands for no choice.
    bool isNotUse = false;

    // The goods that a long press describes. Only fighters and backgrounds have a type here.
    std::optional<GoodsType> goodsType;
    int32_t index = 0;
};

// A lobby fighter, a background, a voice or a piece of music in its list.
class UIUnit_RepFighter : public GridCell {
public:
    void UpdateContent(const LobbyCosmeticEntry& entry);
    void OnCreated() override;

private:
    void OnHoldSlot();

    LobbyCosmeticEntry m_itemData;

    Child<RawImage> m_rawThumbnail;
    Child<Text> m_txtName;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objReddot;
    Child<SceneObject> m_objNotUse;
    FIELDS_OF(UIUnit_RepFighter, GridCell, m_rawThumbnail, m_txtName, m_objSelect, m_objReddot, m_objNotUse)
};

// The profile's page on which the player chooses the lobby's fighter, background, voice and music. It only shows the
// list of the open tab, and reports taps.
class UIPage_SelectRepFighter : public UIBase {
public:
    // Goes to the fighters' tab without raising `tabChosen`, and empties the list.
    void Initialize() override;

    void SetList(std::vector<LobbyCosmeticEntry> entries);

    // Ends the sample that is playing, and plays this one.
    void PlayVoice(std::string_view path);

    void OnCreated() override;

    Event<LobbyFighterType> tabChosen;

    // Raised with the entry's position in the list.
    Event<int32_t> entryChosen;

    Event<> onChangeRepFighterConfirm;
    Event<> onChangeRepFighterCancel;

private:
    void OnClickTabCallback(LobbyFighterType type);

    void OnClickSlot(int32_t entry) { entryChosen.Raise(entry); }

    void OnClickConfirm() { onChangeRepFighterConfirm.Raise(); }

    void OnClickCancel() { onChangeRepFighterCancel.Raise(); }

    // In the order of LobbyFighterType.
    std::vector<Child<Toggle>> m_unitTaps = Parts<Toggle>(4);

    Child<ScrollGrid> m_scrollView;
    Ref<AudioSource> m_audioSource;
    FIELDS_OF(UIPage_SelectRepFighter, UIBase, m_unitTaps, m_scrollView, m_audioSource)
    METHODS(UIPage_SelectRepFighter, (OnClickSlot, m_scrollView), OnClickConfirm, OnClickCancel)
};
