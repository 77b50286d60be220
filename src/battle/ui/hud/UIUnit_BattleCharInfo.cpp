#include "battle/ui/hud/UIUnit_BattleCharInfo.h"

#include "app/messages/Telegram.h"
#include "app/messages/TelegramCenter.h"
#include "app/widgets/TierIcons.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/ui/hud/GaugeTrail.h"
#include "battle/ui/hud/UIUnit_ConditionHpBar.h"
#include "battle/ui/hud/UIUnit_PowerGauge.h"
#include "core/math/FloatCompare.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/time/Time.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "lobby/profile/UIUnit_AccountTitle.h"
#include "modes/single/CanvasUnit_InGameFighterSlot.h"

REGISTER(UIUnit_BattleCharInfo);

void UIUnit_BattleCharInfo::Initialize()
{
    UIBase::Initialize();
    if (m_unitHpBar)
        m_unitHpBar->InitializeStepValue();
    InitHpBarCorutine();
    EngineExts::SafeSetActive(m_imgHpBarEffect, false);
    ShowGuardPoint(false);
    if (m_unitFighterSlots.empty()) {
        m_unitFighterSlots = object->FindAllBelow<CanvasUnit_InGameFighterSlot>(Which::All);
        std::erase(m_unitFighterSlots, m_unitFighterSlot);
    }
    if (m_unitFighterSlot)
        m_unitFighterSlot->Initialize();
    for (CanvasUnit_InGameFighterSlot* slot : m_unitFighterSlots)
        if (slot)
            slot->Initialize();

    // The bench is empty until UpdateTeamData fills it.
    EngineExts::SafeSetActive(m_unitFighterSlots, false);
}

void UIUnit_BattleCharInfo::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIUpdateGuardPoint);

    // The last blow of a round must not flash again when the next one begins.
    EngineExts::SafeSetActive(m_imgHpBarEffect, false);
    PlayHpBarAction(m_currentHp);
}

void UIUnit_BattleCharInfo::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
    InitHpBarCorutine();
}

// --- Fighters and player ---

void UIUnit_BattleCharInfo::SetData(const Team* team, bool isMyTeam)
{
    if (!team)
        return;
    SetCharData(team->activeCharacter(), isMyTeam);
    const InGameManager* battle = InGameManager::View();
    if (const Team* side = isMyTeam ? battle->currentControlTeam() : battle->currentOtherTeam())
        side->prevCharacter = team->activeCharacter();
}

void UIUnit_BattleCharInfo::SetCharData(const Character* fighter, bool isMyTeam)
{
    m_owner = fighter;
    Index = fighter ? fighter->entityID() : -1;
    if (!fighter)
        return;
    if (m_unitFighterSlot)
        m_unitFighterSlot->SetData(fighter, isMyTeam);
    UpdateHP(fighter);
    const CharacterBattleController* battle = fighter->BattleController();
    ShowGuardPoint(battle && battle->UseGuardPoint());
    UpdateGuardPointValue(battle ? battle->GuardPointNormalize() : 0);
    if (m_unitPowerGauge) {
        m_unitPowerGauge->SetActive(true);
        m_unitPowerGauge->SetData(fighter);
    }
}

// The fighters by their turns, but those that have not fought yet first.
static std::vector<const Character*> BenchOrderOf(const Team& team, FighterOrder order)
{
    const auto& members = team.characterList();
    std::vector<const Character*> fighters;
    for (int32_t turn = 1; turn <= std::ssize(members); ++turn) {
        const int32_t slot = order.SlotOf(turn);
        if (slot >= 0 && slot < std::ssize(members) && members[slot])
            fighters.push_back(members[slot]);
    }
    for (size_t first = 0; first < fighters.size(); ++first)
        for (size_t second = first + 1; second < fighters.size(); ++second)
            if (fighters[first]->InGameData && !fighters[second]->InGameData)
                std::swap(fighters[first], fighters[second]);
    std::erase(fighters, team.activeCharacter());
    return fighters;
}

void UIUnit_BattleCharInfo::UpdateTeamData(const Team* team, FighterOrder order, bool isMyTeam)
{
    if (!team)
        return;
    SetCharData(team->activeCharacter(), isMyTeam);
    EngineExts::SafeSetActive(m_unitFighterSlots, false);
    const std::vector<const Character*> bench = BenchOrderOf(*team, order);
    for (size_t i = 0; i < std::min(bench.size(), m_unitFighterSlots.size()); ++i) {
        if (!m_unitFighterSlots[i])
            continue;
        m_unitFighterSlots[i]->SetActive(true);
        m_unitFighterSlots[i]->SetData(bench[i], isMyTeam);
    }
}

void UIUnit_BattleCharInfo::SetName(const std::string& name)
{
    EngineExts::SafeSetActive(m_txtCharNameText, true);
    CanvasExts::SafeSetText(m_txtCharNameText, name);
}

void UIUnit_BattleCharInfo::SetTierIcon(AccountTierGrade tierGrade)
{
    if (m_unitTierIcon)
        m_unitTierIcon->SetTierIcon(tierGrade);
}

