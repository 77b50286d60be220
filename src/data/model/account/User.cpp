#include "data/model/account/User.h"

#include "startup/VelquorSLogic.h"

// --- Nothing calls these yet ---

bool DBData::User::IsConnectedChannel() const
{
    return VelquorSLogic::IsConnectedChannel();
}
