#pragma once
#include "modes/matching/MatchLobbyScene.h"

// The screen on which two players pick three fighters each, and then the order that those fight in.
class Scene_SingleMatchLobby : public MatchLobbyScene {
public:
    using SingleMatchLobbyParam = MatchLobbyParam;

private:
    std::shared_ptr<MatchLobbyController> MakeController(const MatchLobbyParam& param) override;
    std::vector<eUIType> Views() const override;
};
