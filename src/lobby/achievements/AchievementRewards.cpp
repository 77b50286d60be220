#include "lobby/achievements/AchievementRewards.h"

#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/lobby.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/goods/Goods.h"
#include "lobby/frame/NewMarkManager.h"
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

Then<> AchievementRewards::Announce(std::shared_ptr<const GameData::Goods> reward, std::string_view titleTag)
{
    return ThenIfHere{UIManager::Instance, [reward = std::move(reward), title = FormatTag(titleTag)] {
                          NewMarkManager::Instance()->Register(NewMarkUIType::Post, true);
                          if (reward)
                              UIPopup_CommonRewardAlarm::Open(*reward, title);
                          SoundManager::Instance()->PlaySound(StringDefine::GetRewardSoundPath);
                      }};
}
