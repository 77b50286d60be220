#include "net/RetryQuestion.h"

#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "engine/base/Reset.h"
#include "engine/system/Clock.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"

using OpenQuestion = std::shared_ptr<const RetryQuestion>;

static std::vector<OpenQuestion> s_openQuestions;
static int32_t s_lastAskedFrame = 0;

static const bool s_resetsQuestions = OnReset([] {
    s_openQuestions.clear();
    s_lastAskedFrame = 0;
});

static bool MustWait(const OpenQuestion& question)
{
    return question->isPatient && IsTimeRunning();
}

static void ListRetry(const OpenQuestion& question)
{
    if (!question->retry)
        return;
    NetworkManager::RemoveRetry(question.get());
    NetworkManager::AddRetry(
        [question] {
            std::erase(s_openQuestions, question);
            question->retry();
        },
        question.get());
}

// A system message lies above the network error popup, and may be the question itself.
static bool IsQuestionShown()
{
    return Controller_NetworkError::IsOpenOrLoading() ||
           (UIManager::IsInstantiated() && UIManager::Instance->ContainsAtStack(eUIType::P_SystemPopup));
}

void RetryQuestion::Ask(RetryQuestion question)
{
    Withdraw(question.owner);
    NetworkManager::WEB(); // asks again from now on
    const auto open = std::make_shared<const RetryQuestion>(std::move(question));
    s_openQuestions.push_back(open);
    if (MustWait(open))
        return;
    s_lastAskedFrame = Clock::FrameCount();
    ListRetry(open);
    open->show();
}

void RetryQuestion::Withdraw(const void* owner)
{
    const auto isOwned = [&](const OpenQuestion& question) {
        if (!owner || question->owner != owner)
            return false;
        NetworkManager::RemoveRetry(question.get());
        return true;
    };
    std::erase_if(s_openQuestions, isOwned);
}

static bool IsAnswerAwaited()
{
    return !s_openQuestions.empty() || NetworkManager::IsResponseWaiting();
}

void RetryQuestion::AskAgain()
{
    // A popup whose template can't be loaded would otherwise be asked for in each frame.
    constexpr int32_t FramesBetweenAttempts = 30;
    if (!IsAnswerAwaited() || IsQuestionShown() || SceneManager::IsEnteringScene() ||
        Clock::FrameCount() - s_lastAskedFrame < FramesBetweenAttempts)
        return;
    s_lastAskedFrame = Clock::FrameCount();

    // A listed retry blocks the back key, so that of a question that waits is taken off the list.
    std::vector<OpenQuestion> due;
    for (const OpenQuestion& question : s_openQuestions) {
        if (MustWait(question))
            NetworkManager::RemoveRetry(question.get());
        else
            due.push_back(question);
    }

    // The real-time client lists its retry without a question of its own.
    if (due.empty() && NetworkManager::IsResponseWaiting())
        return Controller_NetworkError::OnErrorMultiPlayResponseFail(Controller_NetworkError::DetailReason::NoResponse,
                                                                     "", NetworkManager::SendRetryListAll, {});
    for (const OpenQuestion& question : due)
        ListRetry(question);
    if (!due.empty())
        due.back()->show();
}
