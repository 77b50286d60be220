#pragma once
#include "core/ids.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "engine/base/Fwd.h"
#include "engine/math/Math.h"

namespace GameData {
struct ActorSoundData;
}

namespace TAV::Table::Protocol {
// A fighter: names, pictures, voices, and the numbers it fights with. Many of the columns are never read, such as
// characterName, pictureBookShow, and gravityWeightValue to dodgeCoolTime: guard and roll have theirs from baseGP on.
struct CharacterProto {
    int32_t characterIndex = 0;
    std::string characterIndexString; // text key of the card
    std::string characterNameTag;
    int32_t characterGroupIndex = 0;
    int32_t yearIndex = 0;
    float getHitAccPG = 0;
    int32_t synastryType = 0;
    std::string limitBreakItemIndexString;
    int32_t limitBreakItemIndex = 0;
    int32_t growthType = 0;
    int32_t levelingType = 0;
    int32_t characterStartGrade = 0;
    int32_t characterEndGrade = 0;
    int32_t characterSkillSetIndex = 0;
    int32_t evolveSetType = 0;
    int32_t coreBoardIndex = 0;
    int32_t purpleCoreBoardIndex = 0;
    CharacterSize characterSize{}; // chooses the spawn points that fit
    float move = 0;                // metres a second
    int32_t gravityWeightValue = 0;
    int32_t guardGuageBase = 0;
    int32_t guardGuagePerLv = 0;
    int32_t guardRateBase = 0;
    float guardCoolTime = 0;
    int32_t dodgeCoolTime = 0;
    int32_t dodgeUsePG = 0;
    std::string attribute; // names with commas between
    std::string attributeDescriptionTag;
    std::string attributeDescription;
    std::string thumbnailBig;
    std::string thumbnailBigAngry;
    std::string thumbnailBigLaugh;
    std::string thumbnailBigShyness;
    std::string thumbnailBigSulky;
    std::string thumbnailBigEtc;
    std::string thumbnailSmall;
    std::string thumbnailMicro;
    std::string characterSpine;
    std::string characterCoreBoard;
    std::string characterDescriptionTag;
    std::string characterHelperSkill;
    int32_t characterEnableReaction = 0; // 0 = reacts to hits
    int32_t characterEnablePush = 0;     // 0 = can be pushed
    float characterHelperAttack = 0;
    int32_t pictureBookShow = 0;
    int32_t pictureBookShowSortOrder = 0;
    std::string profileIndexString;
    int32_t profileIndex = 0;
    int32_t sideStoryIndex01 = 0;
    int32_t sideStoryIndex02 = 0;
    int32_t sideStoryIndex03 = 0;
    int32_t fateStoryIndex01 = 0;
    int32_t fateStoryIndex02 = 0;
    int32_t fateStoryIndex03 = 0;
    std::string needFighterForfateStory01;
    std::string needFighterForfateStory02;
    std::string needFighterForfateStory03;
    float effectSize = 0;
    std::string synastryTypeTag;
    int32_t comboEffectGroup = 0; // of ComboEffectGroupTable
    float characterKnockdownKeepTime = 0;
    std::string characterHelperVoice;
    std::string damageSoundType;
    std::string characterMeshTemplate;
    int32_t dropSettingGroup = 0;
    int32_t aiGroup = 0;
    int32_t characterLookPreset = 0;
    int32_t tagAlertGroupIndex = 0;
    std::string thumbnailMiddle;
    std::string getCharacterSound;
    int32_t affectionBonusGroup = 0;
    std::string replaceEffectSound01;
    std::string replaceEffectSound02;
    std::string replaceEffectSound03;
    std::string spineBackGroundImage;
    int32_t enableReposition = 0;
    int32_t characterLimitBreakGroup = 0;
    CharacterType statType{};
    std::string characterShortNameTag;
    std::string materialType;
    std::string damageVoice01;
    std::string damageVoice02;
    std::string damageVoice03;
    std::string deadVoice01;
    std::string deadVoice02;
    std::string deadVoice03;
    int32_t supporterRelationGroup = 0;
    std::string characterBgm;
    std::string characterTeamBgm;
    int32_t guardProbability = 0;
    int32_t guardTime = 0;
    int32_t rollProbability = 0;
    std::string damageVoice04;
    std::string damageVoice05;
    int32_t damageVoiceRate01 = 0; // of 10000, like all voice rates
    int32_t damageVoiceRate02 = 0;
    int32_t damageVoiceRate03 = 0;
    int32_t damageVoiceRate04 = 0;
    int32_t damageVoiceRate05 = 0;
    std::string deadVoice04;
    std::string deadVoice05;
    int32_t deadVoiceRate01 = 0;
    int32_t deadVoiceRate02 = 0;
    int32_t deadVoiceRate03 = 0;
    int32_t deadVoiceRate04 = 0;
    int32_t deadVoiceRate05 = 0;
    std::string floatVoice01;
    std::string floatVoice02;
    std::string floatVoice03;
    std::string floatVoice04;
    std::string floatVoice05;
    int32_t floatVoiceRate01 = 0;
    int32_t floatVoiceRate02 = 0;
    int32_t floatVoiceRate03 = 0;
    int32_t floatVoiceRate04 = 0;
    int32_t floatVoiceRate05 = 0;
    std::string knockBackVoice01;
    std::string knockBackVoice02;
    std::string knockBackVoice03;
    std::string knockBackVoice04;
    std::string knockBackVoice05;
    int32_t knockBackVoiceRate01 = 0;
    int32_t knockBackVoiceRate02 = 0;
    int32_t knockBackVoiceRate03 = 0;
    int32_t knockBackVoiceRate04 = 0;
    int32_t knockBackVoiceRate05 = 0;
    std::string knockDownVoice01;
    std::string knockDownVoice02;
    std::string knockDownVoice03;
    std::string knockDownVoice04;
    std::string knockDownVoice05;
    int32_t knockDownRate01 = 0;
    int32_t knockDownRate02 = 0;
    int32_t knockDownRate03 = 0;
    int32_t knockDownRate04 = 0;
    int32_t knockDownRate05 = 0;
    int32_t collectionRewardGroupIndex = 0;
    int32_t enableKnockBackDead = 0; // 0 = is knocked back when it dies
    int32_t voiceIndex = 0;
    std::string downRevision;
    float ultimateSkillTexturePosX = 0;
    float ultimateSkillTexturePosY = 0;
    int32_t spineTouchFrame = 0; // ms
    std::string getCharacterSound01;
    std::string getCharacterSound02;
    std::string tagInVoice01;
    std::string tagInVoice02;
    std::string tagInVoice03;
    int64_t pictureBookShowStartTime = 0;
    int32_t characterEventGroupIndex = 0;
    int32_t frameGrade = 0;
    int32_t collectionGroupIndex = 0;
    int32_t teamCollectionIndex = 0;
    CharacterYearCategory yearCategory{};
    std::string statTypeTag;
    int32_t awakenWingIndex = 0;
    std::string wingOffSet;   // x,y,z
    std::string wingRotation; // x,y,z
    float wingScaleRatio = 0;
    int32_t operateScheduleUse = 0;
    int32_t awakenCoreBoardIndex = 0;
    int32_t craftIndex = 0;
    int32_t collectionYearIndex = 0;
    int32_t awakenYearIndex = 0;
    int32_t unused = 0;
    int32_t characterGradeIndex = 0;
    std::string characterName;
    std::string characterNameShort;
    std::string characterNameEng;
    int32_t characterType = 0;
    int32_t yearNameIndex = 0;
    int32_t minable = 0;
    int32_t baseGP = 0;                 // guard points
    int32_t recoveryGP = 0;             // guard points that come back at a time
    float recoveryTimeGP = 0;           // seconds between two times
    float delayGP = 0;                  // seconds from the end of the guard to the first time
    int32_t maxRP = 0;                  // rage points
    int32_t fighterIncreaseRP = 0;      // rage points for each hit, of the one who hits and of the one who is hit
    int32_t fighterIncreaseGuardRP = 0; // the same for a hit that is guarded
    float coolTimeRoll = 0;             // seconds
    int32_t startInvincibleRoll = 0;    // frames of the roll, like the end. See RollActionData.h: it begins at once
    int32_t endInvincibleRoll = 0;
    float frameRateRoll = 0;      // a factor on the roll's animation speed
    float distanceRoll = 0;       // metres
    float coolTimeRollEscape = 0; // seconds; this and the rest are those of the emergency roll
    int32_t startInvincibleRollEscape = 0;
    int32_t endInvincibleRollEscape = 0;
    float frameRateRollEscape = 0;
    float distanceRollEscape = 0; // metres
    int32_t masteryGroupIndex = 0;
    int32_t masteryPassiveGroupIndex = 0;

