#include "battle/skillfx/linked/SkillEffectInputKeyHoldLinkedSkill.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/skills/SkillPath.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/skillfx/linked/SkillLink.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/SkillProto.h"

REGISTER(SkillEffectInputKeyHoldLinkedSkill);

namespace {
// Tells whether two floats differ by no more than rounding.
bool IsAllButEqual(float a, float b)
{
    return std::abs(a - b) < 1e-6f * std::max(std::abs(a), std::abs(b));
}

void TellChargeDisplay(const Actor* owner, TelegramMessage::UI message, float progress = 0)
{
    Telegram telegram(0, 0, message, progress);
    telegram.dataLong = owner ? owner->entityID() : 0;
    MessageDispatcher::DispatchMessageToScene(telegram);
    MessageDispatcher::DispatchMessageToCenter(telegram);
}

void SetHoldInputCasting(Actor* owner, bool isCharging)
{
    if (owner && owner->animationDriver)
        owner->animationDriver->SetInputSkillCasting(isCharging);
}
} // namespace

void SkillEffectInputKeyHoldLinkedSkill::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    m_fullChargeEffectPath = TableData::GameInfoModeTable::GetString(GameInfoModeType::Charging_Lv_02_Effect,
                                                                     StringDefine::FX_ChargingMax_FullPath);
}

void SkillEffectInputKeyHoldLinkedSkill::JoinSkill(Skill& skill)
{
    skill.InputKeyLinkedHoldSkill = this;
}

void SkillEffectInputKeyHoldLinkedSkill::Reset()
{
    SkillEffectBase::Reset();
    m_timeline.intVariable = 0;
    m_timeline.floatVariable = 0;
    m_timeline.boolVariable = false;
    m_timeline.bool2Variable = false;
    m_isEffectOnce = false;
}

void SkillEffectInputKeyHoldLinkedSkill::StartEffect()
{
    SetHoldInputCasting(Owner(), true);
    m_actionButton = SkillLink::PressedButtonOf(*this);
    if (m_actionButton)
        m_actionButton->isDirty = true;

    m_timeline.intVariable = 1;
    m_timeline.floatVariable = 0;
    m_timeline.boolVariable = false;
    m_timeline.bool2Variable = bool(m_actionButton);

    m_isChargeShown = true;
    TellChargeDisplay(Owner(), TelegramMessage::UI::UIShow_ChargingSkillProgress);
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgressSuccess, false);
}

// The charge goes on past the effect's end, which lets go of the button and so causes the cast.
void SkillEffectInputKeyHoldLinkedSkill::UpdateEffect(float animationTime)
{
    SkillEffectBase::UpdateEffect(animationTime);
    if (!HasStarted() || !Owner() || !GetSkill() || !GetSkill()->isCasting())
        return;
    m_timeline.floatVariable += Time::deltaTime();
    if (!IsDirty())
        ShowCharge();
    CheckCasting();
}

void SkillEffectInputKeyHoldLinkedSkill::ShowCharge()
{
    const float progress = ChargeProgress();
    const float shown = IsCasting() ? 0 : progress;
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgressSuccess, IsAllButEqual(shown, 1));
    ShowProgress(shown);
    SkillLink::ShowIcon(*this, SkillForHoldTime(), LinkedButtonScale);

    if (m_isEffectOnce || GetSkill()->ChargingSkillType == ChargingSkillType::Loop1 || !IsAllButEqual(progress, 1))
        return;
    m_isEffectOnce = true;
    InGameManager::Instance()->CreateEffectOnPosition(m_fullChargeEffectPath, Owner()->position(), Owner());
}

void SkillEffectInputKeyHoldLinkedSkill::CheckCasting()
{
    Skill* skill = GetSkill();
    if (MustCancel())
        return skill->CancelSkill(false, false);
    if (KeepsCharging())
        return;

    m_timeline.boolVariable = true;
    Skill* reached = SkillForHoldTime();
    skill->CancelSkill(true, true);
    Owner()->battle->CastingSkill(reached, true);
}

bool SkillEffectInputKeyHoldLinkedSkill::MustCancel() const
{
    const Skill* skill = GetSkill();
    return !skill->m_isCharging || skill->m_chargingSkills.empty() || Owner()->currentSkill() != skill ||
           Owner()->HasCondition(ActorConditions::Stun);
}

