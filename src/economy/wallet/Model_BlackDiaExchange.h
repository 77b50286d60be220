#pragma once
#include "core/math/Decimal.h"
#include "core/time/DateTime.h"
#include "data/messages/MessageFwd.h"

struct BlackDiaExchangeInfoResponse;

// This week's terms of the exchange of FM for black dia, and what the player has chosen.
struct Model_BlackDiaExchange {
    // Rounds up to three decimals.
    static core::Decimal GetCeilingBlackDia(const core::Decimal& amount) { return amount.Ceiling(3); }

    // Takes the window from the configuration, until the server has named its own.
    void InitBlackDiaExchange();

    // The reply must have its storage record.
    void SetInfo(const BlackDiaExchangeInfoResponse& reply);

    // Takes the tradable amount that a refresh has brought, and starts the cool-down unless that came too early.
    void SetAbleFMCount(int32_t count);

    // Is false while the exchange is closed or settling.
    bool IsOpen() const;

    // When exchanging is next allowed.
    DateTime NextStart() const;

    // Limits the FM by the tradable amount, the daily limit and the balance.
    int32_t GetClampFMCount(int64_t count) const;

    void SetSelectFMCount(int64_t count);

    // Black dia for one FM.
    core::Decimal blackDiaRatio;

    // The FM that may be exchanged now, and when that amount may be refreshed.
    int32_t ableFMCount = 0;
    DateTime ableFMCoolTime;

    int32_t dailyFMCount = 0;
    int32_t dailyFMMaxCount = 0;

    // The exchange settles from `openTime`, and trades from `startTime` to `closeTime`.
    DateTime openTime;
    DateTime startTime;
    DateTime closeTime;
    DateTime nextOpenTime;

    int32_t selectFMCount = 0;
    core::Decimal selectBlackDiaCount;
};
