#include "modes/tutorial/TutorialDuel.h"

#include "app/settings/OptionManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/battle.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "data/model/account/MyInfo.h"
#include "modes/practice/UIUnit_Practice.h"
#include "modes/tutorial/UIPopup_Tutorial.h"

UIPopup_Tutorial* TutorialDuel::Popup()
{
    return UIManager::Instance->FindComponent<UIPopup_Tutorial>(eUIType::P_Tutorial_canvas);
}

UIView_DuelInterface* TutorialDuel::Hud()
{
    return UIManager::Instance->FindComponent<UIView_DuelInterface>(eUIType::V_DuelInterface_canvas);
}

UIView_Controller* TutorialDuel::Pad()
{
    return UIManager::Instance->FindComponent<UIView_Controller>(eUIType::V_Controller_canvas);
}

UIUnit_Practice* TutorialDuel::PracticeTools()
{
    const UIView_DuelInterface* hud = Hud();
    return hud ? hud->object->FindBelow<UIUnit_Practice>(Which::All).Get() : nullptr;
}

Character* TutorialDuel::Pupil()
{
    return InGameManager::Instance()->currentControlCharacter();
}

Character* TutorialDuel::Opponent()
{
    return InGameManager::Instance()->currentOtherCharacter();
}

void TutorialDuel::HoldInput()
{
    Character* pupil = Pupil();
    if (!pupil)
        return;
    pupil->SetCondition(ActorConditions::InputHold);

    // A press that still waits would bring a blow once the explanation is over.
    pupil->battle->ClearReservedData();
}

void TutorialDuel::ReleaseInput()
{
    if (Character* pupil = Pupil())
        pupil->RemoveCondition(ActorConditions::InputHold);
}

void TutorialDuel::EnableOnly(PadGroup group)
{
    UIView_Controller* pad = Pad();
    if (!pad)
        return;
    const auto isOn = [group](PadGroup each) { return group == each || group == PadGroup::All; };
    pad->EnableComboButton(isOn(PadGroup::Combo));
    pad->EnableActiveSkillButtons(isOn(PadGroup::ActiveSkills));
    pad->EnableFinishSkillButton(isOn(PadGroup::Finish));
    pad->EnableUltimateSkillButton(isOn(PadGroup::Ultimate));
    pad->EnableGuardButton(isOn(PadGroup::Guard));
    pad->EnableRollButton(isOn(PadGroup::Roll));
    pad->EnableEscapeButton(isOn(PadGroup::Escape));
    pad->EnableMaxModeButton(isOn(PadGroup::MaxMode));
}

void TutorialDuel::FollowOptions()
{
    NetCodeModel::ReplaceAutoGuardOption(MyInfo::Account()->AccountID,
                                         OptionManager::Instance()->GetBool(SettingType::AutoGuard));

    // A pad that isn't shown yet asks for them when it is.
    if (UIView_Controller* pad = Pad(); pad && pad->isActive())
        pad->UpdateStorageSetting();
}

void TutorialDuel::ShowGuide(const std::string& text)
{
    if (UIView_DuelInterface* hud = Hud())
        hud->ShowMessage(text, -1, ids::Priority::Low);
}

void TutorialDuel::ClearGuide()
{
    if (UIView_DuelInterface* hud = Hud())
        hud->InitializeMessageUnit();
}

void TutorialDuel::ShowPracticeTools(bool show)
{
    if (UIView_DuelInterface* hud = Hud())
        hud->EnablePauseBtn(show);
    if (UIUnit_Practice* tools = PracticeTools())
        tools->SetActive(show);
}

void TutorialDuel::ResetPositions()
{
    if (UIUnit_Practice* tools = PracticeTools())
        tools->OnClickResetposition();
}

void TutorialDuel::FillRage()
{
    if (UIUnit_Practice* tools = PracticeTools())
        tools->OnClickRgMax();
}

void TutorialDuel::SetOpponentBehaviour(NetCodePracticeType behaviour)
{
    if (UIUnit_Practice* tools = PracticeTools())
        tools->OnClickAIBehaviour(static_cast<int32_t>(behaviour));
}

static bool BelongsToPupilsSlot(const Skill* skill, SkillSlotType slot)
{
    const Skill* root = skill ? skill->RootSkill() : nullptr;
    const Character* pupil = TutorialDuel::Pupil();
    return root && root->skillData() && pupil && root->tableIndex() == pupil->GetSkillIndex(slot);
}

bool TutorialDuel::IsOpponentHitBy(SkillSlotType slot)
{
    const Character* opponent = Opponent();
    const SkillImpactInfo* impact = opponent ? opponent->DamagedSkillImpactInfo() : nullptr;
    return impact && BelongsToPupilsSlot(impact->GetSkill(), slot);
}

bool TutorialDuel::IsPupilCasting(SkillSlotType slot)
{
    const Character* pupil = Pupil();
    return pupil && BelongsToPupilsSlot(pupil->currentSkill(), slot);
}
