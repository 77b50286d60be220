#include "economy/gacha/Controller_Gacha.h"

#include "app/popups/Notice.h"
#include "core/ids/goods.h"
#include "data/messages/GachaMessages.h"
#include "data/model/shop/GachaData.h"
#include "economy/gacha/UIPopup_GachaLineUpSelect.h"
#include "economy/gacha/UIPopup_GachaRate.h"
#include "economy/gacha/UIPopup_GachaSummon.h"
#include "economy/gacha/UIView_Gacha.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ItemCalls.h"

void Controller_Gacha::OpenUI()
{
    m_viewGacha = OpenView<UIView_Gacha>();
    if (!m_viewGacha)
        return;
    m_viewGacha->SetCallback({.onGachaPlay = {this, [this](int32_t slot) { OnGachaPlay(slot); }},
                              .onGachaRate = {this, [this] { OnGachaRate(); }},
                              .onGachaNext = {this, [this] { OnGachaNext(); }},
                              .onGachaPrev = {this, [this] { OnGachaPrev(); }}});
    m_viewGacha->SetGachaNaviBar(m_model.GachaCount());
    SendGacha();
}

void Controller_Gacha::SendGacha()
{
    const auto received = [this](const GachaInfoResponse& reply) {
        m_model.SetDicCustom(ItemCalls::ParseGachaLineUps(reply));
        SetData();
    };

    // Closing the error's popup uncovers the view, which must not be blank or show the prices of an earlier visit.
    const auto refused = [this](int32_t) { SetData(); };
    NetworkManager::WEB<ItemCalls>()->SendGachaInfo({this, received}).OnRefused({this, refused});
}

void Controller_Gacha::SetData()
{
    const std::shared_ptr<GachaData> gacha = m_model.GetSelectGachaData();
    if (!gacha || !m_viewGacha)
        return;
    m_viewGacha->SetData(gacha);
    m_viewGacha->ActiveGachaNavi(m_model.GachaOrder());
    UpdatePickUpList();
}

void Controller_Gacha::UpdatePickUpList()
{
    if (m_viewGacha)
        m_viewGacha->SetPickupList(m_model.GetGachaPickUpList());
}

void Controller_Gacha::OnGachaPlay(int32_t slot)
{
    const std::shared_ptr<GachaData> gacha = m_model.GetSelectGachaData();
    if (!gacha)
        return;
    gacha->ButtonIndex = slot;
    if (gacha->Type() == GachaType::Normal) {
        UIPopup_GachaSummon::Open(gacha);
    } else if (gacha->Type() == GachaType::LineUp) {
        UIPopup_GachaLineUpSelect::Open({.gacha = gacha,
                                         .choice = m_model.GetGachaSelectIndexes(gacha->Index()),
                                         .onChangeLineUp = {this, [this] { UpdatePickUpList(); }}});
    }
}

void Controller_Gacha::OnGachaRate()
{
    std::vector<GachaRateData> rates = m_model.GetGachaRateList();
    if (rates.empty())
        return Notice("System.AccountJewel_ErrorNotice_SetlineUp.Name");
    UIPopup_GachaRate::Open(std::move(rates));
}

void Controller_Gacha::OnGachaNext()
{
    m_model.UpdateGachaNext();
    SetData();
}

void Controller_Gacha::OnGachaPrev()
{
    m_model.UpdateGachaPrev();
    SetData();
}
