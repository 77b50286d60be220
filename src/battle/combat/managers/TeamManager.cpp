#include "battle/combat/managers/TeamManager.h"

#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/movement/CharacterMoveController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "core/ids/battle.h"
#include "core/ids/core.h"
#include "core/presentation/follow/CharacterSpawnPoint.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"

Team* TeamManager::CreateTeam(std::string_view teamName, User userInfo)
{
    Transform* parent = CharacterManager::Instance()->transform;
    if (const Transform* existing = parent->Find(teamName)) {
        Team* team = existing->object->Get<Team>();
        if (!team)
            throw std::runtime_error("팀 생성 실패!");
        return team;
    }
    Team* team = SceneObject::Create(std::string(teamName), parent)->Add<Team>();
    team->SetInitializer(std::make_unique<TeamInitializer>());
    team->SetUserInfo(std::move(userInfo));
    team->Initialize(++Instance()->m_uid);
    return team;
}

void TeamManager::FillTeam(MakeInitializer makeInitializer, Team* team, const User& userInfo, const Deck& deck,
                           SpawnPoints spawnPoints, bool isMyTeam, int32_t revision)
{
    team->RemoveCharacterList();
    team->SetTeamDeckData(deck);
    if (!deck)
        return;
    deck->RefreshTeamDeckData();
    CharacterManager* fighters = CharacterManager::Instance();
    for (int32_t slot = 0; slot < deck->CardCount(); ++slot) {
        const CharacterData::CardPtr card = deck->GetCard(slot);
        if (!card)
            continue;
        const int32_t index = card->CharacterCardIndex();
        Character* fighter = fighters->GetCharacter(EntityID::OfFighter(card->OwnerAccountID, index).value());
        if (!fighter)
            fighter = fighters->CreateCharacter(makeInitializer(), userInfo, card, index, revision);
        if (!fighter)
            continue;
        fighter->object->SetActive(true);
        team->AddTeamCharacter(fighter, slot == 0);
        InitCharacterSpawnPosition(spawnPoints, fighter, slot, isMyTeam);
    }
}

static void PlaceOnSpawnPoint(Character& fighter, const Transform& point, bool isMyTeam)
{
    if (fighter.movement)
        fighter.ResetPosition(point.Position());
    else
        fighter.transform->SetLocalPosition(point.Position());
    fighter.transform->SetLocalRotation(point.LocalRotation());
    fighter.SetDirection(isMyTeam ? Movement_Direction::Right : Movement_Direction::Left);
}

void TeamManager::InitCharacterSpawnPosition(SpawnPoints spawnPoints, Character* character, int32_t posIndex,
                                             bool isMyTeam)
{
    if (spawnPoints.empty())
        return;
    const auto found = std::ranges::find_if(spawnPoints, [&](const CharacterSpawnPoint* point) {
        return point && static_cast<int32_t>(point->m_eSpawnPos) == posIndex && point->m_bMyTeam == isMyTeam &&
               (point->m_eCharacterSize == CharacterSize::None ||
                point->m_eCharacterSize == character->CharacterSize());
    });
    if (found != spawnPoints.end())
        PlaceOnSpawnPoint(*character, *(*found)->transform, isMyTeam);
    if (!character->IsBeaten())
        character->object->SetActive(true);
    if (auto* movement = dynamic_cast<CharacterMoveController*>(character->movement.Get()))
        movement->ResetPositionY();
    character->ResetShadow();
}
