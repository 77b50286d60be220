#include "net/web/calls/PostCalls.h"

#include "app/scenes/SceneManager.h"
#include "data/messages/PostMessages.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "net/web/Post.h"

#include <fmt/ranges.h>

namespace {
PostReceiveRequest RequestForPosts(std::span<const int64_t> postNos)
{
    return {.postNoInfo = fmt::format("{}", fmt::join(postNos, ","))};
}

void ParsePostReceive(const PostReceiveResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
    ReplyAppliers::TakeGrantedGoods(reply);
    ControllerBoxManager::Instance()->AddControllerBoxDatas(
        ReplyAppliers::TakeControllerBoxDatas(reply.controllerBoxList));
}

void ParsePostDelete(const PostReceiveResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
}
} // namespace

WebCall PostCalls::SendPostRead(int32_t pageNo, Then<const PostReadResponse&> then)
{
    return Post("post/postRead", PostReadRequest{.pageNo = pageNo}, HandOver(std::move(then)));
}

WebCall PostCalls::SendPostReceive(int64_t postNo, Then<const PostReceiveResponse&> then)
{
    return SendPostReceive(std::span(&postNo, 1), std::move(then));
}

WebCall PostCalls::SendPostReceive(std::span<const int64_t> postNos, Then<const PostReceiveResponse&> then)
{
    if (postNos.empty())
        return {};
    return Post("post/postReceive", RequestForPosts(postNos), Apply(ParsePostReceive, std::move(then)));
}

WebCall PostCalls::SendPostDelete(int64_t postNo, Then<const PostReceiveResponse&> then)
{
    return SendPostDelete(std::span(&postNo, 1), std::move(then));
}

WebCall PostCalls::SendPostDelete(std::span<const int64_t> postNos, Then<const PostReceiveResponse&> then)
{
    if (postNos.empty())
        return {};
    return Post("post/postDelete", RequestForPosts(postNos), Apply(ParsePostDelete, std::move(then)),
                {.errorCallback = [] { SceneManager::GotoLobby(); }});
}
