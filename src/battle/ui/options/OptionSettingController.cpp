#include "battle/ui/options/OptionSettingController.h"

#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/ShortCutManager.h"
#include "app/ui/UIManager.h"
#include "assets/Utility.h"
#include "battle/ui/options/UIPopup_OptionSetting.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "core/math/FloatCompare.h"
#include "core/scene/EngineExts.h"
#include "core/text/MonthName.h"
#include "core/text/StringFormatter.h"
#include "data/tables/system/UiSoundTable.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/system/KeyboardLayout.h"
#include "platform/LocalPushManager.h"
#include "platform/PlayerWithdraw.h"
#include "platform/SNSManager.h"

namespace {
// The kinds of notification that the switch GamePush stands above, with the titles of their rows.
constexpr std::pair<SettingType, std::string_view> GamePushKinds[] = {
    {SettingType::APRecoverPush, "System.Corvane.OptionCategory_05_list03.Name"},
    {SettingType::ControllerEnergyPush, "System.Corvane.OptionCategory_05_list04.Name"},
    {SettingType::ControllerLevelUpPush, "System.Corvane.OptionCategory_05_list05.Name"},
    {SettingType::ControllerMintingPush, "System.Corvane.OptionCategory_05_list06.Name"},
    {SettingType::MysteryBoxOpenPush, "System.Corvane.OptionCategory_05_list07.Name"},
    {SettingType::TeamMatchOpenPush, "System.Corvane.OptionCategory_05_list08.Name"},
};

// The values that the qualities low, normal and high give to the other graphics options.
constexpr std::pair<SettingType, std::array<float, 3>> QualityPresets[] = {
    {SettingType::AntiAliasing, {0, 1, 1}},
    {SettingType::PostProcessing, {1, 2, 3}},
    {SettingType::Framerate, {0, 1, 2}},
    {SettingType::Resolution, {0, 0.5f, 1}},
};

// Schedules the pending notifications anew. Call this after a change of the options that allow them.
void RefreshLocalPushes()
{
    for (const auto& [type, title] : GamePushKinds)
        LocalPushManager::Instance()->RefreshLocalPush(type);
}
} // namespace

void OptionSettingController::OpenPopup()
{
    QuilvexController::Instance()->SendCheckWalletWithoutCheck(OpenOptionPopup, OpenOptionPopup);
}

void OptionSettingController::OpenOptionPopup()
{
    UIManager::OpenPopupUIAsync(eUIType::P_OptionSetting_canvas, [](UIBase* element) {
        if (auto* popup = dynamic_cast<UIPopup_OptionSetting*>(element))
            Instance()->Attach(popup);
    });
}

// The callbacks may hold `this`: a restart destroys the popup before it deletes the controller.
void OptionSettingController::Attach(UIPopup_OptionSetting* popup)
{
    m_popup = popup;
    if (!std::exchange(popup->IsInitialize, true)) {
        popup->SetCallback([this](Tab tab) { OnChangeSettingTabType(tab); }, PlayerWithdraw::OpenAccountDeletePopup);
        popup->SetCallback_KeySetup([this] { OnClickKeySetupSave(); }, [this] { OnClickKeySetupReset(); },
                                    [this](GameData::KeyData key) { OnPressInputKeyData(key); },
                                    [this](KeyMappingType type) { OnChangeJoystickSelect(type); });
        popup->SetCallback_KeySetupEnd([this] { return CancelKeySetup(); }, [this] { AskToSaveKeys(); });
        MakeOptionItems();
        KeyboardLayout::changed.Add(popup, [this] { RefreshKeySetupItems(); });
    }
    SetTabUnitList();
    OnChangeSettingTabType(popup->GetFirstTab());
    popup->SelectTab(popup->GetFirstTab());
}

void OptionSettingController::SetTabUnitList()
{
    EngineExts::SafeSetActive(m_popup->FindTabUnit(Tab::KeySetup), UseKeySetupTab);
    EngineExts::SafeSetActive(m_popup->FindTabUnit(Tab::Push), UsePushTab);
    EngineExts::SafeSetActive(m_popup->FindTabUnit(Tab::ETC), UseETCTab);
    EngineExts::SafeSetActive(m_popup->FindTabUnit(Tab::Profile), UseProfileTab);
}

void OptionSettingController::OnChangeSettingTabType(Tab tab)
{
    CancelKeySetup(); // Its row may be on another page now.
    AskToSaveKeys();
    m_popup->SetActivePageGroup(tab);
    RefreshOptionItemValues();
    if (tab == Tab::Profile)
        m_popup->InitSignInStatus(SNSManager::OnClickSignIn);
    if (tab == Tab::KeySetup) {
        InitKeySetupData();
        RefreshKeySetupItems();
    }
}

