#include "battle/netcode/commands/ByteStream.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/commands/NetCommandMissing.h"
#include "battle/netcode/commands/NetCommandResultSync.h"
#include "battle/netcode/commands/NetCommandSender.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "tests/battle/support/ScriptedFight.h"
#include "tests/support/LoggedProblems.h"

#include <gmock/gmock.h>

namespace {
using namespace std::string_literals;
using TCPCommand::Missing::NetCommandMissingRequest;
using TCPCommand::Missing::NetCommandMissingResponse;

std::string BlockOf(bool isLeft, int32_t frame, PadInput input = {})
{
    NetCommandInputSync* command = NetCommandInputSync::instance();
    command->Set(isLeft, {{input.stick, -0.8f}, input.action, frame}, 0, 0);
    return command->ToBytes();
}

TEST(NetCommand, AnInputHasFourBytes)
{
    EXPECT_EQ(BlockOf(true, 5000, {0.3f}), "\xFD\x23\x0E\x01"s);
    EXPECT_EQ(BlockOf(false, 1, {0, AnimationState::Roll}), "\x5E\x04\x00\x00"s);

    NetCommandInputSync* command = NetCommandInputSync::instance();
    ASSERT_EQ(NetCommandBase::ToCommand("\1\0\0\0\xFD\x23\x0E\x01"s, "P00002"), command);
    EXPECT_EQ(command->receiveKeyInputDatas.joystickDir, Vec2(1, 0));
    EXPECT_EQ(command->receiveKeyInputDatas.animationState, AnimationState::None);
    EXPECT_EQ(command->receiveKeyInputDatas.syncFrame, 904);
    EXPECT_TRUE(command->m_isLeft);
    EXPECT_EQ(command->m_senderAccountID, "P00002");
}

TEST(NetCommand, AListFillsTheCommandsInIt)
{
    NetCommandMissingResponse* answer = NetCommandMissingResponse::Instance();
    const std::string account(200, 'a');
    answer->SetData({}, TCPCommand::Missing::StateSequence::Unknown, account);
    const std::string bytes = answer->ToBytes();
    answer->SetData({}, {}, "");

    // Nested lists and a type without a reader come first.
    EXPECT_EQ(NetCommandBase::ToCommand(std::string(1'000'000, '\0') + "\2\0\0\0"s + bytes),
              NetCommandList::Instance());
    EXPECT_EQ(answer->Sequence, TCPCommand::Missing::StateSequence::Unknown);
    EXPECT_EQ(answer->SenderAccountID, account);
}

TEST(NetCommand, BrokenBytesGiveNoCommandAndOneLine)
{
    const std::string request = "\3\0\0\0"s + std::string(12, '\0');
    const std::pair<const char*, std::string> cases[] = {
        {"nothing", ""},
        {"an unknown type", "\x09\0\0\0"s},
        {"half an input", "\1\0\0\0\xFD\x23"s},
        {"a list that ends inside a type", "\0\0\0\0\1"s},
        {"a string longer than the rest", request + "\xFF\xFF\xFF\xFF\x0F"},
        {"a length without end", request + std::string(20, '\x80')},
    };
    LoggedProblems problems;
    for (const auto& [what, bytes] : cases) {
        SCOPED_TRACE(what);
        EXPECT_FALSE(NetCommandBase::ToCommand(bytes));
        EXPECT_EQ(problems.Take().size(), 1);
    }
}

TEST(NetCommand, ABadInputIsDroppedWithOneLineAndChangesNothing)
{
    ScriptedFight fight;
    const int32_t first = fight.Service().delayBufferSize + 1;
    NetCommandInputSync::Receive(BlockOf(false, first));
    fight.TickTimes(first + 4);
    const uint64_t before = fight.Hash();

    const PadInput roll{1, AnimationState::Roll};
    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""},
        {"truncated", BlockOf(false, first + 1, roll).substr(0, 3)},
        {"oversized", BlockOf(false, first + 1, roll) + "x"},
        {"repeated", BlockOf(false, first, roll)},
        {"for a frame of the delay", BlockOf(false, first - 1, roll)},
        {"before the round", BlockOf(false, 0, roll)},
        {"further on than the opponent can be", BlockOf(false, 500, roll)},
        {"in the local player's name", BlockOf(true, first + 1, roll)},
    };
    LoggedProblems problems;
    for (const auto& [what, block] : cases) {
        SCOPED_TRACE(what);
        NetCommandInputSync::Receive(block);
        EXPECT_EQ(problems.Take().size(), 1);
        EXPECT_EQ(fight.Hash(), before);
        EXPECT_EQ(fight.Service().ConfirmFrame, first);
        EXPECT_EQ(fight.Service().OtherInputs().LastFrame(), first + 4);
    }

    NetCommandInputSync::Receive(BlockOf(false, first + 1, roll));
    EXPECT_NE(fight.Hash(), before);
    EXPECT_THAT(problems.Take(), testing::IsEmpty());
}

