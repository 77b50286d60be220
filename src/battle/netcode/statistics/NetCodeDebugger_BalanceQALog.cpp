#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "core/ids/fighters.h"
#include "core/text/Format.h"
#include "data/model/fighters/BattleStats.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"
#include "engine/base/Reset.h"

#include <algorithm>
#include <cmath>

#include <fmt/ranges.h>

namespace {
enum class BalanceEvent {
    Damage,
    MaxModeDamage,
    GuardCrash,
    Roll,
    Escape,
    EscapeHit,
    Finish,
    FinishHit,
    Ultimate,
    UltimateHit,
    GainRp,
    UseRp,
    UseGp, // isn't sent
};

// Something that the local fighter did in a frame.
struct BalanceRecord {
    BalanceEvent event{};
    int32_t frame = 0;

    // These two belong to damage.
    int32_t skillIndex = 0;
    int32_t damage = 0;

    // The rage or guard points.
    float value = 0;
};

// The statistics of the current round.
struct BalanceLog {
    // In the order in which they were made.
    std::vector<BalanceRecord> records;

    int32_t maxComboRecord = 0;
    std::string startHP;
};

BalanceLog s_balance;
const bool s_resetsBalanceLog = OnReset([] { s_balance = {}; });

constexpr SkillSlotType ReportedSlots[] = {
    SkillSlotType::ActiveSkill_1, SkillSlotType::ActiveSkill_2, SkillSlotType::ActiveSkill_3,
    SkillSlotType::FinishSKill,   SkillSlotType::UltimateSkill,
};

Character* OwnFighter()
{
    return NetCodeManager::GetService()->m_myActiveCharacter;
}

bool IsEnableLogMode()
{
    return NetCodeManager::GetService()->IsPlayerRole();
}

bool IsMyData(int64_t entityID)
{
    return OwnFighter() && OwnFighter()->entityID() == entityID;
}

void RecordNow(BalanceEvent event, float value = 0)
{
    s_balance.records.push_back(
        {.event = event, .frame = NetCodeManager::GetService()->m_currentFrame, .value = value});
}

void RecordOwn(BalanceEvent event, int64_t entityID, float value = 0)
{
    if (IsEnableLogMode() && IsMyData(entityID))
        RecordNow(event, value);
}

// When another one is hit, the local fighter has hit.
void RecordHit(BalanceEvent event, int64_t victimID)
{
    if (IsEnableLogMode() && !IsMyData(victimID))
        RecordNow(event);
}

// What happened before the round's first frame doesn't count.
template <class Amount>
auto SumOf(BalanceEvent event, Amount amountOf)
{
    std::invoke_result_t<Amount, const BalanceRecord&> sum = 0;
    for (const BalanceRecord& record : s_balance.records)
        if (record.event == event && record.frame > 0)
            sum += amountOf(record);
    return sum;
}

std::string SkillDamageText(int32_t skillIndex)
{
    return std::to_string(SumOf(BalanceEvent::Damage, [&](const BalanceRecord& record) -> int64_t {
        return record.skillIndex == skillIndex ? record.damage : 0;
    }));
}

// Writes up to seven significant digits. Neither a sign nor an exponent may appear, because dashes part the fields.
std::string PointsText(BalanceEvent event)
{
    const float sum = std::abs(SumOf(event, [](const BalanceRecord& record) { return record.value; }));
    const std::string text = fmt::format("{:.7g}", sum);
    return text.find('e') == std::string::npos ? text : core::FormatInvariant("{0:0.#########}", sum);
}

std::string PercentText(Fixed64 ratio)
{
    return core::FormatInvariant("{0:F2}", float(ratio) * 100);
}

std::vector<std::string> BattleFields()
{
    using enum BalanceEvent;
    const Character* fighter = OwnFighter();
    const Skill* combo = fighter ? fighter->battle->GetComboSkill() : nullptr;
    const auto* skillSet = fighter && fighter->CharacterData() ? fighter->CharacterData()->SkillSet() : nullptr;
    const double hp = fighter ? std::max(double(fighter->currentHp()), 0.0) : 0;

    std::vector<std::string> fields = {
        s_balance.startHP,
        std::to_string(static_cast<int64_t>(hp)),
        SkillDamageText(combo ? combo->RootSkill()->tableIndex() : 0),
    };
    for (SkillSlotType slot : ReportedSlots)
        fields.push_back(SkillDamageText(skillSet ? skillSet->GetSkillIndex(slot) : 0));
    fields.push_back(
        std::to_string(SumOf(MaxModeDamage, [](const BalanceRecord& record) -> int64_t { return record.damage; })));
    for (BalanceEvent event : {GuardCrash, Roll, Escape, EscapeHit, Finish, FinishHit, Ultimate, UltimateHit})
        fields.push_back(std::to_string(SumOf(event, [](const BalanceRecord&) { return 1; })));
    fields.push_back(std::to_string(s_balance.maxComboRecord));
    fields.push_back(PointsText(GainRp));
    fields.push_back(PointsText(UseRp));
    return fields;
}
} // namespace

