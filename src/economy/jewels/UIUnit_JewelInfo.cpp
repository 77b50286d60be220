#include "economy/jewels/UIUnit_JewelInfo.h"

#include "app/widgets/UITextureLoader.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/tables/items/ControllerSocketGradeTable.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_JewelInfo);

void UIUnit_JewelInfo::SetData(const GameData::ControllerJewelData& jewel, int32_t socketGrade)
{
    UITextureLoader::StartLoad(m_rawIcon, jewel.GetThumbnailPath());
    UITextureLoader::StartLoad(m_rawMiniIcon, jewel.GetThumbnailPath());
    m_objSealed->SetActive(Equipment::ShowsTokens() && !jewel.IsUnSealed);
    m_objNFT->SetActive(Equipment::ShowsTokens() && jewel.IsNFT);
    m_txtLevel->text = Equipment::LevelText(jewel.Level());
    m_txtTokenId->text = FormatTag("System.Corvane.Controller.Common.Value.01.Name", jewel.TokenID());
    SetStatInfo(jewel);
    SetSocketInfo(jewel, socketGrade);
}

void UIUnit_JewelInfo::SetStatInfo(const GameData::ControllerJewelData& jewel)
{
    m_txtJewelStat1->text = FormatTag("System.Corvane.Controller.Common.Value.Add.01.Name", jewel.GetJewelAddStat(),
                                      Equipment::StatName(jewel.GetStatType()));
    m_txtJewelStat2->text =
        FormatTag("System.Corvane.Controller.Common.Value.Stat.01.Name", jewel.GetJewelAddRateStat() * 100,
                  StringDefine::GetControllerStatShortName(jewel.GetStatType()));
}

void UIUnit_JewelInfo::SetSocketInfo(const GameData::ControllerJewelData& jewel, int32_t grade)
{
    const auto* row = grade != 0 ? TableData::ControllerSocketGradeTable::GetSocketGrae(grade) : nullptr;
    m_objSocketInfo->SetActive(row != nullptr);
    if (!row)
        return;
    const float factor = 1 + row->AddBonusStatRate();
    m_txtSocketGrade->text = row->Name();
    m_imgSocketGrade->SetData(grade, static_cast<int32_t>(jewel.GetJewelType()));
    m_txtSocketRate->text = FormatTag("System.Corvane.Controller.Common.Value.By.02.Name", factor);
    m_txtSocketStat->text =
        FormatTag("System.Corvane.Controller.Common.Value.Add.01.Name",
                  factor * static_cast<float>(jewel.GetJewelAddStat()), Equipment::StatName(jewel.GetStatType()));
}
