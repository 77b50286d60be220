#include "app/widgets/UIUnit_AccountExp.h"

#include "core/text/Format.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/battle/RankTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_AccountExp);

void UIUnit_AccountExp::Initialize()
{
    UIBase::Initialize();
    SetExp(MyInfo::Account()->Exp);
}

void UIUnit_AccountExp::SetExp(int64_t exp)
{
    int32_t level = 0;
    int32_t start = 0;
    int32_t need = 0;
    TableData::RankTable::GetRank(exp, level, start, need);
    m_txtRank->text = std::to_string(level);
    m_txtExp->text = core::FormatForPlayer("{0} / {1}", exp - start, need);
    m_sdExp->fillAmount = need > 0 ? std::clamp(static_cast<float>(exp - start) / need, 0.0f, 1.0f) : 1;
}
