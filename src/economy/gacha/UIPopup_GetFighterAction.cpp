#include "economy/gacha/UIPopup_GetFighterAction.h"

#include "app/sound/SoundManager.h"
#include "app/widgets/RemotePicture.h"
#include "app/widgets/TweenReset.h"
#include "core/text/StringDefine.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/audio/Audio.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_GetFighterAction, "P_GetFighterAction_canvas");

void UIPopup_GetFighterAction::Open(Then<> ended, std::vector<GameData::Goods> rewards)
{
    OpenPopup(&UIPopup_GetFighterAction::SetData, std::move(ended), std::move(rewards));
}

void UIPopup_GetFighterAction::SetData(Then<> ended, std::vector<GameData::Goods> rewards)
{
    onActionSkip = std::move(ended);
    m_rewardList = std::move(rewards);
    m_orderIndex = 0;
    SetGetFighterAction();
}

void UIPopup_GetFighterAction::SetGetFighterAction()
{
    if (m_orderIndex >= m_rewardList.size())
        return OnClickSkip();
    InitAction();

    const GameData::Goods& goods = m_rewardList[m_orderIndex];
    for (Text* label : m_txtFighterName)
        label->text = goods.Name;
    RemotePicture(m_rawCatridge, goods.TextureName);
    if (const CharacterProto* fighter = TableData::CharacterTable::Find(goods.CharacterIndex()))
        RemotePicture(m_rawMiddleFighter, fighter->ThumbnailMiddle());
    else
        m_rawMiddleFighter->object->SetActive(false);
}

void UIPopup_GetFighterAction::InitAction()
{
    m_audioEffect->Stop();
    m_twnPlayer->Reset();
    for (SceneObject* effect : m_objEffect) {
        effect->SetActive(false);
        effect->SetActive(true);
    }
    SoundManager::Instance()->PlaySound(StringDefine::GachaResult, /*volume=*/1, /*delay=*/0, m_audioEffect);
}

void UIPopup_GetFighterAction::OnClickScreen()
{
    ++m_orderIndex;
    SetGetFighterAction();
}

void UIPopup_GetFighterAction::OnClickSkip()
{
    Close();
    std::exchange(onActionSkip, {})();
}
