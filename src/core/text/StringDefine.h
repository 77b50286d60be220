#pragma once
#include "core/ids.h"

#include <string>
#include <string_view>

// The names and paths that the code shares with the content, and functions that build short texts and paths. Many of
// the names are never read, such as GuardSoundPath.
struct StringDefine {
    using Name = std::string_view;

    // These are the states and parameters of animators.
    static constexpr Name Appearance = "Appearance";
    static constexpr Name GoToIdle = "GoToIdle";
    static constexpr Name Idle = "Idle";
    static constexpr Name IdleBattle = "Idle_Battle";
    static constexpr Name Jump = "Jump";
    static constexpr Name Jump_Start = "Jump_Start";
    static constexpr Name Jump_Double = "Jump_Double";
    static constexpr Name RunJump = "RunJump";
    static constexpr Name Run = "Run";
    static constexpr Name Walk = "Walk";
    static constexpr Name Falling = "Falling";
    static constexpr Name Ground = "Ground";
    static constexpr Name Forward = "Forward";
    static constexpr Name X_Combo01 = "X_Combo01";
    static constexpr Name X_Combo02 = "X_Combo02";
    static constexpr Name X_Combo03 = "X_Combo03";
    static constexpr Name X_Combo04 = "X_Combo04";
    static constexpr Name Attack = "Attack";
    static constexpr Name Jump_Attack1 = "Jump_Attack1";
    static constexpr Name Jump_Attack2 = "Jump_Attack2";
    static constexpr Name Skill_Combo = "Skill_Combo";
    static constexpr Name StrikerTime = "StrikerTime";
    static constexpr Name Common = "Common";
    static constexpr Name Select = "Select";
    static constexpr Name Guard = "Guard";
    static constexpr Name Roll = "Roll";
    static constexpr Name BackStep = "Back_Step";
    static constexpr Name Dodge_Up = "Dodge_Up";
    static constexpr Name Dodge_Down = "Dodge_Down";
    static constexpr Name Damage = "Damage";
    static constexpr Name Stun = "Stun";
    static constexpr Name Dead = "Dead";
    static constexpr Name DeadMonster = "Dead";
    static constexpr Name Disappear = "Disappear";
    static constexpr Name KnockBack = "KnockBack";
    static constexpr Name KnockBackLoop = "KnockBack_Loop";
    static constexpr Name KnockBack_Recover = "KnockBack_Recover";
    static constexpr Name KnockDown01 = "KnockDown01";
    static constexpr Name KnockDown01_Recover = "KnockDown01_Recover";
    static constexpr Name KnockDown02 = "KnockDown02";
    static constexpr Name KnockDown02_Recover = "KnockDown02_Recover";
    static constexpr Name Float_Start = "Float_Start";
    static constexpr Name Float_End = "Float_End";
    static constexpr Name Float_Bounce = "Float_Bounce";
    static constexpr Name DownRecover = "DownRecover";
    static constexpr Name WakeUp = "WakeUp";
    static constexpr Name Tag_In = "Tag_In";
    static constexpr Name Tag_Out = "Tag_Out";
    static constexpr Name Intro = "Intro";
    static constexpr Name Ride = "Ride";
    static constexpr Name Ride_Attack = "Ride_Attack";
    static constexpr Name Ride_KnockDown = "Ride_KnockDown";
    static constexpr Name Sit = "Sit";
    static constexpr Name CurrentSpeed = "CurrentSpeed";
    static constexpr Name Speed = "Speed";
    static constexpr Name LeftUser = "Left";
    static constexpr Name RightUser = "Right";
    static constexpr Name GalleryIdle = "Gallery_Idle";
    static constexpr Name GalleryWin = "Gallery_Win";
    static constexpr Name GalleryFail = "Gallery_Fail";
    static constexpr Name GalleryDead = "Gallery_Dead";

