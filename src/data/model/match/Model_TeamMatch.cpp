#include "data/model/match/Model_TeamMatch.h"

#include "core/ids/account.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "net/realtime/records.pb.h"

static MatchUserPtr FindMemberInSlot(const MatchUserList& team, int32_t teamSlot)
{
    const auto found =
        std::ranges::find_if(team, [&](const MatchUserPtr& member) { return member->TeamSlotType == teamSlot; });
    return found != team.end() ? *found : nullptr;
}

static CharacterData::CardSlots GatherTeamPicks(const MatchUserList& team)
{
    auto picks = std::make_shared<CharacterData::CardList>(Model_TeamMatch::EntrySlotCount);
    for (int32_t position = 0; position < Model_TeamMatch::EntrySlotCount; ++position)
        if (const MatchUserPtr member = FindMemberInSlot(team, position + 1))
            (*picks)[position] = member->GetCharacter(position);
    return picks;
}

Model_TeamMatch::Model_TeamMatch(const MatchUserList& userDataList)
{
    for (const MatchUserPtr& user : userDataList)
        AddUser(user);
}

void Model_TeamMatch::AddUser(MatchUserPtr userData)
{
    if (!userData)
        return;
    const bool isLeft = userData->TeamType == TAV::C2S::Protocol::TEAM_LEFT;
    (isLeft ? LeftTeamMatchInfoList : RightTeamMatchInfoList).push_back(userData);
    AllTeamMatchInfoList.push_back(userData);

    const std::string& myAccount = MyInfo::Account()->AccountID;
    if (userData->AccountID == myAccount)
        MyMatchData = std::move(userData);
    IsMyTeamLeft = FindMatchUser(LeftTeamMatchInfoList, myAccount) != nullptr;
}

void Model_TeamMatch::UpdateCharacter(std::string_view accountId, const MatchUserData::Picks& characters)
{
    if (const MatchUserPtr member = FindUser(accountId))
        member->UpdateCharacterIndexs(characters);
}

const MatchUserList& Model_TeamMatch::MyTeamMatchInfoList() const
{
    return IsMyTeamLeft ? LeftTeamMatchInfoList : RightTeamMatchInfoList;
}

const MatchUserList& Model_TeamMatch::OtherTeamMatchInfoList() const
{
    return IsMyTeamLeft ? RightTeamMatchInfoList : LeftTeamMatchInfoList;
}

CharacterData::CardSlots Model_TeamMatch::MyTeamCharacters() const
{
    return GatherTeamPicks(MyTeamMatchInfoList());
}

CharacterData::CardSlots Model_TeamMatch::OtherTeamCharacters() const
{
    return GatherTeamPicks(OtherTeamMatchInfoList());
}

MatchUserPtr Model_TeamMatch::GetTeamLeaderUser(bool isMyTeam) const
{
    const MatchUserList& team = isMyTeam ? MyTeamMatchInfoList() : OtherTeamMatchInfoList();
    return FindMemberInSlot(team, TAV::C2S::Protocol::TEAM_SLOT_1);
}

CharacterData::CardPtr* Model_TeamMatch::MyEntrySlot() const
{
    CharacterData::CardList* picks = MyPicks();
    if (!picks)
        return nullptr;
    const int32_t teamSlot = MyMatchData->TeamSlotType;
    return teamSlot >= 1 && teamSlot <= std::ssize(*picks) ? &(*picks)[teamSlot - 1] : nullptr;
}

CharacterData::CardPtr Model_TeamMatch::MyEntryCharacter() const
{
    const CharacterData::CardPtr* slot = MyEntrySlot();
    return slot ? *slot : nullptr;
}

void Model_TeamMatch::UpdateCharacterPresetIndex() const
{
    CharacterData::WearSecondLooks(*GatherTeamPicks(LeftTeamMatchInfoList), *GatherTeamPicks(RightTeamMatchInfoList));
}

void Model_TeamMatch::SetUserTeamDeck()
{
    MyInfo* player = MyInfo::Instance();
    player->SetSelectedTeamDeckType(TeamDeckType::Duel);
    const CharacterData::CardSlots mine = MyTeamCharacters();
    player->GetSelectedTeamDeck()->UpdateData(TeamDeckType::Duel, mine);
    for (const MatchUserPtr& member : MyTeamMatchInfoList())
        member->MakeTeamDeck(mine, TeamDeckType::Duel);
    for (const MatchUserPtr& member : OtherTeamMatchInfoList())
        member->MakeTeamDeck(OtherTeamCharacters(), TeamDeckType::Duel);
}

void Model_TeamMatch::SetOtherUserInfo() const
{
    OtherInfo* others = OtherInfo::Instance();
    others->ClearAll();
    const MatchUserPtr leader = GetTeamLeaderUser(/*isMyTeam=*/false);
    if (leader)
        others->AddOtherInfo(leader->OtherUser);
    for (const MatchUserPtr& member : AllTeamMatchInfoList) {
        const bool isLeader = leader && member->AccountID == leader->AccountID;
        if (!isLeader && member->AccountID != MyInfo::Account()->AccountID)
            others->AddOtherInfo(member->OtherUser);
    }
}

// --- Nothing calls these yet ---

void Model_TeamMatch::SetMyEntryCharacter(CharacterData::CardPtr card)
{
    if (CharacterData::CardPtr* slot = MyEntrySlot())
        *slot = std::move(card);
}

bool Model_TeamMatch::CheckMyEntryCharacter(int32_t characterCardIndex) const
{
    const CharacterData::CardPtr card = MyEntryCharacter();
    return card && card->CharacterCardIndex() == characterCardIndex;
}
