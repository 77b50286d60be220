#include "data/model/match/InGameData.h"

void InGameRoundData::Release()
{
    if (MyFighterData)
        MyFighterData->Release();
    if (OtherFighterData)
        OtherFighterData->Release();
    MyFighterData = nullptr;
    OtherFighterData = nullptr;
}

void InGameData::AddRoundData(InGameRoundData data)
{
    if (!m_isReleased)
        RoundDataList.push_back(std::move(data));
}

void InGameData::SetPlayTime(float seconds)
{
    if (InGameRoundData* round = CurrentRoundData())
        round->SetPlayTime(seconds);
}

void InGameData::Release()
{
    for (InGameRoundData& round : RoundDataList)
        round.Release();
    RoundDataList.clear();
    m_isReleased = true;
}
