#include "app/rendering/LightingAnimators.h"

#include "engine/graphics/Lighting.h"

REGISTER(AmbientColorAnim);
REGISTER(FogAnim);

static bool LightColorsDiffer(Color a, Color b)
{
    const float alpha = a.a - b.a;
    return SquaredLength({a.r - b.r, a.g - b.g, a.b - b.b}) + alpha * alpha >= 1e-10f;
}

void AmbientColorAnim::OnStarted()
{
    Color = curColor = Lighting::Now().ambient;
    Intensity = curIntensity = Lighting::Now().ambientIntensity;
}

void AmbientColorAnim::OnFrame()
{
    if (!LightColorsDiffer(Color, curColor) && Intensity == curIntensity)
        return;
    Lighting::Now().ambient = curColor = Color;
    Lighting::Now().ambientIntensity = curIntensity = Intensity;
}

void FogAnim::OnStarted()
{
    const Lighting& scene = Lighting::Now();
    OnOff = scene.fog;
    Color = scene.fogColor;
    Mode = scene.fogMode;
    LinearStart = scene.fogStart;
    LinearEnd = scene.fogEnd;
    ExponentialDensity = scene.fogDensity;
    Remember();
}

void FogAnim::OnFrame()
{
    if (!HasChanged())
        return;
    Apply();
    Remember();
}

bool FogAnim::HasChanged() const
{
    return OnOff != curOnOff || LightColorsDiffer(Color, curColor) || Mode != curMode ||
           LinearStart != curLinearStart || LinearEnd != curLinearEnd || ExponentialDensity != curExponentialDensity;
}

void FogAnim::Apply() const
{
    Lighting& scene = Lighting::Now();
    scene.fog = OnOff;
    if (!OnOff)
        return;
    scene.fogColor = Color;
    if (Mode == Linear) {
        scene.fogMode = Mode;
        scene.fogStart = LinearStart;
        scene.fogEnd = LinearEnd;
    } else if (Mode == Exponential || Mode == ExponentialSquared) {
        scene.fogMode = Mode;
        scene.fogDensity = ExponentialDensity;
    }
}

void FogAnim::Remember()
{
    curOnOff = OnOff;
    curColor = Color;
    curMode = Mode;
    curLinearStart = LinearStart;
    curLinearEnd = LinearEnd;
    curExponentialDensity = ExponentialDensity;
}