void OptionSettingController::RefreshOptionItemValues()
{
    if (!m_popup)
        return;
    for (UIUnit_OptionSettingItem* row : m_popup->OptionSettingItems())
        row->SetValue(GetValue(row->SettingType()));
    SetActiveGamePushToggles();
}

int32_t OptionSettingController::GetValue(SettingType type) const
{
    if (type == SettingType::LanguageSelect)
        return GetLanguageValue(LocalPrefsManager::GameLanguage());
    return ToInt32(std::nearbyint(OptionManager::Instance()->GetValue(type) * float(GetMaxValue(type))));
}

int32_t OptionSettingController::GetMaxValue(SettingType type)
{
    if (type == SettingType::BGM || type == SettingType::SE || type == SettingType::VOICE)
        return 10;
    return type == SettingType::Resolution ? 2 : 1;
}

int32_t OptionSettingController::GetLanguageValue(eLanguage language) const
{
    const auto found = std::ranges::find(m_languageOptions, language);
    return found != m_languageOptions.end() ? int32_t(found - m_languageOptions.begin()) : -1;
}

// --- Making the rows ---

void OptionSettingController::MakeOptionItems()
{
    MakeOptionItems_KeySetupTab();
    MakeOptionItems_GameTab();
    MakeItem_CacheClear();
    MakeItem_DataReset();
    MakeItem_LanguageSelect();
    MakeItem_PushList();
}

void OptionSettingController::MakeOptionItems_GameTab()
{
    MakeGraphicsItems();

    MakeTitleItem(Tab::Game, "System.Corvane.OptionCategory_02_Sound.Name");
    MakeSlider(SettingType::BGM, "System.Corvane.OptionCategory_02_list01.Name", &Self::Store);
    MakeSlider(SettingType::SE, "System.Corvane.OptionCategory_02_list02.Name", &Self::OnChangeVolume);
    MakeSlider(SettingType::VOICE, "System.Corvane.OptionCategory_02_list03.Name", &Self::OnChangeVolume);

    MakeTitleItem(Tab::Game, "System.Corvane.OptionCategory_02_List.Title.Name");
    MakeButton(Tab::Game, "System.Corvane.OptionCategory_02_List.Menu.Name",
               "System.Corvane.OptionCategory_02_List.Button.Name", [this] { OnClickControlSetting(); });

    MakeTitleItem(Tab::Game, "System.Corvane.OptionCategory_02_Camera.Name");
    MakeSwitch(Tab::Game, SettingType::CameraEffect, "System.Corvane.OptionCategory_02_list04.Name", &Self::Store);

    MakeTitleItem(Tab::Game, "System.Corvane.VibrationOption.Name");
    MakeSwitch(Tab::Game, SettingType::Vibrate, "System.Corvane.VibrationOptionDesc.Name", &Self::Store);

    MakeTitleItem(Tab::Game, "System.Corvane.AutoGuardOption.Name");
    MakeSwitch(Tab::Game, SettingType::AutoGuard, "System.Corvane.AutoGuardOptionDesc.Name", &Self::Store);
}

void OptionSettingController::MakeGraphicsItems()
{
    const std::string off = FormatTag("System.Corvane.Option_Button_OFF.Name");
    const std::string low = FormatTag("System.Corvane.OptionCategory_02_list00_Low.Name");
    const std::string normal = FormatTag("System.Corvane.OptionCategory_02_list00_Normal.Name");
    const std::string high = FormatTag("System.Corvane.OptionCategory_02_list00_High.Name");
    const std::string custom = FormatTag("System.Corvane.OptionCategory_Graphic_Custom.Name");

    MakeTitleItem(Tab::Game, "System.Corvane.OptionCategory_02_Graphic.Name");
    MakeRadio(SettingType::GraphicQuality, "System.Corvane.OptionCategory_02_list00.Name", {low, normal, high, custom},
              &Self::OnChangeGraphicQuality);
    FindOptionItem(SettingType::GraphicQuality)->InteractableRadioButton(GraphicQualityCustomIndex, false);
    MakeRadio(SettingType::Framerate, "System.Corvane.OptionCategory_Graphic_ScreenSpeed.Name", {"30", "45", "60"},
              &Self::OnChangeGraphicDetail);
    MakeRadio(SettingType::Resolution, "System.Corvane.OptionCategory_Graphic_Resolution.Name", {low, normal, high},
              &Self::OnChangeGraphicDetail);
    MakeSwitch(Tab::Game, SettingType::AntiAliasing, "System.Corvane.OptionCategory_Graphic_AntiAliasing.Name",
               &Self::OnChangeGraphicDetail);
    MakeRadio(SettingType::PostProcessing, "System.Corvane.OptionCategory_Graphic_PostProcessing.Name",
              {off, low, normal, high}, &Self::OnChangeGraphicDetail);
    MakeSwitch(Tab::Game, SettingType::Particle, "System.Corvane.OptionCategory_Graphic_Particles.Name",
               &Self::OnChangeGraphicDetail);
}

