#include "battle/netcode/replay/ReplayBody.h"

#include "battle/netcode/commands/ByteStream.h"

static constexpr size_t NumberSize = sizeof(int32_t);

static void ReadInputList(ByteReader& reader, std::vector<SyncSimulation::InputData>& inputs)
{
    constexpr size_t blockSize = 4;
    const int32_t count = reader.ReadCount(blockSize);
    inputs.reserve(inputs.size() + count);
    for (int32_t i = 0; i < count; ++i)
        inputs.push_back(ByteReader(reader.ReadBytes(blockSize)).ReadInputData());
}

static void ReadInputData(ByteReader& reader, ReplayBody& replay)
{
    const int32_t roundCount = reader.ReadCount(4 * NumberSize);
    replay.rounds.resize(roundCount);
    for (int32_t i = 0; i < roundCount; ++i) {
        const int32_t key = reader.ReadInt32();
        if (key < 0 || key >= roundCount)
            throw MalformedBytes("a round has an unknown key");
        replay.endFrames.push_back(reader.ReadInt32());
        for (std::vector<SyncSimulation::InputData>& side : replay.rounds[key])
            ReadInputList(reader, side);
    }
}

static void ReadSkillTier(ByteReader& reader, TAV::C2S::Protocol::MatchSkillTier& tier)
{
    tier.set_skill_tier(reader.ReadInt32());
    const int32_t levelCount = reader.ReadCount(NumberSize);
    for (int32_t skillIndex = 1; skillIndex <= levelCount; ++skillIndex) {
        TAV::C2S::Protocol::MatchSkillLevel* level = tier.add_skill_level_list();
        level->set_skill_index(skillIndex);
        level->set_skill_level(reader.ReadInt32());
    }
}

static void ReadSkillData(ByteReader& reader, ReplayBody::Player& player)
{
    player.skills.set_account_id(std::string(reader.ReadBytes(ReplayBody::AccountIDSize)));
    player.usesAutoGuard = reader.ReadBool();
    player.title = reader.ReadInt32();
    player.titleBackground = reader.ReadInt32();
    player.titleColor = reader.ReadInt32();
    for (int32_t fighters = reader.ReadCount(3 * NumberSize); fighters > 0; --fighters) {
        TAV::C2S::Protocol::MatchSkillChar* fighter = player.skills.add_skill_char_list();
        fighter->set_char_index(reader.ReadInt32());
        fighter->set_passive_index(reader.ReadInt32());
        for (int32_t tiers = reader.ReadCount(2 * NumberSize); tiers > 0; --tiers)
            ReadSkillTier(reader, *fighter->add_skill_tier_list());
    }
}

static void ReadJewelData(ByteReader& reader, ReplayBody::Player& player)
{
    std::vector<int32_t> values(reader.ReadCount(NumberSize));
    if (values.empty())
        return;
    for (int32_t& value : values)
        value = reader.ReadInt32();
    values.resize(3);
    TAV::C2S::Protocol::MatchJewelryData& jewels = player.jewels.emplace();
    jewels.set_account_id(player.skills.account_id());
    jewels.set_stat1(values[0]);
    jewels.set_stat2(values[1]);
    jewels.set_stat3(values[2]);
}

static void ReadMasteryData(ByteReader& reader, ReplayBody& replay)
{
    replay.players.resize(reader.ReadCount(ReplayBody::AccountIDSize + 1 + 5 * NumberSize));
    for (ReplayBody::Player& player : replay.players) {
        ReadSkillData(reader, player);
        ReadJewelData(reader, player);
    }
}

ReplayBody ReplayBody::Read(std::string_view bytes)
{
    // The download has looked at the first numbers already: the file's version and the revision of the tables.
    ByteReader reader(bytes);
    reader.ReadBytes(3 * NumberSize);

    ReplayBody replay;
    replay.stageIndex = reader.ReadInt32();
    replay.hasExtraRound = reader.ReadBool();
    replay.updateOrder = reader.ReadBool();
    ReadInputData(reader, replay);
    ReadMasteryData(reader, replay);
    return replay;
}
