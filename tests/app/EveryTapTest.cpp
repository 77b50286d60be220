#include "app/ui/UIManager.h"
#include "app/widgets/HoldRepeater.h"
#include "app/widgets/ToggleController.h"
#include "app/widgets/UIButton.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/views.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/Transform.h"
#include "engine/templates/TemplateParts.h"
#include "engine/ui/ScrollGrid.h"
#include "tests/support/InstalledContent.h"

#include <filesystem>
#include <set>

#include <gtest/gtest.h>

namespace {
using engine::internal::BoundCall;
using engine::internal::BoundCalls;
using engine::internal::EachComponentBelow;

// What may lead nowhere. Each entry gives its reason.
const std::set<std::string> Exceptions = {
    // The question can only be answered, so its close button is switched off for good.
    "P_NetworkError_canvas/Frame/Head/m_btnClose calls nothing",

    // It only sends a telegram, which no scene answers.
    "CanvasUIView_Result::OnClickRewardMore has no button",
};

// Opens every view, popup and page without data, and looks for buttons that do nothing and for handlers that no button
// calls.
struct EveryTap : testing::Test {
    // The widgets and pages that code loads by their paths. All others stand in a screen, and are looked at there.
    static std::vector<std::string> LoadedByCode()
    {
        const std::string root = "content/templates/";
        const std::string ending = ".json";
        std::vector<std::string> widgets;
        std::string templates;
        for (const auto& file : std::filesystem::recursive_directory_iterator(root + "Prefabs/UI_Data")) {
            if (!file.is_regular_file())
                continue;
            const std::string path = file.path().string();
            std::string text;
            Files::Read(path, text);
            templates += text;
            if (path.find("/Canvas_Unit/") != path.npos)
                widgets.push_back(path.substr(root.size(), path.size() - root.size() - ending.size()));
        }
        std::erase_if(widgets, [&](const std::string& name) {
            return templates.find("\"like\": \"@" + name + '"') != templates.npos ||
                   templates.find("\"cell\": \"@" + name + '"') != templates.npos;
        });
        return widgets;
    }

    void LookAt(SceneObject& screen)
    {
        EachComponentBelow(screen, [](Component& component) {
            const auto* grid = dynamic_cast<ScrollGrid*>(&component);
            if (grid && grid->cell)
                Instantiate(grid->cell->object, grid->transform);
        });

        // Code that binds buttons does so when its object is first switched on.
        EachComponentBelow(screen, [](Component& component) { component.object->SetActive(true); });
        Application::Step();

        EachComponentBelow(screen, [&](Component& component) {
            for (const BoundCall& call : BoundCalls(*component.object))
                if (call.target)
                    m_called.emplace(ClassInfo::Of(*call.target).name, call.method->name);
            NoteHandlers(ClassInfo::Of(component));
            if (const auto* button = dynamic_cast<Button*>(&component))
                Check(*button);
        });
    }

    // A widget may be shown in one place and tapped in another, so one button anywhere is enough for a handler.
    std::set<std::string> DeadTaps() const
    {
        std::set<std::string> dead = m_deadButtons;
        for (const Handler& handler : m_handlers)
            if (!m_called.contains(handler))
                dead.insert(fmt::format("{}::{} has no button", handler.first, handler.second));
        return dead;
    }

private:
    // The names of a class and of its method.
    using Handler = std::pair<std::string_view, std::string_view>;

    void NoteHandlers(const ClassInfo& type)
    {
        // The back key calls OnClickClose as well.
        for (const Method& method : type.methods)
            if (method.name.starts_with("OnClick") && method.name != "OnClickClose")
                m_handlers.emplace(type.name, method.name);
    }

    void Check(const Button& button)
    {
        if (button.IsEnabled() && !CallsSomething(button))
            m_deadButtons.insert(PathOf(*button.transform) + " calls nothing");
        const auto makesSound = [](const Component* each) {
            return dynamic_cast<const UIButton*>(each) || dynamic_cast<const ToggleController*>(each);
        };
        if (std::ranges::count_if(button.object->Components(), makesSound) != 1)
            m_deadButtons.insert(PathOf(*button.transform) + " makes no sound, or more than one");
    }

    static bool CallsSomething(const Button& button)
    {
        // A tap on a cell also goes to its grid.
        const Transform* parent = button.object->Get<GridCell>() ? button.transform->Parent() : nullptr;
        return !BoundCalls(*button.object).empty() || button.object->Get<HoldRepeater>() ||
               (parent && parent->object->Get<ScrollGrid>() && !BoundCalls(*parent->object).empty());
    }

    static std::string PathOf(const Transform& at)
    {
        const bool isScreen = !at.Parent() || at.Parent() == UIManager::Instance->root();
        return (isScreen ? "" : PathOf(*at.Parent()) + "/") + at.object->name;
    }

    std::set<Handler> m_handlers;
    std::set<Handler> m_called;
    std::set<std::string> m_deadButtons;
};

TEST_F(EveryTap, LeadsSomewhere)
{
    StartWithInterface();
    UIManager& ui = *UIManager::Instance;
    for (const EnumName& each : TypeOf<eUIType>()->names()) {
        const auto type = static_cast<eUIType>(each.value);
        if (type == UIManager::NoElement || type == eUIType::UI_COUNT_MAX)
            continue;
        RunToEnd(ui.LoadUI(type));
        const Ref<Transform> screen = ui.FindComponent<Transform>(type);
        ASSERT_TRUE(screen) << each.name;
        LookAt(*screen->object);
        screen->object->SetActive(false);
    }
    for (const std::string& path : LoadedByCode()) {
        AssetBundleManager* assets = AssetBundleManager::Instance();
        RunToEnd(assets->ResourceLoad(path));
        SceneObject* page = Instantiate(assets->GetAsset<SceneObject>(path), ui.root());
        LookAt(*page);
        Destroy(page);
    }
    EXPECT_EQ(DeadTaps(), Exceptions);
}
} // namespace
