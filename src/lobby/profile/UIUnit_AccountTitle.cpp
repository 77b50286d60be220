#include "lobby/profile/UIUnit_AccountTitle.h"

#include "app/widgets/RemotePicture.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "data/model/account/AccountTitleData.h"
#include "data/tables/account/AccountTitleBGTable.h"
#include "data/tables/account/AccountTitleTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/profile/AccountTitleManager.h"

REGISTER(UIUnit_AccountTitle);

void UIUnit_AccountTitle::SetData(const AccountTitleData* title, const AccountTitleFrameData* frame)
{
    SetEmpty(!title && !frame);
    SetText(title ? title->Title() : "");
    SetFrame(frame ? frame->Frame() : "");
}

void UIUnit_AccountTitle::SetData(int32_t titleIndex, int32_t frameIndex, int32_t colorIndex)
{
    const AccountTitleData title{TableData::AccountTitleTable::Find(titleIndex)};
    const AccountTitleFrameData frame{TableData::AccountTitleBGTable::Find(frameIndex)};
    SetData(title.IsEmpty() ? nullptr : &title, frame.IsEmpty() ? nullptr : &frame);
    SetColor(AccountTitleManager::Instance()->GetColor(colorIndex));
}

void UIUnit_AccountTitle::SetColor(Color color)
{
    CanvasExts::SafeSetTextColor(m_txtTitle, color);
}

void UIUnit_AccountTitle::SetText(std::string text)
{
    CanvasExts::SafeSetText(m_txtTitle, text);
}

void UIUnit_AccountTitle::SetFrame(std::string_view path)
{
    RemotePicture(m_rawFrame, path);
}

void UIUnit_AccountTitle::SetEmpty(bool isEmpty)
{
    EngineExts::SafeSetActive(m_objMain, !isEmpty);
    EngineExts::SafeSetActive(m_objEmpty, isEmpty);
}