    // These are the layers of scene objects.
    static constexpr Name Layer_Default = "Default";
    static constexpr Name Layer_Map = "Map";
    static constexpr Name Layer_Ground = "Ground";
    static constexpr Name Layer_Obstacle = "Obstacle";
    static constexpr Name Layer_Wall = "Wall";
    static constexpr Name Layer_Wall_VS = "Wall_VS";
    static constexpr Name Layer_WallMonster = "Wall_Monster";
    static constexpr Name Layer_TriggerWall = "TriggerWall";
    static constexpr Name Layer_Shadow = "Shadow";
    static constexpr Name Layer_Event = "Event";
    static constexpr Name Layer_Effect = "Effect";
    static constexpr Name Layer_Character = "Character";
    static constexpr Name Layer_Projectile = "Projectile";
    static constexpr Name Layer_UI = "UI";
    static constexpr Name Layer_Popup = "Popup";
    static constexpr Name Layer_Monster_Normal = "Monster_Normal";
    static constexpr Name Layer_Monster_Elite = "Monster_Elite";
    static constexpr Name Layer_Monster_SubBoss = "Monster_SubBoss";
    static constexpr Name Layer_Monster_MainBoss = "Monster_MainBoss";
    static constexpr Name Layer_Monster_RaidBoss = "Monster_RaidBoss";
    static constexpr Name Layer_Monster_BossMode = "Monster_BossMode";
    static constexpr Name Layer_SkillImpactInfo = "SkillImpactInfo";
    static constexpr Name Layer_SkillImpactCatch = "SkillImpactCatch";
    static constexpr Name Layer_SkillImpactCounter = "SkillImpactCounter";

    // These are shaders and material properties. A fighter that fades out switches to the "Dissolve" variant of its
    // shader.
    static constexpr Name CharacterShader = "Ombrine/CharacterShader_Final_v2";
    static constexpr Name CharacterShaderDissolve = "Ombrine/CharacterShader_Final_v2_Whiteout_Opacity";
    static constexpr Name CharacterShaderV3 = "Ombrine/Character V3";
    static constexpr Name CharacterShaderV3Dissolve = "Ombrine/Character V3 Opacity";
    static constexpr Name MetalCharacterShader = "MatCap/Bumped/Textured Metalic";
    static constexpr Name MetalCharacterDissolve = "MatCap/Bumped/Textured Metalic Whiteout Opacity";
    static constexpr Name CharacterMeshShadow = "CharacterMeshShadow";
    static constexpr Name ShaderListPath = "Prefabs/ShaderList/ShaderList";
    static constexpr Name Shader_TintColor = "_TintColor";
    static constexpr Name Shader_TintAmount = "_TintAmount";

    // These name the objects of a stage, the cameras and the controllers.
    static constexpr Name Root = "root";
    static constexpr Name MeshRoot = "meshroot";
    static constexpr Name Bip001 = "Bip001";
    static constexpr Name Headname = "Headname";

    // The bone that moves a fighter.
    static constexpr Name ActorTranslate = "Translate";

    static constexpr Name InGameStartPositionLeft = "StartPositionLeft";
    static constexpr Name InGameStartPositionRight = "StartPositionRight";
    static constexpr Name InGameStartPositionGuardLeft = "StartPositionGuardLeft";
    static constexpr Name InGameStartPositionGuardRight = "StartPositionGuardRight";
    static constexpr Name MovingWallTag = "MovingWall";
    static constexpr Name Moving_Wall = "Prefabs/Wall/MovingWall";
    static constexpr Name CameraPath = "Prefabs/Camera/";
    static constexpr Name SceneMultiDuelCamera = "Camera_InGame_VS_2";
    static constexpr Name DefaultInGameCameraPath = "Prefabs/Camera/Camera_InGame_Default";
    static constexpr Name SkillPreviewCamera = "Prefabs/Camera/Camera_Skill_Preview";
    static constexpr Name SkillCameraFullPath = "Prefabs/Camera/SkillCamera";
    static constexpr Name Camera_Root = "Prefabs/Camera/Camera_Root";
    static constexpr Name VYRControllerPath = "Prefabs/Controller";
    static constexpr Name VYRCharacterController = "VYRCharacterController";
    static constexpr Name VYRCharacterControllerManually = "VYRCharacterControllerManually";
    static constexpr Name VYRPetController = "VYRPetController";
    static constexpr Name CatchSkillController = "CatchSkill";
    static constexpr Name AnimationCameraController = "AnimationCamera";
    static constexpr Name BehaviourTreePath_Auto = "_Auto";
    static constexpr Name BehaviourTreePath_VS = "_VS";

