#pragma once
#include "core/ids.h"

#include <string>
#include <string_view>

// The names that code shares with the content, and small texts made of them.
struct StringDefine {
    using Name = std::string_view;

    // --- Animator: states and parameters ---
    static constexpr Name Appearance = "Appearance", GoToIdle = "GoToIdle", Idle = "Idle", IdleBattle = "Idle_Battle";
    static constexpr Name Jump = "Jump", Jump_Start = "Jump_Start", Jump_Double = "Jump_Double", RunJump = "RunJump";
    static constexpr Name Run = "Run", Walk = "Walk", Falling = "Falling", Ground = "Ground", Forward = "Forward";
    static constexpr Name X_Combo01 = "X_Combo01", X_Combo02 = "X_Combo02", X_Combo03 = "X_Combo03",
                          X_Combo04 = "X_Combo04";
    static constexpr Name Attack = "Attack", Jump_Attack1 = "Jump_Attack1", Jump_Attack2 = "Jump_Attack2";
    static constexpr Name Skill_Combo = "Skill_Combo", StrikerTime = "StrikerTime", Common = "Common",
                          Select = "Select";
    static constexpr Name Guard = "Guard", Roll = "Roll", BackStep = "Back_Step", Dodge_Up = "Dodge_Up",
                          Dodge_Down = "Dodge_Down";
    static constexpr Name Damage = "Damage", Stun = "Stun", Dead = "Dead", DeadMonster = "Dead",
                          Disappear = "Disappear";
    static constexpr Name KnockBack = "KnockBack", KnockBackLoop = "KnockBack_Loop",
                          KnockBack_Recover = "KnockBack_Recover";
    static constexpr Name KnockDown01 = "KnockDown01", KnockDown01_Recover = "KnockDown01_Recover";
    static constexpr Name KnockDown02 = "KnockDown02", KnockDown02_Recover = "KnockDown02_Recover";
    static constexpr Name Float_Start = "Float_Start", Float_End = "Float_End", Float_Bounce = "Float_Bounce";
    static constexpr Name DownRecover = "DownRecover", WakeUp = "WakeUp", Tag_In = "Tag_In", Tag_Out = "Tag_Out",
                          Intro = "Intro";
    static constexpr Name Ride = "Ride", Ride_Attack = "Ride_Attack", Ride_KnockDown = "Ride_KnockDown", Sit = "Sit";
    static constexpr Name CurrentSpeed = "CurrentSpeed", Speed = "Speed", LeftUser = "Left", RightUser = "Right";
    static constexpr Name GalleryIdle = "Gallery_Idle", GalleryWin = "Gallery_Win";
    static constexpr Name GalleryFail = "Gallery_Fail", GalleryDead = "Gallery_Dead";

    // --- Layers ---
    static constexpr Name Layer_Default = "Default", Layer_Map = "Map", Layer_Ground = "Ground",
                          Layer_Obstacle = "Obstacle";
    static constexpr Name Layer_Wall = "Wall", Layer_Wall_VS = "Wall_VS", Layer_WallMonster = "Wall_Monster";
    static constexpr Name Layer_TriggerWall = "TriggerWall", Layer_Shadow = "Shadow", Layer_Event = "Event",
                          Layer_Effect = "Effect";
    static constexpr Name Layer_Character = "Character", Layer_Projectile = "Projectile", Layer_UI = "UI",
                          Layer_Popup = "Popup";
    static constexpr Name Layer_Monster_Normal = "Monster_Normal", Layer_Monster_Elite = "Monster_Elite";
    static constexpr Name Layer_Monster_SubBoss = "Monster_SubBoss", Layer_Monster_MainBoss = "Monster_MainBoss";
    static constexpr Name Layer_Monster_RaidBoss = "Monster_RaidBoss", Layer_Monster_BossMode = "Monster_BossMode";
    static constexpr Name Layer_SkillImpactInfo = "SkillImpactInfo", Layer_SkillImpactCatch = "SkillImpactCatch";
    static constexpr Name Layer_SkillImpactCounter = "SkillImpactCounter";

