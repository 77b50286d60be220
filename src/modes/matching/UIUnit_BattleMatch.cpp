#include "modes/matching/UIUnit_BattleMatch.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringFormatter.h"
#include "core/time/Time.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <cmath>

REGISTER(UIUnit_Matching);
REGISTER(UIUnit_MatchingAccept);
REGISTER(UIUnit_BattleMatch, "V_Matching_canvas");

// Rounds to milliseconds first, so that 4.9996 counts as 5.
static int32_t WholeSecondsOf(double seconds)
{
    return static_cast<int32_t>(std::llround(seconds * 1000) / 1000);
}

static std::string SearchTimeText(int32_t seconds)
{
    return FormatTag("System.Corvane.Matching.PrecessUI.PrecessTime.Name", seconds / 60 % 60, seconds % 60);
}

// --- UIUnit_Matching ---

void UIUnit_Matching::Initialize()
{
    m_elapseTime = 0;
    m_elapseStarted = false;
    m_txtElapseTime->text = "";
}

void UIUnit_Matching::StartTime()
{
    m_elapseTime = 0;
    m_elapseStarted = true;
    m_txtElapseTime->text = SearchTimeText(0);
}

void UIUnit_Matching::SetEstimateTime(int32_t seconds)
{
    m_txtEstimateTime->text = SearchTimeText(seconds);
}

void UIUnit_Matching::OnClickBackButton()
{
    if (onMatchCancel)
        onMatchCancel();
}

void UIUnit_Matching::TakePlace()
{
    const bool isInLobby = SceneManager::IsCurrentScene(SceneType::Lobby);
    const Vec2 lobbyPosition = areMenusHidden ? Vec2() : m_lobbyPosition;
    object->Get<RectTransform>()->position = isInLobby ? lobbyPosition : m_titleLinePosition;
}

void UIUnit_Matching::OnFrame()
{
    TakePlace();
    if (!m_elapseStarted)
        return;
    const int32_t shown = WholeSecondsOf(m_elapseTime);
    m_elapseTime += Time::unscaledDeltaTime();
    if (const int32_t seconds = WholeSecondsOf(m_elapseTime); seconds != shown)
        m_txtElapseTime->text = SearchTimeText(seconds);
}

// --- UIUnit_MatchingAccept ---

void UIUnit_MatchingAccept::Initialize()
{
    m_acceptLimitTimer.Stop();
    for (Text* label : m_txtAcceptLimit)
        label->object->SetActive(false);
    m_objBtm->SetActive(true);
    m_objWaitAccept->SetActive(false);
}

void UIUnit_MatchingAccept::Show(bool show)
{
    if (show) {
        SoundManager::Instance()->PlayUISound(UISoundFileType::Match_Chllenger);
        m_btnDeny->IgnoreTaps(); // The offer may come up under a tap on something else.
    } else {
        SoundManager::Instance()->SetBGMVolumeRatio(1);
    }
    SetActive(show);
}

void UIUnit_MatchingAccept::ApplyAcceptLimitTimer(int32_t seconds)
{
    m_prevSeconds = -1;
    m_acceptLimitTimer.SetTimer(static_cast<float>(seconds), [this] { OnClickDeny(); });
    m_acceptLimitTimer.Start();
    SoundManager::Instance()->SetBGMVolumeRatio(0.5f);
    m_objBtm->SetActive(true);
    for (Text* label : m_txtAcceptLimit)
        label->object->SetActive(true);
    SetAcceptLimitTime(m_acceptLimitTimer.GetRemainTime());
}

void UIUnit_MatchingAccept::OnFrame()
{
    if (!m_acceptLimitTimer.enabled())
        return;
    m_acceptLimitTimer.Update();
    SetAcceptLimitTime(m_acceptLimitTimer.GetRemainTime());
}

UISoundFileType UIUnit_MatchingAccept::GetSecondUISound(int32_t second)
{
    if (second == 10)
        return UISoundFileType::Match_Countdown_10;
    if (second < 1 || second > 9)
        return {};

    // The ids of the other voices fall as the seconds rise.
    return static_cast<UISoundFileType>(static_cast<int32_t>(UISoundFileType::Match_Countdown_1) - (second - 1));
}

void UIUnit_MatchingAccept::SetAcceptLimitTime(float remainingSeconds)
{
    const int32_t second = WholeSecondsOf(remainingSeconds);
    if (second == m_prevSeconds)
        return;
    m_prevSeconds = second;
    SoundManager::Instance()->PlayUISound(UISoundFileType::Match_LoopSound);
    if (const UISoundFileType voice = GetSecondUISound(second); voice != UISoundFileType{})
        SoundManager::Instance()->PlayUISound(voice);
    for (Text* label : m_txtAcceptLimit)
        label->text = FormatTag("System.Corvane.Matching.PopUp.MadeUp.CountDown.Name", second);
}

void UIUnit_MatchingAccept::Answer(bool accept)
{
    m_objBtm->SetActive(false);
    m_objWaitAccept->SetActive(true);
    if (onAccept)
        onAccept(accept);
}

// --- UIUnit_BattleMatch ---

void UIUnit_BattleMatch::Initialize()
{
    UIBase::Initialize();
    m_unitMatching->Initialize();
    m_unitMatchAccept->Initialize();
    ShowMatching(false);
    ShowMatchingAccept(false);
}

void UIUnit_BattleMatch::ShowMatching(bool show)
{
    if (show)
        SetActive(true);
    m_unitMatching->Show(show);
}

void UIUnit_BattleMatch::ShowMatchingAccept(bool show)
{
    if (show)
        SetActive(true);
    m_unitMatchAccept->Show(show);
}

void UIUnit_BattleMatch::StartMatching(std::function<void()> stop, int32_t waitingSeconds)
{
    if (ControllerItemManager::Instance()->GetEquipControllerItemData() && CurrencyManager::Instance()->Energy() == 0)
        Notice("System.Corvane.Controller.TimeNotice.Matching.02.Name");
    m_unitMatching->StartTime();
    m_unitMatching->SetEstimateTime(waitingSeconds);
    m_unitMatching->SetMatchCancelCallback(std::move(stop));
}

void UIUnit_BattleMatch::StartMatchingAccept(int32_t limitSeconds, std::function<void(bool)> answer)
{
    m_unitMatchAccept->Initialize();
    m_unitMatchAccept->SetCallback(std::move(answer));
    m_unitMatchAccept->ApplyAcceptLimitTimer(limitSeconds);
}

// The body is anchored to the middle of its parent, so it stands on whichever pivot holds it.
void UIUnit_BattleMatch::MoveBody(SceneObject* pivot, float degrees)
{
    m_body->transform->SetParent(pivot->transform, Keep::Local);
    m_body->transform->SetLocalRotation(Quat::Euler(0, 0, degrees));
    m_unitMatching->areMenusHidden = pivot != m_topPivot;
}