    // These are resource folders, and the templates and texts of the user interface.
    static constexpr Name ResourcesDirectory = "Resources/";
    static constexpr Name ResourcesAssetsDirectory = "ResourcesAssets/";
    static constexpr Name StreamingAssetsDirectory = "StreamingAssets/";
    static constexpr Name AssetsDirectory = "Assets/";
    static constexpr Name AssetBundleDirectory = "Resources_AssetBundles/";
    static constexpr Name DefaultLoadingFullPath = "images/loading_default.jpg";
    static constexpr Name ResourcesUIPath = "ResourcesAssets/UI";
    static constexpr Name UI_Root_ResourcePath = "ResourcesAssets/UI/UIRoot";
    static constexpr Name FontManagerPath = "ResourcesAssets/UI/FontManager";
    static constexpr Name NetworkErrorPopupPath = "ResourcesAssets/UI/P_NetworkError_canvas";
    static constexpr Name InGameEffectListFullPath = "ResourcesAssets/UI/InGameEffectList";
    static constexpr Name FX_UI_Touch_ResourcePath = "Resources/Effects/P_UI_Touch_FX_Canvas";
    static constexpr Name CanvasGamePath = "Prefabs/UI_Data/Canvas_Game";
    static constexpr Name UIGamePath = "Prefabs/UI_Data/UI_Game";
    static constexpr Name UIUnitPath = "Prefabs/UI_Data/Canvas_Unit";
    static constexpr Name UICommonUnitPath = "Prefabs/UI_Data/UGUI_Unit/common";
    static constexpr Name UIAtlasFullPath = "Prefabs/UI_Data/UGUI_Atlas/";
    static constexpr Name UISpineCharacterPath = "Prefabs/SpineCharacter";
    static constexpr Name UIKOFinaleEffectTemplatePath = "Prefabs/UI_Data/UI_Game/P_FinaleEffect_KO";
    static constexpr Name UIAllKillEffectPaefabPath = "Prefabs/UI_Data/UI_Game/P_FinaleEffect_AllKill";
    static constexpr Name UIMissionClearEffectPaefabPath = "Prefabs/UI_Data/UI_Game/P_FinaleEffect_MissionClear";
    static constexpr Name UIFinalEffectPanelTemplatePsth = "Prefabs/Effect/UI/InGame/Fx_Ko_EffectPanel";
    static constexpr Name VideoPlayerPath = "VideoPlayer/VideoPlayer";
    static constexpr Name BuiltinAllowedCharactersName_Ko = "BuiltinTable/AllowedCharacters_Kor";
    static constexpr Name BuiltinAllowedCharactersName_ja = "BuiltinTable/AllowedCharacters";
    static constexpr Name BuiltinProhibitedRegExPath = "ResourcesAssets/BuiltinTable/ProhibitedCharacters";
    static constexpr Name DownloadTextEng = "Downloading...";
    static constexpr Name DownloadTextJpn = "ダウンロード中...";

    // These name the development version and the file lists of an update.
    static constexpr Name DEV_VERSION = "0.0.0";
    static constexpr Name SNAPSHOT_Fullbundles = "fullbundles.snapshot";
    static constexpr Name SNAPSHOT_GrowthTutorial = "snapshot_gtuto.lst";
    static constexpr Name SNAPSHOT_GrowthTutorialOnly = "snapshot_gtuto_only.lst";
    static constexpr Name SNAPSHOT_BattleTutorial = "snapshot_btuto.lst";

