#include "economy/fighters/FighterMasteryManager.h"

#include "app/messages/MessageDispatcher.h"
#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "data/messages/MasteryMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/goods/Item.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryPassiveData.h"
#include "economy/fighters/CharacterCardManager.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

namespace {
const bool s_resetsPassiveSelection = OnReset([] { FighterMasteryManager::SelectPassiveData.reset(); });

void AnnounceMasteryChange(TelegramMessage::UI message)
{
    MessageDispatcher::DispatchMessageToScene(0, message);
    MessageDispatcher::DispatchMessageToCenter(0, message);
}

void ApplyTierLevels(FighterMasteryData& mastery, const FighterMasteryInfoDetail& tier)
{
    const auto grade = static_cast<AccountTierGrade>(tier.grade);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Attack, tier.skillLevel1);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Damage_Skill01, tier.skillLevel2);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Hp, tier.skillLevel3);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Damage_Skill02, tier.skillLevel4);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Defense, tier.skillLevel5);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Damage_Skill03, tier.skillLevel6);
    mastery.UpdateData(grade, FighterMasteryStatSlotType::Damage_Combo, tier.skillLevel7);
}
} // namespace

void FighterMasteryManager::CheckOpenReddot(const GameData::Item& item)
{
    if (item.ItemType() != ItemType::FighterCartridge)
        return;
    FighterMasteryData* mastery = OwnMasteryOf(item.CharacterIndex());
    if (mastery && !mastery->IsOpen)
        mastery->UpdateReddotFlag(true);
}

void FighterMasteryManager::SetSelectPassiveData(const FighterMasteryData& mastery, int32_t passiveIndex)
{
    const auto found = std::ranges::find(mastery.PassiveDataList, passiveIndex, &FighterMasteryPassiveData::Index);
    SetSelectPassiveData(found == mastery.PassiveDataList.end() ? nullptr : *found);
}

void FighterMasteryManager::SetSelectPassiveData(std::shared_ptr<FighterMasteryPassiveData> passive)
{
    if (SelectPassiveData)
        SelectPassiveData->SetSelect(false);
    SelectPassiveData = std::move(passive);
    if (SelectPassiveData)
        SelectPassiveData->SetSelect(true);
    AnnounceMasteryChange(TelegramMessage::UI::UIChange_FighterMasteryPassiveSelect);
}

WebCall FighterMasteryManager::SendInfo(const CharacterData::Character& card, Then<> then)
{
    return NetworkManager::WEB<AccountCalls>()->SendFighterMasteryInfo(card.CharacterCardIndex(), std::move(then));
}

void FighterMasteryManager::EquipPassive(const CharacterData::Character& card)
{
    if (!SelectPassiveData)
        return;
    const auto announce = [] { AnnounceMasteryChange(TelegramMessage::UI::UIChange_FighterMasteryPassiveEquip); };
    NetworkManager::WEB<AccountCalls>()->SendFighterMasteryEquipPassive(
        card.CharacterCardIndex(), SelectPassiveData->Index(), {NetworkManager::WEB<Component>(), announce});
}

FighterMasteryData* FighterMasteryManager::OwnMasteryOf(int32_t characterIndex)
{
    const auto card = MyInfo::CharacterCardManager()->GetCharacterCard(characterIndex);
    return card ? card->MasteryData.get() : nullptr;
}

void FighterMasteryManager::UpdateMastery(int32_t characterIndex, const std::optional<FighterMasteryInfo>& info,
                                          std::span<const FighterMasteryInfoDetail> tiers)
{
    FighterMasteryData* mastery = OwnMasteryOf(characterIndex);
    if (!mastery)
        return;
    if (info)
        mastery->UpdateData(info->totalLevel, info->maxLevel, info->selectPassive);
    for (const FighterMasteryInfoDetail& tier : tiers)
        ApplyTierLevels(*mastery, tier);
    mastery->UpdateLinkMaxLevel();
}

void FighterMasteryManager::SetProfileData(std::span<const FighterMasteryInfoProfile> profiles)
{
    for (const FighterMasteryInfoProfile& profile : profiles) {
        const std::optional<FighterMasteryInfo>& info = profile.masteryInfo;
        FighterMasteryData* mastery = info ? OwnMasteryOf(info->characterIndex) : nullptr;
        if (!mastery)
            continue;
        mastery->UpdateData(info->totalLevel, info->maxLevel, info->selectPassive);
        mastery->UpdateOpenFlag(true);
        mastery->UpdateReddotFlag(false);
        for (const FighterMasteryInfoDetail& tier : profile.masteryInfoDetail)
            ApplyTierLevels(*mastery, tier);
        mastery->UpdateLinkMaxLevel();
    }
}

bool FighterMasteryManager::CheckReddot()
{
    return std::ranges::any_of(MyInfo::CharacterCardManager()->characterCardList(),
                               [](const auto& card) { return card->MasteryData && card->MasteryData->IsReddot; });
}

void FighterMasteryManager::RefreshNewMark()
{
    NewMarkManager::Instance()->Register(NewMarkUIType::Fighter, CheckReddot());
}
