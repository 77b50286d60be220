#include "economy/purchase/PurchaseAttempt.h"

#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"

namespace VYRIAP {
static constexpr double StoreAnswerSeconds = 30;
static constexpr double WatchSeconds = 0.1;

PurchaseAttempt::PurchaseAttempt(IVyrIAPManager& store, std::function<void()> completed, std::function<void()> givenUp)
    : m_onInAppPurchaseComplete(std::move(completed)), m_store(store), m_givenUp(std::move(givenUp)),
      m_watch(UIManager::Instance->After(WatchSeconds, [this] { Watch(); }, WatchSeconds))
{
    Await(Awaits::Store);
}

PurchaseAttempt::~PurchaseAttempt()
{
    m_watch.Stop();
    m_store.Finished();
}

void PurchaseAttempt::Await(Awaits next)
{
    m_awaits = next;
    m_secondsAwaited = 0;
    if (next != Awaits::Server)
        UIManager::Instance->ShowIndicator(next != Awaits::Player && IsPlayerStillThere(), IndicatorCall::Inapp);
}

bool PurchaseAttempt::IsPlayerStillThere() const
{
    return !m_visit.IsOver();
}

void PurchaseAttempt::Watch()
{
    // A fight must not be covered.
    if (!IsPlayerStillThere() && !std::exchange(m_hasPlayerLeft, true))
        m_store.Finished();

    m_secondsAwaited += WatchSeconds;
    const bool isOrdered = step == VerifyType::Purchase;
    if (m_awaits != Awaits::Store || (m_secondsAwaited < StoreAnswerSeconds && (!m_hasPlayerLeft || isOrdered)))
        return;

    // The callback runs from a copy, because it destroys this attempt.
    const std::function<void()> giveUp = m_givenUp;
    giveUp();
}
} // namespace VYRIAP
