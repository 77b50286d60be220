#include "battle/ui/pad/UIUnit_SkillButton.h"

#include "app/messages/Telegram.h"
#include "app/messages/TelegramCenter.h"
#include "app/scenes/SceneManager.h"
#include "app/services/HapticUtil.h"
#include "app/widgets/UITextureLoader.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/text/NumericStringPool.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/fighters/SkillProto.h"
#include "modes/tutorial/TutorialController.h"

REGISTER(UIUnit_SkillButton);

void UIUnit_SkillButton::Initialize()
{
    UIBase::Initialize();
    if (!m_uiActionButton)
        m_uiActionButton = object->FindBelow<UIActionButton>(Which::All);
    m_bIsEnoughRagePoint = false;
    IsSwapDerivedSkill = false;
    ClearData();
    SetEffects();
    CanvasExts::SafeSetText(m_lblCoolTime, "");
    EngineExts::SafeSetActive(m_lblCoolTime, true);
    EngineExts::SafeSetActive(m_objDisableCover, false);
    EngineExts::SafeSetActive(m_rawCoolTime, false);
    EngineExts::SafeSetActive(m_derivedSkillButton, false);
    OwnAccountID.clear();
}

void UIUnit_SkillButton::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UISkllButtonDisable);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIChange_SkillButtonIcon);
}

// A hidden button must still hear that its outside cooldown has ended.
void UIUnit_SkillButton::OnDisabled()
{
    if (!m_cooltimeTimer)
        TelegramCenter::Instance()->RemoveObserver(this);
}

void UIUnit_SkillButton::OnDestroyed()
{
    TelegramCenter::Instance()->RemoveObserver(this);
    UIBase::OnDestroyed();
}

// --- The skill ---

void UIUnit_SkillButton::SetData(const ::Skill* targetSkill)
{
    IsSwapDerivedSkill = false;
    Skill = targetSkill;
    SetDerivedSkillButton();
    SetState(Skill ? Skill->m_animationState : AnimationState::None);
    CanvasExts::SafeSetText(m_lblCoolTime, "");
    CheckCoolTime();
    CheckRagePoint();
    SetEffects();
    if (Skill && Skill->skillData())
        SetIcon(Skill->skillData()->iconPath, {1, 1, 1});
    SetActive(targetSkill);
}

void UIUnit_SkillButton::SetData(bool isActive)
{
    m_bIsEnoughRagePoint = true;
    SetActive(isActive);
    CanvasExts::SafeSetText(m_lblCoolTime, "");
    CheckCoolTime();
}

AnimationState UIUnit_SkillButton::State() const
{
    return m_uiActionButton ? m_uiActionButton->state : AnimationState::None;
}

void UIUnit_SkillButton::SetState(AnimationState state)
{
    if (m_uiActionButton)
        m_uiActionButton->state = state;
}

void UIUnit_SkillButton::SetDerivedSkillButton()
{
    if (!Skill)
        return;
    m_derivedSkill01 = Skill->m_derivedSkill01.Get();
    if (m_derivedSkill01 && m_derivedSkillButton) {
        m_derivedSkillButton->Initialize();
        m_derivedSkillButton->SetOwnAccountID(OwnAccountID);
        m_derivedSkillButton->SetData(m_derivedSkill01.Get());
        m_derivedSkillButton->SetState(AnimationState::DerivedSkill);
    }
    SetToggleDerivedSkillButton(false);
}

// The buttons are shrunk away instead of switched off, which would release a finger that is still down.
void UIUnit_SkillButton::SetToggleDerivedSkillButton(bool value)
{
    constexpr Vec3 shown{1, 1, 1};
    IsSwapDerivedSkill = value;
    transform->SetLocalScale(value ? Vec3() : shown);
    if (m_derivedSkill01 && m_derivedSkillButton)
        m_derivedSkillButton->transform->SetLocalScale(value ? shown : Vec3());
}

void UIUnit_SkillButton::SetIcon(std::string_view skillIconPath, Vec3 scale)
{
    if (m_rawSkill) {
        m_rawSkill->transform->SetLocalScale(scale);
        UITextureLoader::StartLoad(m_rawSkill, skillIconPath, [self = Ref(this)](RawImage*, bool) {
            if (self)
                self->OnLoadCompleted();
        });
    }
    ShowSkillKind();
}

void UIUnit_SkillButton::OnLoadCompleted()
{
    const bool needsBattleMode =
        m_skillSlotType == SkillSlotType::ActiveSkill_3 || m_skillSlotType == SkillSlotType::UltimateSkill;
    if (SceneManager::IsCurrentScene(SceneType::Multi_Duel))
        SetActive(true);
    else if (InGameManager::ModeType == ModeType::None && needsBattleMode)
        SetActive(false);
}

static std::string_view SkillKindSpriteName(SkillKindType kind)
{
    switch (kind) {
    case SkillKindType::Hit: return "Icon_skilltype_attack";
    case SkillKindType::Blast: return "Icon_skilltype_wind";
    case SkillKindType::Catch: return "Icon_skilltype_catch";
    case SkillKindType::Buff: return "Icon_skilltype_buff";
    case SkillKindType::Charging: return "Icon_Skilltype_Charge";
    default: return "";
    }
}

void UIUnit_SkillButton::ShowSkillKind()
{
    const std::string_view sprite = Skill ? SkillKindSpriteName(Skill->SkillKindType()) : "";
    if (sprite.empty())
        EngineExts::SafeSetActive(m_imgSkillKind, false);
    else
        CanvasExts::SafeSetSprite(m_imgSkillKind, StringDefine::CanvasAtlas_InGame, std::string(sprite));
}

// --- Cooldown and availability ---

