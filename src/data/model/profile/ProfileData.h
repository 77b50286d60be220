#pragma once
#include <cstdint>
#include <memory>
#include <string>

struct LobbyFighterBGData;
struct LobbyFighterData;

namespace TAV::Vyr::Api::Protocol {
struct AccountDetailResponse;
}

namespace GameData {
// The public side of a player, as the profile screen shows it. What the reply leaves out stays 0 or null.
struct ProfileData {
    explicit ProfileData(const TAV::Vyr::Api::Protocol::AccountDetailResponse& reply);

    std::string NickName;
    int32_t AccountTitleIndex = 0;
    int32_t AccountTitleBGIndex = 0;
    int32_t AccountTitleColorIndex = 0;
    int32_t IconIndex = 0;
    int32_t IconFrameIndex = 0;
    int32_t Exp = 0;
    std::shared_ptr<LobbyFighterData> lobbyData;
    std::shared_ptr<LobbyFighterBGData> lobbyBgData;
};
} // namespace GameData
