#include "lobby/account/UIPopup_ChangeNickName.h"

#include "core/text/StringDefine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

REGISTER(UIPopup_ChangeNickName, "P_ChangeNickName_canvas");

void UIPopup_ChangeNickName::SetPrice(const GameData::Goods& price)
{
    m_objFreeBtn->SetActive(false);
    m_objPriceBtn->SetActive(true);
    m_unitPrice->SetData(&price);
    m_unitPrice->ShowBG(false);
    m_unitPrice->ShowCount(false);
    m_unitPrice->SetActiveDetailButton(false);
    m_txtPriceCount->text = StringDefine::LongToDispalyString(price.Count);
}

void UIPopup_ChangeNickName::SetFree(std::string text)
{
    m_objPriceBtn->SetActive(false);
    m_objFreeBtn->SetActive(true);
    m_txtFree->text = std::move(text);
}

void UIPopup_ChangeNickName::SetNicknameText(std::string text)
{
    m_inputNickName->SetQuietly(std::move(text));
}

void UIPopup_ChangeNickName::EnableChangeButton(bool enable)
{
    m_btnChange->colors[0] = enable ? Color{} : m_disableButtonColor;
}

void UIPopup_ChangeNickName::OnClickOk()
{
    onChangeNickName(m_inputNickName->Current());
}
