#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/lobby.h"

#include <memory>
#include <string>
#include <vector>

struct PostRead;

namespace GameData {
class Goods;
}

// One post of the mailbox, with the texts that the screen shows.
class PostData {
public:
    using PostType = ids::PostData_PostType;
    using PostStatus = ids::PostData_PostStatus;
    using Clicked = Then<const PostData&>;

    // The expiry time of a post that stays for good. A server may also leave the time out.
    static constexpr int64_t Permanent = 2524575600000;

    explicit PostData(const PostRead& post);

    void SetStatus(PostStatus status) { m_status = status; }

    void SetClickPostCallback(Clicked receive, Clicked remove);

    // Tells whether the mailbox can hand out the reward. Controllers, fighters and mystery boxes it can't.
    bool IsValidate() const;

    bool IsExpirePost() const;

    // The server's number of the post.
    int64_t Index = 0;

    int64_t ExpireTime = 0; // server milliseconds
    std::string Name;
    std::string Description;

    // Null for a post without a reward.
    std::shared_ptr<GameData::Goods> Reward;

    PostStatus m_status = PostStatus::NONE;
    Clicked m_onClickRecv;
    Clicked m_onClickDelete;

private:
    void SetNameDescription(const PostRead& post);
};

using PostList = std::vector<std::shared_ptr<PostData>>;
