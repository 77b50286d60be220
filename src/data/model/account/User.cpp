#include "data/model/account/User.h"

#include "startup/VelquorSLogic.h"

bool DBData::User::IsConnectedChannel() const
{
    return VelquorSLogic::IsConnectedChannel();
}