    // These are the paths of sounds and sound lists.
    static constexpr Name SoundListFilePath = "sound/soundlist";
    static constexpr Name SoundListFileFullPath = "assets/Resources/sound/soundlist.bytes";
    static constexpr Name SoundListAssetFullPath = "prefabs/snd/soundlist";
    static constexpr Name AssetSoundListFileFullPath = "assets/Resources_AssetBundles/prefabs/snd/soundlist.txt";
    static constexpr Name SoundPath = "prefabs/snd";
    static constexpr Name SoundFullPath = "assets/resources_assetbundles/prefabs/snd";
    static constexpr Name BGMSoundPath = "prefabs/snd/bgm";
    static constexpr Name BGMSoundFullPath = "assets/resources_assetbundles/prefabs/snd/bgm";
    static constexpr Name VoiceSoundPath = "prefabs/snd/voice";
    static constexpr Name VoiceSoundFullPath = "assets/resources_assetbundles/prefabs/snd/voice";
    static constexpr Name DialogueSoundPath = "prefabs/snd/dialogue";
    static constexpr Name DialogueSoundFullPath = "assets/resources_assetbundles/prefabs/snd/dialogue";
    static constexpr Name BuiltinSoundPath = "resourcesassets/ui";
    static constexpr Name BuiltinSoundFullPath = "assets/resources_assetbundles/resourcesassets/ui";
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
    static constexpr Name GachaLoop = "Prefabs/snd/ui/UI_Fx_Gacha_Loop_01";
    static constexpr Name GachaResult = "Prefabs/snd/ui/UI_Fx_Gacha_Cartridge_Result_01";
    static constexpr Name GachaGetFighter = "Prefabs/snd/ui/UI_Fx_Gacha_Summon_Result_01";
    static constexpr Name GachaBGM1 = "Prefabs/snd/bgm/BGM_Gacha_Common_01";
    static constexpr Name GachaBGM2 = "Prefabs/snd/bgm/BGM_Gacha_Common_02";

    // The announcer's voice for the numbers one to ten. Index 0 is "one".
    static constexpr Name Announce_CountSound[] = {
        "prefabs/snd/voice/announce/announce_one",   "prefabs/snd/voice/announce/announce_two",
        "prefabs/snd/voice/announce/announce_three", "prefabs/snd/voice/announce/announce_four",
        "prefabs/snd/voice/announce/announce_five",  "prefabs/snd/voice/announce/announce_six",
        "prefabs/snd/voice/announce/announce_seven", "prefabs/snd/voice/announce/announce_eight",
        "prefabs/snd/voice/announce/announce_nine",  "prefabs/snd/voice/announce/announce_ten",
    };

    // These are the names of sprite atlases.
    static constexpr Name CanvasAtlas_Achievement = "Atlas_Achievement";
    static constexpr Name CanvasAtlas_Common = "Atlas_Common";
    static constexpr Name CanvasAtlas_ControlSetting = "Atlas_ControlSetting";
    static constexpr Name CanvasAtlas_FighterInfo = "Atlas_FighterInfo";
    static constexpr Name CanvasAtlas_FighterList = "Atlas_FighterList";
    static constexpr Name CanvasAtlas_FighterMastery = "Atlas_FighterMastery";
    static constexpr Name CanvasAtlas_InGame = "Atlas_InGame";
    static constexpr Name CanvasAtlas_InGameText = "Atlas_InGameText";
    static constexpr Name CanvasAtlas_Lobby = "Atlas_Lobby";
    static constexpr Name CanvasAtlas_Profile = "Atlas_Profile";
    static constexpr Name CanvasAtlas_Quickmenu = "Atlas_Quickmenu";
    static constexpr Name CanvasAtlas_Result = "Atlas_Result";
    static constexpr Name CanvasAtlas_SingleMatchLobby = "Atlas_SingleMatchLobby";
    static constexpr Name CanvasAtlas_SingleMatchReady = "Atlas_SingleMatchReady";
    static constexpr Name CanvasAtlas_TierIcon = "Atlas_TierIcon";
    static constexpr Name CanvasAtlas_Wallet = "Atlas_Wallet";

