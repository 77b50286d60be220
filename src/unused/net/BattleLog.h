#pragma once
#include "data/messages/LogMessages.h"
#include "data/model/fighters/Cards.h"
#include "unused/data/LogMessages.h"

// Describes a battle in the records of the publisher's log.
class BattleLog {
public:
    struct Battle {
        int32_t playMode = 0;
        int32_t playTime = 0; // seconds
        int64_t opponentUsn = 0;
        bool isCooperative = false;
        bool hasInvitation = false;
        bool hasEnded = false;
    };

    // The rounds of a team relay. Only the first five decks count, and a deck may be null.
    struct Relay {
        std::vector<CharacterData::DeckPtr> decks;
        std::vector<int64_t> damages;
        bool isMopUp = false;
        int32_t mopUpCount = 0;
    };

    // Without a deck, the selected one is described.
    static api::VelquorSLogSendRequest TakeVelquorSLog(const Battle& battle, CharacterData::DeckPtr deck = {});

    // Returns nothing for a relay without decks.
    static std::optional<api::VelquorSLogTeamRelaySendRequest> TakeVelquorSLog(const Battle& battle,
                                                                               const Relay& relay);

    static api::VelquorSLogSendRequest TakeVelquorSLogOptionSetting();

    // Writes the same values as a member of the object that is open in JsonUtil.
    static void Fill_VelquorSLogOptionSetting();

    static std::string ValueToString(int32_t value, bool withSeparator);
    static std::string ValueToString(double value, bool withSeparator);

    static std::string SetBattlePointDetail() { return "0-0-0-0,0-0-0-0"; }
};
