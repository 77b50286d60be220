#pragma once
#include "economy/boxes/UIPopup_ControllerBox.h"
#include "economy/boxes/UIPopup_MysteryBox.h"
#include "economy/controllers/Sealing.h"
#include "economy/controllers/UIPopup_ControllerItemLevelUp.h"
#include "economy/controllers/UIPopup_ControllerItemRepair.h"
#include "economy/gacha/UIPopup_GachaLineUpSelect.h"
#include "economy/gacha/UIPopup_GachaResult.h"
#include "economy/gacha/UIPopup_GachaSummon.h"
#include "economy/jewels/SocketPopups.h"
#include "economy/jewels/UIPopup_ControllerJewelInfo.h"
#include "economy/minting/UIPopup_ControllerItemMintMaterial.h"
#include "economy/minting/UIView_ControllerItemMint.h"

// Other names of the screens' classes.
using ControllerBoxController = UIPopup_ControllerBox;
using MysteryBoxController = UIPopup_MysteryBox;
using ConfirmSealingController = UIPopup_ConfirmSealing;
using ControllerItemLevelUpManager = UIPopup_ControllerItemLevelUp;
using ControllerItemRepairController = UIPopup_ControllerItemRepair;
using GachaLineUpSelectController = UIPopup_GachaLineUpSelect;
using GachaResultController = UIPopup_GachaResult;
using GachaSummonController = UIPopup_GachaSummon;
using ControllerItemSocketUnlockController = UIPopup_ControllerItemSocketUnlock;
using ControllerItemJewelEquipController = UIPopup_ControllerItemJewelEquip;
using ControllerJewelInfoController = UIPopup_ControllerJewelInfo;
using ControllerItemMintMaterialController = UIPopup_ControllerItemMintMaterial;
using ControllerItemMintManager = UIView_ControllerItemMint;
