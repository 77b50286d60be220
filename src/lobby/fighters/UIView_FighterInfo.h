#pragma once
#include "app/ui/TopMenuSubject.h"
#include "app/ui/UIBase.h"
#include "app/widgets/SoundWidgets.h"
#include "app/widgets/SpineManager.h"
#include "data/model/fighters/Cards.h"
#include "engine/ui/Toggle.h"
#include "lobby/fighters/FighterInfoUnits.h"
#include "lobby/fighters/UIUnit_FighterFatigueInfo.h"
#include "lobby/fighters/UIUnit_SkillScrollView.h"
#include "lobby/mastery/UIUnit_FighterMastery.h"
#include "lobby/mastery/UIUnit_FighterMasteryExchangePoint.h"

#include <vector>

// One fighter's picture, stats, skills and profile, with the ways to practice and to the mastery.
class UIView_FighterInfo : public UIBase, public TopMenuSubject {
public:
    static constexpr int32_t FIGHTERMASTERY_WEBVIEW_ONESHOT = 102;

    void Initialize() override;
    bool EscapeEvent() override;

    int32_t TopMenuFighterIndex() const override { return MasteryCharacterIndex; }

    // Fills the view and selects the status tab. The card must have its mastery record.
    void OnChangedFighter(CharacterData::CardPtr card);

    // Ignores a tab that doesn't exist.
    void OnChangedTab(int32_t tab);

    // Shows the fighter's mastery. If a cartridge has arrived for a closed one, this opens it, with a ceremony.
    void SetMasteryData();

    void SetActiveMasteryOpenNoti(bool active) { m_objMasteryOpenNoti->SetActive(active); }

    void OnClickMasteryOpenNoti() { SetActiveMasteryOpenNoti(false); }

    void OnClickPractice();
    void OnClickSkillPreview();

    int32_t MasteryCharacterIndex = 0;

private:
    void SetSpine(int32_t fighterIndex);
    void PlayFighterSound();
    void OpenMastery();
    void OnMasteryOpened();

    CharacterData::CardPtr m_character;

    Child<SpineManager> m_spineManager;
    Child<UIUnit_BattleStatGroup> m_fighterBattleStatGroup;
    Child<UIUnit_FighterNameTag> m_nameTag;
    Child<UIUnit_FighterProfile_canvas> m_profile;
    Child<UIUnit_SkillScrollView> m_skill;
    std::vector<Child<Toggle>> m_toggles = Parts<Toggle>(3);
    Child<UIUnit_FighterMastery> m_unitMastery;
    Child<SceneObject> m_objMasteryOpenNoti;
    Child<Text> m_txtMasteryOpenDesc;
    Child<UIUnit_FighterFatigueInfo> m_unitFatigueInfo;
    Child<UIUnit_FighterMasteryExchangePoint> m_unitMateryExchange;

    // Without this the fighter's voice doesn't play either.
    Ref<UIUnit_FadeInBGM> m_unitFadeInBGM;
    FIELDS_OF(UIView_FighterInfo, UIBase, m_spineManager, m_fighterBattleStatGroup, m_nameTag, m_profile, m_skill,
              m_toggles, m_unitMastery, m_objMasteryOpenNoti, m_txtMasteryOpenDesc, m_unitFatigueInfo,
              m_unitMateryExchange, m_unitFadeInBGM)
    METHODS(UIView_FighterInfo, OnClickMasteryOpenNoti, OnClickPractice, OnClickSkillPreview)
};