void UIUnit_SkillButton::CheckCoolTime()
{
    m_bIsCoolTime = m_cooltimeTimer ? m_disableCooltime > 0 : Skill && Skill->remainCoolTime() > Fixed64::Zero;
    InnerUpdateState();
}

void UIUnit_SkillButton::CheckRagePoint()
{
    if (Skill)
        m_bIsEnoughRagePoint = Skill->CheckUseGauge();
    InnerUpdateState();
}

void UIUnit_SkillButton::InnerUpdateState()
{
    const AnimationState state = State();
    const bool isBasic =
        state == AnimationState::Combo || state == AnimationState::Guard || state == AnimationState::Roll;
    const bool isCastable = isBasic || (Skill && Skill->CheckCastingCondition());
    const bool isReady = isCastable && m_bIsEnoughRagePoint && !m_bIsCoolTime;
    const bool isMaxMode = Skill && Skill->Owner() && Skill->Owner()->HasCondition(ActorConditions::MaxMode);
    EngineExts::SafeSetActive(m_rawCoolTime, m_bIsCoolTime);
    EngineExts::SafeSetActive(m_objDisableCover, !isReady || m_isDisable);
    EngineExts::SafeSetActive(m_objFinishEffect, isReady && isMaxMode);
    if (m_lblCoolTime && IsEndOfCooltime())
        m_lblCoolTime->text.clear();
}

bool UIUnit_SkillButton::IsEndOfCooltime() const
{
    return !(m_cooltimeTimer && m_disableCooltime > 0) && (!Skill || Skill->IsEndOfCoolTime());
}

float UIUnit_SkillButton::GetRemainCooltime() const
{
    const float outside = m_cooltimeTimer ? std::max(m_disableCooltime, 0.0f) : 0;
    return GetLongTime(outside, Skill ? float(Skill->remainCoolTime()) : 0);
}

void UIUnit_SkillButton::OnFrame()
{
    // The state is read first, because the check forgets a cooldown that has just ended.
    const bool wasCooling = m_bIsCoolTime;
    if (Skill || m_cooltimeTimer)
        CheckCoolTime();
    if (!wasCooling && !m_bIsCoolTime)
        return;
    if (State() == AnimationState::Combo) {
        EngineExts::SafeSetActive(m_objDisableCover, m_isDisable);
        EngineExts::SafeSetActive(m_rawCoolTime, m_isDisable);
    } else if (IsEndOfCooltime()) {
        Flash();
        CheckRagePoint();
    } else {
        ShowRemainingCooldown();
    }
}

void UIUnit_SkillButton::ShowRemainingCooldown()
{
    const float remaining = GetRemainCooltime();
    const float full = Skill ? float(Skill->SkillCoolTime()) : 0;
    CanvasExts::SafeSetText(m_lblCoolTime, NumericStringPool::GetCommaNumber(remaining));
    CanvasExts::SafeSetFillAmount(m_rawCoolTime, full > 0 ? 1 - remaining / full : 0);
}

void UIUnit_SkillButton::SetDisableState(bool isDisable)
{
    m_isDisable = isDisable;
    if (!isDisable)
        m_disableCooltime = 0;
    CheckCoolTime();
    if (m_uiActionButton && TutorialController::Processing)
        m_uiActionButton->SetLock(isDisable);
}

void UIUnit_SkillButton::ClearData()
{
    m_cooltimeTimer = nullptr;
    SetDisableState(false);
}

void UIUnit_SkillButton::ProcessSkillButtonDisable(const Timer* targetObject, AnimationState animationState,
                                                   float coolTime)
{
    if (animationState != State())
        return;
    SetCooltimeData(targetObject, coolTime);
    CheckCoolTime();
}

// Of two timers, the one that runs longer wins.
void UIUnit_SkillButton::SetCooltimeData(const Timer* targetObject, float coolTime)
{
    if (targetObject != m_cooltimeTimer && coolTime <= m_disableCooltime)
        return;
    if (coolTime <= 0)
        return ClearData();
    m_cooltimeTimer = targetObject;
    m_disableCooltime = coolTime;
    SetDisableState(true);
}

void UIUnit_SkillButton::HandleMessage(const Telegram& msg)
{
    if (msg.message == TelegramMessage::UI::UISkllButtonDisable) {
        const std::optional<Timer*> timer = msg.dataArgs.Get<Timer*>(0);
        const std::optional<int32_t> state = msg.dataArgs.Get<int32_t>(1);
        const std::optional<float> seconds = msg.dataArgs.Get<float>(2);
        if (timer && state && seconds)
            ProcessSkillButtonDisable(*timer, AnimationState(*state), *seconds);
        return;
    }
    const bool isOwners = Skill && Skill->Owner() && Skill->Owner()->entityID() == msg.dataLong;
    if (isOwners && Skill->state() == AnimationState(msg.dataInt))
        SetIcon(msg.dataString, msg.dataVector);
}

// --- Feedback ---

void UIUnit_SkillButton::SetEffects()
{
    EngineExts::SafeSetActive(m_objTouchEffect, false);
    EngineExts::SafeSetActive(m_objFinishEffect, false);
}

void UIUnit_SkillButton::Flash()
{
    EngineExts::SafeSetActive(m_objTouchEffect, false);
    EngineExts::SafeSetActive(m_objTouchEffect, true);
}

void UIUnit_SkillButton::OnPress(bool bPress)
{
    if (!bPress || m_isDisable)
        return;
    Flash();
    if (OwnAccountID == MyInfo::Account()->AccountID)
        HapticUtil::VibratePeek();
}

// --- Nothing calls these yet ---

bool UIUnit_SkillButton::IsAisAvailable() const
{
    return object->IsActiveInHierarchy();
}
