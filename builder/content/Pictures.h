#pragma once
#include <string>

// The paths of the pictures that content/draw-pictures draws. They are committed as PNG files in content/templates.
namespace builder::pictures {
inline const std::string Folder = "Prefabs/UI_Data/UI_Texture/";

// Head and shoulders, square.
inline std::string Face(const std::string& fighter)
{
    return Folder + "Thumbnail/" + fighter + "Face";
}

// From the hips up, 2 wide to 3 high.
inline std::string Card(const std::string& fighter)
{
    return Folder + "Thumbnail/" + fighter + "Card";
}

// The whole figure on a transparent ground.
inline std::string WholeFigure(const std::string& fighter)
{
    return Folder + "Figure/" + fighter + "Whole";
}

// The white silhouette of the pose that the skill names as its "icon".
inline std::string SkillIcon(const std::string& skill)
{
    return Folder + "Skill/Icon_" + skill;
}

inline std::string Stage(const std::string& stage)
{
    return Folder + "Stage/" + stage + "View";
}

inline std::string LobbyView(const std::string& view)
{
    return "Prefabs/UI_Data/Canvas_Texture/Lobby/" + view + "View";
}
} // namespace builder::pictures
