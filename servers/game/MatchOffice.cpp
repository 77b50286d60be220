#include "servers/game/MatchOffice.h"

#include "core/ids/tables.h"
#include "data/tables/battle/ModeProto.h"
#include "data/tables/battle/ResourceMapProto.h"
#include "data/tables/battle/TierProto.h"
#include "data/tables/fighters/BattleRevisionProto.h"
#include "data/tables/fighters/CharacterProto.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "net/realtime/responses.pb.h"
#include "servers/Backend.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "servers/game/MatchPay.h"
#include "servers/game/ReplayWriter.h"
#include "servers/realtime/WireServer.h"
#include "servers/web/Account.h"
#include "servers/web/DodgePenalty.h"
#include "servers/web/WebApi.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/HistoryRules.h"

#include <filesystem>
#include <ranges>
#include <regex>

namespace servers {
namespace match_office {
const ModeProto* FindMode(ServerTables& tables, int32_t modeIndex)
{
    return tables.Find<ModeProto>("ModeTable", [&](const ModeProto& mode) { return mode.modeIndex == modeIndex; });
}

// The matches take turns on the stages.
int32_t StageOf(ServerTables& tables, const Match& match)
{
    const std::vector<ResourceMapProto>& stages = tables.Rows<ResourceMapProto>("ResourceMapTable");
    return stages.empty() ? 0 : stages[(match.roomId - 1) % stages.size()].resourceMapIndex;
}

// A board of the mastery counts from its tier on, and the clients apply whatever they are sent. Without any board they
// would leave out the passive too.
void AddMastery(const FighterMasteryInfoProfile& mastery, int32_t tierGrade, c2s::MatchSkillData& skills)
{
    c2s::MatchSkillChar& fighter = *skills.add_skill_char_list();
    fighter.set_char_index(mastery.masteryInfo->characterIndex);
    fighter.set_passive_index(mastery.masteryInfo->selectPassive);
    for (int32_t grade = 1; grade <= tierGrade; ++grade) {
        const auto raised = std::ranges::find(mastery.masteryInfoDetail, grade, &FighterMasteryInfoDetail::grade);
        const auto board = raised == mastery.masteryInfoDetail.end() ? FighterMasteryInfoDetail{} : *raised;
        c2s::MatchSkillTier& tier = *fighter.add_skill_tier_list();
        tier.set_skill_tier(grade);
        for (const int32_t level : {board.skillLevel1, board.skillLevel2, board.skillLevel3, board.skillLevel4,
                                    board.skillLevel5, board.skillLevel6, board.skillLevel7}) {
            c2s::MatchSkillLevel& skill = *tier.add_skill_level_list();
            skill.set_skill_index(tier.skill_level_list_size());
            skill.set_skill_level(level);
        }
    }
}

void AddGrowth(const Account& account, const Match::Side& side, int32_t tierGrade,
               c2s::Response::MatchSequenceCompleteNotify& setUp)
{
    c2s::MatchSkillData skills;
    skills.set_account_id(account.accountId);
    for (const Match::Slot& slot : side.slots)
        for (const FighterMasteryInfoProfile& mastery : account.mastery)
            if (slot.accountId == account.accountId && mastery.masteryInfo &&
                mastery.masteryInfo->characterIndex == slot.fighter)
                AddMastery(mastery, tierGrade, skills);
    if (skills.skill_char_list_size() > 0)
        *setUp.add_match_skill_list() = skills;

    if (!account.accountJewel)
        return;
    c2s::MatchJewelryData& jewels = *setUp.add_match_jewelry_list();
    jewels.set_account_id(account.accountId);
    jewels.set_stat1(account.accountJewel->stat1);
    jewels.set_stat2(account.accountJewel->stat2);
    jewels.set_stat3(account.accountJewel->stat3);
}

void AddLooks(const Account& account, c2s::Response::MatchSequenceCompleteNotify& setUp)
{
    c2s::AccountProfile& profile = *setUp.add_account_profile_list();
    profile.set_account_id(account.accountId);
    profile.set_icon_index(account.look.iconIndex);
    profile.set_icon_frame_index(account.look.iconFrameIndex);
    if (!account.pastSeasons.empty())
        profile.set_prev_tier_index(account.pastSeasons.front().tier);

    if (!account.title)
        return;
    c2s::MatchTitleData& title = *setUp.add_match_title_list();
    title.set_account_id(account.accountId);
    title.set_title_index(account.title->AccountTitleIndex);
    title.set_title_bg_index(account.title->AccountTitleBGIndex);
    title.set_title_color_index(account.title->AccountTitleColorIndex);
}

// Returns the list's entry for the account, or null.
template <class List>
const typename List::value_type* EntryOf(const List& list, const std::string& accountId)
{
    const auto found = std::ranges::find_if(list, [&](const auto& entry) { return entry.account_id() == accountId; });
    return found == list.end() ? nullptr : &*found;
}

ReplayWriter::Fighter ToReplayFighter(const c2s::MatchSkillChar& skills)
{
    ReplayWriter::Fighter fighter{skills.char_index(), skills.passive_index(), {}};
    for (const c2s::MatchSkillTier& tier : skills.skill_tier_list()) {
        fighter.tiers.push_back({tier.skill_tier(), {}});
        for (const c2s::MatchSkillLevel& level : tier.skill_level_list())
            fighter.tiers.back().levels.push_back(level.skill_level());
    }
    return fighter;
}

// The player chooses the data folder, so a folder "replay" in it may hold other files.
bool IsNamedLikeReplay(const std::string& path)
{
    static const std::regex name(R"(\d{5,6}/\d+\.bin)");
    return std::regex_match(path, name);
}
} // namespace match_office

MatchOffice::MatchOffice(Backend& backend) : m_backend(backend), m_tables(backend.Content().tableRows)
{
    namespace fs = std::filesystem;
    for (const CharacterProto& fighter : m_tables.Rows<CharacterProto>("CharacterTable"))
        m_fighters.push_back(fighter.characterIndex);
    if (backend.options.accountsFile.empty())
        return;

    m_replayFolder = fs::path(backend.options.accountsFile).replace_filename("replay");
    std::set<std::string> listed;
    for (const Account& account : backend.Web().Accounts())
        listed.merge(ReplaysOf(account));

    // A replay may be missing. Another match with its number would be shown in its place.
    for (const std::string& path : listed)
        m_lastRoomId = std::max(m_lastRoomId, std::atoi(fs::path(path).stem().c_str()));
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(m_replayFolder, ignored)) {
        const std::string path = entry.path().lexically_relative(m_replayFolder);
        if (!entry.is_regular_file() || !match_office::IsNamedLikeReplay(path))
            continue;
        if (listed.contains(path))
            backend.Delivery().PutFile("replay/" + path, entry.path());
        else
            fs::remove(entry.path(), ignored); // nobody can watch it any more
    }
}

