#pragma once
// post/...: the mailbox. Sent by PostCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/ControllerRecords.h"
#include "data/messages/MessageBase.h"

namespace GameData {
class Goods;
}

// A mail.
struct PostRead {
    int32_t postType = 0, contentsType = 0, contentsIndex = 0, contentsCount = 0, postStatusType = 0;
    int64_t postNo = 0, createTime = 0;
    int64_t expireTime = 0; // ms since 1970
    int64_t getPostTime = 0;
    int32_t postStringIndex1 = 0, postStringIndex2 = 0, postStringIndex3 = 0, postStringIndex4 = 0,
            postStringIndex5 = 0;
    std::string adminMsg;

    // Returns the goods that the mail holds, or null when their type is unknown.
    std::shared_ptr<GameData::Goods> Reward() const;

    FIELDS(PostRead, postType, contentsType, contentsIndex, contentsCount, postStatusType, postNo, createTime,
           expireTime, getPostTime, postStringIndex1, postStringIndex2, postStringIndex3, postStringIndex4,
           postStringIndex5, adminMsg)
};

// How many mails there are.
struct PostCount : WEBAPI::WEBResponseBase {
    int32_t unreadCount = 0, totalCount = 0;
    bool existsNew = false;
    FIELDS_OF(PostCount, WEBResponseBase, unreadCount, totalCount, existsNew)
};

// post/postRead
struct PostReadRequest : WEBAPI::WEBRequestBase {
    int32_t pageNo = 0;
    FIELDS_OF(PostReadRequest, WEBRequestBase, pageNo)
};

struct PostReadResponse : WEBAPI::WEBResponseBase {
    int64_t serverTime = 0; // ms since 1970
    std::vector<PostRead> postList;
    PostCount postCount;
    FIELDS_OF(PostReadResponse, WEBResponseBase, serverTime, postList, postCount)
};

// post/postReceive and post/postDelete
struct PostReceiveRequest : WEBAPI::WEBRequestBase {
    std::string postNoInfo;
    FIELDS_OF(PostReceiveRequest, WEBRequestBase, postNoInfo)
};

struct PostReceiveResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> accountMoney;
    std::optional<PostCount> postCount;
    std::vector<api::Item> itemList;
    std::vector<LobbyFighterInfo> lobbyFighterInfoList;
    std::vector<profileIcon> profileIconList;
    std::vector<profileIconFrame> profileIconFrameList;
    std::vector<AccountTitleIndexInfo> accountTitleList;
    std::vector<AccountTitleBGIndexInfo> accountTitleBGList;
    std::vector<usedEmoticon> emoticonList;
    std::vector<ControllerBox> controllerBoxList;
    std::vector<api::RewardContents> rewardContentsList;
    FIELDS_OF(PostReceiveResponse, WEBResponseBase, accountMoney, postCount, itemList, lobbyFighterInfoList,
              profileIconList, profileIconFrameList, accountTitleList, accountTitleBGList, emoticonList,
              controllerBoxList, rewardContentsList)
};