void NetCodeDebugger_BalanceQALog::AddDamage(int64_t entityID, int32_t skillIndex, int32_t damage,
                                             bool isMaxModeProjectile, int32_t frame)
{
    if (!IsEnableLogMode() || !IsMyData(entityID))
        return;
    s_balance.records.push_back({BalanceEvent::Damage, frame, skillIndex, damage});
    if (isMaxModeProjectile || OwnFighter()->CheckMaxMode())
        s_balance.records.push_back({BalanceEvent::MaxModeDamage, frame, skillIndex, damage});
}

void NetCodeDebugger_BalanceQALog::AddGuardCrash(int64_t entityID)
{
    RecordOwn(BalanceEvent::GuardCrash, entityID);
}

void NetCodeDebugger_BalanceQALog::AddRollCount(int64_t entityID)
{
    RecordOwn(BalanceEvent::Roll, entityID);
}

void NetCodeDebugger_BalanceQALog::AddEscapeSkillCount(int64_t entityID)
{
    RecordOwn(BalanceEvent::Escape, entityID);
}

void NetCodeDebugger_BalanceQALog::AddFinishSkillCount(int64_t entityID)
{
    RecordOwn(BalanceEvent::Finish, entityID);
}

void NetCodeDebugger_BalanceQALog::AddUltimateSkillCount(int64_t entityID)
{
    RecordOwn(BalanceEvent::Ultimate, entityID);
}

void NetCodeDebugger_BalanceQALog::AddEscapeSkillHitCount(int64_t entityID)
{
    RecordHit(BalanceEvent::EscapeHit, entityID);
}

void NetCodeDebugger_BalanceQALog::AddFinishSkillHitCount(int64_t entityID)
{
    RecordHit(BalanceEvent::FinishHit, entityID);
}

void NetCodeDebugger_BalanceQALog::AddUltimateSkillHitCount(int64_t entityID)
{
    RecordHit(BalanceEvent::UltimateHit, entityID);
}

void NetCodeDebugger_BalanceQALog::AddRpValue(int64_t entityID, float value)
{
    RecordOwn(BalanceEvent::GainRp, entityID, value);
}

void NetCodeDebugger_BalanceQALog::UseRpValue(int64_t entityID, float value)
{
    RecordOwn(BalanceEvent::UseRp, entityID, value);
}

void NetCodeDebugger_BalanceQALog::UseGpValue(int64_t entityID, float value)
{
    RecordOwn(BalanceEvent::UseGp, entityID, value);
}

void NetCodeDebugger_BalanceQALog::AddOnHitInfo(ActiveSkillType type, int64_t entityID)
{
    switch (type) {
    case ActiveSkillType::Finish: return AddFinishSkillHitCount(entityID);
    case ActiveSkillType::Ultimate: return AddUltimateSkillHitCount(entityID);
    case ActiveSkillType::EscapeSkill: return AddEscapeSkillHitCount(entityID);
    default: return;
    }
}

