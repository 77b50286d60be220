// The step that ties the drawn pictures to the rows that show them.
#include "builder/content/Pictures.h"

#include "builder/content/Draft.h"
#include "builder/content/Steps.h"
#include "core/text/StringDefine.h"

#include <fmt/format.h>

namespace builder {
// A new fighter has no picture until they are drawn again.
static void AddSkeleton(Draft& draft, const std::string& path, const std::string& picture, const std::string& origin)
{
    Json skeleton = {{"animations", {{"animation", 2}}}};
    if (draft.FindAsset(picture))
        skeleton["picture"] = "@" + picture;
    draft.AddAsset(path, std::move(skeleton), origin);
}

static void AddFighterPictures(Draft& draft, const Draft::Fighter& fighter)
{
    const std::string skeleton = fmt::format("{}/{}", StringDefine::UISpineCharacterPath, fighter.name);
    AddSkeleton(draft, skeleton, pictures::WholeFigure(fighter.name), fighter.origin);
    AddSkeleton(draft, skeleton + "_2p", pictures::WholeFigure(fighter.name) + "_2p", fighter.origin);
    draft.FindRow("CharacterTable", "characterIndex", fighter.index)
        .update({{"thumbnailBig", pictures::Card(fighter.name)},
                 {"thumbnailMiddle", pictures::Card(fighter.name)},
                 {"thumbnailSmall", pictures::Face(fighter.name)},
                 {"thumbnailMicro", pictures::Face(fighter.name)},
                 {"characterSpine", skeleton}});
    for (Draft::Row& row : draft.tables["LobbyFighterTable"])
        if (row.columns.value("lobbyFighterName", "") == "Game." + fighter.name)
            row.columns.update(
                {{"lobbyFighterThumbnail", pictures::Face(fighter.name)}, {"lobbyFighterSpine", skeleton}});
    for (Draft::Row& row : draft.tables["ItemTable"])
        if (row.columns.value("characterIndex", 0) == fighter.index)
            row.columns["thumbnail"] = pictures::Face(fighter.name);
    for (const Draft::Skill& skill : fighter.skills)
        draft.FindRow("SkillTable", "skillIndex", skill.index)["iconPath"] = pictures::SkillIcon(skill.name);
}

void AddPictures(Draft& draft)
{
    for (const Draft::Fighter& fighter : draft.fighters)
        AddFighterPictures(draft, fighter);
    for (const std::string& file : draft.FilesBelow("stages"))
        draft.FindRow("ResourceMapTable", "resourceMapScene", StemOf(file))["resourceMapThumb"] =
            pictures::Stage(StemOf(file));
}
} // namespace builder
