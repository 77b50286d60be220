#include "economy/gacha/UIPopup_GachaResult.h"

#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "app/widgets/RemotePicture.h"
#include "app/widgets/TweenReset.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/shop/GachaData.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/system/BgmTable.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/gacha/GachaPriceLabel.h"
#include "economy/gacha/UIPopup_GachaSummon.h"
#include "economy/inventory/ItemInventory.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <algorithm>

REGISTER(UIUnit_GachaReward);
REGISTER(UIPopup_GachaResult, "P_GachaResult_canvas");

void UIUnit_GachaReward::SetData(std::string_view iconPath, bool isNew)
{
    SetActive(true);
    RemotePicture(m_rawIcon, iconPath);
    for (SceneObject* mark : m_objNew)
        mark->SetActive(isNew);
}

void UIPopup_GachaResult::Open(std::shared_ptr<GachaData> gacha)
{
    UIManager::OpenUIAsync<UIPopup_GachaResult>(eUIType::P_GachaResult_canvas, [gacha](UIPopup_GachaResult* popup) {
        if (popup)
            popup->SetData(gacha);
    });
}

bool UIPopup_GachaResult::IsNew(std::span<const GameData::Goods> results, size_t place)
{
    const GameData::Goods& goods = results[place];
    if (std::ranges::count(results.first(place), goods.Index, &GameData::Goods::Index) > 0)
        return false;
    const FighterMasteryData* mastery = FighterMasteryManager::OwnMasteryOf(goods.CharacterIndex());
    if (!mastery || mastery->IsOpen)
        return false;
    const auto drawn = std::ranges::count(results, goods.Index, &GameData::Goods::Index);
    return drawn == MyInfo::ItemInventory()->GetItemCount(goods.Index);
}

void UIPopup_GachaResult::SetData(std::shared_ptr<GachaData> gacha)
{
    m_gachaData = std::move(gacha);
    const int32_t slot = m_gachaData->ButtonIndex;
    if (m_gachaData->IsItemSummon)
        SetGachaData(/*currencyCode=*/-1, /*price=*/0, m_gachaData->GetRewardList());
    else
        SetGachaData(m_gachaData->PriceIndex[slot], m_gachaData->PriceValue[slot], m_gachaData->GetRewardList());
}

void UIPopup_GachaResult::SetGachaData(int32_t currencyCode, int32_t price, std::span<const GameData::Goods> results)
{
    const float scale = results.size() == 1 ? 1.4f : 1.0f;
    m_rectRewardGroup->transform->SetLocalScale({scale, scale, scale});

    const bool hasPrice = currencyCode >= 1;
    SetActiveUseBtn(hasPrice);
    if (hasPrice) {
        const GachaPriceLabel label{static_cast<int32_t>(results.size()), currencyCode, price};
        label.Show(*m_txtButtonName, *m_unitCurrency);
    }

    for (size_t place = 0; place < m_unitReward.size(); ++place) {
        const ItemProto* item = place < results.size() ? TableData::ItemTable::Find(results[place].Index) : nullptr;
        if (item)
            m_unitReward[place]->SetData(item->szThumbNailPath(), IsNew(results, place));
        else
            m_unitReward[place]->SetActive(false);
    }
    m_twnReset->Reset();
    SoundManager::Instance()->PlaySound(StringDefine::GachaGetFighter);
}

void UIPopup_GachaResult::OnClickOk()
{
    if (m_gachaData)
        UIPopup_GachaSummon::Open(m_gachaData);
}

void UIPopup_GachaResult::OnClickClose()
{
    SoundManager::Instance()->PlayBGM(TableData::BgmTable::GetBGMFileName(BGMFileType::Lobby_Gacha));
    UIManager::Instance->ChangeUI();
}

bool UIPopup_GachaResult::EscapeEvent()
{
    OnClickClose();
    return true;
}
