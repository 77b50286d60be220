#include "lobby/mastery/UIPopup_FighterMasteryEnchant.h"

#include "app/sound/SoundManager.h"
#include "core/text/StringDefine.h"
#include "data/model/mastery/FighterMasteryStatData.h"

#include <utility>

REGISTER(UIPopup_FighterMasteryEnchant, "P_FighterMasteryEnchant_canvas");

void UIPopup_FighterMasteryEnchant::SetData(Outcome outcome)
{
    m_callback = std::move(outcome.closed);
    const FighterMasteryStatData& before = *outcome.before;
    const FighterMasteryStatData& after = *outcome.after;
    m_unitStatSlot->SetData(after);
    m_txPrevLevel->text = std::to_string(before.Level);
    m_txResultLevel->text = std::to_string(after.Level);
    m_txStatName->text = after.StatName();
    m_txPrevStat->text = before.StatString();
    m_txResultStat->text = after.StatString();
    ShowVerdict(before.Level < after.Level);
}

void UIPopup_FighterMasteryEnchant::ShowVerdict(bool isSuccess)
{
    for (SceneObject* part : m_objSuccessGroup)
        part->SetActive(isSuccess);
    for (SceneObject* part : m_objFailGroup)
        part->SetActive(!isSuccess);

    const Color color = isSuccess ? m_winColor : m_loseColor;
    m_imgLevelArraw->color = color;
    m_txResultLevel->color = color;
    m_imgStatArraw->color = color;
    m_txResultStat->color = color;
    SoundManager::Instance()->PlaySound(isSuccess ? StringDefine::MasteryEnchantSuccessSoundPath
                                                  : StringDefine::MasteryEnchantFailSoundPath);
}

void UIPopup_FighterMasteryEnchant::OnClickClose()
{
    // The popup goes first, because the top menu chooses its currencies by what is on top of the stack.
    const Then<> closed = std::exchange(m_callback, {});
    Close();
    closed();
}
