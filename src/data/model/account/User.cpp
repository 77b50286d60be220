#include "data/model/account/User.h"

#include "app/startup/VelquorSLogic.h"

bool DBData::User::IsConnectedChannel() const
{
    return VelquorSLogic::IsConnectedChannel();
}
