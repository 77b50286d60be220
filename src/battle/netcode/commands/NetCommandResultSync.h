#pragma once

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}

namespace TAV::C2S::Protocol {
class User_Check_Data;
}

// Applies the state in which the referee saw the fighters at the end of a round.
struct NetCommandResultSync {
    // A fighter whose owner has no entry stays as it is. The letter case of account ids doesn't matter.
    static void SyncRoundEndResult(
        const google::protobuf::RepeatedPtrField<TAV::C2S::Protocol::User_Check_Data>& entries);
};