    int32_t index() const { return characterIndex; }

    std::string name() const { return FormatTag(characterNameTag); }

    std::string shortName() const { return FormatTag(characterShortNameTag); }

    std::string description() const { return FormatTag(characterDescriptionTag); }

    std::string speech() const { return FormatTag(characterHelperVoice); }

    std::string typeName() const { return FormatTag(synastryTypeTag); }

    CharacterType FighterType() const { return statType; }

    float CharacterDownKeepTime() const { return characterKnockdownKeepTime; }

    const std::string& SoundGroupType() const { return damageSoundType; }

    // These are the paths of the columns, completed with the folder of the country.
    std::string ThumbnailMiddle() const { return StringDefine::GetResourcePathByCountry(thumbnailMiddle); }

    std::string ThumbnailSmall() const { return StringDefine::GetResourcePathByCountry(thumbnailSmall); }

    std::string ThumbnailMicro() const { return StringDefine::GetResourcePathByCountry(thumbnailMicro); }

    std::string GetCharacterSound01() const { return StringDefine::GetResourcePathByCountry(getCharacterSound01); }

    std::string GetCharacterSound02() const { return StringDefine::GetResourcePathByCountry(getCharacterSound02); }

    std::string templateSpineFullPath() const { return StringDefine::GetResourcePathByCountry(characterSpine); }

