/*
 * Maps the reason for leaving a room to a text tag and returns the formatted text. Reasons without
 * a case of their own share the default notice, so the player gets a message for them too.
 */
#include "unused/net/TCPUser.h"

#include "core/text/StringFormatter.h"
#include "net/realtime/records.pb.h"

std::string TCPData::Utils::GetKickMessage(c2s::eLEAVE_ROOM_TYPE reason)
{
    switch (reason) {
    case c2s::KICK_ROOM_DESTROY_ROOMWAIT_TIME_OUT_5_MIN: return FormatTag("System.ModeCoop.Room.Explode.Name");
    case c2s::KICK_ROOM_DESTROY_TIME_OUT: return FormatTag("System.ModeCoop.Key.Timeover.Notice.Name");
    case c2s::KICK_ROOM_DESTROY_TIME_OUT_MASTER_LEAVE_ROOM: return FormatTag("System.ModeCoop.Key.Breakup.Notice.Name");
    case c2s::KICK_MASTER_DIVING: return FormatTag("System.ModeCoop.RoomLeader.Out.Name");
    default: return FormatTag("System.ModeCoop.Popup.beDeportedNotice.Text.Name");
    }
}
