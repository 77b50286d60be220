#include "economy/controllers/WaitingPrice.h"

#include "core/math/Decimal.h"
#include "core/time/DateTimeExts.h"
#include "economy/controllers/Equipment.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/scene/SceneObject.h"

namespace {
// Writes a price anew whenever it has changed. The cover also follows the player's money.
class WaitingPriceRenewal : public Component {
public:
    void Start(const WaitingPrice& price, SceneObject* cover)
    {
        m_price = price;
        m_cover = cover;
        m_shownTimes.reset();
        OnFrame();
    }

    void OnFrame() override
    {
        const int64_t times = m_price.Times();
        if (std::exchange(m_shownTimes, times) != times)
            object->Get<UIUnit_Currency_canvas>()->SetAmount(
                QuilvexController::ZRTToString(core::Decimal(m_price.each) * times));
        if (m_cover)
            m_cover->SetActive(!Equipment::CanPay(m_price.currency, m_price.Amount()));
    }

private:
    WaitingPrice m_price;
    Ref<SceneObject> m_cover;
    std::optional<int64_t> m_shownTimes;
};
} // namespace

int64_t WaitingPrice::Times() const
{
    if (!end)
        return 1;
    return (std::max(DateTimeExts::GetRemainTime(*end), TimeSpan{}).TotalSeconds() + 59) / 60;
}

double WaitingPrice::Amount() const
{
    return static_cast<double>(core::Decimal(each) * Times());
}

void WaitingPrice::Show(UIUnit_Currency_canvas& unit, SceneObject* cover) const
{
    unit.SetIcon(currency);
    unit.object->GetOrAdd<WaitingPriceRenewal>()->Start(*this, cover);
}
