#include "lobby/profile/ProfileShortcut.h"

#include "app/scenes/SceneManager.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "data/model/rewards/ShortCutData.h"
#include "lobby/profile/Controller_Profile.h"

void ProfileShortcut::ShortCut(const GameData::ShortCutData& target)
{
    const auto param = std::make_shared<SceneLobby_Profile::ProfileParam>();
    switch (target.Type()) {
    case ShortCutType::Profile:
    case ShortCutType::ProfileStatistics:
    case ShortCutType::ProfileEmoticon: break;
    case ShortCutType::ProfileBattleHistory: param->Tab = ProfileTabInfo::BattleHistory; break;
    case ShortCutType::ProfileSeason: param->Tab = ProfileTabInfo::Season; break;
    case ShortCutType::PorfileRepFighter: param->OpenRepFighter = true; break;
    case ShortCutType::ProfileNickName: param->OpenNickName = true; break;
    case ShortCutType::ProfileIcon: param->OpenIcon = true; break;
    default: return;
    }
    SceneManager::ChangeCurrentScene(SceneType::Lobby_Profile, false, LoadingTipType::None, param);
}
