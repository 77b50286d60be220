#include "modes/matching/MatchLobbyScene.h"

#include "app/messages/Telegram.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "modes/matching/MatchLobbyController.h"

void MatchLobbyScene::Enter(SceneParamPtr args)
{
    const auto param = std::dynamic_pointer_cast<MatchLobbyParam>(args);
    if (!param || !param->ModelBattle) {
        Log::Error("A match lobby was entered without a match");
        return SceneManager::GotoLobby();
    }
    Controller = MakeController(*param);
    Controller->InitilizePacketHandler();
    LoadingProcess();
}

void MatchLobbyScene::LoadingProcess()
{
    MyInfo::Instance()->SetSelectedTeamDeck();
    CharacterManager* fighters = CharacterManager::Instance();
    fighters->RemoveUnusedCharacterInTeamDeck(MyInfo::Instance()->GetSelectedTeamDeck().get());
    fighters->RemoveAll();
    fighters->object->SetActive(false);

    LoadManager* loader = LoadManager::Instance();
    loader->AddLoadAssetScene("2.LobbyScene");
    for (const std::string_view voice : StringDefine::Announce_CountSound)
        loader->AddLoadAsset(LoadAssetType::Sound, voice);
    for (const eUIType view : Views())
        loader->AddLoadAsset(view);
    loader->AddLoadAsset(eUIType::P_WaitUser_canvas);
    StartLoading();
}

void MatchLobbyScene::Initialize()
{
    Controller->Initialize();
}

void MatchLobbyScene::InitializeUI()
{
    Controller->InitializeUI();
}

// Here and below a copy keeps the controller alive, because it may end the visit.
void MatchLobbyScene::UpdateScene()
{
    if (const auto controller = Controller)
        controller->OnUpdate();
}

void MatchLobbyScene::HandleMessage(const Telegram& telegram)
{
    SceneBase::HandleMessage(telegram);
    if (telegram.message == TelegramMessage::UI::BackButtonClick)
        EscapeEvent();
    else if (const auto controller = Controller)
        controller->HandleMessage(telegram);
}

void MatchLobbyScene::EscapeEvent()
{
    UIManager::Instance->ShowLockABBNotice();
}

void MatchLobbyScene::Terminate()
{
    if (const auto controller = std::exchange(Controller, nullptr))
        controller->Terminate();
}
