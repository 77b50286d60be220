#pragma once
#include "data/model/match/MatchLobbyModel.h"

// The state of the team-match lobby, where three players on each side pick one fighter each. The player in team slot 1
// leads the side and fights first.
class Model_TeamMatch : public MatchLobbyModel {
public:
    explicit Model_TeamMatch(const MatchUserList& userDataList);

    // Puts a member on its side. The signed-in player's record becomes MyMatchData.
    void AddUser(MatchUserPtr userData);

    MatchUserPtr FindUser(std::string_view accountId) const { return FindMatchUser(AllTeamMatchInfoList, accountId); }

    // Applies the server's picks to a member. Does nothing for an unknown account.
    void UpdateCharacter(std::string_view accountId, const MatchUserData::Picks& characters);

    const MatchUserList& MyTeamMatchInfoList() const;
    const MatchUserList& OtherTeamMatchInfoList() const;

    // Both return new slots with each member's own pick, in fighting order.
    CharacterData::CardSlots MyTeamCharacters() const;
    CharacterData::CardSlots OtherTeamCharacters() const;

    // Returns null when that team has nobody in slot 1.
    MatchUserPtr GetTeamLeaderUser(bool isMyTeam) const;

    // The player's own pick. A player without a team slot has none.
    CharacterData::CardPtr MyEntryCharacter() const;

    bool IsSelectedCharacter() const { return MyEntryCharacter() != nullptr; }

    // Gives a fighter who was picked on both sides another look on the right.
    void UpdateCharacterPresetIndex() const;

    // Writes each side's three fighters into the Duel deck of all its members, and into the player's own.
    void SetUserTeamDeck();

    // Fills OtherInfo with everybody but the player, the other team's leader first.
    void SetOtherUserInfo() const;

    // Nothing calls these yet.

    // A player without a team slot can't set a pick.
    void SetMyEntryCharacter(CharacterData::CardPtr card);

    bool CheckMyEntryCharacter(int32_t characterCardIndex) const;

    // All three lists are in the order of arrival.
    MatchUserList LeftTeamMatchInfoList;
    MatchUserList RightTeamMatchInfoList;
    MatchUserList AllTeamMatchInfoList;

    bool IsMyTeamLeft = false;

private:
    // Returns null when the player has no record, or a team slot that does not exist.
    CharacterData::CardPtr* MyEntrySlot() const;
};
