#include "lobby/fighters/UIView_FighterInfo.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/sound/SoundManager.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/system/HelpTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "lobby/fighters/Controller_SkillPreview.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "platform/MarketingSDK.h"

REGISTER(UIView_FighterInfo, "V_FighterInfo_canvas");

void UIView_FighterInfo::Initialize()
{
    UIBase::Initialize();
    m_unitMastery->Initialize();
    m_unitFatigueInfo->Initialize();
    SetActiveMasteryOpenNoti(false);

    // The summary shows the mastery points, which an exchange raises.
    m_unitMateryExchange->exchanged = {this, [this] { SetMasteryData(); }};
}

bool UIView_FighterInfo::EscapeEvent()
{
    SceneManager::ChangePreviousScene(SceneType::Lobby);
    return true;
}

void UIView_FighterInfo::OnChangedFighter(CharacterData::CardPtr card)
{
    m_character = std::move(card);
    MasteryCharacterIndex = m_character->CharacterCardIndex();
    OnChangedTab(0);
    SetSpine(MasteryCharacterIndex);
    m_fighterBattleStatGroup->SetCharacterStat(*m_character);
    m_nameTag->SetName(m_character->Name());
    m_profile->SetFighterProfile(*m_character);
    m_skill->Prepare(*m_character);
    m_unitFatigueInfo->SetData(m_character->FatigueData);
    m_unitMateryExchange->SetData(*m_character->MasteryData);
    PlayFighterSound();
}

void UIView_FighterInfo::OnChangedTab(int32_t tab)
{
    if (tab >= 0 && tab < std::ssize(m_toggles))
        m_toggles[tab]->Set(true);
}

void UIView_FighterInfo::SetSpine(int32_t fighterIndex)
{
    const CharacterProto* row = TableData::CharacterTable::Find(fighterIndex);
    m_spineManager->SetActive(row != nullptr);
    if (row)
        m_spineManager->SetCharacterAsync(row->templateSpineBundleName(), row->templateSpineAssetName());
}

void UIView_FighterInfo::PlayFighterSound()
{
    const CharacterProto* row = m_character->CharacterTableData;
    if (!row || !m_unitFadeInBGM || SoundManager::Instance()->GetBGMFullPath() == row->BGM())
        return;
    row->PlayGetCharacterSound01(nullptr, 0);
    if (!row->BGM().empty())
        m_unitFadeInBGM->PlaySound(row->BGM());
}

void UIView_FighterInfo::SetMasteryData()
{
    const FighterMasteryData& mastery = *m_character->MasteryData;
    m_unitMastery->SetData(mastery, AccountTierGrade::None);
    m_txtMasteryOpenDesc->text = FormatTag("System.Mastery_Unlock04.Name", m_character->ShortName());
    if (mastery.IsReddot && !mastery.IsOpen)
        OpenMastery();
}

void UIView_FighterInfo::OpenMastery()
{
    // The flags change before the server answers, so that coming back doesn't repeat the ceremony.
    m_character->MasteryData->UpdateReddotFlag(false);
    m_character->MasteryData->UpdateOpenFlag(true);
    SetActiveMasteryOpenNoti(true);
    if (!LocalPrefsManager::FighterMasteryWebviewOneshot()) {
        TableData::HelpTable::ShowWebView(FIGHTERMASTERY_WEBVIEW_ONESHOT);
        LocalPrefsManager::SetFighterMasteryWebviewOneshot(true);
    }
    MarketingSDK::SendAppEvent(MarketingSDK::Event::fm_success);

    // A mastery that the server hasn't opened can't be enhanced. The next visit asks again.
    const auto takeBack = [view = Ref(this), mastery = m_character->MasteryData](int32_t) {
        mastery->UpdateOpenFlag(false);
        mastery->UpdateReddotFlag(true);
        if (view)
            view->SetActiveMasteryOpenNoti(false);
    };
    FighterMasteryManager::SendInfo(*m_character, ThenIfHere{this, [this] { OnMasteryOpened(); }})
        .OnRefused({NetworkManager::WEB<Component>(), takeBack});
}

void UIView_FighterInfo::OnMasteryOpened()
{
    m_fighterBattleStatGroup->SetCharacterStat(*m_character);
    m_skill->Prepare(*m_character);
    m_unitMastery->SetData(*m_character->MasteryData, AccountTierGrade::None);
    m_unitMateryExchange->SetData(*m_character->MasteryData);
    SoundManager::Instance()->PlaySound(StringDefine::MasteryUnlockSoundPath);
    FighterMasteryManager::RefreshNewMark();
}

void UIView_FighterInfo::OnClickPractice()
{
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    int32_t opponent = LocalPrefsManager::PracticeRightSelected();
    if (!TableData::CharacterTable::Find(opponent))
        opponent = MyInfo::CharacterCardManager()->RandomPick()->CharacterCardIndex();
    NetCodeController_Practice::OnEnterPracticeMode(MasteryCharacterIndex, opponent,
                                                    LocalPrefsManager::PracticeMapSelected(),
                                                    NetCodeController_Practice::ExitSceneType::FighterInfo);
}

// The preview is a small battle, whose scene would end a search.
void UIView_FighterInfo::OnClickSkillPreview()
{
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    SceneManager::ChangeCurrentScene(SceneType::Lobby_SkillPreview, /*loadingImage=*/false, LoadingTipType::None,
                                     std::make_shared<SceneParamSkillPreview>(MasteryCharacterIndex));
}
