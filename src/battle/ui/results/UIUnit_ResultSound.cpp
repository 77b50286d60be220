#include "battle/ui/results/UIUnit_ResultSound.h"

#include "app/sound/SoundManager.h"
#include "core/ids/account.h"
#include "core/ids/settings.h"
#include "core/text/StringExts.h"
#include "data/tables/system/BgmTable.h"
#include "engine/audio/Audio.h"

REGISTER(UIUnit_ResultSound);

static std::string ResultLoopOf(eGameResult result)
{
    return TableData::BgmTable::GetBGMFileName(result == eGameResult::Win ? BGMFileType::Stage_VictoryLoop
                                                                          : BGMFileType::Stage_LoseLoop);
}

static bool IsCurrentMusic(std::string_view path)
{
    return StringExts::EqualsIgnoreCase(SoundManager::Instance()->GetBGMFullPath(), path);
}

void UIUnit_ResultSound::Play(eGameResult result)
{
    PlayFirst(result);
    m_checkResultType = result;
}

void UIUnit_ResultSound::PlayFirst(eGameResult result)
{
    const std::string jingle = TableData::BgmTable::GetBGMFileName(
        result == eGameResult::Win ? BGMFileType::Stage_Victory : BGMFileType::Stage_Lose);
    if (!jingle.empty() && !IsCurrentMusic(jingle) && !IsCurrentMusic(ResultLoopOf(result)))
        SoundManager::Instance()->PlayBGM(jingle, false, false, true);
}

void UIUnit_ResultSound::OnFrame()
{
    if (m_checkResultType != eGameResult::None)
        PlayNext();
}

void UIUnit_ResultSound::PlayNext()
{
    const AudioSource* music = SoundManager::Instance()->audioBGM();
    if (music && music->IsPlaying())
        return;
    const std::string loop = ResultLoopOf(m_checkResultType);
    if (loop.empty() || IsCurrentMusic(loop))
        return;
    SoundManager::Instance()->PlayBGM(loop, true, false, true);
    m_checkResultType = eGameResult::None;
}