// The opponent's client may be a forged one. Without the frame's input the fight would wait for ever.
TEST(NetCommand, AnActionWithoutAButtonIsTakenOffItsInput)
{
    ScriptedFight fight;
    fight.TickTimes(12);
    int32_t frame = fight.Service().delayBufferSize + 1;
    for (const AnimationState forged : {AnimationState::Tag_Out, AnimationState::LinkedAttack, AnimationState::Dead,
                                        AnimationState::None, AnimationState(200)}) {
        SCOPED_TRACE(static_cast<int32_t>(forged));
        NetCommandInputSync::Receive(BlockOf(false, frame, {1, forged}));
        const SyncSimulation::InputData stored = fight.Service().OtherInputs().At(frame);
        EXPECT_EQ(fight.Service().ConfirmFrame, frame++);
        EXPECT_EQ(stored.joystickDir.x, 1);
        EXPECT_EQ(stored.animationState, AnimationState::None);
    }
}

TEST(NetCommand, FramesGoOnBeyondTwelveBits)
{
    ScriptedFight fight;
    NetCodeBase& service = fight.Service();
    service.maxSyncFrame = 5000;
    for (SyncSimulation::SideInputs& inputs : service.m_syncCharacterInputBuffers)
        inputs.Start(4094, 5000);
    service.AdvanceConfirmFrame();
    for (int32_t frame : {4097, 4096, 4095})
        NetCommandInputSync::Receive(BlockOf(false, frame));
    EXPECT_EQ(service.ConfirmFrame, 4097);
}

TEST(NetCommand, TheSenderPacksWholeCommands)
{
    StartEngineOnContent();
    NetCommandSender* sender = NetCommandSender::Instance();
    NetCommandMissingRequest* request = NetCommandMissingRequest::Instance();
    LoggedProblems problems;
    for (size_t accountLength : {3, 3, 32'741, 32'742}) {
        request->SetData({}, std::string(accountLength, 'a'));
        sender->AddCommand(*request);
    }
    EXPECT_EQ(problems.Take().size(), 1);
    EXPECT_THAT(sender->WaitingPackets(), testing::ElementsAre(testing::SizeIs(44), testing::SizeIs(32'764)));
    for (const std::string& packet : sender->WaitingPackets())
        EXPECT_EQ(NetCommandBase::ToCommand(packet), NetCommandList::Instance());
    sender->SendClientBytePackets();
    EXPECT_THAT(sender->WaitingPackets(), testing::IsEmpty());
    Application::Reset();
}

TEST(NetCommand, TheRefereeSetsTheFightersThatItNames)
{
    ScriptedFight fight;
    TAV::C2S::Protocol::Response::SA_Referee_RoundEnd verdict;
    TAV::C2S::Protocol::User_Check_Data* entry = verdict.add_user_check_data_list();
    entry->set_account_id("RIGHT");
    entry->set_hp(7);
    NetCommandResultSync::SyncRoundEndResult(verdict.user_check_data_list());
    EXPECT_EQ(fight.Right().currentHp(), Fixed64(7));
    EXPECT_EQ(fight.Left().currentHp(), fight.Left().MaxHp());
}
} // namespace