size_t MatchOffice::PlayerCountOf(int32_t modeIndex)
{
    const ModeProto* mode = match_office::FindMode(m_tables, modeIndex);
    if (!mode)
        return 0;
    return mode->modeType == ModeType::Multi_TeamMatch ? 2 * Match::TeamSize : 2;
}

std::vector<int32_t> MatchOffice::MostRestedFirst(const std::string& accountId) const
{
    const Account account = m_backend.Web().AccountOf(accountId);
    std::vector<int32_t> fighters = m_fighters;
    std::ranges::stable_sort(fighters, std::ranges::greater(), [&](int32_t fighter) {
        const auto stamina = std::ranges::find(account.stamina, fighter, &FighterStamina::fighter);
        return stamina != account.stamina.end() ? stamina->points : 0;
    });
    return fighters;
}

int32_t MatchOffice::GradeOfTier(int32_t tierIndex)
{
    const auto* tier =
        m_tables.Find<TierProto>("TierTable", [&](const auto& row) { return row.tierIndex == tierIndex; });
    return tier ? tier->gradeTier : 1;
}

Match MatchOffice::NewMatch(int32_t modeIndex, const std::vector<std::string>& accountIds)
{
    Match match{.roomId = ++m_lastRoomId, .modeIndex = modeIndex};
    const ModeProto& mode = *match_office::FindMode(m_tables, modeIndex);
    match.isTeamMatch = mode.modeType == ModeType::Multi_TeamMatch;
    match.changesFighters = mode.IsChangeFighterAtNextRound();
    match.framesPerSecond = PositiveSetting(m_tables, ConfigType::RollbackIngameRenderFrame, 60);
    for (size_t side = 0; side < match.sides.size(); ++side) {
        auto& slots = match.sides[side].slots;
        size_t filled = 0;
        for (size_t i = side; i < accountIds.size(); i += match.sides.size()) {
            const Account account = m_backend.Web().AccountOf(accountIds[i]);
            match.players.push_back(
                {.accountId = account.accountId, .side = side, .isComputer = account.IsComputerPlayer()});
            const size_t end = match.isTeamMatch ? filled + 1 : slots.size();
            for (; filled < end; ++filled)
                slots[filled] = {.accountId = account.accountId,
                                 .nickname = account.nickname,
                                 .tierGrade = GradeOfTier(account.season.tier),
                                 .usn = account.usn,
                                 .order = static_cast<int32_t>(filled) + 1};
        }
    }
    return match;
}

