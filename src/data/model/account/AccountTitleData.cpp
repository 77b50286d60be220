#include "data/model/account/AccountTitleData.h"

#include "data/tables/account/AccountTitleBGProto.h"
#include "data/tables/account/AccountTitleProto.h"

int32_t AccountTitleData::Index() const
{
    return TableData ? TableData->index() : -1;
}

std::string AccountTitleData::Title() const
{
    return TableData ? TableData->Name() : "";
}

int32_t AccountTitleFrameData::Index() const
{
    return TableData ? TableData->index() : -1;
}

std::string AccountTitleFrameData::Frame() const
{
    return TableData ? TableData->accountTitleBGImage : "";
}
