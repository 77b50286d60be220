#pragma once
// The names of records that many messages share, and of the objects made from them. A header declares the requests and
// replies of its own calls itself, so that a new call doesn't rebuild whoever includes this.
#include "core/ids.h"

struct AccountTitleBGIndexInfo;
struct AccountTitleIndexInfo;
struct AccountTitleInfo;
struct ControllerBox;
struct ControllerItem;
struct ControllerJewel;
struct FighterFatigueInfo;
struct MysteryBox;
struct profileIcon;
struct profileIconFrame;
struct profileInfo;
struct seasonInfo;

namespace TAV::Vyr::Api::Protocol {
struct AccountMoney;
struct AgeInfo;
struct Item;
struct KeyValueObject;
struct PlayerAccount;
struct ProfileCharacter;
struct RewardContents;
struct SimplicityNotice;
struct TeamDeck;
} // namespace TAV::Vyr::Api::Protocol

namespace api = TAV::Vyr::Api::Protocol;

namespace GameData {
class ControllerBoxData;
class ControllerItemData;
class ControllerJewelData;
class Goods;
class MysteryBoxData;
struct BattleHistoryData;
struct StorageData;
} // namespace GameData

namespace DBData {
struct Goods;
struct TeamDeck;
} // namespace DBData
