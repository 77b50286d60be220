#pragma once
#include <functional>

// A question without whose answer the player can't go on, such as whether a failed request is sent again.
//
// The network error popup and the system popup hold one message at a time. Another one may take its place, the second
// button of an error drops all retries, and a change of screen closes both. So a question stays open until the player
// has answered it or restarted the game, and it is asked again whenever it has left the screen.
struct RetryQuestion {
    // Opens the popup. The OK button of a question with a retry calls NetworkManager::SendRetryListAll.
    std::function<void()> show;

    // What the player's retry does. Without it the popup's own action restarts the game, or withdraws the question.
    std::function<void()> retry;

    // The next question of this owner replaces this one. It is only a name, and may be null.
    const void* owner = nullptr;

    // During a fight or a countdown the question isn't shown. It is asked when that is over.
    bool isPatient = false;

    static void Ask(RetryQuestion question);

    // Drops the question of an owner that doesn't wait for the answer any more.
    static void Withdraw(const void* owner);

    // Asks again what has left the screen unanswered. The web client calls it once a frame.
    static void AskAgain();
};
