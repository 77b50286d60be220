#include "core/text/StringDefine.h"

#include "core/ids/account.h"
#include "core/ids/controls.h"
#include "core/ids/goods.h"
#include "core/ids/settings.h"
#include "core/text/StringFormatter.h"
#include "engine/system/Input.h"
#include "engine/system/KeyboardLayout.h"

#include <fmt/format.h>

std::string StringDefine::SystemWarning02()
{
    return StringFormatter::ByTag("System.ClientCode.SystemWarning02.Name");
}

std::string StringDefine::SystemWarning08()
{
    return StringFormatter::ByTag("System.ClientCode.SystemWarning08.Name");
}

std::string StringDefine::NoticeBlock()
{
    return FormatTag("System.YoutuberShowCase.Text.01.Name");
}

std::string StringDefine::GetDayOfWeekString(int32_t day)
{
    const std::string_view name = NameOf(static_cast<DayOfWeek>(day + 1));
    return day < 0 || name.empty() ? std::string() : FormatTag(fmt::format("System.Corvane.Lobby.Watch.{}.Name", name));
}

std::string StringDefine::GetKeyCodeName(Key key)
{
    static constexpr std::pair<Key, std::string_view> shorter[] = {
        {Key::Backspace, "←"},
        {Key::LeftArrow, "←"},
        {Key::UpArrow, "↑"},
        {Key::DownArrow, "↓"},
        {Key::RightArrow, "→"},
        {Key::Return, "Enter"},
        {Key::KeypadEnter, "Enter"},
        {Key::Escape, "ESC"},
        {Key::Quote, "'"},
        {Key::Plus, "+"},
        {Key::KeypadPlus, "+"},
        {Key::Comma, ","},
        {Key::Minus, "-"},
        {Key::KeypadMinus, "-"},
        {Key::Period, "."},
        {Key::KeypadPeriod, "."},
        {Key::Slash, "/"},
        {Key::KeypadDivide, "/"},
        {Key::KeypadMultiply, "*"},
        {Key::Semicolon, ";"},
        {Key::Less, "<"},
        {Key::Equals, "="},
        {Key::KeypadEquals, "="},
        {Key::LeftBracket, "["},
        {Key::Backslash, "\\"},
        {Key::RightBracket, "]"},
        {Key::Underscore, "_"},
        {Key::BackQuote, "`"},
        {Key::Pipe, "|"},
        {Key::Delete, "Del"},
        {Key::Insert, "Ins"},
        {Key(KeyCode::Print), "Print"},
        {Key::PageUp, "Page Up"},
        {Key::PageDown, "Page Down"},
        {Key::Numlock, "Num Lock"},
        {Key::CapsLock, "Caps Lock"},
        {Key::ScrollLock, "Scroll Lock"},
        {Key::RightShift, "Shift"},
        {Key::LeftShift, "Shift"},
        {Key::RightControl, "Ctrl"},
        {Key::LeftControl, "Ctrl"},
        {Key::RightAlt, "Alt"},
        {Key::LeftAlt, "Alt"},
        {Key::LeftWindows, "Apps"},
        {Key::RightWindows, "Apps"},
    };
    if (key == Key::None)
        return FormatTag("System.Corvane.Option_Button_KeyNull.Name");
    if (std::string label = KeyboardLayout::Current().LabelOf(key); !label.empty())
        return label;
    for (const auto& [each, name] : shorter)
        if (each == key)
            return std::string(name);
    const std::string name = Input::NameOf(key);
    for (const std::string_view device : {"Alpha", "Keypad", "Joystick"})
        if (name.starts_with(device))
            return name.substr(device.size());
    return name;
}

