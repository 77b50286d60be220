#include "lobby/achievements/AchievementEventPage.h"

#include "app/popups/Notice.h"
#include "app/widgets/UITextureLoader.h"

void AchievementEventPage::ShowBanner(std::string name, std::string description, std::string_view picture,
                                      int32_t helpIndex)
{
    m_txtName->text = std::move(name);
    m_txtDesc->text = std::move(description);
    UITextureLoader::StartLoad(m_rawTextureBG, picture);
    m_unitHelpButton->SetData(helpIndex);
}

void AchievementEventPage::ReportEventEnd()
{
    onRefreshPage();
    Notice("System.Event_AlreadyEnd.Name");
}