    // The big picture is the middle one: the column `thumbnailBig` is not used.
    std::string ThumbnailBig() const { return ThumbnailMiddle(); }

    const std::string& templateSpineBgFullPath() const { return spineBackGroundImage; }

    std::string templateSpineAssetName() const;
    std::string templateSpineBundleName() const;

    const std::string& BGM() const { return characterBgm.empty() ? characterTeamBgm : characterBgm; }

    CharacterYearCategory YearCategoryForAwaken() const { return yearCategory; }

    bool IsOpenCharacter() const { return pictureBookShow != 0; }

    // The names in `attribute`, untrimmed and with empty ones kept. An empty column has no names.
    std::vector<std::string_view> attributes() const;

    // Each call makes a new list, without the voices that have no path or no chance.
    std::vector<GameData::ActorSoundData> DamageVoices() const;
    std::vector<GameData::ActorSoundData> DeadVoices() const;
    std::vector<GameData::ActorSoundData> FloatStartVoices() const;
    std::vector<GameData::ActorSoundData> KnockBackVoices() const;
    std::vector<GameData::ActorSoundData> KnockDownVoices() const;

    // Stops `source`, which may be null, and plays the voice with which a screen presents the fighter.
    void PlayGetCharacterSound01(AudioSource* source, float delay) const;

    // Nothing calls these yet.

    const std::string& nameString() const { return characterIndexString; }

    int32_t skillSetIndex() const { return characterSkillSetIndex; }

    float rollPG() const { return static_cast<float>(dodgeUsePG); }

    const std::string& DownRevisionBuff() const { return downRevision; }

    const std::string& characterHelperSkillIndexStringHash() const { return characterHelperSkill; }

    // In seconds.
    float SpineTouchFrame() const { return spineTouchFrame * 0.001f; }

    int32_t CollectionYearIndex() const { return collectionYearIndex ? collectionYearIndex : yearIndex; }

    int32_t AwakenYearIndex() const { return awakenYearIndex ? awakenYearIndex : yearIndex; }

    int32_t YearIndexForMark() const { return AwakenYearIndex(); }

    bool UseOperateSchedule() const { return operateScheduleUse == 1; }

    // Guest fighters count as the second category here, but not in YearCategoryForAwaken.
    CharacterYearCategory YearCategory() const;

    std::string templateSpineBgAssetName() const;
    std::string templateSpineBgBundleName() const;

    // A column that is no vector gives zero.
    Vec3 WingOffSet() const;
    Vec3 WingRotation() const;

    // Like PlayGetCharacterSound01, with the fighter's other voice.
    void PlayGetCharacterSound02(AudioSource* source, float delay) const;

    // These are the paths of the columns, completed with the folder of the country.
    std::string TagInVoice01() const { return StringDefine::GetResourcePathByCountry(tagInVoice01); }

    std::string TagInVoice02() const { return StringDefine::GetResourcePathByCountry(tagInVoice02); }

    std::string TagInVoice03() const { return StringDefine::GetResourcePathByCountry(tagInVoice03); }

    std::array<std::string, 3> TaginVoices() const { return {TagInVoice01(), TagInVoice02(), TagInVoice03()}; }

