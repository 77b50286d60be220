#include "battle/ui/results/CanvasUIUnit_ResultUserInfo.h"

#include "engine/scene/SceneObject.h"

REGISTER(CanvasUIUnit_ResultUserInfo);

void CanvasUIUnit_ResultUserInfo::SetData(const std::string& nickname, bool isWin, AccountTierGrade tierGrade)
{
    m_txtNickName->text = nickname;
    m_unitTierIcon->SetTierIcon(tierGrade);
    m_objWinEffect->SetActive(isWin);
}
