#include "battle/ui/results/CanvasUIUnit_ResultRound.h"

#include "core/ids/account.h"
#include "core/text/StringEnum.h"
#include "core/text/StringFormatter.h"
#include "engine/scene/SceneObject.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"

REGISTER(CanvasUIUnit_ResultFighter);
REGISTER(CanvasUIUnit_ResultRound);

void CanvasUIUnit_ResultFighter::SetData(const ResultFighterData& data)
{
    if (m_unitFighter)
        m_unitFighter->UpdateContent(data.Fighter);
    m_txtResult->text = StringEnum::GetStringValue(data.RoundResult, true);
    m_txtNickName->text = data.UserNickname;
    m_objUserInfo->SetActive(!data.UserNickname.empty());
    m_objWinGroup->SetActive(data.RoundResult == eGameResult::Win);
    m_objLoseGroup->SetActive(data.RoundResult == eGameResult::Lose);
    m_objDrawGroup->SetActive(data.RoundResult == eGameResult::Draw);
    m_unitTierIcon->SetTierIcon(data.TierGrade);
}

void CanvasUIUnit_ResultRound::UpdateContent(const RoundResultData& data)
{
    m_leftResult->SetData(data.LeftData);
    m_rightResult->SetData(data.RightData);
    m_txtRound->text = data.IsExtra ? FormatTag("System.Corvane.AccountProfile.Record.ExtraRound.Name")
                                    : FormatTag("System.Corvane.AccountProfile.Record.Round.Name", data.Round);
}
