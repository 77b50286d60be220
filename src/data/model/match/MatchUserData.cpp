#include "data/model/match/MatchUserData.h"

#include "core/ids/lobby.h"
#include "data/model/account/AccountTitleData.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/profile/AccountIconViewData.h"
#include "data/tables/account/AccountTitleBGTable.h"
#include "data/tables/account/AccountTitleTable.h"
#include "lobby/profile/AccountTitleManager.h"
#include "net/realtime/records.pb.h"

// Returns null for an index below 1, which stands for no pick.
static CharacterData::CardPtr MakePickedCard(int32_t characterIndex, const std::string& owner)
{
    if (characterIndex < 1)
        return nullptr;
    auto card = std::make_shared<CharacterData::Character>(characterIndex, CharacterData::Character::LatestRevision);
    card->OwnerAccountID = owner;
    return card;
}

void MatchUserData::MatchingClear()
{
    IsGameReady = false;
    IsSelectSequenceEnd = false;
    SequenceList->clear();
}

void MatchUserData::Release()
{
    AccountID.clear();
    Name.clear();
    Characters = nullptr;
    OtherUser = nullptr;
    MatchingClear();
}

void MatchUserData::SetUserInfo(std::string accountId, std::string nickName, AccountTierGrade tierGrade)
{
    AccountID = std::move(accountId);
    Name = std::move(nickName);
    TierGrade = tierGrade;
}

void MatchUserData::SetOtherInfo(const TAV::C2S::Protocol::MatchUserInfo& matchUserInfo)
{
    OtherUser = nullptr;
    TeamSlotType = matchUserInfo.team_slot_type();
    TeamType = matchUserInfo.team_type();
    SetUserInfo(matchUserInfo.account_id(), matchUserInfo.nick_name(),
                static_cast<AccountTierGrade>(matchUserInfo.tier()));
}

void MatchUserData::SetMatchInfo()
{
    OtherUser = std::make_shared<GameData::OtherUser>();
    OtherUser->AccountID = AccountID;
    OtherUser->Nickname = Name;
}

void MatchUserData::SetCharacterList(const Picks& changeCharacters)
{
    if (!Characters)
        Characters = std::make_shared<CharacterData::CardList>(m_entrySlotCount);
    for (const TAV::C2S::Protocol::MatchCharacterInfo& pick : changeCharacters) {
        const int32_t slot = pick.team_slot_type();
        if (slot >= 1 && slot <= std::ssize(*Characters))
            (*Characters)[slot - 1] = MakePickedCard(pick.index(), AccountID);
    }
    if (OtherUser)
        OtherUser->m_characterList = *Characters;
}

void MatchUserData::SetCharacterList(CharacterData::CardSlots characters)
{
    Characters = std::move(characters);
    if (OtherUser)
        OtherUser->m_characterList = Characters ? *Characters : CharacterData::CardList();
}

void MatchUserData::MakeTeamDeck(const CharacterData::CardSlots& characters, TeamDeckType teamDeckType)
{
    if (!characters || !OtherUser)
        return;
    if (const CharacterData::DeckPtr deck = OtherUser->GetTeamDeck(teamDeckType)) {
        deck->UpdateData(teamDeckType, characters);
        return;
    }
    OtherUser->m_teamDeckList.push_back(std::make_shared<CharacterData::TeamDeck>(teamDeckType, *characters));
    OtherUser->m_characterList = *characters;
}

void MatchUserData::SetAccountTitleData(int32_t accountTitleIndex, int32_t accountTitleBGIndex,
                                        int32_t accountTitleColorIndex)
{
    const AccountTitleProto* title = TableData::AccountTitleTable::Find(accountTitleIndex);
    const AccountTitleBGProto* frame = TableData::AccountTitleBGTable::Find(accountTitleBGIndex);
    AccountTitleData = title ? std::make_shared<::AccountTitleData>(title, 0) : nullptr;
    AccountTitleFrameData = frame ? std::make_shared<::AccountTitleFrameData>(frame, 0) : nullptr;
    AccountTitleColor = AccountTitleManager::Instance()->GetColor(accountTitleColorIndex);
}

void MatchUserData::SetAccountIconData(int32_t accountIconIndex, int32_t accountIconFrameIndex)
{
    AccountIconData = std::make_shared<AccountIconViewData>(AccountIconType::Icon, accountIconIndex, 0);
    AccountFrameData = std::make_shared<AccountIconViewData>(AccountIconType::Frame, accountIconFrameIndex, 0);
}

void MatchUserData::SetAutoGuardOption(bool useAutoGuard)
{
    if (!Characters)
        return;
    for (const CharacterData::CardPtr& card : *Characters)
        if (card)
            card->UseAutoGuard = useAutoGuard;
}

bool MatchUserData::IsEmptyTeamDeck() const
{
    return Characters && CharacterData::FindEmptySlot(*Characters) >= 0;
}

CharacterData::CardPtr MatchUserData::GetCharacter(int32_t slotIndex) const
{
    return Characters && slotIndex >= 0 && slotIndex < std::ssize(*Characters) ? (*Characters)[slotIndex] : nullptr;
}

CharacterData::CardPtr MatchUserData::GetCharacter() const
{
    if (!Characters)
        return nullptr;
    for (const CharacterData::CardPtr& card : *Characters)
        if (card)
            return card;
    return nullptr;
}

MatchUserPtr FindMatchUser(const MatchUserList& members, std::string_view accountId)
{
    const auto found = std::ranges::find(members, accountId, &MatchUserData::AccountID);
    return found != members.end() ? *found : nullptr;
}
