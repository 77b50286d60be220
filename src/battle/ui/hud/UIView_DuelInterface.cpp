#include "battle/ui/hud/UIView_DuelInterface.h"

#include "app/messages/MessageDispatcher.h"
#include "app/ui/UIManager.h"
#include "app/widgets/ParentSet.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/hud/UIUnit_Combo.h"
#include "battle/ui/hud/UIUnit_PracticeActiveUI.h"
#include "battle/ui/hud/UIView_ProgressiveInterface.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/views.h"
#include "core/scene/EngineExts.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterEventTable.h"
#include "engine/ui/Tween.h"

REGISTER(UIView_DuelInterface, "V_DuelInterface_canvas");

void UIView_DuelInterface::Initialize()
{
    using SyncSimulation::NetCodeType;
    UIBase::Initialize();
    if (m_leftCharInfo)
        m_leftCharInfo->Initialize();
    SetCollaborationUI();
    TopUIReverse(true);
    FindMissingParts();
    const NetCodeBase* service = NetCodeManager::View();
    const NetCodeType role = service ? service->netCodeType : NetCodeType::None;
    EnablePauseBtn(role == NetCodeType::Replayer || role == NetCodeType::Practice);
    ShowWatchingMark(false);
    InitializeMessageUnit();
}

void UIView_DuelInterface::FindMissingParts()
{
    for (UIUnit_BattleCharInfo* panel : object->FindAllBelow<UIUnit_BattleCharInfo>(Which::All)) {
        if (!m_leftCharInfo && panel != m_rightCharInfo)
            m_leftCharInfo = panel;
        else if (!m_rightCharInfo && panel != m_leftCharInfo)
            m_rightCharInfo = panel;
    }
    if (!m_watchingMarkTween && m_objWatchingMark)
        m_watchingMarkTween = m_objWatchingMark->FindBelow<Tween>(Which::All);
}

void UIView_DuelInterface::TopUIReverse(bool bLeft)
{
    m_isMySideLeft = bLeft;
    for (ParentSet* each : m_listParentChange)
        if (each)
            each->SetParent(bLeft ? 0 : 1);
}

// --- The panels ---

void UIView_DuelInterface::SetTeamData(const Team* team, bool bLeft, bool isMyTeam)
{
    UIUnit_BattleCharInfo* panel = bLeft ? m_leftCharInfo : m_rightCharInfo;
    if (!panel)
        return;
    panel->Initialize();
    panel->SetData(team, isMyTeam);
}

void UIView_DuelInterface::SetCharacterHp(const Actor* character, bool hpAction)
{
    for (UIUnit_BattleCharInfo* panel : {m_leftCharInfo, m_rightCharInfo})
        if (panel && character && panel->Index == character->entityID())
            return panel->SetHp(float(character->currentHp()), hpAction);
}

void UIView_DuelInterface::UpdatePowerGaugeUI(int64_t targetID, float fValue)
{
    for (UIUnit_BattleCharInfo* panel : {m_leftCharInfo, m_rightCharInfo})
        if (panel && panel->Index == targetID)
            panel->UpdatePowerGauge(fValue);
}

// --- The combo counter ---

void UIView_DuelInterface::ShowComboCount(int32_t nCombo, bool)
{
    if (nCombo < 1)
        HideComboCount();
    else if (m_unitCombo)
        m_unitCombo->Show(nCombo, false);
}

void UIView_DuelInterface::HideComboCount()
{
    if (m_unitCombo)
        m_unitCombo->Hide();
}

void UIView_DuelInterface::SetCollaborationUI()
{
    const Character* fighter = InGameManager::View()->currentControlCharacter();
    if (!fighter || !fighter->CharacterData())
        return;
    const int32_t group = fighter->CharacterData()->CharacterEventGroupIndex();
    const auto* row = TableData::CharacterEventTable::FindByGroupIndex(group, CharacterEventType::ComboUI);
    if (!row)
        return;
    const std::string path = row->EventResourcePath();
    AssetBundleManager::Instance()->ResourceLoadWithCallback<SceneObject>(
        path, [self = Ref(this), path](SceneObject* original) {
            if (self)
                self->UseComboCounter(path, original);
        });
}

void UIView_DuelInterface::UseComboCounter(const std::string& path, SceneObject* original)
{
    Ref<SceneObject>& counter = m_comboObjects[path];
    if (!counter && original) {
        counter = Instantiate(original, transform);
        ParentSet* sides = counter->GetOrAdd<ParentSet>();
        for (Transform* spot : m_comboSpot)
            sides->AddParentTransform(spot);
        m_listParentChange.push_back(sides);
    }
    if (!counter || m_comboSpot.empty())
        return;

    // The template may arrive after the sides have been chosen.
    counter->Get<ParentSet>()->SetParent(m_isMySideLeft ? 0 : 1);
    EngineExts::SafeSetActive(m_unitCombo, false);
    m_unitCombo = counter->Get<UIUnit_Combo>();
}

// --- Buttons and marks ---

