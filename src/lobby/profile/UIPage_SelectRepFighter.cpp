#include "lobby/profile/UIPage_SelectRepFighter.h"

#include "app/sound/SoundManager.h"
#include "app/widgets/RemotePicture.h"
#include "app/widgets/UIHoldButton.h"
#include "data/model/goods/Goods.h"
#include "engine/audio/Audio.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "lobby/rewards/CanvasPopup_CommonReward.h"

REGISTER(UIUnit_RepFighter);
REGISTER(UIPage_SelectRepFighter);

void UIUnit_RepFighter::OnCreated()
{
    if (const Ref<UIHoldButton> hold = object->Get<UIHoldButton>())
        hold->m_onLongPress.Add(this, [this] { OnHoldSlot(); });
}

void UIUnit_RepFighter::UpdateContent(const LobbyCosmeticEntry& entry)
{
    m_itemData = entry;
    RemotePicture(m_rawThumbnail, entry.thumbnail);
    m_txtName->text = entry.name;
    m_objSelect->SetActive(entry.isSelect);
    m_objReddot->SetActive(entry.isReddot);
    m_objNotUse->SetActive(entry.isNotUse);
}

void UIUnit_RepFighter::OnHoldSlot()
{
    if (!m_itemData.goodsType || m_itemData.isNotUse)
        return;
    const GameData::Goods goods(*m_itemData.goodsType, m_itemData.index, 0);
    CanvasPopup_CommonReward::OpenAsync([goods](CanvasPopup_CommonReward* popup) {
        if (popup)
            popup->SetData(&goods, goods.Name);
    });
}

void UIPage_SelectRepFighter::OnCreated()
{
    UIBase::OnCreated();
    for (size_t tab = 0; tab < m_unitTaps.size(); ++tab) {
        m_unitTaps[tab]->changed.Add(this, [this, tab](bool isOn) {
            if (isOn)
                OnClickTabCallback(static_cast<LobbyFighterType>(tab));
        });
    }
}

void UIPage_SelectRepFighter::Initialize()
{
    UIBase::Initialize();
    m_unitTaps.front()->SetQuietly(true);
    SetList({});
}

void UIPage_SelectRepFighter::SetList(std::vector<LobbyCosmeticEntry> entries)
{
    m_scrollView->SetContents<UIUnit_RepFighter>(std::move(entries));
}

void UIPage_SelectRepFighter::PlayVoice(std::string_view path)
{
    if (m_audioSource)
        m_audioSource->Stop();
    if (!path.empty())
        SoundManager::Instance()->PlaySound(path, 1, 0, m_audioSource);
}

void UIPage_SelectRepFighter::OnClickTabCallback(LobbyFighterType type)
{
    tabChosen.Raise(type);
    m_scrollView->JumpTo(0);
}