    // These are the paths of effect templates.
    static constexpr Name FX_Com_Root = "Prefabs/Effect/Common/Fx_Root";
    static constexpr Name FX_Com_Guard_FullPath = "Prefabs/Effect/Common/Fx_Com_Guard01_Damage";
    static constexpr Name FX_Com_Guard_Invert_FullPath = "Prefabs/Effect/Common/Fx_Com_Guard01_Damage_Invert";
    static constexpr Name FX_GuardCrash_FullPath = "Prefabs/Effect/Common/Fx_Com_Guard01_Crush";
    static constexpr Name FX_SuperArmor_Crash_FullPath = FX_GuardCrash_FullPath;
    static constexpr Name FX_EmergencyRoll_FullPath = "Prefabs/Effect/Common/Fx_Escape_Roll";
    static constexpr Name FX_ChargingMax_FullPath = "Prefabs/Effect/Common/Fx_Skill_Charge_Max_Start";
    static constexpr Name FX_MaxModeLoop = "Prefabs/Effect/Common/Fx_Skill_MaxMode_Loop";
    static constexpr Name FX_Rating_Star_FullPath = "Prefabs/Effect/Common/Fx_Rating_{0}Star_{1}";

    // These are tags of localised texts.
    static constexpr Name FailCatchImpact = "System.SkillType.CatchImpact.Name";
    static constexpr Name FailLinkedImpact = "System.SkillType.LinkedImpact.Name";
    static constexpr Name FailHoldImpact = "System.SkillType.HoldImpact.Name";
    static constexpr Name SystemTextStuck = "System.SkillType.Stuck.Name";
    static constexpr Name SystemTextSuperArmor = "System.SkillType.SuperArmor.Name";
    static constexpr Name SystemTextSkillPriority = "System.SkillType.SkillPriority.Name";
    static constexpr Name SystemTextSkillIgnore = "System.SkillType.SkillIgnore.Name";

    // These are identifiers and other fixed values of the game.
    static constexpr Name RevivalBuffIndexString = "Buff.Common.Continue_Invulnerable";
    static constexpr Name RegionCode_HongKong = "HK";
    static constexpr Name RegionCode_Taiwan = "TW";
    static constexpr Name FESGACHA_ATTRIBUTE = "3";
    static constexpr Name SkillEffectUpdateScale = "UpdateSkillEffectScale";
    static constexpr Name ZERO = "0";

    // SystemWarning02 and SystemWarning08 return titles for warning popups, in the player's language.
    static std::string SystemWarning02();
    static std::string SystemWarning08();

    // Returns the notice that a feature is blocked for now.
    static std::string NoticeBlock();

    // Returns the label of the choice to use nothing. Nothing calls this yet.
    static std::string NotUseString();

    // Returns the localised name of a day from 0 (Sunday) to 6 (Saturday), or an empty string for another number.
    static std::string GetDayOfWeekString(int32_t day);

    // Returns the short label of a key, such as "ESC" or "Ctrl". Letters and signs are those that are printed on the
    // player's keyboard, so whoever shows one listens to KeyboardLayout::changed. Only the label for Key::None depends
    // on the language of the game.
    static std::string GetKeyCodeName(Key key);

    // Returns the localised name of an action in the key settings, or an empty string for an action that isn't listed
    // there.
    static std::string GetKeySettingName(KeySettingType type);

    // Returns the localised short name of a stat, or an empty string for a type that is out of range.
    static std::string GetControllerStatShortName(ControllerItemStatType type);

    // IntToDispalyString and LongToDispalyString format an amount of currency for the player's language.
    static std::string IntToDispalyString(int32_t amount) { return LongToDispalyString(amount); }

    static std::string LongToDispalyString(int64_t amount);

