#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "data/model/goods/Goods.h"
#include "data/model/goods/Item.h"
#include "engine/scene/Child.h"
#include "lobby/mastery/UIUnit_FighterMasteryPoint.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "lobby/profile/UIUnit_AccountTitle.h"

#include <optional>

// The cell in which every screen shows goods or an inventory item. It keeps a copy of what it shows.
class CanvasUnit_CommonReward : public UIBase {
public:
    using GoodsClicked = Then<const GameData::Goods&>;
    using ItemClicked = Then<const GameData::Item&>;

    // Null shows the empty state.
    void SetData(const GameData::Goods* goods, GoodsClicked clicked = {});
    void SetData(const GameData::Item* item, ItemClicked clicked = {});
    void SetEmpty();

    // A cell has one callback: either of these replaces the other.
    void SetClickCallback(GoodsClicked clicked);
    void SetClickCallback(ItemClicked clicked);

    // Makes a tap open the popup that describes the goods.
    void DescribeOnClick();

    // SetData undoes these five, except that an item leaves ShowBG as it was.
    void ShowCount(bool show);
    void ShowBG(bool show);
    void EnableButton(bool enable);
    void SetActiveDetailButton(bool active);
    void ShowSoundButtons(bool show);

    // Is empty for a count at or below m_hideCountValue.
    std::string GetCountString() const;

    // Starts or stops the preview of a piece of music. A voice can only be started.
    void Play(bool play);

    void OnDisabled() override { StopMusicPreview(); }

    int32_t m_hideCountValue = 1;      // an amount is shown only above this
    std::string m_countFormat = "{0}"; // how the amount is written

    // Shows a title at its full size and without the cell's box, instead of the symbol for titles.
    bool m_UseAccountTitleScale = false;
    bool m_UseFighterMasterMicro = false;
    bool m_UseCurrencyBigIcon = false;

private:
    void Reset();
    void Refresh();
    void SetThumbnail(const GameData::Goods& goods);
    void SetThumbnail(const GameData::Item& item);
    void SetSprite(const GameData::Goods& goods, const std::string& sprite);
    void SetAccountTitle(const std::string& text, std::string framePath);
    void SetMasteryPoint(const std::string& picture);
    void SetCount();
    void StopMusicPreview();

    void OnClickSlot();
    void OnClickDetail();

    void OnClickPlay() { Play(true); }

    void OnClickStop() { Play(false); }

    std::optional<GameData::Goods> m_goodsData;
    std::optional<GameData::Item> m_itemData;
    GoodsClicked m_onClickGoods;
    ItemClicked m_onClickItem;
    bool m_isPlayingSound = false;

    Child<SceneObject> m_objBG;
    Child<SceneObject> m_objFrame;
    Child<SceneObject> m_objInfoGroup;
    Child<SceneObject> m_objEmpty;
    Child<Image> m_imgThumbnail;
    Child<RawImage> m_rawThumbnail;
    Child<UIUnit_FighterMasteryPoint> m_unitMasteryPoint;
    Child<UIUnit_FighterMasteryPoint> m_unitMasteryPointMicro;
    Child<UIUnit_AccountIcon> m_unitAccountIcon;
    Child<UIUnit_AccountTitle> m_unitAccountTitle;
    Child<SceneObject> m_objFighterFrame;
    Child<RawImage> m_rawFighterThumbnail;
    Child<Text> m_txCount;
    Child<Button> m_objButton;
    Child<Button> m_objDetailBtn;
    Ref<AudioSource> m_audioSource;
    Child<SceneObject> m_objSoundButtonGroup;
    Child<Button> m_objPlayButton;
    Child<Button> m_objStopButton;
    FIELDS_OF(CanvasUnit_CommonReward, UIBase, m_hideCountValue, m_countFormat, m_UseAccountTitleScale,
              m_UseFighterMasterMicro, m_UseCurrencyBigIcon, m_objBG, m_objFrame, m_objInfoGroup, m_objEmpty,
              m_imgThumbnail, m_rawThumbnail, m_unitMasteryPoint, m_unitMasteryPointMicro, m_unitAccountIcon,
              m_unitAccountTitle, m_objFighterFrame, m_rawFighterThumbnail, m_txCount, m_objButton, m_objDetailBtn,
              m_audioSource, m_objSoundButtonGroup, m_objPlayButton, m_objStopButton)
    METHODS(CanvasUnit_CommonReward, (OnClickSlot, m_objButton), (OnClickDetail, m_objDetailBtn),
            (OnClickPlay, m_objPlayButton), (OnClickStop, m_objStopButton))
};
