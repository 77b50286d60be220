#include "modes/single/CanvasUnit_SingleMatchFighter.h"

#include "app/messages/MessageDispatcher.h"
#include "app/widgets/RemotePicture.h"
#include "core/text/StringDefine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/fighters/UIUnit_Fatigue.h"

REGISTER(CanvasUnit_SingleMatchFighter);

void CanvasUnit_SingleMatchFighter::UpdateContent(const FighterData& data)
{
    m_fighterData = data;
    m_objEmpty->SetActive(data.IsEmpty);
    m_objFighterInfo->SetActive(!data.IsEmpty);
    m_objDim->SetActive(data.IsDim);
    m_objTired->SetActive(data.IsDim && !data.IsEmpty);
    if (data.IsEmpty)
        return;

    m_objSelect->SetActive(data.IsSelect);
    for (SceneObject* part : m_objMasteryOnGroup)
        part->SetActive(data.IsOpenMastery);
    for (SceneObject* part : m_objMasteryOffGroup)
        part->SetActive(!data.IsOpenMastery);
    m_txtMasteryTotalLevel->text = std::to_string(data.MasteryTotalLevel);

    if (data.Thumbnail.empty())
        m_rawThumbnail->object->SetActive(false);
    else
        RemotePicture(m_rawThumbnail, StringDefine::ConvertThumbnail_ByPreset(data.Thumbnail, data.ModelPresetIndex));

    if (m_unitFatigue) {
        m_unitFatigue->Initialize();
        m_unitFatigue->SetData(data.ExtraFatigueNormalize, data.FatigueNormalize);
    }
}

void CanvasUnit_SingleMatchFighter::OnClickFighter()
{
    if (m_fighterData.IsEmpty)
        return;
    const Telegram tap(0, 0, TelegramMessage::UI::UIClick_SingleMatchSelectCharacter,
                       TelegramArgs(m_fighterData.Index, !m_fighterData.IsSelect, this));
    MessageDispatcher::DispatchMessageToScene(tap);
    MessageDispatcher::DispatchMessageToCenter(tap);
}
