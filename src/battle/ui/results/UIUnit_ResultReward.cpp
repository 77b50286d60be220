#include "battle/ui/results/UIUnit_ResultReward.h"

#include "app/widgets/UITextureLoader.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "data/model/goods/Goods.h"
#include "data/model/rewards/RewardData.h"

REGISTER(UIUnit_ResultReward);

void UIUnit_ResultReward::UpdateContent(const GameData::RewardData& reward)
{
    m_txtName->text = reward.Name;
    SetCount(reward.Count);
    SetIcon(reward.Thumbnail);
}

void UIUnit_ResultReward::UpdateContent(const GameData::Goods& goods)
{
    m_txtName->text = goods.Name;
    SetCount(goods.Count);
    SetIcon(goods.UseSprite() ? "" : goods.TextureName);
    if (goods.UseSprite())
        CanvasExts::SafeSetSprite(m_imgIcon, goods.AtlasName, goods.SpriteName);
}

void UIUnit_ResultReward::SetIcon(std::string_view path)
{
    m_imgIcon->object->SetActive(false);
    m_rawIcon->object->SetActive(false);
    if (!path.empty())
        UITextureLoader::StartLoad(m_rawIcon, path,
                                   [](RawImage* icon, bool isLoaded) { EngineExts::SafeSetActive(icon, isLoaded); });
}