void NetCodeDebugger_BalanceQALog::AddCombo(int64_t entityID, int32_t comboCount)
{
    if (IsEnableLogMode() && IsMyData(entityID))
        s_balance.maxComboRecord = std::max(s_balance.maxComboRecord, comboCount);
}

void NetCodeDebugger_BalanceQALog::RoundStartSlog()
{
    // A round seldom has more records, so recording doesn't allocate.
    constexpr size_t usualRecords = 2048;
    s_balance.records.clear();
    s_balance.records.reserve(usualRecords);
    s_balance.startHP = OwnFighter() ? OwnFighter()->currentHp().ToString() : "0";
    s_balance.maxComboRecord = 0;
}

void NetCodeDebugger_BalanceQALog::ResetRoundEnd()
{
    s_balance.records.clear();
    s_balance.maxComboRecord = 0;
    s_balance.startHP.clear();
}

void NetCodeDebugger_BalanceQALog::OnRollBackEvent(int32_t rollBackFrame)
{
    while (!s_balance.records.empty() && s_balance.records.back().frame > rollBackFrame)
        s_balance.records.pop_back();
}

std::string NetCodeDebugger_BalanceQALog::GetBattleSlog(bool)
{
    return fmt::to_string(fmt::join(BattleFields(), "-"));
}

std::string NetCodeDebugger_BalanceQALog::GetBattleStatusSlog(bool)
{
    using enum ids::BattleStat;
    const Character* fighter = OwnFighter();
    const BattleStats* stats = fighter ? fighter->Stats() : nullptr;
    std::vector<std::string> fields = {
        std::to_string(fighter ? static_cast<int32_t>(fighter->MasteryApplyGrade()) : 0)};
    for (BattleStat stat : {Attack, Defence, MaxHP, CriRate, CriDmgRate, GuardPenV, GuardDefV})
        fields.push_back(stats ? Fixed64(stats->GetFloat(stat)).ToString() : "0");
    fields.push_back(GetComboRatioText(fighter));
    for (SkillSlotType slot : ReportedSlots)
        fields.push_back(GetSkillRatioText(fighter, slot));
    return fmt::to_string(fmt::join(fields, "-"));
}

std::string NetCodeDebugger_BalanceQALog::GetComboRatioText(const Character* fighter)
{
    const Skill* combo = fighter ? fighter->battle->GetComboSkill() : nullptr;
    return combo ? PercentText(combo->DamageRatio()) : "0";
}

std::string NetCodeDebugger_BalanceQALog::GetSkillRatioText(const Character* fighter, SkillSlotType slot)
{
    const Skill* skill = fighter ? fighter->battle->GetSkillBySlotType(slot) : nullptr;
    if (skill && skill->IsRootChargingSkill())
        skill = fighter->battle->GetChargingSkill(skill, ChargingSkillType::End1);
    if (!skill)
        return "0";
    Fixed64 ratio = skill->DamageRatio();
    for (const Skill* followUp : {skill->m_linkedSkill.Get(), skill->m_derivedSkill01.Get()})
        if (followUp)
            ratio += followUp->DamageRatio();
    return PercentText(ratio);
}

// --- Nothing calls these yet ---

std::string NetCodeDebugger_BalanceQALog::GetBattleSlog_PrettyText()
{
    constexpr std::string_view layout = "StartHP: {0}, LastHp: {1}\n"
                                        "Dmg (Combo/Sk1/Sk2/Sk3): {2} / {3} / {4} / {5}\n"
                                        "Dmg (Fin/Ult/Max): {6} / {7} / {8}\n"
                                        "GudCrashCnt:{9}, RollCnt: {10}\n"
                                        "EscapeCnt: {11} (Hit:{12})\n"
                                        "FinishCnt: {13} (Hit:{14})\n"
                                        "UltimateCnt: {15} (Hit:{16})\n"
                                        "MaxCombo: {17}, GainRp: {18}, UseRp: {19}\n";
    const std::vector<std::string> fields = BattleFields();
    return core::FillIn(layout, std::vector<core::FormatArgument>(fields.begin(), fields.end()),
                        core::NumberSeparators())
        .value();
}