void UIView_DuelInterface::SetPracticeUI()
{
    if (m_unitPracticeActiveUI)
        m_unitPracticeActiveUI->SetActiveObjects();
}

void UIView_DuelInterface::EnablePauseBtn(bool value)
{
    EngineExts::SafeSetActive(m_objPauseBtn, value);
}

void UIView_DuelInterface::ShowWatchingMark(bool value)
{
    EngineExts::SafeSetActive(m_objWatchingMark, value);
}

void UIView_DuelInterface::OnClickPauseBtn()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::BackButtonClick);
}

void UIView_DuelInterface::OnClickWatchingArea()
{
    if (!m_watchingMarkTween)
        return;
    m_watchingMarkTween->ToStart();
    m_watchingMarkTween->Play();
}

// --- Messages ---

void UIView_DuelInterface::InitializeMessageUnit()
{
    for (UIUnit_InGameMessage* line : {m_unitMessageHigh, m_unitMessageLow})
        if (line)
            line->Initialize();
}

UIUnit_InGameMessage* UIView_DuelInterface::MessageLine(ids::Priority priority) const
{
    return priority >= ids::Priority::High ? m_unitMessageHigh : m_unitMessageLow;
}

void UIView_DuelInterface::ShowMessage(std::string message, float seconds, ids::Priority priority)
{
    if (UIUnit_InGameMessage* line = MessageLine(priority))
        line->Show(std::move(message), seconds);
}

void UIView_DuelInterface::ShowMessageLate(std::string message, float seconds, ids::Priority priority)
{
    if (UIUnit_InGameMessage* line = MessageLine(priority))
        line->ShowLate(std::move(message), seconds);
}

void UIView_DuelInterface::HideMessage(ids::Priority priority)
{
    if (UIUnit_InGameMessage* line = MessageLine(priority))
        line->Hide();
}

bool UIView_DuelInterface::IsMessageShown(ids::Priority priority) const
{
    const UIUnit_InGameMessage* line = MessageLine(priority);
    return line && line->isActive();
}

// --- Announcements ---

static Routine OpenAnnouncementOverlay()
{
    co_await UIManager::WaitForOpenUI(eUIType::V_ProgressiveInterface_canvas, false);
}

static Ref<UIView_ProgressiveInterface> AnnouncementOverlay()
{
    return UIManager::Instance->FindComponent<UIView_ProgressiveInterface>(eUIType::V_ProgressiveInterface_canvas);
}

Routine UIView_DuelInterface::ShowRoundEffect(int32_t count)
{
    co_await OpenAnnouncementOverlay();
    const TelegramArgs round(count);
    if (const auto overlay = AnnouncementOverlay())
        co_await overlay->ShowSimpleCutscene(CharacterEventType::Round, UIView_ProgressiveInterface::OwnGroup, round);
}

Routine UIView_DuelInterface::ShowReadyEffect()
{
    co_await OpenAnnouncementOverlay();
    const auto overlay = AnnouncementOverlay();
    while (overlay && overlay->PlayingCutscene())
        co_await NextFrame();
    if (overlay)
        co_await overlay->ShowSimpleCutscene(CharacterEventType::ReadyGo, UIView_ProgressiveInterface::OwnGroup);
}

static CharacterEventType AnnouncementOf(eGameResult result)
{
    switch (result) {
    case eGameResult::Lose: return CharacterEventType::Lose;
    case eGameResult::Win: return CharacterEventType::Win;
    case eGameResult::Draw: return CharacterEventType::Draw;
    default: return CharacterEventType::None;
    }
}

Routine UIView_DuelInterface::ShowResultEffect_WinLose(eGameResult type)
{
    co_await OpenAnnouncementOverlay();
    if (const auto overlay = AnnouncementOverlay())
        co_await overlay->PlaySimpleCutscene(AnnouncementOf(type), true);
}

Routine UIView_DuelInterface::ShowResultTimeOver()
{
    co_await OpenAnnouncementOverlay();
    if (const auto overlay = AnnouncementOverlay())
        co_await overlay->ShowTimeOver();
}

Routine UIView_DuelInterface::ShowResultKO(int32_t otherCharacterEventGroup, std::string winPlayerName, bool perfect)
{
    co_await OpenAnnouncementOverlay();
    const CharacterEventType event = perfect ? CharacterEventType::Perfect : CharacterEventType::CorvaneKO;
    const TelegramArgs arguments = perfect ? TelegramArgs(winPlayerName, true) : TelegramArgs(false);
    if (const auto overlay = AnnouncementOverlay(); overlay && isActive())
        co_await overlay->ShowSimpleCutscene(event, otherCharacterEventGroup, arguments);
}

Routine UIView_DuelInterface::ShowWinnerIs(int32_t otherCharacterEventGroup)
{
    co_await OpenAnnouncementOverlay();
    if (const auto overlay = AnnouncementOverlay(); overlay && isActive())
        co_await overlay->ShowSimpleCutscene(CharacterEventType::WinnerIs, otherCharacterEventGroup);
}
