#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/IEntityInitializer.h"
#include "core/patterns/ComponentSingleton.h"

#include <map>
#include <memory>

namespace GameData {
class OtherUser;
}

// Loads, creates and steps the fighters of a battle. The teams and the pets hang under its object.
// Wherever a revision is asked for, INT32_MAX means the latest.
class CharacterManager : public ComponentSingleton<CharacterManager> {
public:
    using Characters = std::vector<Ref<Character>>;

    // Builds a fighter and its pet with the steps of `Initializer`. Returns null when the template isn't loaded.
    // The fighter isn't stepped until it is put into the update list.
    template <class Initializer>
    Character* CreateCharacter(std::shared_ptr<DBData::User> user, std::shared_ptr<CharacterData::Character> card,
                               int32_t uid, int32_t revision)
    {
        return CreateCharacter(std::make_unique<Initializer>(), std::move(user), std::move(card), uid, revision);
    }

    Character* CreateCharacter(std::unique_ptr<IEntityInitializer> initializer, std::shared_ptr<DBData::User> user,
                               std::shared_ptr<CharacterData::Character> card, int32_t uid, int32_t revision);
    void CreatePetCharacters(Actor* owner, int32_t id);

    // Also releases the fighter's template.
    void RemoveCharacter(Character* target);

    // Destroys all fighters, pets and teams. The fighters' templates stay loaded.
    void RemoveAll();

    // Removes the fighters whom the deck lacks, or all when the player has no team. The lobby calls RemoveAll after it,
    // so no fighter lives on into the next battle.
    void LobbyRemoveAll(const CharacterData::TeamDeck* deck);

    void RemoveUnusedCharacterInTeamDeck(const CharacterData::TeamDeck* deck);

    // The fighters in order of creation.
    const Characters& characters() const { return m_characters; }

    // The fighters that a frame steps, in that order. The netcode fills the list for each round.
    Characters& characterLocalUpdateList() { return m_characterLocalUpdateList; }

    // Returns null when no fighter has this id.
    Character* GetCharacter(int64_t entityID) const;

    bool IsHereCharacter(int32_t characterCardIndex) const;

    // The three passes of a simulated frame.

    // Steps the animators.
    void LocalUpdate();

    // Steps everything else, each fighter completely before the next.
    void SyncLocalUpdate();

    static void ActorSyncLocalUpdate(Actor* actor);
    void LocalLateUpdate();

    // These queue templates and thumbnails for loading, except those of fighters that exist. Null is ignored.
    void LoadCharacter(const CharacterProto* row, bool downloadOnly, int32_t revision);
    void LoadCharacter(const GameData::OtherUser* user, bool downloadOnly, int32_t revision);
    void LoadCharacter(int32_t characterIndex, bool downloadOnly);

    void LoadCharacterOtherInfo(const GameData::OtherUser* user, bool downloadOnly, int32_t revision)
    {
        LoadCharacter(user, downloadOnly, revision);
    }

    // Unloads the assets that nothing uses.
    void RemoveCharacterAssetbundle();

    // Steps the pets, which stay out of the simulation.
    void OnFrame() override;

    FIELDS_OF(CharacterManager, Component)

private:
    Characters m_characters;
    Characters m_characterLocalUpdateList;

    // The path of each fighter's template, by the fighter's instance id.
    std::map<int32_t, std::string> m_templatePaths;
};
