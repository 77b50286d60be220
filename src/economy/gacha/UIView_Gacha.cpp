#include "economy/gacha/UIView_Gacha.h"

#include "app/widgets/RemotePicture.h"
#include "core/ids/goods.h"
#include "data/model/shop/GachaData.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/shop/GachaNormalGoodsGroupTable.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/gacha/GachaPriceLabel.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "net/web/GameSession.h"

REGISTER(UIUnit_GachaTitle);
REGISTER(UIUnit_GachaNaviBar);
REGISTER(UIUnit_GachaPickUp);
REGISTER(UIView_Gacha, "V_Gacha_canvas");

void UIUnit_GachaTitle::SetData(std::string name, std::string description)
{
    m_txtName->text = std::move(name);
    m_txtDesc->text = std::move(description);
    SetActive(true);
}

void UIUnit_GachaPickUp::UpdateContent(int32_t goodsIndex)
{
    const GachaNormalGoodsGroupProto* goods = TableData::GachaNormalGoodsGroupTable::Find(goodsIndex);
    const ItemProto* item = goods ? TableData::ItemTable::Find(goods->contentsIndex) : nullptr;
    if (item)
        RemotePicture(m_rawCatridge, item->szThumbNailPath());
    else
        m_rawCatridge->object->SetActive(false);
}

void UIView_Gacha::Initialize()
{
    UIBase::Initialize();
    m_objBody->SetActive(false);
}

void UIView_Gacha::SetGachaNaviBar(int32_t count)
{
    Transform* markers = m_rootNavi->transform;
    while (std::ssize(markers->Children()) < count)
        Instantiate(m_unitNaviClone->object, markers)->SetActive(true);
    m_objPrevBtn->SetActive(count > 1);
    m_objNextBtn->SetActive(count > 1);
}

void UIView_Gacha::ActiveGachaNavi(int32_t index)
{
    int32_t page = 0;
    for (const Transform* child : m_rootNavi->transform->Children()) {
        if (UIUnit_GachaNaviBar* marker = child->object->Get<UIUnit_GachaNaviBar>())
            marker->IsOn(page == index);
        ++page;
    }
}

void UIView_Gacha::SetData(std::shared_ptr<GachaData> gacha)
{
    m_objBody->SetActive(true);
    m_gachaData = std::move(gacha);
    SetTitle();
    SetButton();
    SetGachaBg();
    SetGachaRateTip();
}

void UIView_Gacha::SetTitle()
{
    m_unitNormalTitle->SetActive(false);
    m_unitLineupTitle->SetActive(false);
    if (m_gachaData->Type() == GachaType::Normal)
        m_unitNormalTitle->SetData(m_gachaData->Name(), m_gachaData->Desc());
    else if (m_gachaData->Type() == GachaType::LineUp)
        m_unitLineupTitle->SetData(m_gachaData->Name(), m_gachaData->Desc());
}

void UIView_Gacha::SetButton()
{
    const GachaData& gacha = *m_gachaData;
    const auto labelOf = [&](int32_t slot) {
        return GachaPriceLabel{gacha.Category[slot], gacha.PriceIndex[slot], gacha.PriceValue[slot]};
    };
    labelOf(0).Show(*m_txtButtonName1, *m_unitCurrency1);

    const bool hasSecondPrice = gacha.PriceIndex[1] != 0;
    m_objGachaBtn2->SetActive(hasSecondPrice);
    if (hasSecondPrice)
        labelOf(1).Show(*m_txtButtonName2, *m_unitCurrency2);
}

void UIView_Gacha::SetGachaBg()
{
    if (m_gachaData->GachaBgPath().empty())
        m_rawGachaBg->object->SetActive(false);
    else
        RemotePicture(m_rawGachaBg, m_gachaData->GachaBgPath());
}

void UIView_Gacha::SetGachaRateTip()
{
    m_objGachaRateTip->SetActive(GameSession::JoinedCountryCodeIsTaiwan());
}

void UIView_Gacha::SetPickupList(std::vector<int32_t> goodsIndexes)
{
    const bool isEmpty = goodsIndexes.empty();
    const bool isNormal = m_gachaData && m_gachaData->Type() == GachaType::Normal;
    m_objPickUpList->SetActive(!(isNormal && isEmpty));
    m_objScorllEmpty->SetActive(isEmpty);
    m_scrollView->object->SetActive(!isEmpty);
    if (isEmpty)
        return;
    m_scrollView->SetContents<UIUnit_GachaPickUp>(std::move(goodsIndexes));
    m_scrollView->JumpTo(0);
}
