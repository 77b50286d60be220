#pragma once
#include "modes/matching/MatchLobbyScene.h"

// The screen on which the six players of a team match pick one fighter each.
class Scene_TeamMatchLobby : public MatchLobbyScene {
public:
    using TeamMatchLobbyParam = MatchLobbyParam;

private:
    std::shared_ptr<MatchLobbyController> MakeController(const MatchLobbyParam& param) override;
    std::vector<eUIType> Views() const override;
};
