#include "battle/ui/pad/UIView_Controller.h"

#include "app/messages/Telegram.h"
#include "app/messages/TelegramCenter.h"
#include "app/settings/OptionManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/input/ControllerOptionData.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/layout/ControlSettingableButton.h"
#include "core/ids/account.h"
#include "core/ids/controls.h"
#include "core/ids/fighters.h"
#include "core/ids/settings.h"
#include "core/scene/EngineExts.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/IGameRuleData.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/physics/Physics.h"
#include "engine/system/Application.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Tween.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PlayerCalls.h"

REGISTER(UIView_Controller, "V_Controller_canvas");
REGISTER(UIUnit_LinkSkillProgress);

void UIView_Controller::OnCreated()
{
    UIBase::OnCreated();
    Application::focusLost.Add(this, [this] { OnFocusLost(); });
}

void UIView_Controller::Initialize()
{
    UIBase::Initialize();
    StateHideAllSkillButton = true;
    for (UIUnit_SkillButton* button : m_skillButtons) {
        if (!button)
            continue;
        button->Initialize();
        button->SetActive(false);
    }
    for (UIUnit_SkillButton* button : BasicButtons())
        if (button)
            button->Initialize();
    ShowDerivedSkillProgress(false);
    ShowChargingSkillProgress(false);
    m_controlSettingButtons = object->FindAllBelow<ControlSettingableButton>(Which::All);
}

void UIView_Controller::OnEnabled()
{
    using enum TelegramMessage::UI;
    AllCheckCoolTime();
    AllCheckRagePoint();
    for (const auto message :
         {UIChange_LinkSkillProgress, UIChange_LinkSkillProgressSuccess, UIShow_ChargingSkillProgress,
          UIHide_ChargingSkillProgress, UIChange_SwapDerivedSkillButton})
        TelegramCenter::Instance()->AddObserver(this, message);
}

// A rollback can undo a roll, and then nobody reports the end of its cooldown.
void UIView_Controller::OnFrame()
{
    if (m_rollButton && m_rollButton->HasOutsideCooldown() && m_owner && m_owner->IsRollCoolTimeEnd())
        m_rollButton->ClearData();
}

void UIView_Controller::OnDestroyed()
{
    TelegramCenter::Instance()->RemoveObserver(this);
    UIBase::OnDestroyed();
}

void UIView_Controller::OnFocusLost()
{
    InitializeSlotButton();
    if (m_joystick)
        m_joystick->Reset();
}

void UIView_Controller::PlayTweenAnimation()
{
    if (!m_tweenPlayer)
        return;
    m_tweenPlayer->ToStart();
    m_tweenPlayer->Play();
}

// --- Binding a fighter ---

const Character* UIView_Controller::Owner() const
{
    return m_owner;
}

void UIView_Controller::SetSkillButtonData(const Character* character)
{
    using enum SkillSlotType;
    m_owner = character;
    const auto* card = character ? character->CharacterData() : nullptr;
    const std::string account = card ? card->OwnerAccountID : std::string();
    for (UIUnit_SkillButton* button : m_skillButtons) {
        if (!button)
            continue;
        button->Initialize();
        button->SetActive(false);
        button->SetOwnAccountID(account);
    }
    ButtonClearData();
    for (const auto slot :
         {ActiveSkill_1, ActiveSkill_2, ActiveSkill_3, FinishSKill, UltimateSkill, EscapeSkill, MaxModeSkill})
        SetSkillData(GetSkillButton(slot), character, slot);
    for (UIUnit_SkillButton* button : BasicButtons()) {
        if (!button)
            continue;
        button->SetData(true);
        button->SetOwnAccountID(account);
    }
    SetLockState(character);
}

void UIView_Controller::SetSkillData(UIUnit_SkillButton* button, const Character* character, SkillSlotType slotType)
{
    if (!button)
        return;
    const auto* row = character ? TableData::SkillTable::Find(character->GetSkillIndex(slotType)) : nullptr;
    const bool isAllowed =
        slotType != SkillSlotType::MaxModeSkill || InGameManager::View()->RuleData()->UseSkillMaxMode();
    const bool hasSkill = row && isAllowed && character->battle;
    button->SetData(hasSkill ? character->battle->GetSkillByTableIndex(row->IndexStringOnly()) : nullptr);
}

void UIView_Controller::ButtonClearData()
{
    for (UIUnit_SkillButton* button : {m_guardButton, m_rollButton})
        if (button)
            button->ClearData();
}

void UIView_Controller::SetLockState(const Character* character)
{
    const ControllerOptionData* options = character ? character->m_controllerOptionData.get() : nullptr;
    EngineExts::SafeSetActive(m_guardButton, !options || !options->GuardLock);
    EngineExts::SafeSetActive(m_rollButton, !options || !options->RollLock);
}

// --- Finding buttons ---

