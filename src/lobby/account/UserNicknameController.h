#pragma once
#include "core/patterns/Singleton.h"
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <cstdint>
#include <string>

namespace TAV::Vyr::Api::Protocol {
struct AccountNickNameSetResponse;
} // namespace TAV::Vyr::Api::Protocol

class UIPopup_ChangeNickName;

// Changes the account's nickname.
class UserNicknameController : public Singleton<UserNicknameController> {
public:
    // `changed` runs when the server has accepted a new name.
    void OpenNicknameChange(Then<> changed);

    // How often the nickname has been changed. The first few changes are free.
    int32_t NickNameFreeCount = 0;

private:
    int64_t FreeChangesLeft() const;
    void SetUpPopup(UIPopup_ChangeNickName& popup);
    void OnChangeNickname(const std::string& name);
    void SendNickName(const std::string& name, bool isFree);
    void RecvNickName(const std::string& name, const api::AccountNickNameSetResponse& reply);
    void AskWhoseName(const std::string& name);
    void OnRenamed();

    Then<> m_onChangeNickname;
    WebCall m_call;
    Ref<UIPopup_ChangeNickName> m_popup;
};
