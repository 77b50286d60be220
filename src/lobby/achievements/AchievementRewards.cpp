#include "lobby/achievements/AchievementRewards.h"

#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/goods/Goods.h"
#include "lobby/rewards/CanvasPopup_CommonReward.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"
#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"

void AchievementRewards::Show(CanvasUnit_CommonReward& cell, const GameData::Goods* reward)
{
    const auto describe = [](const GameData::Goods& goods) {
        CanvasPopup_CommonReward::OpenAsync([goods](CanvasPopup_CommonReward* popup) {
            if (popup)
                popup->SetData(&goods, goods.Name);
        });
    };
    cell.SetData(reward, {&cell, describe});
}

void AchievementRewards::Announce(const GameData::Goods* reward, std::string_view titleTag, SceneType claimedIn)
{
    if (!SceneManager::IsCurrentScene(claimedIn))
        return;
    if (reward)
        UIPopup_CommonRewardAlarm::Open(*reward, FormatTag(titleTag));
    SoundManager::Instance()->PlaySound(StringDefine::GetRewardSoundPath);
}
