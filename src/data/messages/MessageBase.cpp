#include "data/messages/MessageBase.h"

#include "data/model/account/MyInfo.h"

CommonParam CommonParam::Now()
{
    const DBData::Acount* account = MyInfo::Account();
    CommonParam param;
    param.accountLevel = account->AccountLevel();
    param.accountExp = account->Exp;
    return param;
}
