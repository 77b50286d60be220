#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The text of a kind of mail. Nothing reads these rows yet.
struct PostTypeProto {
    int32_t postTypeCode = 0;
    std::string postTypeMsgStringTag;
    int32_t replaceArrayLength = 0;

    int32_t index() const { return postTypeCode; }

    // Nothing calls these yet.

    const std::string& MsgTag() const { return postTypeMsgStringTag; }

    // Whether this is a notice that an operator wrote.
    bool IsGmNoti() const { return postTypeCode == 999999; }

    FIELDS(PostTypeProto, (2, postTypeCode), (3, postTypeMsgStringTag), (4, replaceArrayLength))
};
} // namespace TAV::Table::Protocol