UIUnit_SkillButton* UIView_Controller::GetSkillButton(int32_t index) const
{
    return index >= 0 && index < std::ssize(m_skillButtons) ? m_skillButtons[index].Get() : nullptr;
}

UIUnit_SkillButton* UIView_Controller::GetSkillButton(SkillSlotType slotType) const
{
    return GetSkillButton(static_cast<int32_t>(slotType) - 1);
}

UIUnit_SkillButton* UIView_Controller::GetSkillButton(AnimationState state) const
{
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button && button->State() == state)
            return button;
    return nullptr;
}

UIActionButton* UIView_Controller::ComboActionButton() const
{
    return m_comboButton ? m_comboButton->m_uiActionButton.Get() : nullptr;
}

UIActionButton* UIView_Controller::GuardActionButton() const
{
    return m_guardButton ? m_guardButton->m_uiActionButton.Get() : nullptr;
}

// --- Enabling and showing ---

static void EnablePadButton(UIUnit_SkillButton* button, bool enable)
{
    if (button)
        button->SetDisableState(!enable);
}

void UIView_Controller::EnableComboButton(bool enable)
{
    EnablePadButton(m_comboButton, enable);
}

void UIView_Controller::EnableGuardButton(bool enable)
{
    EnablePadButton(m_guardButton, enable);
}

void UIView_Controller::EnableRollButton(bool enable)
{
    EnablePadButton(m_rollButton, enable);
}

void UIView_Controller::EnableActiveSkillButtons(bool enable)
{
    using enum SkillSlotType;
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button && button->m_skillSlotType >= ActiveSkill_1 && button->m_skillSlotType <= ActiveSkill_3)
            button->SetDisableState(!enable);
}

void UIView_Controller::EnableSlot(SkillSlotType slotType, bool enable)
{
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button && button->m_skillSlotType == slotType)
            return button->SetDisableState(!enable);
}

void UIView_Controller::AllCheckCoolTime()
{
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button)
            button->CheckCoolTime();
}

void UIView_Controller::AllCheckRagePoint()
{
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button)
            button->CheckRagePoint();
}

// --- Presses from code ---

void UIView_Controller::InitializeSlotButton()
{
    for (const UIUnit_SkillButton* button : m_skillButtons)
        if (button && button->m_uiActionButton)
            button->m_uiActionButton->OnPress(false);
}

// --- Held, linked and charged skills ---

void UIView_Controller::ShowDerivedSkillProgress(bool isShow)
{
    EngineExts::SafeSetActive(m_unitDerivedSkillProgress, isShow);
}

void UIView_Controller::ShowChargingSkillProgress(bool isShow)
{
    EngineExts::SafeSetActive(m_unitChargingSkillProgress, isShow);
}

void UIView_Controller::SetDerivedSkillProgress(float normalizeTime)
{
    if (m_unitDerivedSkillProgress)
        m_unitDerivedSkillProgress->SetValue(normalizeTime);
}

void UIView_Controller::SetChargingSkillProgress(float normalizeTime)
{
    if (m_unitChargingSkillProgress)
        m_unitChargingSkillProgress->SetValue(normalizeTime);
}

void UIView_Controller::HandleMessage(const Telegram& telegram)
{
    const bool isShow = telegram.message == TelegramMessage::UI::UIShow_ChargingSkillProgress;
    if (!isShow && telegram.message != TelegramMessage::UI::UIHide_ChargingSkillProgress)
        return OnLinkSkillMessage(telegram);
    const NetCodeBase* service = NetCodeManager::View();
    if (service && service->m_myActiveCharacter && service->m_myActiveCharacter->entityID() == telegram.dataLong)
        ShowChargingSkillProgress(isShow);
}

// The arguments are a skill's state, a value and the skill's owner.
UIUnit_SkillButton* UIView_Controller::ButtonAddressedBy(const Telegram& telegram) const
{
    const std::optional<AnimationState> state = telegram.dataArgs.Get<AnimationState>(0);
    const bool isMine = m_owner && telegram.dataArgs.Get<int64_t>(2) == m_owner->entityID();
    return state && isMine ? GetSkillButton(*state) : nullptr;
}

void UIView_Controller::OnLinkSkillMessage(const Telegram& telegram)
{
    using enum TelegramMessage::UI;
    UIUnit_SkillButton* button = ButtonAddressedBy(telegram);
    if (!button)
        return;
    const std::optional<float> progress = telegram.dataArgs.Get<float>(1);
    const std::optional<bool> flag = telegram.dataArgs.Get<bool>(1);
    if (telegram.message == UIChange_LinkSkillProgress && progress) {
        if (button->IsSwapDerivedSkill)
            SetDerivedSkillProgress(*progress);
        else if (button->Skill && button->Skill->IsRootChargingSkill())
            SetChargingSkillProgress(*progress);
    } else if (telegram.message == UIChange_LinkSkillProgressSuccess && flag && button->IsSwapDerivedSkill) {
        ShowDerivedSkillProgress(!*flag);
    } else if (telegram.message == UIChange_SwapDerivedSkillButton && flag) {
        button->SetToggleDerivedSkillButton(*flag);
        ShowDerivedSkillProgress(*flag);
    }
}

