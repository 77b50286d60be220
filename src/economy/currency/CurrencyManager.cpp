#include "economy/currency/CurrencyManager.h"

#include "core/ids/goods.h"
#include "core/text/StringDefine.h"
#include "core/time/DateTimeExts.h"
#include "data/model/goods/Goods.h"
#include "economy/fighters/FatigueUpdater.h"
#include "economy/wallet/QuilvexController.h"

DateTime CurrencyManager::APNextUpdateTime() const
{
    return DateTimeExts::ToDateTime(m_actionPoint.m_updateTime);
}

DateTime CurrencyManager::EnergyNextUpdateTime() const
{
    return DateTimeExts::ToDateTime(m_energy.m_updateTime);
}

core::Decimal CurrencyManager::OwnZRT() const
{
    return QuilvexController::ToDecimal(m_zrt.m_major, m_zrt.m_minor);
}

std::optional<int64_t> CurrencyManager::WholeBalance(CurrencyType type) const
{
    if (type == CurrencyType::FM)
        return FM;
    if (type == CurrencyType::RED_DIA)
        return RedDia;
    return std::nullopt;
}

std::optional<core::Decimal> CurrencyManager::DecimalBalance(CurrencyType type) const
{
    switch (type) {
    case CurrencyType::DIA: return AllDia;
    case CurrencyType::DIA_free: return FreeDia;
    case CurrencyType::DIA_notFree: return Dia;
    case CurrencyType::BLACK_DIA: return AllBlackDia;
    case CurrencyType::BLACK_DIA_free: return FreeBlackDia;
    case CurrencyType::BLACK_DIA_notFree: return BlackDia;
    default: return std::nullopt;
    }
}

float CurrencyManager::Get(CurrencyType type) const
{
    if (type == CurrencyType::DIA)
        return static_cast<float>(AllDia);
    if (type == CurrencyType::BLACK_DIA)
        return static_cast<float>(AllBlackDia);
    return static_cast<float>(WholeBalance(type).value_or(0));
}

std::string CurrencyManager::GetString(CurrencyType type) const
{
    if (const auto whole = WholeBalance(type))
        return StringDefine::LongToDispalyString(*whole);
    const auto amount = DecimalBalance(type);
    return amount ? QuilvexController::ZRTToString(*amount) : "";
}

std::string CurrencyManager::GetStringNoColor(CurrencyType type) const
{
    if (const auto whole = WholeBalance(type))
        return std::to_string(*whole);
    const auto amount = DecimalBalance(type);
    return amount ? QuilvexController::ZRTToStringNoColor(*amount) : "";
}

bool CurrencyManager::CheckNeedCurrency(CurrencyType type, double needed) const
{
    if (const auto whole = WholeBalance(type))
        return needed <= static_cast<double>(*whole);

    // Prices with a fraction are floats, and an exact balance of 0.1 would fall short of the float 0.1.
    return static_cast<float>(needed) <= Get(type);
}

std::optional<GameData::Goods> CurrencyManager::GetRewardFm() const
{
    if (FM <= m_prevFm)
        return std::nullopt;
    return GameData::Goods(GoodsType::Currency, static_cast<int32_t>(CurrencyType::FM), FM - m_prevFm);
}

void CurrencyManager::UpdateAccountMoney(const std::optional<api::AccountMoney>& money)
{
    if (!money)
        return;
    SetFM(money->fm, false);
    SetDia(money->dia, money->freeDia, money->allDia);
    SetBlackDia(money->blackDia, money->freeBlackDia, money->allBlackDia);
    SetRedDia(money->redDia);
    SetActionPoint(money->actionPoint, money->actionPointMax, money->actionPointUpdateTime);
    SetEnergy(money->energy, money->energyMax, money->energyUpdateTime);
    FatigueUpdater::UpdateAccountFatigue(money->fatigue, DateTimeExts::ToDateTime(money->fatigueUpdateTime));
}

void CurrencyManager::SetFM(int64_t value, bool savePrev)
{
    if (savePrev)
        m_prevFm = FM;
    FM = value;
    m_fmListener.Invoke(value);
}

void CurrencyManager::SetDia(core::Decimal paid, core::Decimal free, core::Decimal total)
{
    Dia = paid;
    FreeDia = free;
    AllDia = total;
    m_diaListener.Invoke(total);
}

void CurrencyManager::SetBlackDia(core::Decimal paid, core::Decimal free, core::Decimal total)
{
    BlackDia = paid;
    FreeBlackDia = free;
    AllBlackDia = total;
    m_blackDiaListener.Invoke(total);
}

void CurrencyManager::SetRedDia(int64_t value)
{
    RedDia = value;
    m_redDiaListener.Invoke(value);
}

void CurrencyManager::SetActionPoint(int32_t value, int32_t max, int64_t updateTime)
{
    m_actionPoint = {value, max, updateTime};
    m_apListener.Invoke(m_actionPoint);
}

void CurrencyManager::SetEnergy(int32_t value, int32_t max, int64_t updateTime)
{
    m_energy = {value, max, updateTime};
    m_energyListener.Invoke(m_energy);
}

void CurrencyManager::UpdateZRT(std::string major, std::string minor)
{
    m_zrt = {std::move(major), std::move(minor)};
    m_zrtListener.Invoke(m_zrt);
}
