#pragma once

namespace TAV::Vyr::Api::Protocol {
// The body of a request that has no parameters of its own.
struct BaseRequest {
    int32_t BattlePoint = 0;
    int32_t Dummy = 0;
    FIELDS(BaseRequest, (1, BattlePoint), (2, Dummy))
};
} // namespace TAV::Vyr::Api::Protocol
