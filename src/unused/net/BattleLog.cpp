/*
 * Turns a battle and its decks into a log record, mainly as strings of numbers joined by dashes.
 * Fighters and decks go into numbered members, which are found by name at run time through the
 * record's type description. Both battle functions set the power and the fighters first and the
 * common members last, since the collected data of a finished battle is built from MyBattlePoint.
 * The option functions describe just the graphics setting.
 */
#include "unused/net/BattleLog.h"

#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/ids/fighters.h"
#include "core/ids/settings.h"
#include "core/text/Format.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "net/web/JsonUtil.h"
#include "unused/data/InGameCollectData.h"
#include "unused/data/LogMessages.h"

namespace battle_log {
using CharacterData::Character;
using CharacterData::TeamDeck;

constexpr int32_t SingleFighterCount = 5;
constexpr int32_t RelayDeckCount = 5;

// Sets a numbered member, such as "Fighter12Info". A name that the record lacks is skipped.
template <class Record, class T>
void SetMember(Record& record, const std::string& name, T value)
{
    // The type must match exactly, because the value is written straight to the field's offset. A
    // string literal would therefore match no string member, which is why callers pass a
    // std::string. A mismatch is skipped as silently as an unknown name.
    for (const Field& field : TypeOf<Record>()->fields())
        if (field.name == name && field.type == TypeOf<T>())
            *reinterpret_cast<T*>(reinterpret_cast<char*>(&record) + field.offset) = value;
}

std::string InfoOf(const Character* card)
{
    if (!card)
        return "0-0-0-0-0-0-0";
    const int32_t startGrade = card->CharacterStartGrade();
    // The first three numbers are joined without a separator: index 1203, start grade 3 and grade
    // 5 give "120335". At level 40 the whole text is "120335-40-0-2-0-0-0", where 2 is the number
    // of grades gained.
    const std::string code = fmt::format("{}{}{}", card->CharacterCardIndex(), startGrade, card->Grade());
    return fmt::format("{}-{}-{}-{}-{}-{}-{}", code, card->Level(), 0, card->Grade() - startGrade, 0, 0, 0);
}

std::string StatOf(const Character* card)
{
    if (!card)
        return "0-0-0";
    // Fractions are rounded up before the cast, so 1200.25 is logged as 1201.
    const auto whole = [&](BattleStat stat) { return int64_t(Fixed64::Ceiling(card->Stats.Item(stat))); };
    return fmt::format("{}-{}-{}", whole(BattleStat::MaxHP), whole(BattleStat::Attack), whole(BattleStat::Defence));
}

std::string StonesOf(const Character* card)
{
    // The card's content doesn't matter, only its presence: nine zeros stand for a fighter and
    // three for an empty slot.
    return card ? "0-0-0-0-0-0-0-0-0" : "0-0-0";
}

// Fills `count` groups of fighter members, from the one numbered `first` on.
template <class Record>
void SetFighters(Record& record, const TeamDeck* deck, int32_t first, int32_t count)
{
    for (int32_t slot = 0; slot < count; ++slot) {
        // A missing deck or an empty slot still fills its group, with the zero texts that the
        // helpers give for null.
        const Character* card = deck ? deck->GetCard(slot).get() : nullptr;
        // The slot counts from 0 and the names from `first`: with `first` 6, slot 2 fills the
        // members of "Fighter8".
        const std::string group = fmt::format("Fighter{}", first + slot);
        SetMember(record, group + "Info", InfoOf(card));
        SetMember(record, group + "Stat", StatOf(card));
        SetMember(record, group + "BattleCardIDXs", std::string("0-0-0-0-0-0-0-0"));
        SetMember(record, group + "SupporterInfo", std::string("0-0-0-0-0-0-0"));
        SetMember(record, group + "StoneIDXs", StonesOf(card));
    }
}

int32_t PowerOf(const TeamDeck* deck)
{
    return deck ? static_cast<int32_t>(deck->TeamPower()) : 0;
}

// Call it once MyBattlePoint is set.
template <class Record>
void SetCommonMembers(Record& record, const BattleLog::Battle& battle)
{
    record.TotalPlayTime = GameDefine::AppRunningTime();
    record.PvpMatchUser = battle.opponentUsn;
    record.PlayMode = std::to_string(battle.playMode);
    record.CoopPlay = battle.isCooperative ? "Y" : "N";
    // Outside cooperative play PartyType keeps its default.
    if (battle.isCooperative)
        record.PartyType = battle.hasInvitation ? "I" : "O";
    record.StageBattlePoint = 1;
    record.StageBattleLevel = 1;
    record.BattlePointFriend1 = 1;
    record.BattlePointFriend2 = 1;
    record.Score = InGameManager::IsInstantiated() ? InGameManager::Instance()->nScore : 0;
    record.BattlePointDetail = BattleLog::SetBattlePointDetail();
    // The collected data is added only for a battle that is over. It copies MyBattlePoint, hence
    // the required order.
    if (!battle.hasEnded)
        return;
    const InGameCollectData collected{MyInfo::Account()->PID, battle.playMode, record.MyBattlePoint, battle.playTime};
    record.inGameCollectData = collected.ToString();
}

std::string GraphicQuality()
{
    const float resolution = OptionManager::Instance()->GetValue(SettingType::Resolution);
    if (resolution == 0)
        return "L";
    // The comparison can be exact because a float holds 0.5 without rounding. Every value other
    // than 0 and 0.5 counts as high.
    return resolution == 0.5f ? "M" : "H";
}
} // namespace battle_log