bool SkillEffectInputKeyHoldLinkedSkill::KeepsCharging() const
{
    const UIActionButton* button = RememberedButton();
    if (!m_holdState && !(button && button->Pressed()))
        return false;
    const Skill* skill = GetSkill();
    if (IsAllButEqual(skill->m_keepChargeTime, -1))
        return true;

    float longest = 0;
    for (const Skill::ChargingSkillInfo& step : skill->m_chargingSkills)
        if (FloatCompare::GreaterThan(step.m_chargeTime, longest))
            longest = step.m_chargeTime;
    return FloatCompare::GreaterThan(longest + skill->m_keepChargeTime, HoldTime());
}

// In a duel both fighters' buttons come from the frame's recorded input, and any action in it keeps the charge.
// A fighter who is frozen takes no new input, but still holds the button.
UIActionButton* SkillEffectInputKeyHoldLinkedSkill::RememberedButton() const
{
    if (!RemembersButton())
        return nullptr;
    if (!SyncClock::current->m_enableSync)
        return m_actionButton;
    return Owner() && Owner()->inputController ? Owner()->inputController->ReceiveButton() : nullptr;
}

Skill* SkillEffectInputKeyHoldLinkedSkill::SkillForHoldTime() const
{
    if (!GetSkill())
        return nullptr;
    Skill* reached = nullptr;
    float best = 0;
    for (const Skill::ChargingSkillInfo& step : GetSkill()->m_chargingSkills) {
        if (FloatCompare::GreaterThan(step.m_chargeTime, HoldTime()) || FloatCompare::LessThan(step.m_chargeTime, best))
            continue;
        best = step.m_chargeTime;
        reached = step.m_skill;
    }
    return reached;
}

float SkillEffectInputKeyHoldLinkedSkill::ChargeProgress() const
{
    float done = 0;
    float total = 0;
    SkillPath path;
    const Skill* level = GetSkill() ? GetSkill()->RootSkill() : nullptr;
    while (path.Enter(level)) {
        if (!level->m_isCharging || level->m_chargingSkills.empty()) {
            level = level->m_linkedSkill;
            continue;
        }
        const Skill::ChargingSkillInfo& last = level->m_chargingSkills.back();
        total += last.m_chargeTime;
        done += level == GetSkill() ? HoldTime() : last.m_chargeTime;
        level = last.m_skill;
    }
    return total > 0 ? std::clamp(done / total, 0.0f, 1.0f) : 0;
}

void SkillEffectInputKeyHoldLinkedSkill::EndEffect()
{
    SkillEffectBase::EndEffect();
    SetHoldInputCasting(Owner(), false);
    LetGoOfButton();
    HideCharge();
    m_holdState = false;
}

// After a cast the button stays down for the next charging level. Otherwise a finger that stays down must do nothing
// more: the HUD's button is released, and in a duel, where each frame presses it again, it stays consumed.
void SkillEffectInputKeyHoldLinkedSkill::LetGoOfButton()
{
    UIActionButton* button = RememberedButton();
    m_timeline.bool2Variable = false;
    if (!button || (!IsCasting() && SyncClock::current->m_enableSync))
        return;
    button->isDirty = false;
    if (!IsCasting())
        button->m_pressed = false;
}

void SkillEffectInputKeyHoldLinkedSkill::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    if (m_isChargeShown)
        HideCharge();
}

// A rollback may lead to before the charge began or ended, and the display follows.
void SkillEffectInputKeyHoldLinkedSkill::DeSerialize()
{
    SkillEffectBase::DeSerialize();
    const bool isCharging = HasStarted() && !IsDirty();
    if (m_isChargeShown && !isCharging)
        HideCharge();
    if (!m_isChargeShown && isCharging)
        TellChargeDisplay(Owner(), TelegramMessage::UI::UIShow_ChargingSkillProgress);
    m_isChargeShown = isCharging;
    m_isEffectOnce = isCharging && IsAllButEqual(ChargeProgress(), 1);
}

void SkillEffectInputKeyHoldLinkedSkill::HideCharge()
{
    m_isChargeShown = false;
    TellChargeDisplay(Owner(), TelegramMessage::UI::UIHide_ChargingSkillProgress);
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgressSuccess, false);
    SkillLink::ShowIcon(*this, GetSkill() ? GetSkill()->RootSkill() : nullptr, {1, 1, 1});
    ShowProgress(0);
}

void SkillEffectInputKeyHoldLinkedSkill::ShowProgress(float progress) const
{
    TellChargeDisplay(Owner(), TelegramMessage::UI::UIChange_ChargingSkillProgress, progress);
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgress, progress);
}
