// The tool that draws the portraits, the skill icons, the stages and the lobby's views into content/templates.
#include "builder/content/Bundles.h"
#include "builder/content/Figures.h"
#include "builder/content/Pictures.h"
#include "builder/content/Steps.h"
#include "engine/base/Files.h"
#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Palette.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "startup/FirstScene.h"

namespace {
using builder::Draft;

// What a picture of a figure shows. Lengths are in metres.
struct Framing {
    int32_t width = 0;  // pixels
    int32_t height = 0; // pixels
    Vec3 middle;
    float visibleHeight = 0;

    // How far the figure is turned from the camera to the picture's right, in degrees.
    float turn = 48;
};

constexpr Framing FaceFraming{256, 256, {-0.04f, 1.6f, 0}, 0.86f, 60};
constexpr Framing CardFraming{384, 576, {-0.08f, 1.36f, 0}, 1.5f};
constexpr Framing WholeFraming{640, 896, {-0.08f, 1.0f, 0}, 2.15f};
constexpr int32_t IconSize = 160; // pixels
constexpr Framing IconFraming{2 * IconSize, 2 * IconSize, {0, 1.0f, 0}, 4.2f, 90};

// Starts the engine with all templates and materials of the content as its own files.
void StartWithContent(const Draft& draft)
{
    const std::string folder = Application::DataFolder() + "/application";
    builder::WriteLooseAssets(draft, folder);
    Application::Start({.content = folder, .headless = true});
    NameLayers();
}

void Show(const Json& tree, Quat rotation = {})
{
    Instantiate(Template::Read(tree, "Shown"))->transform->SetRotation(rotation);
}

Camera& AddCamera(Vec3 position, Quat rotation, float fieldOfView)
{
    Camera& camera = *SceneObject::Create("Camera")->Add<Camera>();
    camera.transform->SetPosition(position);
    camera.transform->SetRotation(rotation);
    camera.fieldOfView = fieldOfView;
    return camera;
}

// Draws the world and empties it.
Texture& TakePicture(int32_t width, int32_t height)
{
    Application::SetResolution(width, height, false);
    Texture* picture = Display::Capture();
    if (!picture)
        throw std::runtime_error("no picture can be drawn");
    for (const Ref<SceneObject>& root : World::Roots())
        DestroyNow(root);
    return *picture;
}

void Save(const Texture& picture, const std::string& path)
{
    if (Files::Write("content/templates/" + path + ".png", picture.EncodePng()) != FileError::None)
        throw std::runtime_error(path + " can't be written");
}

Texture& DrawFigure(Json figure, const Framing& framing, Color background)
{
    constexpr float FieldOfView = 15;
    constexpr float DistancePerHeight = 3.798f;             // at that angle
    figure["children"][0]["children"][0]["active"] = false; // the shadow
    Show(figure, Quat::Euler(0, -framing.turn, 0));

    Lighting::Now() = {.ambient = palette::Rgb(0xa8aac8)};
    const Ref<Light> sun = SceneObject::Create("Sun")->Add<Light>();
    sun->transform->SetRotation(Quat::Euler(35, 205, 0));
    sun->color = palette::Rgb(0xffe6c0);
    sun->intensity = 0.45f;

    const Vec3 position = framing.middle + Vec3{0, 0, framing.visibleHeight * DistancePerHeight};
    Camera& camera = AddCamera(position, Quat::Euler(0, 180, 0), FieldOfView);
    camera.clear = Camera::Clear::Color;
    camera.background = background;
    return TakePicture(framing.width, framing.height);
}

void DrawPortraits(const Json& figure, const Json& colour, const std::string& name, std::string_view suffix)
{
    const Color ground = palette::Mixed(ParseColor(colour.get<std::string>()).value(), palette::Paper, 0.55f);
    Save(DrawFigure(figure, FaceFraming, ground), builder::pictures::Face(name).append(suffix));
    Save(DrawFigure(figure, CardFraming, ground), builder::pictures::Card(name).append(suffix));
    Save(DrawFigure(figure, WholeFraming, {0, 0, 0, 0}), builder::pictures::WholeFigure(name).append(suffix));
}

void DrawFighter(const builder::Figures& figures, const Draft::Fighter& fighter)
{
    const builder::Pose stance = figures.PoseOf("stance", fighter.origin);
    DrawPortraits(figures.MakeFigure(fighter, stance), fighter.definition.at("colour"), fighter.name, "");

    // The second look, which the right side wears in a mirror match.
    const Draft::Fighter rival = builder::Figures::RivalOf(fighter);
    DrawPortraits(figures.MakeFigure(rival, stance), rival.definition.at("colour"), fighter.name, "_2p");
}

// Cuts the icon out of a larger picture, so that the white figure stands in its middle.
Texture& CutIcon(const Texture& picture)
{
    const std::vector<uint32_t>& pixels = internal::PixelsOf(picture).pixels;
    const auto pixelAt = [&](int32_t x, int32_t y) { return pixels[size_t(y) * picture.width + x]; };
    int32_t left = picture.width;
    int32_t right = 0;
    int32_t top = picture.height;
    int32_t bottom = 0;
    for (int32_t y = 0; y < picture.height; ++y) {
        for (int32_t x = 0; x < picture.width; ++x) {
            if (pixelAt(x, y) == 0)
                continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }

    const int32_t firstColumn = std::clamp((left + right - IconSize) / 2, 0, picture.width - IconSize);
    const int32_t firstRow = std::clamp((top + bottom - IconSize) / 2, 0, picture.height - IconSize);
    Texture& icon = *Texture::Create(IconSize, IconSize);
    auto target = internal::PixelsOf(icon).pixels.begin();
    for (int32_t y = 0; y < IconSize; ++y)
        for (int32_t x = 0; x < IconSize; ++x)
            *target++ = pixelAt(firstColumn + x, firstRow + y) | 0xffffff;
    return icon;
}

void DrawSkillIcon(const builder::Figures& figures, const Draft::Fighter& fighter, const Draft::Skill& skill)
{
    builder::Pose pose = figures.PoseOf(skill.definition.at("icon"), skill.origin);
    pose.pelvis.y = 0;
    const Texture& picture = DrawFigure(figures.MakeFigure(fighter, pose), IconFraming, {0, 0, 0, 0});
    Save(CutIcon(picture), builder::pictures::SkillIcon(skill.name));
}

void DrawStage(const Draft& draft, const std::string& file)
{
    const Json stage = draft.ReadJsonFile(file);
    Show({{"children", stage.at("objects")}});
    AddCamera({0, 2.6f, 9}, Quat::Euler(6, 180, 0), 30);
    Save(TakePicture(640, 360), builder::pictures::Stage(builder::StemOf(file)));
}

// A landscape that a player can put behind the lobby's fighter. The picture's upper half shows it for a fighter in the
// middle, and the lower half for one that stands aside.
void DrawLobbyView(const Draft& draft, const std::string& file)
{
    constexpr int32_t Width = 1280;
    constexpr int32_t Height = 720;
    Texture& picture = *Texture::Create(Width, 2 * Height);
    auto row = internal::PixelsOf(picture).pixels.begin();
    for (const float cameraX : {0.0f, -1.5f}) {
        Show({{"children", draft.ReadJsonFile(file)}});
        AddCamera({cameraX, 1.45f, 4.6f}, Quat::Euler(-4, 180, 0), 30);
        row = std::ranges::copy(internal::PixelsOf(TakePicture(Width, Height)).pixels, row).out;
    }
    Save(picture, builder::pictures::LobbyView(builder::StemOf(file)));
}

void DrawPictures()
{
    const Draft draft = builder::ReadContent("content");
    const builder::Figures figures(draft);
    StartWithContent(draft);

    // The icon of a common skill shows the first fighter.
    std::set<std::string> drawnSkills;
    for (const Draft::Fighter& fighter : draft.fighters) {
        DrawFighter(figures, fighter);
        for (const Draft::Skill& skill : fighter.skills)
            if (drawnSkills.insert(skill.name).second)
                builder::AtPlace(skill.origin, [&] { DrawSkillIcon(figures, fighter, skill); });
    }
    for (const std::string& file : draft.FilesBelow("stages"))
        DrawStage(draft, file);
    for (const std::string& file : draft.FilesBelow("views"))
        DrawLobbyView(draft, file);
}
} // namespace

int main()
{
    try {
        DrawPictures();
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
}