    FIELDS(CharacterProto, (2, characterIndex), (3, characterIndexString), (4, characterNameTag),
           (5, characterGroupIndex), (6, yearIndex), (7, getHitAccPG), (8, synastryType),
           (9, limitBreakItemIndexString), (10, limitBreakItemIndex), (11, growthType), (12, levelingType),
           (13, characterStartGrade), (14, characterEndGrade), (16, characterSkillSetIndex), (17, evolveSetType),
           (19, coreBoardIndex), (21, purpleCoreBoardIndex), (22, characterSize), (25, move), (26, gravityWeightValue),
           (27, guardGuageBase), (28, guardGuagePerLv), (29, guardRateBase), (30, guardCoolTime), (31, dodgeCoolTime),
           (32, dodgeUsePG), (33, attribute), (34, attributeDescriptionTag), (35, attributeDescription),
           (36, thumbnailBig), (37, thumbnailBigAngry), (38, thumbnailBigLaugh), (39, thumbnailBigShyness),
           (40, thumbnailBigSulky), (41, thumbnailBigEtc), (42, thumbnailSmall), (43, thumbnailMicro),
           (45, characterSpine), (46, characterCoreBoard), (47, characterDescriptionTag), (48, characterHelperSkill),
           (50, characterEnableReaction), (51, characterEnablePush), (52, characterHelperAttack), (53, pictureBookShow),
           (54, pictureBookShowSortOrder), (55, profileIndexString), (56, profileIndex), (58, sideStoryIndex01),
           (60, sideStoryIndex02), (62, sideStoryIndex03), (64, fateStoryIndex01), (66, fateStoryIndex02),
           (68, fateStoryIndex03), (69, needFighterForfateStory01), (70, needFighterForfateStory02),
           (71, needFighterForfateStory03), (72, effectSize), (73, synastryTypeTag), (74, comboEffectGroup),
           (75, characterKnockdownKeepTime), (76, characterHelperVoice), (77, damageSoundType),
           (78, characterMeshTemplate), (79, dropSettingGroup), (81, aiGroup), (82, characterLookPreset),
           (83, tagAlertGroupIndex), (84, thumbnailMiddle), (85, getCharacterSound), (86, affectionBonusGroup),
           (88, replaceEffectSound01), (89, replaceEffectSound02), (90, replaceEffectSound03),
           (91, spineBackGroundImage), (92, enableReposition), (93, characterLimitBreakGroup), (94, statType),
           (95, characterShortNameTag), (96, materialType), (97, damageVoice01), (98, damageVoice02),
           (99, damageVoice03), (100, deadVoice01), (101, deadVoice02), (102, deadVoice03),
           (104, supporterRelationGroup), (105, characterBgm), (106, characterTeamBgm), (107, guardProbability),
           (108, guardTime), (109, rollProbability), (110, damageVoice04), (111, damageVoice05),
           (112, damageVoiceRate01), (113, damageVoiceRate02), (114, damageVoiceRate03), (115, damageVoiceRate04),
           (116, damageVoiceRate05), (117, deadVoice04), (118, deadVoice05), (119, deadVoiceRate01),
           (120, deadVoiceRate02), (121, deadVoiceRate03), (122, deadVoiceRate04), (123, deadVoiceRate05),
           (130, floatVoice01), (131, floatVoice02), (132, floatVoice03), (133, floatVoice04), (134, floatVoice05),
           (135, floatVoiceRate01), (136, floatVoiceRate02), (137, floatVoiceRate03), (138, floatVoiceRate04),
           (139, floatVoiceRate05), (140, knockBackVoice01), (141, knockBackVoice02), (142, knockBackVoice03),
           (143, knockBackVoice04), (144, knockBackVoice05), (145, knockBackVoiceRate01), (146, knockBackVoiceRate02),
           (147, knockBackVoiceRate03), (148, knockBackVoiceRate04), (149, knockBackVoiceRate05),
           (150, knockDownVoice01), (151, knockDownVoice02), (152, knockDownVoice03), (153, knockDownVoice04),
           (154, knockDownVoice05), (155, knockDownRate01), (156, knockDownRate02), (157, knockDownRate03),
           (158, knockDownRate04), (159, knockDownRate05), (160, collectionRewardGroupIndex),
           (161, enableKnockBackDead), (162, voiceIndex), (163, downRevision), (164, ultimateSkillTexturePosX),
           (165, ultimateSkillTexturePosY), (166, spineTouchFrame), (167, getCharacterSound01),
           (168, getCharacterSound02), (169, tagInVoice01), (170, tagInVoice02), (171, tagInVoice03),
           (172, pictureBookShowStartTime), (173, characterEventGroupIndex), (174, frameGrade),
           (175, collectionGroupIndex), (176, teamCollectionIndex), (177, yearCategory), (178, statTypeTag),
           (180, awakenWingIndex), (181, wingOffSet), (182, wingRotation), (183, wingScaleRatio),
           (184, operateScheduleUse), (185, awakenCoreBoardIndex), (186, craftIndex), (187, collectionYearIndex),
           (188, awakenYearIndex), (189, unused), (190, characterGradeIndex), (191, characterName),
           (192, characterNameShort), (193, characterNameEng), (195, characterType), (196, yearNameIndex),
           (197, minable), (198, baseGP), (199, recoveryGP), (200, recoveryTimeGP), (201, delayGP), (202, maxRP),
           (203, fighterIncreaseRP), (204, fighterIncreaseGuardRP), (205, coolTimeRoll), (206, startInvincibleRoll),
           (207, endInvincibleRoll), (208, frameRateRoll), (209, distanceRoll), (210, coolTimeRollEscape),
           (211, startInvincibleRollEscape), (212, endInvincibleRollEscape), (213, frameRateRollEscape),
           (214, distanceRollEscape), (215, masteryGroupIndex), (216, masteryPassiveGroupIndex))
};
} // namespace TAV::Table::Protocol
