#pragma once
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "engine/scene/Component.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "net/web/WebCall.h"

class CanvasView_Profile;

// Edits the lobby's fighter, background, voice and music on the profile screen. Every choice is previewed at once, and
// reaches the server and the LobbyFighterManager only when it is confirmed.
class RepFighterEditor : public Component {
public:
    void Bind(CanvasView_Profile* view);

    // Starts again from what is applied, once the server has listed what the account owns.
    void OpenRepFighterList();

private:
    void TakeAppliedChoice();
    WebCall SendChoice(Then<> then) const;
    std::vector<LobbyFighterManager::Background> LobbyFighterBGDataList() const;
    std::vector<LobbyFighterManager::Voice> LobbyFighterVoiceDataList() const;
    void ShowList();
    void ShowPreview();

    void OnSelect(size_t entry);
    void OnSelectRepFighter(LobbyFighterManager::Fighter fighter);
    void OnSelectLobbyFighterBG(LobbyFighterManager::Background background);
    void OnSelectLobbyFighterVoice(LobbyFighterManager::Voice voice);
    void OnSelectLobbyBGM(LobbyFighterManager::Music music);
    void OnChangeRepFighterConfirm();
    void OnChangeRepFighterCancel();

    // Each of these may be null.
    LobbyFighterManager::Fighter m_fighter;
    LobbyFighterManager::Background m_background;
    LobbyFighterManager::Voice m_voice;
    LobbyFighterManager::Music m_music;

    LobbyFighterType m_tab = LobbyFighterType::LobbyFighter;
    WebCall m_call;
    Ref<CanvasView_Profile> m_view;
};
