#include "battle/entities/fighter/Team.h"

#include "battle/combat/movement/PetMovement.h"
#include "battle/combat/stats/ComboManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/states/fighter/FighterStates.h"
#include "battle/entities/states/pet/PetFSMSelector.h"
#include "core/ids/battle.h"
#include "core/scene/EngineExts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"

template <class Matches>
static const Character* FindMember(const std::vector<Part<Character>>& members, Matches matches)
{
    for (const Character* member : members)
        if (member && matches(*member))
            return member;
    return nullptr;
}

Team::Team() = default;

Team::~Team() = default;

void Team::Initialize(int32_t uid)
{
    BaseEntity::Initialize(uid);
    m_guid = {EntityType::Team, uid};
    m_group = {EntityType::Group, uid};
    m_comboManager = std::make_unique<ComboManager>();
    m_comboManager->Initialize(this);
}

void Team::SetGroup(int64_t groupID)
{
    m_group.Set(groupID);
    for (Character* member : m_characterList)
        if (member)
            member->SetTeam(this);
}

void Team::AddTeamCharacter(Character* cTargetChar, bool bIsActive)
{
    if (cTargetChar && !HasCharacter(cTargetChar)) {
        m_characterList.push_back(cTargetChar);
        cTargetChar->transform->SetParent(transform);
        cTargetChar->SetTeam(this);
        if (bIsActive)
            m_nActiveCharIndex = static_cast<int32_t>(m_characterList.size()) - 1;
    }
    const Character* active = activeCharacter();
    if (m_comboManager && active && active->m_characterData && active->m_characterData->CharacterTableData)
        m_comboManager->UpdateData(active->CharacterCardIndex());
}

const Character* Team::activeCharacter() const
{
    if (m_nActiveCharIndex < 0 || m_nActiveCharIndex >= std::ssize(m_characterList))
        return nullptr;
    return m_characterList[m_nActiveCharIndex];
}

bool Team::HasCharacter(const Character* actor) const
{
    return FindMember(m_characterList, [=](const Character& member) { return &member == actor; });
}

bool Team::HasCharacter(std::string_view accountId, int32_t characterIndex) const
{
    return GetCharacter(characterIndex, accountId);
}

bool Team::HasCharacter(int32_t characterIndex) const
{
    return GetCharacterByIndex(characterIndex);
}

const Character* Team::GetCharacterByID(int64_t nTargetID) const
{
    return FindMember(m_characterList, [=](const Character& member) { return member.entityID() == nTargetID; });
}

const Character* Team::GetCharacterByIndex(int32_t index) const
{
    return FindMember(m_characterList, [=](const Character& member) { return member.CharacterCardIndex() == index; });
}

const Character* Team::GetCharacter(int32_t index, std::string_view accountId) const
{
    return FindMember(m_characterList, [=](const Character& member) {
        const auto& card = member.m_characterData;
        return member.CharacterCardIndex() == index && (card ? card->OwnerAccountID == accountId : accountId.empty());
    });
}

static void SendToBench(Character& fighter)
{
    if (fighter.FSM)
        fighter.FSM->ChangeState(PlayableCharacterGallery::Instance());
    for (Pet* pet : fighter.m_petList)
        if (pet)
            PetFSMSelector::Gallery(*pet);

    // The pets' state shows them, but the bench isn't seen.
    fighter.SetActiveObject(false);
}

static void PlaceBesideOwner(Pet& pet)
{
    PetFSMSelector::Idle(pet);
    if (pet.animationDriver)
        pet.animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    if (::PetMovement* follow = pet.PetMovement())
        follow->SetPositionForce(follow->TargetPosition());
}

void Team::ResetActiveCharacter(BattlePosition dir, Vec3 startPosition)
{
    Character* active = activeCharacter();
    if (!active)
        return;
    for (Character* member : m_characterList)
        if (member && member->entityID() != active->entityID())
            SendToBench(*member);

    active->object->SetActive(true);
    EngineExts::SafeSetEnable(active->movement, true);
    active->ResetPosition(EngineExts::SetY(startPosition, 0));
    active->SetDirection(dir == BattlePosition::Left ? Movement_Direction::Right : Movement_Direction::Left);
    if (active->FSM)
        CharacterFSMSelector::Idle(*active);
    active->RefreshNodeEffect();
    for (Pet* pet : active->m_petList)
        if (pet)
            PlaceBesideOwner(*pet);
}

bool Team::bIsMyTeam() const
{
    return MyInfo::IsInstantiated() && MyInfo::Instance()->MyTeam == this;
}

// --- Nothing calls these yet ---

void Team::Release()
{
    m_characterList.clear();
    TeamDeckData.reset();
    userInfo.reset();
    prevCharacter = nullptr;
    if (m_comboManager)
        m_comboManager->Release();
    m_comboManager.reset();
}

void Team::RemoveTeamCharacter(Character* find)
{
    const int32_t index = find ? GetCharIndexByID(find->entityID()) : -1;
    if (index < 0)
        return;
    m_characterList.erase(m_characterList.begin() + index);
    m_nActiveCharIndex = static_cast<int32_t>(m_characterList.size()) - 1;
}

int32_t Team::GetCharIndexByID(int64_t nTargetID) const
{
    for (int32_t index = 0; index < std::ssize(m_characterList); ++index)
        if (m_characterList[index] && m_characterList[index]->entityID() == nTargetID)
            return index;
    return -1;
}

const Character* Team::GetLeaderCharacter() const
{
    return FindMember(m_characterList, [](const Character& member) { return member.IsLeader(); });
}

std::vector<Ref<Character>> Team::GetTagCharacterByIndex()
{
    std::vector<Ref<Character>> others(m_characterList.begin(), m_characterList.end());
    if (activeCharacter())
        others.erase(others.begin() + m_nActiveCharIndex);
    return others;
}

bool Team::IsAvailableTag(int32_t InCharacterIndex, bool bForce) const
{
    if (InCharacterIndex == m_nActiveCharIndex)
        return false;
    if (FindMember(m_characterList, [](const Character& member) { return member.IsGalleryState(); }))
        return false;
    if (InCharacterIndex < 0 || InCharacterIndex >= std::ssize(m_characterList))
        return true;
    const Character* next = m_characterList[InCharacterIndex];
    return next && next->IsAlive() && !next->IsAlreadyDead() && next->normalizedHp() > 0 &&
           (bForce || !next->IsTagOuting());
}

Fixed64 Team::totalTeamHP() const
{
    Fixed64 total;
    for (const Character* member : m_characterList)
        if (member && member->currentHp() > 0)
            total = total + member->currentHp();
    return total;
}

bool Team::IsMemberAllDie() const
{
    return !FindMember(m_characterList, [](const Character& member) { return !member.IsDead(); });
}
