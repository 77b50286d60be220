#include "lobby/mastery/UIUnit_FighterMasteryStatSlot.h"

#include "app/messages/MessageDispatcher.h"
#include "app/widgets/RemotePicture.h"
#include "core/ids/fighters.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringDefine.h"
#include "data/model/mastery/FighterMasteryStatData.h"

#include <algorithm>

REGISTER(UIUnit_FighterMasteryStatSlot);

void UIUnit_FighterMasteryStatSlot::SetData(const FighterMasteryStatData& stat)
{
    m_type = stat.StatType();
    const std::string sprite = GetStatSpriteName(m_type);
    m_imgStatIcon->object->SetActive(!sprite.empty());
    if (!sprite.empty())
        CanvasExts::SafeSetSprite(m_imgStatIcon, StringDefine::CanvasAtlas_FighterMastery, sprite);
    RemotePicture(m_rawSkillIcon, stat.SkillThumbnail());
    m_txLevel->text = stat.LevelString();

    for (size_t i = 0; i < std::min(m_objLinkSlotEnchantEffect.size(), stat.LinkDataList.size()); ++i) {
        const auto link = stat.LinkDataList[i].lock();
        m_objLinkSlotEnchantEffect[i]->SetActive(link && stat.Level < link->Level);
    }
}

std::string UIUnit_FighterMasteryStatSlot::GetStatSpriteName(FighterMasteryStatSlotType type)
{
    switch (type) {
    case FighterMasteryStatSlotType::Attack: return "Icon_Atk_02";
    case FighterMasteryStatSlotType::Hp: return "Icon_HP_02";
    case FighterMasteryStatSlotType::Defense: return "Icon_Def_02";
    case FighterMasteryStatSlotType::Damage_Combo: return "Icon_Combo";
    default: return "";
    }
}

void UIUnit_FighterMasteryStatSlot::OnClickSlot()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FighterMasteryStatSlot,
                                              static_cast<int32_t>(m_type));
}
