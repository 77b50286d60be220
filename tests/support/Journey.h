#pragma once
#include "peers/Player.h"
#include "tests/support/InstalledContent.h"

#include <cstdlib>

#include <gtest/gtest.h>

// The fixture of a test that plays the whole program. It has all operations of peers::Player:
//
//     struct Options : Journey {};
//
//     TEST_F(Options, CloseWithTheBackKey)
//     {
//         StartInLobby();
//         Tap("Options");
//         WaitFor(eUIType::P_OptionSetting_canvas);
//         Back();
//         WaitUntilClosed(eUIType::P_OptionSetting_canvas);
//     }
//
// A wait in vain ends the test, and any error in the log fails it; TakeErrors claims the expected ones. With
// PICTURES=FOLDER in the environment, every view and popup that the journey reaches is saved there.
class Journey : public testing::Test, public peers::Player {
protected:
    Journey() : Player(std::getenv("PICTURES") ? std::getenv("PICTURES") : "") {}

    // Starts the program with a fresh data folder, and waits for the lobby.
    void StartInLobby()
    {
        StartEngineOnContent();
        OpenFirstScene(peers::StartInstalled(TestContent().delivery));
        WaitFor(SceneType::Lobby);
    }

    void TearDown() override
    {
        PictureNewScreens();
        for (const std::string& error : TakeErrors())
            ADD_FAILURE() << "The log has an error: " << error;
    }
};
