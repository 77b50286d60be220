#pragma once
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

// Describes one kind of goods.
class CanvasPopup_CommonReward : public PopupBase, public IFocusPopup {
public:
    // The popup's title is the name of the goods' type.
    static void Open(const GameData::Goods& goods);
    static void OpenAsync(std::function<void(CanvasPopup_CommonReward*)> loaded);

    void SetData(const GameData::Goods* goods, const std::string& title);
    void SetGoodsData(const GameData::Goods* goods);

private:
    Child<Text> m_txTitle;
    Child<SceneObject> m_objEffectGroup;
    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Text> m_txName;
    Child<Text> m_txDesc;
    FIELDS_OF(CanvasPopup_CommonReward, PopupBase, m_txTitle, m_objEffectGroup, m_unitCommonReward, m_txName, m_txDesc)
};
