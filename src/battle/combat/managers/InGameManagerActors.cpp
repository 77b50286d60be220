// The battle's registry of actors and teams, and what is done to all of them at once.
#include "app/messages/MessageDispatcher.h"
#include "app/services/GameDefine.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/fighter/Team.h"
#include "core/scene/ForEachBelow.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/graphics/Renderer.h"

template <class T, class Test>
static T* FirstRegistered(const std::vector<Ref<T>>& list, Test matches)
{
    for (T* entry : list)
        if (entry && matches(*entry))
            return entry;
    return nullptr;
}

template <class T, class Test>
static std::vector<Ref<T>> AllRegistered(const std::vector<Ref<T>>& list, Test matches)
{
    std::vector<Ref<T>> found;
    std::ranges::copy_if(list, std::back_inserter(found), [&](const T* entry) { return entry && matches(*entry); });
    return found;
}

void InGameManager::AddActivatedActor(Actor* actor)
{
    if (actor && !ContainActivatedActor(actor))
        m_listActivatedActor.push_back(actor);
}

void InGameManager::RemoveActivatedActor(Actor* actor)
{
    if (actor && (!actor->IsAlive() || actor->VisibleMesh()))
        std::erase(m_listActivatedActor, actor);
}

bool InGameManager::ContainActivatedActor(const Actor* actor) const
{
    return FirstRegistered(m_listActivatedActor, [&](const Actor& listed) { return &listed == actor; });
}

// Both clients must walk the actors in the same order, whichever fighter they built first.
void InGameManager::SortActivatedActor()
{
    if (TableData::ConfigTable::GetInt(TableData::ConfigType::RollbackSortCharacters, 1) == 0)
        return;
    std::erase(m_listActivatedActor, nullptr);
    std::ranges::stable_sort(m_listActivatedActor, {}, [](const Actor* actor) { return actor->entityID(); });
}

void InGameManager::RemoveNull()
{
    std::erase_if(m_listActivatedActor,
                  [](const Actor* actor) { return !actor || (!actor->IsRunning() && actor->VisibleMesh()); });
}

const InGameManager::Actors& InGameManager::GetListOfActivatedActor()
{
    RemoveNull();
    return m_listActivatedActor;
}

InGameManager::Actors InGameManager::GetListOfActivatedActor(int32_t layerMask)
{
    return AllRegistered(GetListOfActivatedActor(),
                         [&](const Actor& actor) { return layerMask >> actor.object->layer & 1; });
}

InGameManager::Actors InGameManager::GetListOfActivatedActor(const std::type_info& exactClass)
{
    return AllRegistered(GetListOfActivatedActor(), [&](const Actor& actor) { return typeid(actor) == exactClass; });
}

InGameManager::Actors InGameManager::GetListOfActivatedActor(int64_t groupID)
{
    return AllRegistered(GetListOfActivatedActor(), [&](const Actor& actor) { return actor.groupID() == groupID; });
}

Actor* InGameManager::FindCatchTarget(const Actor* catchTarget)
{
    return FirstRegistered(Instance()->GetListOfActivatedActor(), [&](const Actor& actor) {
        return catchTarget && actor.m_catchActor && actor.m_catchActor->target() == catchTarget;
    });
}

void InGameManager::RefreshCollider()
{
    if (std::exchange(m_initActorCollider, true))
        return;
    for (Actor* actor : m_listActivatedActor)
        if (actor)
            actor->RefreshColliderPosition();
}

void InGameManager::AddTeam(Team* team, bool bCurrentTeam)
{
    if (FirstRegistered(m_cAllTeamList, [&](const Team& listed) { return &listed == team; }))
        return;
    (bCurrentTeam ? ControlTeamIndex : OtherTeamIndex) = static_cast<int32_t>(m_cAllTeamList.size());
    m_cAllTeamList.push_back(team);
}

void InGameManager::ClearAllTeam()
{
    for (Team* team : std::exchange(m_cAllTeamList, {}))
        if (team)
            Destroy(team->object);
    ClearAllTeamIndex();
}

void InGameManager::ClearAllTeamIndex()
{
    ControlTeamIndex = 0;
    OtherTeamIndex = 0;
}

static Team* TeamAt(const InGameManager::Teams& teams, int32_t index)
{
    return index >= 0 && index < std::ssize(teams) ? teams[index].Get() : nullptr;
}

const Team* InGameManager::currentControlTeam() const
{
    Team* team = TeamAt(m_cAllTeamList, ControlTeamIndex);
    return team && team->bIsMyTeam() ? team : nullptr;
}

const Team* InGameManager::currentOtherTeam() const
{
    Team* team = TeamAt(m_cAllTeamList, OtherTeamIndex);
    return team && !team->bIsMyTeam() ? team : nullptr;
}

const Character* InGameManager::currentControlCharacter() const
{
    if (const Team* team = currentControlTeam())
        return team->activeCharacter();
    return static_cast<Character*>(FirstRegistered(m_listActivatedActor, [](const Actor& actor) {
        return actor.IsRunning() && dynamic_cast<const Character*>(&actor);
    }));
}

const Character* InGameManager::currentOtherCharacter() const
{
    const Team* team = currentOtherTeam();
    return team ? team->activeCharacter() : nullptr;
}

