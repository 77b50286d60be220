#include "battle/ui/hud/UIView_IngameInfoDisplay.h"

#include "app/messages/Telegram.h"
#include "app/messages/TelegramCenter.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/entities/actor/Actor.h"
#include "battle/ui/hud/UIUnit_FollowTimer.h"
#include "core/pool/ObjectPoolManager.h"

REGISTER(UIView_IngameInfoDisplay, "V_IngameInfoDisplay_canvas");

void UIView_IngameInfoDisplay::Initialize()
{
    UIBase::Initialize();
    m_isHideSkillUI = false;
    for (UIUnit_FollowTimer* timer : std::exchange(m_emergencyRollTimerList, {})) {
        if (!timer)
            continue;
        timer->Hide();
        ObjectPoolManager::ReturnSceneObject(timer->object);
    }
}

void UIView_IngameInfoDisplay::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UI_CharacterFollow_Show);
}

void UIView_IngameInfoDisplay::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIView_IngameInfoDisplay::HandleMessage(const Telegram& telegram)
{
    SetActiveSkillUI(telegram.dataBool);
}

UIUnit_FollowTimer* UIView_IngameInfoDisplay::CreateEmergencyRollTimer()
{
    constexpr Vec3 outOfSight{3000, 0, 0};
    const Ref<SceneObject> copy = ObjectPoolManager::GetSceneObject(m_objEmergencyRollTimer);
    if (!copy)
        return nullptr;
    copy->transform->SetParent(transform, Keep::Local);
    copy->transform->ResetLocal();
    copy->transform->SetLocalPosition(outOfSight);
    UIUnit_FollowTimer* timer = copy->Get<UIUnit_FollowTimer>();
    if (timer)
        m_emergencyRollTimerList.push_back(timer);
    return timer;
}

UIUnit_FollowTimer* UIView_IngameInfoDisplay::TimerOf(const Actor* target) const
{
    for (UIUnit_FollowTimer* timer : m_emergencyRollTimerList)
        if (timer && target && timer->Target.Get() == target)
            return timer;
    return nullptr;
}

UIUnit_FollowTimer* UIView_IngameInfoDisplay::IdleTimer() const
{
    for (UIUnit_FollowTimer* timer : m_emergencyRollTimerList)
        if (timer && !timer->IsWorking)
            return timer;
    return nullptr;
}

void UIView_IngameInfoDisplay::ShowEmergencyRollTimer(const Actor* target, float seconds)
{
    if (seconds <= 0 || !target)
        return;
    UIUnit_FollowTimer* timer = TimerOf(target);
    if (!timer)
        timer = IdleTimer();
    if (!timer)
        timer = CreateEmergencyRollTimer();
    if (!timer)
        return;
    timer->Show(target, seconds);
    timer->SetActive(!m_isHideSkillUI);
}

void UIView_IngameInfoDisplay::HideEmergencyRollTimer(const Actor* target)
{
    if (UIUnit_FollowTimer* timer = TimerOf(target))
        timer->Hide();
}

void UIView_IngameInfoDisplay::SetActiveSkillUI(bool value)
{
    m_isHideSkillUI = !value;
    for (UIUnit_FollowTimer* timer : m_emergencyRollTimerList)
        if (timer && timer->Target)
            timer->SetActive(value && timer->IsWorking);
}

void UIView_IngameInfoDisplay::OnFrame()
{
    for (UIUnit_FollowTimer* timer : m_emergencyRollTimerList) {
        const Battle* battle = timer && timer->Target ? timer->Target->battle.Get() : nullptr;
        if (!battle)
            continue;
        const bool isCooling = !battle->isEndOfCooltimeRoll();
        timer->SetActive(isCooling && timer->IsWorking && !m_isHideSkillUI);
        if (isCooling)
            timer->Refresh(battle->GetEmergencyRollTime());
    }
}

// --- Nothing calls these yet ---

void UIView_IngameInfoDisplay::IncreaseTimerSetValue(const Actor* target, float seconds)
{
    if (UIUnit_FollowTimer* timer = TimerOf(target))
        timer->IncreaseTimerSetValue(seconds);
}
