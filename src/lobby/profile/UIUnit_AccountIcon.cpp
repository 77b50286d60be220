#include "lobby/profile/UIUnit_AccountIcon.h"

#include "app/widgets/RemotePicture.h"
#include "core/ids/lobby.h"
#include "data/model/account/MyInfo.h"
#include "data/model/profile/AccountIconViewData.h"
#include "engine/ui/Image.h"

REGISTER(UIUnit_AccountIcon);

void UIUnit_AccountIcon::SetAccountIcon()
{
    const profileInfo& look = MyInfo::Instance()->GetAccountIconInfo();
    SetAccountIcon(look.iconIndex, look.iconFrameIndex);
}

void UIUnit_AccountIcon::SetAccountIcon(int32_t iconIndex, int32_t frameIndex)
{
    const AccountIconViewData icon(AccountIconType::Icon, iconIndex, 0);
    const AccountIconViewData frame(AccountIconType::Frame, frameIndex, 0);
    SetAccountIcon(&icon, &frame);
}

void UIUnit_AccountIcon::SetAccountIcon(const AccountIconViewData* icon, const AccountIconViewData* frame)
{
    if (icon && !icon->IsEmpty)
        SetIcon(icon->ThumbnailPath);
    if (frame && !frame->IsEmpty)
        SetFrame(frame->ThumbnailPath, frame->ThumbnailBgPath);
}

void UIUnit_AccountIcon::SetIcon(std::string_view path)
{
    RemotePicture(m_rawIcon, path);
}

void UIUnit_AccountIcon::SetFrame(std::string_view framePath, std::string_view backgroundPath)
{
    if (framePath.empty() || backgroundPath.empty()) {
        framePath = {};
        backgroundPath = {};
    }
    RemotePicture(m_rawFrame, framePath);
    RemotePicture(m_rawBg, backgroundPath);
    RemotePicture(m_rawMask, backgroundPath);
}
