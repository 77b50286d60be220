#include "battle/netcode/replay/NetCodeModel.h"

#include "battle/netcode/commands/ByteStream.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/replay/ReplayBody.h"
#include "core/text/StringExts.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/base/Log.h"
#include "net/realtime/SimpleInputData.h"
#include "net/realtime/records.pb.h"

std::vector<TAV::C2S::Protocol::MatchInputData> NetCodeModelTemp::inputData;

static void ApplyReplayPlayers(const std::vector<ReplayBody::Player>& players, Multi_DuelModeModel& duel)
{
    const bool isReplay = NetCodeManager::GetService()->netCodeType == SyncSimulation::NetCodeType::Replayer;
    duel.MatchSkillList.clear();
    duel.MatchJewelryList.clear();
    for (const ReplayBody::Player& player : players) {
        const std::string& accountID = player.skills.account_id();
        if (isReplay)
            NetCodeModel::ReplaceAutoGuardOption(accountID, player.usesAutoGuard);
        duel.ReplaceAccountTitleOnReplay(accountID, player.title, player.titleBackground, player.titleColor);
        duel.MatchSkillList.push_back(player.skills);
        if (player.jewels)
            duel.MatchJewelryList.push_back(*player.jewels);
    }
}

void NetCodeModel::InitPlayedData(int32_t roundCount)
{
    playedInputData.assign(std::max(roundCount, 0), {});
}

bool NetCodeModel::SetPlayedData(std::span<const uint8_t> body, Multi_DuelModeModel& duel)
{
    ReplayBody replay;
    try {
        replay = ReplayBody::Read({reinterpret_cast<const char*>(body.data()), body.size()});
    } catch (const MalformedBytes& error) {
        Log::Error("The replay can't be read: {}", error.what());
        return false;
    }
    duel.StageIndex = replay.stageIndex;
    duel.UpdateOrder = replay.updateOrder;
    playedInputData = std::move(replay.rounds);
    m_endFrame = std::move(replay.endFrames);
    maxRound = static_cast<int32_t>(playedInputData.size());
    extraRound = replay.hasExtraRound ? maxRound : 0;
    ApplyReplayPlayers(replay.players, duel);
    return true;
}

void NetCodeModel::SetPlayedDataReferee()
{
    maxRound = NetCodeModelTemp::maxRound;
    InitPlayedData(maxRound);
    m_endFrame.clear();
    for (const TAV::C2S::Protocol::MatchInputData& side : NetCodeModelTemp::inputData) {
        if (!InputsOf(side.currentround()))
            continue;
        if (side.isright())
            m_endFrame.push_back(side.endframe());
        for (const auto& input : side.inputs())
            if (input.byte_arr_message().size() == TCPData::SimpleInputData::ByteSize)
                playedInputData[side.currentround()][side.isright()].push_back(
                    ByteReader(input.byte_arr_message()).ReadInputData());
    }
}

const NetCodeModel::RoundInputs* NetCodeModel::InputsOf(int32_t round) const
{
    return round >= 0 && round < std::ssize(playedInputData) ? &playedInputData[round] : nullptr;
}

int32_t NetCodeModel::GetMinRoundPlayedInputFrame(int32_t round) const
{
    const RoundInputs* inputs = InputsOf(round);
    if (!inputs || inputs->front().empty() || inputs->back().empty())
        return 0;
    return std::min(inputs->front().back().syncFrame, inputs->back().back().syncFrame);
}

int32_t NetCodeModel::GetCurrentRoundEndFrame(int32_t round) const
{
    return round >= 0 && round < std::ssize(m_endFrame) ? m_endFrame[round] : GetMinRoundPlayedInputFrame(round);
}

void NetCodeModel::ReplaceAutoGuardOption(std::string_view accountID, bool isOn)
{
    const OtherInfo* users = OtherInfo::Instance();
    for (const OtherInfo::UserPtr& user : {users->leftSideUser, users->GetOtherUser()}) {
        if (!user)
            continue;
        for (const CharacterData::CardPtr& card : user->CharacterIter())
            if (card && StringExts::CompareToIgnoreCase(card->OwnerAccountID, accountID) == 0)
                card->UseAutoGuard = isOn;
    }
}

void NetCodeModel::Release()
{
    playedInputData.clear();
    m_endFrame.clear();
}
