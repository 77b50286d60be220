#include "economy/controllers/Equipment.h"

#include "app/popups/Notice.h"
#include "app/widgets/ColorChanger.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/system/InvisibleTable.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/currency/NeedCurrencyController.h"
#include "economy/wallet/QuilvexController.h"
#include "lobby/notices/BannerManager.h"
#include "modes/matching/MatchingController.h"

namespace Equipment {
bool ShowsTokens()
{
    return !TableData::InvisibleTable::IsInvisibleNFT();
}

float Share(float value, float maximum)
{
    return maximum > 0 ? std::clamp(value / maximum, 0.0f, 1.0f) : 0;
}

void ShowPreset(ColorChanger& changer, int32_t number)
{
    changer.Change(number >= 1 && number <= std::ssize(changer.m_changeInfo) ? number - 1 : 0);
}

void ShowPicture(RawImage* image, const GameData::ControllerItemData& item)
{
    const std::string& pattern = TableData::ConfigTable::ControllerItemPath();
    BannerManager::SetTexture(StringFormatter::Format(pattern, {core::FormatArgument(item.ImagePath())}), image);
}

std::string LevelText(int32_t level)
{
    return FormatTag("System.Corvane.Controller.Common.Value.Level.01.Name", level);
}

std::string StatName(ControllerItemStatType type)
{
    return FormatTag(fmt::format("Game.ControllerStat.{}", NameOf(type)));
}

void ShowPrice(UIUnit_Currency_canvas& unit, int32_t currency, int32_t amount)
{
    unit.SetIcon(currency);
    unit.SetAmount(StringDefine::IntToDispalyString(amount));
}

void ShowDecimalPrice(UIUnit_Currency_canvas& unit, int32_t currency, float amount)
{
    unit.SetIcon(currency);
    unit.SetAmount(QuilvexController::ZRTToString(core::Decimal(amount)));
}

bool CanPay(int32_t currency, double amount)
{
    return CurrencyManager::Instance()->CheckNeedCurrency(currency, amount);
}

bool CheckPrice(int32_t currency, double amount, std::string_view tag)
{
    if (CanPay(currency, amount))
        return true;
    NeedCurrencyController::OpenNeedCurrencyPopup(currency, FormatTag(tag));
    return false;
}

bool Allows(std::initializer_list<Objection> objections)
{
    const auto first = std::ranges::find_if(objections, &Objection::applies);
    if (first == objections.end())
        return true;
    Notice(first->tag);
    return false;
}

bool CheckNotMatching()
{
    if (!MatchingController::Matching())
        return true;
    MatchingController::ShowUnableMenuOnMatching();
    return false;
}
} // namespace Equipment
