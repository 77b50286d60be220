#include "lobby/post/UIView_PostBox.h"

#include "app/ui/UIManager.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

REGISTER(UIUnit_Post);
REGISTER(UIView_PostBox, "V_PostBox_canvas");

void UIUnit_Post::UpdateContent(const std::shared_ptr<PostData>& post)
{
    m_data = post;
    m_txtName->text = post->Name;
    m_txtBody->text = post->Description;
    m_txtRemainTime->text = RemainTimeText(post->ExpireTime);
    SetReward(post->Reward.get());
    SetStatus(post->m_status);
}

std::string UIUnit_Post::RemainTimeText(int64_t expireTime)
{
    if (expireTime == PostData::Permanent)
        return FormatTag("System.Corvane.Time.ReceivableMax");
    const TimeSpan left = DateTimeExts::GetRemainTime(DateTimeExts::ToDateTime(expireTime));
    if (left.Days() >= 1)
        return FormatTag("System.Corvane.Post.StoragePeriod01.Name", left.Days());
    if (left.Hours() >= 1)
        return FormatTag("System.Corvane.Post.StoragePeriod02.Name", left.Hours());
    if (left.Minutes() >= 1)
        return FormatTag("System.Corvane.Post.StoragePeriod03.Name", left.Minutes());
    return FormatTag("System.Corvane.Post.StoragePeriod04.Name");
}

void UIUnit_Post::SetReward(const GameData::Goods* reward)
{
    m_unitReward->SetActive(reward != nullptr);
    if (!reward)
        return;
    m_unitReward->SetData(reward);
    m_unitReward->DescribeOnClick();
    m_unitReward->SetActiveDetailButton(false);
}

void UIUnit_Post::SetStatus(PostData::PostStatus status)
{
    m_txtRemainTime->object->SetActive(status == PostData::PostStatus::NONE);
    m_objReceive->object->SetActive(status == PostData::PostStatus::NONE);
    m_objDelete->object->SetActive(status == PostData::PostStatus::READ);
}

// The callbacks may refill this cell, so both hold on to the post.
void UIUnit_Post::OnClickRecv()
{
    if (const std::shared_ptr<PostData> post = m_data)
        post->m_onClickRecv(*post);
}

void UIUnit_Post::OnClickDelete()
{
    if (const std::shared_ptr<PostData> post = m_data)
        post->m_onClickDelete(*post);
}

void UIView_PostBox::EnableEmpty(bool isEmpty)
{
    m_objEmpty->SetActive(isEmpty);
    m_objBottmInfo->SetActive(!isEmpty);
    m_postScrollView->object->SetActive(!isEmpty);
}

void UIView_PostBox::Clear()
{
    EnableEmpty(true);
    m_objEmpty->SetActive(false);
}

void UIView_PostBox::SetPage(std::string text)
{
    m_txtPage->text = std::move(text);
}

void UIView_PostBox::UpdateContents(PostList posts)
{
    const auto hasAny = [&](PostData::PostStatus status) {
        return std::ranges::any_of(posts, [&](const auto& post) { return post->m_status == status; });
    };
    m_objRecvAllCover->SetActive(!hasAny(PostData::PostStatus::NONE));
    m_objDeleteAllCover->SetActive(!hasAny(PostData::PostStatus::READ));
    m_postScrollView->SetContents<UIUnit_Post>(std::move(posts));
}

void UIView_PostBox::ResetScroll()
{
    m_postScrollView->JumpTo(0);
}

bool UIView_PostBox::EscapeEvent()
{
    UIManager::Instance->ChangeUI();
    return true;
}
