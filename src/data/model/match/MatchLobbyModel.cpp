#include "data/model/match/MatchLobbyModel.h"

#include "data/model/account/MyInfo.h"
#include "data/model/fighters/DataSorter.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/seasons/BattleModeScheduleController.h"

MatchLobbyModel::MatchLobbyModel()
    : CharacterList(MyInfo::CharacterCardManager()->characterCardList()),
      FatigueChecker(BattleModeScheduleController::ModeIndex())
{
    SortCharacterList();
}

void MatchLobbyModel::SortCharacterList()
{
    DataSorter::CharacterComparer::ByPower(/*reverseOrder=*/true).Sort(CharacterList);
}

void MatchLobbyModel::UpdateFatigue()
{
    if (const CharacterData::CardList* picks = MyPicks())
        FatigueChecker.UpdateFatigueValue(*picks);
}
