#include "lobby/account/UserNicknameController.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/ProhibitedWordsManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/settings.h"
#include "core/text/StringFormatter.h"
#include "data/messages/PlayerMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/goods/Goods.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/inventory/ItemInventory.h"
#include "lobby/account/UIPopup_ChangeNickName.h"
#include "net/NetworkManager.h"
#include "net/web/WebResults.h"
#include "net/web/calls/PlayerCalls.h"

namespace nickname_change {
constexpr int32_t NameIsTaken = 10135;
constexpr float NoticeSeconds = 2;

struct Price {
    Price() { TableData::ConfigTable::NicknameChangePrice(type, index, amount); }

    bool CanBePaid() const
    {
        if (type == GoodsType::Item)
            return MyInfo::ItemInventory()->GetItemCount(index) >= amount;
        if (type == GoodsType::Currency)
            return CurrencyManager::Instance()->Get(static_cast<CurrencyType>(index)) >= amount;
        return amount <= 0;
    }

    GoodsType type{};
    int32_t index = 0;
    int32_t amount = 0;
};
} // namespace nickname_change

void UserNicknameController::OpenNicknameChange(Then<> changed)
{
    OpenPopup(ClassOf<UIPopup_ChangeNickName>(), [changed](UIBase* element) {
        auto* popup = dynamic_cast<UIPopup_ChangeNickName*>(element);
        if (!popup)
            return;
        Instance()->m_onChangeNickname = changed;
        Instance()->SetUpPopup(*popup);
    });
}

int64_t UserNicknameController::FreeChangesLeft() const
{
    return int64_t{TableData::ConfigTable::NicknameFreeChangeMax()} - NickNameFreeCount;
}

void UserNicknameController::SetUpPopup(UIPopup_ChangeNickName& popup)
{
    m_popup = &popup;
    const nickname_change::Price price;
    const bool isFree = FreeChangesLeft() >= 1;
    if (isFree)
        popup.SetFree(FormatTag("System.ChangeNickName_FreeChange.Name", FreeChangesLeft(),
                                TableData::ConfigTable::NicknameFreeChangeMax()));
    else
        popup.SetPrice({price.type, price.index, price.amount});
    popup.EnableChangeButton(isFree || price.CanBePaid());
    popup.SetCallback({&popup, [](const std::string& name) { Instance()->OnChangeNickname(name); }});
    popup.SetNicknameText(MyInfo::Account()->Nickname);
}

// In Japanese the check passes over characters that a name may not hold, and judges the rest.
static bool HasForbiddenCharacter(const std::string& name)
{
    constexpr bool AllowsSpace = false;
    constexpr bool IsNickname = true;
    return LanguageManager::LanguageType() == LanguageManager_eLanguage::ja &&
           TableData::ProhibitedWordsTable::SanitizeText(name, AllowsSpace, IsNickname) != name;
}

void UserNicknameController::OnChangeNickname(const std::string& name)
{
    if (HasForbiddenCharacter(name))
        return Notice("System.IDCreate.NicknameErrorMsgNGWordNick.Name");
    std::string objection;
    if (!ProhibitedWordsManager::CheckName(name, objection))
        return UIManager::Instance->OpenSystemTimeNotice(objection, nickname_change::NoticeSeconds);
    const bool isFree = FreeChangesLeft() >= 1;
    if (!isFree && !nickname_change::Price().CanBePaid())
        return Notice("System.ChangeNickName_Notice02.Name");
    SendNickName(name, isFree);
}

void UserNicknameController::SendNickName(const std::string& name, bool isFree)
{
    if (name == MyInfo::Account()->Nickname || m_call.IsPending())
        return;
    const auto receive = [name](const api::AccountNickNameSetResponse& reply) {
        Instance()->RecvNickName(name, reply);
    };
    m_call =
        NetworkManager::WEB<PlayerCalls>()->Send_PlayerNickNameSet(name, isFree, ThenIfHere{m_popup.Get(), receive});
}

// The call has applied the name, the price and the count of changes already.
void UserNicknameController::RecvNickName(const std::string& name, const api::AccountNickNameSetResponse& reply)
{
    if (reply.ResultCode == nickname_change::NameIsTaken)
        return AskWhoseName(name);
    if (reply.ResultCode != 0) {
        WebResults::HandleResponse(reply.ResultCode, reply.ResultMessage, SceneManager::GotoLobby);
        return;
    }
    OnRenamed();
}

// The name may be taken by this very player, through an attempt whose reply was lost. The request has then had the
// profile renewed already, with the price and the count of changes.
void UserNicknameController::AskWhoseName(const std::string& name)
{
    const auto tell = [this, name](const api::AccountDetailResponse& reply) {
        if (reply.nickName != name)
            return Notice("System.ChangeNickName_Notice01.Name");
        MyInfo::Account()->Nickname = name;
        OnRenamed();
    };
    m_call =
        NetworkManager::WEB<PlayerCalls>()->Send_PlayerDetail(MyInfo::Account()->Usn, ThenIfHere{m_popup.Get(), tell});
}

void UserNicknameController::OnRenamed()
{
    m_onChangeNickname();
    m_popup->Close();
    Notice("System.ChangeNickName_Notice00.Name");
}