c2s::Response MatchOffice::SetUp(const Match& match)
{
    c2s::Response message = MessageOf(c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY);
    auto& setUp = *message.mutable_match_sequence_complete_notify();
    setUp.set_stage_index(match_office::StageOf(m_tables, match));

    // Of two blows in one frame, that of the side that is stepped first often wins. So the sides take turns.
    setUp.set_is_update_order(match.roomId % 2 == 0);
    for (const Match::Side& side : match.sides) {
        for (size_t i = 0; i < Match::TeamSize; ++i) {
            const Match::Slot& slot = side.slots[i];
            c2s::MatchSequenceInfo& entry = *setUp.add_match_sequence_list();
            entry.set_account_id(slot.accountId);
            entry.set_team_slot_type(static_cast<c2s::eTEAM_SLOT_TYPE>(i + 1));
            entry.set_character_order(slot.order);
            entry.set_character_index(slot.fighter);
        }
    }
    for (const Match::Player& player : match.players) {
        c2s::ClientOption& option = *setUp.add_client_option_list();
        option.set_account_id(player.accountId);
        option.set_is_auto_guard(player.usesAutoGuard);
        const Account account = m_backend.Web().AccountOf(player.accountId);
        match_office::AddGrowth(account, match.sides[player.side], GradeOfTier(account.season.tier), setUp);
        match_office::AddLooks(account, setUp);
    }
    return message;
}

void MatchOffice::Describe(const c2s::Response& message, ReplayWriter& replay)
{
    using match_office::EntryOf;
    const auto& setUp = message.match_sequence_complete_notify();

    // Of rows that share the highest index, the client takes the last.
    const auto revisions = m_tables.Rows<BattleRevisionProto>("BattleRevisionTable") | std::views::reverse;
    const auto current = std::ranges::max_element(revisions, {}, &BattleRevisionProto::battleRevisionIndex);
    if (current != revisions.end()) {
        replay.version = current->replayVersion;
        replay.revisionIndex = current->revision;
    }
    replay.stageIndex = setUp.stage_index();
    replay.updateOrder = setUp.is_update_order();
    for (const c2s::ClientOption& option : setUp.client_option_list()) {
        ReplayWriter::Player& player = replay.players.emplace_back();
        player.accountID = option.account_id();
        player.usesAutoGuard = option.is_auto_guard();
        if (const auto* title = EntryOf(setUp.match_title_list(), player.accountID)) {
            player.title = title->title_index();
            player.titleBackground = title->title_bg_index();
            player.titleColor = title->title_color_index();
        }
        if (const auto* skills = EntryOf(setUp.match_skill_list(), player.accountID))
            for (const c2s::MatchSkillChar& fighter : skills->skill_char_list())
                player.fighters.push_back(match_office::ToReplayFighter(fighter));
        if (const auto* jewels = EntryOf(setUp.match_jewelry_list(), player.accountID))
            player.jewels = {jewels->stat1(), jewels->stat2(), jewels->stat3()};
    }
}

std::vector<c2s::Response> MatchOffice::Settle(const Match& match, const ReplayWriter& replay)
{
    const int64_t time = m_backend.Now();
    const std::string fileName = fmt::format("{}.bin", match.roomId);
    PublishReplay(fileName, time, replay.ToBytes());

    std::vector<c2s::Response> answers;
    for (const Match::Player& player : match.players) {
        c2s::Response& answer = answers.emplace_back();
        if (player.isComputer)
            continue;
        m_backend.Web().Change(player.accountId, [&](Call& call) {
            const int32_t fm = PayForMatch(call, {match, player.side, player.hasDroppedOut}, answer);
            AddToHistory(call, {match, player, time, fileName, fm});
        });
    }
    return answers;
}

void MatchOffice::PunishLeaver(const Match::Player& player)
{
    if (player.isComputer)
        return;
    m_backend.Web().Change(player.accountId, [](Call& call) {
        call.account.Store(DodgePenalty::Feature, DodgePenalty{.end = call.now + DodgePenalty::Length});
    });
}

// Every match adds a file, so they stay on the disk.
void MatchOffice::PublishReplay(const std::string& fileName, int64_t time, const std::string& bytes)
{
    const std::string path = ReplayPath(time, fileName);
    const std::string file = m_replayFolder + "/" + path;
    if (!m_replayFolder.empty() && engine::Files::Write(file, bytes) == engine::FileError::None)
        return m_backend.Delivery().PutFile("replay/" + path, file);
    m_backend.Delivery().Put("replay/" + path, bytes);
    if (!m_replayFolder.empty())
        engine::Log::Error("game server: the replay {} could not be saved", path);
}
} // namespace servers
