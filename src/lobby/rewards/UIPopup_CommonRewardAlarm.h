#pragma once
#include "app/ui/PopupBase.h"
#include "app/widgets/SpineManager.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

// Announces one notable reward.
class UIPopup_CommonRewardAlarm : public PopupBase {
public:
    // An empty title stands for the default one, and an empty description for that of the goods.
    static void Open(const GameData::Goods& goods, std::string title = {}, std::string description = {});

    void SetData(GameData::Goods goods, std::string title, std::string description);

private:
    void SetText(const GameData::Goods& goods, const std::string& title, const std::string& description);
    void SetGoodsData(const GameData::Goods& goods);

    Child<Text> m_txtTitle;
    Child<SceneObject> m_objEffectGroup;
    Child<SceneObject> m_objCommonRewardGroup;
    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<SceneObject> m_objSkeletonGroup;
    Child<SpineManager> m_skeleton;
    std::vector<Child<Text>> m_txNames = Parts<Text>(1);
    std::vector<Child<Text>> m_txDescs = Parts<Text>(1);
    FIELDS_OF(UIPopup_CommonRewardAlarm, PopupBase, m_txtTitle, m_objEffectGroup, m_objCommonRewardGroup,
              m_unitCommonReward, m_objSkeletonGroup, m_skeleton, m_txNames, m_txDescs)
};
