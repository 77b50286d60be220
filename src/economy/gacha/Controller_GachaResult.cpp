#include "economy/gacha/Controller_GachaResult.h"

#include "economy/gacha/GachaParam.h"
#include "economy/gacha/UIPopup_GachaResult.h"

bool Controller_GachaResult::Enter(const SceneParam* argument)
{
    m_gachaData = GachaParam::GachaOf(argument);
    return m_gachaData != nullptr;
}

void Controller_GachaResult::OpenUI()
{
    UIPopup_GachaResult::Open(m_gachaData);
}
