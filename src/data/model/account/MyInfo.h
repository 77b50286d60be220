#pragma once
#include "core/ids/account.h"
#include "core/ids/net.h"
#include "data/messages/CommonRecords.h"
#include "data/model/account/Acount.h"
#include "data/model/fighters/Cards.h"
#include "engine/base/Object.h"

class CharacterCardManager;
class CommunityManager;
class ItemInventory;
class Team;

namespace DBData {
struct TeamDeck;
}

namespace VYRIAP {
class VyrIAPManager;
}

// The signed-in player: account, fighter cards, decks, items and purchases. The record is created on first use and
// dropped when the game restarts, so don't keep pointers into it. No accessor returns null.
class MyInfo {
public:
    static MyInfo* Instance();

    // Neither of these two creates the record.
    static bool IsInstantiated();
    static bool IsWhiteListUser();

    // Drops the record. The next use starts with an empty one.
    static void Destroy();

    static void Release() { Destroy(); }

    static DBData::Acount* Account() { return &Instance()->m_account; }

    static ::CharacterCardManager* CharacterCardManager() { return Instance()->m_characterCardManager.get(); }

    static ::CommunityManager* CommunityManager() { return Instance()->m_communityManager.get(); }

    static ::ItemInventory* ItemInventory() { return Instance()->m_itemInventory.get(); }

    static VYRIAP::VyrIAPManager* IAPManager() { return Instance()->m_iapManger.get(); }

    // Stores who the server says the player is, and sends the publisher log entries that waited for that.
    static void SetAccountInfo(uint64_t usn, std::string accountId);

    ~MyInfo();

    void SetAccountUserType(AccountUserType type) { m_accountUserType = type; }

    TeamDeckType SelectedTeamDeckType() const { return m_selectedTeamDeckType; }

    // A change of type links the cards of the new deck to it.
    void SetSelectedTeamDeckType(TeamDeckType type);

    // Selects the Duel deck in a duel or a match lobby, and does nothing in other scenes.
    void SetSelectedTeamDeck();

    // Selects the Duel deck for a duel or a match lobby, and does nothing for other scenes.
    // Nothing uses this overload yet.
    void SetSelectedTeamDeck(SceneType scene);

    // Links the cards of a deck to it.
    void RefreshSelectedTeamDeck(TeamDeckType type);

    // A deck that doesn't exist yet is created empty.
    CharacterData::DeckPtr GetTeamDeckByDeckType(TeamDeckType type) { return FindTeamDeck(type); }

    CharacterData::DeckPtr GetSelectedTeamDeck() { return FindTeamDeck(m_selectedTeamDeckType); }

    // Fills a deck with the player's own cards. A fighter that the player lacks leaves its slot empty.
    void AddOrUpdateTeamDeck(const DBData::TeamDeck& data);

    // Queues the assets of a deck's fighters. None stands for the selected deck.
    void AddLoadTeamDeck(bool downloadOnly, TeamDeckType type = TeamDeckType::None);
    void AddLoadCharacters(const CharacterData::CardList& cards, bool downloadOnly);

    int32_t GetAIGroupGrade() const { return 0; }

    // Both store the profile's icon and frame, and apply them in AccountIconManager.
    void SetAccountIconInfo(int32_t iconIndex, int32_t iconItemNo, int32_t iconFrameIndex, int32_t iconFrameItemNo);
    void SetDefaultAccountIconInfo();

    profileInfo& GetAccountIconInfo() { return m_accountIconInfo; }

    // Nothing calls these yet.

    int32_t GetCurrencyLimit(GoodsType) const { return INT32_MAX; }

    // Returns the held count of an item, and 0 for every other type of goods.
    int32_t GetCurrency(GoodsType currencyType, int32_t itemIndex) const;

    // Returns how much of `addAmount` fits below the limit.
    int32_t CheckCurrencyLimit(GoodsType currencyType, int32_t addAmount) const;

    // The publisher's common log text. It survives a restart, because the next sign-in sends it. Never write it to a
    // log or a report.
    static inline std::string VelquorS_CommonLog;

    AccountUserType m_accountUserType = AccountUserType::Normal;

    // True when the server already has an account for this player.
    bool HasCharacter = false;

    // Nothing sets this: the room's number is MatchingController::RoomID.
    int32_t MultiDuelRoomID = 0;

    // The player's team in the running duel.
    Ref<Team> MyTeam;

private:
    MyInfo();

    CharacterData::DeckPtr FindTeamDeck(TeamDeckType type);

    std::unique_ptr<::CharacterCardManager> m_characterCardManager;
    std::unique_ptr<::CommunityManager> m_communityManager;
    DBData::Acount m_account;
    std::unique_ptr<::ItemInventory> m_itemInventory;
    std::vector<CharacterData::DeckPtr> m_teamDeckList;
    std::unique_ptr<VYRIAP::VyrIAPManager> m_iapManger;
    profileInfo m_accountIconInfo;
    TeamDeckType m_selectedTeamDeckType = TeamDeckType::Duel;
};
