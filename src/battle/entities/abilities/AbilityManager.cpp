#include "battle/entities/abilities/AbilityManager.h"

IAbility* AbilityManager::Find(int32_t abilityID) const
{
    for (const auto& ability : m_abilityList)
        if (ability->ID == abilityID)
            return ability.get();
    return nullptr;
}

void AbilityManager::Add(std::unique_ptr<IAbility> ability)
{
    if (ability && !Contains(ability.get()))
        m_abilityList.push_back(std::move(ability));
}

void AbilityManager::Add(Abilities abilities)
{
    for (auto& ability : abilities)
        Add(std::move(ability));
}

void AbilityManager::Apply(IAbility* ability)
{
    if (!ability)
        return;
    if (ability->IsActive())
        ability->Deactive();
    ability->Active();
}

void AbilityManager::Apply(int32_t abilityID)
{
    Apply(Find(abilityID));
}

void AbilityManager::Apply(std::span<const int32_t> abilityIdList)
{
    for (int32_t abilityID : abilityIdList)
        Apply(abilityID);
}

void AbilityManager::EndApplied()
{
    for (const auto& ability : m_abilityList)
        if (ability->IsActive() && ability->ActiveCondition && ability->ActiveCondition->WaitsForApply())
            ability->Deactive();
}

// The list is walked by index, because a callback may add to it.
void AbilityManager::Update()
{
    for (size_t index = 0; index < m_abilityList.size(); ++index) {
        IAbility* ability = m_abilityList[index].get();
        if (!ability->IsActive()) {
            if (ability->CheckActiveCondition())
                Apply(ability);
        } else if (ability->CheckDeactiveCondition()) {
            ability->Deactive();
        } else {
            ability->Update();
        }
    }
}

void AbilityManager::OnStatsRefreshed()
{
    for (const auto& ability : m_abilityList)
        ability->OnStatsRefreshed();
}

void AbilityManager::OnFramesRestarted()
{
    for (const auto& ability : m_abilityList)
        ability->OnFramesRestarted();
}

void AbilityManager::Release()
{
    for (const auto& ability : std::exchange(m_abilityList, {})) {
        if (ability->IsActive())
            ability->Deactive();
        ability->ReturnRings();
    }
}

void AbilityManager::SerializeMemento()
{
    for (const auto& ability : m_abilityList)
        ability->Serialize();
}

void AbilityManager::DeSerializeMemento()
{
    for (const auto& ability : m_abilityList)
        ability->DeSerialize();
}

void AbilityManager::ReturnRingBuffer()
{
    for (const auto& ability : m_abilityList)
        ability->ReturnRings();
}
