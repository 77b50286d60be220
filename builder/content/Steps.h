#pragma once
#include <string>
#include <string_view>

// The steps that fill a Draft. To add one, declare it here, write it in a source of this folder and call it in
// ReadContent. This folder links only the engine and the core: the build runs it without the game.
namespace builder {
class Draft;

// Runs all steps in their order. Throws ContentError.
Draft ReadContent(const std::string& folder);

// The names of the client's languages. What texts/ doesn't translate is English in all of them.
inline constexpr std::string_view LanguageNames[] = {"ja", "ko", "en", "zh_tw", "zh_ch", "th", "id", "ar",
                                                     "tr", "fr", "de", "es",    "pt",    "ru", "it"};

void ReadTables(Draft& draft);

// Reads the texts, their translations and the nickname rules, and adds the built-in tables.
void ReadTexts(Draft& draft);

// Throws if a translation names a text that no step has added, has a malformed placeholder, or writes an amount as
// English does and its language doesn't. Warns of placeholders that the original lacks.
void CheckTranslations(Draft& draft);

// Fills Draft::fighters, and adds the table rows and the texts of the fighters and their skills.
void ReadFighters(Draft& draft);

void ReadStages(Draft& draft);
void ReadScenes(Draft& draft);
void ReadTemplates(Draft& draft);

// Adds each fighter's figure, the clips of figures/Clips.json and of the skills, and turns the "poses" of clips in
// templates/ into keys. Figures.h names the paths.
void AddFigures(Draft& draft);

// Adds the voices of voices.json, and writes their paths into the fighters' rows.
void AddVoices(Draft& draft);

// Returns the path of a fighter's cry. The cries of one kind are numbered from 1.
std::string VoicePath(const std::string& fighter, const std::string& cry, int32_t number);

// Adds the template that the battle makes each fighter from, with the fighter's looks and skills.
void AddBattleTemplates(Draft& draft);

// Writes the paths of the pictures of fighters, skills and stages into their rows, and adds the 2D characters.
void AddPictures(Draft& draft);

// Renders the sounds of sounds.json and the pieces of music/.
void AddSoundEffects(Draft& draft);
void AddMusic(Draft& draft);

// Adds the list that tells the client which sounds are music, effects or voices.
void AddSoundList(Draft& draft);

// Gives each UI element that has no template an empty one, which the engine completes from the element's class.
void AddUIElements(Draft& draft);
} // namespace builder
