#include "servers/game/ReplayWriter.h"

#include "battle/netcode/commands/ByteStream.h"

namespace servers {
static constexpr size_t ReplayBlockSize = 4;

static void WriteReplayCount(ByteWriter& writer, size_t count)
{
    writer.WriteInt32(static_cast<int32_t>(count));
}

static void WriteReplayNumbers(ByteWriter& writer, const std::vector<int32_t>& numbers)
{
    WriteReplayCount(writer, numbers.size());
    for (int32_t number : numbers)
        writer.WriteInt32(number);
}

static void WriteReplayPlayer(ByteWriter& writer, const ReplayWriter::Player& player)
{
    constexpr size_t accountIDSize = 6;
    if (player.accountID.size() != accountIDSize)
        throw std::invalid_argument("a replay can't hold the account id " + player.accountID);
    writer.bytes += player.accountID;
    writer.WriteBool(player.usesAutoGuard);
    writer.WriteInt32(player.title);
    writer.WriteInt32(player.titleBackground);
    writer.WriteInt32(player.titleColor);
    WriteReplayCount(writer, player.fighters.size());
    for (const ReplayWriter::Fighter& fighter : player.fighters) {
        writer.WriteInt32(fighter.index);
        writer.WriteInt32(fighter.passiveIndex);
        WriteReplayCount(writer, fighter.tiers.size());
        for (const ReplayWriter::SkillTier& tier : fighter.tiers) {
            writer.WriteInt32(tier.tier);
            WriteReplayNumbers(writer, tier.levels);
        }
    }
    WriteReplayNumbers(writer, player.jewels);
}

void ReplayWriter::AddInput(std::string_view block)
{
    if (m_rounds.empty() || block.size() != ReplayBlockSize)
        return;
    const bool isLeft = block.back() == 1;
    m_rounds.back().blocks[isLeft ? 0 : 1] += block;
}

void ReplayWriter::EndRound(int32_t endFrame)
{
    if (!m_rounds.empty())
        m_rounds.back().endFrame = endFrame;
}

std::string ReplayWriter::ToBytes() const
{
    ByteWriter writer;
    writer.WriteInt32(version);
    writer.WriteInt32(revisionIndex);
    writer.WriteInt32(0); // reserved
    writer.WriteInt32(stageIndex);
    writer.WriteBool(hasExtraRound);
    writer.WriteBool(updateOrder);
    WriteReplayCount(writer, m_rounds.size());
    for (size_t key = 0; key < m_rounds.size(); ++key) {
        WriteReplayCount(writer, key);
        writer.WriteInt32(m_rounds[key].endFrame);
        for (const std::string& blocks : m_rounds[key].blocks) {
            WriteReplayCount(writer, blocks.size() / ReplayBlockSize);
            writer.bytes += blocks;
        }
    }
    WriteReplayCount(writer, players.size());
    for (const Player& player : players)
        WriteReplayPlayer(writer, player);
    return writer.bytes;
}
} // namespace servers