api::VelquorSLogSendRequest BattleLog::TakeVelquorSLog(const Battle& battle, CharacterData::DeckPtr deck)
{
    if (!deck)
        deck = MyInfo::Instance()->GetSelectedTeamDeck();
    api::VelquorSLogSendRequest record;
    record.MyBattlePoint = battle_log::PowerOf(deck.get());
    battle_log::SetFighters(record, deck.get(), 1, battle_log::SingleFighterCount);
    battle_log::SetCommonMembers(record, battle);
    return record;
}

std::optional<api::VelquorSLogTeamRelaySendRequest> BattleLog::TakeVelquorSLog(const Battle& battle, const Relay& relay)
{
    if (relay.decks.empty())
        return {};
    api::VelquorSLogTeamRelaySendRequest record;
    for (int32_t index = 0; index < battle_log::RelayDeckCount; ++index) {
        // All five positions are written even for a shorter relay. A missing deck gives power 0
        // and zero texts, while a missing damage leaves its member at the default.
        const CharacterData::TeamDeck* deck = index < std::ssize(relay.decks) ? relay.decks[index].get() : nullptr;
        const int32_t position = index + 1;
        if (index < std::ssize(relay.damages))
            battle_log::SetMember(record, fmt::format("Deck{}Damage", position), relay.damages[index]);
        // The first deck's member has no number, so the names run "MyBattlePoint",
        // "MyBattlePoint2" and so on to 5.
        battle_log::SetMember(record, position == 1 ? "MyBattlePoint" : fmt::format("MyBattlePoint{}", position),
                              battle_log::PowerOf(deck));
        // Fighters are numbered on through the decks: with five slots to a deck, the third one
        // starts at 2 * 5 + 1 = 11. Numbers for which the record has no member are dropped by
        // SetMember.
        const int32_t slots = std::max(CharacterData::TeamDeck::MaxSlotCount, deck ? deck->CardCount() : 0);
        battle_log::SetFighters(record, deck, index * slots + 1, slots);
    }
    record.StrikerStoneIDXs = battle_log::StonesOf(nullptr);
    record.MopUp = relay.isMopUp ? "Y" : "N";
    record.MopUpCount = relay.mopUpCount;
    battle_log::SetCommonMembers(record, battle);
    return record;
}

api::VelquorSLogSendRequest BattleLog::TakeVelquorSLogOptionSetting()
{
    return {.GraphicQuality = battle_log::GraphicQuality()};
}

void BattleLog::Fill_VelquorSLogOptionSetting()
{
    JsonUtil::StartObject("velquorSlog");
    JsonUtil::Key("controlType").Value("");
    JsonUtil::Key("graphicQuality").Value(battle_log::GraphicQuality());
    JsonUtil::EndObject();
}

std::string BattleLog::ValueToString(int32_t value, bool withSeparator)
{
    // The separator goes in front, so that results can be appended to one another: 7 gives "-7".
    return core::FormatInvariant(withSeparator ? "-{0}" : "{0}", value);
}

std::string BattleLog::ValueToString(double value, bool withSeparator)
{
    return core::FormatInvariant(withSeparator ? "-{0:F2}" : "{0:F2}", value);
}
