#include "modes/team/UIPopup_TeamInterview.h"

#include "app/sound/SoundManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/loop/SimulationFrameAssistant.h"
#include "battle/ui/results/UIUnit_UserInfo.h"
#include "core/ids/account.h"
#include "core/ids/tables.h"
#include "core/text/StringDefine.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/battle/WinningLogTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/ui/Image.h"

REGISTER(UIPopup_TeamInterview, "P_TeamInterview_canvas");

Routine UIPopup_TeamInterview::ShowTeamInterview(Ref<Team> team, int32_t winnerIndex, std::string winnerAccountId,
                                                 eGameResult result, std::shared_ptr<Multi_DuelModeModel> model)
{
    SyncSimulation::SimulationFrameAssistant::ResetFrameAssist();
    InterviewEnd = false;

    // A single match shows each fighter of the team, and a team match one fighter for each player.
    const bool isSingle = model->ModeType == ModeType::Multi_SingleMatch;
    std::vector<Winner> fighters(1, Winner{winnerIndex});
    std::vector<std::string> accounts(1, winnerAccountId);
    for (const Character* member : team->characterList()) {
        if (!member || !member->CharacterData())
            continue;
        if (member->Index() == winnerIndex)
            fighters.front().preset = member->GetModelPresetIndex();
        const std::string& owner = member->CharacterData()->OwnerAccountID;
        if (isSingle ? std::ranges::count(fighters, member->Index(), &Winner::index)
                     : std::ranges::count(accounts, owner))
            continue;
        fighters.push_back({member->Index(), member->GetModelPresetIndex()});
        accounts.push_back(owner);
    }
    SetSpine(fighters);
    SetUserInfo(*model, accounts, team->object->name);

    dialog->SetActive(false);
    while (isActive() && whiteImage->color.a < 1)
        co_await NextFrame();
    if (result == eGameResult::Lose || !isActive())
        InterviewEnd = true;
    else
        Speak(winnerIndex, result);
    while (isActive() && !InterviewEnd)
        co_await NextFrame();
}

void UIPopup_TeamInterview::SetSpine(std::span<const Winner> fighters)
{
    for (size_t i = 0; i < m_spineManager.size(); ++i) {
        const CharacterProto* row = i < fighters.size() ? TableData::CharacterTable::Find(fighters[i].index) : nullptr;
        m_spineManager[i]->SetActive(row);
        if (row)
            m_spineManager[i]->SetCharacterAsync(
                row->templateSpineBundleName(),
                StringDefine::ConvertThumbnail_ByPreset(row->templateSpineAssetName(), fighters[i].preset), "",
                INTERVIEW_ANIMATION);
    }
}

void UIPopup_TeamInterview::SetUserInfo(const Multi_DuelModeModel& model, std::span<const std::string> accounts,
                                        std::string_view teamName)
{
    const bool isReplay = NetCodeManager::GetService()->netCodeType == SyncSimulation::NetCodeType::Replayer;
    const bool isTeamMatch = model.ModeType == ModeType::Multi_TeamMatch;
    const bool hasWon = model.FinalResult == eGameResult::Win;
    m_objTeamNameGroup->SetActive(isTeamMatch && !isReplay);
    m_txtTeamName->text = FormatTag(teamName == "MyTeam" ? "System.DuelUI.Corvane.Match.FighterSelect.MyTeam.Name"
                                                         : "System.DuelUI.Corvane.Match.FighterSelect.Enemy.Name");

    for (size_t i = 0; i < m_objUserInfos.size(); ++i) {
        MatchUserPtr user;
        if (isTeamMatch && i < accounts.size())
            user = FindMatchUser(model.GetMatchDataList(hasWon), accounts[i]);
        else if (!isTeamMatch && i == 0)
            user = model.GetMatchData(hasWon);

        const Ref<UIUnit_UserInfo> unit = m_objUserInfos[i]->FindBelow<UIUnit_UserInfo>(Which::All);
        const bool isShown = user && unit && !isReplay;
        m_objUserInfos[i]->SetActive(isShown);
        if (isShown)
            unit->SetData(*user, user->TierGrade);
    }
}

void UIPopup_TeamInterview::Speak(int32_t fighterIndex, eGameResult result)
{
    m_unitResultSound->Play(result);
    const auto* line = TableData::WinningLogTable::GetRandomPickDialog(fighterIndex);
    if (!line) {
        InterviewEnd = true;
        return;
    }
    dialog->SetActive(true);
    m_text->SetText(FormatTag(line->winningLogNameTag));
    m_text->StartTyping(0.07f);
    SoundManager::Instance()->PlaySound(line->winningLogVoice);
}

void UIPopup_TeamInterview::OnClickTeamInterview()
{
    if (!dialog->IsActive())
        return;
    if (m_text->IsEnd)
        InterviewEnd = true;
    else
        m_text->Skip();
}

bool UIPopup_TeamInterview::EscapeEvent()
{
    OnClickTeamInterview();
    return true;
}
