#include "lobby/rewards/CanvasUnit_CommonReward.h"

#include "app/sound/SoundManager.h"
#include "app/widgets/RemotePicture.h"
#include "core/ids/goods.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/text/Format.h"
#include "data/model/account/AccountTitleData.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/audio/Audio.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/rewards/CanvasPopup_CommonReward.h"

REGISTER(CanvasUnit_CommonReward);

void CanvasUnit_CommonReward::SetData(const GameData::Goods* goods, GoodsClicked clicked)
{
    // The argument may be the cell's own copy, which Reset drops.
    auto shown = goods ? std::optional(*goods) : std::nullopt;
    Reset();
    m_goodsData = std::move(shown);
    SetClickCallback(std::move(clicked));
    Refresh();
}

void CanvasUnit_CommonReward::SetData(const GameData::Item* item, ItemClicked clicked)
{
    const auto shown = item ? std::optional(*item) : std::nullopt;
    Reset();
    m_itemData = shown;
    SetClickCallback(std::move(clicked));
    Refresh();
}

void CanvasUnit_CommonReward::SetEmpty()
{
    EngineExts::SafeSetActive(m_objInfoGroup, false);
    EngineExts::SafeSetActive(m_objEmpty, true);
}

void CanvasUnit_CommonReward::SetClickCallback(GoodsClicked clicked)
{
    m_onClickGoods = std::move(clicked);
    m_onClickItem = {};
}

void CanvasUnit_CommonReward::SetClickCallback(ItemClicked clicked)
{
    m_onClickItem = std::move(clicked);
    m_onClickGoods = {};
}

void CanvasUnit_CommonReward::DescribeOnClick()
{
    SetClickCallback(GoodsClicked{this, [](const GameData::Goods& goods) { CanvasPopup_CommonReward::Open(goods); }});
}

void CanvasUnit_CommonReward::ShowCount(bool show)
{
    EngineExts::SafeSetActive(m_txCount, show);
}

void CanvasUnit_CommonReward::ShowBG(bool show)
{
    EngineExts::SafeSetActive(m_objBG, show);
    EngineExts::SafeSetActive(m_objFrame, show);
}

void CanvasUnit_CommonReward::EnableButton(bool enable)
{
    EngineExts::SafeSetActive(m_objButton, enable);
}

void CanvasUnit_CommonReward::SetActiveDetailButton(bool active)
{
    EngineExts::SafeSetActive(m_objDetailBtn, active);
}

void CanvasUnit_CommonReward::ShowSoundButtons(bool show)
{
    EngineExts::SafeSetActive(m_objSoundButtonGroup, show);
    EngineExts::SafeSetActive(m_objPlayButton, show);
    EngineExts::SafeSetActive(m_objStopButton, false);
}

std::string CanvasUnit_CommonReward::GetCountString() const
{
    const int64_t count = m_goodsData ? m_goodsData->Count : m_itemData ? m_itemData->ItemCount() : 0;
    return count > m_hideCountValue ? core::FormatForPlayer(m_countFormat, count) : "";
}

void CanvasUnit_CommonReward::Reset()
{
    StopMusicPreview();
    m_goodsData.reset();
    m_itemData.reset();

    // An empty name also cancels a load that is under way.
    RemotePicture(m_rawThumbnail, "");
    RemotePicture(m_rawFighterThumbnail, "");
    EngineExts::SafeSetActive(m_imgThumbnail, false);
    EngineExts::SafeSetActive(m_unitMasteryPoint, false);
    EngineExts::SafeSetActive(m_unitMasteryPointMicro, false);
    EngineExts::SafeSetActive(m_unitAccountIcon, false);
    EngineExts::SafeSetActive(m_unitAccountTitle, false);
    EngineExts::SafeSetActive(m_objFighterFrame, false);
    ShowCount(false);
    SetActiveDetailButton(false);
    ShowSoundButtons(false);
}

void CanvasUnit_CommonReward::Refresh()
{
    if (!m_goodsData && !m_itemData)
        return SetEmpty();
    EngineExts::SafeSetActive(m_objInfoGroup, true);
    EngineExts::SafeSetActive(m_objEmpty, false);
    if (m_goodsData)
        SetThumbnail(*m_goodsData);
    else
        SetThumbnail(*m_itemData);
    SetCount();
    EnableButton(true);
}

