#include "lobby/mastery/UIView_FighterMastery.h"

#include "app/messages/MessageDispatcher.h"
#include "app/widgets/RemotePicture.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"

REGISTER(UIUnit_FighterMasteryStatDisplay);
REGISTER(UIUnit_FighterMasteryStatDisplayGroup);
REGISTER(UIView_FighterMastery, "V_FighterMastery_canvas");

// Goes from 0 at Bronze to 1 at Diamond.
static float TierProgress(AccountTierGrade grade)
{
    return (static_cast<float>(grade) - 1) * 0.25f;
}

void UIUnit_FighterMasteryStatDisplay::SetData(std::string name, std::string value, std::string subValue)
{
    m_txtName->text = std::move(name);
    m_txtValue->text = std::move(value);
    m_objSubValueGroup->SetActive(!subValue.empty());
    m_txtSubValue->text = std::move(subValue);
}

void UIUnit_FighterMasteryStatDisplayGroup::SetData(const FighterMasteryData& mastery, AccountTierGrade grade)
{
    // No jewel raises a damage bonus, so those four lines get no sub-value.
    const auto show = [&](UIUnit_FighterMasteryStatDisplay* line, FighterMasteryStatSlotType slot) {
        line->SetData(mastery.GetStatName(slot), mastery.GetValueString(slot, grade),
                      mastery.GetJewelValueString(slot, grade));
    };
    show(m_unitHp, FighterMasteryStatSlotType::Hp);
    show(m_unitAttack, FighterMasteryStatSlotType::Attack);
    show(m_unitDefense, FighterMasteryStatSlotType::Defense);
    show(m_unitSkillCombo, FighterMasteryStatSlotType::Damage_Combo);
    show(m_unitSkill01, FighterMasteryStatSlotType::Damage_Skill01);
    show(m_unitSkill02, FighterMasteryStatSlotType::Damage_Skill02);
    show(m_unitSkill03, FighterMasteryStatSlotType::Damage_Skill03);
}

void UIView_FighterMastery::Initialize()
{
    UIBase::Initialize();
    m_unitMastery->Initialize();
    m_unitStatDisplayGroup->Initialize();
    m_unitEquipPassive->Initialize();
}

void UIView_FighterMastery::SetData(const CharacterData::Character& card, AccountTierGrade applyGrade,
                                    AccountTierGrade selectGrade)
{
    MasteryCharacterIndex = card.CharacterCardIndex();
    m_unitMastery->SetData(*card.MasteryData, selectGrade);
    RemotePicture(m_rawFighterThumbnail, card.ThumbnailMiddle());
    m_txFighterName->text = card.Name();
    SetApplyTierProgress(applyGrade);
    SetSelectTierProgress(selectGrade);
}

void UIView_FighterMastery::SetSelectTierUI(const FighterMasteryData& mastery, AccountTierGrade grade)
{
    m_unitStatDisplayGroup->SetData(mastery, grade);
    m_unitTier->SetData(grade, 0);
    m_unitMastery->SetSelect(grade);
    SetSelectTierProgress(grade);
}

void UIView_FighterMastery::SetScrollViewPassive(std::vector<std::shared_ptr<FighterMasteryPassiveData>> passives)
{
    m_unitEquipPassive->SetList(std::move(passives));
}

void UIView_FighterMastery::SetApplyTierProgress(AccountTierGrade grade)
{
    m_sliderApplyTier->Set(TierProgress(grade));
}

void UIView_FighterMastery::SetSelectTierProgress(AccountTierGrade grade)
{
    m_sliderSelectTier->Set(TierProgress(grade));
    for (int32_t i = 0; i < std::ssize(m_objTierSpots); ++i)
        m_objTierSpots[i]->SetActive(i < static_cast<int32_t>(grade));
}

void UIView_FighterMastery::OnClickEnchant()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FighterMasteryEnchant);
}