void UIUnit_BattleCharInfo::SetAccountTitle(const AccountTitleData* data, const AccountTitleFrameData* frameData,
                                            Color color)
{
    if (!m_unitAccountTitle || !data || !frameData)
        return HideAccountTitle();
    m_unitAccountTitle->SetActive(true);
    m_unitAccountTitle->SetData(data, frameData);
    m_unitAccountTitle->SetColor(color);
}

void UIUnit_BattleCharInfo::HideAccountTitle()
{
    EngineExts::SafeSetActive(m_unitAccountTitle, false);
}

// --- Health ---

float UIUnit_BattleCharInfo::ShareOfMaxHp(float hp) const
{
    return m_maxHp > 0 ? std::clamp(hp / m_maxHp, 0.0f, 1.0f) : 0;
}

void UIUnit_BattleCharInfo::UpdateHP(const Actor* actor)
{
    if (!actor)
        return;
    m_maxHp = float(actor->MaxHp());
    m_currentHp = actor->IsDead() ? 0 : std::min(float(actor->currentHp()), m_maxHp);
    ResetHpBar();
}

void UIUnit_BattleCharInfo::SetHp(float fNewCurHP, bool hpAction)
{
    if (!m_owner || (hpAction && fNewCurHP == m_currentHp && float(m_owner->MaxHp()) == m_maxHp))
        return;
    m_maxHp = float(m_owner->MaxHp());
    m_currentHp = std::max(std::min(fNewCurHP, m_maxHp), 0.0f);
    if (!hpAction)
        return ResetHpBar();
    if (m_currentHp > 0)
        return PlayHpBarAction(m_currentHp);
    InitHpBarCorutine();
    SetBarHpValue(ShareOfMaxHp(m_currentHp));
}

void UIUnit_BattleCharInfo::ResetHpBar()
{
    InitHpBarCorutine();
    EngineExts::SafeSetActive(m_imgHpBarEffect, false);
    if (!m_unitHpBar)
        return;
    m_unitHpBar->SetValue(ShareOfMaxHp(m_currentHp));
    if (const Ref<GaugeTrail> trail = m_unitHpBar->object->Get<GaugeTrail>())
        trail->CatchUp();
}

void UIUnit_BattleCharInfo::PlayHpBarAction(float curHp)
{
    InitHpBarCorutine();
    if (!IsRunning())
        return SetBarHpValue(ShareOfMaxHp(curHp));
    m_hpBarGoal = ShareOfMaxHp(curHp);
    StepHpBar();
}

void UIUnit_BattleCharInfo::OnFrame()
{
    if (m_hpBarGoal && m_hpBarSteppedFrame != Time::frameCount())
        StepHpBar();
}

void UIUnit_BattleCharInfo::StepHpBar()
{
    constexpr float sharePerFrame = 0.3f;
    constexpr float closeEnough = 0.01f;

    m_hpBarSteppedFrame = Time::frameCount();
    const float distance = BarHpValue() - *m_hpBarGoal;
    if (std::abs(distance) > closeEnough)
        return SetBarHpValue(BarHpValue() - sharePerFrame * distance);
    SetBarHpValue(*m_hpBarGoal);
    InitHpBarCorutine();
}

void UIUnit_BattleCharInfo::SetBarHpValue(float value)
{
    ShowHpBarEffect(value);
    if (m_unitHpBar)
        m_unitHpBar->SetValue(value);
}

void UIUnit_BattleCharInfo::ShowHpBarEffect(float value)
{
    if (value >= BarHpValue())
        return;
    EngineExts::SafeSetActive(m_imgHpBarEffect, false);
    EngineExts::SafeSetActive(m_imgHpBarEffect, true);
    CanvasExts::SafeSetFillAmount(m_imgHpBarEffect, value);
}

float UIUnit_BattleCharInfo::BarHpValue() const
{
    return m_unitHpBar ? m_unitHpBar->Value() : 0;
}

// --- Rage and guard ---

void UIUnit_BattleCharInfo::UpdatePowerGauge(float fCurrentPG)
{
    if (m_unitPowerGauge)
        m_unitPowerGauge->SetPowerGauge(fCurrentPG);
}

void UIUnit_BattleCharInfo::ShowGuardPoint(bool flag)
{
    EngineExts::SafeSetActive(m_sliderGuard, flag);
}

void UIUnit_BattleCharInfo::SetGuardPointSiderValue(float value)
{
    CanvasExts::SafeSetSliderValue(m_sliderGuard, std::clamp(value, 0.0f, 1.0f));
}

void UIUnit_BattleCharInfo::HandleMessage(const Telegram& telegram)
{
    const std::optional<float> guard = telegram.dataArgs.Get<float>(1);
    if (guard && m_owner && telegram.dataArgs.Get<int64_t>(0) == m_owner->entityID())
        UpdateGuardPointValue(*guard);
}

void UIUnit_BattleCharInfo::OnLateFrame()
{
    if (!m_sliderGuard)
        return;
    const float shown = m_sliderGuard->Current();
    if (FloatCompare::LessThan(shown, m_currentGuardPoint))
        SetGuardPointSiderValue(std::min(shown + Clock::Delta(), m_currentGuardPoint));
    else if (FloatCompare::GreaterThan(shown, m_currentGuardPoint))
        SetGuardPointSiderValue(m_currentGuardPoint);
}
