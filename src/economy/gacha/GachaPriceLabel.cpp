#include "economy/gacha/GachaPriceLabel.h"

#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Text.h"

void GachaPriceLabel::Show(Text& caption, UIUnit_Currency_canvas& priceUnit) const
{
    caption.text = FormatTag("System.Summons_SummonBtn.Name", drawCount);
    priceUnit.SetIcon(currencyCode);
    priceUnit.SetAmount(StringDefine::IntToDispalyString(price));
}
