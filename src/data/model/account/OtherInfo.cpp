#include "data/model/account/OtherInfo.h"

#include "data/model/account/OtherUser.h"
#include "engine/base/Reset.h"

static const bool s_resetsOtherInfo = OnReset([] { *OtherInfo::Instance() = {}; }, /*forTestsOnly=*/true);

OtherInfo* OtherInfo::Instance()
{
    static OtherInfo instance;
    return &instance;
}

OtherInfo::UserPtr OtherInfo::GetOtherUser() const
{
    return m_otherInfoList.empty() ? nullptr : m_otherInfoList.front();
}

OtherInfo::UserPtr OtherInfo::GetOtherUser(std::string_view accountID) const
{
    const auto found = std::ranges::find(m_otherInfoList, accountID, &GameData::OtherUser::AccountID);
    return found != m_otherInfoList.end() ? *found : nullptr;
}

void OtherInfo::AddOtherInfo(UserPtr user)
{
    if (!user)
        return;
    RemoveOtherInfo(*user);
    m_otherInfoList.push_back(std::move(user));
}

void OtherInfo::RemoveOtherInfo(const GameData::OtherUser& user)
{
    RemoveOtherInfo(user.AccountID);
}

void OtherInfo::RemoveOtherInfo(std::string_view accountID)
{
    // The id is copied, because it may belong to a user who is removed.
    std::erase_if(m_otherInfoList,
                  [id = std::string(accountID)](const UserPtr& user) { return user->AccountID == id; });
}

// --- Nothing calls these yet ---

uint64_t OtherInfo::GetOtherUserUsn(std::string_view accountID) const
{
    const UserPtr user = GetOtherUser(accountID);
    return user ? user->Usn : 0;
}