void InGameManager::AllActorLock(bool bLock)
{
    const auto message = bLock ? TelegramMessage::Actor::GameWait : TelegramMessage::Actor::GameStart;

    // The messages can change the list.
    for (const Actor* actor : Actors(m_listActivatedActor))
        if (actor && !actor->IsGalleryState() && !dynamic_cast<const Pet*>(actor))
            MessageDispatcher::DispatchMessage(0, actor->entityID(), message, TelegramArgs(AnimationState::None));
    m_bPause = bLock;
}

void InGameManager::ShowAICharacterFollow(bool bShow, Actor* target)
{
    if (target)
        return MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIShowAITag,
                                                          TelegramArgs(target, bShow));
    for (Character* fighter : CharacterManager::Instance()->characters())
        if (fighter && (!bShow || (!fighter->IsTagOut() && fighter->object->IsActive())))
            ShowAICharacterFollow(bShow, fighter);
}

void InGameManager::HideOtherActorShadows()
{
    for (Character* fighter : CharacterManager::Instance()->characters())
        if (fighter && fighter != currentControlCharacter())
            fighter->VisibleShadow(false);
}

// What hangs on a body is hidden with it, and may lie in a pool or on the skill when the body shows again.
void InGameManager::NoteLayersOf(const Actor& actor)
{
    ForEachBelow<Renderer>(actor.materials.Body(), [this](const Renderer& renderer) {
        m_hiddenLayers.emplace_back(renderer.object, renderer.object->layer);
    });
    for (const Pet* pet : actor.m_petList)
        if (pet)
            NoteLayersOf(*pet);
}

void InGameManager::RestoreLayers()
{
    for (const auto& [object, layer] : m_hiddenLayers)
        if (object)
            object->layer = layer;
    m_hiddenLayers.clear();
}

void InGameManager::OtherActorVisible(Actor* owner, bool visible)
{
    // An effect that is cancelled before its start also shows the others again.
    const bool isFirst = m_hiddenLayers.empty();
    if (visible && isFirst)
        return;
    for (Character* fighter : CharacterManager::Instance()->characters()) {
        if (!fighter || fighter->IsGalleryState())
            continue;
        if (isFirst)
            NoteLayersOf(*fighter);
        if (visible)
            fighter->SetRendererLayer(fighter->m_inbornLayer);
        else if (fighter != owner)
            fighter->SetRendererLayer(static_cast<int32_t>(GameDefine::Layer::Gallery));
    }
    if (visible)
        RestoreLayers();
}

void InGameManager::HideEscapeRollCoolTime()
{
    for (Team* team : {currentControlTeam(), currentOtherTeam()})
        if (Character* fighter = team ? team->activeCharacter() : nullptr; fighter && fighter->battle)
            fighter->battle->HideEscapeRollCoolTime();
}

void InGameManager::CharacterInitCooltime()
{
    InitCooltime(currentControlCharacter());
    InitCooltime(currentOtherCharacter());
}

void InGameManager::InitCooltime(Character* character)
{
    if (!character || !character->battle)
        return;
    for (Skill* skill : character->battle->skillList())
        if (skill)
            skill->SetRemainCooltime(0);
}

void InGameManager::ResetStats()
{
    for (const Team* team : m_cAllTeamList) {
        if (!team)
            continue;
        for (const Character* fighter : team->characterList())
            if (fighter && fighter->CharacterData())
                fighter->CharacterData()->RefreshingProperty();
    }
}

// --- Nothing calls these yet ---

InGameManager::Actors InGameManager::GetListOfActorOfAnotherTeam(int64_t groupID)
{
    return AllRegistered(GetListOfActivatedActor(), [&](const Actor& actor) { return actor.groupID() != groupID; });
}

const Character* InGameManager::GetActivatedCharacterByID(int64_t entityID) const
{
    return dynamic_cast<const Character*>(GetActivatedActorByID(entityID));
}

const Actor* InGameManager::GetActivatedActorByID(int64_t entityID) const
{
    return FirstRegistered(m_listActivatedActor, [&](const Actor& actor) { return actor.entityID() == entityID; });
}

const Actor* InGameManager::GetActivatedCharacterByIdentifier(int32_t hash) const
{
    return FirstRegistered(m_listActivatedActor, [&](const Actor& actor) { return actor.identifierHash() == hash; });
}

void InGameManager::RemoveTeam(Team* team)
{
    std::erase(m_cAllTeamList, team);
}

void InGameManager::RemoveTeamCharacter(Character* character)
{
    for (Team* team : m_cAllTeamList)
        if (team)
            team->RemoveTeamCharacter(character);
}

void InGameManager::ClearCurrentTeam()
{
    if (Team* team = currentControlTeam())
        team->RemoveCharacterList();
}

InGameManager::Teams InGameManager::GetMyTeams() const
{
    return AllRegistered(m_cAllTeamList, [](const Team& team) { return team.bIsMyTeam(); });
}

InGameManager::Teams InGameManager::GetOtherTeams() const
{
    return AllRegistered(m_cAllTeamList, [](const Team& team) { return !team.bIsMyTeam(); });
}

const Team* InGameManager::GetBossTeam() const
{
    return FirstRegistered(m_cAllTeamList, [](const Team& team) { return team.object->name == "Boss"; });
}

void InGameManager::AllActorShow(bool bShow)
{
    for (const Actor* actor : m_listActivatedActor) {
        if (!actor)
            continue;
        for (Renderer* renderer : actor->object->FindAllBelow<Renderer>(Which::All))
            if (renderer->kind == Renderer::Kind::Skinned)
                renderer->SetEnabled(bShow);
    }
}
