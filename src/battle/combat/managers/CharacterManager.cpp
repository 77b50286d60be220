#include "battle/combat/managers/CharacterManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/LoadManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/base/EntityFactory.h"
#include "battle/entities/base/PetInitializer.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "core/ids/scenes.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/tables/fighters/CharacterRevisionTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/assets/Assets.h"

REGISTER(CharacterManager);

Character* CharacterManager::CreateCharacter(std::unique_ptr<IEntityInitializer> initializer,
                                             std::shared_ptr<DBData::User> user,
                                             std::shared_ptr<CharacterData::Character> card, int32_t uid,
                                             int32_t revision)
{
    if (!card)
        return nullptr;
    const std::string path =
        TableData::CharacterRevisionTable::FindTemplateFullPath(card->CharacterCardIndex(), revision);
    auto* fighter = dynamic_cast<Character*>(CharacterFactory().CreateEntity(path));
    if (!fighter)
        return nullptr;
    fighter->SetUserInfo(user ? std::move(user) : std::make_shared<DBData::User>());
    fighter->SetCharacterData(std::move(card));
    fighter->SetInitializer(std::move(initializer));
    fighter->Initialize(uid);
    m_characters.push_back(fighter);
    m_templatePaths[fighter->InstanceId()] = path;
    CreatePetCharacters(fighter, uid);
    return fighter;
}

void CharacterManager::CreatePetCharacters(Actor* owner, int32_t id)
{
    SceneObject* original = owner->m_defaultPet;
    if (!original || !original->Get<Pet>())
        return;
    Pet* pet = Instantiate(original)->Get<Pet>();
    pet->object->SetActive(true);
    pet->transform->SetLocalScale(original->transform->LocalScale());
    pet->SetInitializer(std::make_unique<PetInitializer>());
    pet->Initialize(owner, id);
    pet->transform->SetParent(transform);
    owner->SetPet({pet});
}

void CharacterManager::RemoveCharacter(Character* target)
{
    if (!target)
        return;
    if (const auto entry = m_templatePaths.extract(target->InstanceId()))
        AssetBundleManager::Instance()->DeleteObject(entry.mapped());
    Destroy(target->object);
    std::erase(m_characters, target);
    std::erase(m_characterLocalUpdateList, target);
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::ShowSynastryAdvantage);
}

void CharacterManager::RemoveAll()
{
    for (Character* fighter : m_characters)
        if (fighter)
            Destroy(fighter->object);

    // The objects live on to the end of the frame. They leave now, so that no new battle finds an old team by its name.
    for (Transform* child : std::vector(transform->Children())) {
        child->SetParent(nullptr);
        Destroy(child->object);
    }
    m_characters.clear();
    m_characterLocalUpdateList.clear();
    m_templatePaths.clear();
    InGameManager::Instance()->ClearAllTeam();
}

void CharacterManager::LobbyRemoveAll(const CharacterData::TeamDeck* deck)
{
    RemoveUnusedCharacterInTeamDeck(deck);
    if (!InGameManager::Instance()->currentControlTeam())
        return RemoveAll();
    m_characterLocalUpdateList.clear();
    InGameManager::Instance()->ClearAllTeamIndex();
}

void CharacterManager::RemoveUnusedCharacterInTeamDeck(const CharacterData::TeamDeck* deck)
{
    for (Character* fighter : Characters(m_characters.rbegin(), m_characters.rend()))
        if (fighter && !(deck && deck->ContainCharacterIndex(fighter->CharacterCardIndex())))
            RemoveCharacter(fighter);
}

Character* CharacterManager::GetCharacter(int64_t entityID) const
{
    for (Character* fighter : m_characters)
        if (fighter && fighter->entityID() == entityID)
            return fighter;
    return nullptr;
}

bool CharacterManager::IsHereCharacter(int32_t characterCardIndex) const
{
    return std::ranges::any_of(m_characters, [&](const Character* fighter) {
        return fighter && fighter->CharacterCardIndex() == characterCardIndex;
    });
}

// Goes by index, because a step may change the list.
template <class List, class Step>
static void StepEach(List& list, Step step)
{
    for (size_t i = 0; i < list.size(); ++i)
        if (auto* entry = list[i].Get())
            std::invoke(step, entry);
}

static void StepAnimator(Actor* actor)
{
    if (actor->animationDriver)
        actor->animationDriver->LocalUpdate();
}

static void StepActorLate(Actor* actor)
{
    actor->LocalLateUpdate();
    if (actor->battle)
        StepEach(actor->battle->skillList(), &Skill::LocalLateUpdate);
    if (actor->animEffectController)
        actor->animEffectController->LocalLateUpdate();
}

void CharacterManager::ActorSyncLocalUpdate(Actor* actor)
{
    if (actor->battle)
        StepEach(actor->battle->skillList(), &Skill::LocalUpdate);
    actor->LocalUpdate();
    if (actor->m_catchActor)
        actor->m_catchActor->LocalUpdate();
    if (actor->animEffectController)
        actor->animEffectController->LocalUpdate();
    if (actor->movement && actor->movement->IsEnabled())
        actor->movement->LocalUpdate();
    if (SkillAdditionImpact* followUp = actor->SkillAdditionImpactEffect())
        followUp->LocalUpdate();
    if (actor->AbilityManager)
        actor->AbilityManager->Update();
}

void CharacterManager::LocalUpdate()
{
    // A timed explosion tests for hits at the very end of a frame. No snapshot holds that it has moved the colliders,
    // so that must not count for the frame that begins here.
    InGameManager::Instance()->ExpireColliders();
    StepEach(m_characterLocalUpdateList, StepAnimator);
}

void CharacterManager::SyncLocalUpdate()
{
    StepEach(m_characterLocalUpdateList, ActorSyncLocalUpdate);
}

void CharacterManager::LocalLateUpdate()
{
    StepEach(m_characterLocalUpdateList, StepActorLate);
}

static void StepPet(Pet* pet)
{
    if (!pet->IsRunning())
        return;
    StepAnimator(pet);
    CharacterManager::ActorSyncLocalUpdate(pet);
    StepActorLate(pet);
}

void CharacterManager::OnFrame()
{
    StepEach(m_characters, [](Character* fighter) { StepEach(fighter->m_petList, StepPet); });
}

void CharacterManager::LoadCharacter(const CharacterProto* row, bool downloadOnly, int32_t revision)
{
    if (!row || IsHereCharacter(row->characterIndex))
        return;
    LoadManager* loader = LoadManager::Instance();
    const LoadEntryOptions options{.downloadOnly = downloadOnly};
    loader->AddLoadAsset(LoadAssetType::Character,
                         TableData::CharacterRevisionTable::FindTemplateFullPath(row->characterIndex, revision),
                         options);
    loader->AddLoadAsset(LoadAssetType::Texture, row->ThumbnailMiddle(), options);
}

void CharacterManager::LoadCharacter(const GameData::OtherUser* user, bool downloadOnly, int32_t revision)
{
    if (!user)
        return;
    for (const CharacterData::CardPtr& card : user->CharacterIter())
        if (card)
            LoadCharacter(card->CharacterTableData, downloadOnly, revision);
}

void CharacterManager::LoadCharacter(int32_t characterIndex, bool downloadOnly)
{
    LoadCharacter(TableData::CharacterTable::Find(characterIndex), downloadOnly,
                  TableData::CharacterRevisionTable::Latest);
}

void CharacterManager::RemoveCharacterAssetbundle()
{
    Resources::UnloadUnused();
}
