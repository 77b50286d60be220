#include "data/model/account/AccountIconData.h"

#include "data/tables/account/AccountIconFrameTable.h"
#include "data/tables/account/AccountIconTable.h"

template <class Row>
const Row* OwnedIconData<Row>::TableData() const
{
    using Table = std::conditional_t<std::is_same_v<Row, AccountIconProto>, ::TableData::AccountIconTable,
                                     ::TableData::AccountIconFrameTable>;
    if (!m_table)
        m_table = Table::Find(Index);
    return m_table;
}

template <class Row>
std::string OwnedIconData<Row>::Name() const
{
    const Row* row = TableData();
    return row ? row->Name() : "";
}

template class OwnedIconData<AccountIconProto>;
template class OwnedIconData<AccountIconFrameProto>;
