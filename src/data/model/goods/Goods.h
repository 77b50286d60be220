#pragma once
#include "data/model/goods/DBGoods.h"
#include "data/model/rewards/ShortCutData.h"
#include "engine/math/Math.h"

#include <memory>

namespace GameData {
class Item;

// An amount of goods as reward lists, shops and popups draw it. Its texts and pictures are looked up once.
class Goods {
public:
    // How an entry looks. It is drawn from a sprite of an atlas, or else from textures.
    struct Look {
        std::string name;
        std::string desc;
        std::string atlasName;
        std::string spriteName;
        std::string textureName;
        std::string textureName01;
        std::string textureName02;
        Vec2 size{190, 190};
        bool hideBG = false;
    };

    // `index` is the entry's index in the table of its type. A type without a goods row gives an empty, valid view.
    Goods(::GoodsType type, int32_t index, int64_t count);
    Goods(const GoodsProto* table, int32_t index, int64_t count);

    // Does nothing without a goods row. An entry that its table lacks clears IsValid and keeps the earlier look.
    void SetGoods(const GoodsProto* table, int32_t index, int64_t count, int32_t no = 0);

    void SetData(std::string goodsName, Look look);

    void SetSpriteName01(std::string name) { SpriteName01 = std::move(name); }

    ::GoodsType GoodsType() const { return m_goodsDb.m_goodsType; }

    bool UseSprite() const { return !AtlasName.empty(); }

    // These four are about items. For other goods they answer 0 or false, or do nothing.
    int32_t CharacterIndex() const;
    bool IsFighterMasteryPoint() const;
    bool CanDetailView() const;
    void ShowDetailView() const;

    bool IsFirstAcquire() const;

    // Goes to the screen that m_shortCutData names. Nothing calls this yet.
    void ShortCut() const;

    // Made from m_goodsTable alone, so its m_goodsIndex is not the entry's, which is Index.
    DBData::Goods m_goodsDb;
    const GoodsProto* m_goodsTable = nullptr;
    ShortCutData m_shortCutData;

    // Both are null unless the goods are an item.
    const ItemProto* m_itemTable = nullptr;
    std::shared_ptr<Item> m_itemData;

    int64_t Count = 0;
    bool IsValid = true;
    int32_t Index = 0;

    // A serial number for the caller's own use.
    int32_t No = 0;

    // The name of the goods type, whereas Name is that of the entry.
    std::string GoodsName;

    std::string Name;
    std::string Desc;
    std::string AtlasName;
    std::string SpriteName;
    std::string SpriteName01;
    std::string TextureName;
    std::string TextureName01;
    std::string TextureName02;
    Vec2 ImageSize;
    bool HideBG = false;
};
} // namespace GameData