    // --- Shaders and materials; a fighter that fades takes the "Dissolve" one ---
    static constexpr Name CharacterShader = "Ombrine/CharacterShader_Final_v2";
    static constexpr Name CharacterShaderDissolve = "Ombrine/CharacterShader_Final_v2_Whiteout_Opacity";
    static constexpr Name CharacterShaderV3 = "Ombrine/Character V3",
                          CharacterShaderV3Dissolve = "Ombrine/Character V3 Opacity";
    static constexpr Name MetalCharacterShader = "MatCap/Bumped/Textured Metalic";
    static constexpr Name MetalCharacterDissolve = "MatCap/Bumped/Textured Metalic Whiteout Opacity";
    static constexpr Name CharacterMeshShadow = "CharacterMeshShadow", ShaderListPath = "Prefabs/ShaderList/ShaderList";
    static constexpr Name Shader_TintColor = "_TintColor", Shader_TintAmount = "_TintAmount";

    // --- Objects of the stage, cameras, controllers ---
    static constexpr Name Root = "root", MeshRoot = "meshroot", Bip001 = "Bip001", Headname = "Headname";
    static constexpr Name ActorTranslate = "Translate"; // the bone that moves a fighter
    static constexpr Name InGameStartPositionLeft = "StartPositionLeft",
                          InGameStartPositionRight = "StartPositionRight";
    static constexpr Name InGameStartPositionGuardLeft = "StartPositionGuardLeft";
    static constexpr Name InGameStartPositionGuardRight = "StartPositionGuardRight";
    static constexpr Name MovingWallTag = "MovingWall", Moving_Wall = "Prefabs/Wall/MovingWall";
    static constexpr Name CameraPath = "Prefabs/Camera/", SceneMultiDuelCamera = "Camera_InGame_VS_2";
    static constexpr Name DefaultInGameCameraPath = "Prefabs/Camera/Camera_InGame_Default";
    static constexpr Name SkillPreviewCamera = "Prefabs/Camera/Camera_Skill_Preview";
    static constexpr Name SkillCameraFullPath = "Prefabs/Camera/SkillCamera",
                          Camera_Root = "Prefabs/Camera/Camera_Root";
    static constexpr Name VYRControllerPath = "Prefabs/Controller", VYRCharacterController = "VYRCharacterController";
    static constexpr Name VYRCharacterControllerManually = "VYRCharacterControllerManually",
                          VYRPetController = "VYRPetController";
    static constexpr Name CatchSkillController = "CatchSkill", AnimationCameraController = "AnimationCamera";
    static constexpr Name BehaviourTreePath_Auto = "_Auto", BehaviourTreePath_VS = "_VS";

    // --- Folders and templates of the interface ---
    static constexpr Name ResourcesDirectory = "Resources/", ResourcesAssetsDirectory = "ResourcesAssets/";
    static constexpr Name StreamingAssetsDirectory = "StreamingAssets/", AssetsDirectory = "Assets/";
    static constexpr Name AssetBundleDirectory = "Resources_AssetBundles/";
    static constexpr Name DefaultLoadingFullPath = "images/loading_default.jpg";
    static constexpr Name ResourcesUIPath = "ResourcesAssets/UI", UI_Root_ResourcePath = "ResourcesAssets/UI/UIRoot";
    static constexpr Name FontManagerPath = "ResourcesAssets/UI/FontManager";
    static constexpr Name NetworkErrorPopupPath = "ResourcesAssets/UI/P_NetworkError_canvas";
    static constexpr Name InGameEffectListFullPath = "ResourcesAssets/UI/InGameEffectList";
    static constexpr Name FX_UI_Touch_ResourcePath = "Resources/Effects/P_UI_Touch_FX_Canvas";
    static constexpr Name CanvasGamePath = "Prefabs/UI_Data/Canvas_Game", UIGamePath = "Prefabs/UI_Data/UI_Game";
    static constexpr Name UIUnitPath = "Prefabs/UI_Data/Canvas_Unit",
                          UICommonUnitPath = "Prefabs/UI_Data/UGUI_Unit/common";
    static constexpr Name UIAtlasFullPath = "Prefabs/UI_Data/UGUI_Atlas/",
                          UISpineCharacterPath = "Prefabs/SpineCharacter";
    static constexpr Name UIKOFinaleEffectTemplatePath = "Prefabs/UI_Data/UI_Game/P_FinaleEffect_KO";
    static constexpr Name UIAllKillEffectPaefabPath = "Prefabs/UI_Data/UI_Game/P_FinaleEffect_AllKill";
    static constexpr Name UIMissionClearEffectPaefabPath = "Prefabs/UI_Data/UI_Game/P_FinaleEffect_MissionClear";
    static constexpr Name UIFinalEffectPanelTemplatePsth = "Prefabs/Effect/UI/InGame/Fx_Ko_EffectPanel";
    static constexpr Name VideoPlayerPath = "VideoPlayer/VideoPlayer";
    static constexpr Name BuiltinAllowedCharactersName_Ko = "BuiltinTable/AllowedCharacters_Kor";
    static constexpr Name BuiltinAllowedCharactersName_ja = "BuiltinTable/AllowedCharacters";
    static constexpr Name BuiltinProhibitedRegExPath = "ResourcesAssets/BuiltinTable/ProhibitedCharacters";
    static constexpr Name DownloadTextEng = "Downloading...", DownloadTextJpn = "ダウンロード中...";

