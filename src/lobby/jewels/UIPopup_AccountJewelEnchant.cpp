#include "lobby/jewels/UIPopup_AccountJewelEnchant.h"

#include "app/popups/Notice.h"
#include "app/sound/SoundManager.h"
#include "core/ids/goods.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/AccountJewelStatData.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

REGISTER(UIPopup_AccountJewelEnchant, "P_AccountJewelEnchant_canvas");
REGISTER(UIPopup_AccountJewelEnchantResult, "P_AccountJewelEnchantResult_canvas");

void UIPopup_AccountJewelEnchant::SetData(Task task)
{
    m_task = std::move(task);
    const bool isMain = m_task.type == AccountJewelStatType::Main;
    m_txtDesc->text =
        FormatTag(isMain ? "System.AccountJewel_EnchancePopUp_00.Name" : "System.AccountJewel_MaxUp02.Name");
    m_txtLevel->text = FormatTag("System.AccountJewel_MaxUp05.Name", m_task.level);
    m_txtNextLevel->text = FormatTag("System.AccountJewel_MaxUp06.Name", m_task.nextLevel);
}

void UIPopup_AccountJewelEnchant::OnClickOk()
{
    if (m_call.IsPending())
        return;
    AccountCalls* web = NetworkManager::WEB<AccountCalls>();
    const Then<int32_t> then = ThenIfHere{this, [this](int32_t result) { OnEnchanted(result); }};
    if (m_task.type == AccountJewelStatType::Main)
        m_call = web->SendAccountJewelMainEnchant(0, then);
    else
        m_call = web->SendAccountJewelSubEnchant(static_cast<int32_t>(m_task.type), m_task.moneyType, then);
}

void UIPopup_AccountJewelEnchant::OnEnchanted(int32_t enchantResult)
{
    Close();
    m_task.enchanted();
    if (m_task.type == AccountJewelStatType::Main)
        return Notice("System.AccountJewel_EnchanceResult03.Name");
    UIPopup_AccountJewelEnchantResult::Open(
        {.isSuccess = enchantResult == 1,
         .type = m_task.type,
         .levelBefore = m_task.level,
         .levelAfter = AccountJewelManager::Instance()->GetSubJewelLevel(m_task.type)});
}

void UIPopup_AccountJewelEnchantResult::SetData(Outcome outcome)
{
    const bool isSuccess = outcome.isSuccess;
    m_unitJewel->SetData(outcome.type, outcome.levelBefore);
    for (ColorChanger* changer : m_colorChangers)
        changer->Change(isSuccess ? 1 : 0);
    m_txtMessage->text = FormatTag(isSuccess ? "System.AccountJewel_EnchanceResult01.Name"
                                             : "System.AccountJewel_EnchanceResult02.Name");
    m_txtCurrentLevel->text = AccountJewelLevelText(outcome.levelBefore);
    m_txtCurrentDesc->text = GameData::AccountJewelStatData(outcome.type, outcome.levelBefore).Desc;
    m_txtResultLevel->text = AccountJewelLevelText(outcome.levelAfter);
    m_txtResultDesc->text = GameData::AccountJewelStatData(outcome.type, outcome.levelAfter).Desc;
    m_objSuccessEffect->SetActive(isSuccess);
    m_objFailEffect->SetActive(!isSuccess);
    SoundManager::Instance()->PlaySound(isSuccess ? StringDefine::AccountJewelEnchantSuccessSoundPath
                                                  : StringDefine::AccountJewelEnchantFailSoundPath);
}
