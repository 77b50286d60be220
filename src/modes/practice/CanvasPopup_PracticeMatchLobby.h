#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/PopupBase.h"
#include "app/widgets/FighterData.h"
#include "app/widgets/SpineManager.h"
#include "modes/practice/UIUnit_PracticeMap.h"
#include "modes/single/CanvasUnit_SingleMatchFighterScrollView.h"

// Sets up practice: the player's fighter on the left, the partner on the right, and the stage. The device remembers all
// three.
class CanvasPopup_PracticeMatchLobby : public PopupBase, public IHandleMessage {
public:
    static void Open();

    // Closes an open chooser first.
    bool EscapeEvent() override;

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Forgets the three choices. Nothing calls this yet.
    static void ResetIndexKey();

private:
    enum Side { Left, Right };

    void SetData();
    void MakeMapData();
    void SelectMap(int32_t mapIndex);
    void MakeFighterDatas();
    void PickFighters();
    void SetSpine(Side side);

    int32_t& FighterOf(Side side) { return side == Left ? leftFighterIndex : rightFighterIndex; }

    void OnClickFighterLeft() { SetFighterList(Left); }

    void OnClickFighterRight() { SetFighterList(Right); }

    void SetFighterList(Side side);
    void RefreshFighterList();
    void OnClickFighterConfirm();

    void OnClickFighterCancle() { m_objFighterList->SetActive(false); }

    void OnClickOpenMapList();
    void OnClickMap(int32_t entry);
    void RefreshMapList();
    void OnClickMapConfirm();

    void OnClickMapCancel() { m_objMapGroup->SetActive(false); }

    void OnClickStart();

    void OnClickCancel() { Close(); }

    // Card indexes; 0 stands for no fighter.
    int32_t leftFighterIndex = 0;
    int32_t rightFighterIndex = 0;

    int32_t curSelectMapIndex = 0;

    // What the choosers have marked, but the player has not confirmed yet.
    int32_t tempSelectFightIndex = 0;
    int32_t tempSelectMapIndex = 0;

    // Whether the list of fighters chooses for the left side.
    bool selectFighterIsLeft = true;

    std::vector<FighterData> cachedFighterDatas;
    std::vector<PracticeResourceMapData> cachedMapList;

    // Each of these lists has one part for each Side.
    std::vector<Child<SceneObject>> m_objNoneFighters = Parts<SceneObject>(2);
    std::vector<Child<SpineManager>> m_spineFighters = Parts<SpineManager>(2);
    std::vector<Child<Text>> m_txtFighterNames = Parts<Text>(2);

    Child<SceneObject> m_objFighterList;
    Child<CanvasUnit_SingleMatchFighterScrollView> m_fighterScrollView;
    Child<SceneObject> m_objMapGroup;
    Child<UIUnit_PracticeMapScrollView> m_unitMapScrollView;
    Child<RawImage> m_imgSelectedMap;
    Child<Text> m_txtSelectedMap;
    Child<Text> m_txtFighterListTitle;
    Child<Text> m_txtFighterListDesc;
    FIELDS_OF(CanvasPopup_PracticeMatchLobby, PopupBase, m_objNoneFighters, m_spineFighters, m_txtFighterNames,
              m_objFighterList, m_fighterScrollView, m_objMapGroup, m_unitMapScrollView, m_imgSelectedMap,
              m_txtSelectedMap, m_txtFighterListTitle, m_txtFighterListDesc)
    METHODS(CanvasPopup_PracticeMatchLobby, OnClickFighterLeft, OnClickFighterRight, OnClickFighterConfirm,
            OnClickFighterCancle, OnClickOpenMapList, (OnClickMap, m_unitMapScrollView), OnClickMapConfirm,
            OnClickMapCancel, OnClickStart, OnClickCancel)
};
