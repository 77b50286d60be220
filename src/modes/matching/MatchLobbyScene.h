#pragma once
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneParam.h"
#include "data/model/match/MatchUserData.h"

class IGameRuleData;
class MatchLobbyController;
class Multi_DuelModeModel;

// The argument of both match lobbies.
struct MatchLobbyParam : SceneParam {
    MatchLobbyParam(std::shared_ptr<Multi_DuelModeModel> modelBattle, MatchUserList userDataList,
                    std::shared_ptr<IGameRuleData> ruleData)
        : ModelBattle(std::move(modelBattle)), UserDataList(std::move(userDataList)), RuleData(std::move(ruleData))
    {}

    // The match lobby completes this model, and hands it to the duel.
    std::shared_ptr<Multi_DuelModeModel> ModelBattle;

    // The players that are known before the room is entered. It may be empty.
    MatchUserList UserDataList;

    std::shared_ptr<IGameRuleData> RuleData;
};

// The base of the screens between a found match and its duel. The player can't leave them: they end with the duel, with
// a kick or with a lost connection.
class MatchLobbyScene : public SceneBase {
public:
    // Leads back to the lobby unless `args` is a MatchLobbyParam.
    void Enter(SceneParamPtr args) override;

    void UpdateScene() override;
    void HandleMessage(const Telegram& telegram) override;
    void EscapeEvent() override;

    // Null between two visits.
    std::shared_ptr<MatchLobbyController> Controller;

protected:
    virtual std::shared_ptr<MatchLobbyController> MakeController(const MatchLobbyParam& param) = 0;
    virtual std::vector<eUIType> Views() const = 0;

    void LoadingProcess() override;
    void Initialize() override;
    void InitializeUI() override;
    void Terminate() override;
};
