#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/IEntityInitializer.h"
#include "core/patterns/Singleton.h"

#include <memory>
#include <span>

class CharacterSpawnPoint;

// Creates teams, and fills them from a deck. No mode passes spawn points yet: a duel's fighters start at the stage's
// objects `StringDefine::InGameStartPositionLeft` and `InGameStartPositionRight`.
class TeamManager : public Singleton<TeamManager> {
public:
    using SpawnPoints = std::span<const Ref<CharacterSpawnPoint>>;
    using User = std::shared_ptr<DBData::User>;
    using Deck = std::shared_ptr<CharacterData::TeamDeck>;

    // Returns the team of this name, and creates it if there is none. Throws when the name belongs to something else.
    static Team* CreateTeam(std::string_view teamName, User userInfo);

    // Replaces the team's members by the deck's fighters; the one in the first slot becomes active. Fighters that don't
    // exist yet are built with `Initializer`, and left out when their template isn't loaded.
    template <class Initializer>
    void AddCharacters(Team* team, User userInfo, Deck deck, SpawnPoints spawnPoints, bool isMyTeam, int32_t revision)
    {
        const auto make = []() -> std::unique_ptr<IEntityInitializer> { return std::make_unique<Initializer>(); };
        FillTeam(make, team, userInfo, deck, spawnPoints, isMyTeam, revision);
    }

    template <class Initializer>
    void AddCharacters(Team* team, User userInfo, Deck deck, SpawnPoints spawnPoints, int32_t revision)
    {
        AddCharacters<Initializer>(team, userInfo, deck, spawnPoints, true, revision);
    }

    // Also switches the fighter on, unless he is beaten. Does nothing without spawn points.
    void InitCharacterSpawnPosition(SpawnPoints spawnPoints, Character* character, int32_t posIndex,
                                    bool isMyTeam = true);

private:
    using MakeInitializer = std::unique_ptr<IEntityInitializer> (*)();

    void FillTeam(MakeInitializer makeInitializer, Team* team, const User& userInfo, const Deck& deck,
                  SpawnPoints spawnPoints, bool isMyTeam, int32_t revision);

    // The number of the team that was created last.
    int32_t m_uid = 0;
};
