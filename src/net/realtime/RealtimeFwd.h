#pragma once
#include "core/ids.h"
#include "core/ids/net.h"

// The names of the real-time protocol that headers need. The generated header is heavy, so only sources include it.
namespace TAV::C2S::Protocol {
class Request;
class Response;
class Character;
enum MessageType : int;
enum eLEAVE_ROOM_TYPE : int;
enum ePLAYER_WAIT_STATE : int;
enum eROUND_END_REASON : int;
} // namespace TAV::C2S::Protocol

namespace c2s = TAV::C2S::Protocol;

using SERVER_GROUP = ids::VoriRid_SERVER_GROUP;
using NETWORK_EVENT = ids::VoriRidEngine_NETWORK_EVENT;