void CanvasUnit_CommonReward::SetThumbnail(const GameData::Goods& goods)
{
    ShowBG(!goods.HideBG);
    switch (goods.GoodsType()) {
    case GoodsType::Currency: SetSprite(goods, m_UseCurrencyBigIcon ? goods.SpriteName01 : goods.SpriteName); break;
    case GoodsType::ProfileIcon:
    case GoodsType::LobbyFighter:
    case GoodsType::LobbyFighterBG:
        EngineExts::SafeSetActive(m_objFighterFrame, true);
        RemotePicture(m_rawFighterThumbnail, goods.TextureName);
        break;
    case GoodsType::ProfileIconFrame:
        m_unitAccountIcon->SetActive(true);
        m_unitAccountIcon->SetIcon("");
        m_unitAccountIcon->SetFrame(goods.TextureName, goods.TextureName01);
        break;
    case GoodsType::AccountTitle:
        if (m_UseAccountTitleScale)
            SetAccountTitle(goods.Name, goods.TextureName);
        else
            SetSprite(goods, goods.SpriteName);
        break;
    case GoodsType::AccountTitleBG: SetAccountTitle("", goods.TextureName); break;
    default:
        if (goods.IsFighterMasteryPoint())
            SetMasteryPoint(goods.TextureName);
        else if (goods.UseSprite())
            SetSprite(goods, goods.SpriteName);
        else
            RemotePicture(m_rawThumbnail, goods.TextureName);
    }
    m_rawThumbnail->object->Get<RectTransform>()->size = goods.ImageSize;
}

void CanvasUnit_CommonReward::SetThumbnail(const GameData::Item& item)
{
    if (item.ItemType() != ItemType::FighterMasteryPoint)
        return RemotePicture(m_rawThumbnail, item.ThumbnailPath());
    const auto* fighter = TableData::CharacterTable::Find(item.CharacterIndex());
    SetMasteryPoint(fighter ? fighter->ThumbnailSmall() : "");
}

void CanvasUnit_CommonReward::SetSprite(const GameData::Goods& goods, const std::string& sprite)
{
    if (sprite.empty())
        return;
    const auto fit = [cell = Ref(this), size = goods.ImageSize] {
        if (!cell)
            return;

        // The cell may have been given other goods while the atlas was loading.
        if (!cell->m_goodsData || !cell->m_goodsData->UseSprite())
            return EngineExts::SafeSetActive(cell->m_imgThumbnail, false);
        cell->m_imgThumbnail->SetNativeSize();
        Vec2& shown = cell->m_imgThumbnail->object->Get<RectTransform>()->size;
        shown = {size.x, shown.x > 0 ? shown.y / shown.x * size.y : size.y};
    };
    CanvasExts::SafeSetSprite(m_imgThumbnail, goods.AtlasName, sprite, false, fit);
}

void CanvasUnit_CommonReward::SetAccountTitle(const std::string& text, std::string framePath)
{
    const auto& applied = AccountTitleManager::Instance()->ApplyFrameData;
    if (framePath.empty() && applied)
        framePath = applied->Frame();
    if (framePath.empty())
        framePath = TableData::ConfigTable::GetValue(TableData::ConfigType::AccountTitleFrameDefaultTexturePath);

    const float scale = m_UseAccountTitleScale ? 1.2f : 0.3f;
    m_unitAccountTitle->SetActive(true);
    m_unitAccountTitle->SetText(text);
    m_unitAccountTitle->SetFrame(framePath);
    m_unitAccountTitle->transform->SetLocalScale({scale, scale, scale});
    ShowBG(!m_UseAccountTitleScale);
}

void CanvasUnit_CommonReward::SetMasteryPoint(const std::string& picture)
{
    UIUnit_FighterMasteryPoint* unit = m_UseFighterMasterMicro ? m_unitMasteryPointMicro : m_unitMasteryPoint;
    unit->SetActive(true);
    unit->SetData(picture);
}

void CanvasUnit_CommonReward::SetCount()
{
    m_txCount->text = GetCountString();
    ShowCount(!m_txCount->text.empty());
}

void CanvasUnit_CommonReward::Play(bool play)
{
    if (!m_goodsData)
        return;
    if (m_goodsData->GoodsType() == GoodsType::LobbyFighterVoice) {
        if (play && m_audioSource && !m_audioSource->IsPlaying())
            SoundManager::Instance()->PlaySound(m_goodsData->TextureName01, 1, 0, m_audioSource);
        return;
    }
    if (m_goodsData->GoodsType() != GoodsType::LobbyBGM)
        return;
    EngineExts::SafeSetActive(m_objPlayButton, !play);
    EngineExts::SafeSetActive(m_objStopButton, play);
    if (!play)
        return StopMusicPreview();
    m_isPlayingSound = true;
    SoundManager::Instance()->PlayBGM(m_goodsData->TextureName01, true, true);
}

void CanvasUnit_CommonReward::StopMusicPreview()
{
    if (std::exchange(m_isPlayingSound, false) && SoundManager::IsInstantiated())
        SoundManager::Instance()->PrevBGMPlay(true);
}

void CanvasUnit_CommonReward::OnClickSlot()
{
    // The callbacks get copies, because they may refill this cell.
    if (m_goodsData)
        m_onClickGoods(GameData::Goods(*m_goodsData));
    else if (m_itemData)
        m_onClickItem(GameData::Item(*m_itemData));
}

void CanvasUnit_CommonReward::OnClickDetail()
{
    if (m_itemData)
        m_itemData->ShowDetailView();
    else if (m_goodsData)
        m_goodsData->ShowDetailView();
}
