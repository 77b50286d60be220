#include "lobby/achievements/UIUnit_AchievementComplete.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/ShortCutManager.h"
#include "app/widgets/UITextureLoader.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "core/text/StringFormatter.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "engine/ui/RectTransform.h"

REGISTER(UIUnit_AchievementComplete, "V_AchievementComplete_canvas");

void UIUnit_AchievementComplete::SetData(const AchievementData& data, const AchievementCategoryData* category)
{
    constexpr float heightOfLobbyMenu = 168;
    m_place->position.y = SceneManager::IsCurrentScene(SceneType::Lobby) ? heightOfLobbyMenu : 0;
    m_achievementIndex = data.Index();
    UITextureLoader::StartLoad(m_rawIcon, data.GroupData ? data.GroupData->Icon() : "");
    m_unitTrophy->SetData(data.Grade(), 0);
    m_txCategoryName->text = category ? category->Name() : "";
    m_txName->text = FormatTag("System.Corvane.Achievement.UI.Desc.Complete.Name", data.Name());
}

void UIUnit_AchievementComplete::OnClickSlot()
{
    ShortCutManager::ShortCut(ShortCutType::Achievement, m_achievementIndex);
}