    // --- Lists of what an update brings ---
    static constexpr Name DEV_VERSION = "0.0.0", SNAPSHOT_Fullbundles = "fullbundles.snapshot";
    static constexpr Name SNAPSHOT_GrowthTutorial = "snapshot_gtuto.lst",
                          SNAPSHOT_GrowthTutorialOnly = "snapshot_gtuto_only.lst";
    static constexpr Name SNAPSHOT_BattleTutorial = "snapshot_btuto.lst";

    // --- Sounds ---
    static constexpr Name SoundListFilePath = "sound/soundlist",
                          SoundListFileFullPath = "assets/Resources/sound/soundlist.bytes";
    static constexpr Name SoundListAssetFullPath = "prefabs/snd/soundlist";
    static constexpr Name AssetSoundListFileFullPath = "assets/Resources_AssetBundles/prefabs/snd/soundlist.txt";
    static constexpr Name SoundPath = "prefabs/snd", SoundFullPath = "assets/resources_assetbundles/prefabs/snd";
    static constexpr Name BGMSoundPath = "prefabs/snd/bgm",
                          BGMSoundFullPath = "assets/resources_assetbundles/prefabs/snd/bgm";
    static constexpr Name VoiceSoundPath = "prefabs/snd/voice",
                          VoiceSoundFullPath = "assets/resources_assetbundles/prefabs/snd/voice";
    static constexpr Name DialogueSoundPath = "prefabs/snd/dialogue";
    static constexpr Name DialogueSoundFullPath = "assets/resources_assetbundles/prefabs/snd/dialogue";
    static constexpr Name BuiltinSoundPath = "resourcesassets/ui",
                          BuiltinSoundFullPath = "assets/resources_assetbundles/resourcesassets/ui";
    static constexpr Name TitleBgmFullpath = "ResourcesAssets/UI/BGM_Title_01";
    static constexpr Name GuardSoundPath = "Prefabs/SND/battle/PC_Punch_Guard_0{0}";
    static constexpr Name InsertSlotSound = "Prefabs/SND/UI/UI_Fx_Fighter_Slot_In_01";
    static constexpr Name ReleaseSlotSound = "Prefabs/SND/UI/UI_Fx_Fighter_Slot_Out_01";
    static constexpr Name BattleCountSound = "Prefabs/SND/UI/UI_Fx_Fighter_Select_Count_01";
    static constexpr Name BattleTimeFightStartSound = "Prefabs/SND/UI/UI_Fx_Fight_Start_01";
    static constexpr Name BattleTimeFightVoiceSound = "prefabs/snd/voice/announce/Announce_Fight";
    static constexpr Name GetRewardSoundPath = "Prefabs/SND/UI/Jingle/UI_Jingle_Achivements_Reward_01";
    static constexpr Name GetAttendanceRewardSoundPath = "Prefabs/SND/UI/UI_Fx_Attendance_Reward_01";
    static constexpr Name GetBattlePassRewardSoundPath = "Prefabs/SND/UI/UI_Fx_Battlepass_Reward_01";
    static constexpr Name MasteryUnlockSoundPath = "Prefabs/SND/UI/Jingle/UI_Jingle_Mastery_Unlock_01";
    static constexpr Name MasteryExchangeSoundPath = "Prefabs/SND/UI/UI_Fx_Mastery_Point_Exchange_01";
    static constexpr Name MasteryEnchantSuccessSoundPath = "Prefabs/SND/UI/Jingle/UI_Jingle_Mastery_Upgrade_Success_01";
    static constexpr Name MasteryEnchantFailSoundPath = "Prefabs/SND/UI/Jingle/UI_Jingle_Mastery_Upgrade_Fail_01";
    static constexpr Name AccountJewelEnchantSuccessSoundPath =
        "Prefabs/SND/UI/Jingle/UI_Jingle_Cube_Mastery_Upgrade_success_01";
    static constexpr Name AccountJewelEnchantFailSoundPath =
        "Prefabs/SND/UI/Jingle/UI_Jingle_Cube_Mastery_Upgrade_Fail_01";
    static constexpr Name ResultWinSoundPath = "Prefabs/SND/UI/UI_Fx_Battle_Result_Win_01";
    static constexpr Name ResultLoseSoundPath = "Prefabs/SND/UI/UI_Fx_Battle_Result_Lose_01";
    static constexpr Name ResultRewardWinSoundPath = "Prefabs/SND/UI/UI_Fx_Exp_Result_Win_01";
    static constexpr Name ResultRewardLoseSoundPath = "Prefabs/SND/UI/UI_Fx_Exp_Result_Lose_01";
    static constexpr Name ResultRewardExpSoundPath = "Prefabs/SND/UI/UI_Fx_Get_Exp_01";
    static constexpr Name LobbyZoomInSoundPath = "Prefabs/SND/UI/UI_Fx_Lobby_Zoom_In";
    static constexpr Name TierNumberUpSoundPath = "Prefabs/SND/UI/UI_Fx_Grade_Number_Up_01";
    static constexpr Name PracticeModeEntranceSoundPath = "Prefabs/SND/UI/UI_Fx_PracticeMode_Entrance_01";
    static constexpr Name TutorialGuideSoundPath = "Prefabs/SND/UI/UI_Fx_Tutorial_Guide_Popup_01";
    static constexpr Name TypingTextSoundPath = "Prefabs/SND/UI/UI_Fx_Tutorial_Guide_Text_01";
    static constexpr Name ControllerItemEquip = "Prefabs/snd/ui/UI_FX_Controller_Connect_01";
    static constexpr Name ControllerItemUnEquip = "Prefabs/snd/ui/UI_FX_Controller_DisConnect_01";
    static constexpr Name GachaLoop = "Prefabs/snd/ui/UI_Fx_Gacha_Loop_01",
                          GachaResult = "Prefabs/snd/ui/UI_Fx_Gacha_Cartridge_Result_01";
    static constexpr Name GachaGetFighter = "Prefabs/snd/ui/UI_Fx_Gacha_Summon_Result_01";
    static constexpr Name GachaBGM1 = "Prefabs/snd/bgm/BGM_Gacha_Common_01",
                          GachaBGM2 = "Prefabs/snd/bgm/BGM_Gacha_Common_02";
    static constexpr Name Announce_CountSound[] = {
        // the voices for one to ten
        "prefabs/snd/voice/announce/announce_one",   "prefabs/snd/voice/announce/announce_two",
        "prefabs/snd/voice/announce/announce_three", "prefabs/snd/voice/announce/announce_four",
        "prefabs/snd/voice/announce/announce_five",  "prefabs/snd/voice/announce/announce_six",
        "prefabs/snd/voice/announce/announce_seven", "prefabs/snd/voice/announce/announce_eight",
        "prefabs/snd/voice/announce/announce_nine",  "prefabs/snd/voice/announce/announce_ten",
    };

