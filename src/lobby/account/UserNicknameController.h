#pragma once
#include "core/patterns/Singleton.h"

#include <cstdint>

// Changes the account's nickname.
class UserNicknameController : public Singleton<UserNicknameController> {
public:
    // How often the nickname has been changed. The first few changes are free.
    int32_t NickNameFreeCount = 0;
};