    // Returns an empty string for None and for an unknown grade.
    static std::string GetTierSpriteName(AccountTierGrade grade);

    // Returns an empty string unless `division` is 1 to 5.
    static std::string GetDivisionSpriteName(int32_t division);

    // The season-over sounds use "Unranked" for the grade None. The path is empty for an unknown grade.
    static std::string GetTierSeasonOverFxSoundPath(AccountTierGrade grade);
    static std::string GetTierSeasonOverJingleSoundPath(AccountTierGrade grade);

    // Returns the sound of a promotion to `next`, or an empty string unless `next` is Silver to Diamond.
    static std::string GetTierChangeFxSoundPath(AccountTierGrade next);

    // Returns the name of a preset's thumbnail. Preset 0 keeps the name, preset 1 appends "_2p", and so on.
    static std::string ConvertThumbnail_ByPreset(std::string_view thumbnail, int32_t preset);

    // Replaces {0} with the country's folder, which is "global" for every country.
    static std::string GetResourcePathByCountry(std::string_view pattern);

    // Returns the path of the string table that ships with the program.
    static std::string BuiltinStringTablePath(std::string_view languageName);

    // Returns the path of the list of allowed characters. Korean has its own list, and all other languages share one.
    static std::string BuiltinAllowedCharactersPath(LanguageManager_eLanguage language);

    // Nothing reads the names from here on, and the development content has only a few of these assets.

    // Shaders and textures.
    static constexpr std::string_view CharacterShaderV6 = "Ombrine/Character V6";
    static constexpr std::string_view MonsterShaderNormal = "Ombrine/Monster";
    static constexpr std::string_view MonsterShaderDissolve = "Ombrine/Monster Dissolve";
    static constexpr std::string_view DissolveRampMap = "Textures/DissolveRamp";
    static constexpr std::string_view DissolveBurnMap = "Textures/DissolveBurn";
    static constexpr std::string_view Outline = "Outline";

    // Objects of the stage, cameras and controllers.
    static constexpr std::string_view MirrorCameraFullPath = "Prefabs/Camera/MirrorCamera";
    static constexpr std::string_view CoopResultCamera = "Prefabs/Camera/Camera_Coop_Result";
    static constexpr std::string_view CameraWall = "Prefabs/Wall/CameraWall";
    static constexpr std::string_view TriggerMovingCameraWallFullPath = "Prefabs/Wall/TriggerMovingCameraWall";
    static constexpr std::string_view SceneMultiDuelTrigger = "MultiDuelTrigger";
    static constexpr std::string_view SceneMultiDuelMap = "MultiDuelMap";
    static constexpr std::string_view AwakenWingController = "AwakenWing";
    static constexpr std::string_view VYRAICharacterController = "VYRAICharacterController";
    static constexpr std::string_view HighRatingEffect = "HighRatingEffect";

    // Templates and folders of the interface.
    static constexpr std::string_view Canvas_ControllerAgent = "Canvas_ControllerAgent";
    static constexpr std::string_view Canvas_EntityID = "Canvas_EntityID";
    static constexpr std::string_view Canvas_BattleMonster = "Canvas_BattleMonster";
    static constexpr std::string_view InGameEffectListResourcePath = "UI/InGameEffectList";
    static constexpr std::string_view TitleUIPath = "ResourcesAssets/UI/Title";
    static constexpr std::string_view UITextureRootPath = "Prefabs/UI_Data/UI_Texture";
    static constexpr std::string_view UIThumbnailRootPath = "Prefabs/UI_Data/UI_Texture/Thumbnail";
    static constexpr std::string_view UIGuideTexturePath = "Prefabs/UI_Data/UI_Texture/Guide";
    static constexpr std::string_view UIBlackBackgroundPath = "Prefabs/UI_Data/UI_Texture/BlackBackground";

