#pragma once
#include "core/ids.h"
#include "core/ids/account.h"
#include "data/model/fighters/Cards.h"
#include "data/model/match/ProtocolFwd.h"
#include "engine/math/Math.h"

#include <string>

class AccountIconViewData;
struct AccountTitleData;
struct AccountTitleFrameData;

namespace GameData {
class OtherUser;
}

// One player in a match: who it is, where it stands, which fighters it has picked, and how its name plate looks.
class MatchUserData {
public:
    using Picks = google::protobuf::RepeatedPtrField<TAV::C2S::Protocol::MatchCharacterInfo>;

    static constexpr int32_t m_entrySlotCount = 3;

    // The copy shares the picks, the fighter order, the opponent record and the name plate with this record.
    std::shared_ptr<MatchUserData> Clone() const { return std::make_shared<MatchUserData>(*this); }

    // Takes back the ready flags and the fighter order.
    void MatchingClear();

    // Forgets who the player is, and drops Characters and OtherUser.
    void Release();

    void SetUserInfo(std::string accountId, std::string nickName, AccountTierGrade tierGrade);

    void SetPrevTierIndex(int32_t index) { PrevTierIndex = index; }

    // Takes identity and place from a member of the room, and drops OtherUser.
    void SetOtherInfo(const TAV::C2S::Protocol::MatchUserInfo& matchUserInfo);

    // Creates a new OtherUser with this record's account and name.
    void SetMatchInfo();

    // Applies the server's picks: each names a slot from 1 on, and fills it with a new card or empties it. Other slots
    // keep their cards, and a pick for a slot that doesn't exist is skipped.
    void SetCharacterList(const Picks& changeCharacters);

    void UpdateCharacterIndexs(const Picks& characters) { SetCharacterList(characters); }

    // Takes over the slots, shared with the caller.
    void SetCharacterList(CharacterData::CardSlots characters);

    // Gives OtherUser a deck of these cards. Does nothing when either is null.
    void MakeTeamDeck(const CharacterData::CardSlots& characters, TeamDeckType teamDeckType);

    void SetGameReady(bool isReady) { IsGameReady = isReady; }

    void SetAccountTitleData(int32_t accountTitleIndex, int32_t accountTitleBGIndex, int32_t accountTitleColorIndex);
    void SetAccountIconData(int32_t accountIconIndex, int32_t accountIconFrameIndex);

    // Sets the option on the cards that are picked now.
    void SetAutoGuardOption(bool useAutoGuard);

    // Tells whether a slot is still empty. False after Release.
    bool IsEmptyTeamDeck() const;

    // Returns null for a slot that is empty or doesn't exist. Here slots count from 0.
    CharacterData::CardPtr GetCharacter(int32_t slotIndex) const;

    // Returns the first picked card, or null.
    CharacterData::CardPtr GetCharacter() const;

    std::string AccountID;
    std::string Name;
    AccountTierGrade TierGrade = AccountTierGrade::None;

    // The tier in the previous season, or 0.
    int32_t PrevTierIndex = 0;

    // Null until SetMatchInfo.
    std::shared_ptr<GameData::OtherUser> OtherUser;

    // In a team match only the slot of TeamSlotType holds this player's own pick. Null after Release.
    CharacterData::CardSlots Characters = std::make_shared<CharacterData::CardList>(m_entrySlotCount);

    // The fighting order of each fighter, from 1 on, as the server announced it. Never null.
    std::shared_ptr<std::vector<int32_t>> SequenceList = std::make_shared<std::vector<int32_t>>();

    TAV::C2S::Protocol::eTEAM_SLOT_TYPE TeamSlotType{};
    TAV::C2S::Protocol::eTEAM_TYPE TeamType{};
    bool IsGameReady = false;
    bool IsSelectSequenceEnd = false;

    // The title and its frame are null when the player shows none.
    std::shared_ptr<::AccountTitleData> AccountTitleData;
    std::shared_ptr<::AccountTitleFrameData> AccountTitleFrameData;
    Color AccountTitleColor;

    // Both are null until SetAccountIconData.
    std::shared_ptr<AccountIconViewData> AccountIconData;
    std::shared_ptr<AccountIconViewData> AccountFrameData;
};

using MatchUserPtr = std::shared_ptr<MatchUserData>;
using MatchUserList = std::vector<MatchUserPtr>;

// Returns the first member with exactly this account id, or null.
MatchUserPtr FindMatchUser(const MatchUserList& members, std::string_view accountId);