void OptionSettingController::MakeItem_CacheClear()
{
    static constexpr std::string_view label = "System.Corvane.OptionCategory_03_list00_00.Name";
    MakeButton(Tab::System, "System.Corvane.OptionCategory_03_list00.Name", label, [] {
        AssetBundles::Utility::ShowCacheClearPopup(FormatTag(label), FormatTag("System.Corvane.OptionInfo_01.Name"));
    });
}

void OptionSettingController::MakeItem_DataReset()
{
    MakeButton(Tab::System, "System.Corvane.OptionCategory_03_list01.Name",
               "System.Corvane.OptionCategory_03_list01_00.Name", [this] { OnClickDataReset(); });
}

void OptionSettingController::MakeItem_LanguageSelect()
{
    m_languageOptions = LanguageManager::GetActivedLanguageAll();
    std::vector<std::string> names;
    for (const eLanguage language : m_languageOptions)
        names.push_back(LanguageManager::GetCommonlyName(language));

    constexpr SettingType type = SettingType::LanguageSelect;
    m_popup->CreateOptionItem(Tab::System, type, FormatTag("System.Corvane.OptionCategory_04_list01.Name"))
        ->SetDropdownItem(GetValue(type), std::move(names), [this](int32_t index) { OnClickLanguageSelect(index); });
}

void OptionSettingController::MakeItem_PushList()
{
    MakeTitleItem(Tab::Push, "System.Corvane.OptionCategory_05_Mainlist01.Name");
    MakeSwitch(Tab::Push, SettingType::NoticePush, "System.Corvane.OptionCategory_05_list00.Name",
               &Self::OnChangeNewsPush);
    MakeSwitch(Tab::Push, SettingType::NightPush, "System.Corvane.OptionCategory_05_list02.Name",
               &Self::OnChangeNewsPush);

    MakeTitleItem(Tab::Push, "System.Corvane.OptionCategory_05_Mainlist02.Name");
    MakeSwitch(Tab::Push, SettingType::GamePush, "System.Corvane.OptionCategory_05_list01.Name",
               &Self::OnChangeGamePush);
    for (const auto& [type, title] : GamePushKinds)
        MakeSwitch(Tab::Push, type, title, &Self::OnChangeGamePushKind);
}

void OptionSettingController::MakeTitleItem(Tab tab, std::string_view title)
{
    m_popup->CreateOptionTitleItem(tab, FormatTag(title));
}

std::function<void(int32_t shown)> OptionSettingController::Changing(SettingType type, Change change)
{
    return [this, type, change](int32_t shown) { (this->*change)(type, float(shown) / float(GetMaxValue(type))); };
}

void OptionSettingController::MakeSwitch(Tab tab, SettingType type, std::string_view title, Change change)
{
    m_popup->CreateOptionItem(tab, type, FormatTag(title))
        ->SetOnOffToggleItem(GetValue(type) == 1, Changing(type, change));
}

void OptionSettingController::MakeRadio(SettingType type, std::string_view title,
                                        const std::vector<std::string>& choices, Change change)
{
    m_popup->CreateOptionItem(Tab::Game, type, FormatTag(title))
        ->SetRadioButtonItem(GetValue(type), choices, Changing(type, change));
}

void OptionSettingController::MakeSlider(SettingType type, std::string_view title, Change change)
{
    m_popup->CreateOptionItem(Tab::Game, type, FormatTag(title))
        ->SetSliderItem(GetValue(type), GetMaxValue(type), Changing(type, change));
}

void OptionSettingController::MakeButton(Tab tab, std::string_view title, std::string_view label,
                                         std::function<void()> onClick)
{
    m_popup->CreateOptionItem(tab, SettingType::NONE, FormatTag(title))
        ->SetButtonItem(FormatTag(label), std::move(onClick));
}

UIUnit_OptionSettingItem* OptionSettingController::FindOptionItem(SettingType type) const
{
    return m_popup->FindItem(type);
}

// --- Options ---

void OptionSettingController::Store(SettingType type, float value)
{
    OptionManager::Instance()->SetValue(type, value);
}

