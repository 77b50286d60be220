#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/goods/Goods.h"

class TweenReset;

// Presents the results of a summon one after another, each with its fighter. A tap shows the next.
class UIPopup_GetFighterAction : public PopupBase {
public:
    // `ended` runs after the last result, or when the player skips the rest.
    static void Open(Then<> ended, std::vector<GameData::Goods> rewards);

    void OnClickClose() override { OnClickSkip(); }

private:
    void SetData(Then<> ended, std::vector<GameData::Goods> rewards);
    void SetGetFighterAction();
    void InitAction();
    void OnClickScreen();
    void OnClickSkip();

    Then<> onActionSkip;
    std::vector<GameData::Goods> m_rewardList;
    size_t m_orderIndex = 0;

    Child<TweenReset> m_twnPlayer;
    std::vector<Child<SceneObject>> m_objEffect;
    std::vector<Child<Text>> m_txtFighterName;
    Child<RawImage> m_rawCatridge;
    Child<RawImage> m_rawMiddleFighter;
    Child<AudioSource> m_audioEffect;
    FIELDS_OF(UIPopup_GetFighterAction, PopupBase, m_twnPlayer, m_objEffect, m_txtFighterName, m_rawCatridge,
              m_rawMiddleFighter, m_audioEffect)
    METHODS(UIPopup_GetFighterAction, OnClickScreen, OnClickSkip)
};
