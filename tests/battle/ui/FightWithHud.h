#pragma once
// A scripted fight with the pad and the HUD over it, in a scene that forwards what the duel's scene would.
#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/time/Time.h"
#include "engine/display/Display.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gmock/gmock.h>

class FightWithHud : public testing::Test {
protected:
    struct Scene : SceneBase {
        void Enter(SceneParamPtr) override {}

        void EscapeEvent() override {}

        void HandleMessage(const Telegram& telegram) override
        {
            timeOvers += telegram.message == TelegramMessage::Scene::TimeOver;
            if (telegram.message == TelegramMessage::UI::UIChange_SkillGauge)
                shownRage[telegram.sender] = telegram.dataFloat;
            if (telegram.message == TelegramMessage::UI::UIClick_SingleMatchSelectCharacter)
                tappedFighters.push_back(telegram.dataArgs.Get<int32_t>(0).value());
        }

        int32_t timeOvers = 0;

        // The rage points that the HUD was told last, by the fighter's entity id.
        std::map<int64_t, float> shownRage;

        std::vector<int32_t> tappedFighters;
    };

    FightWithHud()
    {
        RunToEnd(OpenUIRoot());

        // A scene of this type is entered at once, and leaves the stage as it is.
        const SceneFactory::Maker real = SceneFactory::MakerOf(SceneType::Login);
        SceneFactory::Register(SceneType::Login, [this] { return scene; });
        SceneManager::ChangeCurrentScene(SceneType::Login);
        SceneFactory::Register(SceneType::Login, real);

        hud = Open<UIView_DuelInterface>(eUIType::V_DuelInterface_canvas);
        hud->SetTeamData(fight.Left().Team, true, true);
        hud->SetTeamData(fight.Right().Team, false, false);
        pad = Open<UIView_Controller>(eUIType::V_Controller_canvas);
        pad->SetSkillButtonData(&fight.Local());
        fight.Local().inputController->SetControllerUI(pad->m_joystick, pad);
        Play(10);
    }

    void TearDown() override { EXPECT_THAT(fight.errors, testing::IsEmpty()); }

    template <class View>
    static Ref<View> Open(eUIType type)
    {
        RunToEnd(UIManager::WaitForOpenUI(type, false));
        return UIManager::Instance->FindComponent<View>(type);
    }

    void Play(int32_t frames, const FrameInputs& inputs = {})
    {
        for (; frames > 0; --frames) {
            fight.Step(inputs);
            for (const Character* fighter : {&fight.Left(), &fight.Right()}) {
                hud->SetCharacterHp(fighter, true);
                hud->UpdatePowerGaugeUI(fighter->entityID(), float(fighter->BattleController()->CurrentRagePoint()));
            }
            pad->AllCheckRagePoint();
        }
    }

    // With PICTURES=FOLDER in the environment, saves the screen there.
    static void Picture(std::string_view name)
    {
        if (const char* folder = std::getenv("PICTURES"))
            Display::SaveFrame(fmt::format("{}/{}.png", folder, name));
    }

    static bool IsShown(std::string_view text)
    {
        return std::ranges::any_of(World::FindAll<Text>(), [&](const Text* label) { return label->text == text; });
    }

    ScriptedFight fight{{.hasFullRage = true}};
    std::shared_ptr<Scene> scene = std::make_shared<Scene>();
    Ref<UIView_DuelInterface> hud;
    Ref<UIView_Controller> pad;
};