    // Sounds.
    static constexpr std::string_view NoticeOpenSound = "Prefabs/SND/UI/UI_Fx_Notice_Open_01";
    static constexpr std::string_view OpenSlide2Sound = "Prefabs/SND/UI/UI_Fx_Slide_Open_01";
    static constexpr std::string_view RelationshipEffectSound = "Prefabs/SND/UI/UI_Fx_Relationship_01";
    static constexpr std::string_view BannerSlideSound = "Prefabs/SND/UI/UI_Fx_Banner_Slide_01";
    static constexpr std::string_view AccountRankUpSoundPath = "Prefabs/SND/UI/UI_Fx_Account_RankUp_01";
    static constexpr std::string_view PopupWindowSound = "Prefabs/SND/UI/UI_Fx_Popup_Window_01";
    static constexpr std::string_view RewardStampSound = "Prefabs/SND/UI/UI_Fx_Reward_Stamp_01";
    static constexpr std::string_view CompleteMissionSound = "Prefabs/SND/UI/UI_Fx_Mission_Complete_01";
    static constexpr std::string_view EpicQuestBattleTimerSuccess = "Prefabs/SND/UI/UI_Fx_EpicQuest_Timer_Success_01";
    static constexpr std::string_view EpicQuestBattleTimerFail = "Prefabs/SND/UI/UI_Fx_EpicQuest_Timer_Fail_01";
    static constexpr std::string_view OptionVoice = "prefabs/snd/voice/Option_Sample";
    static constexpr std::string_view IntroBgmFullpath = "ResourcesAssets/UI/BGM_Intro_01";
    static constexpr std::string_view BerrierHitSoundPath = "Prefabs/SND/battle/Barrier_Hit_01";
    static constexpr std::string_view EscapeSkillSoundPath = "Prefabs/SND/battle/Escape_Skill_01";
    static constexpr std::string_view EffGetBuff01 = "Prefabs/SND/battle/Buff_Get_01";
    static constexpr std::string_view EffGetBuffLevelUp = "Prefabs/SND/battle/Buff_LevelUp_01";

    // Effects.
    static constexpr std::string_view FX_Com_GroggyFullPath = "Prefabs/Effect/Common/Fx_Com_Groggy";
    static constexpr std::string_view FX_WakeUp = "Prefabs/Effect/Common/Fx_WakeUp";
    static constexpr std::string_view FX_MonsterDie_FullPath = "Prefabs/Effect/Common/Fx_MonsterDie";
    static constexpr std::string_view FX_BossDie_FullPath = "Prefabs/Effect/Common/Fx_BossDie";
    static constexpr std::string_view FX_Wall_Effect_FullPath = "Prefabs/Effect/Common/Fx_Wall_Effect";
    static constexpr std::string_view FX_CollisionWallFullPath = "Prefabs/Effect/Common/Fx_CollisionWall";
    static constexpr std::string_view FX_CollisionWallFullPath2 = "Prefabs/Effect/Common/Fx_CollisionWall2";
    static constexpr std::string_view FX_Cancel = "Prefabs/Effect/Common/Fx_Cancel";
    static constexpr std::string_view FX_FeverEffect1 = "Prefabs/Effect/Common/Fx_FeverEffect1";
    static constexpr std::string_view FX_FeverEffect2 = "Prefabs/Effect/Common/Fx_FeverEffect2";
    static constexpr std::string_view FX_EscapeSkill = "Prefabs/Effect/Common/Fx_EscapeSkill";
    static constexpr std::string_view FX_CardPath = "Prefabs/Effect/UI/Card";
    static constexpr std::string_view FX_DuelTierEffect = "Prefabs/Effect/UI/Fx_DuelTier";
    static constexpr std::string_view Fx_V_FighterQuest_Select_Ft = "Prefabs/Effect/UI/Fx_V_FighterQuest_Select_Ft";
    static constexpr std::string_view Fx_V_FighterQuest_Select_CPU = "Prefabs/Effect/UI/Fx_V_FighterQuest_Select_CPU";
    static constexpr std::string_view Fx_V_GrowthMission_Frame = "Prefabs/Effect/UI/Fx_V_GrowthMission_Frame";
};