std::string StringDefine::GetKeySettingName(KeySettingType type)
{
    static constexpr std::pair<KeySettingType, std::string_view> places[] = {
        // in the list of the options
        {KeySettingType::Left, "00_00"},   {KeySettingType::Right, "00_01"},    {KeySettingType::Combo, "01_00"},
        {KeySettingType::SkillA, "01_01"}, {KeySettingType::SkillB, "01_02"},   {KeySettingType::SkillC, "01_03"},
        {KeySettingType::Finish, "01_04"}, {KeySettingType::Ultimate, "01_05"}, {KeySettingType::MaxModeSkill, "01_06"},
        {KeySettingType::Roll, "02_00"},   {KeySettingType::Guard, "02_01"},    {KeySettingType::EscapeSkill, "02_02"},
    };
    for (const auto& [each, place] : places)
        if (each == type)
            return FormatTag(fmt::format("System.Corvane.OptionCategory_01_list{}.Name", place));
    return {};
}

std::string StringDefine::GetControllerStatShortName(ControllerItemStatType type)
{
    if (type < ControllerItemStatType::Efficiency || type >= ControllerItemStatType::Max)
        return {};
    return FormatTag(fmt::format("controllerStat.{}.Short.Name", static_cast<int32_t>(type) + 1));
}

std::string StringDefine::LongToDispalyString(int64_t amount)
{
    return core::FormatForPlayer(StringFormatter::ByTag("System.CurrencyDisplay.Integer.Name"), amount);
}

std::string StringDefine::GetTierSpriteName(AccountTierGrade grade)
{
    const std::string_view name = NameOf(grade);
    return grade == AccountTierGrade::None || name.empty() ? std::string() : fmt::format("Icon_Tier_{}", name);
}

std::string StringDefine::GetDivisionSpriteName(int32_t division)
{
    return division < 1 || division > 5 ? std::string() : fmt::format("Tier_Grade_{}", division);
}

static std::string SeasonOverSound(std::string_view pattern, AccountTierGrade grade)
{
    const std::string_view name = grade == AccountTierGrade::None ? "Unranked" : NameOf(grade);
    return name.empty() ? std::string() : core::FormatInvariant(pattern, name);
}

std::string StringDefine::GetTierSeasonOverFxSoundPath(AccountTierGrade grade)
{
    return SeasonOverSound("Prefabs/SND/UI/UI_Fx_Seasonover_{0}_01", grade);
}

std::string StringDefine::GetTierSeasonOverJingleSoundPath(AccountTierGrade grade)
{
    return SeasonOverSound("Prefabs/SND/UI/Jingle/UI_Jingle_Seasonover_{0}_01", grade);
}

std::string StringDefine::GetTierChangeFxSoundPath(AccountTierGrade next)
{
    if (next < AccountTierGrade::Silver || next > AccountTierGrade::Diamond)
        return {};
    const auto before = static_cast<AccountTierGrade>(static_cast<int32_t>(next) - 1);
    return fmt::format("Prefabs/SND/UI/UI_Fx_Grade_{}To{}_Up_01", NameOf(before), NameOf(next));
}

std::string StringDefine::ConvertThumbnail_ByPreset(std::string_view thumbnail, int32_t preset)
{
    return preset < 1 ? std::string(thumbnail) : fmt::format("{}_{}p", thumbnail, preset + 1);
}

std::string StringDefine::GetResourcePathByCountry(std::string_view pattern)
{
    constexpr std::string_view Country = "{0}";
    std::string path(pattern);
    for (size_t at = 0; (at = path.find(Country, at)) != path.npos;)
        path.replace(at, Country.size(), "global");
    return path;
}

std::string StringDefine::BuiltinStringTablePath(std::string_view languageName)
{
    return fmt::format("{}BuiltinTable/BuildSystemTable_{}", ResourcesAssetsDirectory, languageName);
}

std::string StringDefine::BuiltinAllowedCharactersPath(LanguageManager_eLanguage language)
{
    const bool isKorean = language == LanguageManager_eLanguage::ko;
    return std::string(ResourcesAssetsDirectory)
        .append(isKorean ? BuiltinAllowedCharactersName_Ko : BuiltinAllowedCharactersName_ja);
}

// --- Nothing calls these yet ---

std::string StringDefine::NotUseString()
{
    return FormatTag("System.Corvane.LobbyFighter.Button.NoUse.Name");
}
