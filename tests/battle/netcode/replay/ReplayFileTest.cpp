#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "core/ids/tables.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "net/realtime/records.pb.h"
#include "servers/game/ReplayWriter.h"
#include "tests/support/InstalledContent.h"
#include "tests/support/LoggedProblems.h"

#include <gtest/gtest.h>

namespace {
using namespace std::string_literals;

struct ReplayFile : testing::Test {
    ReplayFile()
    {
        Application::Reset();
        StartWithContent();
        NetCodeManager::Instance()->SetBinding(SyncSimulation::NetCodeType::Replayer);
        user->AddCharacterCard(1, "p00001", false, INT32_MAX);
        OtherInfo::Instance()->leftSideUser = user;

        servers::ReplayWriter writer;
        writer.stageIndex = 3;
        writer.hasExtraRound = writer.updateOrder = true;
        writer.players = {
            {.accountID = "P00001", .usesAutoGuard = true, .fighters = {{1, 9, {{2, {4, 2, 5}}}}}, .jewels = {7, 8}},
            {.accountID = "P00002"},
        };
        for (int32_t endFrame : {700, 900}) {
            writer.StartRound();
            writer.AddInput("\x35\x90\x01\x01"s); // right, attack, frame 100
            writer.AddInput("\xFF\x97\x01\x00"s); // nothing, frame 101
            writer.EndRound(endFrame);
        }
        file = writer.ToBytes();
    }

    ~ReplayFile() override
    {
        OtherInfo::Instance()->leftSideUser = nullptr;
        Application::Reset();
    }

    bool Load(const std::string& bytes)
    {
        return model.SetPlayedData(std::vector<uint8_t>(bytes.begin(), bytes.end()), duel);
    }

    bool UsesAutoGuard() const { return user->CharacterIter().at(0)->UseAutoGuard; }

    std::shared_ptr<GameData::OtherUser> user = std::make_shared<GameData::OtherUser>();
    std::string file;
    NetCodeModel model;
    Multi_DuelModeModel duel{ModeType::Multi_SingleMatch};
};

TEST_F(ReplayFile, FillsTheModelAndTheDuel)
{
    // The header and the start of the first round are pinned, so that reader and writer can't drift together.
    EXPECT_EQ(file.substr(12, 26), "\3\0\0\0\1\1\2\0\0\0\0\0\0\0\xBC\2\0\0\1\0\0\0\x35\x90\1\1"s);
    ASSERT_TRUE(Load(file + "trailing"));
    EXPECT_EQ(std::tuple(duel.StageIndex, duel.UpdateOrder, model.maxRound, model.extraRound),
              std::tuple(3, true, 2, 2));
    EXPECT_EQ(model.GetCurrentRoundEndFrame(1), 900);
    EXPECT_EQ(model.GetMinRoundPlayedInputFrame(1), 100);
    EXPECT_EQ(model.GetCurrentRoundEndFrame(2), 0);

    const auto& [left, right] = *model.InputsOf(1);
    EXPECT_EQ(left.at(0).joystickDir, Vec2(1, 0));
    EXPECT_EQ(left.at(0).animationState, AnimationState::Attack);
    EXPECT_EQ(right.at(0).joystickDir, Vec2());
    EXPECT_EQ(right.at(0).animationState, AnimationState::None);

    EXPECT_TRUE(UsesAutoGuard());
    ASSERT_EQ(duel.MatchSkillList.size(), 2);
    const auto& third = duel.MatchSkillList[0].skill_char_list(0).skill_tier_list(0).skill_level_list(2);
    EXPECT_EQ(std::tuple(third.skill_index(), third.skill_level()), std::tuple(3, 5));
    ASSERT_EQ(duel.MatchJewelryList.size(), 1);
    EXPECT_EQ(std::tuple(duel.MatchJewelryList[0].stat2(), duel.MatchJewelryList[0].stat3()), std::tuple(8, 0));
}

TEST_F(ReplayFile, ABrokenOneChangesNothing)
{
    constexpr size_t roundCount = 18;
    constexpr size_t roundKey = 22;
    constexpr size_t inputCount = 30;
    std::vector<std::string> brokenFiles;
    for (size_t size = 0; size < file.size(); ++size)
        brokenFiles.push_back(file.substr(0, size));
    for (size_t field : {roundCount, roundKey, inputCount, file.size() - 8, file.size() - 4})
        for (const char* number : {"\xFF\xFF\xFF\x7F", "\xFF\xFF\xFF\xFF"})
            brokenFiles.push_back(std::string(file).replace(field, 4, number));

    LoggedProblems problems;
    for (const std::string& broken : brokenFiles) {
        ASSERT_FALSE(Load(broken));
        EXPECT_EQ(problems.Take().size(), 1);
    }
    EXPECT_EQ(std::tuple(duel.StageIndex, duel.UpdateOrder, model.maxRound), std::tuple(0, false, 0));
    EXPECT_TRUE(duel.MatchSkillList.empty());
    EXPECT_FALSE(UsesAutoGuard());
}
} // namespace