    // --- Atlases ---
    static constexpr Name CanvasAtlas_Achievement = "Atlas_Achievement", CanvasAtlas_Common = "Atlas_Common";
    static constexpr Name CanvasAtlas_ControlSetting = "Atlas_ControlSetting",
                          CanvasAtlas_FighterInfo = "Atlas_FighterInfo";
    static constexpr Name CanvasAtlas_FighterList = "Atlas_FighterList",
                          CanvasAtlas_FighterMastery = "Atlas_FighterMastery";
    static constexpr Name CanvasAtlas_InGame = "Atlas_InGame", CanvasAtlas_InGameText = "Atlas_InGameText";
    static constexpr Name CanvasAtlas_Lobby = "Atlas_Lobby", CanvasAtlas_Profile = "Atlas_Profile";
    static constexpr Name CanvasAtlas_Quickmenu = "Atlas_Quickmenu", CanvasAtlas_Result = "Atlas_Result";
    static constexpr Name CanvasAtlas_SingleMatchLobby = "Atlas_SingleMatchLobby";
    static constexpr Name CanvasAtlas_SingleMatchReady = "Atlas_SingleMatchReady";
    static constexpr Name CanvasAtlas_TierIcon = "Atlas_TierIcon", CanvasAtlas_Wallet = "Atlas_Wallet";

