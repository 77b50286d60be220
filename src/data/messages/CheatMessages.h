#pragma once
// test/getCheat: the cheats of test builds. Only functions of PlayerCalls that nothing calls yet send these.
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// test/getCheat. The reply is an AccountProfileResponse.
struct TestGetCheatRequest : WEBAPI::WEBRequestBase {
    int32_t CheatType = 0;
    std::string IndexString;
    int32_t Value = 0, SubValue = 0, WasSubValue = 0, WasSubValue2 = 0, WasSubValue3 = 0, WasSubValue4 = 0;
    std::string ValueText1;
    int32_t Index = 0, Count = 0;
    FIELDS_OF(TestGetCheatRequest, WEBRequestBase, CheatType, IndexString, Value, SubValue, WasSubValue, WasSubValue2,
              WasSubValue3, WasSubValue4, ValueText1, Index, Count)
};
} // namespace TAV::Vyr::Api::Protocol

// Nothing uses these two yet.
struct ChetRequest : WEBAPI::WEBRequestBase {
    int32_t CheatType = 0;
    std::string IndexString;
    int32_t Value = 0, SubValue = 0, WasSubValue = 0, WasSubValue2 = 0;
    FIELDS_OF(ChetRequest, WEBRequestBase, CheatType, IndexString, Value, SubValue, WasSubValue, WasSubValue2)
};

struct CheatResponse : WEBAPI::WEBResponseBase {
    int32_t m_testInt = 0;
    std::string testString;
    int64_t testLong = 0;
    std::vector<int32_t> testInts;
    FIELDS_OF(CheatResponse, WEBResponseBase, m_testInt, testString, testLong, testInts)
};
