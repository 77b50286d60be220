#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"

#include "core/ids/goods.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringFormatter.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_CommonRewardAlarm, "P_CommonRewardAlarm_canvas");

void UIPopup_CommonRewardAlarm::Open(const GameData::Goods& goods, std::string title, std::string description)
{
    OpenPopup(&UIPopup_CommonRewardAlarm::SetData, goods, std::move(title), std::move(description));
}

void UIPopup_CommonRewardAlarm::SetData(GameData::Goods goods, std::string title, std::string description)
{
    SetText(goods, title, description);
    SetGoodsData(goods);
}

void UIPopup_CommonRewardAlarm::SetText(const GameData::Goods& goods, const std::string& title,
                                        const std::string& description)
{
    m_txtTitle->text = title.empty() ? FormatTag("System.Corvane.Reward_Default_00.Name") : title;
    CanvasExts::SafeSetText(m_txNames, goods.Name);
    CanvasExts::SafeSetText(m_txDescs, description.empty() ? goods.Desc : description);
}

void UIPopup_CommonRewardAlarm::SetGoodsData(const GameData::Goods& goods)
{
    const bool isBackground = goods.GoodsType() == GoodsType::LobbyFighterBG;
    const bool isFighter = goods.GoodsType() == GoodsType::LobbyFighter;
    m_objEffectGroup->SetActive(!isBackground);
    m_objSkeletonGroup->SetActive(isBackground || isFighter);
    m_objCommonRewardGroup->SetActive(!isBackground && !isFighter);
    if (isBackground)
        m_skeleton->SetCharacterAsync("", "", goods.TextureName);
    else if (isFighter)
        m_skeleton->SetCharacterAsync(goods.TextureName01, goods.TextureName02);
    else
        m_unitCommonReward->SetData(&goods);
}
