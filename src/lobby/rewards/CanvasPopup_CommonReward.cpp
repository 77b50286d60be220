#include "lobby/rewards/CanvasPopup_CommonReward.h"

#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/views.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

REGISTER(CanvasPopup_CommonReward, "P_CommonReward_canvas");

void CanvasPopup_CommonReward::Open(const GameData::Goods& goods)
{
    OpenAsync([goods](CanvasPopup_CommonReward* popup) {
        if (popup)
            popup->SetData(&goods, goods.GoodsName);
    });
}

void CanvasPopup_CommonReward::OpenAsync(std::function<void(CanvasPopup_CommonReward*)> loaded)
{
    UIManager::OpenPopupUIAsync<CanvasPopup_CommonReward>(eUIType::P_CommonReward_canvas, std::move(loaded));
}

void CanvasPopup_CommonReward::SetData(const GameData::Goods* goods, const std::string& title)
{
    m_txTitle->text = title;
    m_txName->text = goods ? goods->Name : "";
    m_txDesc->text = goods ? goods->Desc : "";
    const GoodsType type = goods ? goods->GoodsType() : GoodsType{};
    m_objEffectGroup->SetActive(type != GoodsType::AccountTitle && type != GoodsType::AccountTitleBG);
    SetGoodsData(goods);
}

void CanvasPopup_CommonReward::SetGoodsData(const GameData::Goods* goods)
{
    const GoodsType type = goods ? goods->GoodsType() : GoodsType{};
    m_unitCommonReward->SetData(goods);
    m_unitCommonReward->ShowSoundButtons(type == GoodsType::LobbyFighterVoice || type == GoodsType::LobbyBGM);
    m_unitCommonReward->SetActiveDetailButton(goods && goods->CanDetailView());
}
