#include "lobby/fighters/CharacterInfoShortcut.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/rewards/ShortCutData.h"
#include "economy/fighters/CharacterCardManager.h"
#include "lobby/fighters/FighterInfoController.h"

#include <optional>

static std::optional<int32_t> FighterInfoTabOf(ShortCutType type)
{
    switch (type) {
    case ShortCutType::FighterStatus: return 0;
    case ShortCutType::FighterSkill: return 1;
    case ShortCutType::FighterProfile: return 2;
    default: return std::nullopt;
    }
}

void CharacterInfoShortcut::ShortCut(const GameData::ShortCutData& target)
{
    UIManager::Instance->BringToTop();
    if (const auto card = MyInfo::CharacterCardManager()->FindCharacterCard(target.SubIndex()))
        ChangeScene(card, target.Type());
}

void CharacterInfoShortcut::ChangeScene(CharacterData::CardPtr card, ShortCutType type)
{
    using Param = SceneLobby_CharacterInfo::CharacterBaseParam;
    if (const std::optional<int32_t> tab = FighterInfoTabOf(type))
        SceneManager::ChangeCurrentScene(SceneType::Lobby_CharacterInfo, false, LoadingTipType::None,
                                         std::make_shared<Param>(std::move(card), *tab));
}
