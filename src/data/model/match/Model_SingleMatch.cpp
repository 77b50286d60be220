#include "data/model/match/Model_SingleMatch.h"

#include "core/ids/account.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "economy/seasons/SeasonManager.h"

void Model_SingleMatch::MakeDuelMatchData()
{
    const DBData::Acount* account = MyInfo::Account();
    const SeasonInfo* season = SeasonManager::SeasonInfo();
    const SeasonInfo* previousSeason = SeasonManager::PrevSeasonInfo();
    MyMatchData = std::make_shared<MatchUserData>();
    MyMatchData->SetUserInfo(account->AccountID, account->Nickname,
                             season ? season->TierGrade : AccountTierGrade::None);
    MyMatchData->SetPrevTierIndex(previousSeason ? previousSeason->Tier : 0);
    MyMatchData->SetMatchInfo();
}

bool Model_SingleMatch::IsEntrySlotFull() const
{
    return MyPicks() && CharacterData::FindEmptySlot(*MyPicks()) < 0;
}

bool Model_SingleMatch::CheckMyEntryCharacter(int32_t characterCardIndex) const
{
    return MyPicks() && CharacterData::FindSlotOf(*MyPicks(), characterCardIndex) >= 0;
}

bool Model_SingleMatch::UpdateMyEntrySlot(const CharacterData::Character& character, int32_t& slot) const
{
    slot = 0;
    if (!MyPicks())
        return false;

    const CharacterData::CardList picks = ExpectedPicks();
    int32_t position = CharacterData::FindSlotOf(picks, character.CharacterCardIndex());
    if (position < 0) {
        position = CharacterData::FindEmptySlot(picks);
        if (position < 0 || !CanAfford(character))
            return false;
    }
    slot = position + 1;
    return true;
}

// The checker has charged the confirmed picks only.
bool Model_SingleMatch::CanAfford(const CharacterData::Character& character) const
{
    const auto fatigueOf = [](const CharacterData::Character& card) {
        return card.FatigueData ? card.FatigueData->TotalValue() : 0;
    };
    ::FatigueChecker budget = FatigueChecker;
    for (const auto& expected : m_expectedPicks)
        if (expected && *expected)
            budget.CurrentValue -= budget.CalculateChangeValue(fatigueOf(**expected));
    return budget.CheckFatigue(fatigueOf(character));
}

CharacterData::CardList Model_SingleMatch::ExpectedPicks() const
{
    CharacterData::CardList picks = *MyPicks();
    for (size_t i = 0; i < picks.size(); ++i)
        if (m_expectedPicks.at(i))
            picks[i] = *m_expectedPicks[i];
    return picks;
}

static int32_t IndexOf(const CharacterData::CardPtr& card)
{
    return card ? card->CharacterCardIndex() : 0;
}

void Model_SingleMatch::ForgetConfirmedPicks()
{
    if (!MyPicks())
        return;
    for (size_t i = 0; i < m_expectedPicks.size(); ++i)
        if (m_expectedPicks[i] && IndexOf(*m_expectedPicks[i]) == IndexOf(MyPicks()->at(i)))
            m_expectedPicks[i].reset();
}

void Model_SingleMatch::UpdateCharacterPresetIndex(bool isMyPosLeft)
{
    if (!MyPicks() || !OtherUserData || !OtherUserData->Characters)
        return;
    if (isMyPosLeft)
        CharacterData::WearSecondLooks(*MyPicks(), *OtherUserData->Characters);
    else
        CharacterData::WearSecondLooks(*OtherUserData->Characters, *MyPicks());
}

void Model_SingleMatch::MakeTeamDeck(CharacterData::CardSlots characters)
{
    MyInfo::Instance()
        ->GetTeamDeckByDeckType(TeamDeckType::Duel)
        ->UpdateData(TeamDeckType::Duel, std::move(characters));
}

void Model_SingleMatch::MatchingClear()
{
    IsReady = false;
    if (MyMatchData)
        MyMatchData->Release();
    MyMatchData = nullptr;
}
