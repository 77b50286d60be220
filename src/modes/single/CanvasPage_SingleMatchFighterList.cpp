#include "modes/single/CanvasPage_SingleMatchFighterList.h"

#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "economy/fighters/CharacterCardManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"

REGISTER(CanvasPage_SingleMatchFighterList);

void CanvasPage_SingleMatchFighterList::Initialize()
{
    UIBase::Initialize();
    InitFighterData();
    ChangeBg(false);
}

void CanvasPage_SingleMatchFighterList::InitFighterData()
{
    m_fighterDatas.clear();
    for (const CharacterData::CardPtr& card : MyInfo::CharacterCardManager()->characterCardList()) {
        FighterData& entry = m_fighterDatas.emplace_back(card->CharacterCardIndex());
        if (const auto& mastery = card->MasteryData)
            entry.SetMasteryData(mastery->IsOpen, mastery->TotalLevel);
        if (const auto& fatigue = card->FatigueData)
            entry.SetFatigueData(fatigue->Value, fatigue->ExtraValue, fatigue->Normalize(), fatigue->ExtraNormalize());
    }
}

void CanvasPage_SingleMatchFighterList::ChangeBg(bool isMore)
{
    m_isMore = isMore;
    m_imgListBg->object->Get<RectTransform>()->SetHeight(isMore ? MORE_SIZE : NORMAL_SIZE);
    m_imgArrow->transform->SetLocalScale({1, isMore ? -1.0f : 1.0f, 1});
    m_fighterScrollViewVertical->object->SetActive(isMore);
    m_fighterScrollViewHorizontal->object->SetActive(!isMore);
    AddEmptyFighterData();
    UpdateScrollView();
}

void CanvasPage_SingleMatchFighterList::AddEmptyFighterData()
{
    constexpr size_t row = 10;
    std::erase_if(m_fighterDatas, [](const FighterData& entry) { return entry.IsEmpty; });
    const size_t count = m_fighterDatas.size();
    const size_t least = m_isMore ? 4 * row : row;
    if (count <= least)
        m_fighterDatas.resize(least, FighterData::Empty);
    else if (m_isMore)
        m_fighterDatas.resize(count + row - count % row, FighterData::Empty);
}

void CanvasPage_SingleMatchFighterList::UpdateScrollView()
{
    ScrollGrid* grid = m_isMore ? m_fighterScrollViewVertical : m_fighterScrollViewHorizontal;
    grid->SetContents<CanvasUnit_SingleMatchFighter>(m_fighterDatas);
}

void CanvasPage_SingleMatchFighterList::UpdateSelectData(const CharacterData::CardList& characters)
{
    for (FighterData& entry : m_fighterDatas)
        entry.IsSelect = !entry.IsEmpty && CharacterData::FindSlotOf(characters, entry.Index) >= 0;
    UpdateScrollView();
}

void CanvasPage_SingleMatchFighterList::UpdateData(int32_t currentAccountFatigue, int32_t checkFatigueValue)
{
    // The account's points have already paid for those who are picked.
    for (FighterData& entry : m_fighterDatas)
        entry.IsDim = !entry.IsSelect && currentAccountFatigue + entry.TotalFatigue() < checkFatigueValue;
    UpdateScrollView();
}
