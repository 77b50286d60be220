#pragma once
#include "app/ui/Then.h"
#include "core/ids/purchase.h"
#include "economy/purchase/IVyrIAPManager.h"
#include "engine/scene/Routine.h"

namespace VYRIAP {
// One purchase for real money. It begins with the tap and ends when the manager drops it, whatever the reason. While
// the store works, the screen of the tap is covered.
class PurchaseAttempt {
public:
    // Who has to act before the attempt can go on.
    enum class Awaits {
        // The store, without the player. It has 30 seconds.
        Store,

        // The player pays in the store's own window, and may take any time.
        Payment,

        // The web request covers the screen itself, and offers a retry when it fails.
        Server,

        // A popup asks the player. It can vanish without an answer, so the next tap on a price ends this attempt.
        Player,
    };

    // The store is asked for open purchases first. `givenUp` runs when its time is over, or when the player has left
    // the screen before there was an order, and has to end the attempt.
    PurchaseAttempt(IVyrIAPManager& store, std::function<void()> completed, std::function<void()> givenUp);
    ~PurchaseAttempt();

    PurchaseAttempt(const PurchaseAttempt&) = delete;
    PurchaseAttempt& operator=(const PurchaseAttempt&) = delete;

    void Await(Awaits next);

    bool IsAwaiting(Awaits who) const { return m_awaits == who; }

    // Is false once a match that was found meanwhile, for example, has taken the player elsewhere, and stays so when he
    // comes back.
    bool IsPlayerStillThere() const;

    // Older purchases are settled first (RemainTransantion), then comes this one (Purchase).
    VerifyType step = VerifyType::RemainTransantion;

    // Runs when the goods have come and the receipt is consumed.
    std::function<void()> m_onInAppPurchaseComplete;

private:
    void Watch();

    IVyrIAPManager& m_store;
    const std::function<void()> m_givenUp;
    const Visit m_visit;
    Awaits m_awaits = Awaits::Store;
    double m_secondsAwaited = 0;
    bool m_hasPlayerLeft = false;
    RoutineHandle m_watch;
};
} // namespace VYRIAP
