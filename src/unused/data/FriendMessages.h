#pragma once
// Friends and the messages between players.
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// A message of the system.
struct SystemMessage {
    int64_t MessageSeq = 0;
    std::string SenderName;
    int64_t RegDate = 0;
    int32_t Lock = 0, MessageType = 0;
    std::string Detail;
    FIELDS(SystemMessage, (1, MessageSeq), (2, SenderName), (3, RegDate), (4, Lock), (5, MessageType), (6, Detail))
};

// How many messages there are.
struct MessageCount {
    int32_t MessageCount_ = 0, LockCount = 0;
    int64_t LastMessageSeq = 0, LastReadMessageSeq = 0;
    FIELDS(MessageCount, (1, MessageCount_), (2, LockCount), (3, LastMessageSeq), (4, LastReadMessageSeq))
};

struct SystemMessageListRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    FIELDS_OF(SystemMessageListRequest, WEBRequestBase, BattlePoint)
};

struct SystemMessageListResponse : WEBAPI::WEBResponseBase {
    std::vector<SystemMessage> MessageList;
    std::optional<MessageCount> FriendMessageCount;
    std::optional<MessageCount> GuildMessageCount;
    std::optional<MessageCount> SystemMessageCount;
    FIELDS_OF(SystemMessageListResponse, WEBResponseBase, MessageList, FriendMessageCount, GuildMessageCount,
              SystemMessageCount)
};

struct SystemMessageDeleteRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<int64_t> MessageSeqList;
    FIELDS_OF(SystemMessageDeleteRequest, WEBRequestBase, BattlePoint, MessageSeqList)
};

struct SystemMessageLockRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    int64_t MessageSeq = 0;
    int32_t LockType = 0;
    FIELDS_OF(SystemMessageLockRequest, WEBRequestBase, BattlePoint, MessageSeq, LockType)
};

// The guild that sent a message.
struct MessageSenderGuildInfo {
    int32_t GuildNo = 0;
    std::string GuildName;
    int32_t GuildExp = 0;
    int64_t MasterUsn = 0;
    std::string MasterNickName;
    int32_t JoinType = 0, JoinLevelLimit = 0, MemberCount = 0, MaxMemberCount = 0;
    std::string NoticeMessage;
    FIELDS(MessageSenderGuildInfo, (1, GuildNo), (2, GuildName), (3, GuildExp), (4, MasterUsn), (5, MasterNickName),
           (6, JoinType), (7, JoinLevelLimit), (8, MemberCount), (9, MaxMemberCount), (10, NoticeMessage))
};

// The player who sent a message.
struct MessageSenderUserInfo {
    int64_t Usn = 0;
    std::string NickName;
    int32_t CharacterIndex = 0, Grade = 0, awaken = 0, awakenExp = 0;
    FIELDS(MessageSenderUserInfo, (1, Usn), (2, NickName), (3, CharacterIndex), (4, Grade), awaken, awakenExp)
};

// A friend.
struct Friend {
    int64_t Usn = 0;
    int32_t GameDb = 0, Status = 0;
    FIELDS(Friend, (1, Usn), (2, GameDb), (3, Status))
};

// The fighter that a friend shows.
struct FriendCharacter {
    int64_t Usn = 0;
    int32_t CharacterIndex = 0, Grade = 0, Exp = 0;
    int64_t LastLoginTime = 0;
    int32_t LeaderPower = 0, LimitBreakGrade = 0, LimitBreakProgressCount = 0, Awaken = 0, AwakenExp = 0;
    FIELDS(FriendCharacter, (1, Usn), (2, CharacterIndex), (3, Grade), (4, Exp), (5, LastLoginTime), (6, LeaderPower),
           (7, LimitBreakGrade), (8, LimitBreakProgressCount), Awaken, AwakenExp)
};

// How many friends there are and may be.
struct FriendCount {
    int32_t FriendCount_ = 0, FriendMaxCount = 0, SendCount = 0, ReceiveCount = 0;
    FIELDS(FriendCount, (1, FriendCount_), (2, FriendMaxCount), (3, SendCount), (4, ReceiveCount))
};

// How many friends there are and may be.
struct FriendCount2 {
    int32_t FriendCount = 0, FriendMaxCount = 0;
    FIELDS(FriendCount2, (1, FriendCount), (2, FriendMaxCount))
};

// A message of a friend.
struct FriendMessage {
    int64_t MessageSeq = 0, SenderUsn = 0;
    int32_t SenderGameDb = 0, MessageType = 0, GuildNo = 0;
    int64_t RegDate = 0;
    int32_t Lock = 0;
    std::string Detail;
    int32_t SenderGuildNo = 0;
    std::string SenderGuildName;
    int32_t SenderTier = 0;
    FIELDS(FriendMessage, (1, MessageSeq), (2, SenderUsn), (3, SenderGameDb), (4, MessageType), (5, GuildNo),
           (6, RegDate), (7, Lock), (8, Detail), SenderGuildNo, SenderGuildName, SenderTier)
};

// What a friend tells.
struct FriendProfile {
    int64_t Usn = 0;
    std::string NickName, Message;
    FIELDS(FriendProfile, (1, Usn), (2, NickName), (3, Message))
};

// What a friend tells, and the guild.
struct FriendProfile2 {
    std::string NickName, Message;
    int32_t AccumulateLogin = 0, GuildNo = 0;
    std::string GuildName;
    FIELDS(FriendProfile2, (1, NickName), (2, Message), (3, AccumulateLogin), (4, GuildNo), (5, GuildName))
};

// What is new about a friend.
struct FriendRenew {
    int64_t LastLoginTime = 0;
    int32_t TeamPower = 0, CharacterIndex = 0;
    FIELDS(FriendRenew, (1, LastLoginTime), (2, TeamPower), CharacterIndex)
};

// A line of a guild's history.
struct History {
    int32_t HistoryNo = 0;
    std::string NickName;
    int32_t MessageType = 0;
    int64_t RegTime = 0;
    std::string Message;
    int32_t ChangeValue = 0;
    std::string ChangeValue2;
    FIELDS(History, (1, HistoryNo), (2, NickName), (3, MessageType), (4, RegTime), (5, Message), (6, ChangeValue),
           (7, ChangeValue2))
};
} // namespace TAV::Vyr::Api::Protocol
