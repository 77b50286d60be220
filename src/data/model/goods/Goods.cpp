#include "data/model/goods/Goods.h"

#include "app/ui/ShortCutManager.h"
#include "core/ids/goods.h"
#include "core/ids/tables.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/cosmetics/LobbyCosmetics.h"
#include "data/model/goods/Item.h"
#include "data/tables/account/AccountIconFrameTable.h"
#include "data/tables/account/AccountIconTable.h"
#include "data/tables/account/AccountTitleBGTable.h"
#include "data/tables/account/AccountTitleTable.h"
#include "data/tables/account/LobbyBGMTable.h"
#include "data/tables/account/LobbyFighterBGTable.h"
#include "data/tables/account/LobbyFighterTable.h"
#include "data/tables/account/LobbyFighterVoiceTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/ControllerBoxTable.h"
#include "data/tables/items/ControllerGradeTable.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/items/MysteryBoxTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/inventory/GoodsManager.h"

namespace GameData {
namespace {
using GoodsLook = Goods::Look;

GoodsLook TextureLook(std::string name, std::string desc, std::string texture, std::string texture01 = {})
{
    GoodsLook look;
    look.name = std::move(name);
    look.desc = std::move(desc);
    look.textureName = std::move(texture);
    look.textureName01 = std::move(texture01);
    return look;
}

GoodsLook SpriteLook(std::string name, std::string desc, std::string sprite)
{
    GoodsLook look = TextureLook(std::move(name), std::move(desc), {});
    look.atlasName = StringDefine::CanvasAtlas_Common;
    look.spriteName = std::move(sprite);
    look.size = {120, 120};
    return look;
}

// A voice or a piece of music has its sound in the place of the second texture.
GoodsLook SoundLook(std::string name, std::string desc, std::string thumbnail, std::string sound)
{
    GoodsLook look = TextureLook(std::move(name), std::move(desc), std::move(thumbnail), std::move(sound));
    look.size = {180, 180};
    return look;
}

// Mastery points show the face of their fighter.
GoodsLook ItemLook(const ItemProto& item)
{
    if (item.itemType != ItemType::FighterMasteryPoint)
        return TextureLook(item.name(), item.description(), item.szThumbNailPath());
    const CharacterProto* fighter = TableData::CharacterTable::Find(item.characterIndex);
    return TextureLook(item.name(), item.description(), fighter ? fighter->ThumbnailSmall() : "");
}

GoodsLook LobbyFighterLook(const LobbyFighterProto& row)
{
    const LobbyFighterData fighter(&row, 0);
    GoodsLook look = TextureLook(row.Name(), row.Desc(), row.lobbyFighterThumbnail, fighter.BundleName());
    look.textureName02 = fighter.AssetName();
    return look;
}

// The screen of a box shows what it holds, so its name may be that of a mystery box too. Among other goods such a box
// says that it holds a controller.
std::string NameAmongGoods(const ControllerBoxProto& box)
{
    const std::string name = box.Name();
    const auto* twin = TableData::MysteryBoxTable::Find([&](const auto& other) { return other.Name() == name; });
    const auto* grade = twin ? TableData::ControllerGradeTable::GetControllerGrade(box.boxGrade) : nullptr;
    return grade ? FormatTag("Game.Goods.ControllerBox.OfGrade", grade->Name()) : name;
}

// Returns nothing when the table of the goods type lacks the entry.
std::optional<GoodsLook> FindGoodsLook(const GoodsProto& type, int32_t index)
{
    using namespace TableData;
    switch (type.goodsType) {
    case GoodsType::Currency:
        if (const auto* row = CurrencyTable::Find(index))
            return SpriteLook(row->Name(), row->Desc(), row->currencyIconSmall);
        break;
    case GoodsType::Item:
        if (const auto* row = ItemTable::Find(index))
            return ItemLook(*row);
        break;
    case GoodsType::ProfileIcon:
        if (const auto* row = AccountIconTable::Find(index))
            return TextureLook(row->Name(), row->Desc(), row->accountIconImage);
        break;
    case GoodsType::ProfileIconFrame:
        if (const auto* row = AccountIconFrameTable::Find(index))
            return TextureLook(row->Name(), row->Desc(), row->accountIconFrameImage, row->accountIconFrameBG);
        break;
    case GoodsType::MysteryBox:
        if (const auto* row = MysteryBoxTable::Find(index))
            return TextureLook(type.Name(), type.Description(), row->boxThumbnail);
        break;
    case GoodsType::ControllerBox:
        if (const auto* row = ControllerBoxTable::Find(index))
            return TextureLook(NameAmongGoods(*row), type.Description(), row->boxThumbnail);
        break;
    case GoodsType::AccountTitle:
        if (const auto* row = AccountTitleTable::Find(index))
            return SpriteLook(row->Name(), row->Desc(),
                              ConfigTable::GetValue(TableData_ConfigType::AccountTitleTextDefaultTexturePath));
        break;
    case GoodsType::AccountTitleBG:
        if (const auto* row = AccountTitleBGTable::Find(index))
            return TextureLook(row->Name(), row->Desc(), row->accountTitleBGImage);
        break;
    case GoodsType::LobbyFighter:
        if (const auto* row = LobbyFighterTable::Find(index))
            return LobbyFighterLook(*row);
        break;
    case GoodsType::LobbyFighterBG:
        if (const auto* row = LobbyFighterBGTable::Find(index))
            return TextureLook(row->Name(), row->Desc(), row->lobbyFighterBGThumbnail);
        break;
    case GoodsType::LobbyFighterVoice:
        if (const auto* row = LobbyFighterVoiceTable::Find(index))
            return SoundLook(row->Name(), row->Desc(), row->lobbyFighterVoiceThumbnail, row->lobbyFighterVoice);
        break;
    case GoodsType::LobbyBGM:
        if (const auto* row = LobbyBGMTable::Find(index))
            return SoundLook(row->Name(), row->Desc(), row->lobbyBGMThumbnail, row->lobbyBGM);
        break;
    default: return TextureLook(type.Name(), type.Description(), {});
    }
    return std::nullopt;
}
} // namespace

Goods::Goods(::GoodsType type, int32_t index, int64_t count)
    : Goods(TableData::GoodsTable::FindByGoodsType(type), index, count)
{}

Goods::Goods(const GoodsProto* table, int32_t index, int64_t count)
{
    SetGoods(table, index, count);
}

void Goods::SetGoods(const GoodsProto* table, int32_t index, int64_t count, int32_t no)
{
    if (!table)
        return;
    m_goodsTable = table;
    m_goodsDb = DBData::Goods(table, count);
    Count = count;
    Index = index > 0 ? index : table->index();
    No = no;
    m_itemTable = GoodsType() == ::GoodsType::Item ? TableData::ItemTable::Find(Index) : nullptr;
    m_itemData = m_itemTable ? std::make_shared<Item>(m_itemTable) : nullptr;

    // Controller boxes alone have no default entry.
    std::optional<Look> look = FindGoodsLook(*table, GoodsType() == ::GoodsType::ControllerBox ? index : Index);
    IsValid = look.has_value();
    if (!IsValid)
        return;
    SetData(table->Name(), std::move(*look));
    if (GoodsType() == ::GoodsType::Currency) {
        const CurrencyProto& currency = *TableData::CurrencyTable::Find(Index);
        SetSpriteName01(currency.currencyIcon.empty() ? currency.currencyIconSmall : currency.currencyIcon);
    }
}

void Goods::SetData(std::string goodsName, Look look)
{
    GoodsName = std::move(goodsName);
    Name = std::move(look.name);
    Desc = std::move(look.desc);
    AtlasName = std::move(look.atlasName);
    SpriteName = std::move(look.spriteName);
    TextureName = std::move(look.textureName);
    TextureName01 = std::move(look.textureName01);
    TextureName02 = std::move(look.textureName02);
    ImageSize = look.size;
    HideBG = look.hideBG;
}

int32_t Goods::CharacterIndex() const
{
    return m_itemTable ? m_itemTable->characterIndex : 0;
}

bool Goods::IsFighterMasteryPoint() const
{
    return m_itemTable && m_itemTable->itemType == ItemType::FighterMasteryPoint;
}

bool Goods::CanDetailView() const
{
    return m_itemData && m_itemData->CanDetailView();
}

void Goods::ShowDetailView() const
{
    if (m_itemData)
        m_itemData->ShowDetailView();
}

bool Goods::IsFirstAcquire() const
{
    return GoodsManager::Instance()->IsFirstAcquire(GoodsType(), Index);
}

// --- Nothing calls these yet ---

void Goods::ShortCut() const
{
    ShortCutManager::ShortCut(m_shortCutData);
}
} // namespace GameData
