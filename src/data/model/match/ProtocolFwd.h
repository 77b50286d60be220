#pragma once

// The messages of the real-time protocol that the match models hold. To look into one, include one of the headers that
// are generated from schema/realtime/ in a source: they are too heavy for other headers.
namespace TAV::C2S::Protocol {
enum eTEAM_TYPE : int;
enum eTEAM_SLOT_TYPE : int;
class AccountProfile;
class ClientOption;
class MatchCharacterInfo;
class MatchJewelryData;
class MatchSkillChar;
class MatchSkillData;
class MatchTitleData;
class MatchUserInfo;
class Response_SA_Battle_End;
} // namespace TAV::C2S::Protocol

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}