    // --- Effects ---
    static constexpr Name FX_Com_Root = "Prefabs/Effect/Common/Fx_Root";
    static constexpr Name FX_Com_Guard_FullPath = "Prefabs/Effect/Common/Fx_Com_Guard01_Damage";
    static constexpr Name FX_Com_Guard_Invert_FullPath = "Prefabs/Effect/Common/Fx_Com_Guard01_Damage_Invert";
    static constexpr Name FX_GuardCrash_FullPath = "Prefabs/Effect/Common/Fx_Com_Guard01_Crush";
    static constexpr Name FX_SuperArmor_Crash_FullPath = FX_GuardCrash_FullPath;
    static constexpr Name FX_EmergencyRoll_FullPath = "Prefabs/Effect/Common/Fx_Escape_Roll";
    static constexpr Name FX_ChargingMax_FullPath = "Prefabs/Effect/Common/Fx_Skill_Charge_Max_Start";
    static constexpr Name FX_MaxModeLoop = "Prefabs/Effect/Common/Fx_Skill_MaxMode_Loop";
    static constexpr Name FX_Rating_Star_FullPath = "Prefabs/Effect/Common/Fx_Rating_{0}Star_{1}";

    // --- Tags of texts, and values of the game ---
    static constexpr Name FailCatchImpact = "System.SkillType.CatchImpact.Name",
                          FailLinkedImpact = "System.SkillType.LinkedImpact.Name";
    static constexpr Name FailHoldImpact = "System.SkillType.HoldImpact.Name",
                          SystemTextStuck = "System.SkillType.Stuck.Name";
    static constexpr Name SystemTextSuperArmor = "System.SkillType.SuperArmor.Name";
    static constexpr Name SystemTextSkillPriority = "System.SkillType.SkillPriority.Name";
    static constexpr Name SystemTextSkillIgnore = "System.SkillType.SkillIgnore.Name";
    static constexpr Name RevivalBuffIndexString = "Buff.Common.Continue_Invulnerable";
    static constexpr Name RegionCode_HongKong = "HK", RegionCode_Taiwan = "TW", FESGACHA_ATTRIBUTE = "3";
    static constexpr Name SkillEffectUpdateScale = "UpdateSkillEffectScale", ZERO = "0";

    // --- Texts in the player's language ---
    static std::string SystemWarning02(); // titles of warnings
    static std::string SystemWarning08();
    static std::string NoticeBlock();                   // a feature that is blocked for now
    static std::string NotUseString();                  // the choice of nothing
    static std::string GetDayOfWeekString(int32_t day); // 0 Sunday to 6 Saturday
    static std::string GetKeyCodeName(Key key);
    static std::string GetKeySettingName(KeySettingType type);
    static std::string GetControllerStatShortName(ControllerItemStatType type);

    static std::string IntToDispalyString(int32_t amount) { return LongToDispalyString(amount); }

    static std::string LongToDispalyString(int64_t amount); // as money is written

    // --- Names of pictures, sounds and files; empty where there is none ---
    static std::string GetTierSpriteName(AccountTierGrade grade);
    static std::string GetDivisionSpriteName(int32_t division);
    static std::string GetTierSeasonOverFxSoundPath(AccountTierGrade grade);
    static std::string GetTierSeasonOverJingleSoundPath(AccountTierGrade grade);
    static std::string GetTierChangeFxSoundPath(AccountTierGrade next); // of the way up to that grade
    static std::string ConvertThumbnail_ByPreset(std::string_view thumbnail, int32_t preset);
    static std::string GetResourcePathByCountry(std::string_view pattern); // {0}: the folder, which all countries share
    static std::string BuiltinStringTablePath(std::string_view languageName);
    static std::string BuiltinAllowedCharactersPath(LanguageManager_eLanguage language);
};
