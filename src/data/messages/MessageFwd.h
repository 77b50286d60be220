#pragma once
// The names of the messages, and of the objects made from them, that the headers of the calls need.
#include "core/ids.h"

struct AccountTitleBGIndexInfo;
struct AccountTitleIndexInfo;
struct AccountTitleInfo;
struct AccountTitleInfoResponse;
struct AccountTitleUpdateResponse;
struct AchievementRewardResponse;
struct AttendanceListResponse;
struct AttendanceRewardResponse;
struct BlackDiaExchangeExecuteResponse;
struct BlackDiaExchangeInfoResponse;
struct BlackDiaExchangeRefreshResponse;
struct ControllerBox;
struct ControllerBoxDetailResponse;
struct ControllerItem;
struct ControllerItemEquipInfoResponse;
struct ControllerJewel;
struct EventMasteryAchievementResponse;
struct FavoriteFighterResponse;
struct FighterFatigueInfo;
struct GachaInfoResponse;
struct LobbyFighterRequest;
struct MysteryBox;
struct PassListResponse;
struct PassRewardResponse;
struct PlayerWithdrawResponse;
struct PostReadResponse;
struct PostReceiveResponse;
struct profileIcon;
struct profileIconFrame;
struct profileInfo;
struct RedDiaBuyExecuteResponse;
struct RedDiaBuyInfoRefreshResponse;
struct RedDiaBuyInfoResponse;
struct seasonInfo;

namespace TAV::Vyr::Api::Protocol {
struct AccountDetailResponse;
struct AccountMoney;
struct AccountNickNameSetResponse;
struct AccountProfileResponse;
struct AgreeResponse;
struct BillingInitializeResponse;
struct BillingVerifyVqbillResponse;
struct BuyActivePointResponse;
struct Item;
struct KeyValueObject;
struct LobbyResponse;
struct PlayerAccount;
struct ProfileCharacter;
struct RenewResponse;
struct RewardContents;
struct SessionCreateResponse;
struct SessionInfoResponse;
struct SessionStartResponse;
struct ShopGoodsBuyResponse;
struct ShopGoodsQtyListResponse;
struct SimplicityNotice;
struct TeamDeck;
struct TestGetCheatRequest;
} // namespace TAV::Vyr::Api::Protocol

namespace api = TAV::Vyr::Api::Protocol;

namespace VYRQuilvex {
struct CheckWalletResponse;
struct ExchangePriceResponse;
struct ExchangeRegistrationResponse;
struct ExchangeResponse;
struct QuilvexBalanceResponse;
struct SealResponse;
} // namespace VYRQuilvex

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