void OptionSettingController::OnChangeGraphicQuality(SettingType, float value)
{
    OptionManager* options = OptionManager::Instance();
    const int32_t quality = ToInt32(value);
    if (quality == ToInt32(options->GetValue(SettingType::GraphicQuality)))
        return;
    if (quality < GraphicQualityCustomIndex)
        for (const auto& [type, values] : QualityPresets)
            options->SetValueInternal(type, values.at(quality));
    options->SetValue(SettingType::GraphicQuality, float(quality));
    RefreshOptionItemValues();
}

void OptionSettingController::OnChangeGraphicDetail(SettingType type, float value)
{
    if (OptionManager::IsSameValue(OptionManager::Instance()->GetValue(type), value))
        return;
    SetGraphicQualityCustom();
    OptionManager::Instance()->SetValue(type, value);
}

void OptionSettingController::SetGraphicQualityCustom()
{
    OptionManager::Instance()->SetValue(SettingType::GraphicQuality, GraphicQualityCustomIndex);
    FindOptionItem(SettingType::GraphicQuality)->SetValue(GraphicQualityCustomIndex);
}

// The channel's new volume is heard at once.
void OptionSettingController::OnChangeVolume(SettingType channel, float value)
{
    Store(channel, value);
    SoundManager* sound = SoundManager::Instance();
    const bool isVoice = channel == SettingType::VOICE;
    AudioSource* source = isVoice ? sound->audioVoice() : sound->audioSFX();
    const std::string path = TableData::UiSoundTable::GetPath(isVoice ? UISoundFileType::OptionVolume_Voice
                                                                      : UISoundFileType::OptionVolume_SE);
    if (source && !path.empty())
        sound->PlaySound(path, 1, 0, source);
}

void OptionSettingController::OnChangeNewsPush(SettingType type, float on)
{
    Store(type, on);
    RefreshLocalPushes();
    SetAllowPushNotification(on == 1);
}

void OptionSettingController::OnChangeGamePushKind(SettingType type, float on)
{
    Store(type, on);
    LocalPushManager::Instance()->RefreshLocalPush(type);
}

void OptionSettingController::OnChangeGamePush(SettingType, float on)
{
    for (const auto& [type, title] : GamePushKinds)
        OptionManager::Instance()->SetValueInternal(type, on);
    OptionManager::Instance()->SetValue(SettingType::GamePush, on);
    RefreshLocalPushes();
    SetAllowPushNotification(on == 1);
    RefreshOptionItemValues();
}

void OptionSettingController::SetActiveGamePushToggles()
{
    for (const auto& [type, title] : GamePushKinds)
        EngineExts::SafeSetActive(FindOptionItem(type), OptionManager::Instance()->GetBool(SettingType::GamePush));
}

void OptionSettingController::SetAllowPushNotification(bool selectToggle)
{
    const DateTime today = GameDefine::dtServerTimeNow();
    const char* tag = selectToggle ? "System.Corvane.OptionInfo_07.Name" : "System.Corvane.OptionInfo_08.Name";
    UIManager::Instance->OpenSystemTimeNotice(
        FormatTag(tag, today.Year(), today.Month(), today.Day(), MonthName(today.Month())), 2);

    const OptionManager* options = OptionManager::Instance();
    OptionManager::SetAllowPushNotification(options->GetBool(SettingType::NoticePush),
                                            options->GetBool(SettingType::GamePush),
                                            options->GetBool(SettingType::NightPush));
}

void OptionSettingController::OnClickControlSetting()
{
    m_popup->OnClickClose();
    ShortCutManager::ShortCut(ShortCutType::ControlSetting);
}

void OptionSettingController::OnClickDataReset()
{
    OptionManager::Instance()->OptionReset(/*containKeySetting=*/true);
    OptionManager::Instance()->NoteUnsentChange();
    LocalPrefsManager::Save();
    InitKeySetupData();
    RefreshLocalPushes();
    RefreshOptionItemValues();
    Notice("System.Corvane.OptionInfo_04.Name", 3);
}

void OptionSettingController::OnClickLanguageSelect(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_languageOptions) || index == GetValue(SettingType::LanguageSelect))
        return;
    const eLanguage language = m_languageOptions[index];
    UIManager::Instance->ShowSystemMsg(
        FormatTag("System.Corvane.OptionCategory_04_list01.Name"), FormatTag("System.Corvane.OptionInfo_05.Name"),
        SystemMsgType::Type_OkCancel, [language] { LanguageManager::RestartWithNewLangauge(language); },
        [this] { RefreshOptionItemValues(); });
}