// --- The stored layout ---

void UIView_Controller::LoadStorageSetting()
{
    m_storedLayout = {};
    const auto received = [this](const GameData::StorageData& stored) {
        m_storedLayout = stored;
        if (isActive())
            UpdateStorageSetting();
    };
    const PlayerStorageType type =
        ControlSettingStorage::UsePcStyle() ? PlayerStorageType::ControlSetting_PC : PlayerStorageType::ControlSetting;
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerStorageGet(type, {this, received});
}

void UIView_Controller::UpdateStorageSetting()
{
    RecvStorageSetting(m_storedLayout);
}

void UIView_Controller::RecvStorageSetting(const GameData::StorageData& storageData)
{
    const bool hasLayout = storageData.Version == ControlSettingStorage::StorageVersion && !storageData.Datas.empty();
    std::vector<IControlSettingable*> controls;
    for (ControlSettingableButton* control : m_controlSettingButtons) {
        if (!control)
            continue;
        control->SetChildParentByPlatform();
        if (control->ControlType() == ControlSettingType::Guard)
            control->SetActive(!OptionManager::Instance()->GetBool(SettingType::AutoGuard));
        if (!hasLayout)
            control->SetCorrectPositionByAutoGuard();
        controls.push_back(control);
    }
    if (hasLayout && m_rectBottomLeft && m_rectBottomRight)
        ControlSettingableExtension::SetPosition(controls, ControlSettingStorage::Create(storageData),
                                                 m_rectBottomLeft->transform, m_rectBottomRight->transform);
}

// --- Nothing calls these yet ---

const Skill* UIView_Controller::GetSkill(SkillSlotType slotType) const
{
    const UIUnit_SkillButton* button = GetSkillButton(slotType);
    return button ? button->Skill.Get() : nullptr;
}

bool UIView_Controller::CheckSkillUse(const UIUnit_SkillButton* skillBtn, AnimationState state)
{
    return skillBtn && skillBtn->isActive() && skillBtn->State() == state;
}

void UIView_Controller::SetButtonDisable(AnimationState state, bool isDisable)
{
    if (state == AnimationState::Roll)
        return EnableRollButton(!isDisable);
    if (state == AnimationState::Combo)
        return EnableComboButton(!isDisable);
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button && button->Skill && button->Skill->state() == state)
            button->SetDisableState(isDisable);
}

void UIView_Controller::HideAllSkillButton(bool bShow)
{
    for (UIUnit_SkillButton* button : m_skillButtons)
        if (button && (!bShow || button->Skill))
            button->SetActive(bShow);
    StateHideAllSkillButton = bShow;
    EngineExts::SafeSetActive(BasicButtons(), bShow);
}

void UIView_Controller::SetVisibleGuardButton(bool visible)
{
    EngineExts::SafeSetActive(m_guardButton, visible);
}

void UIView_Controller::SetShowSpecialSkillButton(bool bShow)
{
    EngineExts::SafeSetActive(GetSkillButton(SkillSlotType::FinishSKill), bShow);
}

void UIView_Controller::LockButtonIgnoreList(std::span<const AnimationState> ignoreList)
{
    for (Collider* collider : object->FindAllBelow<Collider>(Which::All)) {
        const UIActionButton* button = collider->object->Get<UIActionButton>();
        collider->SetEnabled(button && std::ranges::count(ignoreList, button->state) > 0);
    }
}

void UIView_Controller::ClickFinishButton()
{
    if (const Skill* skill = GetSkill(SkillSlotType::FinishSKill))
        InputController::CastDirectly(*skill);
}

void UIView_Controller::ClickCardSlotButton(SkillSlotType type, Key keyCode)
{
    ClickCardSlotButtonWithTrigger(type, keyCode, false, nullptr, nullptr);
}

void UIView_Controller::ClickCardSlotButtonWithTrigger(SkillSlotType type, Key keyCode, bool isPressedTrigger,
                                                       const std::function<void()>& triggerPressedCallback,
                                                       const std::function<void()>& triggerNotPressedCallback)
{
    const UIUnit_SkillButton* button = GetSkillButton(type);
    if (!button || !button->Skill || !button->IsAisAvailable() || !button->m_uiActionButton)
        return;
    if (Input::IsHeld(keyCode)) {
        if (!isPressedTrigger)
            button->m_uiActionButton->OnPress(true);
        else if (triggerPressedCallback)
            triggerPressedCallback();
    } else if (Input::WentUp(keyCode)) {
        button->m_uiActionButton->OnPress(false);
        if (triggerNotPressedCallback)
            triggerNotPressedCallback();
    }
}
