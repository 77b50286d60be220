#include "app/services/ResolutionViewer.h"

#include "engine/display/Display.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/system/Input.h"

REGISTER(HUDFPS);
REGISTER(ResolutionViewer);

void HUDFPS::OnOverlay()
{
    if (Clock::UnscaledDelta() > 0)
        Display::Box(window, fmt::format("{:.0f} FPS", 1 / Clock::UnscaledDelta()));
}

void ResolutionViewer::OnCreated()
{
    m_width = Application::Machine().width;
    m_height = Application::Machine().height;
    m_hud = object->Add<HUDFPS>();
    World::KeepAcrossLoads(object);
}

void ResolutionViewer::OnFrame()
{
    if (!m_edited)
        return;
    for (int32_t digit = 0; digit <= 9; ++digit)
        if (Input::WentDown(Key{'0' + digit}) && *m_edited < 1000)
            *m_edited = *m_edited * 10 + digit;
    if (Input::WentDown(Key::Backspace))
        *m_edited /= 10;
}

void ResolutionViewer::DrawNumber(Rect area, int32_t& number)
{
    if (!Display::Button(area, std::to_string(number)))
        return;
    number = 0;
    m_edited = &number;
}

void ResolutionViewer::OnOverlay()
{
    const Device& screen = Application::Machine();
    const float unit = screen.height / 720.0f;
    const float quarter = screen.width / 4.0f;
    const float barBottom = screen.height - 40 * unit;
    const auto column = [&](int32_t number) { return Rect{number * quarter, barBottom, quarter, 40 * unit}; };

    m_hud->window = {2 * quarter, barBottom - 100 * unit, 300 * unit, 100 * unit};
    Display::Box({0, barBottom, 4 * quarter, 40 * unit}, "", {0.7f, 0.7f, 0.7f, 1});
    DrawNumber(column(0), m_width);
    DrawNumber(column(1), m_height);
    if (Display::Button(column(2), "적용") && m_width >= 1 && m_height >= 1)
        Application::SetResolution(m_width, m_height, screen.fullScreen);
    if (Display::Button(column(3), "닫기"))
        Destroy(object);
}
