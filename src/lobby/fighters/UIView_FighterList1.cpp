#include "lobby/fighters/UIView_FighterList1.h"

#include "app/ui/ShortCutManager.h"
#include "app/widgets/RemotePicture.h"
#include "core/ids/shortcuts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/FatigueData.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "economy/fighters/CharacterCardManager.h"

REGISTER(UIUnit_Fighter);
REGISTER(UIUnit_FighterCount);
REGISTER(UIView_FighterList1, "V_Fighter_canvas");

void UIUnit_Fighter::UpdateContent(const FighterData& data)
{
    m_data = data;
    m_objFighterInfo->SetActive(!data.IsEmpty);
    m_txtName->text = data.Name;
    m_objReddot->SetActive(data.IsShowReddot);
    RemotePicture(m_rawThumbnail, data.ThumbnailBig);

    m_unitFatigue->SetActive(data.Index >= 1);
    m_unitFatigue->SetData(data.ExtraFatigueNormalize, data.FatigueNormalize);

    for (SceneObject* part : m_objMasteryOnGroup)
        part->SetActive(data.IsOpenMastery);
    for (SceneObject* part : m_objMasteryOffGroup)
        part->SetActive(!data.IsOpenMastery);
    m_txtMasteryTotalLevel->text = std::to_string(data.MasteryTotalLevel);
}

void UIUnit_Fighter::OnClickUnit()
{
    if (!m_data.IsEmpty)
        ShortCutManager::ShortCut(ShortCutType::FighterStatus, m_data.Index);
}

void UIView_FighterList1::Initialize()
{
    UIBase::Initialize();
    SetupFighterData();
    m_fighterCount->SetCount(static_cast<int32_t>(MyInfo::CharacterCardManager()->characterCardList().size()));
    m_fighterList->SetContents<UIUnit_Fighter>(m_fighterDatas);
}

void UIView_FighterList1::SetupFighterData()
{
    constexpr size_t LeastCellCount = 49;

    m_fighterDatas.clear();
    for (const auto& card : MyInfo::CharacterCardManager()->characterCardList()) {
        FighterData& data = m_fighterDatas.emplace_back(card->CharacterCardIndex());
        if (const auto& mastery = card->MasteryData) {
            data.IsShowReddot = mastery->IsReddot;
            data.SetMasteryData(mastery->IsOpen, mastery->TotalLevel);
        }
        if (const auto& fatigue = card->FatigueData)
            data.SetFatigueData(fatigue->Value, fatigue->ExtraValue, fatigue->Normalize(), fatigue->ExtraNormalize());
    }
    if (m_fighterDatas.size() < LeastCellCount)
        m_fighterDatas.resize(LeastCellCount, FighterData::Empty);
}
